import { Const, QuestState, SignState } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrOfflinePvp } from '../contest/mgrOfflinePvp';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrAchievement } from './mgrAchievement';
import { mgrSign } from './mgrSign';

/** The category of the daily tasks in `achievement_db`. */
const CATEGORY = 3;
/** The handlers that count merges on one board, and live shows. */
const [MERGES, SHOWS] = ['_calcCount25', '_calcCount34'];

/**
 * Leaves out tasks that can't be done: merges on a board that is full for good, more shows than rooms will be free, and a
 * sign-in after the last day.
 */
const canBeDone = ({ targetType, data1, data2 }: Row<'achievement_db'>): boolean => {
  const target = mgrCfg.get('achievement_target_db', targetType);
  if (target?.calcCountHandlerName === MERGES) return mgrMerge.mergesLeft(data1, data2) >= data2;
  if (target?.calcCountHandlerName === SHOWS) return mgrOfflinePvp.countShowsToday() >= data1;
  const bSign = Object.values(target?.dynamicReceiveItemIds ?? {}).includes(Const.ITEM_ID_TASK_SIGN);
  return !bSign || mgrSign.getState() !== SignState.signOver;
};

/** Six tasks a day. Finished tasks bring activity points, with which the player pays for draws at the wheel. */
export class mgrLotteryQuest extends withRecord(
  'lottery_quest',
  { lotteryQuestDict: entriesLike({ id: 0, desc: '' }), curActivityNum: 0 },
  { lotteryQuestDict: 'dailyQuestDict' },
) {
  static override place = 46;

  static readonly randomMaxCount = 6;
  static readonly maxActivityNum = 60;
  /** The price of one draw, and the most that is shown. */
  static readonly showActivityNum = 30;

  static override refreshDailyData(): void {
    mgrAchievement.cleanLotteryQuestAchievement();
    this.loadTask();
    this.saveRecord();
  }

  /** A damaged save may have no tasks for today. */
  static override refreshGoals(): void {
    if (!Object.keys(this.lotteryQuestDict).length) this.refreshDailyData();
  }

  /** Draws the tasks, at most one of each group. A group with more tasks comes more often. */
  static loadTask(): void {
    this.lotteryQuestDict = {};
    let pool = Object.values(mgrCfg.getDb('achievement_db') ?? {}).filter(
      (row) => row.category === CATEGORY && canBeDone(row),
    );
    for (let count = 0; count < this.randomMaxCount && pool.length; count++) {
      const { id, desc, lotteryQuestRandomGroup: group } = Tools.randomGotOneArrayData(pool)!;
      pool = pool.filter((row) => row.lotteryQuestRandomGroup !== group);
      this.lotteryQuestDict[id] = { id, desc };
      mgrAchievement.addLotteryQuestAchievement(id, true);
    }
  }

  static setActivityNum(delta: number): void {
    this.curActivityNum = Tools.clampf(this.curActivityNum + delta, 0, this.maxActivityNum);
    this.saveRecord();
  }

  /** Whether further points would be lost. */
  static isActivityFull(): boolean {
    return this.curActivityNum >= this.maxActivityNum;
  }

  static getActivityNum(): number {
    return Math.min(this.curActivityNum, this.showActivityNum);
  }

  static getDrawCount(): number {
    return Math.floor(this.curActivityNum / this.showActivityNum);
  }

  static isCanLottery(): boolean {
    return this.getDrawCount() > 0;
  }

  static tryOpenLottery(): void {
    mgrDirector.warpDialogWithSmallEffect('vLotteryDialog');
  }

  /** Whether a task of today can be claimed. */
  static isCanReward(): boolean {
    const tasks = Object.values(mgrAchievement.getLotteryQuestAchievementDatas());
    return tasks.some(({ state }) => state === QuestState.finished);
  }
}
