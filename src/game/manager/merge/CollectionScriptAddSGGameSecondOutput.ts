import { CollectionScriptBase } from './CollectionScriptBase';
import { mgrCollection } from './mgrCollection';

const WIND_CHIME = 505;

/** The houses of the small games earn more. */
export class CollectionScriptAddSGGameSecondOutput extends CollectionScriptBase {
  override getRatio(): number {
    return mgrCollection.getCollectionCurrLvRatio(WIND_CHIME) / 100;
  }
}
