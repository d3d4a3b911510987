import { Tools } from '../../../../zuframework/utils/Tools';
import type { Row } from '../../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../../core/mgrPlayer';
import { mgrTip } from '../../core/mgrTip';
import type { AdEventUserData } from '../mgrAd';

/** Between two bounds, the upper one left out; a bound of 0 is none. */
type Reward = [itemId: ItemId, min: number, max: number, bHideTip?: boolean];

const amountOf = ([, min, max]: Reward): number =>
  Math.floor(min && max ? min + Tools.random() * (max - min) : min || max);

/** What the request or the row of its event promises; the player sees it as one group. */
export const payRewards = (row: Row<'ad_event_db'>, userData: AdEventUserData): void => {
  const promised: Partial<AdEventUserData> = row.param;
  const rewards: Reward[] = userData.rewards ?? promised.rewards ?? [];
  const boxId: ItemId | undefined = userData.rewardBoxId ?? promised.rewardBoxId;
  const items = [
    ...rewards.map((reward) => ({ itemId: reward[0], amount: amountOf(reward), bHideTip: !!reward[3] })),
    ...(boxId ? mgrPlayer.openItemBox(boxId) : []).map(([itemId, amount]) => ({
      itemId,
      amount,
      bHideTip: false,
    })),
  ];
  for (const { itemId, amount } of items) mgrPlayer.addItemAmount(itemId, amount, row.statisticsSdkEvent);
  const shown = items.filter(({ bHideTip }) => !bHideTip);
  if (shown.length)
    mgrTip.addGotItemTipGroup(
      shown.map(({ itemId, amount }) => ({ itemId, amount, amountSteps: [[amount, 0]] })),
    );
};
