import { expect, test } from 'vitest';
import { expected, seen } from './toolchain';

test('class fields, private fields and static lists', () => expect(seen()).toEqual(expected));
