import { expect } from 'vitest';
import { test } from './page';

test('the game starts on a phone, served from any folder', async ({ page }) => {
  expect(await page.title()).toBe('澜星绮梦');
});
