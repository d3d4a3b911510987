/*
 * Checks by the names of rows which part of a long list shows after a drag and after a jump.
 */
import { SELDOM } from './hand';
import { test } from './page';

test('a finger scrolls ten thousand rows, a button leads into the middle of them', async ({ page, hand }) => {
  await page.evaluate(() => window.__game!.open('vListTestDialog'));
  // With there as false it waits until the row has gone, so scrolling may take its time.
  const see = (name: string, there: boolean) =>
    page.waitForFunction(([row, on]) => !!window.__game!.where(row) === on, [name, there] as const, SELDOM);
  await see('row-1', true);
  await hand.drag('row-3/vListTestRow/CC_buttonLike', 0, -110);
  await see('row-1', false);
  await see('row-6', true);
  await hand.tap('CC_buttonMiddle');
  await see('row-5000', true);
  await see('row-6', false);
});
