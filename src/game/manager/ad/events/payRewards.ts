import type { Row } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { readGift } from '#game/manager/core/sdk/answers';
import { Tools } from '#zuframework/utils/Tools';
import type { AdEventUserData } from '../mgrAd';

/** A random amount from `min` to below `max`. If one of them is 0, the amount is the other one. */
type Reward = [itemId: ItemId, min: number, max: number, bHideTip?: boolean];

const amountOf = ([, min, max]: Reward): number =>
  Math.floor(min && max ? min + Tools.random() * (max - min) : min || max);

/** Pays the rewards named in the request or, without any, in the row of the event. Returns whether there were any. */
export const payRewards = (row: Row<'ad_event_db'>, userData: AdEventUserData): boolean => {
  const promised: Partial<AdEventUserData> = row.param;
  // the request comes back from the host, so it may hold anything
  const rewards: Reward[] = [userData.rewards, promised.rewards].find(Array.isArray) ?? [];
  const boxId: ItemId | undefined = userData.rewardBoxId ?? promised.rewardBoxId;
  const won = [
    ...rewards
      .filter(Array.isArray)
      .map((reward) => ({ itemId: reward[0], amount: amountOf(reward), bHideTip: !!reward[3] })),
    ...(boxId ? mgrPlayer.openItemBox(boxId) : []).map(([itemId, amount]) => ({
      itemId,
      amount,
      bHideTip: false,
    })),
  ];
  const items = won.filter(({ itemId, amount }) => readGift(itemId, amount).length);
  for (const { itemId, amount } of items) mgrPlayer.addItemAmount(itemId, amount, row.statisticsSdkEvent);
  const shown = items.filter(({ bHideTip }) => !bHideTip);
  if (shown.length)
    mgrTip.addGotItemTipGroup(
      shown.map(({ itemId, amount }) => ({ itemId, amount, amountSteps: [[amount, 0]] })),
    );
  return items.length > 0;
};
