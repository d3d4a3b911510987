// The doll: her rig, every part cut into one picture for each layer and bone, and the small pictures of the parts for lists.
import fs from 'node:fs';
import path from 'node:path';
import { compose, loadPart, partNames, rig } from '../../../content/doll/preview.mjs';
import { atlasName, join, listAtlas, writeAtlas, writeWebp } from '../lib/atlas.mjs';
import { cut, draw, halve, paintedBox, sticker } from '../lib/picture.mjs';

// Pixels for each unit of the rig. On the main screen 900 units are 690 design pixels high, and a sharp phone draws about
// two pixels for each of those; small figures in lists need half.
const LARGE = 1.6;
const [WIDTH, HEIGHT] = rig.frame;

export default async function doll({ content, list, write, cached }) {
  list.files['json:rig/girl'] = write('rig/girl.json', rig);
  const types = fs.readdirSync(path.join(content, 'doll/parts'));
  await Promise.all([
    ...types.flatMap(partNames).map(async (name) => {
      const { data, files } = await cached(`part/${name}`, [`doll/parts/${name}.svg`], (to) =>
        cutPart(to, name),
      );
      const atlases = data.atlases.map((atlas) => ({ ...atlas, url: files[atlas.url] }));
      // on the list each is a frame of its own, so that skeletons load and let go of it like any picture
      for (const atlas of atlases) {
        const { url, width, height, scale } = atlas;
        const sheet = atlasName(url);
        list.atlases[sheet] = atlas;
        list.frames[sheet] = {
          atlas: sheet,
          rect: [0, 0, width, height],
          size: [width / scale, height / scale],
        };
      }
      for (const [layer, pieces] of Object.entries(data.layers)) {
        list.files[`skeleton:part/${name}/${layer}`] = write(`part/${name}/${layer}.json`, {
          rig: 'rig/girl',
          atlases,
          pieces,
        });
      }
    }),
    ...types.flatMap(partNames).map(async (name) => {
      const parts = name.startsWith('body/') ? [name, HAIR] : [name];
      const sources = parts.map((part) => `doll/parts/${part}.svg`);
      listAtlas(list, await cached(`item/${name}`, [...sources, rig.order], (to) => item(to, name)));
    }),
  ]);
}

async function cutPart(to, name) {
  const { defs, groups } = loadPart(name);
  const drawn = groups.map(async ({ layer, bone, attributes, art }) => {
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}"><defs>${defs}</defs><g${attributes}>${art}</g></svg>`;
    const picture = await draw(svg, WIDTH * LARGE, HEIGHT * LARGE);
    const box = paintedBox(picture);
    if (!box) return [];
    // even edges, so that the small picture covers the same place
    const [x, y] = [box.x & ~1, box.y & ~1];
    const [width, height] = [(box.x + box.width + 1 - x) & ~1, (box.y + box.height + 1 - y) & ~1];
    return [{ layer, bone, x, y, width, height, picture: cut(picture, { x, y, width, height }) }];
  });
  const pieces = (await Promise.all(drawn)).flat();
  const sizes = [pieces.map((p) => halve(p.picture)), pieces.map((p) => p.picture)].map(join);
  const atlases = await Promise.all(
    sizes.map(async ({ images }, i) => {
      if (images.length > 1) throw Error(`${name} does not fit into one atlas`);
      const url = ['small.webp', 'large.webp'][i];
      await writeWebp(path.join(to, url), images[0], { quality: 88 });
      return { url, width: images[0].width, height: images[0].height, scale: [LARGE / 2, LARGE][i] };
    }),
  );
  const units = (pixels) => Math.round((pixels / LARGE) * 1000) / 1000;
  const layers = {};
  pieces.forEach(({ layer, bone, x, y, width, height }, i) => {
    (layers[layer] ??= []).push({
      bone,
      rects: sizes.map((size) => size.rects[i].rect),
      x: units(x + width / 2 - (WIDTH * LARGE) / 2),
      y: units(HEIGHT * LARGE - y - height / 2),
      width: units(width),
      height: units(height),
    });
  });
  return { atlases, layers };
}

const ITEM = 160;
const EDGE = 3.4;
const DROP = 4;
const MARGIN = 6; // room for the shadow
const HAIR = 'hair/bob';
const FACE = ['body/head', 'hair/front', 'body/brow'];

/** For lists. Each has a file of its own: a player sees few of them, and a wardrobe grows. */
async function item(to, name) {
  const scale = 1.5;
  const pixels = (ITEM + 2 * MARGIN) * scale;
  // a face is shown by her head, and not without hair
  const { defs, art } = compose(name.startsWith('body/') ? [name, HAIR] : [name], {
    pose: {},
    order: name.startsWith('body/') ? FACE : rig.order,
  });
  const svg = (x, y, size) =>
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${x} ${y} ${size} ${size}"><defs>${defs}</defs>${art}</svg>`;
  const box = paintedBox(await draw(svg(-150, 0, HEIGHT), HEIGHT, HEIGHT), 60);
  const size = (Math.max(box.width, box.height) * ITEM) / (ITEM - 2 * EDGE);
  const full = (size * (ITEM + 2 * MARGIN)) / ITEM;
  const x = box.x - 150 + (box.width - full) / 2;
  const plain = await draw(svg(x, box.y + (box.height - full) / 2, full), pixels, pixels);
  const picture = sticker(plain, { edge: EDGE * scale, drop: DROP * scale, strength: 0.22 });
  const frame = { path: `2d/part/${name}`, size: [ITEM, ITEM], at: [-MARGIN, -MARGIN], picture };
  return writeAtlas(to, 'atlas', [frame], { scale, quality: 86, alphaQuality: 60 });
}
