import { Manager } from '../../../zuframework/manager/Manager';
import { entriesLike, readRecord } from '../../../zuframework/utils/readRecord';
import { Timer } from '../../../zuframework/utils/Timer';
import { Tools } from '../../../zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrRecord } from '../core/mgrRecord';
import { mgrAchievement } from './mgrAchievement';

const RECORD_KEY = 'lottery_quest';
const CHECK_TIME = 1;
const CATEGORY = 3;

/** Six tasks a day; those done fill the activity points that the wheel takes. */
export class mgrLotteryQuest extends Manager {
  static readonly randomMaxCount = 6;
  static readonly maxActivityNum = 60;
  /** For one draw, and the most that is shown. */
  static readonly showActivityNum = 30;

  static lotteryQuestDict: Record<string, { id: number; desc: string }> = {};
  static lastDailyRefreshTime = 0;
  static curActivityNum = 0;
  /** A task of today is done and not yet claimed. */
  static bCanReward = false;

  static override onLoad(): void {
    super.onLoad();
    this.bCanReward = false;
    this.loadRecord();
    Timer.callLoop(CHECK_TIME, () => this.onTimerLoop());
  }

  static override loadRecord(): void {
    super.loadRecord();
    const saved = readRecord(mgrRecord.getData(RECORD_KEY), {
      dailyQuestDict: entriesLike({ id: 0, desc: '' }),
      lastDailyRefreshTime: 0,
      curActivityNum: 0,
    });
    this.lotteryQuestDict = saved.dailyQuestDict;
    this.lastDailyRefreshTime = saved.lastDailyRefreshTime;
    this.curActivityNum = saved.curActivityNum;
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData(RECORD_KEY, {
      dailyQuestDict: this.lotteryQuestDict,
      lastDailyRefreshTime: this.lastDailyRefreshTime,
      curActivityNum: this.curActivityNum,
    });
  }

  static onTimerLoop(): void {
    this.refreshDailyData();
  }

  /** Also on a day whose tasks were never picked. */
  static refreshDailyData(): void {
    const now = Tools.time();
    const bPicked = Object.keys(this.lotteryQuestDict).length > 0;
    if (bPicked && Tools.isOneDay(now, this.lastDailyRefreshTime)) return;
    mgrAchievement.cleanLotteryQuestAchievement();
    this.lastDailyRefreshTime = now;
    this.loadTask();
    this.saveRecord();
  }

  /** One task of a group at most; a group with more of them comes more often. */
  static loadTask(): void {
    this.lotteryQuestDict = {};
    let pool = Object.values(mgrCfg.getDb('achievement_db') ?? {}).filter(
      ({ category }) => category === CATEGORY,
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

  static getActivityNum(): number {
    return Math.min(this.curActivityNum, this.showActivityNum);
  }

  static isCanLottery(): boolean {
    return this.curActivityNum >= this.showActivityNum;
  }

  static tryOpenLottery(): void {
    mgrDirector.openDialog('vLotteryDialog');
  }

  static isCanReward(): boolean {
    return this.bCanReward;
  }
  static setBCanRewarState(bCanReward: boolean): void {
    this.bCanReward = bCanReward;
  }
}
