/*
 * Plays the show after a stage as a chain of states, with the payment near its end. The context
 * brings the finished outfit and the stageResult, from which onResourceLoaded copies score, rating
 * and gold. PartFlights, ScoreCount and ShareOffer get the dialog itself and a callback that sets
 * the next state. Timers, taps, videos and closing dialogs may answer late or twice, so the steps
 * that pay or leave first check the current state or a flag. Once #bLeaving is set, neither going
 * on nor trying again has any further effect.
 */
import { delay, ease, fadeIn, moveBy, repeatForever, scaleTo, sequence } from '#engine/action';
import { unchecked } from '#engine/unchecked';
import { Const, CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAdNative } from '#game/manager/ad/mgrAdNative';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage, PASSED } from '#game/manager/dress/mgrStage';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Particle } from '#zuframework/view/node/Particle';
import { showShareReward } from '../ad/showShareReward';
import { dropBadge, SOUND_APPLAUSE } from './result/applause';
import { hintedShopItem } from './result/hint';
import { PartFlights } from './result/PartFlights';
import { ResultView } from './result/ResultView';
import { ScoreCount } from './result/ScoreCount';
import { ShareOffer } from './result/ShareOffer';
import { gather, wander } from './result/spotlights';

/**
 * The numbers are only keys, not the order of play: ST_REWARD leads to ST_SHARE (9), and ST_FINISH
 * (8) comes last.
 */
const ST_INIT = 1;
const ST_FADE_IN = 2;
const ST_SHOW_CAMERA = 3;
const ST_SHOW_PIC = 4;
const ST_ADD_SCORE = 5;
const ST_RATING = 6;
const ST_REWARD = 7;
const ST_FINISH = 8;
const ST_SHARE = 9;

const DOLL_SCALE = 0.9;
/** How much larger she gets for each unit of free room. With more, simple phones would load larger pictures of her. */
const CLOSE_UP = { growth: 0.001, time: 0.9 };
/** She waits with folded hands. */
const WAITS = 'mov_23';
/**
 * Follows the first movement when bVideoScore is set. A win then dances mov_2, mov_3, mov_4,
 * mov_2, mov_5, and a win without it mov_2 alone.
 */
const DANCE_AFTER_VIDEO = ['mov_3', 'mov_4', 'mov_2', 'mov_5'];
const DANCE_START = 0.6;
/** Seconds in which her pose after a win is seen before the reward lies over her. */
const POSE_TIME = 1.5;
/** Longer than the longest dance. Whatever becomes of the dance, the reward is paid by then. */
const DANCE_LIMIT = 15;

/** The result of an outfit: the doll is dressed in it, the score counts up, she dances, and the reward is paid. */
export class vResultDialog extends ResultView {
  readonly AD_RESULT_DOUBLE_REWARD = 'video_result_dobule_reward';
  readonly NATIVE_AD_NAME = 'native_human_result_dialog';
  /**
   * Both stay null unless the stage was passed. They are on loan from #borrowed, which takes them
   * back in onDestroy.
   */
  particlePassed: Particle | null = null;
  particlePassed2: Particle | null = null;

