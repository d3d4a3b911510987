/*
 * Runs a timer that, while on, looks for a pair of equal items every half second, lets one jump
 * onto the other and hands both to `merging`. The button starts it with a free use or through a
 * video; `update` then spends the remaining time and stops it when none is left. The remaining
 * seconds also go into the merge record, so `update` can take up an unfinished run without using
 * up another free use. Whoever holds `pauses` stops the clock together with the merging.
 */
import { call, delay, fadeIn, jumpTo, sequence } from '#engine/action';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { vMergeDialog } from '../vMergeDialog';
import { FINISHED } from './Board';
import { Pauses } from './Pauses';
import { addTrail } from './trail';

export const AUTO_MERGE_DURATION = 30;
const AD_AUTO_MERGE = 'video_auto_merge';
const BUTTON_EVENT = 100801;
/** Seconds from one merge to the next. A merge doesn't wait for the one before. */
const STEP = 0.5;
const SPEED = 2;
/**
 * Wait and jump take 0.1 + 0.15 = 0.25 seconds, half a STEP, so a pair has normally merged before
 * the next one is picked.
 */
const JUMP = { wait: 0.1, time: 0.15, height: 60 };
const ORDER = 100;
/** The button's picture for hosts that have a video mark of their own. */
const BUTTON_WITH_MARK = '2d/ui/merge/btn_auto_merge_1';

/** Merges equal items by itself for a while. */
export class AutoMerge {
  /**
   * Seconds left; above 0 means on. `update` copies it to `owedAutoMerge` in the record.
   */
  autoMergeRemainTime = 0;
  readonly pauses = new Pauses();
  readonly #video: VideoOffer;
  #untilStep = 0;

  constructor(readonly view: vMergeDialog) {
    this.#video = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_AUTO_MERGE;
      video.onPaid = () => {
        this.tryStartAutoMerge();
        return this.isOn;
      };
    });
  }

  get isOn(): boolean {
    return this.autoMergeRemainTime > 0;
  }

  static hasFreeUse(): boolean {
    return mgrPlayer.getItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT) > 0;
  }

  // ---- the buttons ----

  onTouchButton(): void {
    mgrStatics.statisCommonEvent(BUTTON_EVENT);
    if (this.view.board.isFinished) mgrTip.showMsgTip(FINISHED);
    else if (AutoMerge.hasFreeUse()) this.tryStartAutoMerge();
    else this.#video.ask();
  }

  refreshAutoMergeBtn(): void {
    const { view } = this;
    const bFree = AutoMerge.hasFreeUse();
    view.nodeAdFlagAutoMerge.active = view.nodeAdFlagAutoMergeCrazy.active = !bFree;
    if (!bFree) this.dressMark(false);
    const bShown = bFree || mgrAd.isAdEventHasChanceTrigger(AD_AUTO_MERGE);
    view.buttonAutoMerge.node.active = view.buttonAutoMergeCrazy.node.active = bShown;
    this.#video.report();
  }

  dressMark(bCrazy: boolean): void {
    const { view } = this;
    const mark = bCrazy ? view.nodeAdFlagAutoMergeCrazy : view.nodeAdFlagAutoMerge;
    mgrChannel.changeAdIcon(mark);
    if (!mgrChannel.isAdCloseBtn()) return;
    const button = bCrazy ? view.spriteBtnAutoMergeCrazy : view.spriteBtnAutoMerge;
    button.loadSpriteFrame(BUTTON_WITH_MARK);
    if (bCrazy) mark.setPosition(-25, -25);
    else mark.setPosition(-26, -24);
    mark.scale = 0.7;
  }

  // ---- on and off ----

  tryStartAutoMerge(seconds = AUTO_MERGE_DURATION): void {
    if (this.isOn || this.view.context.bFadingout) return;
    mgrPlayer.addItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, -1, '自动合成');
    this.refreshAutoMergeBtn();
    this.#start(seconds);
  }

  #start(seconds: number): void {
    this.view.hand.putBack();
    this.autoMergeRemainTime = seconds;
    mgrMerge.setOwedAutoMerge(seconds);
    // With nothing left to wait, the first merge comes with the next update that isn't paused.
    this.#untilStep = 0;
    // The buttons give way to the remaining time. A fade-in from a recent stop may still be
    // running on them, so it is ended first.
    for (const holder of this.#holders) {
      holder.stopAllActions();
      holder.scale = 0;
    }
    this.view.nodeAutoMergeRemainTime.active = true;
  }

  /** Starts again, with the remaining time and more. */
  prolong(seconds: number): void {
    // Read before the stop, which sets it to 0. The stop itself is needed because a start is
    // ignored while auto merge is on. With 12 seconds left, `prolong(15)` starts a run of 27.
    const left = this.autoMergeRemainTime;
    this.tryStopAutoMerge();
    this.tryStartAutoMerge(left + seconds);
  }

  tryStopAutoMerge(): void {
    // The visible remaining time tells whether there is a run to end. `isOn` can't: when `update`
    // calls this, the time has already run down to 0 or less, and the buttons would never come
    // back.
    if (!this.view.nodeAutoMergeRemainTime.active) return;
    this.view.nodeAutoMergeRemainTime.active = false;
    this.autoMergeRemainTime = 0;
    mgrMerge.setOwedAutoMerge(0);
    for (const holder of this.#holders) {
      holder.scale = 1;
      holder.opacity = 0;
      holder.runAction(fadeIn(0.3));
    }
  }

  update(dt: number): void {
    const owed = mgrMerge.record.owedAutoMerge;
    // Time is owed though nothing runs, so an earlier run was cut off. It goes on through
    // `#start`, which takes no free use.
    if (!this.isOn && owed > 0 && !this.view.context.bFadingout) this.#start(owed);
    if (!this.isOn || this.pauses.isPaused) return;
    this.#untilStep -= dt;
    if (this.#untilStep <= 0) {
      // Adding STEP instead of setting it keeps the pace even: from 0, a frame of 0.02 seconds
      // merges and leaves 0.48 to wait, not 0.5. A long frame still starts only one merge.
      this.#untilStep += STEP;
      this.doAutoMerge();
    }
    this.autoMergeRemainTime -= dt;
    // no save here: each merge saves the record
    mgrMerge.record.owedAutoMerge = this.autoMergeRemainTime;
    if (this.autoMergeRemainTime <= 0) this.tryStopAutoMerge();
  }

  get #holders() {
    return [this.view.nodeAutoMerge, this.view.nodeAutoMergeCrazy];
  }

  // ---- merging ----

  doAutoMerge(): void {
    const { board, cells, items, merging } = this.view;
    const pair = board.findPair();
    if (!pair) return;
    const [source, target] = pair.map((cell) => items.__getItemByIndex(cell)!);
    if (!source || !target) return;
    // Busy from here on, so that neither the next step nor the player can take these cells while
    // the item is in the air.
    const enable = board.disable(...pair);
    const endMerge = board.beginMerge();
    const endTrail = addTrail(source);
    for (const cell of pair) cells.highlight(cell, true);
    source.zIndex = ORDER;
    const merge = (): void => {
      for (const cell of pair) cells.highlight(cell, false);
      // Merges while both cells are still busy; only then are they released, and `isMerging` stays
      // true until the very end.
      merging.__mergeItem(source, target, SPEED);
      enable();
      endMerge();
    };
    source.runAction(
      sequence(
        delay(JUMP.wait),
        jumpTo(JUMP.time, items.placeOf(target.index), JUMP.height),
        call(endTrail),
        call(merge),
      ),
    );
  }
}
