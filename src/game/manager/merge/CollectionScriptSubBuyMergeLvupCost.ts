/*
 * Takes a percentage off the next buy level's cost: at 10, 500 becomes 450. buyLevelConsume then
 * rounds the result down.
 */
import { CollectionScriptBase } from './CollectionScriptBase';
import { mgrCollection } from './mgrCollection';

const GOLD_SCISSORS = 502;

/** Raising a buy level costs less. */
export class CollectionScriptSubBuyMergeLvupCost extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(GOLD_SCISSORS) / 100;
  }

  override calculate(value: number): number {
    return value * (1 - this.getRatio());
  }
}
