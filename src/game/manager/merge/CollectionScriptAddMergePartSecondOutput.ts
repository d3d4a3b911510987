/*
 * Supplies a bonus fraction that incomeFactor adds to the buff output and 1; 20 gives 0.2.
 */
import { CollectionScriptBase } from './CollectionScriptBase';
import { mgrCollection } from './mgrCollection';

const MUSIC_BOX = 503;

/** The merge boards earn more. */
export class CollectionScriptAddMergePartSecondOutput extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(MUSIC_BOX) / 100;
  }
}
