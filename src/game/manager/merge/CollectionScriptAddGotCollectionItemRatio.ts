/*
 * Turns a percentage into a fraction; at 25, the inherited calculate raises 200 to 250.
 */
import { CollectionScriptBase } from './CollectionScriptBase';
import { mgrCollection } from './mgrCollection';

const LUCKY_CLOVER = 506;

/** Boxes hold collection items more often. */
export class CollectionScriptAddGotCollectionItemRatio extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(LUCKY_CLOVER) / 100;
  }
}
