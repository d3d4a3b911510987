/*
 * Compares what `seen` finds at run time with the written-out values.
 */
import { expect, test } from 'vitest';
import { expected, seen } from './toolchain';

test('the tests see class fields, private fields and static lists as they are', () =>
  expect(seen()).toEqual(expected));
