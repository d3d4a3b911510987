import { CollectionScriptSubBuyMergeItemCost } from '../CollectionScriptSubBuyMergeItemCost';
import { CollectionScriptSubBuyMergeLvupCost } from '../CollectionScriptSubBuyMergeLvupCost';
import { mgrMerge } from '../mgrMerge';
import type { BoardType } from './record';

/** The price of what isn't sold. */
const UNPAYABLE = 1e20;
const PRICE_FACTOR = 1.13;

/** The price of an item. It rises with each one bought, by the price of the first. */
export function buyConsume(type: BoardType, level: number): number {
  const row = mgrMerge.tables.level(type, level);
  if (!row) return UNPAYABLE;
  const price = row.buyConsume * (mgrMerge.getBuyCount(type, level) + 1) * PRICE_FACTOR;
  return Math.floor(Math.max(0, new CollectionScriptSubBuyMergeItemCost().calculate(price)));
}

/** The price for raising the buy level by one. */
export function buyLevelConsume(type: BoardType): number {
  const next = mgrMerge.tables.level(type, mgrMerge.getBuyLevel(type) + 1);
  return next ? Math.floor(new CollectionScriptSubBuyMergeLvupCost().calculate(next.lvupCost)) : UNPAYABLE;
}

/** The price of opening a cell. It grows with the player's income bonuses. */
export function unlockSoilConsume(type: BoardType, cell: number): number {
  const row = mgrMerge.tables.soil(type, cell);
  return row ? mgrMerge.__getUnitOutputByTypeLevel(type, row.reqBaseLevel) * row.reqCost : UNPAYABLE;
}
