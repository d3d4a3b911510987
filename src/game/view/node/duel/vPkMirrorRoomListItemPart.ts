import { Sprite } from '#engine/ui/Sprite';
import { Widget } from '#engine/ui/Widget';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartCell } from '../dress/PartCell';
import { fillPartCell } from './fillPartCell';

/** Some hosts want a trial to look so. */
const TRIAL_BADGE = {
  picture: '2d/ui/room/icon_trial_head_line',
  size: [70, 22],
  margins: { left: null, top: null, right: 50, bottom: 100 },
  iconX: -15,
} as const;

/** A part in the player's row of a duel; it hears a finger as the cells of the dressing room do. */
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

  /** The row is refreshed whenever something is put on, most cells stay as they are. */
  showPart(partId: number, bTrialUsing: boolean): void {
    const bLocked = !bTrialUsing && mgrPlayer.getItemAmount(partId) <= 0;
    const shown = `${partId} ${bLocked}`;
    if (shown === this.#shown) return;
    this.#shown = shown;
    fillPartCell(this, mgrCfg.get('cosmetic_part_db', partId));
    this.nodeLockFlag.active = bLocked;
    if (bLocked && mgrChannel.isAdCloseBtn()) this.#showTrialBadge();
  }

  #showTrialBadge(): void {
    mgrChannel.changeAdIcon(this.spriteAdFlag.node);
    this.spriteAdFlag.node.setPosition(TRIAL_BADGE.iconX, 0);
    this.nodeLockFlag.getComponent(Sprite)!.loadSpriteFrame(TRIAL_BADGE.picture);
    this.nodeLockFlag.setContentSize(...TRIAL_BADGE.size);
    const widget = this.nodeLockFlag.getComponent(Widget)!;
    Object.assign(widget, TRIAL_BADGE.margins);
    widget.updateAlignment();
  }
}
