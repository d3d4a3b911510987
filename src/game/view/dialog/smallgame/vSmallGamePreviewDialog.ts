/*
 * Shows one building with its level, income and suits, and leads from there into its small game.
 * Loading hides the buttons, fills everything from the config row and the building's manager, and
 * then lets the panels fly in. After that update() follows the number of plays left and keeps the
 * countdown and the video mark current. That mark is also state: a tap on start reads it to choose
 * between asking for a video and starting directly. Both ways meet in doStart(), which lets one
 * game start per dialog.
 */
import { ease, fadeIn, parallel, rotateTo, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Widget } from '#engine/ui/Widget';
import { unchecked } from '#engine/unchecked';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { SmallGameBuilding } from '#game/manager/smallgame/SmallGameBuilding';
import type { DialogName } from '#game/registry';
import { vCommonTitleBar } from '#game/view/node/main/vCommonTitleBar';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { preloadsForStage } from './preloadsForStage';
import { type BuildingContext, type Holder, SuitHolderDialog } from './SuitHolderDialog';

declare global {
  interface Messages {
    MSG_SMALL_GAME_BEGIN: { gameId: gameIdEnum };
  }
}

/** The same context is handed on to the game. */
interface PreviewContext extends BuildingContext {
  backSceneName?: DialogName;
  /**
   * Written by doStart() just before the context goes to the game's dialog.
   */
  stageId?: number;
}

const NAME = 'vSmallGamePreviewDialog';
/**
 * Looked up by the context's gameId when the dialog opens, so a further game needs its own entry
 * here.
 */
const ENTER_EVENTS = { [gameIdEnum.gourd]: 101006, [gameIdEnum.box]: 100914 };
/**
 * Seconds before each panel flies in. The suits must stay the later ones, because their arrival
 * unlocks the dialog.
 */
const PANEL_DELAYS = { progress: 0.3, suits: 0.6 };
const SOUND_RAISED = 108;

/** One house of the town: its level, its suits, and the way into its game. */
export class vSmallGamePreviewDialog extends withPrefab(SuitHolderDialog, `dialog/${NAME}`) {
  declare context: PreviewContext;
  /**
   * Null until onLoadedInit() has run, like the building; update() must not touch either before
   * that.
   */
  game: Row<'game_store_show_db'> = null!;
  building: typeof SmallGameBuilding = null!;
  bInitCompleted = false;

