import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartCell } from '../dress/PartCell';
import { fillPartCell } from './fillPartCell';

const TRIAL_BADGE = { size: [70, 22], right: 50, bottom: 100 } as const;

/** A part in the player's row of a duel. It is touched like a cell of the dressing room. */
export class vPkMirrorRoomListItemPart extends withPrefab(PartCell, 'node/vPkMirrorRoomListItemPart') {
  static override waits = ['showPart'];

  #shown = '';

  override onResourceLoaded(): void {
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: ({ itemId }) => {
        if (Number(itemId) === this.partId) this.fillByPartId(this.partId);
      },
    });
  }

  fillByPartId(partId: number, bTrialUsing = false): void {
    this.partId = partId;
    this.showPart(partId, bTrialUsing);
  }

  setSelected(_bSelected: boolean): void {}

  /** Does nothing if the cell shows that already: the row is refreshed whenever something is put on. */
  showPart(partId: number, bTrialUsing: boolean): void {
    const bLocked = !bTrialUsing && mgrPlayer.getItemAmount(partId) <= 0;
    const shown = `${partId} ${bLocked}`;
    if (shown === this.#shown) return;
    this.#shown = shown;
    fillPartCell(this, mgrCfg.get('cosmetic_part_db', partId), this.context.wantedTagIds);
    this.nodeLockFlag.active = bLocked;
    if (bLocked && mgrChannel.isAdCloseBtn()) this.showTrialBadge(TRIAL_BADGE);
  }
}
