// A request for each of hundreds of small data files would take longer than their bytes. Files of a kind therefore come
// together in one, and the asset list says where each lies in it: "prefabs.1a2b3c4d.json#120,3400" (start and length).
import fs from 'node:fs';
import path from 'node:path';

const BUNDLES = {
  prefab: 'prefabs',
  skeleton: 'skeletons',
  clip: 'effects',
  particle: 'effects',
  material: 'effects',
  model: 'effects',
};
/** Larger ones are worth a request, and a change of theirs must not fetch the others again. */
const SMALL = 32 * 1024;

const bundleOf = (key) =>
  BUNDLES[key.slice(0, key.indexOf(':'))] ?? (/^json:(cfg|rig)\//.test(key) ? 'data' : null);

/** The assets of these kinds that they name, themselves included. */
function withAllTheyName(keys, files, out) {
  const found = new Set();
  const look = (key) => {
    if (found.has(key) || !files[key] || !BUNDLES[key.slice(0, key.indexOf(':'))]) return;
    found.add(key);
    const text = fs.readFileSync(path.join(out, files[key]), 'utf8');
    for (const [, name] of text.matchAll(/"(\w+:[^"]+)"/g)) look(name);
  };
  keys.forEach(look);
  return found;
}

/** Changes the addresses in `files`; gives those that nobody needs any more. `first` are asked for before all others. */
export function bundle(files, out, write, first = []) {
  const bundles = new Map();
  const early = withAllTheyName(first, files, out);
  for (const key of Object.keys(files).sort()) {
    const name = early.has(key) ? 'first' : bundleOf(key);
    if (!name) continue;
    const bytes = fs.readFileSync(path.join(out, files[key]));
    if (bytes.length > SMALL && !early.has(key)) continue;
    if (!bundles.has(name)) bundles.set(name, new Map());
    const parts = bundles.get(name);
    const address = files[key];
    parts.set(address, { bytes, keys: [...(parts.get(address)?.keys ?? []), key] });
  }
  for (const [name, parts] of bundles) {
    // JSON as a whole, so that every web server compresses it
    const pieces = [];
    const places = [];
    let end = 0;
    for (const { bytes, keys } of parts.values()) {
      const start = end + 1;
      pieces.push(Buffer.from(end ? ',' : '['), bytes);
      end = start + bytes.length;
      places.push({ keys, place: `${start},${bytes.length}` });
    }
    const address = write(`${name}.json`, Buffer.concat([...pieces, Buffer.from(']')]));
    for (const { keys, place } of places) for (const key of keys) files[key] = `${address}#${place}`;
  }
  const used = new Set(Object.values(files));
  return [...bundles.values()].flatMap((parts) => [...parts.keys()]).filter((address) => !used.has(address));
}

/** The bytes behind an address of the asset list. */
export function readAsset(out, address) {
  const [file, place] = address.split('#');
  const bytes = fs.readFileSync(path.join(out, file));
  if (!place) return bytes;
  const [start, length] = place.split(',').map(Number);
  return bytes.subarray(start, start + length);
}
