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

/** What is wrong is told with the file, and with the line where the parser knows it. */
export function readJson(...names) {
  const file = path.join(...names);
  const text = fs.readFileSync(file, 'utf8');
  try {
    return JSON.parse(text);
  } catch ({ message }) {
    const at = / at position (\d+)/.exec(message)?.[1];
    const line = at ? `:${text.slice(0, at).split('\n').length}` : '';
    throw Error(`${path.relative(process.cwd(), file)}${line}: ${message}`);
  }
}
