import { expect } from 'vitest';
import { SELDOM } from './hand';
import { test } from './page';

test('the game starts on a phone, served from any folder', async ({ page }) => {
  expect(await page.title()).toBe('澜星绮梦');
});

test('the back gesture leaves a screen, and asks before it leaves the page', async ({ page, hand }) => {
  const see = (name: string, there: boolean) =>
    page.waitForFunction(([node, on]) => !!window.__game!.where(node) === on, [name, there] as const, SELDOM);
  await page.evaluate(() => window.__game!.open('vSettingDialog'));
  await hand.tap('CC_buttonSfx');
  await page.goBack();
  await see('vSettingDialog', false);
  await page.goBack();
  await see('vPromptDialog', true);
  await page.waitForTimeout(500);
  await hand.tap('vPromptDialog/CC_button2');
  await page.waitForURL('about:blank');
});
