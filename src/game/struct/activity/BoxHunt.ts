import { Const } from '#game/Const';
import type { Row } from '#game/manager/core/mgrCfg';
import type { ItemId } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';

export type HallowmasStage = Row<'hallowmas_games_stage_db'>;

export const BOXES = 9;
export const HEARTS = 3;

export const isBomb = (itemId: ItemId): boolean =>
  Number(itemId) === Const.ITEM_ID_BOOM_NORMAL || Number(itemId) === Const.ITEM_ID_BOOM_SPECIAL;

/** The rules of the pumpkin boxes: what comes out of them, and what a mistake costs. */
export class BoxHunt {
  remainTime: number;
  remainHeart = HEARTS;
  /** What she wants just now. */
  curItemId: ItemId = 0;
  /** By box, 1 to 9. */
  readonly items = new Map<number, ItemId>();
  /** One thing of that kind at a time. */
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
  spawn(): { box: number; itemId: ItemId } | null {
    const free = Array.from({ length: BOXES }, (_, i) => i + 1).filter((box) => !this.items.has(box));
    if (!free.length) return null;
    const box = free[Tools.random(free.length) - 1]!;
    const itemId = this.#draw();
    if (!itemId) return null;
    this.items.set(box, itemId);
    return { box, itemId };
  }

  /** Each chance has a draw of its own. */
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

  /** The box is empty again. What counts is what she wants by now. */
  leave(box: number, bTapped: boolean): { bWanted: boolean; lost: number } {
    const itemId = this.items.get(box)!;
    this.items.delete(box);
    const bWanted = itemId === this.curItemId;
    const cost = isBomb(itemId) ? 2 : 1;
    const lost = bWanted !== bTapped ? Math.min(cost, this.remainHeart) : 0;
    this.remainHeart -= lost;
    return { bWanted, lost };
  }
}
