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
/** Seconds after which the screen comes without what it can do without: sounds, clothes, single pictures. */
const LONGEST_WAIT = 8;
/** Seconds without a network after which the screen is given up. */
const LONGEST_TROUBLE = 15;
/** Nobody has asked for a screen that follows so soon on one that was given up: it holds the player up no longer than this. */
const SOON = 1;
const SHORT_TROUBLE = 3;

type Callback = 'fOnFadeInCompleted' | 'fOnResLoadCompleted' | 'fOnFadeOutCompleted';

/** What the director says of a warp. */
export interface CoverContext extends Context {
  /** Where she goes. */
  viewName?: string;
  fOnFadeInCompleted?: () => void;
  fOnResLoadCompleted?: () => void;
  fOnFadeOutCompleted?: () => void;
  /** `playFadeIn` alone: the cover stays until it is told to go. */
  bWaitFadeOut?: boolean;
  /** The target that has not come. */
  failed?: string;
}

/** Blocks the screen and loads what the next one needs, entry by entry. What to cover and when, the director says. */
export abstract class WarpCover extends withPrefab(ViewBase, [
  'node/vWarpSceneNode',
  'node/vWarpSmallDialogNode',
]) {
  declare context: CoverContext;
  static override waits = ['playEffectIn', 'playEffectOut'];

  /** Seconds that a load takes at least. */
  abstract readonly MIN_WAIT_GAP: number;
  /** Seconds that touches stay blocked after the cover has gone. */
  abstract readonly BLOCK_AFTER: number;

  bEffectingIn = false;
  bEffectingOut = false;
  bLoadedAllResCompleted = false;
  preloadResArr: PreloadEntry[] = [];
  resLoadingIndex = 0;
  loadResStartTime = 0;
  timer: Timer | null = null;

  #loadTip = '';
  /** When the network last did its work. */
  #fineTime = 0;
  #gaveUpTime = 0;

  /** The cover has come up, or comes up again for another target. */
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
    // an earlier way out would free touches below the new cover, an earlier load would answer for the new one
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
    // the cover stays, what it has led to need not
    if (this.context === context) this.context = {};
  }

  startLoadRes(): void {
    this.resetLoadData();
    this.preloadResArr = [...(this.context.preloadResArr ?? [])];
    this.timer ??= new Timer(TICK, -1, () => this.onTimerHandler());
    this.timer.startAndBindToNode(this);
    this.tryStartLoadCurrRes();
  }

  tryStartLoadCurrRes(): void {
    const list = this.preloadResArr;
    const entry = list[this.resLoadingIndex];
    if (!entry) {
      this.loadAllResCompleted();
      return;
    }
    this.showLoading(true);
    const index = this.resLoadingIndex;
    mgrDirector.preloadRes(entry.url, entry.assetType, () => {
      // another load has begun since, or nobody waits for this one any more
      if (list === this.preloadResArr && index === this.resLoadingIndex) this.onLoadCurrResCompleted();
    });
  }

  /** The rest is on its way, too, and follows. */
  #skipWhatTakesTooLong(elapsed: number): void {
    const now = Tools.time();
    if (!assets.isFailing()) this.#fineTime = now;
    const bSoon = Math.abs(this.loadResStartTime - this.#gaveUpTime) < SOON;
    const bHopeless = now - this.#fineTime > (bSoon ? SHORT_TROUBLE : LONGEST_TROUBLE);
    for (;;) {
      const entry = this.preloadResArr[this.resLoadingIndex];
      const bNeeded = entry?.assetType === 'prefab' || entry?.assetType === 'views';
      if (!entry || !(bNeeded ? bHopeless : elapsed > LONGEST_WAIT)) return;
      if (bNeeded) this.#gaveUpTime = now;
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
    // a slow load shows that something happens
    const fake =
      Math.min(elapsed / Const.WARP_FAKE_PROGRESS_USE_TIME, 1) * Const.WARP_MAX_FAKE_PROGRESS_VALUE;
    this.updateProgressByPercent(Math.max(done / total, fake));
    if (elapsed > Const.WARP_TIP_NET_BAK_TIME) this.labelLoadTip.string = TIP_SLOW_NETWORK;
    this.#skipWhatTakesTooLong(elapsed);
    if (!this.bLoadedAllResCompleted || elapsed <= this.MIN_WAIT_GAP) return;
    this.resetLoadData();
    // it stays up until the target stands
    this.updateProgressByPercent(1);
    this.#tell('fOnResLoadCompleted');
  }

  /** A fault of whoever is told must not leave the cover standing. */
  #tell(callback: Callback, context = this.context): void {
    guard(`${this.name}.${callback}`, () => context[callback]?.());
  }
}
