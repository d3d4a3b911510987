import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { PkMirrorLevel } from './stars';

/** The entries of `goldRewardsRatio` that are paid. They are given as seconds of income. */
const WIN = { entry: 0, reason: '完成晋级赛奖励' };
const NEXT_LEVEL = { entry: 3, reason: '晋级赛升星奖励' };

/** Pays for a win, and once more if it leads to another level. Returns what was paid. */
export const payGold = (
  { goldRewardsRatio: seconds }: Pick<PkMirrorLevel, 'goldRewardsRatio'>,
  bLevelChanged: boolean,
): GrantedItem[] =>
  (bLevelChanged ? [WIN, NEXT_LEVEL] : [WIN]).flatMap(({ entry, reason }) => {
    const amount = Math.floor(mgrMerge.__getSettlementInfoActive(seconds?.[entry] ?? 0).total);
    if (!(amount > 0)) return [];
    mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, amount, reason);
    return [{ itemId: Const.ITEM_ID_GOLD, amount }];
  });
