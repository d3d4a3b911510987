import { Label } from '../../../../engine/ui/Label';
import { Sprite } from '../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { zu } from '../../../../zuframework/utils/zu';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { mgrCfg } from '../../../manager/core/mgrCfg';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';

/** A new item, or with `bDetail` what one is good for. Context: `itemId`, `amount`. */
export class vGotItemDialog extends DialogBase {
  buttonOk: ScleableButton = null!;
  labelAmount: Label = null!;
  labelButtonOk: Label = null!;
  labelDesc: Label = null!;
  labelName: Label = null!;
  labelTitle: Label = null!;
  spriteIcon: Sprite = null!;

  override _getResourceName(): string {
    return 'dialog/vGotItemDialog';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return {
      CC_buttonOk: [ScleableButton, 'onTouchButtonOk'],
      CC_labelAmount: [Label],
      CC_labelButtonOk: [Label],
      CC_labelDesc: [Label],
      CC_labelName: [Label],
      CC_labelTitle: [Label],
      CC_spriteIcon: [Sprite],
    };
  }

  override getShadowOpacity(): number {
    return this.context.shadowOpacity ?? 190;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { itemId, amount, bDetail } = this.context;
    const item = mgrCfg.quietGet('item_template_db', itemId);
    if (!item) {
      this.closeDialog(true);
      return;
    }
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
    this.labelName.string = item.name;
    this.labelAmount.string = amount > 1 ? zu.format('x%s', mgrPlayer.getItemAmountStr(amount)) : '';
    if (!bDetail) return;
    this.labelTitle.string = '物品介绍';
    this.labelDesc.string = item.desc;
    this.labelButtonOk.string = '知道了';
  }

  onTouchButtonOk(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }
}
