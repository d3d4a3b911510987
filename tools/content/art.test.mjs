/*
 * Builds a small content folder in a temporary place with the real art step, then checks the
 * frames, the sheets they were put on, and one pixel of a finished sheet.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';
import { expect, it, onTestFinished } from 'vitest';
import { build } from './build.mjs';

const step = fileURLToPath(new URL('steps/art.mjs', import.meta.url));
const svg = (w, h, body) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}">${body}</svg>`;

it('makes a frame of every picture below art/2d, by its path', async () => {
  const root = fs.mkdtempSync(path.join(os.tmpdir(), 'art-'));
  onTestFinished(() => fs.rmSync(root, { recursive: true }));
  const [content, out, steps] = ['content', 'out', 'steps'].map((name) => path.join(root, name));
  const folder = path.join(content, 'art/2d/game/fruit');
  fs.mkdirSync(folder, { recursive: true });
  fs.mkdirSync(steps);
  // no
  fs.writeFileSync(path.join(steps, 'art.mjs'), `export { default } from ${JSON.stringify(step)};`);
  // The drawing starts at x = 10, and the trim expected below is 9.5, so half a unit stays free
  // beside it.
  fs.writeFileSync(
    path.join(folder, 'plum.svg'),
    svg(40, 20, '<rect x="10" width="20" height="20" fill="#f00"/>'),
  );
  fs.writeFileSync(path.join(folder, 'box.svg'), svg(30, 30, '<rect width="30" height="30" fill="#00f"/>'));
  const photo = sharp({ create: { width: 16, height: 12, channels: 3, background: '#0f0' } });
  await photo.png().toFile(path.join(folder, 'photo.png'));
  // Without the clone, resize would change the settings of photo itself.
  await photo.clone().resize(600, 500).png().toFile(path.join(folder, 'poster.png'));
  // The pixel test at the end asks for exact green, which lossy WebP need not keep.
  fs.writeFileSync(
    path.join(folder, 'atlas.json'),
    JSON.stringify({ lossless: true, slice: { box: [9, 9, 9, 9] } }),
  );

  fs.mkdirSync(path.join(folder, 'red'));
  fs.copyFileSync(path.join(folder, 'box.svg'), path.join(folder, 'red/box.svg'));

  const { frames, atlases } = await build({ content, out, cache: path.join(root, 'cache'), steps });
  // What build returns still has the frames that fill a whole sheet; they are left out only in the
  // written assets.json.
  expect(Object.keys(frames).sort()).toEqual(
    ['box', 'photo', 'plum', 'poster', 'red/box'].map((name) => `2d/game/fruit/${name}`),
  );
  // photographs have sheets of their own, large ones each
  const sheets = Object.values(atlases).map(({ url }) => url.replace(/\.\w{8}/, ''));
  expect(sheets.sort()).toEqual([
    '2d/game/fruit/atlas-drawn.svg',
    '2d/game/fruit/atlas.webp',
    '2d/game/fruit/poster/atlas.webp',
    '2d/game/fruit/red/atlas.svg',
  ]);
  expect(frames['2d/game/fruit/plum']).toMatchObject({ size: [40, 20], trim: [9.5, 0] });
  expect(frames['2d/game/fruit/box'].slice).toEqual([9, 9, 9, 9]);
  // The picture has 16 by 12 pixels and counts as half of that in the game's units.
  expect(frames['2d/game/fruit/photo'].size).toEqual([8, 6]);

  const { atlas, rect } = frames['2d/game/fruit/photo'];
  const sheet = await sharp(path.join(out, atlases[atlas].url)).ensureAlpha().raw().toBuffer();
  // Four bytes make a pixel once alpha is ensured, and rows follow one another: x = 3, y = 2 on a
  // sheet 10 wide gives (2 * 10 + 3) * 4 = 92.
  const at = (rect[1] * atlases[atlas].width + rect[0]) * 4;
  expect([...sheet.subarray(at, at + 4)]).toEqual([0, 255, 0, 255]);
});
