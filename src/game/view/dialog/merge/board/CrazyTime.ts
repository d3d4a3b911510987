/*
 * Offers crazy time, runs its waves of free purchases and shows the result. An accepted offer
 * leads to `tryStartCrazyTime`, which changes the layout and queues the waves as actions on a node
 * of their own; the last action stops it all and asks for the result. The waves still owed are
 * saved per board type, and `update` uses them to take up a crazy time that was cut off. `update`
 * also repeats the request for the result while reward tips are still on show.
 */
import { call, delay, repeat, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { vMergeDialog } from '../vMergeDialog';
import { AutoMerge } from './AutoMerge';
import { CrazyLayout } from './CrazyLayout';
import { Pauses } from './Pauses';

const AD_CRZAY_AUTO_MERGE = 'video_crazy_auto_merge';
const AD_CRAZY_MERGE_AGAIN = 'video_crazy_merge_again';
const AUTO_BUY_POP_COUNT = 6;
const AUTO_BUY_POP_COUNT_AGAIN = 4;
const AUTO_MERGE_DURATION_CRAZY_AGAIN = 15;
const MUSIC = 10;
const BUYS = 5;
const BUY_GAP = 0.15;
const WAVE_REST = 3;
const STARS = [3, 2, 2];

/** Crazy time: waves of free items, as a thank-you for many purchases. */
export class CrazyTime {
  /**
   * Waves not yet finished, including the running one; above 0 means crazy time is on.
   */
  autoCrazyRemainCount = 0;
  bWaitPromptCrazyResult = false;
  readonly layout: CrazyLayout;
  readonly pauses = new Pauses((bPaused) => {
    if (bPaused) this.#waves.pauseAllActions();
    else this.#waves.resumeAllActions();
  });
  /**
   * A separate node, so that pausing or stopping all its actions touches nothing but the waves.
   */
  readonly #waves: Node;
  /** The board on which it was earned. */
  #type = 0;
  readonly #withAutoMerge: VideoOffer;
  readonly #again: VideoOffer;

  constructor(readonly view: vMergeDialog) {
    this.layout = new CrazyLayout(view);
    this.#waves = view.addChild(new Node('waves'));
    this.#withAutoMerge = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_CRZAY_AUTO_MERGE;
      video.onPaid = () => {
        this.#startWithAutoMerge();
        return this.isCrazyModing;
      };
    });
    this.#again = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_CRAZY_MERGE_AGAIN;
      video.onPaid = () => {
        this.tryStartCrazyTime(AUTO_BUY_POP_COUNT_AGAIN);
        // Adds 15 seconds to what auto merge has left. Four waves last the same: 4 × (5 × 0.15 +
        // 3) = 15.
        view.autoMerge.prolong(AUTO_MERGE_DURATION_CRAZY_AGAIN);
        return this.isCrazyModing;
      };
      video.onRefused = () => this.#refuse();
    });
  }

  get isCrazyModing(): boolean {
    return this.autoCrazyRemainCount > 0;
  }

  // ---- the offer ----

  /** Enough has been bought on this board to offer crazy time. */
  get isDue(): boolean {
    const { board } = this.view;
    const power = mgrMerge.getMergeTypePower(board.type);
    return !this.isCrazyModing && power >= Const.BUY_MERGE_POWER_MAX_NUM && !board.isFinished;
  }

  offer(): void {
    const { autoMerge, buyPartIcon } = this.view;
    const bFree = AutoMerge.hasFreeUse();
    // A free use makes the video unnecessary. If auto merge already runs, there is nothing to add,
    // and the dialog gets a single button.
    const bAutoMergeValid =
      (bFree || mgrAd.preCheckCanTriggerAdEvent(AD_CRZAY_AUTO_MERGE)) && !autoMerge.isOn;
    if (bAutoMergeValid) this.#withAutoMerge.report();
    this.view.partyRoom.show();
    const start = () => this.tryStartCrazyTime();
    const startBoth = () => (bFree ? this.#startWithAutoMerge() : this.#withAutoMerge.ask());
    const context = {
      icon: buyPartIcon,
      bShowAdFlag: bAutoMergeValid && !bFree,
      btnTexts: bAutoMergeValid ? ['手动合成', '自动合成'] : ['开始合成'],
      callbacks: bAutoMergeValid ? [start, startBoth] : [start],
    };
    mgrDirector.openDialog('vPromptCrazyMergeDialog', context, true);
  }

  #startWithAutoMerge(): void {
    this.tryStartCrazyTime();
    this.view.autoMerge.tryStartAutoMerge();
  }

  // ---- the waves ----

  tryStartCrazyTime(waves = AUTO_BUY_POP_COUNT): void {
    const { board, context, labelCombo, merging, nodeCrazyTime } = this.view;
    if (this.isCrazyModing || context.bFadingout) return;
    mgrSound.play(MUSIC);
    this.autoCrazyRemainCount = waves;
    this.bWaitPromptCrazyResult = false;
    this.layout.enter();
    // Owed waves are saved per type, so later writes must go to this board even if another one is
    // shown by then.
    this.#type = board.type;
    mgrMerge.addMergeTypePower(board.type, -10000);
    mgrMerge.setOwedWaves(board.type, waves);
    nodeCrazyTime.opacity = 255;
    labelCombo.string = `${merging.crazyMergedItemNum}`;
    const end = call(() => this.tryStopCrazyTime());
    // A wave takes 5 × 0.15 + 3 = 3.75 seconds, so the usual six make 30 purchases in 22.5
    // seconds.
    this.#waves.runAction(sequence(repeat(this.#wave(), waves), end));
    // `pauses` has told only what ran before
    if (this.pauses.isPaused) this.#waves.pauseAllActions();
  }

  /** One wave of purchases. Auto merge waits until all of it has landed. */
  #wave() {
    const { autoMerge, purchases } = this.view;
    let goOn = () => {};
    const buys = Array.from({ length: BUYS }, (_, i) => [
      call(() => {
        // The first purchase takes the hold and the last one gets the function that ends it. Each
        // wave sets `goOn` anew, as `repeat` runs the same actions again.
        if (i === 0) goOn = autoMerge.pauses.hold();
        purchases.doBuy(true, i === BUYS - 1 ? goOn : undefined);
      }),
      delay(BUY_GAP),
    ]);
    const count = call(() => {
      // Counted only after the rest, so a wave that was cut off is owed in full: closing during
      // the third of six leaves 4.
      this.autoCrazyRemainCount--;
      mgrMerge.setOwedWaves(this.#type, this.autoCrazyRemainCount);
    });
    return sequence(...buys.flat(), delay(WAVE_REST), count);
  }

  /** `bQuiet`: the player is leaving, so no result is shown. */
  tryStopCrazyTime(bQuiet = false): void {
    // the party's room also stands there after an offer that was not taken
    if (bQuiet) this.view.partyRoom.hide();
    // After the last wave the count is 0 and already saved. If no crazy time runs, `#type` may be
    // stale or still 0, and nothing may be written under it.
    if (this.isCrazyModing) mgrMerge.setOwedWaves(this.#type, 0);
    this.#waves.stopAllActions();
    this.autoCrazyRemainCount = 0;
    this.view.nodeCrazyTime.opacity = 0;
    this.tryQuitCrazyMode(bQuiet);
  }

  tryQuitCrazyMode(bQuiet = false): void {
    // Only a crazy look that is really on leads to a result, so a second stop doesn't ask for it
    // again.
    if (!this.layout.bOn) return;
    this.layout.quit();
    if (!bQuiet) this.tryPromptCrazyResult();
  }

  // ---- the result ----

  update(): void {
    this.#resume();
    this.view.partyRoom.followCamera();
    if (this.bWaitPromptCrazyResult) this.tryPromptCrazyResult();
  }

  /** Goes on with a crazy time that was cut off when the page closed. */
  #resume(): void {
    const { bEnterCompleted, board, context, tabs } = this.view;
    // Never more than a full crazy time: 9 saved waves would give 6.
    const waves = Math.min(mgrMerge.getOwedWaves(board.type), AUTO_BUY_POP_COUNT);
    // Checked at each update, so the waves simply wait until the dialog stands and no change of
    // tabs is under way.
    if (waves <= 0 || this.isCrazyModing || !bEnterCompleted || context.bFadingout || tabs.isLeaving) return;
    mgrTip.showMsgTip('上次的疯狂时刻，接着来~');
    this.tryStartCrazyTime(waves);
  }

  /** Shows the result, but not before all rewards have been seen. */
  tryPromptCrazyResult(): void {
    // While tips are still showing, the flag makes `update` call this again; the first call after
    // the last tip clears it and goes on.
    this.bWaitPromptCrazyResult = !mgrTip.isAllGotItemTipDisplayed();
    if (this.bWaitPromptCrazyResult) return;
    mgrVideoRecorder.stopRecordGameVideo();
    const bAgain = mgrAd.preCheckCanTriggerAdEvent(AD_CRAZY_MERGE_AGAIN);
    if (bAgain) this.#again.report();
    mgrDirector.warpDialogWithSmallEffect('vPromptCrazyMergeResultDialog', {
      starArr: STARS,
      bAd: bAgain,
      btnStr: bAgain ? '再次开始' : '好的',
      fOnClickRefused: () => this.#refuse(),
      // Without a video to offer, both buttons end crazy time for good.
      fOnClickVideo: () => (bAgain ? this.#again.ask() : this.#refuse()),
    });
  }

  #refuse(): void {
    mgrConcert.playBgSound();
    // Reset only here, so that after another round by video the combo label goes on from the old
    // count.
    this.view.merging.crazyMergedItemNum = 0;
  }
}
