/*
 * Shows the weekly rankings on one screen with a tab for each board. The selected tab is an index
 * into the board descriptions, the lists and the remembered selections, and from it the screen
 * derives which manager to ask and which nodes to show. Opening builds the lists once and then
 * fills the current tab; a change of tab or of day goes through the same refresh. That refresh
 * puts the first three rows on the podium, hands the rest to the tab's list, settles the selection
 * and finally draws the player's own place.
 */
import { Widget } from '#engine/ui/Widget';
import { Const } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAdNative } from '#game/manager/ad/mgrAdNative';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { DialogName } from '#game/registry';
import { showHead } from '#game/view/node/contest/showHead';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ContestScreen } from './ContestScreen';
import { type Board, boards } from './rank/boards';

interface RankContext extends Context {
  /**
   * Without one the dialog opens on the first tab.
   */
  selectedTab?: number;
  /** The dialog lies above another screen, which stays open: closing it leads back there. */
  bDirectClose?: boolean;
  /**
   * Called on closing before the screen is left, whichever way leads out.
   */
  fOnClickClose?: () => void;
  backSceneName?: DialogName;
  backSceneContext?: Context;
}

/**
 * These numbers must keep to the order of the boards array, which is indexed by them.
 */
const TAB_PVP = 0;
const TAB_PKMIRROR = 1;
const TAB_HUMAN = 2;

const STAGE = '109001';
const STAGE_REASON = '进入排行榜';
const SOUNDS = [9, 712];
const PLACES = [1, 2, 3] as const;
/** How far podium, rows and tabs move to make room for a strip with other games. */
const STRIP = { beside: 43, tabs: -10 };

/** Three weekly rankings: the first three on a podium, the others in a list, the player's own place below. */
export class vHudRankDialog extends withPrefab(ContestScreen, 'dialog/vHudRankDialog') {
  declare context: RankContext;
  readonly NATIVE_AD_NAME = 'native_int_hud_rank';

  selectedTab = TAB_PVP;
  /** A list has scrolled to the player. Only the first one does so. */
  bFocusedSelf = false;
  /**
   * Null when there is no strip to show; the layout then stays as the prefab has it.
   */
  jumpBannerItem: ViewBase | null = null;
  #lists: ReuseList<PvpData>[] = [];
  /**
   * One entry per tab, holding the manager's row object itself: a cell is marked by comparing
   * identity.
   */
  #selected: (PvpData | null)[] = [null, null, null];
  #podium: (PvpData | null)[] = [];

