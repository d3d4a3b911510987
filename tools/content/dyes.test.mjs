/*
 * Checks that `mainColor` picks a colour by more than its number of pixels.
 */
import { expect, test } from 'vitest';
import { mainColor } from './steps/dyes.mjs';

/** A row of pixels: each colour as often as said. */
const row = (...colors) => ({
  data: Buffer.from(colors.flatMap(([n, ...rgba]) => Array(n).fill(rgba).flat())),
});

test('a little colour counts more than much white, outlines and the empty ground not at all', () => {
  const white = [60, 250, 250, 250, 255];
  const red = [20, 230, 70, 90, 255];
  const ink = [90, 60, 30, 40, 255];
  const nothing = [200, 0, 255, 0, 0];
  // 20 red pixels win over 60 white and 90 dark ones; 230, 70, 90 is e6465a in hex.
  expect(mainColor(row(white, red, ink, nothing))).toBe('#e6465a');
  expect(mainColor(row(white, ink))).toBe('#fafafa');
  // With no visible pixel the answer is white.
  expect(mainColor(row(nothing))).toBe('#ffffff');
});
