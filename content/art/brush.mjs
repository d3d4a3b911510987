// The words in which all backgrounds are drawn. They are 768 x 1152, of which every screen shows the middle 576 x 1024.
import fs from 'node:fs';

export const WIDTH = 768;
export const HEIGHT = 1152;

/** Set anew for each picture, so that drawing it again gives the same one. */
let seed;
/** A number from 0 to `a`, or from `a` to `b`. */
export const random = (a = 1, b) => {
  seed = (seed * 16807) % 2147483647;
  const part = seed / 2147483647;
  return b == null ? part * a : a + part * (b - a);
};
export const round = (number) => +number.toFixed(1);
export const many = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');

// ---- definitions: gradients and other things that a picture holds once and refers to
let defs;
let ids;
const made = new Map();
const define = (letter, tag, content) => {
  const id = letter + ids++;
  defs += `<${tag} id="${id}"${content}</${tag}>`;
  return id;
};

// A stop is a colour or [colour, opacity, place]. Without places the stops are spread evenly.
const gradient = (tag, stops, more) => {
  const content = ` ${more}>${stops
    .map((stop, i) => {
      const [color, opacity = 1, offset = i / (stops.length - 1)] = [stop].flat();
      return `<stop offset="${+offset.toFixed(3)}" stop-color="${color}"${opacity === 1 ? '' : ` stop-opacity="${opacity}"`}/>`;
    })
    .join('')}`;
  if (!made.has(tag + content)) made.set(tag + content, define('g', tag, content));
  return `url(#${made.get(tag + content)})`;
};
const WAYS = { down: 'x2="0" y2="1"', right: 'x2="1" y2="0"', corner: 'x2="1" y2="1"' };
export const linear = (stops, way = 'down') => gradient('linearGradient', stops, WAYS[way] ?? way);
export const radial = (stops, more = '') => gradient('radialGradient', stops, more);
/** An attribute that cuts a drawing off at the edge of a shape. */
export const clip = (shape) => `clip-path="url(#${define('c', 'clipPath', `><path d="${shape}"/>`)})"`;

// ---- shapes; `more` are further attributes
const also = (more) => more && ` ${more}`;
export const path = (d, fill = 'none', more = '') => `<path d="${d}" fill="${fill}"${also(more)}/>`;
export const line = (d, color, width, more = '') =>
  path(
    d,
    'none',
    `stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${also(more)}`,
  );
export const rect = (x, y, width, height, corner, fill, more = '') =>
  `<rect x="${round(x)}" y="${round(y)}" width="${round(width)}" height="${round(height)}"${corner ? ` rx="${corner}"` : ''} fill="${fill}"${also(more)}/>`;
export const oval = (x, y, rx, ry, fill, more = '') =>
  `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry ?? rx)}" fill="${fill}"${also(more)}/>`;
export const group = (art, more) => `<g ${more}>${art}</g>`;

const placed = (x, y, size, turn, flip) =>
  `transform="translate(${round(x)} ${round(y)})${turn ? ` rotate(${round(turn)})` : ''}${size !== 1 || flip ? ` scale(${flip ? -size : size} ${size})` : ''}"`;
export const at = (art, x, y, size = 1, turn = 0, flip = false) => group(art, placed(x, y, size, turn, flip));
/** For something that is seen often. Gives a function that places a copy. */
export const once = (art) => {
  const id = define('u', 'g', `>${art}`);
  return (x, y, size = 1, turn = 0, more = '', flip = false) =>
    `<use href="#${id}" ${placed(x, y, round(size * 100) / 100, turn, flip)}${also(more)}/>`;
};

// ---- light and sky
export const star = (x, y, r, color = '#fff', opacity = 1) => {
  const [left, right, top, bottom] = [x - r * 0.14, x + r * 0.14, y - r * 0.14, y + r * 0.14].map(round);
  return path(
    `M${round(x)} ${round(y - r)}Q${right} ${top} ${round(x + r)} ${round(y)}Q${right} ${bottom} ${round(x)} ${round(y + r)}Q${left} ${bottom} ${round(x - r)} ${round(y)}Q${left} ${top} ${round(x)} ${round(y - r)}Z`,
    color,
    opacity < 1 ? `fill-opacity="${opacity}"` : '',
  );
};
export const glow = (x, y, rx, color, opacity = 1, ry = rx) =>
  oval(
    x,
    y,
    rx,
    ry,
    radial([
      [color, opacity],
      [color, opacity * 0.45, 0.45],
      [color, 0],
    ]),
  );
export const cloud = (x, y, size, color = '#fff', opacity = 1) =>
  group(
    [
      [-46, 4, 24],
      [-18, -10, 32],
      [20, -4, 28],
      [48, 6, 20],
    ]
      .map(([dx, dy, r]) => oval(x + dx * size, y + dy * size, r * size, r * size, color))
      .join('') + rect(x - 68 * size, y + 4 * size, 134 * size, 22 * size, 11 * size, color),
    `opacity="${opacity}"`,
  );

/** The content of an SVG: the definitions that `draw` has made, then its drawing. */
export function drawn(draw, start = 1) {
  defs = '';
  ids = 0;
  made.clear();
  seed = start;
  const art = draw();
  return (defs && `<defs>${defs}</defs>`) + art;
}
/** Gives a function that draws a picture and writes it into the folder as an SVG. */
export const pagesOf = (folder, seedOf) => (name, draw) => {
  const art = drawn(() => `\n${draw().replace(/></g, '>\n<')}\n`, seedOf(name));
  fs.writeFileSync(
    new URL(`${name}.svg`, folder),
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">${art}</svg>\n`,
  );
};
