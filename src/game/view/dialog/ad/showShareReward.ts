/*
 * Writes the share rewards listed by mgrPlayer into two labels: diamonds as a plain number,
 * anything else into the gold label. A label without an item keeps its text.
 */
import type { Label } from '#engine/ui/Label';
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';

/** What a share pays, beside its icons. */
export const showShareReward = (labels: {
  labelShareRewardRmb: Label;
  labelShareRewardGold: Label;
}): void => {
  for (const { itemId, amount } of mgrPlayer.getShareRewardItems())
    if (itemId === Const.ITEM_ID_RMB) labels.labelShareRewardRmb.string = `${amount}`;
    else labels.labelShareRewardGold.string = mgrPlayer.getFineAmountStr(amount);
};