  /** Whether chance offers a video for another play. It is drawn once, when the plays have run out; null before that. */
  #bVideoDrawn: boolean | null = null;
  /**
   * Set once and not taken back, so a second tap or a video paid afterwards can't start another
   * game.
   */
  #bStarted = false;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    // The video pays with one play item, which the game then uses up like any other. If the
    // payment comes late, the game doesn't start by itself and the play is kept for the next tap.
    video.pay = () => mgrPlayer.addItemAmount(this.game.playCountCheckItemId, 1, '看视频得次数');
    video.onPaid = (_, bLate) => bLate || this.doStart();
  });

  // ---- it opens ----

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.nodeTitleBar.addChild(
      vCommonTitleBar.with({ bHideRmb: true, bHideEnergy: true, bSetGoldNodePos: true }),
    );
    Widget.updateTree(this);
    // Hidden by opacity instead of being switched off, because #flyIn() fades them in once the
    // panels have arrived.
    this.buttonClose.node.opacity = this.nodeStart.opacity = 0;
    this.nodeStart.scale = 0;
    // The labels are filled before the panels move, so nothing empty flies in.
    this.onLoadedInit();
    this.#flyIn();
    mgrStatics.statisCommonEvent(ENTER_EVENTS[this.context.gameId]);
  }

  #flyIn(): void {
    const come = (panel: Node, wait: number, onDone?: () => void) =>
      mgrEffect.playComebackTogetherAction([panel], { dx: mgrDirector.width, wait, onDone });
    come(this.nodeProgressInfo, PANEL_DELAYS.progress);
    // Only this later panel gets a callback. It brings the buttons and lifts the mask, so the
    // dialog opens for touches after both panels have come.
    come(this.nodeAddditionInfo, PANEL_DELAYS.suits, () => {
      this.buttonClose.node.runAction(fadeIn(0.1));
      this.nodeStart.runAction(parallel(fadeIn(0.1), scaleTo(0.2, 1).easing(ease.elasticOut(0.6))));
      this.nodeMask.active = false;
    });
  }

  /**
   * Config row and building come first, because the video offer, the badge and both refreshes read
   * them. The flag is set only after these steps, since it lets update() use the same fields.
   */
  onLoadedInit(): void {
    const { gameId } = this.context;
    this.buttonAdClose.node.active = false;
    this.nodeBgContent.active = true;
    this.nodeBgContent.opacity = 255;
    this.nodeGame1.active = gameId === gameIdEnum.gourd;
    this.nodeGame2.active = gameId === gameIdEnum.box;
    this.game = mgrCfg.get('game_store_show_db', gameId);
    // The building is a class whose static methods are called, not an instance; the type of the
    // field says so too.
    this.building = mgrSGameStore.getClassManagerByGameId(gameId)!;
    this.labelTitle.string = this.game.name ?? '';
    this.#video.adEventId = this.game.adEventWhenNoCount;
    this.#video.look = {
      mark: this.nodeAdButtonFlag,
      button: this.buttonStart.node,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
      besideX: 110,
    };
    mgrTip.setCountBadgeValue(this.buttonStart.node, this.building.getCanPlayCount());
    this.refreshLvInfo();
    this.refreshDressedSuit();
    this.bInitCompleted = true;
    this.#guide();
  }

  /**
   * The keys of this object become part of the guide's ids, for example
   * vSmallGamePreviewDialog.buttonStart. Renaming one of these properties changes the id that the
   * guide knows.
   */
  #guide(): void {
    const { buttonStart, buttonLvup, buttonSuitItem1, buttonClose } = this;
    for (const [name, { node }] of Object.entries({ buttonStart, buttonLvup, buttonSuitItem1, buttonClose }))
      mgrGuide.registerGuideNode(`${NAME}.${name}`, node);
    // Sent after the nodes are registered, so a guide step that answers at once can find its
    // button.
    this.#guidePoint('onEnterTransitionFinish', {
      successCount: mgrSGameStore.getSuccessCount(),
      boxBuildingLv: mgrSGameBox.getCurrLv(),
      bSuitWaiting: mgrSGameStore.isSuitWaiting(this.context.gameId),
    });
  }

  #guidePoint(id: string, more?: object): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.${id}`, ...more });
  }

  // ---- level ----

  refreshLvInfo(): void {
    const { building } = this;
    const { gameId } = this.context;
    // The three amounts lie on one running scale, so taking off the previous threshold gives the
    // progress within the level.
    const [own, , next, previous] = building.getExp();
    // the top level has no next one: its bar is full
    const span = next ? next - previous : 1;
    // With 130 owned, 100 as the previous threshold and 200 as the next, the span is 100 and 30 of
    // it is filled.
    const filled = next ? Tools.clampf(own - previous, 0, span) : span;
    this.labelProcessPower.string = next ? `${filled}/${span}` : '已满级';
    // If the last game brought 20 of those 30, the bar runs from 10 to 30. If it brought 50, part
    // of that belonged to the level before, and the bar starts at 0 instead of below it.
    this.playProgressIncrement(Math.max(0, filled - mgrSGameStore.getLastExpIncrement(gameId)), filled, span);
    this.labelLv.string = `${building.getCurrLv()}`;
    // Rounded down only after the multiplication, so fractions per second still count: 0.0125 per
    // second makes 45 an hour.
    const profit = Math.floor(3600 * building.getSecondOutputCount());
    this.labelProfit.string = `${mgrPlayer.getFineAmountStr(profit)}/小时`;
    this.labelCapacity.string = mgrPlayer.getFineAmountStr(Math.floor(building.getCapacity()));
    // The bonus is kept in hundredths of a percent: 1500 is shown as +15%.
    this.labelSuitAdddition.string = `+${mgrSGameStore.getSuitAddditionByGameId(gameId) / 100}%`;
    // At the top level there is nothing left to pay for, so the price disappears.
    this.nodeLvupGold.active = !!next;
    const cost = building.getCurrLvTempalte()?.upgradeCostItemAmount;
    this.labelLvupGold.string = mgrPlayer.getFineAmountStr(cost);
    this.updateLvUpButtonState();
  }

  /** The bar grows by what the last game has brought. */
  playProgressIncrement(start: number, end: number, span: number): void {
    // A refresh can come while the bar is still rolling, for example right after a level-up; the
    // old movement must not run against the new one.
    this.progressBarPower.node.stopAllActions();
    this.progressBarPower.progress = start / span;
    // The bar works with shares of the span: 10 to 30 of 100 becomes 0.1 to 0.3.
    mgrEffect.rollProgressBarPercent(this.progressBarPower, 1, start / span, end / span);
  }

  /**
   * Exactly one of the two buttons is visible, and the grey one still takes taps so that it can
   * tell the reason.
   */
  updateLvUpButtonState(): void {
    const { bCan } = this.building.canUpgrade();
    this.buttonLvup.node.active = bCan;
    this.buttonLvUpDisable.node.active = !bCan;
    if (bCan) mgrEffect.shineNode(this.buttonLvup.node);
  }

  onTouchButtonLvUpDisable(event: TouchLike): void {
    if (!event.isClick()) return;
    const { bCan, tipStr } = this.building.canUpgrade();
    // what was missing may have come in since the button was drawn
    if (bCan) this.onTouchButtonLvup(event);
    else mgrTip.showMsgTip(tipStr!);
  }

  onTouchButtonLvup(event: TouchLike): void {
    if (!event.isClick()) return;
    // Reported before the check, so the guide also hears of a tap that is then refused.
    this.#guidePoint('buttonLvup.click');
    const { bCan, tipStr } = this.building.canUpgrade();
    if (!bCan) {
      mgrTip.showMsgTip(tipStr!);
      return;
    }
    if (this.building.upgrade()) {
      mgrSound.play(SOUND_RAISED);
      this.refreshLvInfo();
      // A higher level can unlock another suit holder, so the suits are drawn again as well.
      this.refreshDressedSuit();
      this.#celebrate();
    }
    // This also covers an upgrade that returned false; after a successful one the refresh has done
    // it already.
    this.updateLvUpButtonState();
  }

  #celebrate(): void {
    const badge = this.nodeLabelLv.active ? this.nodeLabelLv : this.buttonLvup.node;
    // The particle is a sibling of the badge, not its child, so it doesn't turn with it.
    mgrTip.playParticleIn(badge.parent!, 'bao_2', { x: badge.x, y: badge.y });
    // The turn uses absolute angles and ends at 360. Without going back to 0, the next one would
    // begin at 360 and not make the same full turn.
    badge.angle = 0;
    badge.runAction(sequence(rotateTo(0.3, 180), rotateTo(0.3, 360)));
  }

  // ---- suits ----

  override onClickSuitItem(holder: Holder): void {
    // Only the first holder is registered with the guide, so only its taps are reported.
    if (holder === 1) this.#guidePoint('buttonSuitItem1.click');
    if (!this.building.isUnlockSuitHolder(holder)) {
      mgrTip.showMsgTip('等级还不够呢');
      return;
    }
    mgrDirector.warpDialogWithSmallEffect('vSmallGameSuitDialog', {
      index: holder,
      gameId: this.context.gameId,
      fOnDialogClose: () => {
        // This dialog may be gone by the time the suit dialog closes. If it is still there, a
        // changed suit affects the bonus as well as the holders, hence both refreshes.
        if (!this.isValid) return;
        this.refreshLvInfo();
        this.refreshDressedSuit();
      },
    });
  }

  // ---- the game ----

  override update(): void {
    if (!this.bInitCompleted) return;
    const bEmpty = this.building.getCanPlayCount() <= 0;
    this.nodeBadgeRecoverBase.active = bEmpty;
    if (!bEmpty) {
      // Having a play again forgets the draw, so the next time they run out chance decides anew.
      this.#bVideoDrawn = null;
      this.nodeAdButtonFlag.active = false;
      return;
    }
    const seconds = mgrPlayer.getRecoverRemainTime(this.game.playCountCheckItemId) ?? 0;
    this.labelBaadgeRecoverTime.string = Tools.formatTime(seconds, '%M:%S');
    this.#offerVideo();
    // Taken after the offer, so the countdown stays with the button even if showing the offer
    // moves it.
    this.nodeBadgeRecoverBase.x = this.buttonStart.node.x;
  }

  /** A video may become ready while the player waits, so this is checked all the time. Only the chance is drawn once. */
  #offerVideo(): void {
    const { adEventWhenNoCount } = this.game;
    const bReady =
      mgrAd.getAdEventRemainCount(adEventWhenNoCount) > 0 && !mgrAd.getAdEventRemainCd(adEventWhenNoCount);
    // Only null leads to a draw. A false is kept, so a refused offer doesn't come back in the next
    // frame, and a true survives a time in which no video is ready.
    if (bReady) this.#bVideoDrawn ??= this.#video.show();
    this.nodeAdButtonFlag.active = bReady && !!this.#bVideoDrawn;
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || this.#bStarted) return;
    this.#guidePoint('buttonStart.click');
    const { dialogName, staticsStartPointId, playCountCheckItemId } = this.game;
    if (!dialogName) {
      mgrTip.showMsgTip('操作异常');
      return;
    }
    mgrStatics.statisCommonEvent(staticsStartPointId);
    // A visible mark goes first: with no plays left it leads to the video instead of the refusal.
    // A game without a play item skips the amount check and starts freely.
    if (this.nodeAdButtonFlag.active) {
      this.#video.report();
      this.#video.ask();
    } else if (playCountCheckItemId && mgrPlayer.getItemAmount(playCountCheckItemId) <= 0)
      mgrTip.showMsgTip('先去玩下其它的吧');
    else this.doStart();
  }

  /** The game itself takes the ticket. */
  doStart(): void {
    // A paid video can call this without a tap, so the guards of the touch handler aren't enough.
    if (this.#bStarted || this.bClosing) return;
    this.#bStarted = true;
    const { context, building } = this;
    const { gameId } = context;
    const stage = mgrCfg.get(building.traits.stageTable, building.getStageId());
    if (stage.stageTimeReportEventId)
      mgrStatics.statisOnStageStart(`${stage.stageTimeReportEventId}`, '点击开始游戏');
    context.stageId = stage.id;
    // A new array is built, so a list that the opener passed in isn't changed. The game finds its
    // stage and its preloads in this same context object.
    context.preloadResArr = [...(context.preloadResArr ?? []), ...preloadsForStage(gameId, stage)];
    mgrDirector.warpDialogWithEffect(unchecked(this.game.dialogName), context);
    this.sendMsg('MSG_SMALL_GAME_BEGIN', { gameId });
  }

  // ---- back to the town ----

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#guidePoint('buttonClose.click');
    this.closeDialog();
  }
  /**
   * Stands in for the normal close button while a video is offered, and closes without a guide
   * report.
   */
  onTouchButtonAdClose(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }
}
