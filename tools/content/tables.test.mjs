/*
 * Small tables are written to a temporary folder and read back, to pin down how cells, keys and
 * faults are treated. Further tests find remote parameters without a default and compare the real
 * tables with their README.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { missingDefaults } from './lib/parameters.mjs';
import { readTable } from './lib/tables.mjs';

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'tables-'));
afterAll(() => fs.rmSync(folder, { recursive: true }));

const read = (...lines) => readAs('x', ...lines);
/**
 * Faults are collected instead of thrown, so a test sees the table and its faults together. The
 * name counts, as some tables have demands of their own.
 */
const readAs = (name, ...lines) => {
  const file = path.join(folder, `${name}.tsv`);
  fs.writeFileSync(file, lines.join('\n'));
  const faults = [];
  const table = readTable(file, (line, text) => faults.push(`${line}: ${text}`));
  return { ...table, faults };
};

// A written \n becomes a line break in text, but stays as it is in a JSON column, where it is
// JSON's own escape. The empty last line makes no row.
test('cells stay as they are written, spaces and quotes included', () => {
  const { rule, types, fields, values, faults } = read(
    'I\tS\tA\tS',
    'id\tname\tlist\tend',
    '7\t a "b" \\n c\t[[1,"x\\ny"]]\t',
    '',
  );
  expect([rule, types, faults]).toEqual(['m', ['I', 'S', 'A', 'S'], []]);
  expect(fields).toEqual(['id', 'name', 'list', 'end']);
  expect(values).toEqual([['7', ' a "b" \n c', '[[1,"x\\ny"]]', '']]);
});

test.each([
  [['I\tS', 'id\tname', '1\ta', '2'], '4: 1 cells for 2 columns'],
  [['I\tS', 'id\tname', '1\ta', '1\tb'], '4: id 1 stands in line 3 already'],
  [['I mm\tI', 'day\tid', '1\t1', '1\t2', '1\t1'], '5: day, id 1, 1 stands in line 3 already'],
  [['I a\tF', 'id\tshare', '1\t0,5'], '3: share "0,5" is no number'],
  [['A a', 'items', '{"id":1}'], '3: items "{"id":1}" is JSON of another kind'],
  [['B a', 'on', 'True'], '3: on "True" is neither true nor false'],
  [['I a\tX', 'id\tname'], '1: column 2 has the unknown type "X"'],
  [['I list', 'id'], '1: there is no rule "list"'],
])('a fault names its line: %j', (lines, fault) => {
  expect(read(...lines).faults).toEqual([fault]);
});

// A ratio of 0 counts as given, an empty one doesn't; the empty level is no fault.
test('a box says how often it opens', () => {
  const lines = ['I\tI\tI', 'boxId\tlevel\ttriggerRatio', '1\t\t0', '2\t\t'];
  expect(readAs('item_box_db', ...lines).faults).toEqual(['4: triggerRatio is empty']);
});

// Without the rule "ma" the second 1 would be a fault, as in the cases above.
test('keys may come again in lists', () => {
  expect(read('I ma\tI', 'group\tid', '1\t1', '1\t1').faults).toEqual([]);
});

// "empty" has a row but no value and so counts as missing. The row of shop_router_db names no key
// and asks for nothing.
test('whoever asks for a remote parameter without a default is named', () => {
  const tables = {
    cop_db: {
      fields: ['key', 'defaultValue'],
      values: [
        ['ratio', '30'],
        ['empty', ''],
      ],
    },
    ad_event_db: {
      fields: ['id', 'ratioFromCopKey', 'cdGroup', 'gravity'],
      values: [
        ['good', 'ratio', '', 'x'],
        ['bad', 'ratio', 'cd', ''],
      ],
    },
    alert_router_db: { fields: ['routerId', 'weightFromCopKey'], values: [['1', 'empty']] },
    shop_router_db: { fields: ['id', 'triggerRatioFromCopKey'], values: [['2', '']] },
  };
  // For doors the key is found in the text of the code.
  const doors = { 'Shop.ts': "isShown: () => mgrSdk.getCopNumberValueByKey('b_shop') === 1" };
  expect(missingDefaults(tables, doors)).toEqual([
    'ad_event_db bad: cd',
    'alert_router_db 1: empty',
    'door Shop.ts: b_shop',
  ]);
});

test('each table has its line in the README beside it', () => {
  const cfg = path.resolve(import.meta.dirname, '../../content/cfg');
  const readme = fs.readFileSync(path.join(cfg, 'README.md'), 'utf8');
  const tables = fs.readdirSync(cfg).flatMap((file) => (file.endsWith('.tsv') ? path.parse(file).name : []));
  // Compared as a list, so that a failure shows the names that are missing.
  expect(tables.filter((name) => !readme.includes(`\`${name}\``))).toEqual([]);
});
