import { Manager } from '../../../zuframework/manager/Manager';
import type { QuestState } from '../../Const';
import type { Row } from '../core/cfg/CfgParser';

export class mgrAchievement extends Manager {
  static getAchievement(
    _id: number,
  ): { state: QuestState; count: number; maxCount: number; template: Row } | undefined {
    return undefined;
  }
}
