import { calendar } from '#engine/time/calendar';
import { Const, type CPartType } from '#game/Const';
import { listLike, readRecord } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg, type Row, type TableName } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrCosmetic } from '../dress/mgrCosmetic';

/** A row of the board: the player, or an invented contestant. */
export interface SavedPvpData {
  uid: string;
  name: string;
  /** The outfit as text, see `sAvatar`. */
  data: string;
  /** The player's face, which is not part of that text. */
  faceId?: number;
  score: number;
  /** From 1; 0 before the first sort. */
  rank: number;
  weight: number;
  params: { headIconIndex: number; selfTalkStrIndex?: number };
  subject?: string;
  /** Gifts that the player has sent today. */
  giftCount?: number;
  ownPartCount?: number;
}

/** The same for all others: only the boards write into it. */
export type PvpData = Readonly<SavedPvpData>;

export type Outfit = Pick<PvpData, 'data' | 'weight'>;
/** Creates a random outfit. Some boards limit it to certain types of parts. */
export type OutfitCreator = (types?: readonly CPartType[]) => Outfit;

/** The saved state of a board. Times are seconds since the epoch. */
export interface WeeklyRankState {
  pvpDatas: SavedPvpData[];
  /** null or 0 while no season runs. */
  seasonBeginTime: number | null;
  seasonEndTime: number;
  /** The player's rank in the last season, until she has taken the reward for it; 0: none. */
  lastWeekRank: number;
  /** When that season ended. */
  lastWeekEnd: number;
}

type Boards = 'pvp_offline_db' | 'collection_offline_db' | 'pkmirror_offline_db' | 'sggame_offline_db';

/** What is different from board to board. */
export interface WeeklyRankRules<State extends WeeklyRankState> {
  recordKey: string;
  /** Further fields of the saved state, with the values of a new game. */
  fresh?: () => Omit<State, keyof WeeklyRankState>;
  /** The row 1 of this table says how many contestants join, and what they gain in a day. */
  table: Boards;
  /** The column of diamonds in `pvp_offline_week_reward_db`. */
  rewardField: keyof Row<'pvp_offline_week_reward_db'>;
  /** Limits the scores of the invented contestants. */
  scoreRange?: readonly [min: number, max: number];
  completeNewRow?: (row: SavedPvpData) => void;
  /** Dresses the contestants. Runs each day, after they have been ranked. */
  dress?: (rows: readonly SavedPvpData[]) => void;
  /** Brings the player's score up to date before a season ends with her final rank. */
  scorePlayer?: () => void;
  onSeasonEnd?: () => void;
  onSeasonBegin?: () => void;
  onNewDay?: () => void;
}

/** The fields that a saved row must have. Others are dropped when the save is read. */
const ROW = { uid: '', name: '', data: '', score: 0, params: { headIconIndex: 1 } };

const MAX_RANK_ITEM_COUNT = 100;
/** When the player leads, so many contestants come close to her score, and some of them pass her. */
const CHASERS = 15;
const PASSING = 3;
const NAME_TRIES = 20;

export const isPlayer = ({ uid }: PvpData): boolean => uid === mgrPlayer.getUid();

/** The outfit that the player wore last. */
export const playerOutfit = (): Pick<PvpData, 'data' | 'faceId'> => ({
  data: mgrCosmetic.lastAvatarText,
  faceId: mgrCosmetic.lastFaceId,
});

/** A weekly board of the player and invented contestants. Each day more of them join, and their scores rise. */
export class OfflineWeeklyRank<State extends WeeklyRankState = WeeklyRankState> {
  state!: State;
  createOutfit: OutfitCreator | null = null;

  constructor(readonly rules: WeeklyRankRules<State>) {}

  load(): void {
    const noSeason: WeeklyRankState = {
      pvpDatas: listLike(ROW) as SavedPvpData[],
      seasonBeginTime: 0,
      seasonEndTime: 0,
      lastWeekRank: 0,
      lastWeekEnd: 0,
    };
    const { fresh, recordKey } = this.rules;
    this.state = readRecord(mgrRecord.getData(recordKey), { ...noSeason, ...fresh?.() } as State);
  }

  save(): void {
    mgrRecord.setData(this.rules.recordKey, this.state);
  }

  // ---- days and seasons ----

