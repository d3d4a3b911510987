import type { Page } from 'playwright-core';

export const name = 'busiest screen, ms a frame on the main thread';
export const bar = 'under 4 ms';

export const run = async (page: Page) => {
  // few pixels, so that the main thread never waits for the card
  await page.setViewportSize({ width: 72, height: 128 });
  const screens = await page.evaluate(() => (window.__bench as typeof import('./page/busiest')).measure());
  const value = Math.max(...Object.values(screens));
  const yardstick = Object.entries(screens)
    .map(([screen, ms]) => `${screen} ${ms.toPrecision(2)}`)
    .join(', ');
  return { value, yardstick, ok: value < 4 };
};
