/*
 * Shrinks the viewport, has the page scroll its list, and judges three figures together: a plain
 * scroll frame, a frame that brings a row, and a count of at least six dolls, without which fast
 * frames prove little.
 */
import type { Page } from 'playwright-core';

export const name = 'contestants on air scroll by, ms a frame on the main thread';
export const bar = 'under 4 ms with six to eight full dolls, within a frame of 16.7 when a row comes';

export const run = async (page: Page) => {
  // few pixels, so that the main thread never waits for the card
  await page.setViewportSize({ width: 72, height: 128 });
  const { moving, dressing, dolls } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/contestants')).measure(),
  );
  return {
    value: moving,
    yardstick: `${dolls} dolls, ${dressing.toPrecision(2)} when a row comes`,
    ok: moving < 4 && dressing < 1000 / 60 && dolls >= 6,
  };
};
