import { Manager } from '../../../zuframework/manager/Manager';

export class mgrStage extends Manager {
  /** The highest `stageProgress` of the finished stages. */
  static getStageProgress(): number {
    return 0;
  }
}
