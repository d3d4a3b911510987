import { Const, QuestState, SignState } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrAchievement } from './mgrAchievement';
import { mgrSign } from './mgrSign';

const CATEGORY = 3;
/** Counts the merges on one board. */
const MERGES = '_calcCount25';

/** Who has made every sign there is can't make another one, nor does a full board merge. */
const canBeDone = ({ targetType, data1: board, data2: merges }: Row<'achievement_db'>): boolean => {
  const target = mgrCfg.get('achievement_target_db', targetType);
  if (target?.calcCountHandlerName === MERGES) return mgrMerge.mergesLeft(board, merges) >= merges;
  const bSign = Object.values(target?.dynamicReceiveItemIds ?? {}).includes(Const.ITEM_ID_TASK_SIGN);
  return !bSign || mgrSign.getState() !== SignState.signOver;
};

/** Six tasks a day; those done fill the activity points that the wheel takes. */
export class mgrLotteryQuest extends withRecord(
  'lottery_quest',
  { lotteryQuestDict: entriesLike({ id: 0, desc: '' }), curActivityNum: 0 },
  { lotteryQuestDict: 'dailyQuestDict' },
) {
  static override place = 46;

  static readonly randomMaxCount = 6;
  static readonly maxActivityNum = 60;
  /** For one draw, and the most that is shown. */
  static readonly showActivityNum = 30;

  static override refreshDailyData(): void {
    mgrAchievement.cleanLotteryQuestAchievement();
    this.loadTask();
    this.saveRecord();
  }

  /** A save may have no tasks for the day. */
  static override refreshGoals(): void {
    if (!Object.keys(this.lotteryQuestDict).length) this.refreshDailyData();
  }

  /** One task of a group at most; a group with more of them comes more often. */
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

  /** More would be lost. */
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

  /** A task of today is done and not yet claimed. */
  static isCanReward(): boolean {
    const tasks = Object.values(mgrAchievement.getLotteryQuestAchievementDatas());
    return tasks.some(({ state }) => state === QuestState.finished);
  }
}
