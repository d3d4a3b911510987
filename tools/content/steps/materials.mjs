// Lists the materials: their values by path; the path is also the name by which drawing knows them.
import fs from 'node:fs';
import path from 'node:path';
import { filesBelow } from '../lib/files.mjs';

export default async function materials(ctx) {
  const folder = path.join(ctx.content, 'materials');
  for (const file of filesBelow(folder)) {
    if (!file.endsWith('.json')) continue;
    const values = JSON.parse(fs.readFileSync(path.join(folder, file), 'utf8'));
    ctx.list.files[`material:${file.slice(0, -5)}`] = ctx.write(`material/${path.basename(file)}`, values);
  }
}
