import { actionFloat, call, delay, ease, moveTo, scaleTo, sequence } from '#engine/action';
import { Const } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrSound } from '#game/manager/core/mgrSound';
import { giveItems } from '#game/manager/core/player/grantItems';
import { Winnings } from '#game/manager/core/player/Winnings';
import { vLotteryItem } from '#game/view/node/quest/vLotteryItem';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MGS_LOTTERY_ONE_TIME: void;
  }
}

const FILL_WAIT = 0.2;
const SPIN_TIME = 3;
const ROUNDS = { least: 3, most: 5 };
const LAST_LOOK = 1;
const ENTER_TIME = 0.5;
const NEXT_CELL = 0.1;
const SOUND = { cell: 2061, stands: 2062 };
/** Seconds of income that one piece of gold on a wheel stands for. */
const GOLD_TIME = 600;

type WheelRow = Row<'lottery_db' | 'concert_lottery_db'>;

/** What a wheel needs of its cells; `vLotteryItem` has it. */
export interface WheelCell extends ViewBase {
  isLotteryValid(): boolean;
  setSelected(bSelected: boolean): void;
  fillByLotteryId(lotteryId: ItemId): void;
}

/**
 * Prizes in a circle, and a light that runs over them and ends on the one that is won. There is one draw, then the dialog
 * closes. Each wheel chooses its rows, starts the draw by `doLottery`, and may pay in its own way.
 */
export abstract class WheelDialogBase extends withPrefab(DialogBase, [
  'dialog/vConcertLotteryDialog',
  'dialog/vLotteryDialog',
  'dialog/vLotteryPropagateDialog',
]) {
  lotteryDatas: WheelRow[] = [];
  /** The index of the row whose prizes are shown. */
  selectedLotteryIndex = 0;
  suitItems: WheelCell[] = [];
  /** The cells, once they are filled. */
  currSuitUseItems: WheelCell[] = [];
  /** The cell in the light; -1 before the first one. */
  selectedSuitItemIndex = -1;
  /** The cell that the light will end on; -1 while there is no draw. */
  lotteryingIndex = -1;
  bActioning = false;

  /** Shown when the wheel closes. */
  protected readonly prize = this.addComponent(Winnings);
  /** Where the girl stands once she has come in. */
  #home = { x: 0, y: 0 };

  protected readLotteryDatas(): WheelRow[] {
    return mgrCfg.getDbAndSortByField('lottery_db', 'id');
  }

  protected createCell(index: number): WheelCell {
    return vLotteryItem.with({ index });
  }

  protected pay(itemId: ItemId, amount: number): void {
    const bGold = itemId === Const.ITEM_ID_GOLD;
    const paid = bGold ? Math.floor(amount * GOLD_TIME * mgrPlayer.getBascRewardGold()) : amount;
    this.prize.win(() => giveItems([{ itemId, amount: paid }], '抽奖'));
  }

  get lotteryData(): WheelRow | undefined {
    return this.lotteryDatas[this.selectedLotteryIndex];
  }

  /** A draw may begin. */
  isReady(): boolean {
    const cells = this.currSuitUseItems;
    return !this.bActioning && !this.bClosing && cells.length > 0 && cells.every((c) => c.isLotteryValid());
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.lotteryDatas = this.readLotteryDatas();
    const { x, y } = this.nodeAvatar;
    this.#home = { x, y };
    this.nodeAvatar.x = x - this.width;
    for (const place of this.nodeItems.children) place.scale = 0;
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    this.nodeAvatar.runAction(moveTo(ENTER_TIME, this.#home));
    this.suitItems = this.nodeItems.children.map((place, index) => {
      place.runAction(sequence(delay(ENTER_TIME + NEXT_CELL * index), scaleTo(NEXT_CELL, 1)));
      return place.addChild(this.createCell(index));
    });
    this.refreshSuit();
    this.registerListeners({
      MSG_PURSE_CHANGED: ({ itemId }) =>
        mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART && this.refreshSuit(),
    });
  }

  /** Fills the cells, unless the row has fewer prizes than there are cells. */
  refreshSuit(): void {
    const row = this.lotteryData;
    if (!row || row.rewards.length < this.suitItems.length) return;
    const fill = () => {
      for (const cell of this.suitItems) cell.fillByLotteryId(row.id);
      this.currSuitUseItems = this.suitItems;
      this.#light(this.selectedSuitItemIndex);
    };
    Timer.callLater(FILL_WAIT, fill, this);
  }

  #light(index: number): void {
    this.selectedSuitItemIndex = index;
    for (const [i, cell] of this.currSuitUseItems.entries()) cell.setSelected(i === index);
  }

  /** Pays the prize of that cell at once; then the light runs some rounds and ends on it. */
  doLottery(index: number): void {
    this.bActioning = true;
    this.lotteryingIndex = index;
    this.pay(...this.lotteryData!.rewards[index]!);
    this.buttonClose.node.active = false;
    mgrShader.setAllGray(this.buttonStart.node, true);
    const count = this.currSuitUseItems.length;
    const from = (this.selectedSuitItemIndex + 1) % count;
    const to = count * Tools.random(ROUNDS.least, ROUNDS.most) + index;
    const move = (value: number) => {
      const at = Math.floor(value) % count;
      if (at === this.selectedSuitItemIndex) return;
      this.#light(at);
      mgrSound.play(SOUND.cell);
    };
    this.nodeAvatar.runAction(
      sequence(
        actionFloat(SPIN_TIME, from, to, move).easing(ease.powerOut(2)),
        call(() => {
          mgrSound.play(SOUND.stands);
          Timer.callLater(LAST_LOOK, () => this.#endLottery(), this);
        }),
      ),
    );
  }

  #endLottery(): void {
    this.lotteryingIndex = -1;
    this.sendMsg('MGS_LOTTERY_ONE_TIME');
    this.buttonClose.node.active = true;
    this.bActioning = false;
    this.closeDialog();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.prize.showAll();
  }
}
