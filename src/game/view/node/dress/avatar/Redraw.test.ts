/*
 * Checks when `Redraw` builds, using a doll made of two flags and a log. The flags answer `isOpen`
 * and `preload`, and the log shows the order of builds and callbacks. Frames come only from
 * `step`, so whatever is logged without it happened inside the request itself.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance, startEngine } from '#harness/engine';
import { Redraw } from './Redraw';

let log: string[];
let bOpen: boolean;
let bAtHand: boolean;
let redraw: Redraw;

/** Lets time pass, then runs a frame. */
const step = async (seconds = 0.05) => {
  await advance(seconds);
  redraw.step();
};

beforeEach(() => {
  startEngine();
  log = [];
  bOpen = true;
  bAtHand = true;
  redraw = new Redraw({
    isOpen: () => bOpen,
    preload: () => bAtHand,
    build: () => void log.push('build'),
  });
});

test('a doll whose parts are loaded is built at once', () => {
  redraw.request(() => log.push('done'));
  expect(log).toEqual(['build', 'done']);
  expect([redraw.refreshAllVersion, redraw.isPending]).toEqual([1, false]);
});

test('requests that wait end in one build, and only the last callback runs', async () => {
  bAtHand = false;
  redraw.request(() => log.push('first'));
  await step();
  redraw.request(() => log.push('last'));
  await step();
  expect(log).toEqual([]);
  bAtHand = true;
  await step();
  // With no delay set, the frame before went from loading to built; this one shows that no second
  // build follows.
  await step();
  expect(log).toEqual(['build', 'last']);
});

test('without preloading only the prefab is waited for', async () => {
  // `bAtHand` stays false to the end, so the build proves that `preload` has no say.
  [bOpen, bAtHand, redraw.bEnabledPreload] = [false, false, false];
  redraw.request();
  await step();
  expect(log).toEqual([]);
  bOpen = true;
  await step();
  expect(log).toEqual(['build']);
});

test('quick changes are gathered for 0.2 s, and nothing is built half loaded', async () => {
  redraw.bEnablePreloadDelayRefresh = true;
  bAtHand = false;
  redraw.request();
  bAtHand = true;
  await step();
  await step(0.15);
  expect(log).toEqual([]);
  // another part is put on in the last moment
  bAtHand = false;
  // Ready parts would make this request build at once, so `bAtHand` has to be false first.
  redraw.request();
  await step(0.1);
  expect(log).toEqual([]);
  bAtHand = true;
  await step();
  await step(0.21);
  expect(log).toEqual(['build']);
});

test('commands that come too early follow the first build in their order and share a second one', async () => {
  bOpen = false;
  redraw.request(() => log.push('ready'));
  for (const name of ['a', 'b'])
    redraw.afterFirstBuild(() => {
      log.push(name);
      redraw.request(() => log.push(`${name} done`));
    });
  bOpen = true;
  await step();
  expect(log).toEqual(['build', 'ready', 'a', 'b']);
  await step();
  // Both requests fell into the running build, and b's callback replaced a's.
  expect(log.slice(4)).toEqual(['build', 'b done']);
  redraw.afterFirstBuild(() => log.push('c'));
  expect(log.at(-1)).toBe('c');
});

test('a callback that asks again and again does not hang the frame', async () => {
  // Asked during a build, `request` only marks another round, which gives one build per frame and
  // no recursion.
  const again = () => redraw.request(again);
  again();
  expect(log).toEqual(['build']);
  await step();
  await step();
  expect(log).toEqual(['build', 'build', 'build']);
});
