import { CollectionScriptBase } from './CollectionScriptBase';
import { mgrCollection } from './mgrCollection';

const TREASURE_CHEST = 504;

/** The houses of the small games hold more. */
export class CollectionScriptAddSGGameCapacity extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(TREASURE_CHEST) / 100;
  }
}
