/*
 * Simulates a diligent player on bare boards, without the dialog, to guard the balance of prices
 * and income. Once a second play merges every pair and tries one purchase for the board with the
 * lowest level.
 */
import { expect, test } from 'vitest';
import type { CPartType } from '#game/Const';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { advance, startGame } from '#harness/game';
import { Board } from './Board';

const { typeList } = mgrMerge;

const boards = () =>
  typeList.map((type) => {
    const board = new Board();
    board.show(type as CPartType);
    return board;
  });

/** Merges whatever can be merged, and buys for the board that lags behind. */
const play = (all: readonly Board[]): void => {
  for (const board of all)
    for (let pair = board.findPair(); pair; pair = board.findPair()) mgrMerge.mergeItem(board.type, ...pair);
  const last = mgrMerge.getAllSuitMinLevelType();
  mgrMerge.buy(last, mgrMerge.getBuyLevel(last));
  // nobody closes the pop-ups here
  mgrTip.cleanGotItemTip();
};

test('greedy play brings all boards to level 4 in 5 minutes and to level 7 in 20, and never gets stuck', async () => {
  await startGame({ income: true });
  const all = boards();
  const minutesTo = async (level: number) => {
    let seconds = 0;
    for (; Math.min(...typeList.map((type) => mgrMerge.getLevelByType(type))) < level; seconds++) {
      // Ends a game that is stuck: 1201 s make just over 20 minutes, so the expectation fails
      // instead of the loop running on.
      if (seconds > 1200) break;
      play(all);
      await advance(1);
    }
    return seconds / 60;
  };
  const four = await minutesTo(4);
  expect(four).toBeLessThan(5);
  // The second count starts at 0 with level 4 already reached, so the first is added.
  expect(four + (await minutesTo(7))).toBeLessThan(20);
  for (const type of typeList) {
    // Price divided by income per second: the seconds to wait for one purchase.
    const wait =
      mgrMerge.__getBuyConsumeByTypeLevel(type, mgrMerge.getBuyLevel(type)) / mgrMerge.__getUnitOutput();
    expect(wait).toBeLessThan(60);
  }
});
