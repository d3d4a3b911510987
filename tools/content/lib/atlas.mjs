// Joins pictures into sheets and writes them as WebP.
import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { drawSheet, isDrawing } from './drawing.mjs';
import { pack } from './pack.mjs';
import { cut, paintedBox } from './picture.mjs';

const GAP = 2; // the edge pixels of each picture are repeated this far, so that its neighbour never shines in

/** Copies a picture to its place and repeats its edges around it. */
function paste(sheet, { width, height, data }, left, top) {
  for (let y = -GAP; y < height + GAP; y++) {
    const from = Math.min(height - 1, Math.max(0, y)) * width * 4;
    const to = ((top + y) * sheet.width + left) * 4;
    data.copy(sheet.data, to, from, from + width * 4);
    for (let x = 1; x <= GAP; x++) {
      data.copy(sheet.data, to - x * 4, from, from + 4);
      data.copy(sheet.data, to + (width - 1 + x) * 4, from + (width - 1) * 4, from + width * 4);
    }
  }
}

/** Lets colours run into the clear pixels beside them: otherwise lossy compression would mix black into soft edges. */
function bleed({ width, height, data }, rounds = 6) {
  const [PAINTED, CLEAR, NEXT] = [0, 1, 2];
  const state = new Uint8Array(width * height);
  for (let i = 0; i < state.length; i++) state[i] = data[i * 4 + 3] ? PAINTED : CLEAR;
  const beside = [0, 0, 0, 0];
  const lookAround = (i) => {
    const x = i % width;
    beside[0] = x ? i - 1 : i;
    beside[1] = x + 1 < width ? i + 1 : i;
    beside[2] = i >= width ? i - width : i;
    beside[3] = i + width < state.length ? i + width : i;
  };
  let rim = [];
  const spreadFrom = (i) => {
    lookAround(i);
    for (const j of beside) {
      if (state[j] !== CLEAR) continue;
      state[j] = NEXT;
      rim.push(j);
    }
  };
  for (let i = 0; i < state.length; i++) if (state[i] === PAINTED) spreadFrom(i);
  for (let round = 0; round < rounds && rim.length; round++) {
    for (const i of rim) {
      lookAround(i);
      let [r, g, b, n] = [0, 0, 0, 0];
      for (const j of beside) {
        if (state[j] !== PAINTED) continue;
        n++;
        r += data[j * 4];
        g += data[j * 4 + 1];
        b += data[j * 4 + 2];
      }
      data[i * 4] = r / n;
      data[i * 4 + 1] = g / n;
      data[i * 4 + 2] = b / n;
    }
    const last = rim;
    rim = [];
    for (const i of last) state[i] = PAINTED;
    for (const i of last) spreadFrom(i);
  }
}

export async function writeWebp(file, picture, options = {}) {
  if (!options.lossless) bleed(picture);
  const { width, height, data } = picture;
  const webp = { quality: 90, alphaQuality: 100, smartSubsample: true, effort: 5, ...options };
  await sharp(data, { raw: { width, height, channels: 4 } })
    .webp(webp)
    .toFile(file);
}

/** Places for pictures of these sizes, as rectangles in pixels on as few sheets as possible. */
export function arrange(sizes) {
  const sheets = pack(sizes.map(([width, height]) => [width + 2 * GAP, height + 2 * GAP]));
  const rects = [];
  sheets.forEach(({ places }, sheet) => {
    for (const [i, [x, y]] of places) rects[i] = { sheet, rect: [x + GAP, y + GAP, ...sizes[i]] };
  });
  return { sheets: sheets.map(({ width, height }) => ({ width, height })), rects };
}

/** Puts pictures on an empty sheet, each at the start of its rectangle. */
export function fillSheet({ width, height }, pictures) {
  const image = { width, height, data: Buffer.alloc(width * height * 4) };
  for (const { picture, rect } of pictures) paste(image, picture, rect[0], rect[1]);
  return image;
}

/** Packs pictures and gives the sheets with the pixel rectangles of all pictures; pictures alike share one place. */
export function join(pictures) {
  const marks = pictures.map(({ width, height, data }) =>
    createHash('sha1').update(`${width}x${height}`).update(data).digest('hex'),
  );
  const first = marks.map((mark) => marks.indexOf(mark));
  const single = [...new Set(first)].map((i) => pictures[i]);
  const { sheets, rects } = arrange(single.map(({ width, height }) => [width, height]));
  const placed = single.map((picture, n) => ({ picture, ...rects[n] }));
  const images = sheets.map((size, i) =>
    fillSheet(
      size,
      placed.filter(({ sheet }) => sheet === i),
    ),
  );
  return { images, rects: first.map((i) => rects[single.indexOf(pictures[i])]) };
}

/**
 * Writes the atlas of a group of frames into a folder and gives its entries for the asset list, with file names for addresses.
 * A frame is { path, picture, size, slice, at }: `at` says where the picture begins, from the top left of `size`. Pictures that
 * are lighter as drawings have a sheet of their own.
 */
