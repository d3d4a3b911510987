import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { missingDefaults } from './lib/parameters.mjs';
import { readTable } from './lib/tables.mjs';

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'tables-'));
afterAll(() => fs.rmSync(folder, { recursive: true }));

const read = (rule, ...lines) => readAs('x', rule, ...lines);
const readAs = (name, rule, ...lines) => {
  const file = path.join(folder, `${name}.tsv`);
  fs.writeFileSync(file, lines.join('\n'));
  const faults = [];
  const table = readTable(file, rule, (line, text) => faults.push(`${line}: ${text}`));
  return { ...table, faults };
};

test('cells stay as they are written, spaces and quotes included', () => {
  const { fields, values, faults } = read(
    'm',
    'I\tS\tA\tS',
    'id\tname\tlist\tend',
    '7\t a "b" \\n c\t[[1,"x\\ny"]]\t',
    '',
  );
  expect(faults).toEqual([]);
  expect(fields).toEqual(['id', 'name', 'list', 'end']);
  expect(values).toEqual([['7', ' a "b" \n c', '[[1,"x\\ny"]]', '']]);
});

test.each([
  ['m', ['I\tS', 'id\tname', '1\ta', '2'], '4: 1 cells for 2 columns'],
  ['m', ['I\tS', 'id\tname', '1\ta', '1\tb'], '4: id 1 stands in line 3 already'],
  ['mm', ['I\tI', 'day\tid', '1\t1', '1\t2', '1\t1'], '5: day, id 1, 1 stands in line 3 already'],
  ['a', ['I\tF', 'id\tshare', '1\t0,5'], '3: share "0,5" is no number'],
  ['a', ['A', 'items', '{"id":1}'], '3: items "{"id":1}" is JSON of another kind'],
  ['a', ['B', 'on', 'True'], '3: on "True" is neither true nor false'],
  ['a', ['I\tX', 'id\tname'], '1: column 2 has the unknown type "X"'],
])('rule %s: a fault names its line', (rule, lines, fault) => {
  expect(read(rule, ...lines).faults).toEqual([fault]);
});

test('a box says how often it opens', () => {
  const lines = ['I\tI\tI', 'boxId\tlevel\ttriggerRatio', '1\t\t0', '2\t\t'];
  expect(readAs('item_box_db', 'm', ...lines).faults).toEqual(['4: triggerRatio is empty']);
});

test('keys may come again in lists', () => {
  expect(read('ma', 'I\tI', 'group\tid', '1\t1', '1\t1').faults).toEqual([]);
});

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
  const doors = { 'Shop.ts': "isShown: () => mgrSdk.getCopNumberValueByKey('b_shop') === 1" };
  expect(missingDefaults(tables, doors)).toEqual([
    'ad_event_db bad: cd',
    'alert_router_db 1: empty',
    'door Shop.ts: b_shop',
  ]);
});
