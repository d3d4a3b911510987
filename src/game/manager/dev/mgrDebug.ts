import { Manager } from '../../../zuframework/manager/Manager';

export class mgrDebug extends Manager {
  /** All clothes may be worn, owned or not. */
  static bUnlockAll = false;
}
