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
    /** What a warp fetches before it shows the screen. */
    preloadResArr?: PreloadEntry[];
    /** A full warp leaves open what is. */
    bDisableCloseDialog?: boolean;
  }
}

export interface WarpRequest {
  viewName: string;
  context?: Context | null;
  /** Of a full warp: the screen is covered; of a small one: the dialog opens. */
  callback?: (() => void) | null;
}

const HOME = 'vHudDialog';
/** A target that has all it needs and still has not opened is broken. */
const LONGEST_OPENING = 10;
/** Dialogs that open one another while they close. */
const MOST_FOLLOWERS = 20;

const SIGN = 'vWarpSmallDialogNode';
type CoverName = 'vWarpSceneNode' | typeof SIGN;

/** One of each stays under the canvas and serves every warp. */
const coverOf = (name: CoverName): WarpCover => {
  const canvas = mgrDirector.getRunningSceneCanvas();
  const there = canvas.getChildByName(name);
  if (there?.isValid) return there as WarpCover;
  const cover = mgrPool.get('view', name) as WarpCover;
  canvas.addChild(cover, Const.GLOBAL_ORDER_WARP_VIEW, name);
  return cover;
};

/** Also what opens because another one closes. */
const closeAll = (): void => {
  let left = MOST_FOLLOWERS;
  do mgrDirector.closeAllDialog();
  while (mgrDirector.hasOpenDialog() && --left);
};

/** The network has failed while it was fetched. */
const isOutOfReach = (viewName: string): boolean => {
  const prefab = `view/dialog/${viewName}`;
  return laterViews.isAwaited(viewName) || (assets.has(prefab, 'prefab') && !assets.get(prefab, 'prefab'));
};

/** One that waits for a slow network may take its time, one that has failed would keep the cover up for good. */
const whenOverdue = (target: DialogBase, isAwaited: () => boolean, giveUp: () => void): void => {
  const look = () => {
    if (!isAwaited()) return;
    if (target.isLoadingFinished() || assets.isFailing()) giveUp();
    else whenOverdue(target, isAwaited, giveUp);
  };
  // `onDialogClosed` tells of one that ends sooner
  Timer.callLater(LONGEST_OPENING, look, target);
};

/** With the context of its own call, also when several come before the cover's first frame. */
const coverWith = (cover: WarpCover, context: CoverContext): void =>
  cover.waitResourceLoaded(() => {
    cover.context = context;
    cover.playEffectIn();
  });

/** The console keeps every object that it is given, with the whole screen behind it. */
const textOf = (context: Context): string =>
  JSON.stringify(context, (key, value) => (key && typeof value === 'object' && value ? '…' : value));

const VIEWS: PreloadEntry = { url: 'views', assetType: 'views' };

/** Only what exists can be fetched ahead; whoever shows the rest tells what is missing. */
const preloadsFor = (viewName: string, context?: Context | null): PreloadEntry[] => [
  ...(laterViews.isAwaited(viewName) ? [VIEWS] : []),
  ...[...getPreloadResByViewName(viewName), ...(context?.preloadResArr ?? [])].filter(
    ({ url, assetType }) => assetType !== 'prefab' || assets.has(url, assetType as AssetKind),
  ),
];

/** The ways from screen to screen: a full warp replaces what is open, a small one stacks a dialog on it. */
export class Warps {
  warpDialogFullArr: WarpRequest[] = [];
  bDialogFullEffectWarping = false;
  warpDialogSmallArr: WarpRequest[] = [];
  bDialogSmallEffectWarping = false;
  /** Counts the screens that were replaced: what an old one still waits for is not wanted on the new one. */
  #replaced = 0;

  /** The full cover's context, from the start of a warp until its target stands. */
  #covering: CoverContext | null = null;
  #target: DialogBase | null = null;
  /** What the small cover's sign stays for. */
  #coming: DialogBase | null = null;

  get isUnderWay(): boolean {
    return this.bDialogFullEffectWarping || this.bDialogSmallEffectWarping;
  }

  /** A cover has to come up at once, so it must not wait for pictures when it is wanted. */
  prepare(): void {
    coverOf('vWarpSceneNode');
    coverOf(SIGN);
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
    coverWith(coverOf('vWarpSceneNode'), covering);
  }

