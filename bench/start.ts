/*
 * Compares the time until the game page is entered with that of an empty page, which is opened
 * only after the game page is closed, and allows the game 1000 ms more.
 */
import type { Page } from 'playwright-core';
import type { Open } from '../tools/bench.mjs';

export const name = 'page opened to the main screen, ms';
export const page = 'game';
export const bar = 'at most 1000 above an empty PixiJS page';

const entered = (page: Page): Promise<number> =>
  page.evaluate(() => (window.__bench as typeof import('./page/empty')).entered());

export const run = async (page: Page, open: Open) => {
  const value = await entered(page);
  // it would go on drawing beside the other
  await page.close();
  const yardstick = await entered(await open('empty'));
  return { value, yardstick, ok: value <= yardstick + 1000 };
};
