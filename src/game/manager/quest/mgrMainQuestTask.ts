import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { mgrConcert } from '../activity/mgrConcert';
import { mgrOfflinePvp } from '../contest/mgrOfflinePvp';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { type BoardType, mgrMerge } from '../merge/mgrMerge';

declare global {
  interface Messages {
    ON_MSG_MAIN_QUEST_REFRESH: void;
  }
}

const MERGE_VIEW = 'vMergeDialog';
const CONCERT_VIEW = 'vConcertPosterDialog';
const ROOMS_VIEW = 'vPvpBoxListDialog';
/** Baselines that have not been taken today. */
const NO_COUNT = -1;
const NO_BOARD = '-1';

/** The checks that a task can name in `curFunCount`. */
const CHECKS = [
  'calcMergeSuitMaxLevel',
  'calcMergeSuitMaxLevel1',
  'calcPkMirrorEndCount',
  'calcPvpListEndCount',
  'calcSmallGameMainEndCount',
  'calcConcertPosterEndCount',
] as const;

/**
 * What the player had reached when a check first ran today. Her progress is counted from there. Of the two for merges, one
 * belongs to the first task of the day and the other to later ones.
 */
const COUNT_BASELINES = {
  lastMergeSuitMaxLevel: NO_COUNT,
  lastMergeSuitMaxLevel1: NO_COUNT,
  lastPkMirrorEndCount: NO_COUNT,
  lastPvpListEndCount: NO_COUNT,
  lastSmallGameMainEndCount: NO_COUNT,
  lastConcertPosterEndCount: NO_COUNT,
};
/** The boards that the merge tasks are about. */
const BOARD_BASELINES = { lastMinMergeType: NO_BOARD, lastMinMergeType1: NO_BOARD };

