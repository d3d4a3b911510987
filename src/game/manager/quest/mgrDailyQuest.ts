import { QuestState, QuestType } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import type { ItemId } from '../core/mgrPlayer';
import { mgrCollection } from '../merge/mgrCollection';
import { mgrAchievement, type RewardPair } from './mgrAchievement';

/** A notice: a task of the current group. The achievement with the same id has its progress. */
export interface DailyQuest {
  type: QuestType;
  mainQuestId: number;
  mainQuestIndex: number;
  id: number;
}

/** The first row of each group has the group's reward. Its second amount is gold, in seconds of the boards' income. */
export type NoticeRow = Row<'daily_quest_main_line_db'>;

const NONE: DailyQuest = { type: QuestType.achievement, mainQuestId: 0, mainQuestIndex: 0, id: 0 };

/** The notices: groups of tasks, one group after another. Each group has a reward of its own. */
export class mgrDailyQuest extends withRecord('daily_quest', {
  dailyQuestDict: entriesLike(NONE),
  mainLineQuestId: 0,
  isMainLineQuestReceived: false,
}) {
  static override place = 44;

  static override onLoad(): void {
    super.onLoad();
    this.registerListeners({ MSG_RECORD_UPDATE: () => this.loadRecord() });
  }

  static override loadRecord(): void {
    super.loadRecord();
    // a save may lack an achievement: without it the group could never be finished
    for (const id of Object.keys(this.dailyQuestDict)) mgrAchievement.addQuestAchievement(id);
    this.saveRecord();
  }

  static override refreshGoals(): void {
    this.#replaceLost();
    this.tryGenQuests();
  }

  /** Begins the next group if the reward of the current one has been taken. */
  static tryGenQuests(bForce = false): void {
    if (!bForce && this.mainLineQuestId && !this.isMainLineQuestReceived) return;
    mgrAchievement.cleanQuestAchievement();
    this.isMainLineQuestReceived = false;
    this.mainLineQuestId++;
    this.dailyQuestDict = {};
    for (const row of this.#rows()) this.#begin(row);
    mgrAchievement.recountQuestAchievements();
    this.saveRecord();
  }

  static #begin({ achId, index }: NoticeRow): void {
    this.dailyQuestDict[achId] = {
      type: QuestType.achievement,
      mainQuestId: this.mainLineQuestId,
      mainQuestIndex: index,
      id: achId,
    };
    mgrAchievement.addQuestAchievement(achId, true);
  }

  /** Replaces notices whose achievement is no longer in the table by the present ones of the group. */
  static #replaceLost(): void {
    const lost = Object.keys(this.dailyQuestDict).filter((id) => !mgrCfg.get('achievement_db', id));
    if (!lost.length) return;
    for (const id of lost) delete this.dailyQuestDict[id];
    for (const row of this.#rows()) if (!this.dailyQuestDict[row.achId]) this.#begin(row);
    mgrAchievement.recountQuestAchievements();
  }

  static getMainLineQuestId(): number {
    return this.mainLineQuestId;
  }
  static getDailyQuestArr(): DailyQuest[] {
    return Tools.sortArrayByField(Object.values(this.dailyQuestDict), 'id');
  }
  static getDailyQuest(achId: ItemId): DailyQuest | undefined {
    return this.dailyQuestDict[achId];
  }
  static getReceivedCount(): number {
    return this.getDailyQuestArr().filter(({ id }) => this.#stateOf(id) === QuestState.received).length;
  }

  /** The three items that the whole group pays. */
  static getGroupReward(): RewardPair[] {
    const row = this.#rows().find(({ index }) => index === 1);
    if (!row) return [];
    return [
      [row.mainLineRewardItemId1, row.mainLineRewardItemAmout1],
      [row.mainLineRewardItemId2, this.calcQuestGoldOut(row.mainLineRewardItemAmout2)],
      mgrCollection.giveWay([row.mainLineRewardItemId3, row.mainLineRewardItemAmout3]),
    ];
  }
  /** Whether a notice or the whole group can be claimed. */
  static isCanReward(): boolean {
    const bFinished = this.getDailyQuestArr().some(({ id }) => this.#stateOf(id) === QuestState.finished);
    return bFinished || this.canReceivePower();
  }
  static canReceivePower(): boolean {
    return !this.isMainLineQuestReceived && this.getReceivedCount() === this.getDailyQuestArr().length;
  }
  /** Takes the group's reward, which the caller has to grant. */
  static receivePower(): RewardPair[] | undefined {
    if (!this.canReceivePower()) return undefined;
    this.isMainLineQuestReceived = true;
    this.saveRecord();
    return this.getGroupReward();
  }
  /** The gold that the merge boards earn in so many seconds. */
  static calcQuestGoldOut(seconds: number): number {
    return mgrAchievement.calcAchGoldOut(seconds);
  }

  static getMainQuestStatusByAchId(groupId: number, achId: number): QuestState {
    const current = this.mainLineQuestId;
    if (!current || !groupId || current < groupId) return QuestState.normal;
    if (current > groupId) return QuestState.received;
    return this.#rows().some((row) => row.achId === achId) ? this.#stateOf(achId) : QuestState.normal;
  }

  static #stateOf(achId: number): QuestState {
    return mgrAchievement.getQuestAchievement(achId)?.state ?? QuestState.normal;
  }

  /** The rows of the current group. Once the table has ended, its last group comes again and again. */
  static #rows(): NoticeRow[] {
    const db = mgrCfg.getDb('daily_quest_main_line_db') ?? {};
    const groupId = Object.keys(db).findLast((id) => Number(id) <= this.mainLineQuestId);
    return groupId ? Tools.sortArrayByField(Object.values(db[groupId]!), 'index') : [];
  }
}
