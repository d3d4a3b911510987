/*
 * Pins down the exact order of fields in each type of record, and the merging of base fields and
 * values beneath it. The rows of the table hold the type, the values and the expected record as
 * text separated by spaces.
 */
import { expect, test } from 'vitest';
import { layoutUserAction, rebuildData } from './layouts';

const BASE = ['now', 'uid', '', 'cop', 'sdk', 'channel'];

test.each([
  ['coin change', '5', '2 0 150 1', 'now uid _ 2 0 150 1 cop sdk channel'],
  ['common event', '7', '47024 0 150 1', 'now uid _ 47024 0 150 cop sdk channel 1'],
  ['common event without values', '7', '47002', 'now uid _ 47002 _ _ cop sdk channel'],
  ['level start', '8', '12 why', 'now uid _ 12 why cop sdk channel'],
  ['level end', '9', '12 1 why 0 0 0 0 0 0 34', 'now uid _ 12 1 why 0 0 0 0 0 34 cop sdk channel 0'],
  ['item bought', '10', '7 1 why', 'now uid _ 7 1 why cop sdk channel'],
  ['purchase offer', '11', 'why goods 1', 'now uid _ why goods 1 cop sdk channel'],
  ['video offer', '12', 'tag 1', 'now uid _ tag 1 cop sdk channel'],
  ['unknown type', '13', '1 2', ''],
])('the fields of a record: %s', (_name, type, values, record) => {
  // "_" stands for an empty field. An empty text has to become [] by hand, since splitting it
  // would give one empty field.
  const fields = record ? record.split(' ').map((field) => (field === '_' ? '' : field)) : [];
  expect(layoutUserAction(type, BASE, values.split(' '))).toEqual(fields);
});

test('the inputs stay as they are, and a missing value leaves an empty field', () => {
  // Frozen arrays throw when written to, so a change to an input fails the test.
  const [places, base, values] = [
    [0, 2],
    ['a', 'b'],
    [null, 'x', 'y'],
  ].map((list) => Object.freeze(list));
  // Places 0 and 2 take "a" and "b". The null falls into the gap between them, and "x" and "y"
  // follow at the end.
  expect(rebuildData(places as number[], base!, values!)).toEqual(['a', '', 'b', 'x', 'y']);
});
