import { Manager } from '../../../zuframework/manager/Manager';

export class mgrVideoRecorder extends Manager {
  static setRecordStatus(_status: number): void {}
}
