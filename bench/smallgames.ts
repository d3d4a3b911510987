import type { Page } from 'playwright-core';

export const name = 'small games, ms a frame on the main thread';
export const bar = 'under 4 ms';

export const run = async (page: Page) => {
  // few pixels, so that the main thread never waits for the card
  await page.setViewportSize({ width: 72, height: 128 });
  const games = await page.evaluate(() => (window.__bench as typeof import('./page/smallgames')).measure());
  const value = Math.max(games.runner, games.skewers);
  const yardstick = Object.entries(games)
    .map(([game, ms]) => `${game} ${ms.toPrecision(2)}`)
    .join(', ');
  return { value, yardstick, ok: value < 4 };
};
