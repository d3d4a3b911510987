// Lists the materials: their values by path; the path is also the name by which drawing knows them.
import path from 'node:path';
import { filesBelow, readJson } from '../lib/files.mjs';

export default async function materials(ctx) {
  const folder = path.join(ctx.content, 'materials');
  for (const file of filesBelow(folder)) {
    if (!file.endsWith('.json')) continue;
    const values = readJson(folder, file);
    ctx.list.files[`material:${file.slice(0, -5)}`] = ctx.write(`material/${path.basename(file)}`, values);
  }
}
