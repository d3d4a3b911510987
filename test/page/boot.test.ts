/*
 * Spoils the start of the page in one way after another and checks what the player sees and that
 * the game gets going once the cause is gone. `open` makes a page, lets `prepare` set up the
 * trouble, and only then goes to the address. The game counts as started when `__game` exists and
 * its `ready` has settled. A second test holds the boot picture on the screen and tries to zoom
 * it.
 */
import type { Route } from 'playwright-core';
import { expect, inject } from 'vitest';
import { PHONE, test } from './page';

declare const gameCanvas: HTMLCanvasElement;

test('a page that cannot start says what the player can do; one that only waits goes on', async ({
  browser,
}) => {
  const context = await browser.newContext(PHONE);
  const open = async (prepare: (page: Awaited<ReturnType<typeof context.newPage>>) => Promise<unknown>) => {
    const page = await context.newPage();
    page.setDefaultTimeout(90_000);
    await prepare(page);
    // Does not wait for the page to load: with a script request that is never answered, that
    // moment would not come.
    await page.goto(inject('address'), { waitUntil: 'commit' });
    return page;
  };
  const old = await open((page) =>
    page.addInitScript(() => {
      const { getContext } = HTMLCanvasElement.prototype;
      HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, ...wanted: unknown[]) {
        // The flag is in sessionStorage because that outlives a reload of the tab, while this
        // script runs anew on each load.
        return sessionStorage.gpu ? Reflect.apply(getContext, this, wanted) : null;
      } as typeof getContext;
    }),
  );
  await old.getByText('请更新手机系统和浏览器').waitFor();
  // the browser gave it no picture for a while only, as after several losses
  await old.evaluate(() => void (sessionStorage.gpu = 'back'));
  await old.waitForEvent('framenavigated');
  await old.waitForFunction(() => window.__game?.ready.then(() => true), null, { polling: 100 });
  await old.close();

  // the program never comes, or only half of it does, or the line is dead
  const scripts = '**/assets/*.js';
  // Arrives as a complete answer but ends inside an object, so the browser cannot parse it.
  const half = { contentType: 'text/javascript', body: 'const game = {' };
  // The third way neither answers nor refuses, so the request stays open; the button must come
  // even then.
  for (const spoil of [(route: Route) => route.abort(), (route: Route) => route.fulfill(half), () => {}]) {
    let bWell = false;
    const renewed: string[] = [];
    const broken = await open((page) =>
      page.route(scripts, (route) => {
        if (!bWell) return spoil(route);
        // Only scripts asked for by `fetch` are noted, not those loaded by a script element.
        if (route.request().resourceType() === 'fetch') renewed.push(route.request().url());
        return route.continue();
      }),
    );
    const again = broken.getByRole('button', { name: '再试一次' });
    await again.waitFor();
    bWell = true;
    await again.click();
    await broken.waitForFunction(() => window.__game?.ready.then(() => true), null, { polling: 100 });
    // past the cache, which may hold the damaged ones
    expect(renewed).toEqual(
      expect.arrayContaining([expect.stringMatching(/index-/), expect.stringMatching(/library-/)]),
    );
    expect(renewed).toHaveLength(new Set(renewed).size);
    await broken.close();
  }

  let bOffline = true;
  const slow = await open(async (page) => {
    await page.route('**/start.json', (route) => (bOffline ? route.abort() : route.continue()));
    // the phone is starting its GPU anew
    await page.addInitScript(() => {
      const { getContext } = HTMLCanvasElement.prototype;
      let refusals = 3;
      HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, ...wanted: unknown[]) {
        // Refuses the first three calls for 'webgl2' and passes the fourth on. Other kinds of
        // context go through and do not use up a refusal.
        return wanted[0] === 'webgl2' && refusals-- > 0 ? null : Reflect.apply(getContext, this, wanted);
      } as typeof getContext;
    });
  });
  await slow.getByText('网络不稳定').waitFor();
  // an app's own scripts in the page fail
  await slow.evaluate(async () => {
    const stack = 'at https://app.example/assets/index.js:1:1';
    // Timers throw outside of this function, so the errors reach the page as unhandled ones
    // instead of failing `evaluate`.
    setTimeout(() => Promise.reject(Object.assign(new Error('not ours'), { stack })));
    setTimeout(() => {
      throw new Error('not ours');
    });
    const script = document.createElement('script');
    script.src = '/assets/app.js';
    document.head.append(script);
    await new Promise((done) => script.addEventListener('error', done));
    // Lets the timers and their reports run before the message is looked for.
    await new Promise((done) => setTimeout(done, 50));
  });
  expect(await slow.getByText('网络不稳定').isVisible()).toBe(true);
  // Nothing is pressed here: the page has to ask again by itself.
  bOffline = false;
  await slow.waitForFunction(() => window.__game?.ready.then(() => true), null, { polling: 100 });
  expect(await slow.locator('#boot').count()).toBe(0);

  // the phone takes the WebGL context back before the program runs
  const take = () => gameCanvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext();
  let taking: Promise<unknown> | undefined;
  const taken = await open((page) =>
    page.route(scripts, async (route) => {
      // All script requests wait for one promise, so the context is taken once, and before any of
      // them is answered.
      taking ??= page.waitForFunction(() => 'gameCanvas' in window).then(() => page.evaluate(take));
      await taking;
      await route.continue();
    }),
  );
  await taken.waitForFunction(() => window.__game?.ready.then(() => true), null, { polling: 100 });

  // its GPU goes while the renderer is made: no shader compiles, and a moment later the browser tells of the loss
  const dying = await open((page) =>
    page.addInitScript(() => {
      // After the reload the page gets a working GPU; without this it would break down again on
      // each load.
      if (performance.getEntriesByType('navigation').some((one) => 'type' in one && one.type === 'reload'))
        return;
      WebGL2RenderingContext.prototype.getShaderParameter = function () {
        const gpu = this.getExtension('WEBGL_lose_context')!;
        setTimeout(() => gpu.loseContext(), 100);
        setTimeout(() => gpu.restoreContext(), 1000);
        return false;
      };
    }),
  );
  // what was made without a GPU would draw nothing on the next one
  await dying.waitForEvent('framenavigated');
  await dying.waitForFunction(() => window.__game?.ready.then(() => true), null, { polling: 100 });
  await context.close();
});

test('the first picture can not be zoomed: the game after it would stay that large', async ({ browser }) => {
  // some devices zoom whatever a page says
  const context = await browser.newContext({ ...PHONE, isMobile: false });
  const page = await context.newPage();
  // Never answered, so the boot picture stays on the screen.
  await page.route('**/start.json', () => {});
  await page.goto(inject('address'));
  await page.locator('#boot img').waitFor();
  const device = await context.newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', apart?: number) => {
    // The fingers lie on both sides of x 144: 20 puts them at 124 and 164, 100 at 44 and 244.
    // Without a distance the list is empty, as the end of a touch needs.
    const touchPoints = apart ? [-apart, apart].map((x, id) => ({ x: 144 + x, y: 300, id })) : [];
    return device.send('Input.dispatchTouchEvent', { type, touchPoints });
  };
  await touch('touchStart', 20);
  for (let apart = 30; apart <= 100; apart += 10) await touch('touchMove', apart);
  await touch('touchEnd');
  const size = () => page.evaluate(() => visualViewport!.scale);
  expect(await size()).toBe(1);
  await device.send('Input.synthesizePinchGesture', {
    x: 144,
    y: 300,
    scaleFactor: 2,
    gestureSourceType: 'mouse',
  });
  expect(await size()).toBe(1);
  await context.close();
});
