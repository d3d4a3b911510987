/*
 * Checks the shading by giveVolume through single pixels of small drawn pictures. The call changes
 * the picture it is given, so each test reads its values for comparison beforehand.
 */
import { expect, test } from 'vitest';
import { draw } from './lib/picture.mjs';
import { giveVolume } from './lib/volume.mjs';

const SIZE = 120;
const picture = (art) =>
  draw(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}">${art}</svg>`, SIZE, SIZE);
/**
 * Reads the second of a pixel's four bytes: for 60, 60 that is (60 × 120 + 60) × 4 + 1 = 29041.
 */
const at = ({ data }, x, y) => data[(y * SIZE + x) * 4 + 1];

test('cloth is light at the upper left and dark at the lower right, and its lines stay as they were', async () => {
  const cloth = await picture(
    '<rect x="20" y="20" width="80" height="80" fill="#8a8" stroke="#533" stroke-width="4"/>',
  );
  // The stroke is 4 wide around x = 100, so this pixel lies inside the line.
  const [line, flat] = [at(cloth, 100, 60), at(cloth, 60, 60)];
  giveVolume([{ picture: cloth, x: 0, y: 0 }]);
  expect(at(cloth, 26, 26)).toBeGreaterThan(flat + 5);
  expect(at(cloth, 94, 94)).toBeLessThan(flat - 20);
  expect(at(cloth, 60, 60)).toBe(flat);
  expect(Math.abs(at(cloth, 100, 60) - line)).toBeLessThan(8);
});

test('no edge shows where one piece ends without a line and another goes on', async () => {
  const sleeve = await picture('<path d="M0 0H60V120H0Z" fill="#8a8"/>');
  const flat = at(sleeve, 58, 60);
  giveVolume([{ picture: sleeve, x: 0, y: 0 }]);
  expect(Math.abs(at(sleeve, 58, 60) - flat)).toBeLessThan(3);
});
