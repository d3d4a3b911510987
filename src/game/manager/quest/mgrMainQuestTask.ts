import { Manager } from '../../../zuframework/manager/Manager';

export class mgrMainQuestTask extends Manager {
  /** Looks whether the current task is done by now. */
  static refreshMainQuest(): void {}
}