/** The tasks of the quest button, one at a time. Each day begins with the first one. */
export class mgrMainQuestTask extends withRecord(
  'main_quest_task',
  {
    questId: 1,
    /** Done, and not yet claimed. */
    questType: false,
    curPvpListEndCount: 0,
    curSmallGameMainEndCount: 0,
    curConcertPosterEndCount: 0,
    baselines: { ...COUNT_BASELINES, ...BOARD_BASELINES },
  },
  {
    curPvpListEndCount: 'pvpListEndCount',
    curSmallGameMainEndCount: 'smallGameMainEndCount',
    curConcertPosterEndCount: 'concertPosterEndCount',
  },
) {
  static override place = 51;

  static questList: Row<'daily_quest_main_task_db'>[] = [];

  static override loadRecord(): void {
    super.loadRecord();
    this.questList = Object.values(mgrCfg.getDb('daily_quest_main_task_db') ?? []);
  }

  static override refreshDailyData(): void {
    this.beginRecord();
    this.saveRecord();
  }

  static override refreshGoals(): void {
    this.refreshMainQuest();
    this.#sendRefresh();
  }

  /** The current task; undefined after the last one, or if it can't be done any more. */
  static getQuest(): Row<'daily_quest_main_task_db'> | undefined {
    return this.#isOutOfReach() ? undefined : this.#row();
  }
  static getQuestId(): number {
    return this.questId;
  }
  static getQuestState(): boolean {
    return this.questType;
  }
  static setQuestState(bDone: boolean): void {
    this.questType = bDone;
  }

  static addQuestId(): void {
    this.questId++;
    this.questType = false;
    this.saveRecord();
    this.refreshMainQuest();
    this.#sendRefresh();
  }

  static addPvpListEndCount(n = 1): void {
    this.curPvpListEndCount += n;
    this.saveRecord();
    this.refreshMainQuest();
  }
  static addSmallGameMainEndCount(n = 1): void {
    this.curSmallGameMainEndCount += n;
    this.saveRecord();
    this.refreshMainQuest();
  }
  /** The games in the town that count for its tasks. */
  static countGames(): number {
    const { lastSmallGameMainEndCount: before } = this.baselines;
    return before === NO_COUNT ? 0 : this.curSmallGameMainEndCount - before;
  }
  static addConcertPosterEndCount(n = 1): void {
    this.curConcertPosterEndCount += n;
    this.saveRecord();
    this.refreshMainQuest();
  }

  /** The board that the merge task is about. */
  static getMergeType(): string {
    if (this.questId === 1) {
      if (this.baselines.lastMinMergeType === NO_BOARD) this.calcMergeSuitMaxLevel();
      return this.baselines.lastMinMergeType;
    }
    if (this.baselines.lastMinMergeType1 === NO_BOARD) this.calcMergeSuitMaxLevel1();
    return this.baselines.lastMinMergeType1;
  }

  // ---- checks ----

  /** Checks whether the current task is done by now. A task that can't be done any more is skipped. */
  static refreshMainQuest(): void {
    const check = CHECKS.find((name) => name === this.#row()?.curFunCount);
    if (check) this[check]();
    if (this.#isOutOfReach()) this.addQuestId();
  }

  static calcMergeSuitMaxLevel(): void {
    this.#checkBoard('lastMinMergeType', 'lastMergeSuitMaxLevel');
  }
  static calcMergeSuitMaxLevel1(): void {
    this.#checkBoard('lastMinMergeType1', 'lastMergeSuitMaxLevel1');
  }
  static calcPkMirrorEndCount(): void {
    this.#checkCount('lastPkMirrorEndCount', mgrPlayer.getItemAmount(Const.ITEM_ID_MIRROR_STAR));
  }
  static calcPvpListEndCount(): void {
    this.#checkCount('lastPvpListEndCount', this.curPvpListEndCount);
  }
  static calcSmallGameMainEndCount(): void {
    this.#checkCount('lastSmallGameMainEndCount', this.curSmallGameMainEndCount);
  }
  static calcConcertPosterEndCount(): void {
    this.#checkCount('lastConcertPosterEndCount', this.curConcertPosterEndCount);
  }

  static #checkBoard(
    board: keyof typeof BOARD_BASELINES,
    level: 'lastMergeSuitMaxLevel' | 'lastMergeSuitMaxLevel1',
  ): void {
    const { baselines } = this;
    if (baselines[board] === NO_BOARD) baselines[board] = mgrMerge.getAllSuitMinLevelType();
    this.#checkCount(level, this.#levelOf(baselines[board]));
  }

  static #checkCount(baseline: keyof typeof COUNT_BASELINES, count: number): void {
    const { baselines } = this;
    // a count can fall: a lost season duel costs stars
    if (baselines[baseline] === NO_COUNT || count < baselines[baseline]) {
      baselines[baseline] = count;
      this.saveRecord();
      this.#sendRefresh();
    }
    this.#finishAt(baselines[baseline], count);
  }

  static #finishAt(baseline: number, count: number): void {
    const quest = this.#row();
    if (!quest || count < baseline + quest.countDelat) return;
    if (!this.questType) {
      this.questType = true;
      this.saveRecord();
    }
    this.#sendRefresh();
  }

  static #row(): Row<'daily_quest_main_task_db'> | undefined {
    return this.questList[this.questId - 1];
  }
  /** Whether the task can't be done now: the concert is closed, no room is free today, or no board has a further level. */
  static #isOutOfReach(): boolean {
    if (this.questType) return false;
    const place = this.#row()?.jumpName;
    if (place === CONCERT_VIEW) return !mgrConcert.isOpen();
    if (place === ROOMS_VIEW) return !mgrOfflinePvp.countShowsToday();
    if (place !== MERGE_VIEW) return false;
    return mgrMerge.typeList.every((type) => !mgrMerge.tables.level(type, mgrMerge.getLevelByType(type) + 1));
  }
  static #levelOf(type: string): number {
    return mgrMerge.getLevelByType(Number(type) as BoardType);
  }
  static #sendRefresh(): void {
    this.sendMsg('ON_MSG_MAIN_QUEST_REFRESH');
  }
}
