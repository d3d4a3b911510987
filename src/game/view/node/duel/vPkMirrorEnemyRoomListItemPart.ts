/*
 * Shows one part of the opponent through fillPartCell and marks it as used or not. It remembers
 * the part's id, so that a change in the amount of that very item fills the cell again.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { fillPartCell } from './fillPartCell';

/** A part of the opponent. It can only be looked at. */
export class vPkMirrorEnemyRoomListItemPart extends withPrefab(
  ViewBase,
  'node/vPkMirrorEnemyRoomListItemPart',
) {
  static override waits = ['fillByPartId', 'setUsed'];
  partId = 0;

  override onResourceLoaded(): void {
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: ({ itemId }) => {
        // The id in the message may be text, so it is made a number before the strict comparison.
        if (Number(itemId) === this.partId) this.fillByPartId(this.partId);
      },
    });
  }

  fillByPartId(partId: number): void {
    this.partId = partId;
    fillPartCell(this, mgrCfg.get('cosmetic_part_db', partId));
  }

  setUsed(bUsed: boolean): void {
    this.spriteUsed.node.active = bUsed;
  }
}
