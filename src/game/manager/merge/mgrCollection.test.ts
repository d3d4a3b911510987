/*
 * Checks that collection items improve what their bonus is for. Each case starts a game, measures
 * one value, raises the item to its top level with exactly the pieces needed, and measures again.
 */
import { expect, test } from 'vitest';
import { setChance } from '#engine/time/chance';
import { seededChance } from '#engine/time/scripted';
import { Const, CPartType } from '#game/Const';
import { startGame } from '#harness/game';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSGameGourd } from '../smallgame/mgrSGameGourd';
import { mgrCollection } from './mgrCollection';
import { mgrMerge } from './mgrMerge';

const { DRESS } = CPartType;
const PIECES = 91;

/** The number of collection items found in 300 won games, with the same random numbers each time. */
const findsOfGames = (): number => {
  // The same seed before and after the upgrade makes the bonus, not luck, the reason for a
  // difference.
  setChance(seededChance(1));
  const finds = Array.from({ length: 300 }, () => mgrSGameGourd.finishStage(1, true).rewards[2]!);
  return finds.filter(({ itemId }) => mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_COLLECTION).length;
};

// Prices are negated, so that for all cases better means greater.
test.each([
  ['clothes for the boards are cheaper', 501, () => -mgrMerge.__getBuyConsumeByTypeLevel(DRESS, 1)],
  ['a higher buy level is cheaper', 502, () => -mgrMerge.getBuyBuyLevelConsume(DRESS)],
  ['the boards earn more', 503, () => mgrMerge.__getUnitOutput()],
  ['a house holds more', 504, () => mgrSGameGourd.getCapacity()],
  ['a house earns more', 505, () => mgrSGameGourd.getSecondOutputCount()],
  ['games are won with more pieces', 506, findsOfGames],
])('bonus of a collection item: %s', async (_what, id, measure) => {
  await startGame({ income: true });
  const before = measure();
  mgrPlayer._setItemAmount(id, PIECES);
  // `upgrade` returns false once there is no next level, which ends the loop. Level 5 with no
  // pieces left shows that 91 is the exact cost of all levels.
  while (mgrCollection.upgrade(id));
  expect([mgrCollection.getCollectionCurrLv(id), mgrPlayer.getItemAmount(id)]).toEqual([5, 0]);
  expect(measure()).toBeGreaterThan(before);
});
