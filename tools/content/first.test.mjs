import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { earlyPictures, earlyTexts, firstAssets } from './lib/first.mjs';

test('the first fonts can say that the network fails, as no others come then', async () => {
  const { first } = await earlyTexts('content');
  expect([...'网络不稳定'].filter((sign) => !first['title-500'].includes(sign))).toEqual([]);
});

test('the first fonts have what a new player reads first', async () => {
  const { first } = await earlyTexts('content');
  const missing = (face, text) => [...text].filter((sign) => !first[face].includes(sign));
  expect([missing('title-500', '玩一局'), missing('text-500', '咕咕我来带路')]).toEqual([[], []]);
});

test('the first screens share no file with later ones', async () => {
  const { files, frames, atlases } = JSON.parse(readFileSync('build/content/assets.json', 'utf8'));
  const { loading, first } = await earlyPictures('content');
  const names = [...loading, ...first];
  const pictures = new Set(
    names.map((name) => atlases[frames[name].atlas].url.replace(/\.\w+\.(webp|svg)$/, '')),
  );
  const common = ['ui/rays', 'ui/shades', 'ui/wheel', 'ui/cards'];
  expect(
    [...pictures].filter((file) => !common.includes(file) && !/-(first|loading)(-drawn)?$/.test(file)),
  ).toEqual([]);
  const assets = new Set(firstAssets('content').map((key) => files[key].replace(/\..*/, '')));
  expect([...assets]).toEqual(['first']);
});
