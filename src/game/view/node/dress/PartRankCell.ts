/*
 * Fills a list cell with one part and fills it again when a purchase is reported. The shared
 * picture, stars and lock are set here, then showMore lets the subclass add its own.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showLevel } from '../core/vLevelBar';

export interface PartRankContext extends Context {
  fOnClick?: (partId: number) => void;
}

const LEVEL_SCALE = 0.6;

/** A part in a list: its picture, its stars, a lock while it isn't owned. */
export abstract class PartRankCell extends withPrefab(ViewBase, [
  'node/vPartRankExchangeItem ',
  'node/vPartRankItem',
]) {
  static override waits = ['fillByPartId'];

  declare context: PartRankContext;
  partId = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodeLevel.setScale(LEVEL_SCALE);
    // the part may be bought on another screen
    this.registerListeners({
      // An id of 0 means that the cell was never filled, so the message is ignored.
      MSG_ITEM_BUY_SUCCESSED: () => this.partId && this.fillByPartId(this.partId),
    });
  }

  fillByPartId(partId: number): void {
    // A reused cell must not show the former part while the new picture loads; a refill with the
    // same part keeps its picture.
    if (partId !== this.partId) this.spriteIcon.spriteFrame = null;
    this.partId = partId;
    this.labelAmount.node.active = false;
    const icon = mgrCfg.get('cosmetic_part_db', partId, 'icon');
    if (icon) this.spriteIcon.loadSpriteFrameAndKeepSize(icon);
    showLevel(this.nodeLevel, partId);
    this.spriteLockFlag.node.active = mgrPlayer.getItemAmount(partId) <= 0;
    // Called last, so a subclass can override what was set above, such as the hidden amount.
    this.showMore(partId);
  }

  protected abstract showMore(partId: number): void;

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick?.(this.partId);
  }
}
