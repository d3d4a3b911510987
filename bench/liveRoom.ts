import type { Page } from 'playwright-core';

export const name = 'live room in full swing, ms a frame on the main thread';
export const bar = 'under 4 ms';

export const run = async (page: Page) => {
  // few pixels, so that the main thread never waits for the card
  await page.setViewportSize({ width: 72, height: 128 });
  const moments = await page.evaluate(() => (window.__bench as typeof import('./page/liveRoom')).measure());
  const value = Math.max(...Object.values(moments));
  const yardstick = Object.entries(moments)
    .map(([moment, ms]) => `${moment} ${ms.toPrecision(2)}`)
    .join(', ');
  return { value, yardstick, ok: value < 4 };
};
