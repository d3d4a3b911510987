/*
 * Turns a tap on a ready wheel into a random draw for its lottery, and extends the base class's
 * payment with the activity number.
 */
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { WheelDialogBase } from './WheelDialogBase';

/** The wheel of the daily tasks; a draw takes activity points. */
export class vLotteryDialog extends withPrefab(WheelDialogBase, 'dialog/vLotteryDialog') {
  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || !this.isReady()) return;
    const { id } = mgrPlayer.tryRandomLottery(this.lotteryData!.id);
    // A negative id means no draw came about, so doLottery is skipped; 0 is a valid id.
    if (id >= 0) this.doLottery(id);
  }

  protected override pay(itemId: ItemId, amount: number): void {
    // The activity number is read after the base payment has run.
    super.pay(itemId, amount);
    mgrLotteryQuest.setActivityNum(-mgrLotteryQuest.showActivityNum);
  }
}
