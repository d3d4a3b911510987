/*
 * Guards what a new player has to load before the game can start: which files, in which order, how
 * heavy they are, and which signs the first fonts hold. It reads the real content and the finished
 * build in `build/content`, so a build has to come first. New early content may rightly change the
 * lists here, but the limits on weight should then still hold.
 */
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { earlyPictures, earlyTexts, firstAssets } from './lib/first.mjs';
import { startFiles } from './lib/start.mjs';

test('a player who waits for her first tap waits for these files, and a slow line for no more bytes', () => {
  const files = startFiles('content', 'build/content');
  // Hashes of eight signs are cut, so a change of content alone doesn't break the lists. Their
  // order is compared too.
  const names = (group) => files[group].map((name) => name.replace(/\.\w{8}\./, '.'));
  expect(names('data')).toEqual(['cfg/tables.json', 'data.json', 'fonts.json']);
  expect(names('loading')).toEqual([
    'first.json',
    'ui/kit-first.svg',
    'icon/sticker-loading/atlas.webp',
    '2d/loadingbig/bg_face_new/atlas.webp',
    '2d/loadingafter/game_logo/atlas.svg',
    'font/title-500/first-0.woff2',
    'font/title-500/first-1.woff2',
    'font/text-500/first-0.woff2',
  ]);
  expect(names('main')).toEqual([
    'ui/shades.svg',
    'icon/plain-first/atlas.webp',
    'icon/sticker-first/atlas-drawn.svg',
    'icon/plain-first/atlas-drawn.svg',
    '2d/bg/room-far/atlas.svg',
    '2d/particle/atlas.svg',
    '2d/room/atlas-drawn.svg',
    '2d/lamp/atlas.svg',
    '2d/bg/room-floor/atlas.svg',
    '2d/room/atlas.webp',
    '2d/bg/room-middle/atlas.svg',
    'rig/girl.json',
    'icon/sticker-first/atlas.webp',
  ]);
  expect(names('clothes').map((name) => name.split('/')[1])).toEqual(['body', 'hair', 'dress', 'shoes']);
  // JSON and SVG count as gzipped, as they travel compressed; WebP and WOFF2 are compressed
  // already and count as they are.
  const weightOf = (name) => {
    const bytes = readFileSync(`build/content/${name}`);
    return /\.(json|svg)$/.test(name) ? gzipSync(bytes).length : bytes.length;
  };
  // In units of 1000 bytes.
  const weight = (group) => files[group].reduce((sum, name) => sum + weightOf(name), 0) / 1000;
  // all that follows waits for these
  expect(weight('data') + weight('loading')).toBeLessThan(250);
  expect(weight('main') + weight('clothes')).toBeLessThan(210);
});

test('the first fonts can say that the network fails, as no others come then', async () => {
  const { first } = await earlyTexts('content');
  // Spreading splits the text into whole signs; an empty list means that the font lacks none.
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
  // From frame to atlas to file, without the hash: many frames may share one sheet, so a set is
  // enough.
  const pictures = new Set(
    names.map((name) => atlases[frames[name].atlas].url.replace(/\.\w+\.(webp|svg)$/, '')),
  );
  // These are shared with later screens on purpose and need no mark in their name.
  const common = ['ui/rays', 'ui/shades', 'ui/wheel', 'ui/cards'];
  expect([...pictures].filter((file) => !common.includes(file) && !/-(first|loading)\b/.test(file))).toEqual(
    [],
  );
  // Cuts at the first dot, so `first.1a2b3c4d.json#120,3400` becomes `first`: all the early assets
  // must lie in that one bundle.
  const assets = new Set(firstAssets('content').map((key) => files[key].replace(/\..*/, '')));
  expect([...assets]).toEqual(['first']);
});
