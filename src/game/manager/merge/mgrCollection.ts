import { Manager } from '../../../zuframework/manager/Manager';

export class mgrCollection extends Manager {
  /** The bonus of a collection item at its level, in percent. */
  static getCollectionCurrLvRatio(_itemId: number): number {
    return 0;
  }
}
