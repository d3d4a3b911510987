// The pictures of the screens: frames, title, heads, icons, backgrounds, and whatever lies in art/2d.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import sharp from 'sharp';
import { listAtlas, listDrawing, listPicture, writeAtlas } from '../lib/atlas.mjs';
import { isDrawing } from '../lib/drawing.mjs';
import { filesBelow, readJson } from '../lib/files.mjs';
import { earlyPictures, earlySources } from '../lib/first.mjs';
import { draw, paintedBox, raw, resized, svgSize } from '../lib/picture.mjs';

const read = (...names) => fs.readFileSync(path.join(...names), 'utf8');
const named = (folder) =>
  fs
    .readdirSync(folder)
    .filter((name) => name.endsWith('.svg'))
    .map((name) => name.slice(0, -4));

export default async function art(ctx) {
  const { content, list, cached } = ctx;
  title(ctx);
  const early = cached('early', earlySources(content), () => earlyPictures(content)).then(({ data }) => data);
  const all = [frames(ctx, early), icons(ctx, early), heads(ctx), backgrounds(ctx), ...folders(ctx)];
  for (const atlas of (await Promise.all(all)).flat()) if (atlas) listAtlas(list, atlas);
}

/** For shapes with soft edges and shadows: nobody sees a difference to 100, and files are a third smaller. */
const SOFT_EDGE = 60;

// Large pieces that few screens show would only make the atlas of the kit heavy; rays are soft and turning light.
const SCALES = { kit: 2, 'kit-first': 2, wheel: 2, cards: 2, rays: 1, shades: 1 };
/** Light fades over a long way, where coarse steps would be seen as rings. */
const LIGHT = ['rays', 'glow-gold', 'glow-rose'];
const SHADES = ['glow', 'shadow', 'scrim-top', 'scrim-bottom'];
const apart = {
  wheel: 'wheel',
  'wheel-pointer': 'wheel',
  'card-back': 'cards',
  ...Object.fromEntries(LIGHT.map((name) => [name, 'rays'])),
  ...Object.fromEntries(SHADES.map((name) => [name, 'shades'])),
};

async function frames({ content, cached }, early) {
  const folder = path.join(content, 'art/ui/frames');
  if (!fs.existsSync(folder)) return;
  const { loading, first: main } = await early;
  const first = [...loading, ...main].filter((name) => name.startsWith('2d/ui/'));
  return cached('ui', ['art/ui/frames', first], async (to) => {
    const groups = {
      'kit-first': [{ path: '2d/default/white_dot', picture: await draw(WHITE, 16, 16), size: [8, 8] }],
    };
    for (const [name, { size, slice }] of Object.entries(readJson(folder, 'frames.json'))) {
      const group = apart[name] ?? (first.includes(`2d/ui/${name}`) ? 'kit-first' : 'kit');
      const picture = await draw(
        read(folder, `${name}.svg`),
        size[0] * SCALES[group],
        size[1] * SCALES[group],
      );
      (groups[group] ??= []).push({ path: `2d/ui/${name}`, picture, size, slice });
    }
    return joined(
      Object.entries(groups).map(([name, group]) =>
        writeAtlas(to, name, group, {
          scale: SCALES[name],
          quality: 86,
          alphaQuality: name === 'rays' || name === 'shades' ? 100 : SOFT_EDGE,
        }),
      ),
    );
  });
}
const WHITE =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><rect width="8" height="8" fill="#fff"/></svg>';

async function joined(atlases) {
  const made = await Promise.all(atlases);
  return {
    atlases: Object.assign({}, ...made.map((a) => a.atlases)),
    frames: Object.assign({}, ...made.map((a) => a.frames)),
  };
}

const ICON = 72;
const EDGE = 1.6; // in 32nds of the size
const DROP = 3.5;
const MARGIN = 8; // room for edge and shadow around the icon
/** Icons come plain, and as stickers; each kind has its sheets. */
const SHEETS = { icon: 'plain', sticker: 'sticker' };
/** The plain ones of the main screen are small everywhere. */
const scaleOf = (atlas) => (atlas === 'plain-first' ? 1.5 : 2);

