// The small round pictures of the clothes' tags: the icon of the tag's name in a white ring.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { listAtlas, writeAtlas } from '../lib/atlas.mjs';
import { draw, svgSize } from '../lib/picture.mjs';
import { readTable } from '../lib/tables.mjs';

const TABLE = 'cfg/cosmetic_subject_tag_db.tsv';
const RING = 'art/ui/frames/round-white.svg';
const SIZE = 44;
const ICON = 27;
const SCALE = 3;

export default async function tags({ content, list, cached }) {
  const made = await cached('tag', [TABLE, RING, 'art/ui/icons'], async (to) => {
    const { iconSvg } = await import(pathToFileURL(path.join(content, 'art/ui/icons/icon.mjs')).href);
    const { fields, values } = readTable(path.join(content, TABLE), () => {});
    const ring = fs.readFileSync(path.join(content, RING), 'utf8');
    const [wide, high] = svgSize(ring);
    const across = (SIZE * wide) / high; // its shadow makes it higher than wide
    const frames = values.map(async (row) => {
      const value = (field) => row[fields.indexOf(field)];
      const art = [
        inside('ring', ring, (SIZE - across) / 2, 0, across, SIZE),
        inside('icon', iconSvg(value('name')), (SIZE - ICON) / 2, (across - ICON) / 2 - 0.5, ICON, ICON),
      ];
      const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}">${art.join('')}</svg>`;
      const picture = await draw(svg, SIZE * SCALE, SIZE * SCALE, 3);
      return { path: value('texture'), size: [SIZE, SIZE], picture };
    });
    return writeAtlas(to, 'atlas', await Promise.all(frames), { scale: SCALE, quality: 88 });
  });
  listAtlas(list, made);
}

/** A picture within another; its ids get a name in front, as they may be those of its neighbour. */
const inside = (name, svg, x, y, width, height) =>
  svg
    .replace(/\bid="|url\(#|href="#/g, `$&${name}-`)
    .replace(/<svg[^>]*>/, (tag) =>
      tag
        .replace(/\s(width|height)="[^"]*"/g, '')
        .replace('<svg', `<svg x="${x}" y="${y}" width="${width}" height="${height}"`),
    );