  get #board(): Board {
    return boards[this.selectedTab]!;
  }

  // ---- opening ----

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [8]);
    mgrStatics.statisCommonEvent(108002, [1]);
    mgrStatics.statisOnStageStart(STAGE, STAGE_REASON);
    for (const id of SOUNDS) mgrSound.play(id);
    this.#bindButtons();
  }

  #bindButtons(): void {
    // The tab changes as soon as the finger goes down, without waiting for a click.
    for (const [tab, { name }] of boards.entries())
      this[`toggleButton${name}`].registerOnTouchCallback((event) => {
        if (event.name === 'began') this.selectTab(tab);
        // a click leaves this button pressed, even if another finger has chosen another tab
        else if (event.isClick()) this.updateButtonStatus();
      });
    for (const k of PLACES)
      this[`buttonTopHuman${k}`].registerOnTouchCallback((event) => {
        // Looked up at the time of the tap, since the podium holds other players after a change of
        // tab.
        const player = this.#podium[k - 1];
        if (event.isClick() && player) this.onClickCollectionRankPlayer(player);
      });
    for (const button of [this.buttonMyRankPvp, this.buttonMyRankPkMirror])
      button.registerOnTouchCallback(
        (event) => event.isClick() && this.selectPlayer(this.#board.manager.getPlayerData()),
      );
  }

  override onOpenDialogCompleted(): void {
    // The inherited step is passed on as a callback, so it is up to takeJoinGifts when it runs.
    this.takeJoinGifts(() => super.onOpenDialogCompleted());
  }

  override playUIActionIn(): void {
    super.playUIActionIn();
    const { width } = mgrDirector;
    const time = 0.4;
    const come = mgrEffect.playComebackTogetherAction;
    come([this.nodeTopHuman3], { dy: 500, wait: 0.4, time });
    // Title and list start a whole screen width to the left, and the player's own place comes from
    // the right after a second's wait.
    come([this.nodeRankListTitleBar, this.nodeRankListContainer], { dx: -width, time });
    come([this.nodeMyRank], { dx: width, wait: 1, time });
  }

  onLoadedInit(): void {
    this.selectedTab = this.context.selectedTab ?? TAB_PVP;
    // The lists must exist before the first refresh, which fills the one of the selected tab.
    this.buildUi();
    this.#begin();
    this.registerListeners({ MSG_DAY_CHANGED: this.#begin });
    this.nodeCategorys.opacity = 255;
    mgrAd.showIntAd('int_hud_rank_dialog');
  }

  /** A new week has other players. */
  #begin(): void {
    // Brings the player's collection up to date before the rows are read. The old selections are
    // dropped because they point to rows of the week before.
    mgrOfflineCollection.updatePlayerCollection();
    this.#selected = [null, null, null];
    this.refreshRankView();
  }

  buildUi(): void {
    this.jumpBannerItem = mgrTip.addJumpOtherGameBannerItemVertical(this.nodeLayoutContent);
    if (this.jumpBannerItem) this.#makeRoomFor(this.jumpBannerItem);
    this.#lists = boards.map((board, tab) =>
      listIn(this[`nodeRank${board.name}List`], this.#createList(board, tab)),
    );
  }

  /** Makes room for a strip with other games, which fills the lower left corner. */
  #makeRoomFor(strip: ViewBase): void {
    // the strip has no size before
    strip.waitLoadingFinished(() => {
      strip.setContentSize(strip.nodeResource!.width, strip.nodeResource!.height);
      strip.addComponent(Widget, (widget) => Object.assign(widget, { left: 0, bottom: 0 }));
    });
    const lists = boards.map(({ name }) => this[`nodeRank${name}List`]);
    // Equal margins with opposite signs, 43 and -43, move a node to the right and leave its width
    // as it is.
    for (const node of [this.nodeHuman, this.nodeListTitle, ...lists])
      Object.assign(node.getComponent(Widget)!, { left: STRIP.beside, right: -STRIP.beside });
    this.nodeCategorys.x += STRIP.tabs;
  }

  #createList({ Row }: Board, tab: number): ReuseList<PvpData> {
    // Rows are 70 high and overlap by 10, so a new one starts every 60: the sixth begins 300 below
    // the first.
    return new ReuseList<PvpData>()
      .setLayouter(new ReuseLayouterVBox().setCellSize(480, 70).setGap(-10))
      .setCreator((cell) => {
        cell.item = cell.addChild(
          Row.with({ fOnClick: (player) => this.onClickCollectionRankPlayer(player) }),
        );
      })
      .setSetter((cell, player) => {
        // Cells are reused for other players as the list scrolls, so both the content and the mark
        // are set anew, including the unmarked state.
        cell.item.fillByPlayer(player);
        cell.item.setSelected(player === this.#selected[tab]);
      });
  }

  // ---- one tab ----

  selectTab(tab: number): void {
    // The buttons are bound when the resource has loaded, but the lists come from buildUi. A tap
    // before that has nothing to fill and is dropped, as is one on the current tab.
    if (tab === this.selectedTab || !this.#lists.length) return;
    this.selectedTab = tab;
    const { event, sound } = this.#board;
    mgrStatics.statisCommonEvent(event);
    if (sound) mgrSound.play(sound);
    this.refreshRankView();
  }

  refreshRankView(): void {
    this.fillRank();
    this.nodeHuman.opacity = 255;
    this.updateButtonStatus();
  }

  updateButtonStatus(): void {
    for (const board of boards) this[`toggleButton${board.name}`].setPressStatus(board === this.#board);
  }

  fillRank(): void {
    // The player's own row is refreshed before the rows are fetched, so that the board is drawn
    // with her present data.
    if (this.selectedTab === TAB_PVP) mgrOfflinePvp.refreshPlayerData();
    const rows = this.#board.manager.getPvpDatas(Const.MAX_RANK_ITEM_COUNT);
    for (const k of PLACES) this.fillPartAvatar(k, rows[k - 1]);
    // Of ten rows, three go to the podium and seven to the list. With three or fewer the list is
    // empty.
    const others = rows.slice(PLACES.length);
    this.#lists[this.selectedTab]!.setDatas(others);
    this.#selectSomebody(others);
    this.refreshMyRank();
  }

  /** Selects whoever was selected before, or else the player, or else the first one. */
  #selectSomebody(others: PvpData[]): void {
    const selected = this.#selected[this.selectedTab];
    if (selected) {
      // No scrolling here: a refresh leaves the list where the player has moved it.
      this.selectPlayer(selected);
      return;
    }
    const player = this.#board.manager.getPlayerData();
    if (!this.bFocusedSelf && player && player.rank <= others.length) {
      this.bFocusedSelf = true;
      // A player on the podium is not among these rows, so there would be nothing to jump to.
      if (others.includes(player)) this.selectPlayer(player, true);
    }
    // Reached without a selection when the player was not picked above. On an empty list this
    // passes undefined, which selectPlayer ignores.
    if (!this.#selected[this.selectedTab]) this.selectPlayer(others[0]);
  }

  selectPlayer(player?: PvpData | null, bScroll = false): void {
    if (!player) return;
    this.#selected[this.selectedTab] = player;
    const list = this.#lists[this.selectedTab]!;
    // Redraws the visible cells, which takes the mark off the former row and puts it on the new
    // one.
    list.refreshActiveCells();
    if (bScroll) list.jumpToData(player);
  }

  fillPartAvatar(k: (typeof PLACES)[number], player?: PvpData): void {
    this.#podium[k - 1] = player ?? null;
    // With fewer than three players the places left over are hidden, and their old names are not
    // cleared.
    this[`nodeRankHuman${k}`].active = !!player;
    if (!player) return;
    showHead(this[`spriteHumanAvatrIcon${k}`], player.params?.headIconIndex);
    this[`labelHumanAvatrName${k}`].string = player.name || '神秘小汐';
    this[`spriteCoin${k}`].loadSpriteFrame(this.#board.coin);
    // A score of zero or less is not shown as a number.
    this[`labelHumanAvatrPartCount${k}`].string = player.score > 0 ? `${player.score}` : 'TOP';
  }

  refreshMyRank(): void {
    this.labelMyName.string = mgrPlayer.getName() ?? '';
    showHead(this.spriteMyHead, mgrPlayer.getHeadIconIndex());
    for (const board of boards) {
      const bSelected = board === this.#board;
      this[`nodeMyRank${board.name}`].active = bSelected;
      // The lists of the other tabs are scaled to nothing and not deactivated; the own-place nodes
      // above are switched by their active flag.
      this[`nodeRank${board.name}List`].scale = bSelected ? 1 : 0;
    }
    const bActivity = mgrPkMirror.isPkMirrorActivityOpen();
    this.nodeTitlePvp.active = this.selectedTab === TAB_PVP;
    this.nodeTitlePk.active = this.selectedTab === TAB_PKMIRROR && !bActivity;
    this.nodeTitlePkActivity.active = this.selectedTab === TAB_PKMIRROR && bActivity;
    this.nodeTitlePart.active = this.selectedTab === TAB_HUMAN;
    this.#fillMine(this.#board);
  }

  #fillMine({ name, manager, lastRank, scoreOf }: Board): void {
    const player = manager.getPlayerData();
    // A rank below 1 counts as unranked. Past the board's last rank the way to take part is shown
    // instead; the collection board has no such limit.
    const bRanked = !!player && player.rank >= 1 && player.rank <= lastRank;
    this[`nodeRanked${name}`].active = bRanked;
    this[`nodeGo${name}`].active = !bRanked;
    if (!bRanked) return;
    this[`labelRank${name}`].string = `排名:${player.rank}`;
    this[`labelScore${name}`].string = scoreOf(player);
  }

  // ---- ways on ----

  /** Shows the outfit of a player, if it is known. */
  onClickCollectionRankPlayer(player: PvpData): void {
    if (!player.data) return;
    mgrDirector.warpDialogWithSmallEffect('vRankCollectionPlayerPartDialog', {
      player,
      fOnClickLike: () => {},
    });
  }

  /** Leads to the dressing room, or, when no live room is free, to the rooms, where the player sees why. */
  onTouchButtonGoPvp(event: TouchLike): void {
    if (!event.isClick()) return;
    const pvpBoxIndex = mgrOfflinePvp.findReadyBox();
    // Any falsy index is taken as no free room, so room numbers have to start above 0.
    if (pvpBoxIndex) mgrStage.beginPvp({ pvpBoxIndex, backSceneName: 'vHudRankDialog' });
    else mgrDirector.warpDialogWithEffect('vPvpBoxListDialog');
  }

  onTouchButtonGoPkMirror(event: TouchLike): void {
    if (!event.isClick()) return;
    const bActivity = mgrPkMirror.isPkMirrorActivityOpen();
    mgrDirector.warpDialogWithEffect(bActivity ? 'vPkMirrorActivityDialog' : 'vPkMirrorDialog');
  }

  onTouchButtonGoHuman(event: TouchLike): void {
    if (event.isClick()) mgrDirector.goHome();
  }

  onTouchButtonGoNative(event: TouchLike): void {
    if (event.isClick()) mgrAdNative.clickNative(this.NATIVE_AD_NAME);
  }

  override onTouchButtonClose(event: TouchLike): void {
    // A second tap while the dialog is closing must not call fOnClickClose again or start another
    // change of screen.
    if (!event.isClick() || this.bClosing) return;
    const { bDirectClose, fOnClickClose, backSceneName, backSceneContext } = this.context;
    fOnClickClose?.();
    // Closing directly comes first, even if a screen to go back to is named as well. Without
    // either, the way leads home.
    if (bDirectClose) {
      mgrConcert.playBgSound();
      this.closeDialog(true);
    } else if (backSceneName) mgrDirector.warpDialogWithEffect(backSceneName, backSceneContext);
    else mgrDirector.goHome();
  }

  override onDestroy(): void {
    super.onDestroy();
    // The start of the stage is reported once the resource has loaded. A dialog destroyed before
    // that has reported none and so must not report an end.
    if (this.isResourceLoaded()) mgrStatics.statisOnStageEnd(STAGE, true, STAGE_REASON);
  }
}
