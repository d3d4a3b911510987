import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { earlyPictures, firstAssets, firstScreens } from './lib/first.mjs';

test('the first fonts can say that the network fails, as no others come then', () => {
  const signs = firstScreens('content').join('');
  expect([...'网络不稳定'].filter((sign) => !signs.includes(sign))).toEqual([]);
});

test('the first screens share no file with later ones', async () => {
  const { files, frames, atlases } = JSON.parse(readFileSync('build/content/assets.json', 'utf8'));
  const { loading, first } = await earlyPictures('content');
  const names = [...loading, ...first];
  const pictures = new Set(names.map((name) => atlases[frames[name].atlas].url.replace(/\.\w+\.webp$/, '')));
  const common = ['ui/rays', 'ui/shades', 'ui/wheel', 'ui/cards'];
  expect([...pictures].filter((file) => !common.includes(file) && !/-(first|loading)$/.test(file))).toEqual(
    [],
  );
  const assets = new Set(firstAssets('content').map((key) => files[key].replace(/\..*/, '')));
  expect([...assets]).toEqual(['first']);
});
