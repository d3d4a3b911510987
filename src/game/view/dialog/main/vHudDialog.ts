import { call, delay, fadeIn, sequence } from '#engine/action';
import { whenQuiet } from '#engine/assets/quiet';
import { motion } from '#engine/input/motion';
import { prepareModels } from '#engine/stage3d';
import { Sprite } from '#engine/ui/Sprite';
import { Widget } from '#engine/ui/Widget';
import { ChannelName, Const } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import type { DialogName } from '#game/registry';
import type { vCommonTitleBar } from '#game/view/node/main/vCommonTitleBar';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { areDotsLate, type BoundDoor, bindDoors, refreshDoors } from './hud/bindDoors';
import { tryPopDailyReward } from './hud/dailyRewards';
import { tryGuide } from './hud/guidePoints';
import { Heroine } from './hud/Heroine';
import { layoutGroups, showGroups } from './hud/layout';
import { MergeMove } from './hud/MergeMove';
import { PresentBox } from './hud/PresentBox';
import { Room, showRoom, whenRoomIsThere } from './hud/Room';
import { openRecommendAt } from './hud/recommend';
import type { SideDrawer } from './hud/SideDrawer';
import { slideIn } from './hud/slideIn';
import { tiltCamera } from './hud/tilt';

declare global {
  interface Messages {
    MSG_OPEN_STAGE_PRVIEW_DIALOG: { stageId?: number } | undefined;
  }
}

/**
 * Seconds between the steps of the arrival. After the splash the first two steps follow at once. She can tap as soon as the
 * first doors stand.
 */
const TIME = {
  init: 0.5,
  enter: 0.5,
  ready: 1.2,
  iconsPlaced: 1,
  touchable: 1,
  rewards: 2,
  motion: 0.5,
  resized: 0.1,
};
/** After the splash, which is gone sooner than a cover. */
const SPLASH_TIME = { ready: 1, touchable: 0 };
const LONGEST_WAIT = 7;
const DOT_TIME = 1;
const GREETINGS = [708, 709];
const EVENT = { loaded: 47001, stands: 47002 };
const PRELOADED = ['node/vMsgTip', 'dialog/vGotItemDialog', 'dialog/vGotCoinDialog', 'dialog/vPromptDialog'];

interface HudContext extends Context {
  /** The game has just started. */
  bFromSplash?: boolean;
  /** Opens as soon as the main screen stands. */
  gotoNextDialogName?: DialogName;
  gotoNextDialogContext?: Context;
  fOnResourceLoadedCallback?: () => void;
}

