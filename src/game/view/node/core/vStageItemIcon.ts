/*
 * Adds a tightly spaced star bar to the base icon at load, and writes the amount whenever an item
 * is filled in.
 */
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ItemIconBase } from './ItemIconBase';
import { vLevelBar } from './vLevelBar';

const STAR_SPACE = -12;

/** A reward of a stage. */
export class vStageItemIcon extends withPrefab(ItemIconBase, 'node/vStageItemIcon') {
  static override waits = ['fillByItemId'];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.spriteOwnFlag.node.active = false;
    this.levelBar = new vLevelBar();
    this.levelBar.setSpace(STAR_SPACE);
    this.nodeLevel.addChild(this.levelBar);
  }

  override fillByItemId(itemId: ItemId, amount = 1): void {
    super.fillByItemId(itemId, amount);
    // A single piece needs no number, and an amount of 0 leaves the label empty too.
    this.labelAmount.string = amount > 1 ? mgrPlayer.getFineAmountStr(amount) : '';
  }
}
