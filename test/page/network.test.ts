/*
 * Starts the game over a network that stalls, fails or spoils files, and checks that it stays
 * playable and recovers. The tests open their own page through openPhone and set up routes before
 * the first request goes out, as a route does not touch requests made earlier. Lifting a route
 * later lets the network work again, after which the game has to catch up without a reload. The
 * last group uses a site of its own from openShakySite instead of routes.
 */
import { readFileSync } from 'node:fs';
import type { Browser } from 'playwright-core';
import { expect, inject } from 'vitest';
import type { FontTable } from '#engine/text/fonts';
import { Hand, press } from './hand';
import { PHONE, test } from './page';
import { openShakySite, SPOILED } from './shaky';

/** A page that is not opened yet, so that its network can be disturbed first. */
const openPhone = async (browser: Browser) => {
  const context = await browser.newContext(PHONE);
  const page = await context.newPage();
  // This holds for the waits of the page; expect.poll belongs to Vitest and does not heed it,
  // hence the timeouts given there.
  page.setDefaultTimeout(90_000);
  const start = () => page.goto(`${inject('address')}?guide=off`);
  const appears = (node: string) =>
    page.waitForFunction((name) => window.__game?.where(name), node, { polling: 100 });
  return { context, page, start, appears };
};

const read = (file: string) => JSON.parse(readFileSync(`build/content/${file}`, 'utf8'));

/**
 * Looks up the font table through assets.json and counts distinct files: one that two lists share
 * counts once, as it is fetched once.
 */
const countFonts = (): number => {
  const { lists }: FontTable = read(read('assets.json').files['json:fonts']);
  return new Set(Object.values(lists).flatMap((faces) => faces.flatMap(({ files }) => files))).size;
};

test('a first request that stalls is made again, and no other file is asked for twice', async ({
  browser,
}) => {
  const { context, page, start, appears } = await openPhone(browser);
  const asked: string[] = [];
  await page.route('**/content/**', (route, request) => {
    const file = request.url().replace(/.*\/content\//, '');
    // This has to be worked out before the push, or the first request would already count as
    // asked. A handler that returns without an answer leaves the request hanging.
    const bStalls = file === 'start.json' && !asked.includes(file);
    asked.push(file);
    if (!bStalls) return route.continue();
  });
  await start();
  await appears('CC_buttonFreeDress');
  // Keeps entries that occurred earlier: start.json, a, start.json gives one start.json. A third
  // request for it would give two and fail.
  expect(asked.filter((file, i) => asked.indexOf(file) < i)).toEqual(['start.json']);
  await context.close();
});

test('before the main screen stands, the page has asked for no more than a slow line brings in time', async ({
  browser,
}) => {
  const { context, page, start } = await openPhone(browser);
  await start();
  await page.waitForFunction(() => window.__game, null, { polling: 50 });
  // Waiting and reading happen in one call inside the page, so that few later requests can slip
  // into the list. Blobs are left out because they do not cross the network.
  const come = await page.evaluate(async () => {
    await window.__game!.ready;
    return (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => !name.startsWith('blob:'))
      .map(({ name, transferSize }) => ({ name: name.replace(/.*\/some\/folder\//, ''), transferSize }));
  });
  const scripts = come.filter(({ name }) => name.endsWith('.js'));
  // Cuts a path such as assets/index-abc.js down to index; sorting makes the order of arrival
  // irrelevant.
  expect(scripts.map(({ name }) => name.replace(/^assets\/([\w]+).*/, '$1')).sort()).toEqual([
    'index',
    'library',
    'rolldown',
  ]);
  expect(come.reduce((sum, { transferSize }) => sum + transferSize, 0)).toBeLessThan(950_000);
  await context.close();
});

test('clothes that never come lock nothing; the player hears of it until they do', async ({ browser }) => {
  const { context, page, start, appears } = await openPhone(browser);
  await page.route('**/content/part/**', () => {});
  const fonts = new Set<string>();
  await page.route('**/*.woff2', (route, request) => {
    // The first request for a font fails and later ones pass, so a font arrives only if the page
    // asks again.
    const bFirst = !fonts.has(request.url());
    fonts.add(request.url());
    return bFirst ? route.abort() : route.continue();
  });
  await start();
  await appears('CC_buttonFreeDress');
  await page.getByText('网络不稳定').waitFor();
  // The room has to open while the requests for clothes still hang.
  await press(page, new Hand(page), 'CC_buttonFreeDress', 'vRoomDialog.nodePartType12');
  await page.unroute('**/content/part/**');
  await page.getByText('网络不稳定').waitFor({ state: 'detached' });
  expect(await page.evaluate(() => window.__game!.where('vRoomDialog'))).toBeTruthy();
  // each font has failed once; the later ones come one by one
  const arrived = () => page.evaluate(() => document.fonts.size);
  const count = countFonts();
  // The first number counts fonts asked for, the second those the page has registered; both must
  // reach the number in the table.
  await expect.poll(async () => [fonts.size, await arrived()], { timeout: 90_000 }).toEqual([count, count]);
  // the fonts that she reads first do not wait for the rest
  const groups = [...fonts].map((url) => url.replace(/.*\/(\w+)-.*/, '$1'));
  // A Set keeps the order of insertion, so this is the order of first requests: first, first,
  // next, more passes, while first, next, first does not.
  expect(groups.join('')).toMatch(/^(first)+(next)+(more)+$/);
  await context.close();
});

test('without the first picture she plays all the same, and hears that the network fails', async ({
  browser,
}) => {
  const { context, page, start, appears } = await openPhone(browser);
  await page.route('**/content/2d/loadingbig/**', (route) => route.abort());
  await start();
  await appears('CC_buttonSetting');
  await press(page, new Hand(page), 'CC_buttonSetting', 'vSettingDialog');
  await page.getByText('网络不稳定').waitFor();
  await context.close();
});

test('a door tapped before its screen has come over the network opens once that is there', async ({
  browser,
}) => {
  const { context, page, start, appears } = await openPhone(browser);
  const screens = '**/allViews-*.js*';
  let tries = 0;
  await page.route(screens, (route) => {
    tries++;
    return route.abort();
  });
  await start();
  await appears('CC_buttonSetting');
  await page.getByText('网络不稳定').waitFor();
  const hand = new Hand(page);
  // Taps anew in each round, since an early tap may go unanswered, until the sign of waiting
  // shows.
  const isWaiting = async () => {
    await hand.tap('CC_buttonSetting');
    return page.evaluate(() => !!window.__game!.where('vWarpSmallDialogNode/CC_nodeContainer'));
  };
  await expect.poll(isWaiting, { timeout: 90_000 }).toBe(true);
  // the page asks for it again by itself
  await expect.poll(() => tries, { timeout: 90_000 }).toBeGreaterThan(1);
  // No tap follows from here on: the dialog must open on account of the earlier one.
  await page.unroute(screens);
  await appears('vSettingDialog');
  await page.getByText('网络不稳定').waitFor({ state: 'detached' });
  await context.close();
});

test.for(Object.keys(SPOILED) as (keyof typeof SPOILED)[])(
  'a screen whose script was %s once opens by itself',
  async (how, { browser }) => {
    const { context, page, appears } = await openPhone(browser);
    // The site is opened for this test alone and closed at its end, so the spoiling starts afresh
    // for each way.
    const site = openShakySite(how);
    await page.goto(site.address);
    await appears('CC_buttonSetting');
    await press(page, new Hand(page), 'CC_buttonSetting', 'vSettingDialog');
    site.close();
    await context.close();
  },
);
