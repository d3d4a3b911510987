/*
 * Runs the sprite measurement in the page and passes when its value is at most 1.3 times the
 * yardstick.
 */
import type { Page } from 'playwright-core';

export const name = '5,000 moving sprites, ms a frame';
export const bar = 'at most 1.3 x PixiJS alone';

export const run = async (page: Page) => {
  const { value, yardstick } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/sprites')).measure(),
  );
  return { value, yardstick, ok: value <= 1.3 * yardstick };
};
