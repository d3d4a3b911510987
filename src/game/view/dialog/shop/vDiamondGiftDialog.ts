/*
 * Shows the diamond pack with its amount and a clock that is read from mgrShop every second, so
 * the time doesn't depend on the dialog being open. Buying is left to the base class, which works
 * with the shop id and reason given here.
 */
import { goodOf } from '#game/manager/shop/goods';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { withPrefab } from '#zuframework/view/withPrefab';
import { GiftDialogBase } from './GiftDialogBase';

/** Diamonds for less. The time only urges: the pack is sold after it, too. */
export class vDiamondGiftDialog extends withPrefab(GiftDialogBase, 'dialog/vDiamondGiftDialog') {
  protected readonly shopId = 105;
  protected readonly reason = '6元限时购_购买';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // A missing row or an empty item list gives no amount, and the label is then left as it is.
    const [, amount] = goodOf(this.shopId)?.items?.[0] ?? [];
    if (amount) this.labelAmount.string = zu.format('×%d', amount);
    this.#showTime();
    Timer.callLoop(1, () => this.#showTime(), this);
  }

  #showTime(): void {
    const time = mgrShop.getDiamondGiftRemainTime();
    this.nodeRemainTime.active = time > 0;
    this.labelRemainTime.string = Tools.formatTime(time, '%H:%M:%S');
  }
}
