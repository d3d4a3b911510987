import { jumpTo } from '#engine/action';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { vMergeDialog } from '../vMergeDialog';

export const AD_LUCKY_GIFT_NAME = 'video_merge_luckly_gift';
const AD_MERGE_LUCKLY_PART = 'video_merge_luckly_part';
/** Seconds between two normal gifts, at least. */
const SHORTEST_GAP = 5;
const JUMP = { time: 0.5, height: 300 };

/**
 * Gift boxes on the board, which open for a video. A normal one holds six items; a special one comes in place of a
 * purchase, and soon disappears.
 */
export class Gifts {
  /** Seconds until special gifts are checked for having waited too long. */
  remainResetOveredTimeSpecialGiftTime = 0;
  readonly #special: VideoOffer;
  /** Boards whose special gift is being offered. Meanwhile the gift stays, and another tap on it does nothing. */
  readonly #offered = new Set<number>();

  constructor(readonly view: vMergeDialog) {
    this.#special = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_MERGE_LUCKLY_PART;
      video.pay = ({ type, index }) =>
        mgrMerge.getLevelByTypeIndex(type, index) === GIFT_IDS.special &&
        mgrMerge.openSpecialGift(type, index);
      video.onPaid = ({ type, index }) => {
        this.#offered.delete(type);
        this.#refill(type, index, true);
      };
      video.onRefused = ({ type, index }) => {
        this.#offered.delete(type);
        mgrMerge.markGiftBought(GIFT_IDS.special);
        if (mgrMerge.resetGift(type, index)) this.#refill(type, index);
      };
    });
    const gap = mgrSdk.getCopNumberValueByKey(`cd_group_${AD_LUCKY_GIFT_NAME}`);
    Timer.callLoop(Math.max(SHORTEST_GAP, gap), () => this.#tryPlaceNormal(), view);
  }

  /** Whether a gift may come: the board has been begun, and neither auto merge nor a guide is at work on it. */
  get #canCome(): boolean {
    const { autoMerge, board } = this.view;
    return !autoMerge.isOn && !mgrGuide.isGuiding() && mgrMerge.getLevelByType(board.type) >= 2;
  }

  /** Shows what a cell holds now, if its board is the one on the screen. */
  #refill(type: number | string, index: number | string, bPulse = false): void {
    const { board, items } = this.view;
    if (Number(type) !== board.type) return;
    items.refill(Number(index));
    if (bPulse) items.pulse(Number(index));
  }

  tryHandleTouchGift(cell: number): boolean {
    const level = this.view.board.levelAt(cell);
    if (level === GIFT_IDS.normal) this.__openGift(cell);
    if (level === GIFT_IDS.special) this.#offerSpecial(cell);
    return level < 0;
  }

  // ---- normal ones ----

  #tryPlaceNormal(): void {
    const { board, crazy } = this.view;
    if (!this.#canCome || crazy.isCrazyModing || mgrMerge.isHaveGift(board.type, GIFT_IDS.normal)) return;
    if (mgrAd.preCheckCanTriggerAdEvent(AD_LUCKY_GIFT_NAME)) this.__geneNewGift();
  }

  /** Places a normal gift, and returns its cell, or 0 when there is no room. */
  __geneNewGift(bImmediate = false): number {
    const { board, items } = this.view;
    const [bPlaced, cell] = mgrMerge.generateOneGift(board.type, GIFT_IDS.normal);
    if (!bPlaced) return 0;
    mgrStatics.statisVideoPointEvent(AD_LUCKY_GIFT_NAME, 1);
    if (bImmediate || board.isMergeDisabled(cell)) items.refill(cell);
    else items.pop(cell);
    return cell;
  }

  __openGift(cell: number): void {
    const { type } = this.view.board;
    mgrDirector.warpDialogWithSmallEffect('vLucklyGiftDialog', {
      type,
      index: cell,
      adEventId: AD_LUCKY_GIFT_NAME,
      adCallback: (levels: readonly number[]) => this.#unpack(type, cell, levels),
      fOnClickRefuse: () => {
        if (mgrMerge.resetGift(type, cell)) this.#refill(type, cell);
      },
    });
  }

  /** False when the gift has gone. */
  #unpack(type: number, cell: number, levels: readonly number[]): boolean {
    const { view } = this;
    const { board, items } = view;
    const [bOpened, changed] = mgrMerge.openNormalGift(type, cell, levels);
    if (!bOpened) return false;
    mgrMerge.markGiftBought(GIFT_IDS.normal);
    if (type !== board.type || !view.isValid) return true;
    for (const each of changed) {
      const item = items.refill(each);
      if (!item) continue;
      const home = items.placeOf(each);
      item.x += (Tools.random(2) === 1 ? 1 : -1) * (mgrDirector.width / 2);
      item.runAction(jumpTo(JUMP.time, home, JUMP.height));
      items.pulse(each);
    }
    return true;
  }

  // ---- special ones ----

  /** Sometimes places a special gift instead of a purchase. Returns its cell, or 0. */
  tryPlaceSpecial(): number {
    const { type } = this.view.board;
    if (!this.#canCome || mgrMerge.isHaveGift(type, GIFT_IDS.special)) return 0;
    if (!mgrAd.preCheckCanTriggerAdEvent(AD_MERGE_LUCKLY_PART)) return 0;
    const [bPlaced, cell] = mgrMerge.generateOneGift(type, GIFT_IDS.special);
    if (bPlaced) this.#special.report();
    return bPlaced ? cell : 0;
  }

  #offerSpecial(cell: number): void {
    const { type } = this.view.board;
    if (!type || this.#offered.has(type)) return;
    this.#offered.add(type);
    const ask = () => this.#special.ask({ type, index: cell });
    if (!mgrChannel.isAdCloseBtn()) {
      ask();
      return;
    }
    let bAsked = false;
    mgrDirector.warpDialogWithSmallEffect('vPromptAdDialog', {
      contentStr: '获得免费部件，快领取吧~',
      btnVideoStr: '免费领取',
      btnRefuseStr: '放弃',
      fOnClickVideo: () => {
        bAsked = true;
        ask();
      },
      // also when another prompt has closed it
      fOnDialogClose: () => bAsked || this.#offered.delete(type),
    });
  }

  update(dt: number): void {
    // a gift that couldn't be seen gets its whole time again
    if (this.#offered.size || !mgrDirector.isOnTop(this.view)) this.remainResetOveredTimeSpecialGiftTime = 0;
    if (!this.remainResetOveredTimeSpecialGiftTime) {
      this.remainResetOveredTimeSpecialGiftTime =
        mgrSdk.getCopNumberValueByKey('merge_special_gift_over_time_second') ||
        Const.MERGE_SPECIAL_GIFT_OVER_TIME_SECOND;
      return;
    }
    this.remainResetOveredTimeSpecialGiftTime = Math.max(0, this.remainResetOveredTimeSpecialGiftTime - dt);
    if (!this.remainResetOveredTimeSpecialGiftTime) this.tryResetOveredTimeSpecialGiftHandler();
  }

  tryResetOveredTimeSpecialGiftHandler(): void {
    for (const { type, index } of mgrMerge.getOveredTimeSpecialGift())
      if (mgrMerge.resetGift(type, index)) this.#refill(type, index);
  }
}
