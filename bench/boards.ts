/*
 * Passes only when the refresh stays below 50 ms and the four boards together report exactly 400
 * rows.
 */
import type { Page } from 'playwright-core';

export const name = 'first look at the weekly boards of a day, ms';
export const bar = 'under 50 for all four, with 100 rows each';

export const run = async (page: Page) => {
  const { value, rows } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/boards')).measure(),
  );
  return { value, yardstick: `${rows} rows`, ok: value < 50 && rows === 400 };
};
