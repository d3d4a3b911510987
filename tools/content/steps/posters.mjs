// Large pictures put together from backgrounds, looks, clothes, icons and frames, as content/art/posters.json lists them.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import sharp from 'sharp';
import { compose, rig, suits } from '../../../content/doll/doll.mjs';
import { listPicture } from '../lib/atlas.mjs';
import { readJson } from '../lib/files.mjs';
import { draw, paintedBox, sticker, svgSize } from '../lib/picture.mjs';

const ICONS = 'art/ui/icons';
/**
 * Edge and drop are in units of the poster; they are multiplied by its scale before they are
 * drawn.
 */
const EDGE = 2.2;
const DROP = 3;
const [WIDTH, HEIGHT] = rig.frame;
const HEADROOM = HEIGHT / 5;

export default function posters(ctx) {
  const { content, list } = ctx;
  const file = path.join(content, 'art/posters.json');
  if (!fs.existsSync(file)) return;
  for (const [name, poster] of Object.entries(readJson(file))) {
    // The poster is listed first, since listPieces reads its entry in `frames` at once.
    listPoster(ctx, name, poster);
    // The pale twin has a name of its own and the same layers, but is drawn at scale 1 whatever
    // the poster asks for.
    if (poster.pale) listPoster(ctx, poster.pale, { ...poster, scale: 1, bPale: true });
    if (poster.pieces) listPieces(list.frames, name, poster.pieces);
  }
}

function listPoster(ctx, name, poster) {
  const { size, scale = 2, quality = 84 } = poster;
  // The entry and the rig count as inputs beside the files, as a change in either changes the
  // picture. The set drops files that several layers share.
  const inputs = [poster, rig, ...new Set(poster.layers.flatMap(sources))];
  listPicture(ctx, name, inputs, { size, scale, quality }, async () => {
    const picture = await paint(ctx.content, poster, scale);
    if (poster.bPale) makePale(picture);
    return picture;
  });
}

/** Parts of a picture, row by row; they need no pixels of their own. */
function listPieces(frames, name, { path: start, grid: [columns, rows] }) {
  const { atlas, rect, size } = frames[name];
  const [x, y, ...pixels] = rect;
  // With a grid of 3 by 4, a rect of 300 by 400 gives cells of 100 by 100; piece 4 is then in
  // column 1 of row 1, at x + 100, y + 100.
  const [w, h] = [pixels[0] / columns, pixels[1] / rows];
  for (let i = 0; i < columns * rows; i++)
    frames[`${start}${i}`] = {
      atlas,
      rect: [x + w * (i % columns), y + h * Math.floor(i / columns), w, h],
      size: [size[0] / columns, size[1] / rows],
    };
}

/** The board that still waits for its pieces: shaded with the first colour, then washed with the second. */
const SHADE = [0xb9, 0xa9, 0xd0];
const WASH = [0xe9, 0xe0, 0xf6];
const WASHED = 0.59;

/**
 * Works in place and leaves each fourth byte, the alpha, alone. Red at 255 becomes 185 by the
 * shade, then 185 * 0.41 + 233 * 0.59, about 213; red at 0 becomes about 137.
 */
function makePale({ data }) {
  for (let i = 0; i < data.length; i++)
    if (i % 4 < 3) data[i] = ((data[i] * SHADE[i % 4]) / 255) * (1 - WASHED) + WASH[i % 4] * WASHED;
}

const partFile = (name) => `doll/parts/${name}.svg`;

/** Names of suits stand for all their parts. */
const parts = (look) =>
  look.flatMap((name) => {
    const suit = suits.find((one) => one.name === name);
    return suit ? [suit.body, suit.hair, ...suit.parts] : [name];
  });

/**
 * For an icon the whole folder is named, because the module that draws it lies there too.
 */
const sources = ({ bg, frame, item, icon, look }) => {
  if (bg) return [`${bg}.svg`];
  if (frame) return [`art/ui/frames/${frame}.svg`];
  if (item) return [partFile(item)];
  return icon ? [ICONS] : parts(look).map(partFile);
};

/**
 * Each layer is drawn by itself and set as an image into one SVG, which is clipped to the rounded
 * edge. Layers are painted side by side, but Promise.all keeps their order, so later ones lie on
 * top.
 */