async function icons({ content, cached }, early) {
  const folder = path.join(content, 'art/ui/icons');
  if (!fs.existsSync(folder)) return;
  const roles = readJson(folder, 'icons.json');
  const parts = [
    ...new Set(Object.values(roles).flatMap((r) => (r.part ? [`doll/parts/${r.part}.svg`] : []))),
  ];
  const names = [...new Set([...Object.keys(roles), ...named(folder)])].sort();
  const ours = (list) => list.filter((name) => !name.startsWith('2d/ui/'));
  const groups = Object.fromEntries(Object.entries(await early).map(([time, list]) => [time, ours(list)]));
  const atlasOf = (kind, name) => {
    const time = Object.keys(groups).find((key) => groups[key].includes(`2d/${kind}/${name}`));
    return time ? `${SHEETS[kind]}-${time}` : SHEETS[kind];
  };
  const atlases = {};
  for (const kind in SHEETS)
    for (const name of names) (atlases[atlasOf(kind, name)] ??= { kind, members: [] }).members.push(name);
  return Promise.all(
    Object.entries(atlases).map(([atlas, { kind, members }]) =>
      cached(`icon/${atlas}`, ['art/ui/icons', ...parts, members], async (to) => {
        const { iconSvg } = await import(pathToFileURL(path.join(folder, 'icon.mjs')).href);
        const scale = scaleOf(atlas);
        const pictures = members.map(async (name) => {
          const size = roles[name]?.size ?? ICON;
          const margin = kind === 'sticker' ? MARGIN : 0;
          const svg = margin ? stickerSvg(iconSvg, name, size) : iconSvg(name);
          const pixels = (size + 2 * margin) * scale;
          const picture = await draw(svg, pixels, pixels, 4);
          return { path: `2d/${kind}/${name}`, size: [size, size], at: [-margin, -margin], picture };
        });
        const options = { scale, quality: 80, alphaQuality: SOFT_EDGE };
        return writeAtlas(to, 'atlas', await Promise.all(pictures), options);
      }),
    ),
  );
}

