/*
 * Checks the interface that writeTypes generates for a table. Each case gives its columns as
 * [letter, field, cells]; typesOf turns them into the table that writeTypes takes, has it written
 * below a temporary folder and returns the trimmed lines of the interface. As the table is handed
 * over, no content folder is read.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { writeTypes } from './types.mjs';

/** The columns of a table as the code sees them. */
const typesOf = (columns) => {
  const root = fs.mkdtempSync(path.join(os.tmpdir(), 'types-'));
  const [types, fields, cells] = [0, 1, 2].map((part) => columns.map((column) => column[part]));
  // Turns columns into rows: the cells ['a','b'] and ['c','d'] become ['a','c'] and ['b','d']. The
  // first column sets the number of rows, so all need equally many cells.
  const values = cells[0].map((_, row) => cells.map((column) => column[row]));
  writeTypes(root, { x_db: { rule: 'mm', types, fields, values } });
  const text = fs.readFileSync(path.join(root, 'build/types/content.ts'), 'utf8');
  fs.rmSync(root, { recursive: true });
  expect(text).toContain("x_db: 'mm',");
  // A brace alone on its line ends the interface; those of object types share the line of their
  // field.
  const [columnsText] = text.split('interface x_db {\n')[1].split('\n}\n');
  return columnsText.split('\n').map((line) => line.trim());
};

test('letters tell the types; columns that are counted are one', () => {
  const columns = [
    ['I', 'day', ['1']],
    ['S', 'name', ['']],
    ['B', 'bOpen', ['true']],
    ['I', 'ratio_1', ['1']],
    ['I', 'ratio_2', ['']],
    ['I', '11', ['5']],
  ];
  expect(typesOf(columns)).toEqual([
    'day: number;',
    'name: string;',
    'bOpen: boolean;',
    `[column: \`ratio_\${number}\`]: number;`,
    '[id: number]: number;',
  ]);
});

test('an id of a video can only be one of those in their table', () => {
  expect(typesOf([['S', 'adEventId', ['video_x']]])).toEqual(['adEventId: AdEventId;']);
});

test.each([
  ['A', ['', ''], 'any[]'],
  ['A', ['[1,2]', '[3]'], 'number[]'],
  ['A', ['[[1,20],[2,5]]', ''], '[number, number][]'],
  ['A', ['[["tap"],["open",{"stage":1}]]'], '[string, { "stage": number }?][]'],
  ['O', ['["vSignDialog"]', ''], '(string[] | Record<string, never>)'],
  ['O', ['{"icon":"a","scale":1}', '{"icon":"b"}'], '{ "icon": string; "scale"?: number }'],
  ['O', ['{"12":[1]}', '{"13":[2,3]}'], 'Record<string, number[]>'],
])('%s %j', (letter, cells, type) => {
  expect(typesOf([[letter, 'list', cells]])).toEqual([`list: ${type};`]);
});
