/*
 * Advertises three suits on three cards, each with a button that leads to where the parts are won.
 * The texts and the conditions come from the rows of `suit_propagate_db`, but the three
 * destinations are fixed in the touch handlers. A card whose suit is complete or whose place is
 * closed turns grey on loading. Its button still answers, with a message instead of a jump.
 */
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { isPlaceOpen } from '#game/manager/main/places';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/**
 * Makes the message known to the typed `sendMsg`; it carries no data.
 */
declare global {
  interface Messages {
    MSG_OPEN_MERGEDIALOG_HUD: void;
  }
}

const CARDS = [1, 2, 3] as const;
/** Statistics. The next three numbers are the cards. */
const EVENT_CLOSED = 100101;

/** Three suits, and where their parts are won. */
export class vSuitPropagateCardDialog extends withPrefab(DialogBase, 'dialog/vSuitPropagateCardDialog') {
  /**
   * Card n takes the row at position n - 1, whatever the row's own key is. Integer keys come out
   * in ascending order, so a new row with a lower key would shift the cards.
   */
  get #rows(): Row<'suit_propagate_db'>[] {
    return Object.values(mgrCfg.getDb('suit_propagate_db') ?? {});
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const n of CARDS) {
      const row = this.#rows[n - 1];
      this[`labelSource${n}`].string = row?.jumpDesc ?? '';
      this[`labelDesc${n}`].string = row?.desc ?? '';
      const bComplete = mgrPlayer.isSuitPartAllCollected(row?.suitid);
      // An open, unfinished card keeps the button text and colour of the prefab. For the rest,
      // completeness outranks a closed place in the choice of text.
      if (!bComplete && isPlaceOpen(row?.jumpName)) continue;
      this[`labelJumpDialog${n}`].string = bComplete ? '已集齐' : '未开放';
      mgrShader.setAllGray(this[`buttonJumpDialog${n}`].node, true);
    }
    mgrStatics.statisCommonEvent(107000);
    mgrStatics.statisCommonEvent(100100);
  }

  onTouchButtonJumpDialog1(event: TouchLike): void {
    this.#follow(event, 1, () => mgrDirector.warpDialogWithSmallEffect('vJigsawDialog'));
  }
  onTouchButtonJumpDialog2(event: TouchLike): void {
    this.#follow(event, 2, () => this.sendMsg('MSG_OPEN_MERGEDIALOG_HUD'));
  }
  onTouchButtonJumpDialog3(event: TouchLike): void {
    this.#follow(event, 3, () => mgrDirector.warpDialogWithSmallEffect('vOpCdkDialog'));
  }

  #follow(event: TouchLike, card: (typeof CARDS)[number], go: () => void): void {
    // While the dialog is closing, a second tap would otherwise report and jump again.
    if (!event.isClick() || this.bClosing) return;
    // Same conditions in the same order as in `onResourceLoaded`, so the message agrees with the
    // button's text. They are asked anew because the state may have changed since.
    if (mgrPlayer.isSuitPartAllCollected(this.#rows[card - 1]?.suitid)) {
      mgrTip.showMsgTip('该套装已集齐');
      return;
    }
    if (!isPlaceOpen(this.#rows[card - 1]?.jumpName)) {
      mgrTip.showMsgTip('这里还没开放哦');
      return;
    }
    // Card 2 is reported as 100103; the bare number stands for closing without a jump.
    mgrStatics.statisCommonEvent(EVENT_CLOSED + card);
    this.closeDialog();
    go();
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) mgrStatics.statisCommonEvent(EVENT_CLOSED);
    super.onTouchButtonClose(event);
  }
}
