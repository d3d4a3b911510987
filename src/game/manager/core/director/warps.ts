import { assets } from '#engine/assets/assets';
import type { AssetKind } from '#engine/assets/types';
import { guard } from '#engine/report';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { laterViews } from '#game/laterViews';
import type { CoverContext, WarpCover } from '#game/view/node/core/WarpCover';
import { Timer } from '#zuframework/utils/Timer';
import type { Context } from '#zuframework/view/Context';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { mgrDirector } from '../mgrDirector';
import { mgrGuide } from '../mgrGuide';
import { mgrPool } from '../mgrPool';
import { mgrTip } from '../mgrTip';
import { getPreloadResByViewName, type PreloadEntry } from './preloads';
import { resetStageCamera } from './stageCamera';

declare global {
  interface Messages {
    MSG_WARP_SCENE_START: void;
  }
}

declare module '#zuframework/view/Context' {
  interface Context {
    /** Loaded before a warp opens the dialog, besides what the dialog always needs. */
    preloadResArr?: PreloadEntry[];
    /** A full warp doesn't close the open dialogs. */
    bDisableCloseDialog?: boolean;
  }
}

export interface WarpRequest {
  viewName: string;
  context?: Context | null;
  /** Runs when the cover hides the screen (full warps) or when the dialog opens (small ones). */
  callback?: (() => void) | null;
}

/** Seconds that a dialog gets to open. Whatever has loaded by then and still isn't open is broken. */
const MAX_OPENING_TIME = 10;
/** How often all dialogs are closed: closing one may open another. */
const MAX_CLOSING_ROUNDS = 20;

/** The full cover hides the whole screen, the small one only shows a sign over it. Both block touches. */
const FULL_COVER = 'vWarpSceneNode';
const SMALL_COVER = 'vWarpSmallDialogNode';
type CoverName = typeof FULL_COVER | typeof SMALL_COVER;

/** There is one cover of each kind. It stays in the canvas for all warps. */
const coverOf = (name: CoverName): WarpCover => {
  const canvas = mgrDirector.getRunningSceneCanvas();
  const there = canvas.getChildByName(name);
  if (there?.isValid) return there as WarpCover;
  const cover = mgrPool.get('view', name) as WarpCover;
  canvas.addChild(cover, Const.GLOBAL_ORDER_WARP_VIEW, name);
  return cover;
};

const closeAll = (): void => {
  let rounds = MAX_CLOSING_ROUNDS;
  do mgrDirector.closeAllDialog();
  while (mgrDirector.hasOpenDialog() && --rounds);
};

/** Whether the dialog still can't open after its resources were awaited: the network has failed. */
const isOutOfReach = (viewName: string): boolean => {
  const prefab = `view/dialog/${viewName}`;
  return laterViews.isAwaited(viewName) || (assets.has(prefab, 'prefab') && !assets.get(prefab, 'prefab'));
};

/**
 * Gives up a dialog that doesn't open, as the cover would never go away. While it is still loading over a slow network it
 * gets more time.
 */
const whenOverdue = (target: DialogBase, isAwaited: () => boolean, giveUp: () => void): void => {
  const check = () => {
    if (!isAwaited()) return;
    if (target.isLoadingFinished() || assets.isFailing()) giveUp();
    else whenOverdue(target, isAwaited, giveUp);
  };
  // the timer ends with the dialog; `onDialogClosed` handles one that closes before
  Timer.callLater(MAX_OPENING_TIME, check, target);
};

/** Shows the cover. Several calls may come before it has loaded, so each brings its own context. */
const coverWith = (cover: WarpCover, context: CoverContext): void =>
  cover.waitResourceLoaded(() => {
    cover.context = context;
    cover.playEffectIn();
  });

/** For the log. The console would keep a context in memory, together with all nodes it refers to. */
const textOf = (context: Context): string =>
  JSON.stringify(context, (key, value) => (key && typeof value === 'object' && value ? '…' : value));

const VIEWS: PreloadEntry = { url: 'views', assetType: 'views' };

/** Leaves out prefabs that don't exist, as they would never load. The view that needs one reports it. */
const preloadsFor = (viewName: string, context?: Context | null): PreloadEntry[] => [
  ...(laterViews.isAwaited(viewName) ? [VIEWS] : []),
  ...[...getPreloadResByViewName(viewName), ...(context?.preloadResArr ?? [])].filter(
    ({ url, assetType }) => assetType !== 'prefab' || assets.has(url, assetType as AssetKind),
  ),
];

