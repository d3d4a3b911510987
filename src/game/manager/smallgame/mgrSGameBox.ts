import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSGameBox extends Manager {
  /** Gold of its building. */
  static getSecondOutputCount(): number {
    return 0;
  }
}