/** The main screen: the heroine in her room, what the merge boards earn, and a door to everything else. */
export class vHudDialog extends withPrefab(DialogBase, 'dialog/vHudDialog', {
  CC_nodeAvatarPicture: Sprite,
  CC_nodeLayoutContent: Widget,
}) {
  declare context: HudContext;

  /** The interface has come in. Before that, messages don't lay out the doors. */
  bCompleteActionIn = false;
  heroine: Heroine = null!;
  mergeMove: MergeMove = null!;
  titleBar: vCommonTitleBar = null!;
  doors: readonly BoundDoor[] = [];
  presentBox: PresentBox = null!;
  /** Only where the channel allows it. */
  sideDrawer: SideDrawer | null = null;

  #room: Room | null = null;
  #bLayoutWaiting = false;
  /** Rewards have come, and are offered once the player is back on the main screen. */
  #bRewardsWaiting = false;
  /** Until then they wait for the welcome: a pop-up would open below them. */
  #bWelcomed = false;

  constructor(context?: HudContext) {
    super(context);
    this.context.bDisableInt = !!this.context.bFromSplash;
    this.context.bDisableDialogShadow = true;
  }

  get structAvatar() {
    return this.heroine.structAvatar;
  }
  get viewAvatar() {
    return this.heroine.viewAvatar;
  }

  // ---- it is built ----

  override onLoad(): void {
    super.onLoad();
    showRoom(true);
  }

  override onResourceLoaded(): void {
    this.#endClocks();
    this.#fit();
    this.context.fOnResourceLoadedCallback?.();
    mgrVideoRecorder.stopRecordGameVideo();
    this.nodeHudUI.opacity = 0;
    this.presentBox = new PresentBox(this);
    this.doors = bindDoors(this);
    this.titleBar = mgrDirector.createView('vCommonTitleBarRmbGold', { bSetGoldNodePos: true })!;
    this.nodeTitleBar.addChild(this.titleBar);
    this.mergeMove = new MergeMove(this);
    this.#room = new Room(this.nodeLightSpine);
    this.heroine = new Heroine(this, () => this.registerAsyncValue('bAvatarDrawn', true));
    // behind the splash the room comes first, and the heroine fades in
    this.nodeAvatarBase.opacity = this.context.bFromSplash ? 0 : 255;
  }

  /** It stays, as there is no other place to go. */
  override onResourceMissing(): void {}

  #fit(): void {
    this.fillCanvas();
    this.nodeResource?.setContentSize(this.width, this.height);
    this.nodeLayoutContent.bottom = -mgrDirector.getBottomSurplusHeight();
  }

  /** Ends the statistics of the time spent in other parts of the game. */
  #endClocks(): void {
    mgrStatics.tryEndStatisHallowmasSysTime();
    mgrStatics.tryEndStatisJigsawTime();
    mgrStatics.tryEndStatisPkMirrorSysTime();
    mgrStatics.tryEndStatisPvpSysTime();
    mgrStatics.tryEndStatisSmallGameSysTime();
    mgrStatics.tryEndStatisSuitDressCategorySysTime();
  }

  /** A cover lifts when the heroine stands in her room, at the latest after `LONGEST_WAIT`. */
  override waitLoadingFinished(callback: () => void): void {
    super.waitLoadingFinished(() => {
      if (this.context.bFromSplash) {
        callback();
        return;
      }
      let bWaiting = true;
      const go = () => {
        if (!bWaiting) return;
        bWaiting = false;
        callback();
      };
      this.monitorAsyncValue('bAvatarDrawn', true, () => whenRoomIsThere(go));
      this.#after(Math.max(0, LONGEST_WAIT - this.getViewDisplayedTime()), go);
    });
  }

  // ---- the arrival, step by step ----

  get #time(): { ready: number; touchable: number } {
    return this.context.bFromSplash ? SPLASH_TIME : TIME;
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    mgrStatics.statisCommonEvent(EVENT.stands, [mgrStatics.getTargetEventIdLastTime(EVENT.loaded)]);
    this.heroine.tryStartRandomAction();
    this.#after(this.context.bFromSplash ? 0 : TIME.init, () => {
      this.onLoadedInit();
      // a reward that has opened along with this screen is seen first
      mgrDirector.whenOnTop(this, () => mgrTip.showJumpDialog());
      whenQuiet(() => this.preloadOtherRes());
      if (!this.context.bFromSplash)
        mgrDirector.whenOnTop(this, () => mgrAd.triggerAdEvent('int_back_to_hud_dialog'));
    });
  }

  onLoadedInit(): void {
    mgrConcert.playBgSound();
    mgrSdk.getShortcutState();
    mgrTip.addScreenTouchEffect(this, () => !this.sideDrawer?.bOpen);
    this.nodeWater4399.active = mgrChannel._is4399Watermark;
    if (mgrChannel.getChannelName() !== ChannelName.vivo) this.#after(TIME.motion, () => motion.start());
    if (this.context.bFromSplash) this.#enter();
    else this.#after(TIME.enter, () => this.#enter());
  }

  preloadOtherRes(): void {
    for (const path of PRELOADED) mgrDirector.preloadRes(`view/${path}`, 'prefab', () => {});
    mgrTip.preloadGotItemTips();
    // otherwise the first live room would stay empty until the library has loaded
    void prepareModels();
  }

  #enter(): void {
    this.nodeHudUI.runAction(fadeIn(0.1));
    this.nodeAvatarBase.runAction(fadeIn(0.1));
    // the doors slide to the places that they get here
    this.layoutButtons();
    this.playUIActionIn();
    this.#listen();
    this.onEnterTransitionFinish();
    if (this.context.bFromSplash && !mgrGuide.isGuiding())
      mgrSound.play(Tools.randomGotOneArrayData(GREETINGS)!);
  }

  playUIActionIn(): void {
    const { ready } = this.#time;
    slideIn(this, TIME.ready - ready);
    const stand = () => {
      this.layoutButtons();
      this.#after(Tools.random(1, 3), () => mgrVideoRecorder.tryStartRecordGameVideo());
      this.#after(TIME.iconsPlaced, () => this.titleBar.setItemNodePos());
      this.bCompleteActionIn = true;
      this.mergeMove.income.show();
    };
    // timed like the slide itself, which falls behind the clock on a slow device
    this.runAction(sequence(delay(ready), call(stand)));
  }

  onEnterTransitionFinish(): void {
    const { gotoNextDialogName, gotoNextDialogContext } = this.context;
    const goOn = () => {
      this.#bWelcomed = true;
      if (gotoNextDialogName)
        mgrDirector.warpDialogWithSmallEffect(gotoNextDialogName, gotoNextDialogContext);
      else this.#welcome();
    };
    // a reward that has opened along with this screen is seen first
    mgrDirector.whenOnTop(this, goOn);
    this.#after(this.#time.touchable, () => {
      this.nodeMask.active = false;
    });
    if (!this.context.bFromSplash) this.#after(TIME.rewards, () => this.offerRewardsSoon());
  }

  /** Opens the rewards for the time away, begins a lesson, and then opens at most one dialog that the router picks. */
  #welcome(): void {
    const askRouter = () => mgrAlertRouter.tryAlertView(1);
    const bRewarded = !!this.context.bFromSplash && tryPopDailyReward(this, askRouter);
    if (bRewarded) this.#bRewardsWaiting = false;
    this._tryGuide();
    if (!bRewarded) askRouter();
  }

  _tryGuide(): void {
    tryGuide(this);
  }

  /** Does nothing if the main screen has closed by then. */
  #after(seconds: number, run: () => void): void {
    Timer.callLater(seconds, run, this);
  }

  // ---- messages ----

  #listen(): void {
    const layout = () => this.bCompleteActionIn && this.layoutSoon();
    this.registerListeners({
      MSG_DAY_CHANGED: () => {
        layout();
        this.offerRewardsSoon();
      },
      MSG_OFFLINE_REWARD_WAITS: this.offerRewardsSoon,
      MSG_ACHIEVEMENT_STATE_CHANGED: layout,
      MSG_ITEM_BUY_SUCCESSED: layout,
      // gold comes every second
      MSG_PURSE_CHANGED: ({ itemId }) => Number(itemId) !== Const.ITEM_ID_GOLD && layout(),
      MSG_SDK_INSTALL_SHORT_CUT_SUC: layout,
      MSG_SIGN_SIGNED: layout,
      MSG_SHORT_CUT_STATE_CHANGED: layout,
      // once everything that is aligned to an edge has moved; while they slide in, too, the low doors belong elsewhere
      MSG_VIEW_RESIZE: () => this.#after(TIME.resized, () => this.layoutSoon()),
      MSG_SDK_RECORD_GAME_VIDEO_RESULT: this.layoutSoon,
      MSG_OPEN_STAGE_PRVIEW_DIALOG: this.onMsgOpenStagePreviewDialog,
      MSG_CLOSE_CONCERT_DIALOG: this.onMsgCloseConcertDialog,
    });
    // no message tells of these: remote parameters, and rewards that become ready by the clock
    let parameterChanges = mgrCop.changeCount;
    const catchUp = () => {
      if (parameterChanges !== mgrCop.changeCount || areDotsLate(this.doors)) layout();
      parameterChanges = mgrCop.changeCount;
    };
    Timer.callLoop(DOT_TIME, catchUp, this);
    this.mergeMove.listen();
  }

  onMsgOpenStagePreviewDialog({ stageId }: { stageId?: number } = {}): void {
    mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId: stageId || 1 });
  }

  onMsgCloseConcertDialog(): void {
    this.heroine.tryStartRandomAction();
    mgrConcert.playBgSound();
    this.layoutSoon();
  }

  // ---- its doors ----

  updateButtonState(): void {
    refreshDoors(this.doors);
    showGroups(this);
  }

  layoutButtons(): void {
    this.#bLayoutWaiting = false;
    this.updateButtonState();
    // while it is hidden, nothing else aligns it
    Widget.updateTree(this);
    layoutGroups(this);
  }

  /** Lays out the doors in the next frame, once for all changes until then. */
  layoutSoon(): void {
    this.#bLayoutWaiting = true;
  }

  override closeLayer(): boolean {
    const { presentBox, sideDrawer } = this;
    if (presentBox?.bOpen) presentBox.close();
    else if (sideDrawer?.bOpen) sideDrawer.onClickSwitch();
    // the way to the town can't be broken off
    else return !!this.nodeSmallGameEff?.active;
    return true;
  }

  /** The host draws its recommendations above the game, so they go as soon as anything lies over the main screen. */
  _showCrossRecommend(): void {
    const bOpen = this.presentBox.bOpen || !!this.sideDrawer?.bOpen;
    const bFree = !bOpen && !this.bClosing && this.nodeHudUI.active && mgrDirector.isAlone(this);
    if (bFree === mgrSdk.bCrossRecommends) return;
    if (bFree) openRecommendAt(this.nodeChannelRecommend);
    else mgrSdk.closeCrossRecommend();
  }

  override update(dt: number): void {
    super.update(dt);
    if (this.#bLayoutWaiting) this.layoutButtons();
    if (this.#bWelcomed && this.#bRewardsWaiting) this.#tryOfferRewards();
    if (this.bCompleteActionIn) this._showCrossRecommend();
    if (this.bCompleteActionIn && !this.mergeMove.bMerging) tiltCamera(dt);
  }

  /** For rewards that have come while she was elsewhere, while the phone slept, or with a new week. */
  offerRewardsSoon(): void {
    this.#bRewardsWaiting = true;
  }

  #tryOfferRewards(): void {
    // the mask also lies there on the way to the town
    if (!this.bCompleteActionIn || this.nodeMask.active) return;
    if (mgrGuide.isGuiding() || !mgrDirector.isAlone(this)) return;
    this.#bRewardsWaiting = false;
    tryPopDailyReward(this);
  }

  override onDestroy(): void {
    super.onDestroy();
    motion.stop();
    mgrSdk.closeCrossRecommend();
    this.#room?.clear();
    // the heroine stands on the 3D stage, not in this dialog
    if (this.nodeAvatarBase?.isValid) this.nodeAvatarBase.destroy();
    // a newer main screen may have taken its place
    if (!DialogBase.getDialogReferenceCount('vHudDialog')) showRoom(false);
  }
}
