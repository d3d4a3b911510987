import { Manager } from '../../../zuframework/manager/Manager';
import type { QuestType } from '../../Const';

export class mgrSmallGameTask extends Manager {
  /** What the small games list first. */
  static priorityTaskType: QuestType | null | null = null;
  static priorityTaskId: number | null = null;

  static setPriorityTaskType(type: QuestType | null): void {
    this.priorityTaskType = type;
  }
  static setPriorityTaskId(questId: number | null): void {
    this.priorityTaskId = questId;
  }
}
