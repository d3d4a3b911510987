/*
 * Checks the harness's own promises: how errors on the console end a test, how timers and promises
 * interleave, what a restart clears, and what a failed tap reports. Each test calls `startEngine`
 * first, because that replaces the clock, storage and chance which the imported engine functions
 * then use. Time stands still until `advance` or `tap` moves it.
 */
import { expect, test } from 'vitest';
import { delay } from '#engine/action';
import { systemEvents } from '#engine/events';
import { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { storage } from '#engine/storage/storage';
import { chance } from '#engine/time/chance';
import { clock } from '#engine/time/clock';
import { unchecked } from '#engine/unchecked';
import { advance, expectErrors, runScene, startEngine, tap } from './engine';

// Passes because the body fails: `watchErrors` collects the message and throws only once the test
// has finished.
test.fails('an error on the console fails the test', () => {
  startEngine();
  console.error('unexpected');
});

test.fails('an expected error that never comes fails the test', () => {
  startEngine();
  // Must follow `startEngine`, which empties the list of expected errors.
  expectErrors('promised');
});

test('promises run between timers and frames', async () => {
  startEngine();
  const log: number[] = [];
  const wait = (ms: number) => new Promise<void>((done) => void clock.setTimeout(done, ms));
  const start = clock.now();
  const run = async () => {
    for (let i = 0; i < 3; i++) {
      await wait(2);
      log.push(clock.now() - start);
    }
  };
  // Not awaited: the timers fire only during `advance`, so waiting here would hang.
  void run();
  await advance(0.01);
  // Each wait starts only after the promise before it has continued, so 2, 4, 6 needs promises to
  // run within the 10 ms, which end before the first frame at about 16.7 ms.
  expect(log).toEqual([2, 4, 6]);
});

test('a second game in one process starts clean', async () => {
  startEngine({ storage: { save: '1' }, draws: [0.25] });
  const canvas = runScene();
  let alive = 0;
  canvas.on('touch-start', () => alive++);
  canvas.runAction(delay(10));
  systemEvents.on(unchecked('message'), () => alive++);
  clock.setInterval(() => alive++, 5);
  expect([storage.get('save'), chance()]).toEqual(['1', 0.25]);

  startEngine({ draws: [0.5] });
  expect([storage.get('save'), chance(), world.scene]).toEqual([null, 0.5, null]);
  // Listener and interval from the first game would raise `alive` here if they had outlived the
  // restart.
  systemEvents.emit(unchecked('message'));
  await advance(1);
  expect({ alive, isValid: canvas.isValid, actions: canvas.getNumberOfRunningActions() }).toEqual({
    alive: 0,
    isValid: false,
    actions: 0,
  });
});

test('a tap that can not reach its node says why', async () => {
  startEngine();
  const canvas = runScene();
  const add = (name: string, listens = true) => {
    const node = new Node(name);
    node.setContentSize(50, 50);
    if (listens) node.on('touch-start', () => {});
    canvas.addChild(node);
    return node;
  };
  // Gives the error's message, or the text "undefined" when the tap succeeds.
  const fault = (name: string) => tap(name).then(String, (error: Error) => error.message);
  add('picture', false);
  expect(await fault('picture')).toBe('nobody hears a touch on main/Canvas/picture');
  add('button');
  expect(await fault('button')).toBe('undefined');
  expect(await fault('Canvas/button')).toBe('undefined');
  // Same size and place as the button but added later, so it lies on top.
  add('cover');
  expect(await fault('button')).toBe(
    "main/Canvas/button can't be touched at 288, 512, there is main/Canvas/cover",
  );
  // Counted from the canvas's middle: 288 + 900 = 1188, beyond the width of 576.
  add('far').x = 900;
  expect(await fault('far')).toBe('main/Canvas/far lies outside the canvas, at 1188, 512');
  add('hidden').active = false;
  expect(await fault('hidden')).toBe('main/Canvas/hidden is hidden');
  expect(await fault('other/button')).toBe('there is no node "other/button" in the scene');
});
