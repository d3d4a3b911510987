/*
 * Charges the scrolling alone by taking the standing frame off the moving one, and fails as well
 * when more than six cells exist.
 */
import type { Page } from 'playwright-core';

export const name = 'list of 10,000 rows, ms a scroll step';
export const bar = 'under 1 ms, only the visible cells exist';

/** Rows of 60 in a list of 262. */
const VISIBLE = 6;

export const run = async (page: Page) => {
  const { moving, still, cells } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/list')).measure(),
  );
  return {
    value: moving - still,
    yardstick: `${still.toPrecision(2)} standing, ${cells} cells`,
    ok: moving - still < 1 && cells <= VISIBLE,
  };
};
