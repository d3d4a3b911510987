import type { Browser, Page } from 'playwright-core';
import { test as base, expect, inject } from 'vitest';
import { launch, openGame } from '../../tools/browser.mjs';
import { Hand } from './hand';

/** The shape of a phone in half the design's size: the fewer pixels software has to draw, the steadier the run. */
export const PHONE = {
  viewport: { width: 288, height: 624 },
  deviceScaleFactor: 1,
  isMobile: true,
  hasTouch: true,
};

/** Each test gets the game freshly opened on a phone; any error in the page fails it. */
export const test = base.extend<{ browser: Browser; page: Page; hand: Hand }>({
  browser: [
    // biome-ignore lint/correctness/noEmptyPattern: fixtures name what they need in a pattern
    async ({}, use) => {
      const browser = await launch();
      await use(browser);
      await browser.close();
    },
    { scope: 'file' },
  ],
  page: async ({ browser }, use) => {
    const context = await browser.newContext(PHONE);
    const page = await context.newPage();
    const errors = await openGame(page, inject('address'));
    // the game takes no touch in the second after its start
    await new Hand(page).rest(1.5);
    await use(page);
    await context.close();
    expect(errors).toEqual([]);
  },
  hand: async ({ page }, use) => use(new Hand(page)),
});
