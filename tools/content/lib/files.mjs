import fs from 'node:fs';
import path from 'node:path';

/** Every file below a folder, relative to it, in a fixed order. */
export function filesBelow(folder) {
  if (!fs.existsSync(folder)) return [];
  return fs
    .readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((f) => f.isFile())
    .map((f) => path.relative(folder, path.join(f.parentPath, f.name)).replaceAll('\\', '/'))
    .sort();
}
