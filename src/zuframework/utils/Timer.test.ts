/*
 * Checks the number and moment of timer calls, what a throwing callback does, and how a bound node
 * governs its timers. Each test starts the framework first and moves time on in seconds with
 * `advance`, so the expected counts follow from span and elapsed time.
 */
import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { advance, expectErrors, startFramework } from '#harness/framework';
import { Timer } from './Timer';

test('a timer calls back as often as it was told, and counts anew after each start', async () => {
  startFramework();
  const log: string[] = [];
  const note = (name: string) => (timer: Timer) => void log.push(`${name}${timer.count}`);
  const three = new Timer(1, 3, note('three')).start();
  const zero = new Timer(1, 0, note('zero')).start();
  const later = Timer.callLater(0.5, note('later'));
  // `true` is no node, so this loop starts at once and unbound, and stops itself at its second
  // call.
  const loop = Timer.callLoop(2, (timer) => void (timer.count === 2 && timer.stop()), true);
  expect(new Timer(1, 1).start().isRunning()).toBe(false);
  await advance(1.5);
  expect(log).toEqual(['later1', 'three1', 'zero1']);
  // Restarted at 1.5 s, the timer is next due at 2.5 s. Without the new start its second call
  // would have come at 2 s, inside the next 0.9 s.
  three.start();
  await advance(0.9);
  expect(log).toHaveLength(3);
  await advance(5);
  expect(log.slice(3)).toEqual(['three1', 'three2', 'three3']);
  expect([three, zero, later, loop].map((timer) => timer.isRunning())).toEqual([false, false, false, false]);
});

test('a callback that throws is logged, and the timer goes on', async () => {
  startFramework();
  expectErrors('Timer callback has error! once');
  let calls = 0;
  Timer.callLoop(0.1, () => {
    if (++calls === 1) throw new Error('once');
  });
  await advance(0.35);
  expect(calls).toBe(3);
});

test('a timer bound to a node runs while the node is in the scene, and leaves nothing on it', async () => {
  const { canvas } = startFramework();
  const node = new Node('view');
  let calls = 0;
  const loop = Timer.callLoop(0.1, () => calls++, node);
  Timer.callLater(0.1, () => calls++, node);
  await advance(0.25);
  expect([calls, loop.isRunning()]).toEqual([0, false]);

  canvas.addChild(node);
  await advance(0.25);
  // Two loop calls and one late call make 3. The finished single timer has taken its binding off
  // the node, so one component remains.
  expect([calls, node.components.length]).toEqual([3, 1]);
  loop.stop();
  expect(node.components).toEqual([]);

  // started again it is still bound
  loop.start();
  await advance(0.11);
  expect(calls).toBe(4);
  // two timers fall due before the frame in which the node is taken down
  Timer.callLater(0.001, () => node.destroy());
  Timer.callLater(0.002, () => calls++, node);
  await advance(1);
  // Neither the loop nor the second late timer calls back once the node is leaving, and a new
  // `start` only halts.
  expect([calls, loop.isRunning(), loop.start().isRunning()]).toEqual([4, false, false]);
});