  refreshDailyData(): void {
    this.tryUpdateRank();
    this.rules.onNewDay?.();
    this.save();
  }

  /** If the season lies in the future, because the clock went back, it becomes the season of this week. */
  cutTimes(): void {
    const { seasonBeginTime } = this.state;
    // there is always a season, unless the save is damaged
    if (!seasonBeginTime) this.refreshDailyData();
    else if (seasonBeginTime > Tools.time()) this.#setWeek();
    this.save();
  }

  tryUpdateRank(): void {
    const { seasonBeginTime, seasonEndTime } = this.state;
    if (!seasonBeginTime || Tools.time() >= seasonEndTime) this.startSeason();
    const row = this.#numbers();
    this.#addRows(row.dailyCountMin, row.dailyCountMax);
    this.doRandomLike(row.dailyLikeCountMin, row.dailyLikeCountMax);
    this.sortAndRankPvpDatas();
    this.#dropLastRows();
    this.rules.dress?.(this.state.pvpDatas);
    this.save();
  }

  startSeason(): void {
    this.stopSeason();
    this.#setWeek();
    const { initCountMin, initCountMax } = this.#numbers();
    this.#addRows(initCountMin, initCountMax);
    this.sortAndRankPvpDatas();
    this.rules.onSeasonBegin?.();
    this.save();
  }

