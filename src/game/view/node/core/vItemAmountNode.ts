import { ViewBase } from '../../../../zuframework/view/ViewBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';

/** What has just been won. Context: `itemId`, `amount`. */
export class vItemAmountNode extends withPrefab(ViewBase, 'node/vItemAmountNode') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { itemId, amount } = this.context;
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
    this.labelCount.string = `+${mgrPlayer.getItemAmountStr(amount || 0)}`;
  }
}
