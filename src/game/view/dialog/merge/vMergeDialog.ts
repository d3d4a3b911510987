import { call, delay, moveTo, sequence } from '#engine/action';
import { view } from '#engine/scene/view';
import { Const, CPartType } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { mergeRow } from '#game/view/node/merge/vMergeItem';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { AutoMerge } from './board/AutoMerge';
import { Board, CELLS } from './board/Board';
import { BoardCells } from './board/BoardCells';
import { BoardItems } from './board/BoardItems';
import { CrazyTime } from './board/CrazyTime';
import { Gifts } from './board/Gifts';
import { Hand } from './board/Hand';
import { Merging } from './board/Merging';
import { PartyRoom } from './board/PartyRoom';
import { PurchaseOffers } from './board/PurchaseOffers';
import { Purchases } from './board/Purchases';
import { Tabs } from './board/Tabs';
import { Upgrades } from './board/Upgrades';

declare global {
  interface Messages {
    MSG_REFRESH_MERGE_STATE: void;
    MSG_SHOW_OUTPUT_TIP: void;
  }
}

export interface MergeContext extends Context {
  /** The main screen has opened the board, and has made room for it. */
  bFromHud?: boolean;
  /** The kind of clothes to show at once. */
  partType?: CPartType;
  /** The kind of clothes to show once the screen has come in. */
  showType?: CPartType;
  fMoveHudMapToType?: (type: CPartType) => void;
  fOnStartFadeIn?: () => void;
  fOnCompletedFadeIn?: () => void;
  fOnStartFadeOut?: () => void;
  /** Set by the screen itself when it starts to leave. */
  bFadingout?: boolean;
}

const STAGE = '109006';
const SLIDE = { wait: 0.2, time: 0.3, rest: 0.3 };

