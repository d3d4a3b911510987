// Particles, clips, models and small figures: content/particles/burst.json becomes the asset "particle/burst", and so on.
// A model may also be a module whose default export is what the JSON would hold.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { filesBelow, readJson } from '../lib/files.mjs';

export const after = ['doll'];

const KINDS = { particles: 'particle', clips: 'clip', models: 'model', skeletons: 'skeleton' };

export default async function animation(ctx) {
  for (const [folder, kind] of Object.entries(KINDS)) {
    for (const name of filesBelow(path.join(ctx.content, folder))) {
      const data = await read(path.join(ctx.content, folder, name));
      if (!data) continue;
      const bare = name.replace(/\.\w+$/, '');
      // clips that belong to pictures are named like them
      const asset = bare.startsWith('2d/') ? bare : `${kind}/${bare}`;
      if (ctx.list.files[`${kind}:${asset}`]) throw Error(`two files want to be ${asset}`);
      ctx.list.files[`${kind}:${asset}`] = ctx.write(`${asset}.json`, data);
    }
  }
  listSheets(ctx);
}

async function read(file) {
  if (file.endsWith('.json')) return readJson(file);
  if (!file.endsWith('.mjs')) return null;
  // picks up changes even when the process keeps running
  return (await import(`${pathToFileURL(file).href}?${fs.statSync(file).mtimeMs}`)).default;
}

/** The doll's parts come with atlases of their own; as frames they are loaded and let go like all other pictures. */
function listSheets({ list, out }) {
  for (const [asset, address] of Object.entries(list.files)) {
    if (!asset.startsWith('skeleton:')) continue;
    const { atlases = [] } = JSON.parse(fs.readFileSync(path.join(out, address), 'utf8'));
    for (const atlas of atlases) {
      const name = atlas.url.replace(/\.\w+\.webp$/, '');
      const { width, height, scale } = atlas;
      list.atlases[name] = atlas;
      list.frames[name] = { atlas: name, rect: [0, 0, width, height], size: [width / scale, height / scale] };
    }
  }
}
