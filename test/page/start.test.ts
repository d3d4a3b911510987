/*
 * Checks what depends on the browser itself: the title, the back gesture, the room for a notch,
 * two pages with one save, and a lost WebGL context. The later tests ask the running game through
 * window.__game, where `where` gives the place of a node or null, and `ready` settles once the
 * game has started.
 */
import sharp from 'sharp';
import { expect } from 'vitest';
import { SELDOM } from './hand';
import { test } from './page';

test('the game starts on a phone, served from any folder', async ({ page }) => {
  expect(await page.title()).toBe('澜星绮梦');
});

test('the back gesture leaves a screen, and asks before it leaves the page', async ({ page, hand }) => {
  // Waits for a node to appear or to go, depending on `there`; the !! turns a place or null into
  // the boolean it is compared with.
  const see = (name: string, there: boolean) =>
    page.waitForFunction(([node, on]) => !!window.__game!.where(node) === on, [name, there] as const, SELDOM);
  await page.evaluate(() => window.__game!.open('vSettingDialog'));
  await hand.tap('CC_buttonSfx');
  // browsers skip history entries made without a touch, so none may be made here
  await page.evaluate(() => Object.assign(history, { pushState() {} }));
  await page.goBack();
  await see('vSettingDialog', false);
  await page.goBack();
  await see('vPromptDialog', true);
  // The stub is an own property of history, so deleting it uncovers the browser's pushState again.
  await page.evaluate(() => Reflect.deleteProperty(history, 'pushState'));
  await hand.rest(1);
  await hand.tap('vPromptDialog/CC_button2');
  await page.waitForURL('about:blank');

  // and asks again when she has come back to it
  await page.goForward();
  // While the page is still loading there is no __game, the result is undefined, and the wait goes
  // on.
  await page.waitForFunction(() => window.__game?.ready.then(() => true), null, SELDOM);
  await page.goBack();
  await see('vPromptDialog', true);
});

test('buttons keep clear of the notch, and the picture goes on below it', async ({ page }) => {
  const top = () => page.evaluate(() => window.__game!.where('CC_buttonSetting')!.y);
  // Starting above 40 is what makes the later check for more than 40 prove a move.
  expect(await top()).toBeLessThan(40);
  await page.evaluate(() => document.body.style.setProperty('padding-top', '40px'));
  await expect.poll(top, { timeout: 10_000 }).toBeGreaterThan(40);

  // The strip of 4 pixels lies wholly inside the padding of 40. If nothing but the colour of
  // `paper` were there, the means would be 249, 230 and 239.
  const { channels } = await sharp(
    await page.screenshot({ clip: { x: 0, y: 0, width: 288, height: 4 } }),
  ).stats();
  const paper = [0xf9, 0xe6, 0xef];
  expect(channels.slice(0, 3).map(({ mean }) => Math.round(mean))).not.toEqual(paper);
});

test('a page that the browser loads ahead of time does not take the save from the one that is played', async ({
  page,
}) => {
  const isStopped = () => page.evaluate(() => !!window.__game!.where('vPromptDialog'));
  // Pages of one context share their storage, and so the save.
  const ahead = await page.context().newPage();
  await ahead.addInitScript(() =>
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true }),
  );
  await ahead.goto(page.url(), { waitUntil: 'networkidle' });
  await page.waitForTimeout(1000);
  expect(await isStopped()).toBe(false);
  await ahead.evaluate(() => {
    // This uncovers the real visibilityState; the event has to be sent by hand, as the browser saw
    // no change.
    Reflect.deleteProperty(document, 'visibilityState');
    document.dispatchEvent(new Event('visibilitychange'));
    return window.__game!.ready.then(() => {});
  });
  await expect.poll(isStopped, { timeout: 30_000 }).toBe(true);
});

test('when the browser does not bring back a lost WebGL context, the page loads again', async ({ page }) => {
  // A function cannot be sent to the test, so the real getContext stays in the page behind a
  // handle.
  const given = await page.evaluateHandle(() => {
    const canvas = document.querySelector('canvas')!;
    const gl = canvas.getContext('webgl2')!;
    const { prototype } = HTMLCanvasElement;
    const { getContext } = prototype;
    // nor gives another one
    Object.assign(prototype, {
      getContext(this: HTMLCanvasElement) {
        return this === canvas ? gl : null;
      },
    });
    gl.getExtension('WEBGL_lose_context')!.loseContext();
    return { getContext };
  });
  await page.getByText('请刷新页面').waitFor();
  // void keeps the prototype from being sent back as the result.
  await given.evaluate((all) => void Object.assign(HTMLCanvasElement.prototype, all));
  await page.waitForEvent('load');
  await page.waitForFunction(() => window.__game?.ready.then(() => true), null, SELDOM);
});
