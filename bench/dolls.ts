/*
 * Holds the building of one doll and a frame with ten of them to the same limit; the skeleton
 * count is only reported.
 */
import type { Page } from 'playwright-core';

export const name = 'a fully dressed doll built from warm pools, ms';
export const bar = 'within a frame of 16.7, as ten standing ones in a moving list';

const FRAME = 1000 / 60;

export const run = async (page: Page) => {
  const { build, ten, skeletons } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/dolls')).measure(),
  );
  return {
    value: build,
    yardstick: `${ten.toPrecision(2)} a frame for ten, ${skeletons} skeletons`,
    ok: build < FRAME && ten < FRAME,
  };
};
