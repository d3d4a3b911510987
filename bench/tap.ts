/*
 * Measures how soon a button of the game hears a tap on a throttled line and processor: `prepare`
 * sets both limits, then `run` taps until the page reports a time.
 */
import os from 'node:os';
import type { Page } from 'playwright-core';

export const page = 'game';
export const name = 'first tap that counts on a slow phone, ms';
export const bar = 'at most 6000';

/** 1.6 Mbit/s and 150 ms; bytes a second. */
const LINE = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 };
const SLOWER = 4;
const EVERY = 100;

/** Before the page is opened. */
export const prepare = async (page: Page): Promise<void> => {
  const device = await page.context().newCDPSession(page);
  await device.send('Network.emulateNetworkConditions', LINE);
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
};

/** Taps the settings like a player who can't wait. */
export const run = async (page: Page) => {
  for (;;) {
    const { value, place } = await page.evaluate(() => ({
      value: (window.__bench as typeof import('./page/game').gamePage).counted(),
      place: window.__game?.where('CC_buttonSetting'),
    }));
    if (value !== undefined) {
      // The load of this machine helps to judge a slow result; it has no part in `ok`.
      const load = `load ${os.loadavg()[0]!.toFixed()} on ${os.cpus().length} cores`;
      return { value, yardstick: load, ok: value <= 6_000 };
    }
    // A tap may come before any button listens, so it is repeated. The page itself takes the time
    // of the one heard, so the wait before the next look isn't counted.
    if (place) await page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);
    await page.waitForTimeout(EVERY);
  }
};
