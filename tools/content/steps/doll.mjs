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
/** A face is shown close, in a round frame and under her own hair: its eyes are what differs. */
const HAIR = 'hair/wave';
const FACE = {
  order: ['hair/back', 'body/head', 'hair/front', 'body/brow'],
  defs:
    '<clipPath id="face"><circle cx="300" cy="144" r="68"/></clipPath>' +
    '<linearGradient id="rose" x2="0" y2="1"><stop stop-color="#ffe3f0"/><stop offset="1" stop-color="#ffc2dc"/></linearGradient>',
  frame: (art) =>
    `<circle cx="300" cy="144" r="68" fill="url(#rose)"/><g clip-path="url(#face)">${art}</g>` +
    '<circle cx="300" cy="144" r="68" fill="none" stroke="#ff9cc4" stroke-width="3"/>',
};
/** Degrees by which gloves hang straighter than on her arms, and units between the two. */
const PAIR = { turn: 12, gap: 7 };
const FAR = 2000;

const page = ({ defs, art }, x, y, size) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${x} ${y} ${size} ${size}"><defs>${defs}</defs>${art}</svg>`;

const whole = (art) => draw(page(art, -150, 0, HEIGHT), HEIGHT, HEIGHT);

/** The first painted pixel of each row, from the left or from the right. */
function edge({ width, height, data }, from) {
  const isPainted = (x, y) => data[(y * width + x) * 4 + 3] >= 60;
  return Array.from({ length: height }, (_, y) => {
    let x = from === 'left' ? 0 : width - 1;
    while (x >= 0 && x < width && !isPainted(x, y)) x += from === 'left' ? 1 : -1;
    return x >= 0 && x < width ? x : Number.NaN;
  });
}

/** Gloves lie side by side: worn they are an arm's length apart, two crumbs in the corners of a card. */
async function pair(name) {
  const at = (left, right) => ({ armL: { r: PAIR.turn, x: left }, armR: { r: -PAIR.turn, x: right } });
  const one = async (pose, side) => edge(await whole(compose([name], { pose })), side);
  const [left, right] = await Promise.all([one(at(0, FAR), 'right'), one(at(-FAR, 0), 'left')]);
  const gaps = left.map((x, y) => right[y] - x).filter((gap) => !Number.isNaN(gap));
  const nearer = gaps.length ? (Math.min(...gaps) - PAIR.gap) / 2 : 0;
  return compose([name], { pose: at(nearer, -nearer) });
}

function face(name) {
  const { defs, art } = compose([name, HAIR], { pose: {}, order: FACE.order });
  return { defs: defs + FACE.defs, art: FACE.frame(art) };
}

/** For lists. Each has a file of its own: a player sees few of them, and a wardrobe grows. */
async function item(to, name) {
  const scale = 1.5;
  const pixels = (ITEM + 2 * MARGIN) * scale;
  const type = name.split('/')[0];
  const art =
    type === 'body' ? face(name) : type === 'gloves' ? await pair(name) : compose([name], { pose: {} });
  const box = paintedBox(await whole(art), 60);
  const size = (Math.max(box.width, box.height) * ITEM) / (ITEM - 2 * EDGE);
  const full = (size * (ITEM + 2 * MARGIN)) / ITEM;
  const x = box.x - 150 + (box.width - full) / 2;
  const plain = await draw(page(art, x, box.y + (box.height - full) / 2, full), pixels, pixels);
  const picture = sticker(plain, { edge: EDGE * scale, drop: DROP * scale, strength: 0.22 });
  const frame = { path: `2d/part/${name}`, size: [ITEM, ITEM], at: [-MARGIN, -MARGIN], picture };
  return writeAtlas(to, 'atlas', [frame], { scale, quality: 86, alphaQuality: 60 });
}
