import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import type { Particle } from '#zuframework/view/node/Particle';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showShareReward } from '../ad/showShareReward';
import { DuelResult, ST_FINISH, ST_GIFT, ST_RATING, ST_REWARD } from './result/DuelResult';
import { DuelShare } from './result/DuelShare';

const STAMP_TIME = 2;

/** Won or lost, with gold for a win. */
export class vPkMirrorResultDialog extends withPrefab(DuelResult, 'dialog/vPkMirrorResultDialog', {
  CC_buttonClose: 'onTouchButtonFinish',
  CC_buttonConfirm: 'onTouchButtonFinish',
  CC_buttonVideoShareClose: 'onTouchButtonFinish',
}) {
  readonly NATIVE_AD_NAME = 'native_pkmirror_result_dialog';
  protected readonly intAdEventId = 'int_pkmirror_result_dialog';
  readonly #share = new DuelShare(this, () => this.setNextState(ST_FINISH));
  #title: AnimNode | null = null;
  #stars: Particle | null = null;
  #bLeaving = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const { node } of [this.buttonConfirm, this.buttonClose, this.buttonVideoShareClose])
      node.active = false;
  }

  override onOpenDialogCompleted(): void {
    mgrStatics.statisCommonEvent(this.bWon ? 100414 : 100415);
    super.onOpenDialogCompleted();
    const hear = ({ bSuccessful }: { bSuccessful: boolean }) => this.#share.onAnswer(bSuccessful);
    this.registerListeners({ MSG_SDK_SHARE_VIDEO_RESULT: hear, MSG_SDK_SHARE_RESULT: hear });
    showShareReward(this);
  }

  override onDestroy(): void {
    super.onDestroy();
    for (const effect of [this.#title, this.#stars]) {
      effect?.removeFromParent();
      mgrPool.put(effect);
    }
  }

  override onEnterInit(): void {
    this.showBadge(false, mgrPkMirror.currLevelWinCount);
    super.onEnterInit();
  }

  override onEnterRating(): void {
    this.#stars = mgrPool.get('particle', '47_star_loop_05');
    if (this.#stars) {
      this.nodeLevelItem.addChild(this.#stars);
      this.#stars.scale = 1.1;
    }
    if (this.bWon) {
      this.#title = mgrPool.get('animNode', '47_gongxihuode');
      if (this.#title) this.nodeSuccess.addChild(this.#title);
      this.#title?.play();
    }
    this.stamp(128);
    this.later(STAMP_TIME, () => this.goOn(ST_RATING, ST_REWARD));
  }

  override onEnterReward(): void {
    this.showGold(() => this.isValid && this.setNextState(ST_GIFT));
  }

  override onEnterShare(): void {
    if (!this.#share.show()) this.setNextState(ST_FINISH);
  }

  /** Once the reward of a share has been seen: the next screen would close it. */
  override onEnterFinish(): void {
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
