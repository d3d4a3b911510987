/*
 * Reminds the player of an unfinished suit, with an avatar wearing it and the progress as text and
 * as a bar. Confirming opens the suit dialog at this suit and closes the tip. Showing, confirming
 * and closing are reported under one event number with a different argument.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Statistics: the tip is shown (0), followed (1) or closed (2). */
const EVENT = 107001;

/** A suit that still lacks parts. */
export class vSuitCollectionTipDialog extends withPrefab(DialogBase, 'dialog/vSuitCollectionTipDialog') {
  declare context: Context & { suitId: number };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(EVENT, [0]);
    const { suitId } = this.context;
    const [owned, total] = mgrPlayer.getCollectSuitProgress(suitId);
    this.labelProcess.string = `${owned}/${total}`;
    // The bar takes a fraction: 3 of 4 parts fill it to 0.75.
    this.spriteProcess.fillRange = owned / total;
    // A suit without a row or without display ids hands over an empty list.
    showAvatar(this.nodeAvatar, mgrCfg.get('suit_db', suitId, 'displayIds') ?? [], {
      bAvatar3D: true,
      idle: ['mov_9'],
    });
  }

  onTouchButtonConfirm(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(EVENT, [1]);
    const { suitId } = this.context;
    // The context has just the suit, so its category is looked up; the suit dialog gets both, the
    // category for the list and the suit within it.
    const category = mgrCfg.get('suit_db', suitId, 'category');
    mgrDirector.warpDialogWithSmallEffect('vSubjectSuitDressDialog', { category, suitId });
    this.closeDialog();
  }

  override onTouchButtonClose(event: TouchLike): void {
    // Touch events other than the click go on to the base class uncounted.
    if (event.isClick()) mgrStatics.statisCommonEvent(EVENT, [2]);
    super.onTouchButtonClose(event);
  }
}
