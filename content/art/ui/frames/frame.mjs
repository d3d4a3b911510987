// The words in which the frames are drawn.
import fs from 'node:fs';
import { drawn } from '../../brush.mjs';

export { linear, path, radial } from '../../brush.mjs';
export { mix } from '../../color.mjs';

/**
 * Read once while the module loads, relative to this module, so the working directory doesn't
 * matter. A missing or malformed file throws here and stops the modules that import this one.
 */
const tokens = JSON.parse(fs.readFileSync(new URL('../tokens.json', import.meta.url)));
export const { color: colors, button: buttons, rarity } = tokens;

/** What the kit must know of each frame. */
export const frames = {};
/**
 * Calling it draws at once: the picture is written while the calling module loads. The same call
 * fills frames, so read that table only after those modules have been imported.
 */
export const frame = (name, width, height, slice, draw, more) => {
  fs.writeFileSync(
    new URL(`${name}.svg`, import.meta.url),
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawn(() => draw(width, height))}</svg>\n`,
  );
  // A null slice adds no key, and a key in more overrides size or slice.
  frames[name] = { size: [width, height], ...(slice && { slice }), ...more };
};

/**
 * The corner radius is capped at half the shorter side: 86 by 42 with r 24 gives rx 21.
 */
export const rect = (x, y, w, h, r, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${Math.min(r, w / 2, h / 2)}" fill="${fill}"${more ? ' ' + more : ''}/>`;
export const circle = (x, y, r, fill, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"${more ? ' ' + more : ''}/>`;
export const shade = (x, y, w, h, r, a = 0.22) => rect(x, y, w, h, r, colors.shade, `fill-opacity="${a}"`);
export const heart = (x, y, s) =>
  `M${x} ${y + s * 0.92}C${x - s * 1.5} ${y - s * 0.1} ${x - s * 0.75} ${y - s * 1.05} ${x} ${y - s * 0.32}C${x + s * 0.75} ${y - s * 1.05} ${x + s * 1.5} ${y - s * 0.1} ${x} ${y + s * 0.92}Z`;
export const spark = (x, y, s) =>
  `M${x} ${y - s}Q${x + s * 0.14} ${y - s * 0.14} ${x + s} ${y}Q${x + s * 0.14} ${y + s * 0.14} ${x} ${y + s}Q${x - s * 0.14} ${y + s * 0.14} ${x - s} ${y}Q${x - s * 0.14} ${y - s * 0.14} ${x} ${y - s}Z`;
