import type { Page } from 'playwright-core';

export const name = 'a running duel, ms a frame on the main thread';
export const bar = 'under 4 ms';

export const run = async (page: Page) => {
  // few pixels, so that the main thread never waits for the card
  await page.setViewportSize({ width: 72, height: 128 });
  const { choosing, dressing } = await page.evaluate(() =>
    (window.__bench as typeof import('./page/duel')).measure(),
  );
  const value = Math.max(choosing, dressing);
  const yardstick = `choosing ${choosing.toPrecision(2)}, dressing ${dressing.toPrecision(2)}`;
  return { value, yardstick, ok: value < 4 };
};