/** The ways from screen to screen: a full warp replaces what is open, a small one opens a dialog on top. */
export class Warps {
  warpDialogFullArr: WarpRequest[] = [];
  bDialogFullEffectWarping = false;
  warpDialogSmallArr: WarpRequest[] = [];
  bDialogSmallEffectWarping = false;
  /** Rises when a full warp replaces the screen. Small warps that began on the old screen are dropped. */
  #screenNumber = 0;

  /** The context of the full cover from the start of a warp until its target is open. It also identifies that warp. */
  #covering: CoverContext | null = null;
  /** The dialog that the full cover waits for. */
  #target: DialogBase | null = null;
  /** The dialog that the small cover waits for. */
  #smallTarget: DialogBase | null = null;

  get isUnderWay(): boolean {
    return this.bDialogFullEffectWarping || this.bDialogSmallEffectWarping;
  }

  /** Builds the covers ahead, so that they can come up at once. */
  prepare(): void {
    coverOf(FULL_COVER);
    coverOf(SMALL_COVER);
  }

  // ---- full warps ----

  full(request: WarpRequest): void {
    this.warpDialogFullArr.push(request);
    this._tryExecuteWarpDialogWithFullEffect();
  }

  _tryExecuteWarpDialogWithFullEffect(): void {
    const request = this.warpDialogFullArr.at(-1);
    if (this.bDialogFullEffectWarping || !request) return;
    this.bDialogFullEffectWarping = true;
    this.warpDialogFullArr = [];
    const covering: CoverContext = {
      viewName: request.viewName,
      preloadResArr: preloadsFor(request.viewName, request.context),
      fOnFadeInCompleted: () => this.#clearScreen(request),
      fOnResLoadCompleted: () => this.#arrive(request, covering),
      fOnFadeOutCompleted: () => {},
    };
    this.#covering = covering;
    this.#target = null;
    coverWith(coverOf(FULL_COVER), covering);
  }

