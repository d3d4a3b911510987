import { Manager } from '../../../zuframework/manager/Manager';

export class mgrNetwork extends Manager {
  static stopAllTasks(): void {}
  static retryCurrentTask(): void {}
}
