/*
 * Starts the game at a fixed time, presses the clock buttons of the test dialog one after another,
 * and compares the dates that result.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { world } from '#engine/scene/world';
import { clock } from '#engine/time/clock';
import { Label } from '#engine/ui/Label';
import { advance, openTestView, startGame, tap } from '#harness/game';

/** Taps one of the tests in the open list. */
const run = async (label: string): Promise<void> => {
  // The label sits inside the button, so its parent is what gets tapped.
  const button = nodesNamed('CC_labelRun').find((node) => node.getComponent(Label)!.string === label)!
    .parent!;
  // Scrolls the list until the button is at height 512.
  nodesNamed('CC_nodeTests')[0]!.y += 512 - button.toWorld({ x: 0, y: 0 }).y;
  await tap(button);
  await advance(1);
};

test('testers can move the game to another day and back', async () => {
  await startGame({ time: new Date(2024, 0, 3, 12) });
  await openTestView('vTestDialog');
  // 18 characters reach as far as the hour.
  const date = () => new Date(clock.now()).toString().slice(0, 18);
  const seen: string[] = [];
  for (const label of ['过一个小时', '到明天', '到下个星期天']) {
    await run(label);
    seen.push(date());
  }
  expect(seen).toEqual(['Wed Jan 03 2024 13', 'Thu Jan 04 2024 00', 'Sun Jan 07 2024 00']);
  // Held from before the restart, to prove that this very scene is gone afterwards.
  const { scene } = world;
  await run('回到现在，重新开始');
  expect([date(), scene!.isValid]).toEqual(['Wed Jan 03 2024 12', false]);
  await advance(3);
  expect(nodesNamed('vHudDialog')).not.toEqual([]);
});
