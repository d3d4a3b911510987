// The doll: her rig, every part cut into one picture for each layer and bone, and the small pictures of the parts for lists.
import fs from 'node:fs';
import path from 'node:path';
import { compose, drawnPart, hidden, loadPart, partNames, rig } from '../../../content/doll/doll.mjs';
import { throwsShadow, withShadows } from '../../../content/doll/shadows.mjs';
import { arrange, atlasName, fillSheet, listPicture, listWhole, writeWebp } from '../lib/atlas.mjs';
import { draw, halve, paintedBox, sticker } from '../lib/picture.mjs';
import { giveVolume } from '../lib/volume.mjs';

// Pixels for each unit of the rig. On the main screen 900 units are 690 design pixels high, and a sharp phone draws about
// two pixels for each of those; small figures in lists need half.
const LARGE = 1.6;
const SHEETS = ['small.webp', 'large.webp'];
const SCALES = [LARGE / 2, LARGE];
const [WIDTH, HEIGHT] = rig.frame;

/** So much smaller, a picture still tells where it is painted. */
const ROUGH = 4;

/** All bodies have this shape. */
const BODY = 'body/xiaoxi';
const shadedPart = (name) => withShadows(loadPart(name), drawnPart(BODY));

export default async function doll(ctx) {
  const { content, list, write } = ctx;
  list.files['json:rig/girl'] = write('rig/girl.json', rig);
  const names = fs.readdirSync(path.join(content, 'doll/parts')).flatMap(partNames);
  for (const name of names) listItem(ctx, name);
  await Promise.all(names.map((name) => listPart(ctx, name)));
}

async function listPart({ list, write, cached, later }, name) {
  const source = [name, ...(throwsShadow(name) ? [BODY] : [])].map((part) => `doll/parts/${part}.svg`);
  const { data: places } = await cached(`place/${name}`, source, () => arrangePart(name));
  const files = later(`part/${name}`, source, SHEETS, (to) => paintPart(to, name, places));
  const atlases = places.sheets.map((size, i) => ({ url: files[SHEETS[i]], ...size, scale: SCALES[i] }));
  // on the list each is a frame of its own, so that skeletons load and let go of it like any picture
  for (const atlas of atlases) listWhole(list, atlasName(atlas.url), atlas);
  const units = (pixels) => Math.round((pixels / LARGE) * 1000) / 1000;
  const layers = {};
  for (const { layer, bone, drawing } of places.pieces) {
    const { rects, x, y, width, height } = places.drawings[drawing];
    (layers[layer] ??= []).push({
      bone,
      rects,
      x: units(x + width / 2 - (WIDTH * LARGE) / 2),
      y: units(HEIGHT * LARGE - y - height / 2),
      width: units(width),
      height: units(height),
    });
  }
  for (const [layer, pieces] of Object.entries(layers)) {
    list.files[`skeleton:part/${name}/${layer}`] = write(`part/${name}/${layer}.json`, {
      rig: 'rig/girl',
      atlases,
      pieces,
    });
  }
}

/** What one layer shows on one bone, or a box of it, in pixels of the large picture. */
function drawGroup({ defs }, { attributes, art }, { x, y, width, height }, scale = 1) {
  const box = [x, y, width, height].map((pixels) => pixels / LARGE).join(' ');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${box}"><defs>${defs}</defs><g${attributes}>${art}</g></svg>`;
  return draw(svg, width * scale, height * scale);
}

/** Where each piece lies on the doll and on the sheets, which are painted later. Pieces may share a drawing, as hands do. */
async function arrangePart(name) {
  const part = shadedPart(name);
  const { groups } = part;
  const whole = { x: 0, y: 0, width: WIDTH * LARGE, height: HEIGHT * LARGE };
  const arts = groups.map(({ attributes, art }) => attributes + art);
  const found = [...new Set(arts)].map(async (art) => {
    const group = arts.indexOf(art);
    const box = paintedBox(await drawGroup(part, groups[group], whole, 1 / ROUGH), 1);
    if (!box) return [];
    const [x, y, width, height] = [box.x, box.y, box.width, box.height].map((pixels) => pixels * ROUGH);
    return [{ group, x, y, width, height }];
  });
  const drawings = (await Promise.all(found)).flat();
  const sizes = SCALES.map((scale) =>
    arrange(drawings.map(({ width, height }) => [width, height].map((pixels) => pixels * (scale / LARGE)))),
  );
  if (sizes.some(({ sheets }) => sheets.length > 1)) throw Error(`${name} does not fit into one atlas`);
  return {
    sheets: sizes.map(({ sheets }) => sheets[0]),
    drawings: drawings.map((one, i) => ({ ...one, rects: sizes.map(({ rects }) => rects[i].rect) })),
    pieces: groups.flatMap(({ layer, bone }, i) => {
      const drawing = drawings.findIndex(({ group }) => arts[group] === arts[i]);
      return drawing < 0 ? [] : [{ layer, bone, drawing }];
    }),
  };
}

async function paintPart(to, name, { sheets, drawings }) {
  const part = shadedPart(name);
  const large = await Promise.all(drawings.map((one) => drawGroup(part, part.groups[one.group], one)));
  const bSkin = part.type === 'body';
  const surfaces = new Map();
  drawings.forEach(({ group, x, y }, i) => {
    const { layer, bone } = part.groups[group];
    // what lies on her face only now and then throws no light on what is always there
    if (hidden.has(bone)) return;
    const name = bSkin ? 'skin' : layer;
    surfaces.set(name, [...(surfaces.get(name) ?? []), { picture: large[i], x, y }]);
  });
  for (const pieces of surfaces.values()) giveVolume(pieces, bSkin);
  const sizes = [large.map(halve), large];
  await Promise.all(
    SHEETS.map((file, i) => {
      const placed = drawings.map(({ rects }, n) => ({ picture: sizes[i][n], rect: rects[i] }));
      return writeWebp(path.join(to, file), fillSheet(sheets[i], placed), { quality: 88 });
    }),
  );
}

const ITEM = 160;
const EDGE = 3.4;
const DROP = 4;
const MARGIN = 6; // room for the shadow
/** A face is shown close, in a round frame and under her own hair: its eyes are what differs. */
const HAIR = 'hair/wave';
const FACE = {
  order: ['hair/back', 'body/base', 'body/head', 'body/brow', 'hair/front'],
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
function listItem(ctx, name) {
  const parts = name.startsWith('body/') ? [name, HAIR] : [name];
  const sources = parts.map((part) => `doll/parts/${part}.svg`);
  const look = { size: [ITEM, ITEM], at: [-MARGIN, -MARGIN], scale: 1.5, quality: 86, alphaQuality: 60 };
  listPicture(ctx, `2d/part/${name}`, [...sources, rig.order], look, (pixels) =>
    paintItem(name, pixels, look.scale),
  );
}

async function paintItem(name, pixels, scale) {
  const type = name.split('/')[0];
  const art =
    type === 'body' ? face(name) : type === 'gloves' ? await pair(name) : compose([name], { pose: {} });
  const box = paintedBox(await whole(art), 60);
  const size = (Math.max(box.width, box.height) * ITEM) / (ITEM - 2 * EDGE);
  const full = (size * (ITEM + 2 * MARGIN)) / ITEM;
  const x = box.x - 150 + (box.width - full) / 2;
  const plain = await draw(page(art, x, box.y + (box.height - full) / 2, full), pixels, pixels);
  return sticker(plain, { edge: EDGE * scale, drop: DROP * scale, strength: 0.22 });
}
