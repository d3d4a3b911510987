import { Label } from '../../../../engine/ui/Label';
import { Sprite } from '../../../../engine/ui/Sprite';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import { ViewBase } from '../../../../zuframework/view/ViewBase';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';

/** What has just been won. Context: `itemId`, `amount`. */
export class vItemAmountNode extends ViewBase {
  spriteIcon: Sprite = null!;
  labelCount: Label = null!;

  override _getResourceName(): string {
    return 'node/vItemAmountNode';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return { CC_spriteIcon: [Sprite], CC_labelCount: [Label] };
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { itemId, amount } = this.context;
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
    this.labelCount.string = `+${mgrPlayer.getItemAmountStr(amount || 0)}`;
  }
}
