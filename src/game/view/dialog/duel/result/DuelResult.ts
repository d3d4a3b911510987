/*
 * Plays the end of a duel as a chain of states. Once the dialog is open, the states are registered
 * and the first one is set; from there the base class leads through fade-in, score and light to
 * the rating. Rating, reward, share and finish belong to the subclass, which has to set the next
 * state itself and can use `goOn` and `later` for steps that end after a delay. The remaining
 * methods are the pieces such phases show: gold, badge and stamp. Everything is read from
 * `context.result`, which must be there before the resources have loaded.
 */
import type { AdEventId } from '#content';
import { call, delay, fadeIn, parallel, scaleTo, sequence } from '#engine/action';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAdNative } from '#game/manager/ad/mgrAdNative';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { showGrantedItems } from '#game/manager/core/player/grantItems';
import { mgrPkMirror, type PkMirrorResult } from '#game/manager/duel/mgrPkMirror';
import { vPkMirrorLevelItem } from '#game/view/node/duel/vPkMirrorLevelItem';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface DuelResultContext extends Context {
  result: PkMirrorResult;
  enemyName?: string;
  enemyPartIds?: number[];
  playerPartIds?: number[];
  /** Both girls stand below it, and the winner in the light. */
  bOnStage?: boolean;
}

/**
 * These numbers are names, not an order: `ST_LIGHT` is 8, yet it comes between `ST_ADD_SCORE` (3)
 * and `ST_RATING` (4).
 */
export const ST_INIT = 1;
export const ST_FADE_IN = 2;
export const ST_ADD_SCORE = 3;
export const ST_RATING = 4;
export const ST_REWARD = 5;
export const ST_GIFT = 6;
export const ST_FINISH = 7;
export const ST_LIGHT = 8;
export const ST_SHARE = 9;

/**
 * Stopped here but not started: a subclass that counts the score up plays it.
 */
const SOUND_COUNT = 166;
const SOUNDS = { won: [168, 170], lost: [169, 171] };
const STAMP = { from: 3, scale: 1.3, time: 0.15 };
const RAYS_TURN = 14;
const SHADOW = 178;

