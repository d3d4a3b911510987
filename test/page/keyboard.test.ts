/*
 * Takes the text field of vCdkDialog through typing, a turn of the phone and a tap that closes the
 * dialog. Making the viewport lower plays the part of the keyboard. The stages share one page, and
 * each builds on the text and the size that the one before has left.
 */
import { expect } from 'vitest';
import { PHONE, test } from './page';

test('a keyboard that makes the page lower does not shrink the game, and leaves the field in sight', async ({
  page,
  hand,
}) => {
  const { width, height } = PHONE.viewport;
  // The short rest gives the page some frames to react, so that no box is measured halfway.
  const resize = async (size: { width: number; height: number }) => {
    await page.setViewportSize(size);
    await hand.rest(0.2);
  };
  const canvas = page.locator('canvas');
  const field = page.locator('input');
  const type = async (text: string) => {
    await hand.tap('CC_editboxInput');
    // a keyboard comes only after the field has the focus
    await page.waitForFunction(() => document.activeElement instanceof HTMLInputElement, null, {
      polling: 100,
    });
    await resize({ width, height: 200 });
    await page.keyboard.type(text);
  };

  await page.evaluate(() => window.__game!.open('vCdkDialog'));
  await type('2');
  expect(await canvas.boundingBox()).toMatchObject({ width, height });
  // The field must lie wholly in the 200 pixels left: at y 150 and 30 high it would end at 180 and
  // pass.
  const { y, height: high } = (await field.boundingBox())!;
  expect([y > 0, y + high < 200]).toEqual([true, true]);

  // when the phone is turned meanwhile, the game takes the whole window again
  await resize({ width: height, height: 100 });
  expect(await field.count()).toBe(0);
  await resize({ width: height, height: width });
  expect(await canvas.boundingBox()).toEqual({ x: 0, y: 0, width: height, height: width });
  await resize({ width, height });

  // a tap on a button counts, although the keyboard closes as she touches it
  await type('0');
  const device = await page.context().newCDPSession(page);
  // The game gives places relative to its canvas, touches count from the window, so a canvas
  // shifted to -300 turns 400 into 100.
  const top = (await canvas.boundingBox())!.y;
  const button = await page.evaluate(() => window.__game!.where('CC_buttonClose')!);
  const point = { x: button.x + button.width / 2, y: top + button.y + button.height / 2 };
  await device.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point] });
  await hand.rest(0.1);
  // The 2 typed before the turn is still there, and the 0 follows it.
  expect(await field.inputValue()).toBe('20');
  await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await resize({ width, height });
  await page.waitForFunction(() => !window.__game!.where('vCdkDialog'), null, { polling: 100 });
  expect(await canvas.boundingBox()).toEqual({ x: 0, y: 0, width, height });
});
