/*
 * Turns the level's ratio of item 506 into the fraction calculate adds: 20 gives 0.2, so 50
 * becomes 60.
 */
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { CollectionScriptBase } from './CollectionScriptBase';

const LUCKY_CLOVER = 506;

/** Boxes hold collection items more often. */
export class CollectionScriptAddGotCollectionItemRatio extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(LUCKY_CLOVER) / 100;
  }
}
