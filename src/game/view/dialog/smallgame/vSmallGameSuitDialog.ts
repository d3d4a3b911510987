/*
 * Lets the player put suits into the holders of a small-game building and take them out again. A
 * tap on a list cell ends in `fOnClickDress`, a tap on a holder in `onClickSuitItem`; both change
 * only the store and leave the drawing to `fill`, which runs once at loading and again on each
 * MSG_SMALL_GAME_SUIT_CHANGED. `bOperated` links the two sides: the taps set it, and `fill` shows
 * the confirm button by it.
 */
import { fadeIn } from '#engine/action';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { SmallGameBuilding } from '#game/manager/smallgame/SmallGameBuilding';
import { vSmallGameSuitListItem } from '#game/view/node/smallgame/vSmallGameSuitListItem';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type BuildingContext, HOLDERS, type Holder, SuitHolderDialog } from './SuitHolderDialog';

interface SuitContext extends BuildingContext {
  /** The holder that was tapped. A suit goes into the first free one all the same. */
  index: Holder;
}

const CLOSED_IN_GUIDE = 100913;
/** The event of the first holder; the others follow. */
const HOLDER_EVENTS = { [gameIdEnum.gourd]: 101050, [gameIdEnum.box]: 101003 };
/**
 * Sent as the parameter of a holder's event, which is the same for both directions.
 */
const PUT_IN = 1;
const TAKEN_OUT = 2;

/** Complete suits put into a building make it earn more. */
export class vSmallGameSuitDialog extends withPrefab(SuitHolderDialog, 'dialog/vSmallGameSuitDialog') {
  declare context: SuitContext;
  /**
   * Null until `onResourceLoaded` has looked it up by the game id; `fOnClickDress` asks it whether
   * a holder is unlocked.
   */
  useClassManger: typeof SmallGameBuilding = null!;
  /** A suit or a holder was tapped. */
  bOperated = false;
  listSuit: ReuseList<Row<'game_suit_adddition_db'>> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.useClassManger = mgrSGameStore.getClassManagerByGameId(this.context.gameId)!;
    this.buttonConfirm.node.active = false;
    // The button starts invisible so that the fade-in has something to do.
    this.buttonClose.node.opacity = 0;
    this.buttonClose.node.runAction(fadeIn(0.1));
    this.nodeMask.active = false;
    // The list has to exist before `fill` hands it its rows, and before the listener below can
    // call `fill` again.
    this.listSuit = this.#createList();
    this.fill();
    mgrGuide.registerGuideNode('vSmallGameSuitDialog.nodeGuideDress', this.nodeGuideDress);
    mgrGuide.registerGuideNode('vSmallGameSuitDialog.buttonClose', this.buttonClose.node);
    this.sendMsg('MSG_GUIDE_POINT', {
      id: 'vSmallGameSuitDialog.onEnterTransitionFinish',
      successCount: mgrSGameStore.getSuccessCount(),
      bSuitWaiting: mgrSGameStore.isSuitWaiting(this.context.gameId),
    });
    this.registerListeners({ MSG_SMALL_GAME_SUIT_CHANGED: this.fill });
  }

  #createList(): ReuseList<Row<'game_suit_adddition_db'>> {
    const { gameId, index } = this.context;
    // The arrow keeps `this` bound to the dialog when a cell calls it.
    const fOnClickDress = (game: number, suitId: number) => this.fOnClickDress(game, suitId);
    const list = new ReuseList<Row<'game_suit_adddition_db'>>()
      .setLayouter(new ReuseLayouterVGrid().setCellSize(102, 130).setCols(3).setGap(8, 0))
      .setCreator((cell) => {
        cell.item = cell.addChild(vSmallGameSuitListItem.with({ index, gameId, fOnClickDress }));
      })
      .setSetter((cell, { id }) => cell.item.setSuitId(id));
    return listIn(this.nodeList, list);
  }

  fill(): void {
    // Each row is copied, so the two flags used for sorting never get into the config table.
    const rows = Object.values(mgrCfg.getDb('game_suit_adddition_db') ?? {}).map((row) => ({
      ...row,
      bComplete: mgrPlayer.isSuitPartAllCollected(row.id),
      bUsed: !!mgrSGameStore.getGameIdByDressedSuitId(row.id),
    }));
    // A minus sorts downwards: complete suits come first, among them those not yet in use, then
    // the higher `order`, then the lower id. A complete suit that sits in a building thus stands
    // behind the free complete ones but ahead of the incomplete ones.
    this.listSuit.setDatas(Tools.sortArrayByField(rows, ['-bComplete', 'bUsed', '-order', 'id']));
    this.refreshDressedSuit();
    this.buttonConfirm.node.active = this.bOperated;
  }

  fOnClickDress(gameId: number, suitId: number): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vSmallGameSuitDialog.buttonDress.click' });
    this.bOperated = true;
    // If the store names no holder, `Number` gives a value that is not in HOLDERS, and `find`
    // turns that into undefined.
    const next = Number(mgrSGameStore.getUseableSuitIdHolderIndex(gameId));
    const holder = HOLDERS.find((n) => n === next);
    // Reported before the checks, so a tap that they refuse is counted too, provided that a holder
    // was found.
    this.#report(holder, PUT_IN);
    // A suit already in use gets its own message first; only then does it matter whether the
    // holder exists, is empty and is unlocked.
    if (mgrSGameStore.isSuitBeUsed(gameId, suitId)) mgrTip.showMsgTip('该套装已选择');
    else if (
      !holder ||
      mgrSGameStore.getSuitIdInHolder(gameId, holder) ||
      !this.useClassManger.isUnlockSuitHolder(holder)
    )
      mgrTip.showMsgTip('装备套装达到上限了');
    else mgrSGameStore.addDressedSuitId(gameId, holder, suitId);
  }

  override onClickSuitItem(holder: Holder): void {
    const { gameId } = this.context;
    this.bOperated = true;
    // An empty holder changes nothing in the store and reports nothing.
    if (!mgrSGameStore.getSuitIdInHolder(gameId, holder)) {
      mgrTip.showMsgTip('没有选中的套装，无法卸下');
      return;
    }
    mgrSGameStore.takeOffOneDressedSuitIdInHolder(gameId, holder);
    this.#report(holder, TAKEN_OUT);
  }

  /** `holder` is missing when all are full: the event after the last holder's means something else. */
  #report(holder: Holder | undefined, what: number): void {
    const first = HOLDER_EVENTS[this.context.gameId];
    // Holders count from 1, hence the -1: holder 2 of the gourd game reports 101050 + 2 - 1 =
    // 101051. A game without an entry reports nothing.
    if (holder && first) mgrStatics.statisCommonEvent(first + holder - 1, [what]);
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    // Must be asked before the dialog closes itself; leaving by the confirm button is not counted.
    if (mgrGuide.isGuiding()) mgrStatics.statisCommonEvent(CLOSED_IN_GUIDE);
    this.closeDialog();
  }

  onTouchButtonConfirm(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }
}
