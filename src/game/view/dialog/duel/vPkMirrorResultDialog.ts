/*
 * Takes the player from the end of a duel back to vPkMirrorDialog in a chain of states. The rating
 * plays its effects and after STAMP_TIME goes on to the reward, the gold leads to the gift, and a
 * share with nothing to show goes straight to the finish. Each button that closes the dialog jumps
 * to the same finish. Effects are borrowed from a pool object and given back at the latest when
 * the dialog is destroyed.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showShareReward } from '../ad/showShareReward';
import { DuelResult, ST_FINISH, ST_GIFT, ST_RATING, ST_REWARD } from './result/DuelResult';
import { DuelShare } from './result/DuelShare';

/**
 * Seconds the rating stays before the reward follows.
 */
const STAMP_TIME = 2;

/** The result of a duel, with gold for a win. */
export class vPkMirrorResultDialog extends withPrefab(DuelResult, 'dialog/vPkMirrorResultDialog', {
  CC_buttonClose: 'onTouchButtonFinish',
  CC_buttonConfirm: 'onTouchButtonFinish',
  CC_buttonVideoShareClose: 'onTouchButtonFinish',
}) {
  readonly NATIVE_AD_NAME = 'native_pkmirror_result_dialog';
  protected readonly intAdEventId = 'int_pkmirror_result_dialog';
  readonly #share = new DuelShare(this, () => this.setNextState(ST_FINISH));
  readonly #borrowed = new Borrowed();
  #ribbon: AnimNode | null = null;
  #bLeaving = false;

  override getShadowOpacity(): number {
    return this.context.bOnStage ? 0 : super.getShadowOpacity();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodePaperRain.active = this.bWon;
    this.showBadge(false, mgrPkMirror.currLevelWinCount);
    // her badge stands on the half that has gone dark
    if (!this.bWon) this.nodeLevel.x *= -1;
    // All three lead to ST_FINISH, so they start hidden; otherwise an early tap could skip the
    // rating and the reward.
    for (const { node } of [this.buttonConfirm, this.buttonClose, this.buttonVideoShareClose])
      node.active = false;
  }

  override onOpenDialogCompleted(): void {
    mgrStatics.statisCommonEvent(this.bWon ? 100414 : 100415);
    super.onOpenDialogCompleted();
    const hear = ({ bSuccessful }: { bSuccessful: boolean }) => this.#share.onAnswer(bSuccessful);
    // Both kinds of share answer in the same form, so one listener serves them.
    this.registerListeners({ MSG_SDK_SHARE_VIDEO_RESULT: hear, MSG_SDK_SHARE_RESULT: hear });
    showShareReward(this);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  override onEnterRating(): void {
    this.#borrowed.take('particle', '47_star_loop_05', this.nodeLevelItem)?.setScale(1.1);
    // Without gold the ribbon stays null, which is why it is played with `?.` below.
    if (this.context.result.gold.length)
      this.#ribbon = this.#borrowed.take('animNode', '47_gongxihuode', this.nodeSuccess);
    this.#ribbon?.play();
    this.stamp(128);
    this.later(STAMP_TIME, () => this.goOn(ST_RATING, ST_REWARD));
  }

  override onEnterReward(): void {
    this.showGold(() => {
      // The gold may end its show after the dialog has gone; then there is no state left to
      // change.
      if (!this.isValid) return;
      this.#borrowed.giveBack(this.#ribbon);
      this.setNextState(ST_GIFT);
    });
  }

  override onEnterShare(): void {
    if (!this.#share.show()) this.setNextState(ST_FINISH);
  }

  /** Waits until the reward for a share has been seen, as the next screen would close it. */
  override onEnterFinish(): void {
    // The flag is set only after both checks pass. An attempt made while a reward is still on view
    // therefore changes nothing, and a later one can still leave, but just once.
    if (this.#bLeaving || !mgrTip.isAllGotItemTipDisplayed()) return;
    this.#bLeaving = true;
    mgrDirector.warpDialogWithEffect('vPkMirrorDialog');
  }

  onTouchButtonFinish(event: TouchLike): void {
    if (event.isClick()) this.setNextState(ST_FINISH);
  }

  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick()) this.#share.share();
  }
}