  #setWeek(): void {
    this.state.seasonBeginTime = calendar.weekStart();
    this.state.seasonEndTime = calendar.nextSunday();
  }

  stopSeason(): void {
    this.rules.scorePlayer?.();
    const { rank } = this.getPlayerData() ?? {};
    if (rank) Object.assign(this.state, { lastWeekRank: rank, lastWeekEnd: this.state.seasonEndTime });
    this.state.pvpDatas = [];
    this.state.seasonBeginTime = null;
    this.rules.onSeasonEnd?.();
    this.save();
  }

  // ---- scores ----

  /**
   * Raises the scores of the invented contestants as after a day. The player's own score only ever counts what she has done.
   * If she leads, some contestants pass her.
   */
  doRandomLike(min = 0, max = min): void {
    const { scoreRange } = this.rules;
    // on some boards contestants join with a higher first score
    const numbers: Partial<Row<'sggame_offline_db'>> = this.#numbers();
    const { firstScoreMin = min, firstScoreMax = max } = numbers;
    for (const row of this.state.pvpDatas) {
      if (isPlayer(row)) continue;
      if (scoreRange) {
        const gain = row.score ? Tools.random(min, max) : Tools.random(firstScoreMin, firstScoreMax);
        row.score = Tools.clampf(row.score + gain, ...scoreRange);
      } else if (!(row.rank >= 1 && row.rank <= 3 && row.score > 0)) {
        row.score += Tools.random(min, max);
      }
    }
    this.adaptRankScore(min, max);
  }

  adaptRankScore(min = 0, max = min): void {
    const rows = this.state.pvpDatas;
    const player = rows.find(isPlayer);
    if (!player || rows.some(({ score }) => score > player.score)) return;
    const highest = this.rules.scoreRange?.[1] ?? Number.POSITIVE_INFINITY;
    for (const [i, row] of Tools.randomGotArrayDatas(rows, CHASERS).entries()) {
      const distance = Tools.random(min, max);
      if (row !== player) row.score = Math.min(highest, player.score + (i < PASSING ? distance : -distance));
    }
  }

  /** Saves only if a rank has changed. */
  sortAndRankPvpDatas(): void {
    const rows = Tools.sortArrayByField(this.state.pvpDatas, '-score');
    const bMoved = rows.some(({ rank }, i) => rank !== i + 1);
    for (const [i, row] of rows.entries()) row.rank = i + 1;
    this.state.pvpDatas = rows;
    if (bMoved) this.save();
  }

  // ---- rows ----

  /** The first `n` rows, or all. These are the rows themselves, not copies. */
  getPvpDatas(n?: number): PvpData[] {
    this.sortAndRankPvpDatas();
    const { pvpDatas } = this.state;
    const [, second] = pvpDatas.filter(isPlayer);
    if (second) {
      pvpDatas.splice(pvpDatas.indexOf(second), 1);
      this.sortAndRankPvpDatas();
    }
    return this.state.pvpDatas.slice(0, n || undefined);
  }

  getPlayerData(): PvpData | null {
    const at = this.state.pvpDatas.findIndex(isPlayer);
    if (at < 0) return null;
    const row = this.state.pvpDatas[at]!;
    row.rank = at + 1;
    return row;
  }

  /** Adds the player to the board, or changes her row. */
  placePlayer(shown: Partial<PvpData>): void {
    const { pvpDatas } = this.state;
    const at = pvpDatas.findLastIndex(isPlayer);
    const row = at < 0 ? this.createRandomData() : pvpDatas.splice(at, 1)[0]!;
    const player = {
      uid: mgrPlayer.getUid(),
      name: mgrPlayer.getName() ?? '',
      faceId: mgrCosmetic.lastFaceId,
    };
    Object.assign(row, player, shown);
    row.params.headIconIndex = mgrPlayer.getHeadIconIndex();
    // first in the list, she stands before others with the same score
    pvpDatas.unshift(row);
    this.sortAndRankPvpDatas();
    this.save();
  }

  updatePlayerUid(oldUid: string, uid: string): void {
    for (const row of this.state.pvpDatas) if (row.uid === oldUid) row.uid = uid;
    this.save();
  }

  createRandomData(): SavedPvpData {
    const row: SavedPvpData = {
      uid: zu.format('random_%06d', this.state.pvpDatas.length + 1),
      name: this.createUniqueRandomName(),
      data: '',
      score: 0,
      rank: 0,
      weight: 1,
      params: { headIconIndex: randomId('player_head_icon_db') },
      ...this.createOutfit?.(),
    };
    this.rules.completeNewRow?.(row);
    return row;
  }

  /** If every name it draws is taken, it adds a number. */
  createUniqueRandomName(): string {
    const taken = new Set(this.state.pvpDatas.map(({ name }) => name));
    let name = mgrPlayer.createRandomName();
    for (let i = 1; i < NAME_TRIES && taken.has(name); i++) name = mgrPlayer.createRandomName();
    if (!taken.has(name)) return name;
    let n = 2;
    while (taken.has(`${name}${n}`)) n++;
    return `${name}${n}`;
  }

  // ---- the reward of last week ----

  /** null if there is none, or if it has been taken. */
  tryGetLastWeekRankReward(): [itemId: number, amount: number] | null {
    const { lastWeekRank } = this.state;
    if (!lastWeekRank) return null;
    const rows = mgrCfg.getDbAndSortByField('pvp_offline_week_reward_db', 'id');
    const reached = rows.find(({ rankMax }) => lastWeekRank <= rankMax);
    return [Const.ITEM_ID_RMB, reached?.[this.rules.rewardField] || rows.at(-1)!.rewardAmount];
  }

  /** Whether the reward is for an earlier week than the last one, as after a holiday. */
  isWeekRewardOld(): boolean {
    const { lastWeekRank, lastWeekEnd } = this.state;
    return lastWeekRank > 0 && lastWeekEnd > 0 && lastWeekEnd < calendar.weekStart();
  }

  /** Takes the reward, which the caller has to grant. */
  tryReceiveWeekReward(): [itemId: number, amount: number] | null {
    const reward = this.tryGetLastWeekRankReward();
    if (!reward) return null;
    this.state.lastWeekRank = 0;
    this.save();
    return reward;
  }

  #numbers(): Row<Boards> {
    return mgrCfg.get(this.rules.table, 1);
  }

  #addRows(min = 0, max = min): void {
    for (let n = Tools.random(min, max); n > 0; n--) this.state.pvpDatas.push(this.createRandomData());
  }

  /** Shortens the board to its full length. A player further down moves up to the last place, behind the row above her. */
  #dropLastRows(): void {
    const rows = this.state.pvpDatas;
    const below = rows.findIndex(isPlayer) - (MAX_RANK_ITEM_COUNT - 1);
    if (below > 0) rows.splice(MAX_RANK_ITEM_COUNT - 2, below);
    rows.splice(MAX_RANK_ITEM_COUNT);
  }
}

export const randomId = (table: TableName): number =>
  Number(Tools.randomGotOneArrayData(Object.keys(mgrCfg.getDb(table) ?? {})) ?? 0);
