/*
 * Shows the first page, loads what the game needs and hands over to the main screen. An app first
 * looks for patches while a browser goes straight on; both then reach startLoading() for the data
 * files and startLoadingGame() for the tasks, which update() drives frame by frame. Completing the
 * tasks doesn't end the page by itself: MSG_SDK_CHANNEL_INFO_RESULT does, leading through the
 * splash, the wait for the clothes and the age notice to splashEnterGame(). Several paths can lead
 * to the last stages, so bStartedGame and bEnteredGame let each happen once.
 */
import { call, delay, fadeIn, fadeOut, removeSelf, repeatForever, sequence } from '#engine/action';
import { assets } from '#engine/assets/assets';
import type { SpriteFrame } from '#engine/assets/types';
import { TouchBlocker } from '#engine/input/TouchBlocker';
import { world } from '#engine/scene/world';
import { inTime } from '#engine/time/clock';
import type { Label } from '#engine/ui/Label';
import { Const } from '#game/Const';
import { laterViews } from '#game/laterViews';
import { findStageCamera } from '#game/manager/core/director/stageCamera';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { UpdateProgress, UpdaterMsg } from '#game/view/updater/UpdaterScript';
import { GLOBAL_ORDER_WARP_VIEW } from '#zuframework/constants';
import type { LoadingTask } from '#zuframework/utils/LoadingTask';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { preloadMainScreen, startUpTasks } from './startUpTasks';

/**
 * update() runs tasks only in the loading state, so moving on to splash also stops it.
 */
export enum StartPageTypeEnum {
  unknown = 0,
  updater = 1,
  loading = 2,
  splash = 3,
}

/**
 * Its time runs from onLoad() until splashEnterGame(), which reports it.
 */
const EVENT_LOADED = 47001;
const EVENT_ENTERED = 100000;
/** The main screen comes up behind the splash, which then fades. */
const SPLASH = { stays: 0.1, fades: 0.3 };
/** Milliseconds: then the game starts without looking for patches. */
const LONGEST_SEARCH = 20_000;
/** Seconds. Clothes that don't come lock nothing. */
const LONGEST_DRESSING = 2;
const MOST_RUNNING_TASKS = 10;
/** A finished task starts the next one at once, unless the frame has lasted this long already. */
const FRAME_BUDGET = 1 / 60;

/** The first screen: runs the start-up, then brings up the main screen. */
export class vLoadingDialog extends withPrefab(DialogBase, 'dialog/vLoadingDialog') {
  pageType = StartPageTypeEnum.unknown;
  loadingTasks: LoadingTask[] = [];
  completedCount = 0;
  runningTaskCount = 0;
  frameBeginTime = 0;
  bStartedGame = false;
  bEnteredGame = false;
  bH5 = false;
  #bTrouble = false;
  /**
   * The age notice opened last. The player may have closed it since, so isValid is asked before it
   * is used.
   */
  #notice: DialogBase | null = null;

  constructor(context?: Context) {
    super(context);
    this.context.bDisableDialogShadow = true;
  }

