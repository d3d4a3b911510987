// Puts a look together from the built atlases, as the game does, to see that nothing is missing, shifted or blurred:
//   node tools/content/look.mjs [--small] [--out FILE.png] hair/wave dress/sailor ...     the name of a suit stands for its parts
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';
import { hidden, rig, suits } from '../../content/doll/doll.mjs';
import { readAsset } from './lib/bundle.mjs';
import buildWhatChanged from './lib/current.mjs';
import { cut, raw } from './lib/picture.mjs';

// Comes before assets.json is read, since a build may write that list anew.
buildWhatChanged();
const build = path.resolve(path.dirname(fileURLToPath(import.meta.url)), '../../build');
const built = path.join(build, 'content');
const { files } = JSON.parse(fs.readFileSync(path.join(built, 'assets.json'), 'utf8'));

/**
 * Pieces are collected in the order of rig.order and not of names, because sharp lays them over
 * each other as they stand in the array. The size is an index into atlases and rects: 0 for small,
 * 1 for large.
 */
export async function compose(names, size) {
  const layers = [];
  const sheets = new Map();
  let scale = 1;
  for (const slot of rig.order) {
    const [type, layer] = slot.split('/');
    for (const name of names.filter((n) => n.startsWith(`${type}/`))) {
      // A part need not have a picture in every layer, so a slot without a file is passed over. A
      // misspelt name is passed over the same way and just doesn't show.
      const file = files[`skeleton:part/${name}/${layer}`];
      if (!file) continue;
      const { atlases, pieces } = JSON.parse(readAsset(built, file));
      const atlas = atlases[size];
      scale = atlas.scale;
      if (!sheets.has(atlas.url)) sheets.set(atlas.url, await raw(sharp(path.join(built, atlas.url))));
      for (const piece of pieces) {
        if (hidden.has(piece.bone)) continue;
        const [x, y, width, height] = piece.rects[size];
        const { data } = cut(sheets.get(atlas.url), { x, y, width, height });
        // The rig measures from the bottom middle of the frame with y upwards and gives the centre
        // of a piece; sharp wants the top left corner. In a frame 600 wide, a piece 100 wide at x
        // 0 has its left edge at 300 + 0 - 50 = 250, times the scale.
        layers.push({
          input: data,
          raw: { width, height, channels: 4 },
          left: Math.round((rig.frame[0] / 2 + piece.x - piece.width / 2) * scale),
          top: Math.round((rig.frame[1] - piece.y - piece.height / 2) * scale),
        });
      }
    }
  }
  const [width, height] = rig.frame.map((v) => v * scale);
  return sharp({ create: { width, height, channels: 4, background: '#f6f1f8' } }).composite(layers);
}

const words = process.argv.slice(2);
/**
 * The flag is taken out together with its value, or the file name would count as a part below.
 */
const out = words.includes('--out')
  ? words.splice(words.indexOf('--out'), 2)[1]
  : path.join(build, 'shots/look.png');
const small = words.includes('--small');
const parts = words
  .filter((word) => !word.startsWith('--'))
  .flatMap((name) => {
    const suit = suits.find((s) => s.name === name);
    return suit ? [suit.body, suit.hair, ...suit.parts] : [name];
  });
// Clothes named without a body are shown on this one.
if (!parts.some((name) => name.startsWith('body/'))) parts.push('body/xiaoxi');
fs.mkdirSync(path.dirname(out), { recursive: true });
await (await compose(parts, small ? 0 : 1)).png().toFile(out);
console.log(path.relative(process.cwd(), out));
