import { call, delay, sequence } from '#engine/action';
import { assets } from '#engine/assets/assets';
import { guard } from '#engine/report';
import { Const } from '#game/Const';
import type { PreloadEntry } from '#game/manager/core/director/preloads';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const TICK = 0.06;
const TIP_SLOW_NETWORK = '网络不稳定';
/** Seconds after which the screen opens without the sounds, clothes and single pictures that are still missing. */
const LONGEST_WAIT = 8;
/** Seconds without a network after which a screen is given up. */
const LONGEST_TROUBLE = 15;
/**
 * A screen that is asked for within `SOON` seconds after another one was given up comes from the game, not from a tap. It
 * is given up sooner.
 */
const SOON = 1;
const SHORT_TROUBLE = 3;

/** Without these there is no screen. */
const isNeeded = ({ assetType }: PreloadEntry): boolean => assetType === 'prefab' || assetType === 'views';

type Callback = 'fOnFadeInCompleted' | 'fOnResLoadCompleted' | 'fOnFadeOutCompleted';

/** What the director tells the cover about a warp. */
export interface CoverContext extends Context {
  /** The screen that the player goes to. */
  viewName?: string;
  fOnFadeInCompleted?: () => void;
  fOnResLoadCompleted?: () => void;
  fOnFadeOutCompleted?: () => void;
  /** Set by the director's `playFadeIn`: the cover stays until it is told to go. */
  bWaitFadeOut?: boolean;
  /** The screen that could not be loaded. */
  failed?: string;
}

/** Blocks the screen and loads what the next one needs, entry by entry. The director decides what is covered, and when. */
export abstract class WarpCover extends withPrefab(ViewBase, [
  'node/vWarpSceneNode',
  'node/vWarpSmallDialogNode',
]) {
  declare context: CoverContext;
  static override waits = ['playEffectIn', 'playEffectOut'];

  /** A load takes at least so many seconds. */
  abstract readonly MIN_WAIT_GAP: number;
  /** Touches stay blocked for so many seconds after the cover has gone. */
  abstract readonly BLOCK_AFTER: number;

  bEffectingIn = false;
  bEffectingOut = false;
  bLoadedAllResCompleted = false;
  preloadResArr: PreloadEntry[] = [];
  resLoadingIndex = 0;
  loadResStartTime = 0;
  timer: Timer | null = null;

  #loadTip = '';
  /** When the network last worked. */
  #fineTime = 0;
  #gaveUpTime = 0;

  /** The cover comes up, perhaps again for another screen. */
  protected onCovered(): void {}
  protected onUncovered(): void {}
  protected showLoading(_bLoading: boolean): void {}
  protected abstract updateProgressByPercent(fraction: number): void;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#loadTip = this.labelLoadTip.string;
  }

  playEffectIn(): void {
    const { context } = this;
    this.bEffectingOut = false;
    this.bEffectingIn = true;
    // the end of an earlier cover would let touches through the new one, and an earlier load would answer for the new one
    this.nodeFront.stopAllActions();
    this.resetLoadData();
    this.nodeContainer.active = true;
    this.nodeFront.active = true;
    this.onCovered();
    const begin = () => {
      this.#tell('fOnFadeInCompleted', context);
      if (this.context === context) this.startLoadRes();
    };
    this.runAction(sequence(delay(0), call(begin)));
  }

  playEffectOut(): void {
    if (this.bEffectingOut) return;
    this.bEffectingOut = true;
    this.bEffectingIn = false;
    this.nodeContainer.active = false;
    this.onUncovered();
    const free = () => {
      this.nodeFront.active = false;
    };
    this.nodeFront.runAction(sequence(delay(this.BLOCK_AFTER), call(free)));
    const { context } = this;
    this.#tell('fOnFadeOutCompleted');
    // the cover lives on: its context must not keep the opened screen in memory
    if (this.context === context) this.context = {};
  }

  startLoadRes(): void {
    this.resetLoadData();
    this.preloadResArr = [...(this.context.preloadResArr ?? [])];
    this.timer ??= new Timer(TICK, -1, () => this.onTimerHandler());
    this.timer.startAndBindToNode(this);
    this.tryStartLoadCurrRes();
  }

  get #loadingEntry(): PreloadEntry | undefined {
    return this.preloadResArr[this.resLoadingIndex];
  }

  tryStartLoadCurrRes(): void {
    const list = this.preloadResArr;
    const entry = this.#loadingEntry;
    if (!entry) {
      this.loadAllResCompleted();
      return;
    }
    this.showLoading(true);
    const index = this.resLoadingIndex;
    mgrDirector.preloadRes(entry.url, entry.assetType, () => {
      // unless another load has begun since, or this entry was skipped
      if (list === this.preloadResArr && index === this.resLoadingIndex) this.onLoadCurrResCompleted();
    });
  }

  /** Goes on without entries that take too long. They keep loading, and show up later. */
  #skipWhatTakesTooLong(elapsed: number): void {
    const now = Tools.time();
    if (!assets.isFailing()) this.#fineTime = now;
    const bSoon = Math.abs(this.loadResStartTime - this.#gaveUpTime) < SOON;
    const bHopeless = now - this.#fineTime > (bSoon ? SHORT_TROUBLE : LONGEST_TROUBLE);
    const takesTooLong = (entry: PreloadEntry) => (isNeeded(entry) ? bHopeless : elapsed > LONGEST_WAIT);
    for (let entry = this.#loadingEntry; entry && takesTooLong(entry); entry = this.#loadingEntry) {
      if (isNeeded(entry)) this.#gaveUpTime = now;
      this.onLoadCurrResCompleted();
    }
  }

  onLoadCurrResCompleted(): void {
    this.resLoadingIndex++;
    this.tryStartLoadCurrRes();
  }

  loadAllResCompleted(): void {
    this.bLoadedAllResCompleted = true;
  }

  resetLoadData(): void {
    this.timer?.stop();
    this.bLoadedAllResCompleted = false;
    this.preloadResArr = [];
    this.resLoadingIndex = 0;
    this.loadResStartTime = Tools.time();
    this.#fineTime = this.loadResStartTime;
    this.labelLoadTip.string = this.#loadTip;
    this.showLoading(false);
    this.updateProgressByPercent(0);
  }

  onTimerHandler(): void {
    const total = this.preloadResArr.length || 1;
    const done = Math.min(this.resLoadingIndex + 1, total);
    const elapsed = Math.abs(Tools.time() - this.loadResStartTime);
    // creeps ahead on its own, so that a slow load shows that something happens
    const fake =
      Math.min(elapsed / Const.WARP_FAKE_PROGRESS_USE_TIME, 1) * Const.WARP_MAX_FAKE_PROGRESS_VALUE;
    this.updateProgressByPercent(Math.max(done / total, fake));
    if (elapsed > Const.WARP_TIP_NET_BAK_TIME) this.labelLoadTip.string = TIP_SLOW_NETWORK;
    this.#skipWhatTakesTooLong(elapsed);
    if (!this.bLoadedAllResCompleted || elapsed <= this.MIN_WAIT_GAP) return;
    this.resetLoadData();
    // the cover stays up until the new screen stands
    this.updateProgressByPercent(1);
    this.#tell('fOnResLoadCompleted');
  }

  /** An error in a callback must not leave the cover standing. */
  #tell(callback: Callback, context = this.context): void {
    guard(`${this.name}.${callback}`, () => context[callback]?.());
  }
}
