/*
 * Turns the prize wheel at the end of a concert and settles what it gives. A touch on the start
 * button draws an index and hands it to `doLottery` of the base class; `pay` then uses up one owed
 * draw and the shown points, and grants the prize or its exchange. A tip can be set at any time
 * before closing; it is kept in `#lastWord` and shown when the closing starts.
 */
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { giveItems } from '#game/manager/core/player/grantItems';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { isOwnedPart, vConcertLotteryItem } from '#game/view/node/activity/vConcertLotteryItem';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { WheelDialogBase } from '../quest/WheelDialogBase';

declare global {
  interface Messages {
    MSG_CLOSE_CONCERT_LOTTERY: void;
  }
}

/** Statistics: she closes the wheel (0) or turns it (1). */
const EVENT_WHEEL = 102009;
const EVENT_DRAW = 7406;

type Prize = [itemId: ItemId, amount: number];

/** `repeatPartExchangeReward`: comes in place of clothes that the player owns already. */
type ConcertWheelRow = Row<'concert_lottery_db'>;

/** The wheel at the end of a concert. `fOnCloseCallBack` runs once the prize has been seen. */
export class vConcertLotteryDialog extends withPrefab(WheelDialogBase, 'dialog/vConcertLotteryDialog') {
  /**
   * `declare` narrows the type alone and creates no field, so it can't overwrite the context that
   * the base class holds.
   */
  declare context: Context & { fOnCloseCallBack?: () => void };

  /** The tip that appears when the wheel closes. */
  #lastWord = '';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // it turns without points, too, but takes those that she has
    const points = mgrLotteryQuest.getActivityNum();
    // With 0 points the price is hidden.
    this.nodePrice.active = points > 0;
    this.labelPrice.string = `${points}`;
  }

  protected override readLotteryDatas(): ConcertWheelRow[] {
    return mgrCfg.getDbAndSortByField('concert_lottery_db', 'id');
  }

  protected override createCell(index: number): vConcertLotteryItem {
    return vConcertLotteryItem.with({ index });
  }

  get #row(): ConcertWheelRow | undefined {
    // The base class types the row more widely; the cast gives access to the columns of this
    // wheel's table.
    return this.lotteryData as ConcertWheelRow | undefined;
  }

  override refreshSuit(): void {
    super.refreshSuit();
    if (this.#row) this.spriteNpc.loadSpriteFrameAndKeepSize(this.#row.npcTexture);
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(EVENT_WHEEL, [1]);
    // The tap has been counted already, so EVENT_WHEEL counts touches, while EVENT_DRAW below
    // counts turns that really begin.
    if (!this.isReady()) return;
    const { id } = mgrPlayer.tryRandomLottery(this.#row!.id);
    // The drawn id serves as an index into `rewards`. Without an entry there, the wheel doesn't
    // turn and no draw is reported.
    if (!this.#row!.rewards[id]) return;
    mgrStatics.statisCommonEvent(EVENT_DRAW);
    this.doLottery(id);
  }

  protected override pay(itemId: ItemId, amount: number): void {
    // Draw and points are used up before the prize is looked at, so a part that is owned already
    // costs the same. With 7 points shown, the next call gets -7.
    mgrConcert.addOwedDraws(-1);
    mgrLotteryQuest.setActivityNum(-mgrLotteryQuest.showActivityNum);
    if (!isOwnedPart(itemId)) {
      this.#win([itemId, amount], '抽奖');
      return;
    }
    // The empty array makes both values undefined when the row has no exchange; then nothing is
    // granted and no tip is set.
    const [otherId, otherAmount] = this.#row!.repeatPartExchangeReward ?? [];
    if (!otherId || !otherAmount) return;
    this.#win([otherId, otherAmount], '抽奖抽中重复部件替换为金币');
    this.#lastWord = `已拥有的部件会兑换成${mgrCfg.get('item_template_db', otherId, 'name')}`;
  }

  #win([itemId, amount]: Prize, reason: string): void {
    // Granting is handed over as a function, to be run by `prize`. The concert dialog passes a
    // callback that closes it and opens it afresh.
    this.prize.win(() => giveItems([{ itemId, amount }], reason), { onEnd: this.context.fOnCloseCallBack });
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_WHEEL, [0]);
    // A draw still owed matters more than the note about an exchange, so it replaces that text.
    if (mgrConcert.owedDraws) this.#lastWord = '抽奖机会给你留着，下次来演唱会再转~';
    this.closeDialog();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.sendMsg('MSG_CLOSE_CONCERT_LOTTERY');
    if (this.#lastWord) mgrTip.showMsgTip(this.#lastWord);
  }
}
