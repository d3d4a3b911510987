import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { mergeRow } from '#game/view/node/merge/vMergeItem';
import type { vMergeDialog } from '../vMergeDialog';
import { FINISHED } from './Board';

const AD_FREE_UNLOCK_MERGE_POS = 'video_free_unlock_merge_pos';
export const AD_FREE_UNLOCK_BUY_LEVEL = 'video_free_unlock_buy_level';

/** Lasting improvements of a board, for gold or a video: a higher buy level and more cells. */
export class Upgrades {
  readonly #levelVideo: VideoOffer;
  readonly #cellVideo: VideoOffer;

  constructor(readonly view: vMergeDialog) {
    // a video pays for the board and the cell that it was asked for, whatever shows by then
    this.#levelVideo = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_FREE_UNLOCK_BUY_LEVEL;
      video.pay = ({ type }) => this.#raise(type, true);
      video.onPaid = ({ type }) => this.#showRaise(type);
    });
    this.#cellVideo = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_FREE_UNLOCK_MERGE_POS;
      video.pay = ({ type, index }) => this.#unlock(type, index, true);
      video.onPaid = ({ type, index }) => this.#showUnlocked(type, index);
    });
  }

  // ---- the buy level ----

  canRaise(type: number = this.view.board.type): boolean {
    const highest = mgrMerge.getLevelByType(type) - mgrMerge.deltaLevelMax2Buy;
    // a finished board has no use for better clothes
    return mgrMerge.getBuyLevel(type) <= highest && mgrMerge.mergesLeft(type, 1) > 0;
  }

  canPayRaise(): boolean {
    const price = mgrMerge.getBuyBuyLevelConsume(this.view.board.type);
    return this.canRaise() && mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) >= price;
  }

  /** `bSilent`: the game offers this by itself, and gives no reason when it can't be had. */
  doUpgradeBuyLevel(bSilent = false, bVideo?: boolean): void {
    const { board } = this.view;
    const { type } = board;
    const level = mgrMerge.getBuyLevel(type);
    if (!this.canRaise()) {
      const wanted = level + mgrMerge.deltaLevelMax2Buy;
      const hint = board.hasLevel(wanted) ? `需要合成一个${wanted}级的部件` : '已经是最高级啦';
      if (!bSilent) mgrTip.showMsgTip(board.isFinished ? FINISHED : hint);
      return;
    }
    const [now, next] = [mergeRow(type, level), mergeRow(type, level + 1)];
    // a late video may have raised the level meanwhile, and the next raise would cost far more
    const pay = () => mgrMerge.getBuyLevel(type) === level && this.#raise(type) && this.#showRaise(type);
    mgrDirector.warpDialogWithSmallEffect('vPromptBuyMergeLevelDialog', {
      adEventId: AD_FREE_UNLOCK_BUY_LEVEL,
      bVideo,
      itemId: Const.ITEM_ID_GOLD,
      amount: mgrMerge.getBuyBuyLevelConsume(type),
      partId1: now.partId,
      partLevel1: now.level,
      partId2: next.partId,
      partLevel2: next.level,
      fOnClickRefused: pay,
      fOnClickVideo: () => this.#levelVideo.ask({ type }),
    });
  }

  #raise(type: number, bFree = false): boolean {
    if (!this.canRaise(type)) return false;
    if (!mgrMerge.upgradeBuyLevel(type, bFree)) {
      mgrShop.onCostNotEnought(Const.ITEM_ID_GOLD);
      return false;
    }
    // items below the new buy level are raised to it
    for (const cell of mgrMerge.getAllNeedAutoLevelUpIndex(type)) mgrMerge.autoLevelUpIndex(type, cell);
    return true;
  }

  #showRaise(type: number): void {
    const { board, buttonBuy, items } = this.view;
    if (type !== board.type) return;
    for (const cell of mgrMerge.getAllNeedAutoLevelUpIndex(type)) {
      // an item that is moving goes on moving
      if (board.isMergeDisabled(cell)) items.__getItemByIndex(cell)?.fillByTypeIndex(type, cell);
      else items.pop(cell);
    }
    mgrTip.playParticleIn(buttonBuy.node, 'result_bao2', { scale: 0.6 });
    this.view.refresh();
  }

  // ---- cells ----

  onTouchLock(cell: number): void {
    const { type } = this.view.board;
    if (mgrMerge.isSoilUnlock(type, cell)) return;
    mgrDirector.warpDialogWithSmallEffect('vPromptUnlockMergeSoilDialog', {
      adEventId: AD_FREE_UNLOCK_MERGE_POS,
      itemId: Const.ITEM_ID_GOLD,
      amount: mgrMerge.getUnlockSoilConsume(type, cell),
      fOnClickRefused: () => this.#unlock(type, cell) && this.#showUnlocked(type, cell),
      fOnClickVideo: () => this.#cellVideo.ask({ type, index: cell }),
    });
  }

  #unlock(type: number, cell: number, bFree = false): boolean {
    // a late video may have unlocked the cell meanwhile
    if (mgrMerge.isSoilUnlock(type, cell)) return false;
    const bUnlocked = mgrMerge.unlockSoil(type, cell, bFree);
    if (!bUnlocked) mgrShop.onCostNotEnought(Const.ITEM_ID_GOLD);
    return bUnlocked;
  }

  #showUnlocked(type: number, cell: number): void {
    const { board, cells, items } = this.view;
    if (type !== board.type) return;
    cells.refreshCellByIndex(cell);
    items.refill(cell);
    mgrTip.sparkle(cells.node(cell));
  }
}
