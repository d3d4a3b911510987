// The tables in one file, and the JSON data files of content/cfg by their path.
import path from 'node:path';
import { filesBelow, readJson } from '../lib/files.mjs';
import { checkDefaults } from '../lib/parameters.mjs';
import { fillTables, LATER_TABLES, readTables } from '../lib/tables.mjs';
import { writeTypes } from '../types.mjs';

/**
 * The check of skeletons below looks into `list.files`, which must hold them by then.
 */
export const after = ['doll'];

/**
 * Keeps what is named here; anything else that reading yields, such as a table's rule, is not
 * written.
 */
const merge = (tables) =>
  Object.fromEntries(tables.map(([name, { types, fields, values }]) => [name, { types, fields, values }]));

export default async function tables({ content, list, write }) {
  const merged = readTables(content);
  checkDefaults(merged, path.dirname(content));
  // Comes after the check of the defaults and before the types and files are written, so that both
  // are made from the filled tables.
  fillTables(merged, content, (skeleton) => !!list.files[`skeleton:${skeleton}`]);
  writeTypes(path.dirname(content), merged);
  const isLater = ([name]) => LATER_TABLES.includes(name);
  const all = Object.entries(merged);
  list.files['json:cfg/mergeJsonExceptEditor'] = write(
    'cfg/tables.json',
    merge(all.filter((one) => !isLater(one))),
  );
  list.files['json:cfg/laterTables'] = write('cfg/laterTables.json', merge(all.filter(isLater)));
  for (const name of filesBelow(path.join(content, 'cfg')).filter((file) => file.endsWith('.json'))) {
    list.files[`json:cfg/${name.slice(0, -5)}`] = write(`cfg/${name}`, readJson(content, 'cfg', name));
  }
}
