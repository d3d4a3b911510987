import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_OPEN_MERGEDIALOG_HUD: void;
  }
}

const CARDS = [1, 2, 3] as const;

/** Three suits, and where their parts are won. */
export class vSuitPropagateCardDialog extends withPrefab(DialogBase, 'dialog/vSuitPropagateCardDialog') {
  get #rows(): Row<'suit_propagate_db'>[] {
    return Object.values(mgrCfg.getDb('suit_propagate_db') ?? {});
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const n of CARDS) {
      const row = this.#rows[n - 1];
      this[`labelSource${n}`].string = row?.jumpDesc ?? '';
      this[`labelDesc${n}`].string = row?.desc ?? '';
      if (!mgrPlayer.isSuitPartAllCollected(row?.suitid)) continue;
      this[`labelJumpDialog${n}`].string = '已集齐';
      mgrShader.setAllGray(this[`buttonJumpDialog${n}`].node, true);
    }
    mgrStatics.statisCommonEvent(107000);
    mgrStatics.statisCommonEvent(100100);
  }

  /** Where a card leads belongs to its place. */
  onTouchButtonJumpDialog1(event: TouchLike): void {
    if (!this.#canLeave(event, 1)) return;
    this.closeDialog();
    mgrDirector.warpDialogWithSmallEffect('vJigsawDialog');
  }

  onTouchButtonJumpDialog2(event: TouchLike): void {
    if (!this.#canLeave(event, 2)) return;
    this.sendMsg('MSG_OPEN_MERGEDIALOG_HUD');
    this.closeDialog();
  }

  onTouchButtonJumpDialog3(event: TouchLike): void {
    if (!this.#canLeave(event, 3)) return;
    this.closeDialog();
    mgrDirector.warpDialogWithSmallEffect('vOpCdkDialog');
  }

  #canLeave(event: TouchLike, card: number): boolean {
    if (!event.isClick() || this.bClosing) return false;
    if (mgrPlayer.isSuitPartAllCollected(this.#rows[card - 1]?.suitid)) {
      mgrTip.showMsgTip('该套装已集齐');
      return false;
    }
    mgrStatics.statisCommonEvent(100101 + card);
    return true;
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) mgrStatics.statisCommonEvent(100101);
    super.onTouchButtonClose(event);
  }
}