  readonly #borrowed = new Borrowed();
  readonly #share = new ShareOffer(this, () => this.setNextState(ST_FINISH));
  /**
   * Both answers pay, so asking for the video does not cost her the single reward.
   */
  readonly #double = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_RESULT_DOUBLE_REWARD;
    video.onPaid = () => this.#receiveReward(2);
    video.onRefused = () => this.#receiveReward(1);
  });
  #nativeAd: NativeAdPanel | null = null;
  /**
   * Set after the dance of a win and not cleared again, which is why #endPose checks the state as
   * well.
   */
  #bPosing = false;
  /**
   * Set before the gold is paid. A later answer from a button, the video or the closing prompt
   * finds it set and pays nothing.
   */
  #bRewarded = false;
  #bLeaving = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { width, height } = mgrDirector.size;
    this.setContentSize(width, height);
    const { stageResult } = this.context;
    this.stage = mgrCfg.get('stage_db', stageResult.stageId);
    this.score = stageResult.score;
    this.rating = stageResult.rating;
    // Decides the badge, the first movement, the pose, the part as a reward and the offer to try
    // again. The score itself is not compared with the target here.
    this.bStagePassed = this.rating >= PASSED;
    // A result without gold becomes 0, and onEnterReward then offers no doubling.
    this.goldRewardNum = stageResult.goldRewardNum || 0;

    this.labelTitle.string = this.stage.name;
    this.labelTarget.string = this.stage.targetScore ? `目标 ${this.stage.targetScore}` : '';
    Tools.registerTouchHandler(this.nodeEvent, (event) => this.#onTouchEvent(event));
    for (const { node } of [this.buttonConfirm, this.buttonVideoShareClose]) node.active = false;
    this.nodeConfirm.active = false;
  }

  override onOpenDialogCompleted(): void {
    // The states have to be known before ST_INIT is set below. The second argument names the
    // method for entering a state, the third the one for executing it, which is all that
    // ST_FADE_IN has.
    this.registerState(ST_INIT, 'onEnterInit');
    this.registerState(ST_FADE_IN, null, 'onExecuteFadeIn');
    this.registerState(ST_SHOW_CAMERA, 'onEnterShowCamera');
    this.registerState(ST_SHOW_PIC, 'onEnterShowPic');
    this.registerState(ST_ADD_SCORE, 'onEnterAddScore');
    this.registerState(ST_RATING, 'onEnterRating');
    this.registerState(ST_REWARD, 'onEnterReward');
    this.registerState(ST_SHARE, 'onEnterShare');
    // The same method stands in both places because it may turn back while a tip for a received
    // item is still waiting. Executing the state then tries again, and #bLeaving stops the
    // repetition once she has left.
    this.registerState(ST_FINISH, 'onEnterFinish', 'onEnterFinish');
    this.setNextState(ST_INIT);
    mgrStatics.statisOnStageEnd(this.stage.id, this.bStagePassed);
    this.registerListeners({
      MSG_SDK_SHARE_RESULT: ({ bSuccessful }) => this.#share.onAnswer(bSuccessful),
      MSG_SDK_SHARE_VIDEO_RESULT: ({ bSuccessful }) => this.#share.onAnswer(bSuccessful),
    });
  }

  override onDestroy(): void {
    // Without this the applause could go on after the dialog has been closed.
    mgrSound.stop(SOUND_APPLAUSE);
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }

  // ---- she is dressed ----

  onEnterInit(): void {
    this.nodeAvatar.scale = DOLL_SCALE;
    mgrTip.addHudJumpGameNode(this.nodeJumpGame);
    this.nodeJumpGame.opacity = 0;
    this.nodeJumpGame.runAction(sequence(delay(0.5), fadeIn(0.5)));
    this.nodeStageYes.active = this.bStagePassed;
    this.nodeStageNo.active = !this.bStagePassed;
    if (this.bStagePassed) {
      this.particlePassed = this.#borrowed.take('particle', '47_star_loop_02', this.nodeStageYes);
      this.particlePassed2 = this.#borrowed.take('particle', '47_star_loop_03', this.nodeStageYes);
    }
    this.nodeRate.active = false;
    mgrStage.addStageSubject(this.stage.id, this.nodeSubjectContent);
    this.#createDoll();
    wander(this);
    showShareReward(this);
    // Comes after #createDoll, which has by then filled partIds and shown the doll. The score
    // starts only when the flights call back.
    new PartFlights(this, () => this.setNextState(ST_FADE_IN)).start();
  }

  #createDoll(): void {
    // A new outfit is built up, so the one in the context stays complete for onTouchButtonRetry to
    // read.
    this.structAvatar = new sAvatar();
    for (const id of this.context.structAvatar.getUsedPartIds()) {
      const { type } = mgrCfg.get('cosmetic_part_db', id);
      // Hair and body are on her from the start. The other parts are only noted in partIds, so at
      // first she stands there without them.
      if (type === CPartType.HAIR || type === CPartType.BODY) this.structAvatar.fillByPartIds([id], true);
      else this.partIds.push(id);
    }
    const fOnDrawn = () => (this.nodeAvatarPictureShadow.opacity = 255);
    this.viewAvatar = showAvatar(this.nodeAvatar, this.structAvatar, { fOnDrawn });
    // Up 3, down 6, up 3 adds up to 0, so the endless repetition does not make her drift. The
    // times are 0.6, 1.2 and 0.6 seconds, which keeps the speed at 5 units a second throughout.
    const bob = [3, -6, 3].map((y) => moveBy(0.2 * Math.abs(y), { x: 0, y }));
    this.nodeAvatarContent.runAction(repeatForever(sequence(...bob)));
  }

  // ---- the score ----

  // the next three phases have nothing to show, and follow at once
  onExecuteFadeIn(): void {
    this.setNextState(ST_SHOW_CAMERA);
  }
  onEnterShowCamera(): void {
    this.setNextState(ST_SHOW_PIC);
  }
  onEnterShowPic(): void {
    this.setNextState(ST_ADD_SCORE);
  }

  onEnterAddScore(): void {
    this.viewAvatar.playMovs(WAITS);
    gather(this);
    this.#comeCloser();
    new ScoreCount(this, () => this.setNextState(ST_RATING)).start();
  }

  /** A long phone has free room above her. */
  #comeCloser(): void {
    // With 200 units of free room the factor is 1 + 200 * 0.001 = 1.2, and without any it is 1.
    // Each node multiplies its own scale by it, so doll, shadow and pool keep their proportions.
    const room = mgrDirector.size.height - Const.RESOLUTION_RANGE.minHeight;
    const scale = 1 + room * CLOSE_UP.growth;
    for (const node of [this.nodeAvatarContent, this.nodeAvatarPictureShadow, this.nodePool])
      node.runAction(scaleTo(CLOSE_UP.time, node.scale * scale).easing(ease.sineInOut()));
  }

  // ---- the badge and the dance ----

  onEnterRating(): void {
    mgrVideoRecorder.stopRecordGameVideo();
    dropBadge(this);
    const movs = [
      this.bStagePassed ? 'mov_2' : 'mov_6',
      ...(this.context.bVideoScore ? DANCE_AFTER_VIDEO : []),
    ];
    // Given to the dance and to a timer at 0.6 + 15 = 15.6 seconds, so the chain goes on even if
    // the dance never reports its end.
    const finish = () => this.#onDanced();
    Timer.callLater(DANCE_START, () => this.viewAvatar.playMovs(movs, finish), this);
    Timer.callLater(DANCE_START + DANCE_LIMIT, finish, this);
  }

  #onDanced(): void {
    // Whichever of the two calls arrives after the state has changed must not start a pose over
    // the reward.
    if (this.getState() !== ST_RATING) return;
    this.viewAvatar.playMovs(this.bStagePassed ? 'mov_9' : 'mov_1');
    this.#bPosing = this.bStagePassed;
    if (this.#bPosing) Timer.callLater(POSE_TIME, () => this.#endPose(), this);
    else this.setNextState(ST_REWARD);
  }

  /**
   * Reached by the timer and by a tap. A tap during the dance does nothing, as #bPosing is still
   * false, and after a tap has ended the pose the timer finds another state.
   */
  #endPose(): void {
    if (this.#bPosing && this.getState() === ST_RATING) this.setNextState(ST_REWARD);
  }

  // ---- the reward ----

  onEnterReward(): void {
    // Without gold or without a chance for the video there is no question, and the single reward
    // follows at once.
    const bOffered = mgrAd.preCheckCanTriggerAdEvent(this.AD_RESULT_DOUBLE_REWARD) && this.goldRewardNum > 0;
    if (!bOffered) {
      this.#receiveReward(1);
      return;
    }
    this.#double.report();
    // Tells a prompt that closes for the video from one that is just closed. Without it, closing
    // would pay the single reward and set #bRewarded, and the paid video would then add nothing.
    let bAsked = false;
    mgrDirector.warpDialogWithSmallEffect('vPromptAdDialog', {
      contentStr: '看视频得双倍',
      btnVideoStr: '双倍',
      btnRefuseStr: '单倍',
      gain: [this.goldRewardNum, 2 * this.goldRewardNum],
      fOnClickRefused: () => this.#receiveReward(1),
      fOnClickVideo: () => {
        bAsked = true;
        this.#double.ask();
      },
      // also runs when the dialog could not be loaded
      fOnDialogClose: () => bAsked || this.bClosing || this.#receiveReward(1),
    });
  }

  #receiveReward(times: number): void {
    // Lets one answer through, and only while the reward is due. With 50 gold, times 2 pays 100,
    // and an answer that comes afterwards is dropped.
    if (this.#bRewarded || this.getState() !== ST_REWARD) return;
    this.#bRewarded = true;
    const amount = this.goldRewardNum * times;
    // Nothing to pay also means no tip whose closing could lead on, so the part is handled
    // directly.
    if (!amount) {
      this.#receivePart();
      return;
    }
    mgrStage.payReward(this.stage.id, Const.ITEM_ID_RMB, amount);
    mgrTip.addGotItemTip(Const.ITEM_ID_RMB, amount, null, {
      externalAdGotAmount: mgrPlayer.tryGotAdGotExternalAmount(),
      fOnDialogClose: () => this.#receivePart(),
    });
  }

  #receivePart(): void {
    // the main screen pays what is still owed then
    if (!this.isValid) return;
    const { id, firstRewardPartId } = this.stage;
    // The part needs both a pass and an entry in the stage. Otherwise the share phase follows
    // without another tip.
    if (!firstRewardPartId || !this.bStagePassed) {
      this.setNextState(ST_SHARE);
      return;
    }
    mgrStage.payReward(id, firstRewardPartId, 1);
    mgrTip.addGotItemTip(firstRewardPartId, 1, null, {
      bDisableInt: true,
      fOnDialogClose: () => this.setNextState(ST_SHARE),
    });
  }

  // ---- the ways out ----

  onEnterShare(): void {
    this.#showNativeAd();
    // When the share offer is shown, it takes over the way to ST_FINISH and the confirm button
    // stays hidden.
    if (this.#share.show()) return;
    this.nodeConfirm.active = true;
    this.buttonConfirm.node.active = true;
    this.buttonBack.node.active = false;
    if (!this.bStagePassed) this.#offerAnotherTry();
  }

  /** Trying again becomes the main button, and going on the plain one. */
  #offerAnotherTry(): void {
    const { buttonConfirm, buttonRetry } = this;
    buttonRetry.node.active = true;
    // Mirrors the confirm button to the other side: with the retry button at x = 150 it stands at
    // -150.
    buttonConfirm.node.x = -buttonRetry.node.x;
    buttonConfirm.pressed = null;
    this.nodeConfirmPlain.active = true;
  }

  onEnterFinish(): void {
    // the next screen would close the reward for a share before it has been seen
    if (this.#bLeaving || !mgrTip.isAllGotItemTipDisplayed()) return;
    this.#bLeaving = true;
    this.stage.script.onResultSceneFinished(this);
  }

  /** Where nothing can be shared, going on is the only way out. */
  override getWayOut(): RegExp {
    return /^CC_button(Back|Confirm|VideoShareClose)$/;
  }

  onTouchButtonFinish(event: TouchLike): void {
    if (event.isClick()) this.setNextState(ST_FINISH);
  }

  onTouchButtonRetry(event: TouchLike): void {
    if (!event.isClick() || this.#bLeaving) return;
    // The outfit comes from the context and not from the doll, whose own structAvatar began with
    // hair and body alone.
    const { structAvatar, trialingPartDict } = this.context;
    const wornPartIds = structAvatar.getUsedPartIds(true);
    // If the stage does not begin, #bLeaving stays false and the buttons keep working.
    this.#bLeaving = mgrStage.beginStage(this.stage.id, { bRetry: true, trialingPartDict, wornPartIds });
  }

  /** Leads to the shop that has what is missing. */
  onTouchButtonHint(event: TouchLike): void {
    if (!event.isClick() || this.#bLeaving) return;
    const context = { focusShopId: hintedShopItem(this.stage) };
    mgrDirector.warpDialogWithSmallEffect(unchecked(this.stage.hintView), context);
  }

  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick()) this.#share.share();
  }

  #showNativeAd(): void {
    // Without a chance for the ad no panel is made, and the close button finds #nativeAd null.
    if (!mgrAd.isAdEventHasChanceTrigger(this.NATIVE_AD_NAME)) return;
    const { nodeNativeAd, nodeNativeAdContent } = this;
    const nodes = {
      nodeNativeAd,
      nodeNativeAdContent,
      nodeNativeAdReadying: this.nodeNativeReadying,
      labelNativeAdTitle: this.labelTitleNative,
      labelNativeAdDesc: this.labelDescNative,
      labelNativeAdTargetTitle: this.labelTargetTitleNative,
      spriteNativeAdIcon: this.spriteIconNative,
    };
    this.#nativeAd = new NativeAdPanel(nodes, this.NATIVE_AD_NAME);
  }

  onTouchButtonGoNative(event: TouchLike): void {
    if (event.isClick()) mgrAdNative.clickNative(this.NATIVE_AD_NAME);
  }

  onTouchButtonCloseNative(event: TouchLike): void {
    if (event.isClick()) this.#nativeAd?.close();
  }

  /** A tap anywhere ends her pose, and takes the way on where there is only one. */
  #onTouchEvent(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#endPose();
    // While sharing or trying again is on offer, a stray tap must not decide for her.
    const bOnlyWay = !this.nodeShare.active && !this.buttonRetry.node.active;
    if (this.getState() === ST_SHARE && bOnlyWay) this.setNextState(ST_FINISH);
  }
}
