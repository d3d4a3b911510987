import { Manager } from '../../../zuframework/manager/Manager';

export class mgrOfflineCollection extends Manager {
  static updatePlayerUid(_oldUid: string, _uid: string): void {}
}
