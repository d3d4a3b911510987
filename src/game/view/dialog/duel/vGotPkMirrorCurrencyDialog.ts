import { Label } from '../../../../engine/ui/Label';
import { Sprite } from '../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { PrizeView } from './result/PrizeView';

/** The season's currency after a duel. */
export class vGotPkMirrorCurrencyDialog extends withPrefab(PrizeView, 'dialog/vGotPkMirrorCurrencyDialog', {
  CC_buttonClose: [ScleableButton, 'onTouchButtonClose'],
  CC_buttonConfirm: [ScleableButton, 'onTouchButtonClose'],
  CC_buttonVideo: [ScleableButton, 'onTouchButtonMore'],
  CC_labelAdAmount: Label,
  CC_labelButtonVideo: Label,
  CC_spriteAdIcon: Sprite,
}) {
  override onResourceLoaded(): void {
    this.showPrize();
    const { amount, adAmount = 0 } = this.context;
    this.labelAmount.string = this.amountText(amount, 'X');
    this.labelAdAmount.string = `${adAmount}`;
    this.offerMore(this.buttonVideo.node, this.labelButtonVideo, this.spriteAdIcon);
  }
}
