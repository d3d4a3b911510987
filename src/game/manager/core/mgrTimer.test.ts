/*
 * Checks on the game's clock that entries of `mgrTimer` end after one run, never, or with their
 * node.
 */
import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { advance, startGame } from '#harness/game';
import { mgrTimer } from './mgrTimer';

test('an entry runs once, for ever, or as long as its node lives', async () => {
  await startGame();
  const node = new Node('owner');
  const counts = { once: 0, loop: 0, bound: 0, late: 0 };
  mgrTimer.callLater(0.1, () => counts.once++);
  mgrTimer.callLoop(0.1, () => counts.loop++, true);
  mgrTimer.callLoop(0.1, () => counts.bound++, node);
  mgrTimer.callLater(0.5, () => counts.late++, node);
  await advance(0.3);
  // Polled every 0.06 s, a span of 0.1 s is met about every 0.12 s: twice in 0.3 s, not three
  // times.
  expect(counts).toEqual({ once: 1, loop: 2, bound: 2, late: 0 });
  node.destroy();
  await advance(0.6);
  expect(counts).toMatchObject({ once: 1, bound: 2, late: 0 });
  expect(counts.loop).toBeGreaterThan(5);
});
