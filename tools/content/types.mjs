// Tells the code the rows of each table: build/types/content.ts.
import fs from 'node:fs';
import path from 'node:path';
import { KINDS } from './lib/references.mjs';
import { fillTables, LATER_TABLES, readTables } from './lib/tables.mjs';

const LETTERS = { I: 'number', F: 'number', S: 'string', N: 'string', B: 'boolean' };
/** What an empty cell gives. */
const EMPTY = { A: '[]', O: '{}' };
/** Ids that code names, so that a slip is an error in the editor. */
const ID_KINDS = Object.values(KINDS).filter(({ type }) => type);
/** [item, amount], [point, conditions] … */
const LONGEST_TUPLE = 4;

/**
 * Joins the distinct types into a union. The brackets matter because listType may put [] behind
 * the result: without them `string | null[]` would make a list of null alone. No types at all give
 * any, so a column of empty lists reads any[].
 */
const oneOf = (types) => {
  const all = [...new Set(types)];
  return all.length > 1 ? `(${all.join(' | ')})` : (all[0] ?? 'any');
};

/** One type for all values of a JSON column. */
const typeOf = (values, bInList = false) =>
  oneOf(
    [
      [Array.isArray, (lists) => listType(lists, bInList)],
      [(value) => value && typeof value === 'object' && !Array.isArray(value), objectType],
      [(value) => value === null, () => 'null'],
      ...['number', 'string', 'boolean'].map((kind) => [(value) => typeof value === kind, () => kind]),
    ].flatMap(([isOne, type]) => {
      // A kind without values is skipped, or each column would claim kinds that it doesn't hold.
      const found = values.filter(isOne);
      return found.length ? type(found) : [];
    }),
  );

/**
 * Tuples are tried just for lists inside another list, as bInList is set by the last line here. A
 * cell's own list stays plain: [1,2] gives number[], but [[1,20],[2,5]] gives [number, number][].
 */
function listType(lists, bInList) {
  const sizes = lists.map((list) => list.length);
  const [least, most] = [Math.min(...sizes), Math.max(...sizes)];
  if (bInList && most > 0 && most <= LONGEST_TUPLE) {
    // slice leaves out the places that a shorter list lacks, where list[i] would add undefined.
    // flatMap takes off no more than the wrapper made by slice, so a list at that place stays
    // whole.
    const places = Array.from({ length: most }, (_, i) =>
      typeOf(lists.flatMap((list) => list.slice(i, i + 1))),
    );
    // Lists of differing lengths with one type in all places are plain lists. ["tap"] and
    // ["open",{"stage":1}] have lengths 1 and 2 and two types, so the second place becomes
    // optional.
    if (least === most || new Set(places).size > 1)
      return `[${places.map((type, i) => (i < least ? type : `${type}?`)).join(', ')}]`;
  }
  return `${typeOf(lists.flat(), true)}[]`;
}

/** Objects without a common key are maps. */
function objectType(objects) {
  // Empty objects have no say in whether a key is common, but they count at the question mark
  // below: a single {} makes each key optional.
  const filled = objects.filter((one) => Object.keys(one).length);
  const having = (key) => filled.filter((one) => Object.hasOwn(one, key));
  const keys = [...new Set(filled.flatMap(Object.keys))];
  if (!keys.some((key) => having(key).length === filled.length))
    return `Record<string, ${keys.length ? typeOf(filled.flatMap(Object.values)) : 'never'}>`;
  const entries = keys.map((key) => {
    const values = having(key).map((one) => one[key]);
    return `${JSON.stringify(key)}${values.length < objects.length ? '?' : ''}: ${typeOf(values)}`;
  });
  return `{ ${entries.join('; ')} }`;
}

/** Columns that are counted, or named by the ids of another table, are read by their number. */
const columnName = (field) => {
  // Must come first, as a name of digits would also pass the last test and be written as a plain
  // name.
  if (/^\d+$/.test(field)) return '[id: number]';
  const [, counted] = /^(\w+_)\d+$/.exec(field) ?? [];
  if (counted) return `[column: \`${counted}\${number}\`]`;
  return /^\w+$/.test(field) ? field : JSON.stringify(field);
};

/**
 * A column without rows is typed as if it had one empty cell: any[] for A, Record<string, never>
 * for O.
 */
const columnType = (letter, cells) =>
  LETTERS[letter] ?? typeOf((cells.length ? cells : ['']).map((cell) => JSON.parse(cell || EMPTY[letter])));

/**
 * A column gets an id type by its name, or by being the first one in a table that is home to such
 * ids. The first kind that fits wins; undefined leaves the choice to columnType.
 */
const idType = (table, field, i) =>
  ID_KINDS.find(({ tables, columns }) => columns.test(field) || (!i && tables.includes(table)))?.type;

/**
 * Builds the whole text before anything is written, so that writeTypes can compare it with the
 * file. In types, fields and each row the same index means the same column.
 */
function contentTypes(tables) {
  const rows = Object.entries(tables).map(([table, { types, fields, values }]) => {
    const columns = fields.map((field, i) => {
      const cells = values.map((row) => row[i]);
      const type = idType(table, field, i) ?? columnType(types[i], cells);
      return `  ${columnName(field)}: ${type};\n`;
    });
    // The set merges equal lines: ratio_1 and ratio_2 give the same index signature, which
    // TypeScript doesn't accept twice.
    return `export interface ${table} {\n${[...new Set(columns)].join('')}}\n`;
  });
  const ids = ID_KINDS.map(({ type, tables: homes }) => {
    const all = ['', ...homes.flatMap((home) => tables[home]?.values.map(([id]) => id) ?? [])];
    const lines = all.map((id) => `\n  | '${id}'`);
    return `/** The ids of ${homes.join(', ')}; '' is none. */\nexport type ${type} =${lines.join('')};\n`;
  });
  const names = Object.keys(tables).map((table) => `  ${table}: ${table};\n`);
  const rules = Object.entries(tables).map(([table, { rule }]) => `  ${table}: '${rule}',\n`);
  return `// Made of content/cfg by tools/content/types.mjs.

${ids.join('\n')}
${rows.join('\n')}
/** A row of each table as it is written; code that adds columns declares them beside it. */
export interface Tables {
${names.join('')}}

/** Tables whose rows become something else when the game starts. */
export interface DerivedRows {}

/** How the rows of each table are looked up. */
export const CFG_TABLES = {
${rules.join('')}} as const;

/** Those that only later screens read. */
export const LATER_TABLES = ${JSON.stringify(LATER_TABLES)} as const;
`;
}

function allTables(content) {
  const tables = readTables(content);
  fillTables(tables, content, () => true);
  return tables;
}

/** An unchanged file keeps its time: nobody reads it again. */
export function writeTypes(root, tables = allTables(path.join(root, 'content'))) {
  const file = path.join(root, 'build/types/content.ts');
  const text = contentTypes(tables);
  if (fs.existsSync(file) && fs.readFileSync(file, 'utf8') === text) return;
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, text);
}