export async function writeAtlas(folder, name, frames, options) {
  const drawings = frames.filter(({ picture }) => isDrawing(picture));
  const others = frames.filter((frame) => !drawings.includes(frame));
  const both = drawings.length && others.length;
  const made = await Promise.all([
    writeSheets(folder, both ? `${name}-drawn` : name, drawings, { ...options, drawn: true }),
    writeSheets(folder, name, others, options),
  ]);
  return {
    atlases: Object.assign({}, ...made.map(({ atlases }) => atlases)),
    frames: Object.assign({}, ...made.map((one) => one.frames)),
  };
}

async function writeSheets(folder, name, frames, { scale, drawn, ...options }) {
  const round = (v) => Math.round(v * 1000) / 1000;
  const cutOut = frames.map(({ picture, slice, at = [0, 0] }) => {
    const whole = { x: 0, y: 0, width: picture.width, height: picture.height };
    const box = slice ? whole : (paintedBox(picture) ?? { ...whole, width: 1, height: 1 });
    return {
      box,
      picture: box.width === picture.width && box.height === picture.height ? picture : cut(picture, box),
      trim: [round(at[0] + box.x / scale), round(at[1] + box.y / scale)],
    };
  });
  const { images, rects } = join(cutOut.map((f) => f.picture));
  const result = { atlases: {}, frames: {} };
  const sheetName = (i) => (images.length > 1 ? `${name}-${i + 1}` : name);
  await Promise.all(
    images.map(async (image, i) => {
      const file = `${sheetName(i)}.${drawn ? 'svg' : 'webp'}`;
      result.atlases[sheetName(i)] = { url: file, width: image.width, height: image.height, scale };
      const target = path.join(folder, file);
      fs.mkdirSync(path.dirname(target), { recursive: true });
      if (!drawn) return writeWebp(target, image, options);
      const pieces = cutOut.map((one, n) => ({ ...one, ...rects[n], svg: frames[n].picture.svg }));
      const mine = pieces.filter(({ sheet }, n) => sheet === i && rects.indexOf(rects[n]) === n);
      fs.writeFileSync(target, drawSheet(image, mine, GAP));
    }),
  );
  frames.forEach(({ path: frame, size, slice }, i) => {
    const { sheet, rect } = rects[i];
    const { trim } = cutOut[i];
    result.frames[frame] = { atlas: sheetName(sheet), rect, size };
    if (trim[0] || trim[1] || round(rect[2] / scale) !== size[0] || round(rect[3] / scale) !== size[1])
      result.frames[frame].trim = trim;
    if (slice) result.frames[frame].slice = slice;
  });
  return result;
}

/**
 * Lists a picture that has a file of its own before it is painted, as only its size must be known. `paint` gets the size in
 * pixels; `at` says where the picture begins, from the top left of `size`, beyond which it reaches as far on all sides.
 */
export function listPicture(ctx, frame, inputs, { size, scale, at = [0, 0], ...options }, paint) {
  const [width, height] = size.map((side, i) => Math.round((side - 2 * at[i]) * scale));
  const name = 'atlas.webp';
  const files = ctx.later(frame, inputs, [name], async (to) =>
    writeWebp(path.join(to, name), await paint(width, height), options),
  );
  listWhole(ctx.list, frame, { url: files[name], width, height, scale }, size, at);
}

/** The browser makes the pixels of a drawing. `at` says where it begins, from the top left of `size`. */
export function listDrawing({ list, write }, frame, { svg, width, height }, scale, size, at) {
  listWhole(list, frame, { url: write(`${frame}/atlas.svg`, svg), width, height, scale }, size, at);
}

/** One frame that shows all of a sheet. */
export function listWhole(list, frame, atlas, size, at) {
  if (list.frames[frame]) throw Error(`two pictures want to be ${frame}`);
  const name = atlasName(atlas.url);
  const { width, height, scale } = atlas;
  list.atlases[name] = atlas;
  list.frames[frame] = {
    atlas: name,
    rect: [0, 0, width, height],
    size: size ?? [width / scale, height / scale],
  };
  if (at && (at[0] || at[1] || width / scale < size[0] || height / scale < size[1]))
    list.frames[frame].trim = at;
}

/** An atlas is named like its file, without the hash. */
export const atlasName = (address) => address.replace(/\.\w+\.(webp|svg)$/, '');

/** Puts what `cached` gives for a written atlas on the asset list. */
export function listAtlas(list, { data, files }) {
  const name = (atlas) => atlasName(files[data.atlases[atlas].url]);
  for (const [atlas, entry] of Object.entries(data.atlases)) {
    list.atlases[name(atlas)] = { ...entry, url: files[entry.url] };
  }
  for (const [path, frame] of Object.entries(data.frames)) {
    if (list.frames[path]) throw Error(`two pictures want to be ${path}`);
    list.frames[path] = { ...frame, atlas: name(frame.atlas) };
  }
}
