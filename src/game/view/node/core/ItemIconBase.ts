/*
 * Shows an item's picture and owned mark, and hands a tap on it to the context's `fOnClick` with
 * the item's id. `fillByItemId` stores the id that a later tap reports, so it has to run before a
 * tap can name the right item.
 */
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import type { vLevelBar } from './vLevelBar';

const CLICK_DISTANCE = 20;

export interface ItemIconContext extends Context {
  /** Marks items that the player owns. */
  bShowOwn?: boolean;
  fOnClick?: (itemId: ItemId) => void;
}

/** An item that can be tapped, with its picture, its stars, and a mark when it is owned. */
export abstract class ItemIconBase extends withPrefab(ViewBase, ['node/vItemIcon', 'node/vStageItemIcon']) {
  declare context: ItemIconContext;
  static override waits = ['fillByItemId', 'setIconTexture', 'disableTouch'];

  itemId: ItemId = 0;
  amount = 0;
  levelBar: vLevelBar | null = null;

  fillByItemId(itemId: ItemId, amount = 1): void {
    this.itemId = itemId;
    // An amount of 0 counts as 1.
    this.amount = amount || 1;
    this.setIconTexture(mgrPlayer.getIcon(itemId));
    // Without a level bar, as at the start, this step is skipped.
    this.levelBar?.setItem(itemId);
    this.spriteOwnFlag.node.active = !!this.context.bShowOwn && mgrPlayer.getItemAmount(itemId) > 0;
  }

  /** Without a path the icon is hidden. */
  setIconTexture(path?: string | null): void {
    this.spriteIcon.node.active = !!path;
    if (path) this.spriteIcon.loadSpriteFrameAndKeepSize(path);
  }

  disableTouch(): void {
    // The button is destroyed, not switched off, so this cannot be undone.
    this.buttonBg.destroy();
  }

  onTouchButtonBg(event: TouchLike): void {
    // A finger that slid too far was not tapping: 12 across and 16 up make a distance of 20, which
    // is already ignored.
    if (!event.isClick() || Tools.pDistance(event.location, event.startLocation) >= CLICK_DISTANCE) return;
    this.onClickIcon();
  }

  onClickIcon(): void {
    this.context.fOnClick?.(this.itemId);
  }
}
