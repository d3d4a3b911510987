// The pictures of the platform SDK, in the folder of its own that it asks for.
import fs from 'node:fs';
import path from 'node:path';
import { listAtlas, writeAtlas } from '../lib/atlas.mjs';
import { filesBelow } from '../lib/files.mjs';
import { draw, svgSize } from '../lib/picture.mjs';

const FOLDER = '_zusdk_ui';
const SCALE = 2;

export default async function sdk({ content, cached, list }) {
  const root = path.join(content, 'art', FOLDER);
  const files = filesBelow(root);
  // Without pictures there is no atlas to write or to list.
  if (!files.length) return;
  const atlas = await cached(FOLDER, [`art/${FOLDER}`], async (to) => {
    const frames = files.map(async (file) => {
      const svg = fs.readFileSync(path.join(root, file), 'utf8');
      const size = svgSize(svg);
      const picture = await draw(svg, size[0] * SCALE, size[1] * SCALE);
      // The path keeps the file's base name and drops subfolders, so two pictures may not share a
      // name. `size` stays that of the SVG, while the pixels are SCALE times as many.
      return { path: `${FOLDER}/${path.basename(file, '.svg')}`, size, picture };
    });
    return writeAtlas(to, 'atlas', await Promise.all(frames), { scale: SCALE });
  });
  listAtlas(list, atlas);
}
