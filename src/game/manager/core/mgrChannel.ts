import { Manager } from '../../../zuframework/manager/Manager';

export class mgrChannel extends Manager {
  /** Promotion of other games. */
  static canGameInterPush1(): boolean {
    return false;
  }
  static canGameInterPush3(): boolean {
    return false;
  }
}
