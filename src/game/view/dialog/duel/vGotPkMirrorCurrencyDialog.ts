/*
 * Fills the prize view with the amount won and the amount on offer, and leaves the video button
 * and the handling of both buttons to inherited methods.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { PrizeView } from './result/PrizeView';

/** The season's currency after a duel. */
export class vGotPkMirrorCurrencyDialog extends withPrefab(PrizeView, 'dialog/vGotPkMirrorCurrencyDialog', {
  CC_buttonConfirm: 'onTouchButtonClose',
  CC_buttonVideo: 'onTouchButtonMore',
}) {
  override onResourceLoaded(): void {
    this.showPrize();
    // A context without adAmount shows an offer of 0.
    const { amount, adAmount = 0 } = this.context;
    this.labelAmount.string = this.amountText(amount, 'X');
    this.labelAdAmount.string = `${adAmount}`;
    this.offerMore(this.buttonVideo.node, this.labelButtonVideo, this.spriteAdIcon);
  }
}