  #clearScreen({ context, callback }: WarpRequest): void {
    // what they show now would stay hidden below the new screen
    mgrTip.holdGotItemTips(true);
    mgrTip.closeAllTipDialog();
    if (!context?.bDisableCloseDialog) {
      closeAll();
      this.warpDialogSmallArr = [];
      this.#replaced++;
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
    if (viewName !== HOME && isOutOfReach(viewName)) {
      this.#fail(viewName, covering);
      return;
    }
    const own = context ?? {};
    own.fWarpDialogOpenCompleted = () => this.#uncover(covering);
    const target = this.#open(viewName, own, true);
    // it may stand already, or have led on to another screen
    if (this.#covering !== covering) return;
    if (!target) {
      this.#fail(viewName, covering);
      return;
    }
    this.#target = target;
    const isAwaited = () => this.#target === target && this.#covering === covering;
    whenOverdue(target, isAwaited, () => this.#giveUp(target, covering));
  }

  /** The director hears of every dialog that ends. */
  onDialogClosed(customUuid: number): void {
    const target = this.#target;
    if (target?.getNodeCustomUuid() === customUuid) this.#fail(target.name, this.#covering!);
    if (this.#coming?.getNodeCustomUuid() === customUuid) this.#takeSignAway();
  }

  #giveUp(target: DialogBase, covering: CoverContext): void {
    // a phone that slept wakes up here, too: without home there would be no way on, and what it lacks follows
    if (target.name === HOME) {
      this.#uncover(covering);
      return;
    }
    this.#target = null;
    target.closeDialog(true);
    this.#fail(target.name, covering);
  }

  #fail(viewName: string, covering: CoverContext): void {
    this.#target = null;
    // told below the cover, nobody would read it
    covering.failed ??= viewName;
    // with all screens closed there would be no way on
    if (viewName !== HOME && !mgrDirector.hasOpenDialog()) this.#arrive({ viewName: HOME }, covering);
    else this.#uncover(covering);
  }

  #uncover(covering: CoverContext): void {
    if (this.#covering !== covering) return;
    this.#covering = null;
    this.#target = null;
    coverOf('vWarpSceneNode').playEffectOut();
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
    const replaced = this.#replaced;

    const open = (bCovered = false) => {
      const bWanted = replaced === this.#replaced;
      const bOpens = bWanted && !isOutOfReach(viewName);
      const dialog = bOpens ? this.#open(viewName, context, !!context.bImmediately) : null;
      if (bCovered) this.#keepSignFor(dialog);
      if (bWanted && !dialog) this.#tellFailure(viewName);
      else if (dialog && callback) guard(`small warp to ${viewName}`, callback);
      this.bDialogSmallEffectWarping = false;
      // whoever waits for its end goes on
      if (bWanted && !dialog) guard(`the end of ${viewName}`, () => context.fOnDialogClose?.());
      this._tryExecuteWarpDialogWithSmallEffect();
      if (!dialog) this.#leaveNoEmptyScreen();
    };

    if (!laterViews.isAwaited(viewName) && assets.get(`view/dialog/${viewName}`, 'prefab')) {
      console.log('-------------------mgrDirector warp--context=', textOf(context));
      open();
      return;
    }
    // it can't come in anew while it stays for another one
    if (this.#coming) this.#takeSignAway();
    coverWith(coverOf(SIGN), {
      preloadResArr: preloadsFor(viewName, context),
      fOnResLoadCompleted: () => open(true),
      fOnFadeOutCompleted: () => {},
    });
  }

  /** Its last pictures may still be on their way: until it stands, a tap would reach what lies below. */
  #keepSignFor(dialog: DialogBase | null): void {
    this.#coming = dialog;
    if (!dialog?.isValid || dialog.bClosing) {
      this.#takeSignAway();
      return;
    }
    const isAwaited = () => this.#coming === dialog;
    dialog.waitLoadingFinished(() => isAwaited() && this.#takeSignAway());
    whenOverdue(dialog, isAwaited, () => {
      this.#takeSignAway();
      dialog.closeDialog(true);
      this.#tellFailure(dialog.name);
      this.#leaveNoEmptyScreen();
    });
  }

  #takeSignAway(): void {
    this.#coming = null;
    coverOf(SIGN).playEffectOut();
  }

  /** What has not come may have ended the last screen, as a duel ends with its result. */
  #leaveNoEmptyScreen(): void {
    if (!this.isUnderWay && !mgrDirector.hasOpenDialog()) this.full({ viewName: HOME });
  }

  // ---- the full cover alone ----

  /** `callback` runs once the screen is covered; then the cover goes, unless it is told to wait. */
  fade(callback?: (() => void) | null, context: CoverContext = {}): void {
    if (this.#covering) {
      callback?.();
      return;
    }
    const cover = coverOf('vWarpSceneNode');
    context.fOnFadeInCompleted = () => {
      if (callback) guard('fade', callback);
      // a warp may have taken the cover over
      if (!context.bWaitFadeOut && cover.context === context) cover.playEffectOut();
    };
    context.fOnFadeOutCompleted = () => {};
    coverWith(cover, context);
  }

  /** null when the view can't be made or is no dialog. */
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
