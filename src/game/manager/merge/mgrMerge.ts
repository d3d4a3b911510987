import { Manager } from '../../../zuframework/manager/Manager';

export class mgrMerge extends Manager {
  /** Gold that all boards together earn in a second. */
  static __getUnitOutput(): number {
    return 0;
  }
}
