/*
 * Takes the frame time of a single box off that of 400, so that the fixed cost of a frame drops
 * out; the moving figure is reported but not judged.
 */
import type { Page } from 'playwright-core';

export const name = '400 standing boxes on the 3D stage, ms a frame above a single one';
export const bar = 'under 1 ms';

export const run = async (page: Page) => {
  const { one, standing, moving } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/boxes')).measure(),
  );
  const value = standing - one;
  const yardstick = `${(moving - one).toPrecision(2)} below a moving root, ${one.toPrecision(2)} for the single one`;
  return { value, yardstick, ok: value < 1 };
};
