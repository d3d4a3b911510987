// The player's phone: a browser, its page, and a finger on it.
import path from 'node:path';
import { launch, openGame } from '../browser.mjs';
import { openServer } from '../server.mjs';
import { pick, random } from './chance.mjs';
import { count, note, now, result } from './notes.mjs';
import { height, options, out, scale, width } from './options.mjs';
import { sleep, within } from './page.mjs';

const WORDS = ['小汐', 'abc123', '🦄🦄', ' ', '很长很长很长很长很长很长很长很长的名字', '<b>&'];

let server;
let browser;
let page;
/**
 * The DevTools session of the page, used for touches and also for slowing down, interrupting and
 * measuring. It belongs to one page, so `start` replaces it together with `browser` and `page`.
 */
let touch;
/** Those of the page that nobody has collected yet. */
export let errors = [];

export async function connect() {
  server = await openServer(options.address);
}

export async function close() {
  // There is no browser yet if `start` failed early, and a crashed one may refuse to close; the
  // server has to be closed in both cases.
  await browser?.close().catch(() => {});
  await server.close();
}

const address = () => {
  const url = new URL(server.address);
  if (options.guide) url.searchParams.set('guide', 'on');
  return url.href;
};

/** A weak phone. Not while the page loads: it comes in hundreds of files while developing. */
async function slowDown(on) {
  // Without `--slow` nothing is ever sent, so the browser keeps its own speed. With it, `reload`
  // switches this off and `settle` on again.
  if (!options.slow) return;
  await touch.send('Emulation.setCPUThrottlingRate', { rate: on ? 4 : 1 });
  const network = on
    ? { latency: 150, downloadThroughput: 200_000, uploadThroughput: 100_000 }
    : { latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
  await touch.send('Network.emulateNetworkConditions', { offline: false, ...network });
}

/** Runs in the page: a hidden page gets no frames. */
const hideable = () => {
  const frame = requestAnimationFrame.bind(window);
  let hidden = false;
  const waiting = [];
  // While hidden, the callback waits and the caller gets a negative handle, -1 for the first,
  // which can't be mistaken for one of the browser's positive ones.
  window.requestAnimationFrame = (fn) => (hidden ? -waiting.push(fn) : frame(fn));
  for (const [name, value] of [
    ['visibilityState', () => (hidden ? 'hidden' : 'visible')],
    ['hidden', () => hidden],
  ])
    Object.defineProperty(document, name, { get: value });
  window.__hide = (on) => {
    hidden = on;
    document.dispatchEvent(new Event('visibilitychange'));
    if (on) return;
    // The list is emptied first, then each callback is handed to the real function, so it runs in
    // the next frame and not within this call.
    for (const fn of waiting.splice(0)) frame(fn);
  };
};

/** Once the game stands. */
async function settle() {
  // gives the page `window.__eyes`
  await within(30, page.evaluate(`import('/tools/monkey/eyes.mjs').then(() => {})`), 'reading the scene');
  if (options['slow-host'])
    await within(
      30,
      page.evaluate(() => window.__eyes.slowHost()),
      'changing the host',
    );
  await slowDown(true);
}

/** A new player in a new browser. */
export async function start() {
  await browser?.close().catch(() => {});
  browser = await launch();
  const phone = { viewport: { width, height }, deviceScaleFactor: scale, isMobile: true, hasTouch: true };
  const context = await browser.newContext(phone);
  page = await context.newPage();
  // Closes whatever window the game opens. This listens only after the game's own page was made,
  // which would otherwise be closed as well.
  context.on('page', (other) => other.close().catch(() => {}));
  page.on('dialog', answer);
  // nothing may load the page again but we
  await page.routeWebSocket('**', () => {});
  // Has to be set before the game is opened. It runs again on each load, so `__hide` is there
  // after `reload` too, while `__eyes` must be imported anew by `settle`.
  await page.addInitScript(hideable);
  touch = await context.newCDPSession(page);
  // Importers see the new array, as the export is a live binding. `collect` empties it in place,
  // so it must stay the same array that `openGame` returned.
  errors = await openGame(page, address());
  await settle();
}

/** Videos and all else that the host asks: mostly yes. */
function answer(dialog) {
  const yes = random() < 0.8;
  result.videos++;
  note(`answers "${dialog.message().slice(0, 40)}" with ${yes ? 'yes' : 'no'}`);
  // Only a prompt takes a text; alerts and confirms are accepted without one.
  const said = yes ? dialog.accept(dialog.type() === 'prompt' ? pick(WORDS) : undefined) : dialog.dismiss();
  said.catch(() => {});
}

export async function reload() {
  await slowDown(false);
  await within(30, page.reload({ waitUntil: 'commit' }), 'reloading');
  // Gives undefined until the new page has its `__game`, so the question is repeated every 100 ms;
  // after that the promise is awaited.
  const stands = () => window.__game?.ready.then(() => true);
  await within(90, page.waitForFunction(stands, null, { polling: 100 }), 'starting again');
  await settle();
}

/** It may hang in an endless loop. */
export const interrupt = () =>
  within(5, touch.send('Runtime.terminateExecution'), 'stopping').catch(() => {});

/** As when the player looks at something else. */
export async function hideFor(ms) {
  const hide = (on) => page.evaluate((value) => window.__hide(value), on);
  await within(10, hide(true), 'hiding');
  await sleep(ms);
  await within(10, hide(false), 'showing');
}

export const look = () =>
  within(
    20,
    page.evaluate(() => window.__eyes.look()),
    'looking',
  );

export async function shoot(file) {
  await within(30, page.screenshot({ path: path.join(out, file), timeout: 30_000 }), 'taking a picture');
  return file;
}

async function finger(type, point) {
  // Without a point the list is empty, which is how the protocol wants `touchEnd`: no finger is
  // left on the glass.
  const touchPoints = point ? [{ x: point.x, y: point.y }] : [];
  await within(20, touch.send('Input.dispatchTouchEvent', { type, touchPoints }), 'touching');
}

export async function tap(point, hold = 50) {
  // Counted before the finger moves, so the touch goes to the view seen last even if the page then
  // hangs.
  count();
  await finger('touchStart', point);
  await sleep(hold);
  await finger('touchEnd');
}

export async function drag(from, dx, dy) {
  count();
  // Keeps the finger 2 pixels within the screen: from x 500 with `dx` 200 and width 576, the
  // fourth step would be at 600 and is held at 574.
  const inside = (n, most) => Math.min(most - 2, Math.max(2, n));
  await finger('touchStart', from);
  for (let i = 1; i <= 8; i++) {
    await sleep(16);
    await finger('touchMove', {
      x: inside(from.x + (dx * i) / 8, width),
      y: inside(from.y + (dy * i) / 8, height),
    });
  }
  await finger('touchEnd');
}

export async function type() {
  const isField = () => /^(INPUT|TEXTAREA)$/.test(document.activeElement?.tagName ?? '');
  // Ends without a note if the last touch has put no text field in focus.
  if (!(await within(10, page.evaluate(isField), 'looking for a field'))) return;
  const word = pick(WORDS);
  note(`types "${word}"`);
  await within(10, page.keyboard.insertText(word), 'typing');
  await within(10, page.keyboard.press('Enter'), 'typing');
}

export async function measure() {
  // Garbage is cleared first, so that the heap shows what the game still holds and not what merely
  // awaits collection.
  await within(30, touch.send('HeapProfiler.collectGarbage'), 'measuring');
  const { usedSize } = await within(30, touch.send('Runtime.getHeapUsage'), 'measuring');
  const { nodes, all, view } = await look();
  // `now` gives seconds; this makes minutes with one decimal: 90 / 6 = 15, then 1.5. The heap is
  // rounded likewise, 104857.6 bytes being a tenth of a megabyte.
  const minute = Math.round(now() / 6) / 10;
  result.memory.push({
    minute,
    heapMB: Math.round(usedSize / 104857.6) / 10,
    nodes: all,
    active: nodes,
    view,
  });
}