async function paint(content, { size: [width, height], round = 0, layers }, scale) {
  const read = (file) => fs.readFileSync(path.join(content, file), 'utf8');
  const drawn = await Promise.all(layers.map((layer) => paintLayer(content, read, layer, scale)));
  const images = drawn.map(({ picture, x, y, w, h }, i) => {
    const { rot = 0, flip, a = 1 } = layers[i];
    // The image is centred on the origin, so it is mirrored and turned about its own middle before
    // it moves to its place. Mirroring comes first and therefore doesn't reverse the turn.
    const middle = `translate(${x + w / 2} ${y + h / 2}) rotate(${rot}) scale(${flip ? -1 : 1} 1)`;
    return `<image x="${-w / 2}" y="${-h / 2}" width="${w}" height="${h}" opacity="${a}" transform="${middle}" href="${picture}"/>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
<clipPath id="edge"><rect width="${width}" height="${height}" rx="${round}"/></clipPath><g clip-path="url(#edge)">${images.join('')}</g></svg>`;
  return draw(svg, width * scale, height * scale);
}

/** A layer as a picture with its box, from the top left of the poster. */
async function paintLayer(content, read, layer, scale) {
  // What x and y mean depends on the kind: the top left corner for `bg` and `frame`, the feet for
  // `look`, the middle for `item` and `icon`.
  const { bg, frame, item, icon, look, x, y, s } = layer;
  if (bg || frame) {
    const svg = read(bg ? `${bg}.svg` : `art/ui/frames/${frame}.svg`);
    const [width, height] = svgSize(svg);
    // A width alone keeps the proportions: 600 by 400 with w = 300 gives h = 200.
    const { w = width, h = (w * height) / width } = layer;
    return { picture: await png(await draw(svg, Math.round(w * scale), Math.round(h * scale))), x, y, w, h };
  }
  if (look) {
    // feet at x, y; raised arms and what they hold may leave the frame of the rig at the sides and above
    const size = HEIGHT + HEADROOM;
    // `layer.h` is the height of the rig's frame without the headroom. For a frame 900 high and h
    // = 450 the square is 450 * 1080 / 900 = 540.
    const side = (layer.h * size) / HEIGHT;
    const pixels = Math.round(side * scale);
    // The view starts left of the frame and above it, so the figure is centred and the lower edge
    // of the square is the frame's own.
    const svg = dollSvg(parts(look), layer, -(size - WIDTH) / 2, -HEADROOM, size);
    return {
      picture: await png(await draw(svg, pixels, pixels)),
      x: x - side / 2,
      y: y - side,
      w: side,
      h: side,
    };
  }
  const plain = icon ? await iconPicture(content, icon, s * scale) : await itemPicture(item, s * scale);
  const picture = sticker(plain, { edge: EDGE * scale, drop: DROP * scale, strength: 0.22 });
  // Taken from the finished picture, so its margins enlarge the box instead of shrinking what is
  // shown.
  const side = picture.width / scale;
  return { picture: await png(picture), x: x - side / 2, y: y - side / 2, w: side, h: side };
}

/** Room for edge and shadow. */
const margin = (pixels) => Math.round(pixels * 0.12);

/**
 * A given pose wins over move and time.
 */
function dollSvg(names, { move = 'mov_1', time = 0, pose }, x, y, size) {
  const { defs, art } = compose(names, pose ? { pose } : { move, time });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${x} ${y} ${size} ${size}"><defs>${defs}</defs>${art}</svg>`;
}

async function itemPicture(name, pixels) {
  // The first drawing only finds out where the item is. One pixel is one unit of the rig here, so
  // the painted box can serve as coordinates in the second.
  const whole = await draw(dollSvg([name], { pose: {} }, -(HEIGHT - WIDTH) / 2, 0, HEIGHT), HEIGHT, HEIGHT);
  const box = paintedBox(whole, 60);
  const full = Math.round(pixels) + 2 * margin(pixels);
  // Chosen so that the longer side fills `pixels` and the margin stays free: for 200 pixels `full`
  // is 248, and a box 100 wide gets a view of 124, in which it takes up 200 pixels.
  const size = (Math.max(box.width, box.height) * full) / pixels;
  const left = box.x - (HEIGHT - WIDTH) / 2 + (box.width - size) / 2;
  return draw(dollSvg([name], { pose: {} }, left, box.y + (box.height - size) / 2, size), full, full);
}

async function iconPicture(content, name, pixels) {
  const { iconSvg } = await import(pathToFileURL(path.join(content, ICONS, 'icon.mjs')).href);
  const side = Math.round(pixels);
  const picture = await draw(iconSvg(name), side, side, 4);
  const full = side + 2 * margin(pixels);
  const room = { width: full, height: full, data: Buffer.alloc(full * full * 4) };
  const edge = margin(pixels);
  // Copied row by row into the middle of the larger, transparent square, at four bytes a pixel.
  for (let row = 0; row < side; row++)
    picture.data.copy(room.data, ((row + edge) * full + edge) * 4, row * side * 4, (row + 1) * side * 4);
  return room;
}

async function png({ width, height, data }) {
  // Raw pixels carry no size, so sharp must be told. The light compression will do, as the result
  // is just embedded in the next SVG.
  const bytes = await sharp(data, { raw: { width, height, channels: 4 } })
    .png({ compressionLevel: 1 })
    .toBuffer();
  return `data:image/png;base64,${bytes.toString('base64')}`;
}
