// Tells without a build whether the last one still holds.
import fs from 'node:fs';
import path from 'node:path';
import { filesBelow } from './files.mjs';
import { hash } from './makeFolder.mjs';

const FOLDERS = ['content', 'src', 'tools/content'];
/** Fonts and icons come from packages. */
const PACKAGES = 'node_modules/.package-lock.json';
const NOTE = 'build/inputs';

/** A mark of all that the content is built from, by sizes and times. */
export function inputsOf(root) {
  const names = FOLDERS.flatMap((folder) => filesBelow(path.join(root, folder)).map((n) => `${folder}/${n}`));
  const files = [PACKAGES, ...names.filter((name) => !/\.test\.\w+$/.test(name))].map((name) => {
    const { size, mtimeMs } = fs.statSync(path.join(root, name), { throwIfNoEntry: false }) ?? {};
    return `${name} ${size} ${mtimeMs}`;
  });
  return hash(...files);
}

/** null: there is no whole build from here on. */
export function noteBuilt(root, inputs) {
  const note = path.join(root, NOTE);
  fs.rmSync(note, { force: true });
  if (inputs) fs.writeFileSync(note, inputs);
}

export function isBuilt(root) {
  const [note, list] = [NOTE, 'build/content/assets.json'].map((name) => path.join(root, name));
  return fs.existsSync(note) && fs.existsSync(list) && fs.readFileSync(note, 'utf8') === inputsOf(root);
}
