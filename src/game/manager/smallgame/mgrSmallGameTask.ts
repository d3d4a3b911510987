import type { QuestType } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { mgrRecord } from '../core/mgrRecord';
import { listTasks } from './listTasks';

declare global {
  interface Messages {
    MSG_TASK_QUEST_COMPLETE: void;
    SMALL_GAME_TASK_REFRESHED: void;
  }
}

const RECORD_KEY = 'small_game_task';

/** The screen where the reward of a task can be claimed. */
export enum smallGameTaskJumpTarget {
  dailyQuest = 'vDailyQuestDialog',
  mainTask = 'vHudDialog',
  dailyTask = 'vDailyTaskDialog',
}

/** A task with its progress when the list was made. */
export interface SmallGameTaskEntry {
  id: number;
  desc: string;
  taskType: QuestType;
  targetJump: smallGameTaskJumpTarget;
  /** Whether its type has priority. */
  bHead: boolean;
  progressCurNum: number;
  progressMaxNum: number;
}

/** The quests that lead to the small games. The one that has sent the player there comes first. */
export class mgrSmallGameTask extends Manager {
  static override place = 53;
  static taskArr: SmallGameTaskEntry[] | null = null;
  static curTaskIndex = 0;
  static priorityTaskType: QuestType | null = null;
  static priorityTaskQuestId: number | null = null;

  static override onLoad(): void {
    super.onLoad();
    this.priorityTaskType = null;
    this.priorityTaskQuestId = null;
    this.registerListeners({
      MSG_SMALL_GAME_OVER: this.onMsgSmallGameOver,
      MSG_TASK_QUEST_COMPLETE: this.onMsgTaskQuestComplete,
    });
  }

  static override refreshGoals(): void {
    this.refreshTaskArr();
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData(RECORD_KEY, {});
  }

  static refreshTaskArr(): void {
    this.taskArr = listTasks(this.priorityTaskType, this.priorityTaskQuestId);
    this.refreshIndex();
  }
  static refreshIndex(): void {
    this.curTaskIndex = 0;
  }
  static getCurTask(): SmallGameTaskEntry | null {
    return this.taskArr?.[this.curTaskIndex] ?? null;
  }

  static setPriorityTaskType(type: QuestType | null): void {
    this.priorityTaskType = type;
    this.refreshTaskArr();
  }
  static setPriorityTaskId(questId: number | null): void {
    this.priorityTaskQuestId = questId;
    this.refreshTaskArr();
  }

  static onMsgSmallGameOver(): void {
    this.refreshTaskArr();
    this.sendMsg('SMALL_GAME_TASK_REFRESHED');
  }
  static onMsgTaskQuestComplete(): void {
    this.refreshTaskArr();
    this.sendMsg('SMALL_GAME_TASK_REFRESHED');
  }
}
