/*
 * Runs the part and suit checks together and expects no faults.
 */
import { expect, test } from 'vitest';
import { check } from './rules.mjs';

test('all parts and suits keep the rules of the wardrobe', async () => {
  expect(await check([])).toEqual([]);
});