  #clearScreen({ context, callback }: WarpRequest): void {
    // a reward that opened now would lie hidden below the new screen
    mgrTip.holdGotItemTips(true);
    mgrTip.closeAllTipDialog();
    if (!context?.bDisableCloseDialog) {
      closeAll();
      this.warpDialogSmallArr = [];
      this.#screenNumber++;
    }
    mgrGuide.cancelGuide();
    resetStageCamera();
    mgrDirector.sendMsg('MSG_WARP_SCENE_START');
    callback?.();
  }

  #arrive({ viewName, context }: WarpRequest, covering: CoverContext): void {
    this.bDialogFullEffectWarping = false;
    if (this.warpDialogFullArr.length) {
      this._tryExecuteWarpDialogWithFullEffect();
      return;
    }
    if (viewName !== mgrDirector.HOME && isOutOfReach(viewName)) {
      this.#fail(viewName, covering);
      return;
    }
    const targetContext = context ?? {};
    targetContext.fWarpDialogOpenCompleted = () => this.#uncover(covering);
    const target = this.#open(viewName, targetContext, true);
    // it may be open by now, or have started a warp to another screen
    if (this.#covering !== covering) return;
    if (!target) {
      this.#fail(viewName, covering);
      return;
    }
    this.#target = target;
    const isAwaited = () => this.#target === target && this.#covering === covering;
    whenOverdue(target, isAwaited, () => this.#giveUp(target, covering));
  }

  /** Called for every dialog that closes: no cover may go on waiting for it. */
  onDialogClosed(customUuid: number): void {
    const target = this.#target;
    if (target?.getNodeCustomUuid() === customUuid) this.#fail(target.name, this.#covering!);
    if (this.#smallTarget?.getNodeCustomUuid() === customUuid) this.#removeSmallCover();
  }

  #giveUp(target: DialogBase, covering: CoverContext): void {
    // the main screen is never closed, as there is no other place to go; on a phone that has slept it may just be late
    if (target.name === mgrDirector.HOME) {
      this.#uncover(covering);
      return;
    }
    this.#target = null;
    target.closeDialog(true);
    this.#fail(target.name, covering);
  }

  #fail(viewName: string, covering: CoverContext): void {
    this.#target = null;
    // the message comes with `#uncover`: below the cover nobody would see it
    covering.failed ??= viewName;
    // an empty screen would be a dead end
    if (viewName !== mgrDirector.HOME && !mgrDirector.hasOpenDialog())
      this.#arrive({ viewName: mgrDirector.HOME }, covering);
    else this.#uncover(covering);
  }

  #uncover(covering: CoverContext): void {
    if (this.#covering !== covering) return;
    this.#covering = null;
    this.#target = null;
    coverOf(FULL_COVER).playEffectOut();
    if (covering.failed) this.#tellFailure(covering.failed);
    mgrTip.holdGotItemTips(false);
  }

  // ---- small warps ----

  small(request: WarpRequest): void {
    this.warpDialogSmallArr.push(request);
    this._tryExecuteWarpDialogWithSmallEffect();
  }

  _tryExecuteWarpDialogWithSmallEffect(): void {
    if (this.bDialogSmallEffectWarping) return;
    const request = this.warpDialogSmallArr.shift();
    if (!request) return;
    this.bDialogSmallEffectWarping = true;
    const { viewName, callback } = request;
    const context = request.context ?? {};
    context.fWarpDialogOpenCompleted = () => {};
    context.fOnDialogFailed = () => this.#giveUpSmall(viewName);
    const screenNumber = this.#screenNumber;
    const open = (bCovered: boolean) =>
      this.#openSmall({ viewName, context, callback }, screenNumber === this.#screenNumber, bCovered);

    if (!laterViews.isAwaited(viewName) && assets.get(`view/dialog/${viewName}`, 'prefab')) {
      console.debug('-------------------mgrDirector warp--context=', textOf(context));
      open(false);
      return;
    }
    // a cover that still waits for an earlier dialog can't come in again
    if (this.#smallTarget) this.#removeSmallCover();
    coverWith(coverOf(SMALL_COVER), {
      preloadResArr: preloadsFor(viewName, context),
      fOnResLoadCompleted: () => open(true),
      fOnFadeOutCompleted: () => {},
    });
  }

  /** `bWanted`: the screen that has asked for the dialog is still there. */
  #openSmall(
    { viewName, context, callback }: WarpRequest & { context: Context },
    bWanted: boolean,
    bCovered: boolean,
  ): void {
    const bOpens = bWanted && !isOutOfReach(viewName);
    const dialog = bOpens ? this.#open(viewName, context, !!context.bImmediately) : null;
    const bFailed = bWanted && !dialog;
    if (bCovered) this.#keepSmallCoverFor(dialog);
    if (bFailed) this.#tellFailure(viewName);
    if (dialog && callback) guard(`small warp to ${viewName}`, callback);
    this.bDialogSmallEffectWarping = false;
    // whoever waits for the dialog to close must go on
    if (bFailed) guard(`the end of ${viewName}`, () => context.fOnDialogClose?.());
    this._tryExecuteWarpDialogWithSmallEffect();
    if (!dialog) this.#leaveNoEmptyScreen();
  }

  /** The dialog may still be loading its last pictures. Until it has, a tap would reach the screen below. */
  #keepSmallCoverFor(dialog: DialogBase | null): void {
    this.#smallTarget = dialog;
    if (!dialog?.isValid || dialog.bClosing) {
      this.#removeSmallCover();
      return;
    }
    const isAwaited = () => this.#smallTarget === dialog;
    dialog.waitLoadingFinished(() => isAwaited() && this.#removeSmallCover());
    whenOverdue(dialog, isAwaited, () => {
      this.#removeSmallCover();
      dialog.closeDialog(true);
      this.#giveUpSmall(dialog.name);
    });
  }

  #giveUpSmall(viewName: string): void {
    this.#tellFailure(viewName);
    this.#leaveNoEmptyScreen();
  }

  #removeSmallCover(): void {
    this.#smallTarget = null;
    coverOf(SMALL_COVER).playEffectOut();
  }

  /** Goes home if nothing is open: the dialog that has failed may have followed a screen that ended, such as a duel. */
  #leaveNoEmptyScreen(): void {
    if (!this.isUnderWay && !mgrDirector.hasOpenDialog()) this.full({ viewName: mgrDirector.HOME });
  }

  // ---- the full cover alone ----

  /** `callback` runs once the screen is covered. Then the cover goes, unless `bWaitFadeOut` keeps it. */
  fade(callback?: (() => void) | null, context: CoverContext = {}): void {
    const run = () => callback && guard('fade', callback);
    if (this.#covering) {
      run();
      return;
    }
    const cover = coverOf(FULL_COVER);
    context.fOnFadeInCompleted = () => {
      run();
      // unless a warp uses the cover by now
      if (!context.bWaitFadeOut && cover.context === context) cover.playEffectOut();
    };
    context.fOnFadeOutCompleted = () => {};
    coverWith(cover, context);
  }

  /** Returns null if the view can't be created or is no dialog. */
  #open(viewName: string, context: Context, bImmediately: boolean): DialogBase | null {
    let dialog: DialogBase | null = null;
    guard(`warp to ${viewName}`, () => {
      dialog = mgrDirector.openDialog(unchecked(viewName), context, bImmediately);
    });
    return dialog;
  }

  #tellFailure(viewName: string): void {
    console.warn(`the warp to ${viewName} has failed, it does not open`);
    mgrTip.showMsgTip('暂时去不了那里，请稍后再试');
  }
}
