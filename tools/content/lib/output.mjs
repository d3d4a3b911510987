// The folder build/content/: files with a hash in their names, and the lists that name them.
import fs from 'node:fs';
import path from 'node:path';
import { filesBelow } from './files.mjs';
import { hashedName } from './makeFolder.mjs';

export class Output {
  #folder;
  #wanted = new Set();

  constructor(folder) {
    this.#folder = folder;
  }

  /** `place` makes the file, unless it is there. */
  put(address, place) {
    const file = path.join(this.#folder, address);
    if (!fs.existsSync(file)) {
      fs.mkdirSync(path.dirname(file), { recursive: true });
      place(`${file}.new`);
      fs.renameSync(`${file}.new`, file);
    }
    this.keep(address);
    return address;
  }

  write(name, data) {
    const bytes = typeof data === 'string' || ArrayBuffer.isView(data) ? data : JSON.stringify(data);
    return this.put(hashedName(name, bytes), (file) => fs.writeFileSync(file, bytes));
  }

  /** Writes a list, whose name never changes; gives its last text. */
  replace(name, list) {
    const file = path.join(this.#folder, name);
    const text = JSON.stringify(list);
    const before = fs.existsSync(file) ? fs.readFileSync(file, 'utf8') : '';
    this.keep(name);
    if (before === text) return before;
    fs.mkdirSync(this.#folder, { recursive: true });
    fs.writeFileSync(`${file}.new`, text);
    fs.renameSync(`${file}.new`, file);
    return before;
  }

  /** The file is wanted, and may come later. */
  keep(address) {
    this.#wanted.add(address);
  }

  drop(address) {
    this.#wanted.delete(address);
  }

  /** Removes what nobody wants, but for what the last list names: a page or a test that has read it may still ask. */
  sweep(lastList) {
    sweep(this.#folder, (name) => this.#wanted.has(name) || lastList.includes(`"${name}`));
  }
}

/** Removes the files nobody refers to any more, and the folders that are empty then. */
export function sweep(folder, wanted) {
  for (const name of filesBelow(folder)) if (!wanted(name)) fs.rmSync(path.join(folder, name));
  const folders = fs
    .readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((f) => f.isDirectory());
  for (const f of folders
    .map((f) => path.join(f.parentPath, f.name))
    .sort()
    .reverse())
    if (!fs.readdirSync(f).length) fs.rmdirSync(f);
}