/** The merge screen: clothes are bought and merged here, on a board for each kind. */
export class vMergeDialog extends withPrefab(DialogBase, 'dialog/vMergeDialog', {
  CC_buttonAutoMergeCrazy: 'onTouchButtonAutoMerge',
}) {
  declare context: MergeContext;
  bEnterCompleted = false;
  /** The icon of the part that can be bought now. */
  buyPartIcon = '';

  readonly board = new Board();
  readonly hand = new Hand(this);
  readonly merging = new Merging(this);
  readonly purchases = new Purchases(this);
  readonly offers = new PurchaseOffers(this);
  readonly upgrades = new Upgrades(this);
  readonly gifts = new Gifts(this);
  readonly autoMerge = new AutoMerge(this);
  readonly borrowed = new Borrowed();
  readonly partyRoom = new PartyRoom(this.borrowed);
  // these consist of the prefab's nodes
  cells: BoardCells = null!;
  items: BoardItems = null!;
  tabs: Tabs = null!;
  crazy: CrazyTime = null!;
  titleBar: ViewBase = null!;

  #untilTip = mgrMerge.tipInterval;
  #shown = { price: -1, power: 0, seconds: -1, waves: -1 };
  #bRaisable = false;
  /** Ends the pause; null while nothing lies above. */
  #goOn: (() => void) | null = null;

  /** Opens and closes at once, as the content slides by itself. */
  override openDialog(): void {
    super.openDialog(true);
  }
  override closeDialog(): void {
    super.closeDialog(true);
  }

  // ---- opening ----

  override isShadowEnabled(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [1]);
    mgrStatics.statisOnStageStart(STAGE, '进入合成界面');
    this.titleBar = mgrDirector.createView('vCommonTitleBarHorzental', {
      bSetGoldNodePos: true,
      bHideEnergy: true,
    })!;
    this.nodeTitleBar.addChild(this.titleBar);
    this.#build();
    this.autoMerge.refreshAutoMergeBtn();
    this.#registerGuideNodes();
    mgrVideoRecorder.tryStartRecordGameVideo();
    this.registerListeners({
      // a new day brings new videos
      MSG_DAY_CHANGED: () => this.autoMerge.refreshAutoMergeBtn(),
      MSG_ITEM_BUY_SUCCESSED: this.#hideGiftButtons,
      MSG_REFRESH_MERGE_STATE: () => this.board.type && this.tabs.selectTag(this.board.type, true),
      MSG_VIEW_RESIZE: () => {
        this.#stayAtFoot();
        this.tabs.stepAside();
      },
    });
    this.fadeIn();
    this.tabs.selectTag(this.#firstType());
    mgrSdk.closeCrossRecommend();
  }

  #build(): void {
    this.cells = new BoardCells(this.layoutItems, this.board, this.borrowed);
    this.items = new BoardItems(this.nodeMegeItemParent, this.board, this.cells);
    this.tabs = new Tabs(this);
    this.crazy = new CrazyTime(this);
    this.buttonBuy.setSoundEnable(false);
    this.buttonBuy.setSingleTouchGap(0.06);
    this.#hideGiftButtons();
    Tools.registerTouchHandler(this.nodeBg, (event) => event.isClick() && this.#onTapBackground());
    // in crazy time it buys by itself, but still shows that it was tapped
    Tools.registerTouchHandler(this.nodeButtonBuyCrazy, (event) => event.isClick() && this.purchases.press());
    Tools.registerTouchHandler(this.nodeItemEventPanel, (event) => this.hand.onTouchItemAreaHandler(event));
  }

  #hideGiftButtons(): void {
    this.buttonOneGift.node.active = this.buttonDiamondGift.node.active = false;
  }

  #registerGuideNodes(): void {
    const targets = {
      buttonBuy: this.buttonBuy.node,
      buttonHair: this.buttonHair.node,
      buttonBg: this.nodeWearGuide,
      guideNode: this.nodeGuideNode1,
      nodeGuideNode2: this.nodeGuideNode2,
      guideNode3: this.nodeGuideNode3,
      ...Object.fromEntries(CELLS.slice(0, 4).map((cell) => [`item${cell}`, this.cells.node(cell)])),
    };
    for (const [name, node] of Object.entries(targets))
      mgrGuide.registerGuideNode(`vMergeDialog.${name}`, node);
  }

  /** The board to begin with. A guide leads to the boards one after the other. */
  #firstType(): CPartType {
    const { DRESS, SHOE } = CPartType;
    const untouched =
      mgrGuide.isGuiding() && [DRESS, SHOE].find((type) => mgrMerge.getLevelByType(type) <= 1);
    return untouched || this.context.partType || DRESS;
  }

  fadeIn(): void {
    const content = this.nodeContent;
    const home = { x: content.x, y: this.#foot };
    content.y = this.#away;
    this.context.fOnStartFadeIn?.();
    content.runAction(
      sequence(
        delay(SLIDE.wait),
        moveTo(SLIDE.time, home),
        delay(SLIDE.rest),
        call(() => this.#onEntered()),
      ),
    );
  }

  #onEntered(): void {
    this.initSuitTyoe();
    this.context.fOnCompletedFadeIn?.();
    mgrSdk.closeCrossRecommend();
    this.nodeMask.active = false;
    this.bEnterCompleted = true;
    this.#stayAtFoot();
    mgrDirector.whenOnTop(this, () =>
      this.guidePoint('enterCompleted', { level: mgrMerge.getLevelByType(this.board.type) }),
    );
  }

  get #foot(): number {
    return -mgrDirector.height / 2 - mgrDirector.getBottomSurplusHeight();
  }

  /** The place of the content below the edge of the glass. */
  get #away(): number {
    return -mgrDirector.height - view.beyond.bottom;
  }

  /** Keeps the content at the foot of the screen when the window changes its size. */
  #stayAtFoot(): void {
    if (this.bEnterCompleted && !this.context.bFadingout) this.nodeContent.y = this.#foot;
  }

  /**
   * If no board was asked for at first: shows the one that `showType` asks for, the one whose crazy time was cut off, or
   * the one that lags behind.
   */
  initSuitTyoe(): void {
    if (this.context.partType) return;
    const owing = mgrMerge.typeList.find((each) => mgrMerge.getOwedWaves(each));
    const type: CPartType = this.context.showType || Number(owing ?? mgrMerge.getAllSuitMinLevelType());
    if (this.tabs.has(type)) this.tabs.choose(type);
  }

  guidePoint(name: string, fields: Record<string, unknown> = {}): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `vMergeDialog.${name}`, ...fields });
  }

  // ---- state ----

  get selectedType(): CPartType | 0 {
    return this.board.type;
  }

  get canTouchBoard(): boolean {
    const { bEnterCompleted, autoMerge, context, tabs } = this;
    return bEnterCompleted && !autoMerge.isOn && !context.bFadingout && !tabs.isLeaving;
  }

  /** Pauses everything that runs by itself, until the returned function is called. */
  pause(): () => void {
    const goOn = [this.autoMerge.pauses.hold(), this.crazy.pauses.hold()];
    return () => {
      for (const each of goOn) each();
    };
  }

  #waitWhileCovered(): void {
    if (!mgrDirector.isOnTop(this)) this.#goOn ??= this.pause();
    else if (this.#goOn) {
      this.#goOn();
      this.#goOn = null;
    }
  }

  /** Shows what depends on the levels of the board. */
  refresh(): void {
    const { type } = this.board;
    const buyLevel = mgrMerge.getBuyLevel(type);
    this.labelButtonBuy.string = `购买lv${buyLevel}`;
    this.buyPartIcon = mergeRow(type, buyLevel)?.partData?.icon ?? '';
    this.spriteButtonBuyIcon.loadSpriteFrame(this.buyPartIcon);
    const bRaisable = this.upgrades.canRaise();
    if (bRaisable === this.#bRaisable) return;
    this.#bRaisable = bRaisable;
    const { node } = this.buttonUpgradeBuyLevel;
    node.stopAllActions();
    node.angle = 0;
    if (bRaisable) mgrEffect.roke(node);
    mgrTip.setCountBadgeValue(node, Number(bRaisable), 0, -10);
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.isResourceLoaded() || !this.board.type) return;
    this.#waitWhileCovered();
    this.gifts.update(dt);
    this.crazy.update();
    this.merging.update();
    if (this.bEnterCompleted) {
      this.autoMerge.update(dt);
      this.#tipItemOutput(dt);
    }
    this.refreshRemainCount();
  }

  #tipItemOutput(dt: number): void {
    this.#untilTip -= dt;
    if (this.#untilTip > 0) return;
    this.#untilTip = mgrMerge.tipInterval;
    this.sendMsg('MSG_SHOW_OUTPUT_TIP');
  }

  /** Called every frame. Changes only texts whose numbers have changed. */
  refreshRemainCount(): void {
    const { type } = this.board;
    const shown = this.#shown;
    const price = mgrMerge.__getBuyConsumeByTypeLevel(type, mgrMerge.getBuyLevel(type));
    if (price !== shown.price) this.labelUpgradeConsume.string = mgrPlayer.getFineAmountStr(price);
    const power = Math.min(1, mgrMerge.getMergeTypePower(type) / Const.BUY_MERGE_POWER_MAX_NUM);
    if (power !== shown.power)
      mgrEffect.rollProgressBarPercent(
        this.progressBarBuyPower,
        0.2,
        this.progressBarBuyPower.progress,
        power,
      );
    const seconds = Math.ceil(this.autoMerge.autoMergeRemainTime);
    if (seconds !== shown.seconds) this.labelAutoMergeRemainTime.string = `${seconds}`;
    const waves = this.crazy.autoCrazyRemainCount;
    if (waves !== shown.waves) this.labelCrazyTimeRemainTime.string = `${waves}`;
    Object.assign(shown, { price, power, seconds, waves });
  }

  // ---- buttons ----

  /** While the screen leaves, its buttons do nothing: a video would pay nobody. */
  #isTapped(event: TouchLike): boolean {
    return event.isClick() && !this.context.bFadingout;
  }

  onTouchButtonBuy(event: TouchLike): void {
    // not while the boards change: the purchase would be for the one that leaves
    if (!this.#isTapped(event) || this.tabs.isLeaving) return;
    const bPlaced = this.purchases.doBuy();
    if (this.crazy.isDue) this.crazy.offer();
    else if (bPlaced) this.offers.tryTriggerAdDialogWhenBuy();
  }

  onTouchButtonUpgradeBuyLevel(event: TouchLike): void {
    if (!this.#isTapped(event)) return;
    mgrStatics.statisCommonEvent(100802);
    this.upgrades.doUpgradeBuyLevel();
  }

  onTouchButtonAutoMerge(event: TouchLike): void {
    if (this.#isTapped(event)) this.autoMerge.onTouchButton();
  }

  onTouchButtonShop(event: TouchLike): void {
    if (this.#isTapped(event)) mgrDirector.warpDialogWithSmallEffect('vMallDialog');
  }
  onTouchButtonOneGift(event: TouchLike): void {
    if (event.isClick()) mgrDirector.warpDialogWithSmallEffect('vOneGiftDialog');
  }
  onTouchButtonDiamondGift(event: TouchLike): void {
    if (event.isClick()) mgrDirector.warpDialogWithSmallEffect('vDiamondGiftDialog');
  }

  // only for trying things out: these buttons are hidden
  onTouchButtonAutoBuy(event: TouchLike): void {
    if (event.isClick()) this.crazy.tryStartCrazyTime();
  }
  onTouchButtonStartCrazy(event: TouchLike): void {
    if (event.isClick()) this.crazy.layout.enter();
  }
  onTouchButtonQuitCrazy(event: TouchLike): void {
    if (event.isClick()) this.crazy.tryQuitCrazyMode();
  }

  // ---- leaving ----

  /** The arrow on the background; a touch there reaches the background, which leads out. */
  override getWayOut(): RegExp {
    return /^back$/;
  }

  #onTapBackground(): void {
    if (!this.bEnterCompleted || this.context.bFadingout) return;
    // an offer that has opened meanwhile needs the board
    if (!mgrDirector.isOnTop(this)) return;
    const bAuto = this.autoMerge.isOn;
    const bCrazy = this.crazy.isCrazyModing;
    if (!bAuto && !bCrazy) {
      this.onTouchBackground();
      return;
    }
    const running = [bAuto && '【自动合成】', bCrazy && '【疯狂时刻】'].filter(Boolean).join('与');
    const question = `${running}进行中\n\n确定要退出吗？`;
    mgrTip.ask({ question, no: '不了', yes: '退出', onYes: () => this.onTouchBackground() });
  }

  onTouchBackground(): void {
    if (this.context.bFadingout) return;
    this.context.bFadingout = true;
    this.#fadeOut();
    this.#offerShortcut();
    this.guidePoint('background.click');
  }

  #fadeOut(): void {
    this.hand.putBack();
    this.titleBar.active = false;
    this.autoMerge.tryStopAutoMerge();
    this.crazy.tryStopCrazyTime(true);
    this.context.fOnStartFadeOut?.();
    const { x } = this.nodeContent;
    this.nodeContent.runAction(
      sequence(
        moveTo(SLIDE.time, { x, y: this.#away }),
        call(() => {
          mgrStatics.statisOnStageEnd(STAGE, true, '退出合成界面');
          this.closeDialog();
        }),
      ),
    );
  }

  /** Offers a shortcut on the desktop, but only once. */
  #offerShortcut(): void {
    if (mgrPlayer.bAutoInstallPoped || mgrGuide.isGuiding()) return;
    if (mgrChannel.isTakedInstallShortCutReward() || !mgrChannel._isSupportInstallShortcut) return;
    mgrPlayer.bAutoInstallPoped = true;
    mgrPlayer.saveRecord();
    mgrDirector.warpDialogWithSmallEffect('vShortCutShowDialog', {
      fOnClickClose: () => {},
      fOnClickShare: () => mgrSdk.installShortcut(),
    });
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.merging.tellRest();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.partyRoom.clear();
    this.borrowed.giveAllBack();
  }
}
