/*
 * Checks on a scripted clock that loadScript outlasts a dead request and a slow module. The fetch
 * and the clock are replaced for each test, and events are logged with their time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '../time/clock';
import { ScriptedClock } from '../time/scripted';
import { assets } from './assets';
import { setFetch } from './download';
import { loadScript } from './scripts';

let clock: ScriptedClock;
beforeEach(() => {
  clock = new ScriptedClock(0);
  setClock(clock);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  setClock(null);
  setFetch(null);
  assets.reset();
});

/**
 * Promises settle before each step, so what the last step wakes runs only in the next call. That
 * is why the log is still empty at 10,000.
 */
const play = async (until: number) => {
  for (; clock.now() < until; clock.runFor(100)) await clock.settle();
};

test('a part of the program is run as soon as its file is here, however late that is and however long it takes', async () => {
  const log: unknown[] = [];
  assets.events.on('trouble', (on) => log.push([clock.now(), on]));
  // push returns the new length, so only the first request gets the promise that never settles.
  const asked: boolean[] = [];
  // the first request is dead
  setFetch(async (_url, watch) =>
    asked.push(watch!.bFresh) === 1 ? new Promise(() => {}) : new Uint8Array(),
  );
  let arrive = (_part: unknown) => {};
  const coming = new Promise<unknown>((done) => (arrive = done));
  const get = vi.fn(() => coming);
  // loadScript finds the address in the function's text; without an import there it would call get
  // at once and fetch nothing.
  get.toString = () => "() => import('./later.js')";
  void loadScript(get).then((part) => log.push(part));
  await play(10_000);
  expect([log, get.mock.calls.length]).toEqual([[], 0]);
  await play(40_000);
  // One entry, though the reading also times out at 30,300: the address is failing already, so no
  // state changes.
  expect(log.splice(0)).toEqual([[10_000, true]]);
  expect(asked.slice(0, 2)).toEqual([false, true]);
  arrive('all');
  await play(40_100);
  expect([log, get.mock.calls.length, assets.isFailing()]).toEqual([[[40_000, false], 'all'], 1, false]);
});
