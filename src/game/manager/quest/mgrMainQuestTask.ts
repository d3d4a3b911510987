import { Manager } from '../../../zuframework/manager/Manager';
import type { Row } from '../core/cfg/CfgParser';

export class mgrMainQuestTask extends Manager {
  /** Looks whether the current task is done by now. */
  static refreshMainQuest(): void {}
  /** The current row of `daily_quest_main_task_db`; none behind the last one. */
  static getQuest(): Row | undefined {
    return undefined;
  }

  /** The part type that the current merge task is about. */
  static getMergeType(): string | undefined {
    return undefined;
  }
}
