/*
 * Adds gift-pack display to the ranking cell: with `bGift` set, the lock flag is hidden and the
 * diamond entry gets its own icon and a fixed amount text; without it, `showMore` changes nothing.
 */
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartRankCell, type PartRankContext } from './PartRankCell';

interface GiftContext extends PartRankContext {
  /** For the contents of a pack: no locks, and diamonds may be among the parts. */
  bGift?: boolean;
}

export class vPartRankItem extends withPrefab(PartRankCell, 'node/vPartRankItem') {
  declare context: GiftContext;

  protected override showMore(partId: number): void {
    if (!this.context.bGift) return;
    this.spriteLockFlag.node.active = false;
    // An ordinary part in a pack loses just its lock flag; the icon and amount below are for
    // diamonds.
    if (partId !== Const.ITEM_ID_RMB) return;
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(partId));
    this.labelAmount.node.active = true;
    this.labelAmount.string = '×50';
  }

  showDebugScore(): void {}
  hideDebugScore(): void {}
}
