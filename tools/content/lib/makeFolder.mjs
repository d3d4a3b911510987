// One folder of made files, with a note by which the next build knows whether it still holds.
import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { filesBelow } from './files.mjs';

export const hash = (...data) => {
  const h = createHash('sha256');
  for (const d of data) h.update(d).update('\0');
  return h.digest('hex').slice(0, 16);
};
export const marked = (name, mark) => name.replace(/(\.[^./]+)?$/, (ext) => `.${mark.slice(0, 8)}${ext}`);
export const hashedName = (name, data) => marked(name, hash(data));

/** What is wrong with the content says its message; a slip of the code needs the way there, too. */
export const faultText = (error) =>
  error?.constructor === Error && !error.code ? error.message : (error?.stack ?? String(error));

/** Runs `make` on an empty folder, which then takes the place of the last one. */
export async function makeFolder({ key, folder, state }, make) {
  const fresh = `${folder}.new`;
  fs.rmSync(fresh, { recursive: true, force: true });
  fs.mkdirSync(fresh, { recursive: true });
  const data = await Promise.resolve(fresh)
    .then(make)
    .catch((error) => {
      throw Error(`${key}: ${faultText(error)}`);
    });
  const names = filesBelow(fresh).filter((name) => !/(^|\/)\./.test(name));
  const files = Object.fromEntries(
    names.map((name) => [name, hashedName(`${key}/${name}`, fs.readFileSync(path.join(fresh, name)))]),
  );
  const made = { state, data: data ?? null, files };
  fs.writeFileSync(path.join(fresh, '.made.json'), JSON.stringify(made));
  fs.rmSync(folder, { recursive: true, force: true });
  fs.renameSync(fresh, folder);
  return made;
}
