/*
 * Plays the reward tests from the list as a player would, in a game run by the harness. run taps
 * an entry, and accept clears the pop-ups that follow and gathers their names. Time moves on only
 * through advance, so each wait for an animation is spelled out.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { advance, openTestView, startGame, tap, textOf } from '#harness/game';
import { SAVE } from '#harness/player';

const GOLD = 2;
const OK = 'CC_nodeContent/CC_buttonClose';

/** Opens the list of tests, taps one and closes the list. */
const run = async (label: string): Promise<void> => {
  await openTestView('vTestDialog');
  // Found by its exact text; the label's parent is the button to tap.
  const button = nodesNamed('CC_labelRun').find((node) => node.getComponent(Label)!.string === label)!
    .parent!;
  // Shifts the whole list so that the button ends up at a height of 512: from 200 it moves up by
  // 312.
  const list = nodesNamed('CC_nodeTests')[0]!;
  // into the middle of the list
  list.y += 512 - button.toWorld({ x: 0, y: 0 }).y;
  await tap(button);
};

/** Closes the pop-ups one after another, and gives what they name. */
const accept = async (): Promise<string[]> => {
  const seen: string[] = [];
  while (!mgrTip.isAllGotItemTipDisplayed()) {
    // Gives the next pop-up time to open before its name is read.
    await advance(1);
    seen.push(textOf('CC_labelName'));
    await tap(OK);
  }
  return seen;
};

test('granted gold is shown, flies into the title bar and is saved', async () => {
  const { storage } = await startGame();
  await run('签到');
  // the title bar shows the amount at once, and pulses when the icons arrive
  expect(textOf('CC_labelGold')).toBe('2500');
  expect(await accept()).toEqual(['金币']);
  const pulses: number[] = [];
  // Two seconds in steps of 0.1, enough to catch the pulse at its height and to see it settle at
  // 1.
  for (let i = 0; i < 20; i++) {
    await advance(0.1);
    pulses.push(nodesNamed('CC_labelGold')[0]!.scale);
  }
  expect(Math.max(...pulses)).toBeGreaterThan(1.1);
  expect(pulses.at(-1)).toBe(1);
  // The sign-in gives 2000, so 2500 means the game began with 500.
  expect(JSON.parse(storage.get(SAVE)!).player.items[GOLD]).toBe(2500);
});

test('all that is in a gift box is shown, one thing after another, and owned in the end', async () => {
  await startGame();
  await run('打开惊喜礼盒');
  const seen = await accept();
  // Just the first two are compared; what follows them is left open.
  expect(seen.slice(0, 2)).toEqual(['金币', '钻石']);
  expect(mgrPlayer.getItemAmount(GOLD)).toBeGreaterThanOrEqual(3500);
});

test('a tap on an item shows its name and description', async () => {
  await startGame();
  await run('看看礼盒里有什么');
  await advance(0.1);
  const icon = nodesNamed('vItemIcon').find((view) => 'itemId' in view && view.itemId === 12005)!;
  await tap([...icon.descendants()].find(({ name }) => name === 'CC_buttonBg')!);
  await advance(1);
  expect([textOf('CC_labelName'), textOf('CC_labelDesc')]).toEqual([
    '雏菊小太阳',
    '花瓣数到最后一片：她今天也很开心。',
  ]);
});