/** The end of a duel: a stamp, the badge, rewards, something to share, and back to the lobby. */
export abstract class DuelResult extends withPrefab(FSMDialogBase, [
  'dialog/vPkMirrorActivityResultDialog',
  'dialog/vPkMirrorResultDialog',
]) {
  declare context: DuelResultContext;
  abstract readonly NATIVE_AD_NAME: AdEventId;
  protected abstract readonly intAdEventId: string;
  /**
   * Null until `showBadge` has run.
   */
  levelItem: vPkMirrorLevelItem | null = null;

  /**
   * The base class does not go on from these four by itself. One that sets no next state leaves
   * the dialog standing in its phase.
   */
  abstract onEnterRating(): void;
  abstract onEnterReward(): void;
  abstract onEnterShare(): void;
  abstract onEnterFinish(): void;

  get bWon(): boolean {
    return this.context.result.bSuccess;
  }

  override getShadowOpacity(): number {
    return SHADOW;
  }

  override onResourceLoaded(): void {
    this.fillCanvas();
    this.nodeSuccess.active = this.bWon;
    this.nodeFail.active = !this.bWon;
  }

  override onOpenDialogCompleted(): void {
    mgrTip.addHudJumpGameNode(this.nodeJumpGame);
    this.registerState(ST_INIT, 'onEnterInit');
    this.registerState(ST_FADE_IN, 'onEnterFadeIn');
    // The only state with a leave handler, so that the counting sound ends however the phase is
    // left.
    this.registerState(ST_ADD_SCORE, 'onEnterAddScore', null, 'onLeaveAddScore');
    this.registerState(ST_LIGHT, 'onEnterLight');
    this.registerState(ST_RATING, 'onEnterRating');
    this.registerState(ST_REWARD, 'onEnterReward');
    this.registerState(ST_GIFT, 'onEnterGift');
    this.registerState(ST_SHARE, 'onEnterShare');
    this.registerState(ST_FINISH, 'onEnterFinish', 'onEnterFinish');
    // Comes after the registrations, as the early phases pass straight on to one another.
    this.setNextState(ST_INIT);
    mgrAd.showIntAd(this.intAdEventId);
  }

  override onDestroy(): void {
    super.onDestroy();
    // Covers a dialog that is destroyed in the middle of the count, without leaving the state.
    mgrSound.stop(SOUND_COUNT);
  }

  /** Goes on to the next phase, unless the player has left this one already. */
  protected goOn(from: number, to: number): void {
    // A delayed call may outlive the dialog, hence `isValid`. `goOn(4, 5)` does nothing when the
    // state is already 9, so a late callback can't pull the player back.
    if (this.isValid && this.getState() === from) this.setNextState(to);
  }

  /**
   * The wait is an action of the dialog, so stopping the dialog's actions also drops the step.
   */
  later(seconds: number, step: () => void): void {
    this.runAction(sequence(delay(seconds), call(step)));
  }

  // ---- phases; those that have nothing to show go on at once ----

  onEnterInit(): void {
    this.setNextState(ST_FADE_IN);
  }
  onEnterFadeIn(): void {
    this.nodeJumpGame.runAction(sequence(delay(0.5), fadeIn(0.5)));
    // Does not wait for the node above, which needs a full second: 0.5 of delay and 0.5 of fading.
    this.setNextState(ST_ADD_SCORE);
  }
  onEnterAddScore(): void {
    this.setNextState(ST_LIGHT);
  }
  onLeaveAddScore(): void {
    mgrSound.stop(SOUND_COUNT);
  }
  onEnterLight(): void {
    this.setNextState(ST_RATING);
  }
  onEnterGift(): void {
    this.setNextState(ST_SHARE);
  }

  // ---- what they show ----

  protected showGold(onEnd: () => void): void {
    // `onEnd` is handed on, so a phase can move to the next one when the gold has been seen.
    showGrantedItems(this.context.result.gold, { onEnd });
  }

  protected showBadge(bUseStarStyle2: boolean, wins: number): void {
    // The star count is the current one from `mgrPkMirror`, while `wins` comes from the caller.
    // The item is kept in `levelItem` for later phases to work on.
    this.levelItem = vPkMirrorLevelItem.with({ star: mgrPkMirror.getStarNum(), bUseStarStyle2 });
    this.nodeLevelItem.addChild(this.levelItem);
    const most = Const.PKMIRROR_LEVEL_UP_WIN_COUNT;
    this.progressBarLevel.progress = wins / most;
    this.labelProcessLevel.string = zu.format('%s/%s', wins, most);
  }

  /** The stamp comes down from close to the eye onto the screen. */
  protected stamp(fromOpacity: number): void {
    const { nodeResult: stamp } = this;
    stamp.active = true;
    stamp.scale = STAMP.from;
    stamp.opacity = fromOpacity;
    // Size and opacity change together for 0.15 seconds, from scale 3 to 1.3. The celebration
    // follows in the sequence, so it starts as the stamp lands.
    stamp.runAction(
      sequence(
        parallel(scaleTo(STAMP.time, STAMP.scale), fadeIn(STAMP.time)),
        call(() => this.#celebrate()),
      ),
    );
    // Starts at once, without waiting for the stamp.
    if (this.bWon) mgrEffect.rotateForever(this.nodeRays, RAYS_TURN);
  }

  #celebrate(): void {
    // Stops only now, so the recording still holds the stamp coming down.
    mgrVideoRecorder.stopRecordGameVideo();
    const { x, y, parent } = this.nodeResult;
    // Placed in the stamp's own parent at the same spot, which makes the two siblings; the
    // `zIndex` below depends on that.
    const burst = mgrTip.playParticleIn(parent!, 'result_bao2', { x, y, scale: 1.2 });
    // behind the stamp, which has to stay readable
    if (burst) burst.zIndex = -1;
    // Both sounds of the pair start together.
    for (const sound of this.bWon ? SOUNDS.won : SOUNDS.lost) mgrSound.play(sound);
  }

  // ---- the host's ad, which stays empty ----

  onTouchButtonGoNative(event: TouchLike): void {
    if (event.isClick()) mgrAdNative.clickNative(this.NATIVE_AD_NAME);
  }
  onTouchButtonCloseNative(event: TouchLike): void {
    if (event.isClick()) this.nodeNativeAd.active = false;
  }
}
