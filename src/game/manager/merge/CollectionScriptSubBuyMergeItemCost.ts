/*
 * Takes a percentage off an item's price: at 25, 200 becomes 150. buyConsume raises a negative
 * result to 0.
 */
import { CollectionScriptBase } from './CollectionScriptBase';
import { mgrCollection } from './mgrCollection';

const SEWING_KIT = 501;

/** Items for the merge boards cost less. */
export class CollectionScriptSubBuyMergeItemCost extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(SEWING_KIT) / 100;
  }

  override calculate(value: number): number {
    return value * (1 - this.getRatio());
  }
}
