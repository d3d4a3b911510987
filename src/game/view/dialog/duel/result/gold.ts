/*
 * Turns the result of a duel into gold in three separate steps: `goldOf` works out the amounts,
 * `payGold` adds them to the player, `showGold` displays them. Calculating and showing pay
 * nothing, and each call of `payGold` pays again.
 */
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { showGrantedItems } from '#game/manager/core/player/grantItems';
import type { PkMirrorResult } from '#game/manager/duel/mgrPkMirror';
import { mgrMerge } from '#game/manager/merge/mgrMerge';

/** In `goldRewardsRatio`, as seconds of income; the others are not paid. */
const WIN = 0;
const NEXT_LEVEL = 3;

export interface GoldReward {
  amount: number;
  reason: string;
}

export const goldOf = ({ bSuccess, templateLvOld, templateLvNew }: PkMirrorResult): GoldReward[] => {
  if (!bSuccess) return [];
  // Both rewards use the ratios of the level before the duel, even after a rise. A missing list or
  // entry counts as 0 seconds.
  const { goldRewardsRatio: seconds = [], level } = templateLvOld;
  const earned = (n: number, reason: string): GoldReward => ({
    amount: Math.floor(mgrMerge.__getSettlementInfoActive(seconds[n] ?? 0).total),
    reason,
  });
  const rewards = [earned(WIN, '完成晋级赛奖励')];
  // A win that changes the level earns two entries. With ratios [60, 0, 0, 300], that is the
  // income of 60 seconds and of 300.
  if (templateLvNew.level !== level) rewards.push(earned(NEXT_LEVEL, '晋级赛升星奖励'));
  // Amounts are rounded down, so an income of 0.8 becomes 0 and is dropped here, neither paid nor
  // shown.
  return rewards.filter(({ amount }) => amount > 0);
};

export const payGold = (rewards: readonly GoldReward[]): void => {
  for (const { amount, reason } of rewards) mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, amount, reason);
};

/** What was paid; `onEnd` when the last of it has been seen. */
export const showGold = (rewards: readonly GoldReward[], onEnd: () => void): void => {
  const items = rewards.map(({ amount }) => ({ itemId: Const.ITEM_ID_GOLD, amount }));
  showGrantedItems(items, { onEnd });
};
