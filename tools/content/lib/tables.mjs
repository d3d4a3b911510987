// Tables as they are written: line 1 type letters, line 2 field names, then rows, cells parted by tabs.
import fs from 'node:fs';
import path from 'node:path';
import { transformWithOxc } from 'vite';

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

/** Number of columns that identify a row; no two rows may share them. */
const keys = { m: 1, mm: 2 };

/** Columns whose default is no sensible value: a box without a chance would never open. */
const required = { item_box_db: ['triggerRatio'] };

/** { types, fields, values }; whatever is wrong goes to `report(line, text)`. */
export function readTable(file, rule, report) {
  const filled = required[path.basename(file, '.tsv')] ?? [];
  const [head = '', names = '', ...rows] = fs
    .readFileSync(file, 'utf8')
    .replace(/\r?\n$/, '')
    .split(/\r?\n/)
    .map((line) => line.split('\t'));
  const types = [...head];
  const fields = [...names];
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
    const key = keys[rule] && row.slice(0, keys[rule]).join(', ');
    if (key !== undefined && known.has(key))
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
  return { types, fields, values };
}

const LIST = 'src/game/manager/core/cfg/tables.ts';

/** The tables the game reads: name to rule, in its own order. */
async function tableRules(root) {
  const { code } = await transformWithOxc(fs.readFileSync(path.join(root, LIST), 'utf8'), 'tables.ts');
  const { CFG_TABLES } = await import(`data:text/javascript;base64,${Buffer.from(code).toString('base64')}`);
  return new Map(CFG_TABLES);
}

/** All tables of content/cfg by name; all faults are reported together, with file and line. */
export async function readTables(content) {
  const rules = await tableRules(path.dirname(content));
  const folder = path.join(content, 'cfg');
  const faults = [];
  const tables = {};
  for (const file of fs.existsSync(folder)
    ? fs.readdirSync(folder).filter((name) => name.endsWith('.tsv'))
    : []) {
    const name = file.slice(0, -4);
    const report = (line, fault) => faults.push(`  content/cfg/${file}:${line}: ${fault}`);
    if (rules.has(name)) tables[name] = readTable(path.join(folder, file), rules.get(name), report);
    else report(1, `the game reads no table of this name (${LIST})`);
  }
  if (faults.length) throw Error(`tables\n${faults.join('\n')}`);
  return Object.fromEntries(
    [...rules.keys()].map((name) => [name, tables[name] ?? { types: [], fields: [], values: [] }]),
  );
}
