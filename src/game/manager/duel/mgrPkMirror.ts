import { Manager } from '../../../zuframework/manager/Manager';

export class mgrPkMirror extends Manager {
  static updatePlayerUid(_oldUid: string, _uid: string): void {}
}
