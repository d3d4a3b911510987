/*
 * Checks how saved data of any form is read against defaults. Fields fall back one by one,
 * dictionary entries are repaired or left out, and list elements are kept whole or dropped. The
 * expected records are built from `none`, the result of reading nothing.
 */
import { expect, test } from 'vitest';
import { entriesLike, listLike, readRecord } from './readRecord';

const defaults = {
  count: 1,
  name: '',
  bOpen: false,
  ids: [] as number[],
  any: null as unknown,
  place: { x: 1, y: 2 },
  amounts: entriesLike(0),
  rooms: entriesLike({ level: 1 }),
  loose: {} as Record<string, unknown>,
};
/**
 * The two `entriesLike` markers never appear in a result; without saved entries they read as empty
 * records.
 */
const none = { ...defaults, amounts: {}, rooms: {} };

test.each([
  ['nothing', undefined, none],
  ['a text', 'x', none],
  ['an array', [1], none],
  [
    'wrong values',
    { count: '5', name: null, bOpen: 1, ids: {}, place: [], amounts: [], rooms: 3, loose: 0 },
    none,
  ],
  [
    'values of which some are wrong, at any depth',
    {
      count: 5,
      place: { x: '7', y: 8 },
      amounts: { a: 1, b: '2' },
      rooms: { a: { level: 'x' }, b: 1, c: { level: 3 } },
    },
    {
      ...none,
      count: 5,
      place: { x: 1, y: 8 },
      amounts: { a: 1 },
      rooms: { a: { level: 1 }, c: { level: 3 } },
    },
  ],
  [
    'right values and an unknown one',
    { name: '小汐', ids: [3], any: 'x', loose: { a: [1] }, unknown: 1 },
    { ...none, name: '小汐', ids: [3], any: 'x', loose: { a: [1] } },
  ],
])('a record read from %s', (_name, saved, expected) => {
  // Room `a` is an object, so it stays and only its level falls back to 1; room `b` is a number
  // and is left out.
  expect(readRecord<unknown>(saved, defaults)).toEqual(expected);
});

test('a list keeps the entries that have the form of its sample, unchanged', () => {
  const whole = { uid: 'a', look: { head: 2 }, more: [1] };
  const rows = [
    null,
    5,
    'x',
    [],
    {},
    { uid: 1, look: { head: 2 } },
    { uid: 'b' },
    { uid: 'c', look: {} },
    whole,
  ];
  // List elements are not repaired: `{ look: {} }` lacks `head`, so its row goes. The extra field
  // `more` does no harm and is kept.
  const read = (saved: unknown) => readRecord(saved, { rows: listLike({ uid: '', look: { head: 1 } }) }).rows;
  expect([read({ rows }), read({ rows: {} }), read(null)]).toEqual([[whole], [], []]);
  expect(readRecord([1, '2', null, 3], listLike(0))).toEqual([1, 3]);
});

test('__proto__ and constructor are keys like any other', () => {
  // `JSON.parse` makes `__proto__` an own key, whereas an object literal would treat it as the
  // prototype.
  const read = readRecord(JSON.parse('{"__proto__":5,"constructor":1}'), entriesLike(0));
  expect(Object.entries(read)).toEqual([
    ['__proto__', 5],
    ['constructor', 1],
  ]);
});