  override onLoad(): void {
    super.onLoad();
    assets.events.on('trouble', this.showTrouble, this);
    mgrStatics.setEventIdBeginTime(EVENT_LOADED);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.nodeResource!.setContentSize(this.width, this.height);
    this.nodeLoadPerformance.active = true;
    this.refreshAgeTip();
    this.registerListeners({
      MSG_SDK_CHANNEL_INFO_RESULT: this.startGame,
      MSG_SDK_BASE_CHANNEL_INFO_CHANGED: this.refreshAgeTip,
    });
    this.nodeGameInfo.opacity = this.isShowLicenceInfo() ? 255 : 0;
    this.bH5 = Tools.isPlatformH5();
    if (this.bH5) this.startLoading();
    else this.#startUpdate();
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.isResourceLoaded() || this.pageType !== StartPageTypeEnum.loading) return;
    // Tasks that complete during this frame measure their time from here, see
    // onLoadingTaskCompleted().
    this.frameBeginTime = Tools.time();
    this.tryRunTask();
    const fraction = this.completedCount / (this.loadingTasks.length || 1);
    this.progressBar.progress = fraction;
    this.updateProgressByPercent(fraction);
  }

  override onDestroy(): void {
    // The event source belongs to the engine and outlives this page, so the handler set in
    // onLoad() has to go.
    assets.events.offOwner(this);
    super.onDestroy();
  }

  /**
   * Also called when the trouble is over: the flag is then false and the plain status comes back.
   */
  showTrouble(bTrouble: boolean): void {
    this.#bTrouble = bTrouble;
    this.#showStatus('准备中');
  }

  /** While the network fails, the player is told that instead. */
  #showStatus(status: string): void {
    if (this.isResourceLoaded()) this.labelProcess.string = this.#bTrouble ? '网络不稳定' : status;
  }

  isShowLicenceInfo(): boolean {
    return false;
  }

  // ---- patches ----

  /** Looks for patches, which only apps have: browsers never load the code for it. */
  #startUpdate(): void {
    this.startLoadFaceBg();
    // If the updater's code fails to load or comes too late, loading starts without it. Otherwise
    // the updater reports through onUiMsg(), where UPDATER_UI_MSG_ENTER_NEXT_SCENE starts the
    // loading.
    inTime(import('#game/view/updater/UpdaterScript'), LONGEST_SEARCH).then(
      ({ UpdaterScript }) => new UpdaterScript(this, (msg, data) => this.onUiMsg(msg, data)).startUpdate(),
      (error) => {
        console.warn('the game starts without looking for patches:', error);
        this.startLoading();
      },
    );
  }

  onUiMsg(msg: UpdaterMsg, data?: UpdateProgress): void {
    const show = (status: string, fraction: number) => {
      this.#showStatus(status);
      this.progressBar.progress = fraction;
      this.updateProgressByPercent(fraction);
    };
    if (msg === 'UPDATER_UI_MSG_GET_VERSION') show('准备中', 0);
    else if (msg === 'UPDATER_UI_MSG_DOWNLOAD_SUCCESS') show('准备完成', 1);
    else if (msg === 'UPDATER_UI_MSG_ENTER_NEXT_SCENE') this.startLoading();
    else if (msg === 'UPDATER_UI_MSG_PLAY_LOGO_BEGIN') this.nodeResource!.active = false;
    else if (msg === 'UPDATER_UI_MSG_PLAY_LOGO_END') this.nodeResource!.active = true;
    else if (data) {
      // patchIdx counts from 0: with patchIdx 1 of 4 and half its bytes, 1.5 / 4 gives 0.375. A
      // missing or NaN bytePercent counts as 0, a missing or zero patchCount as 1.
      const patches = (data.patchIdx ?? 0) + Tools.clampf(data.bytePercent || 0, 0, 1);
      show('舞台建设中', Tools.clampf(patches / (data.patchCount || 1), 0, 1));
    }
  }

  // ---- pictures and data files ----

  /** The picture and the data files come side by side. */
  startLoading(): void {
    // An app asks for the pictures a second time here; #showLogo() leaves a logo that is already
    // there, so its fade-in isn't repeated.
    this.startLoadFaceBg();
    this.#showStatus('准备中');
    mgrCfg.downloadDataFiles(
      () => {
        // after a restart the later screens are here, and open without waiting for their texts
        if (laterViews.bHere) void mgrCfg.loadLaterTables().then(() => this.startLoadingGame());
        else this.startLoadingGame();
      },
      (done, total) => {
        if (this.progressBar?.isValid) this.progressBar.progress = done / (total || 1);
      },
    );
  }

  startLoadFaceBg(callback = () => {}): void {
    // In a browser that has reached the splash, a late picture is dropped and the callback isn't
    // called either.
    mgrDirector.loadRes('2d/loadingbig/bg_face_new', 'frame', (error, frame) => {
      // it would only be seen for a moment
      if (this.bH5 && this.pageType === StartPageTypeEnum.splash) return;
      // the loader tries again by itself, so an error means that there is no such picture
      if (frame) this.spriteBg.spriteFrame = frame;
      else console.warn('load face bg error', error);
      this.nodeBigBg.opacity = 255;
      callback();
    });
    mgrDirector.loadSpriteFrame('2d/loadingafter/game_logo', (frame) => this.#showLogo(frame));
  }

  #showLogo(frame: SpriteFrame): void {
    if (!this.spriteLogo?.isValid || this.spriteLogo.spriteFrame) return;
    const { node } = this.spriteLogo;
    this.spriteLogo.spriteFrame = frame;
    node.scale = 1;
    node.zIndex = 1000;
    node.opacity = 0;
    node.runAction(fadeIn(0.8));
  }

  // ---- tasks ----

  startLoadingGame(): void {
    this.nodeLoadPerformance.active = true;
    this.pageType = StartPageTypeEnum.loading;
    preloadMainScreen(() => {});
    this.completedCount = 0;
    this.runningTaskCount = 0;
    this.loadingTasks = [...mgrCfg.getLoadingTasks(), ...startUpTasks()];
    // Has to be set before update() runs the first task, or its completion would go uncounted and
    // the running count would never fall.
    for (const task of this.loadingTasks) task.setCompletedCallback(() => this.onLoadingTaskCompleted());
  }

  /**
   * Starts pending tasks in the order of the list. One without bMultithreading waits until nothing
   * runs, and those behind it wait too, so it isn't overtaken. Tasks with the flag start side by
   * side up to the limit, and may also join a task without it that is already running.
   */
  tryRunTask(): void {
    if (this.completedCount >= this.loadingTasks.length) return;
    for (const task of this.loadingTasks) {
      if (!task.isPending()) continue;
      if (!task.bMultithreading && this.runningTaskCount > 0) return;
      if (this.runningTaskCount >= MOST_RUNNING_TASKS) return;
      // Counted before run(), as a task may complete within that call and count itself down again.
      // The completion may then start further tasks from inside; this loop finds them no longer
      // pending and skips them.
      this.runningTaskCount++;
      task.run();
    }
  }

  onLoadingTaskCompleted(): void {
    this.completedCount++;
    this.runningTaskCount--;
    // Once the frame's time is used up, the next task is left to update(), so the page can be
    // drawn in between.
    if (Tools.time() - this.frameBeginTime < FRAME_BUDGET) this.tryRunTask();
  }

  /** The hundreds, the tens, the ones and the percent sign have a label each. */
  updateProgressByPercent(fraction: number): void {
    const percent = 100 * fraction;
    // At 57.9 percent the tens are floor(5.79) = 5 and the ones floor(7.9) = 7, while the hundreds
    // stay hidden. Hiding goes by opacity, and the hundreds label keeps its own text, as none is
    // passed for it.
    const show = (label: Label, from: number, text?: number) => {
      label.node.opacity = percent >= from ? 255 : 0;
      if (text !== undefined) label.string = String(text);
    };
    show(this.labelProgressPercent1, 100);
    // At 100 percent the division would give 10, two digits in one label, hence the 0.
    show(this.labelProgressPercent2, 10, percent >= 100 ? 0 : Math.floor(percent / 10));
    show(this.labelProgressPercent3, 1, Math.floor(percent % 10));
    show(this.labelProgressPercent4, 1);
  }

  // ---- into the game ----

  startGame(): void {
    if (this.bStartedGame) return;
    this.bStartedGame = true;
    this.startSplash();
  }

  startSplash(): void {
    this.pageType = StartPageTypeEnum.splash;
    this.nodeLoadPerformance.active = false;
    // on a slow line it may still be on its way
    const enter = () => preloadMainScreen(() => this.#enterWhenDressed());
    // A browser enters after half a second. An app waits for a tap and shows a hint that fades out
    // and in, in a cycle of 4 seconds.
    if (this.bH5) {
      Timer.callLater(0.5, enter, this);
      return;
    }
    this.nodeMask.active = true;
    this.nodeWordTip.runAction(repeatForever(sequence(delay(1), fadeOut(0.5), fadeIn(0.5), delay(2))));
    Tools.registerTouchHandler(this.nodeMask, (event) => {
      if (event.name !== 'ended') return;
      // Removed at the first tap, so that a second one can't start the entry again.
      Tools.unregisterTouchHandler(this.nodeMask);
      enter();
    });
  }

  /** She stands in her room from its first moment. */
  #enterWhenDressed(): void {
    // The set is full before the first part is asked for, so a part that answers at once can't
    // make it look empty too early. With no parts to wait for, the timer below is what goes on.
    const missing = new Set(mgrCosmetic.getLastAvatar().getUsedPartIds(true));
    for (const part of missing)
      mgrCosmetic.preloadPartResources(part, () => {
        missing.delete(part);
        if (!missing.size) this.#enterWhenRead();
      });
    // Fires even if the clothes came in time; bEnteredGame makes the second entry do nothing.
    Timer.callLater(LONGEST_DRESSING, () => this.#enterWhenRead(), this);
  }

  /** The main screen would open above the age notice, so it waits until the player has closed that. */
  #enterWhenRead(): void {
    if (this.#notice?.isValid) this.#notice.context.fOnDialogCloseCompleted = () => this.splashEnterGame();
    else this.splashEnterGame();
  }

  splashEnterGame(): void {
    if (this.bEnteredGame) return;
    this.bEnteredGame = true;
    this.#findStage();
    const seconds = mgrStatics.getTargetEventIdLastTime(EVENT_LOADED);
    mgrStatics.statisCommonEvent(EVENT_LOADED, seconds ? [seconds] : 0);
    const splash = this.nodeResource!;
    mgrStatics.statisCommonEvent(EVENT_ENTERED);
    mgrDirector.openDialog(mgrDirector.HOME, { bFromSplash: true }, true);
    // The splash moves from this dialog to the canvas before the dialog closes, so it outlives the
    // dialog and can fade above the main screen.
    mgrDirector.getRunningSceneCanvas().addChild(splash, GLOBAL_ORDER_WARP_VIEW);
    this.closeDialog(true);
    mgrTip.holdGotItemTips(false);
    const blocker = splash.addComponent(TouchBlocker);
    splash.stopAllActions();
    splash.runAction(
      sequence(
        delay(SPLASH.stays),
        // what can be seen through it can be tapped
        call(() => blocker.destroy()),
        fadeOut(SPLASH.fades),
        // this prefab brings what all dialogs share
        call(() => {
          void laterViews.load();
          mgrDirector.preloadRes('view/dialog/vDailyQuestDialog', 'prefab', () => {});
        }),
        removeSelf(),
      ),
    );
  }

  #findStage(): void {
    findStageCamera();
    Const.globalStageRoot3D ??= world.find('Stage3DRoot');
    Const.globalStageContent3D ??= world.find('Stage3DRoot/Stage3DRootContent');
  }

  // ---- age rating ----

  refreshAgeTip(): void {
    // Without channel info the button stays hidden; MSG_SDK_BASE_CHANNEL_INFO_CHANGED brings
    // another look.
    this.buttonAgeTip.node.active = !!mgrSdk.getBaseChannelInfo()?.isShowAgeLevelInfo;
  }

  onTouchButtonAgeTip(event: TouchLike): void {
    // The splash is still fading after the game is entered, and a notice opened then would have
    // nothing left to hold back.
    if (event.isClick() && !this.bEnteredGame) this.#notice = mgrDirector.openDialog('vAgeTipDialog');
  }
}
