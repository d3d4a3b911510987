import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import type { Row } from '../core/mgrCfg';
import type { ItemId } from '../core/mgrPlayer';

export type HallowmasStage = Row<'hallowmas_games_stage_db'>;

export const BOXES = [1, 2, 3, 4, 5, 6, 7, 8, 9] as const;
export type Box = (typeof BOXES)[number];
export const HEARTS = 3;

export const isBomb = (itemId: ItemId): boolean =>
  Number(itemId) === Const.ITEM_ID_BOOM_NORMAL || Number(itemId) === Const.ITEM_ID_BOOM_SPECIAL;

/** The rules of the pumpkin boxes: what comes out of them, and what a mistake costs. */
export class BoxHunt {
  remainTime: number;
  remainHeart = HEARTS;
  /** The item that she wants now. */
  curItemId: ItemId = 0;
  /** What looks out of each box that is not empty. */
  readonly items = new Map<Box, ItemId>();
  /** The wanted item looks out of a box already; there is never a second one. */
  bCorrectItemDisplaying = false;

  constructor(readonly stage: HallowmasStage) {
    this.remainTime = stage.gameTime;
  }

  wishNext(): ItemId {
    const others = this.stage.needItems.filter((itemId) => itemId !== this.curItemId);
    this.curItemId = Tools.randomGotOneArrayData(others)!;
    this.bCorrectItemDisplaying = false;
    return this.curItemId;
  }

  /** null: no box is free, or nothing is left to show. */
  spawn(): { box: Box; itemId: ItemId } | null {
    const free = BOXES.filter((box) => !this.items.has(box));
    if (!free.length) return null;
    const box = free[Tools.random(free.length) - 1]!;
    const itemId = this.#draw();
    if (!itemId) return null;
    this.items.set(box, itemId);
    return { box, itemId };
  }

  /** First the wanted item has its chance, then each kind of bomb; otherwise it is something else. */
  #draw(): ItemId | undefined {
    const { correctRatio, normalBoomRatio, specialBoomRatio, displayItems } = this.stage;
    if (!this.bCorrectItemDisplaying && Tools.random(100) <= correctRatio) {
      this.bCorrectItemDisplaying = true;
      return this.curItemId;
    }
    if (Tools.random(100) <= normalBoomRatio) return Const.ITEM_ID_BOOM_NORMAL;
    if (Tools.random(100) <= specialBoomRatio) return Const.ITEM_ID_BOOM_SPECIAL;
    const shown = new Set(this.items.values());
    return Tools.randomGotOneArrayData(displayItems.filter((itemId) => !shown.has(itemId)));
  }

  /**
   * Empties a box after a tap, or when its time is up. Missing the wanted item costs a heart, as does tapping another one;
   * a bomb costs two. She may want something else by now than when the item appeared.
   */
  leave(box: Box, bTapped: boolean): { bWanted: boolean; lost: number } {
    const itemId = this.items.get(box)!;
    this.items.delete(box);
    const bWanted = itemId === this.curItemId;
    const cost = isBomb(itemId) ? 2 : 1;
    const lost = bWanted !== bTapped ? Math.min(cost, this.remainHeart) : 0;
    this.remainHeart -= lost;
    return { bWanted, lost };
  }
}
