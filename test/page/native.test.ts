import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { expect, inject } from 'vitest';
import { openGame } from '../../tools/browser.mjs';
import { Hand, press, SELDOM } from './hand';
import { PHONE, test } from './page';

declare global {
  interface Window {
    /** What the pretended app has done. */
    done: string[];
    JAVACALLBACK(text: string): void;
    ZuNativeController: { sendMsgToSdk(text: string): unknown };
  }
}

const USER_AGENT =
  'Mozilla/5.0 (Linux; Android 14; Phone; wv) AppleWebKit/537.36 Chrome/120.0 Mobile Safari/537.36';
/** What the makers of an app are told to write. */
const ADAPTER = /```js\n(const answer.*?)```/s.exec(readFileSync('src/zusdk/README.md', 'utf8'))![1]!;

const SERVER = 'https://patches.test';
const INSTALLED = { HOST: SERVER, HOST_CDN: SERVER, CHANNEL: 'main', P_ID: 1, VERSION: '001' };
const PATCHED = JSON.stringify({ ...INSTALLED, P_ID: 2, VERSION: '002' });

/** The app behind the adapter: it does all it is asked to, after a while, and it can install patches. */
const startApp = (installed: string): void => {
  window.done = [];
  const carryOut = (what: string, tell = (_done: boolean) => {}) => {
    window.done.push(what);
    setTimeout(tell, 50, true);
  };
  type Tell = (done: boolean) => void;
  Object.assign(window, {
    playVideo: (tell: Tell) => carryOut('video', tell),
    buy: (payId: string, tell: Tell) => carryOut(payId, tell),
    share: (tell: Tell) => carryOut('share', tell),
    closeApp: () => carryOut('end'),
  });
  const hex = (bytes: ArrayBuffer) =>
    [...new Uint8Array(bytes)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
  let description = installed;
  let fetched = '';
  const patches = {
    async download(url: string) {
      fetched = await (await fetch(url)).text();
      return hex(await crypto.subtle.digest('SHA-1', new TextEncoder().encode(fetched)));
    },
    async apply() {
      description = fetched;
    },
  };
  Object.assign(window.ZuNativeController, { readFile: () => description, patches });
};

/** The patch server has a version that the app lacks. */
const servePatch = (page: Page): Promise<unknown> => {
  const hash = createHash('sha1').update(PATCHED).digest('hex');
  const newest = { ...INSTALLED, PATCH_LIST: [{ pid: 2, version: '002', hash, reboot: false }] };
  return page.route(`${SERVER}/main/*`, (route) =>
    route.fulfill({
      headers: { 'access-control-allow-origin': '*' },
      body: route.request().url().endsWith('/002.zip') ? PATCHED : JSON.stringify(newest),
    }),
  );
};

test('an app has the game in its web view', async ({ browser }) => {
  const context = await browser.newContext({ ...PHONE, userAgent: USER_AGENT });
  const page = await context.newPage();
  const hand = new Hand(page);
  const isThere = (node: string) => page.evaluate((name) => !!window.__game?.where(name), node);
  const see = (node: string) => page.waitForFunction((name) => window.__game?.where(name), node, SELDOM);
  const tell = (cmd: string, data: object) =>
    page.evaluate((text) => window.JAVACALLBACK(text), JSON.stringify({ cmd, data }));
  const pressBack = () => tell('/c/lifeCycle', { lifeCycle: 'onBackPressed' });
  /** Until that has closed: while things still move the key may not be heard. */
  const leave = async (node: string) => {
    for (let tries = 0; tries < 30 && (await isThere(node)); tries++) {
      await pressBack();
      await hand.rest(1);
    }
    expect(await isThere(node)).toBe(false);
  };
  await page.addInitScript(`${ADAPTER}(${startApp})(${JSON.stringify(JSON.stringify(INSTALLED))})`);
  await servePatch(page);

  // the start, with a patch; then the player taps
  const opened = openGame(page, inject('address'));
  await see('CC_nodeMask');
  expect(await page.evaluate(() => (window as { VERSION_DATA?: object }).VERSION_DATA)).toMatchObject({
    VERSION: '002',
  });
  await press(page, hand, 'CC_nodeMask', 'CC_buttonShop');
  const errors = await opened;

  // a video and an order
  await press(page, hand, 'CC_buttonShop', 'vMallItemFreeRmb');
  await press(page, hand, 'vMallItemFreeRmb/CC_buttonBg', 'vGotCoinDialog');
  await leave('vGotCoinDialog');
  await hand.drag('vMallItemStoreReward', 0, -200);
  await press(page, hand, 'vMallItemCoin/CC_buttonBg', 'vGotCoinDialog');
  await leave('vMallDialog');

  // a share
  await press(page, hand, 'CC_buttonBox', 'CC_buttonShare');
  await press(page, hand, 'CC_buttonShare', 'vShareShowDialog');
  await press(page, hand, 'vShareShowDialog/CC_buttonShare', 'vGotCoinDialog');
  await leave('vGotCoinDialog');

  // an ad of the app's own lies over a running game: its clock stands still until the ad has gone
  await press(page, hand, 'CC_buttonJigsaw', 'vJigsawDialog');
  const start = 'vJigsawDialog/CC_buttonStart';
  await see(start);
  const timePasses = async () => {
    // a part of the bar: all of it grows and shrinks while the screen opens
    const left = () =>
      page.evaluate(() => {
        const [fill, bar] = ['.fill', ''].map(
          (part) => window.__game!.where(`vJigsawDialog/CC_progressBarGreen${part}`)!,
        );
        return fill!.width / bar!.width;
      });
    const before = await left();
    await hand.rest(2);
    return before - (await left()) > 0.001;
  };
  // it begins when the picture has come
  do await hand.tapIfThere([start]);
  while (!(await timePasses()));
  const ad = { advId: 1, code: 1, userData: '{}' };
  await tell('/c/openAdvResult', ad);
  expect(await timePasses()).toBe(false);
  await tell('/c/closeAdvResult', ad);
  expect(await timePasses()).toBe(true);
  await leave('vJigsawDialog');

  // on the main screen the back key asks whether to leave
  await pressBack();
  await see('vPromptDialog');
  await hand.rest(1);
  await hand.tap('vPromptDialog/CC_button2');
  await page.waitForFunction(() => window.done.includes('end'), null, SELDOM);
  expect(await page.evaluate(() => window.done)).toEqual(['video', 'gems_140', 'share', 'end']);
  expect(errors).toEqual([]);
  await context.close();
});

test('an app whose script for patches never comes starts without it', async ({ browser }) => {
  const context = await browser.newContext({ ...PHONE, userAgent: USER_AGENT });
  const page = await context.newPage();
  await page.addInitScript(`${ADAPTER}(${startApp})('{}')`);
  await page.route('**/UpdaterScript-*.js', () => {});
  await page.goto(inject('address'));
  await page.waitForFunction(() => window.__game?.where('CC_nodeMask'), null, SELDOM);
  await context.close();
});
