/*
 * Fills a reusable list with ten random contestants and leads on to a contestant's live room, the
 * player's own rooms, the ranking or home. buildUi does the work both for the first opening and
 * for each refresh: it keeps the list object, gives it new data and lets the three buttons pop up
 * again. The list's setter also serves the tutorial, through a flag that buildUi raises and the
 * first filled cell clears. A timer checks every second whether the button to the player's rooms
 * needs a badge.
 */
import { ease, scaleTo, sequence } from '#engine/action';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { vPvpListItem } from '#game/view/node/contest/vPvpListItem';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ContestScreen } from './ContestScreen';

const NAME = 'vPvpListDialog';
const SHOWN = 10;
const BUTTONS_DELAY = 0.5;
const BUTTONS_TIME = 0.5;

/** The entrance of the contest: some contestants who are on air, and the ways on. */
export class vPvpListDialog extends withPrefab(ContestScreen, 'dialog/vPvpListDialog') {
  listPvpRank: ReuseList<PvpData> | null = null;
  /** The tutorial points at the first card of each new list. */
  #bGuideDue = false;
  /**
   * The pending start of the button animation, kept so that a new build can cancel it.
   */
  #entrance: Timer | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(100300);
    mgrStatics.tryStartStatisPvpSysTime();
  }

  override onOpenDialogCompleted(): void {
    // The inherited step is handed over as a callback, so it waits until takeJoinGifts calls it.
    this.takeJoinGifts(() => super.onOpenDialogCompleted());
  }

  onLoadedInit(): void {
    mgrOfflineCollection.updatePlayerCollection();
    this.buildUi();
    // A new day replaces the contestants, just as the refresh button does.
    this.registerListeners({ MSG_DAY_CHANGED: this.refreshList });
    Timer.callLoop(1, () => this.#showDot(), this);
    mgrAd.showIntAd('int_hud_rank_dialog');
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPvpListItem.onLoadedInit' });
  }

  buildUi(): void {
    // The flag has to be raised before setDatas, because the setter that reads it runs when cells
    // are filled.
    this.#bGuideDue = true;
    this.listPvpRank ??= listIn(this.nodeList, this.#createList());
    this.listPvpRank.setDatas(mgrOfflinePvp.getRandomPvpDatas(SHOWN));
    // A second refresh within half a second cancels the first timer, so the buttons start their
    // animation once and not twice.
    this.#entrance?.stop();
    this.#entrance = Timer.callLater(BUTTONS_DELAY, () => this.#showButtons(), this);
  }

  /** Shows other contestants, from the top of the list. */
  refreshList(): void {
    this.buildUi();
    this.listPvpRank!.jumpToHead();
  }

  #createList(): ReuseList<PvpData> {
    return new ReuseList<PvpData>()
      .setLayouter(new ReuseLayouterVGrid().setCellSize(280, 332).setCols(2).setGap(8, 20))
      .setCreator((cell) => {
        // The creator runs for a new cell, the setter for each new content. The handler therefore
        // gets the player as an argument and does not hold on to one.
        const fOnClick = (player: PvpData) => this.onClickRankPlayer(player);
        cell.item = cell.addChild(vPvpListItem.with({ fOnClick }));
      })
      .setSetter((cell, player) => {
        cell.item.fillByPlayer(player);
        // Cells are filled again while the list scrolls. Without this check the guide node would
        // move to whichever card was filled last.
        if (!this.#bGuideDue) return;
        this.#bGuideDue = false;
        mgrGuide.registerGuideNode('vPvpListItem.buttonBox', cell.item);
        this.sendMsg('MSG_GUIDE_POINT', { id: 'vPvpListItem.onLoadedInit' });
      });
  }

  #showButtons(): void {
    for (const { node } of [this.buttonRank, this.buttonRefresh, this.buttonMyPvp]) {
      node.active = true;
      node.scale = 0;
      // An animation left from an earlier refresh would fight over the scale with the new one.
      // Each button grows from 0 to 1.2 in half a second and settles at 1 in another half.
      node.stopAllActions();
      node.runAction(
        sequence(
          scaleTo(BUTTONS_TIME, 1.2).easing(ease.backIn()),
          scaleTo(BUTTONS_TIME, 1).easing(ease.backOut()),
        ),
      );
    }
  }

  /** The player's own shows may end meanwhile, and then have something to collect. */
  #showDot(): void {
    mgrTip.setBadgeEnabled(this.buttonMyPvp.node, mgrOfflinePvp.getBoxBadgeCount() > 0);
  }

  onClickRankPlayer(playerData: PvpData): void {
    mgrStatics.statisCommonEvent(100304, [0]);
    mgrDirector.warpDialogWithEffect('vPvpPkDialog', { playerData });
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    // Going home ends the time count begun in onResourceLoaded. The other ways out of this screen
    // leave it running.
    mgrStatics.tryEndStatisPvpSysTime();
    mgrDirector.goHome();
  }

  onTouchButtonMyPvp(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(100305, [0]);
    mgrDirector.warpDialogWithEffect('vPvpBoxListDialog');
  }

  onTouchButtonRank(event: TouchLike): void {
    // The name of this screen goes along as the one to return to.
    if (event.isClick())
      mgrDirector.warpDialogWithEffect('vHudRankDialog', { selectedTab: 0, backSceneName: NAME });
  }

  onTouchButtonRefresh(event: TouchLike): void {
    if (event.isClick()) this.refreshList();
  }
}
