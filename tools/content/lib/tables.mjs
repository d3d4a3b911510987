// Tables as they are written: line 1 type letters, line 2 field names, then rows, cells parted by tabs. Behind the first
// letter stands how rows are looked up, unless it is by the first column alone.
import fs from 'node:fs';
import path from 'node:path';
import { checkReferences } from './references.mjs';
import { addStages } from './stages.mjs';
import { addStories } from './stories.mjs';
import { addWardrobe } from './wardrobe.mjs';

const NUMBER = /^-?\d+(\.\d+)?$/;
const jsonFault = (text, wanted) => {
  try {
    const value = JSON.parse(text);
    return wanted(value) ? '' : 'is JSON of another kind';
  } catch (error) {
    return `is no JSON (${error.message})`;
  }
};

/** By type letter, what is wrong with a cell; an empty one has the letter's default. */
const faults = {
  I: (text) => (NUMBER.test(text) ? '' : 'is no number'),
  F: (text) => (NUMBER.test(text) ? '' : 'is no number'),
  S: () => '',
  N: () => '',
  B: (text) => (/^(true|TRUE|false|FALSE)$/.test(text) ? '' : 'is neither true nor false'),
  A: (text) => jsonFault(text, Array.isArray),
  O: (text) => jsonFault(text, (value) => value !== null && typeof value === 'object'),
};

/** Number of columns that identify a row, by the table's rule; no two rows may share them. */
const keys = { m: 1, mm: 2, a: 0, ma: 0 };

/** Columns whose default is no sensible value: a box without a chance would never open. */
const required = { item_box_db: ['triggerRatio'] };

/** Long texts that only later screens read. They come with the code of those. */
export const LATER_TABLES = ['plot_talk_content_db', 'pvp_offline_communicate_db', 'story_db'];

/** { rule, types, fields, values, written }; whatever is wrong goes to `report(line, text)`. */
export function readTable(file, report) {
  const filled = required[path.basename(file, '.tsv')] ?? [];
  const [head = '', names = '', ...rows] = fs
    .readFileSync(file, 'utf8')
    .replace(/\r?\n$/, '')
    .split(/\r?\n/)
    .map((line) => line.split('\t'));
  const [first, rule = 'm'] = head[0].split(' ');
  const types = [first, ...head.slice(1)];
  const fields = [...names];
  if (!Object.hasOwn(keys, rule)) report(1, `there is no rule "${rule}"`);
  if (types.length !== fields.length) report(2, `${fields.length} names for ${types.length} types`);
  types.forEach((type, i) => {
    if (!faults[type]) report(1, `column ${i + 1} has the unknown type "${type}"`);
  });
  fields.forEach((field, i) => {
    if (!field) report(2, `column ${i + 1} has no name`);
    else if (fields.indexOf(field) < i) report(2, `two columns are named "${field}"`);
  });
  const known = new Map();
  const values = rows.map((row, r) => {
    const line = r + 3;
    if (row.length !== types.length) {
      report(line, `${row.length} cells for ${types.length} columns`);
      return row;
    }
    const key = row.slice(0, keys[rule]).join(', ');
    if (keys[rule] && known.has(key))
      report(
        line,
        `${fields.slice(0, keys[rule]).join(', ')} ${key} stands in line ${known.get(key)} already`,
      );
    known.set(key, line);
    return row.map((text, i) => {
      const fault = text && faults[types[i]]?.(text);
      if (fault) report(line, `${fields[i]} "${text}" ${fault}`);
      if (!text && filled.includes(fields[i])) report(line, `${fields[i]} is empty`);
      return /[SN]/.test(types[i]) ? text.replaceAll('\\n', '\n') : text;
    });
  });
  return { rule, types, fields, values, written: values.length };
}

/** All tables of content/cfg by name; all faults are reported together, with file and line. */
export function readTables(content) {
  const folder = path.join(content, 'cfg');
  const faults = [];
  const names = fs.existsSync(folder) ? fs.readdirSync(folder).filter((name) => name.endsWith('.tsv')) : [];
  const tables = names.sort().map((file) => {
    const report = (line, fault) => faults.push(`  content/cfg/${file}:${line}: ${fault}`);
    const name = path.basename(file, '.tsv');
    if (!/^[a-z]\w*$/i.test(name)) report(1, 'the name of a table is one word');
    return [name, readTable(path.join(folder, file), report)];
  });
  if (faults.length) throw Error(`tables\n${faults.join('\n')}`);
  return Object.fromEntries(tables);
}

/** Adds the rows that other lists of the content tell: clothes, stages, stories. Then all that rows name must be there. */
export function fillTables(tables, content, isDrawn) {
  addWardrobe(tables, content, isDrawn);
  addStages(tables, content);
  addStories(tables, content);
  checkReferences(tables, path.dirname(content));
}
