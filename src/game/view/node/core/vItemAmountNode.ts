/*
 * Fills itself once, right after its prefab has loaded, with the icon and the shortened amount of
 * the item in its context.
 */
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** The icon and the amount of something that was just won. */
export class vItemAmountNode extends withPrefab(ViewBase, 'node/vItemAmountNode') {
  declare context: Context & { itemId: ItemId; amount: number };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { itemId, amount } = this.context;
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
    // An absent amount is written as +0, and 1234567 as +123万.
    this.labelCount.string = `+${mgrPlayer.getFineAmountStr(amount || 0)}`;
  }
}
