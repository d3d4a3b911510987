// The phones on which it storms, each with what only its browser can take back.
import { setTimeout as sleep } from 'node:timers/promises';
import { launch } from '../../browser.mjs';
import { openBrowser } from '../../webdriver.mjs';

/**
 * Width and height, in this order: the storm turns the phone by reversing them.
 */
export const UPRIGHT = [288, 624];

async function openChromium(say) {
  const browser = await launch();
  const [width, height] = UPRIGHT;
  const context = await browser.newContext({ viewport: { width, height }, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  page.on('pageerror', ({ message }) => say(`ERROR ${message.slice(0, 200)}`));
  page.on('console', (one) => /error|warning/.test(one.type()) && say(one.text().slice(0, 200)));
  const device = await context.newCDPSession(page);
  const touch = (type, touchPoints) => device.send('Input.dispatchTouchEvent', { type, touchPoints });
  const setState = (state) => device.send('Page.setWebLifecycleState', { state });
  return {
    // Waits only until the page begins to arrive, so that troubles can strike while the game is
    // still loading. `reload` does the same.
    open: (address) => page.goto(address, { waitUntil: 'commit' }),
    run: (fn, what) => page.evaluate(fn, what),
    reload: () => page.reload({ waitUntil: 'commit' }),
    turn: (wide, high) => page.setViewportSize({ width: wide, height: high }),
    shoot: () => page.screenshot(),
    async tap(point) {
      await touch('touchStart', [point]);
      await sleep(50);
      await touch('touchEnd', []);
    },
    close: () => browser.close(),
    // These join the common troubles at the end of the list, and a moment picks by its share of
    // the length. With 9 common ones and these 3, a choice of 0.8 gives floor(9.6) = 9, "GPU
    // gone"; in a browser without extras it gives floor(7.2) = 7, "pictures not decoded".
    troubles: ({ address, hideFor }) => ({
      'GPU gone': async () => {
        const root = await browser.newBrowserCDPSession();
        // the GPU that has crashed doesn't answer
        root.send('Browser.crashGpuProcess').catch(() => {});
      },
      frozen: (seconds) =>
        hideFor(
          seconds,
          () => setState('frozen'),
          () => setState('active'),
        ),
      'second tab': async (seconds) => {
        // In the same context, so both tabs share one storage and play on the same save while the
        // first is hidden.
        const other = await context.newPage();
        await hideFor(
          seconds,
          () => other.goto(address, { waitUntil: 'commit' }),
          () => other.close(),
        );
      },
    }),
  };
}

async function openOther(name) {
  const browser = await openBrowser(name, false);
  await browser.turn(...UPRIGHT);
  const open = async (address) => {
    await browser.goTo(address);
    // before that the browser would reload the empty page
    await browser.until(() => location.protocol === 'http:');
  };
  // The spread supplies what `Run` calls besides `open` and `tap`. No extra troubles here, only
  // the common ones.
  return { ...browser, open, tap: browser.touch, troubles: () => ({}) };
}

/**
 * Only Chromium gets `say`: errors and warnings of the page don't reach the log from other
 * browsers.
 */
export const openPhone = (name, say) => (name === 'Chromium' ? openChromium(say) : openOther(name));