/** An icon with a white edge and a shadow. */
function stickerSvg(iconSvg, name, size) {
  const edge = (size * EDGE) / 32;
  const full = size + 2 * MARGIN;
  const inner = iconSvg(name, { edge: EDGE, drop: (DROP / size) * 32 }).replace(
    / width="[^"]*" height="[^"]*"/,
    ` x="${MARGIN - edge}" y="${MARGIN - edge}" width="${size + 2 * edge}" height="${size + 2 * edge}" overflow="visible"`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${full} ${full}">${inner}</svg>`;
}

async function heads({ content, cached }) {
  const folder = path.join(content, 'art/ui/heads');
  if (!fs.existsSync(folder)) return;
  return cached('head', ['art/ui/heads'], async (to) => {
    const all = named(folder).map(async (name) => ({
      path: `2d/head/${name}`,
      size: [120, 120],
      picture: await draw(read(folder, `${name}.svg`), 240, 240),
    }));
    return writeAtlas(to, 'atlas', await Promise.all(all), { scale: 2, quality: 80 });
  });
}

/** The browser draws it: as pixels it would weigh fifteen times as much, and it comes at the very start. */
function title(ctx) {
  const file = path.join(ctx.content, 'art/ui/logo/title.svg');
  if (!fs.existsSync(file)) return;
  const [width, height] = [1104, 384];
  listDrawing(
    ctx,
    '2d/loadingafter/game_logo',
    { svg: resized(read(file), width, height), width, height },
    2,
  );
}

/** So much smaller, a drawing still tells where it is painted. */
const ROUGH = 8;

/** From where to where a drawing is painted, as floors and curtains leave much of the screen free. */
async function paintedRows(svg, [width, height]) {
  const box = paintedBox(await draw(svg, width / ROUGH, height / ROUGH), 1);
  return { top: box.y * ROUGH, bottom: (box.y + box.height) * ROUGH };
}

function backgrounds(ctx) {
  const folders = Object.entries({ 'art/ui/backgrounds': '2d/bg', 'stages/backgrounds': '2d/stage' });
  const there = folders.filter(([from]) => fs.existsSync(path.join(ctx.content, from)));
  return Promise.all(
    there.flatMap(([from, to]) =>
      named(path.join(ctx.content, from)).map((name) =>
        background(ctx, `${from}/${name}.svg`, `${to}/${name}`),
      ),
    ),
  );
}

async function background(ctx, file, name) {
  const scale = 1.5;
  const svg = read(ctx.content, file);
  const size = svgSize(svg);
  const [width, height] = size.map((side) => Math.round(side * scale));
  if (!isDrawing({ svg: resized(svg, width, height), width, height })) {
    listPicture(ctx, name, [file], { size, scale, quality: 80, alphaQuality: SOFT_EDGE }, () =>
      draw(svg, width, height),
    );
    return;
  }
  const { data } = await ctx.cached(`painted/${name}`, [file], () => paintedRows(svg, size));
  const rows = data.bottom - data.top;
  const seen = svg.replace(/viewBox="[^"]*"/, `viewBox="0 ${data.top} ${size[0]} ${rows}"`);
  const drawing = { svg: resized(seen, width, rows * scale), width, height: rows * scale };
  listDrawing(ctx, name, drawing, scale, size, [0, data.top]);
}

/** Pixels from which a picture has a file of its own, and may be painted later. */
const LARGE = 250_000;

/**
 * art/2d: every folder is an atlas, every picture in it a frame by its path. A folder's atlas.json may hold `scale`, `quality`,
 * `alphaQuality`, `lossless`, and by name `size` and `slice`.
 */
function folders(ctx) {
  const root = path.join(ctx.content, 'art/2d');
  const pictures = filesBelow(root).filter((name) => /\.(svg|png|webp)$/.test(name));
  return [...new Set(pictures.map((name) => path.dirname(name)))].map(async (folder) => {
    const note = path.join(root, folder, 'atlas.json');
    const notes = fs.existsSync(note) ? [note] : [];
    const { scale = 2, size = {}, slice = {}, ...options } = notes.length ? readJson(note) : {};
    const own = pictures.filter((name) => path.dirname(name) === folder);
    const frames = await Promise.all(
      own.map(async (file) => {
        const name = path.basename(file).replace(/\.\w+$/, '');
        const source = await sourceOf(path.join(root, file), size[name], scale);
        return {
          path: path.posix.join('2d', folder, name),
          file: `art/2d/${file}`,
          slice: slice[name],
          ...source,
        };
      }),
    );
    const isLarge = ({ width, height, svg, slice }) =>
      !slice && width * height >= LARGE && !isDrawing({ svg, width, height });
    for (const { path, file, size, paint } of frames.filter(isLarge))
      listPicture(ctx, path, [file, ...notes], { size, scale, ...options }, paint);
    const small = frames.filter((frame) => !isLarge(frame));
    if (!small.length) return;
    return ctx.cached(
      path.posix.join('2d', folder),
      [...small.map(({ file }) => file), ...notes],
      async (to) => {
        const painted = small.map(async ({ path, size, slice, paint }) => ({
          path,
          size,
          slice,
          picture: await paint(),
        }));
        return writeAtlas(to, 'atlas', await Promise.all(painted), { scale, ...options });
      },
    );
  });
}

/** What a picture's file tells before it is painted: its size on the screen and in pixels, and its text when it is drawn. */
async function sourceOf(file, wanted, scale) {
  const pixels = (size) => size.map((side) => Math.round(side * scale));
  if (file.endsWith('.svg')) {
    const text = read(file);
    const size = wanted ?? svgSize(text);
    const [width, height] = pixels(size);
    return { size, width, height, svg: resized(text, width, height), paint: () => draw(text, width, height) };
  }
  const own = await sharp(file).metadata();
  const size = wanted ?? [own.width / scale, own.height / scale];
  const [width, height] = pixels(size);
  return { size, width, height, paint: () => raw(sharp(file).resize(width, height, { fit: 'fill' })) };
}
