import { calendar } from '#engine/time/calendar';
import { Const, type CPartType } from '#game/Const';
import { listLike, readRecord } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg, type Row, type TableName } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrCosmetic } from '../dress/mgrCosmetic';

/** One contestant; all but the player are made on the device. */
export interface PvpData {
  uid: string;
  name: string;
  /** The outfit as text. */
  data: string;
  /** Of the player: the text has no place for it. */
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

export type Outfit = Pick<PvpData, 'data' | 'weight'>;
/** Some boards ask for the types of parts that may be worn. */
export type OutfitCreator = (types?: readonly CPartType[]) => Outfit;

/** What is saved of a board. Times are seconds since the epoch. */
export interface WeeklyRankState {
  pvpDatas: PvpData[];
  /** Nothing: no season runs. */
  seasonBeginTime: number | null;
  seasonEndTime: number;
  /** Of the season before, until its reward is taken; 0: none. */
  lastWeekRank: number;
}

type Boards = 'pvp_offline_db' | 'collection_offline_db' | 'pkmirror_offline_db' | 'sggame_offline_db';

/** What sets one board apart from the others. */
export interface WeeklyRankRules<State extends WeeklyRankState> {
  recordKey: string;
  /** What else is saved under that key. */
  fresh?: () => Omit<State, keyof WeeklyRankState>;
  /** Its first row says how many contestants come, and what they gain in a day. */
  table: Boards;
  /** The column of diamonds in `pvp_offline_week_reward_db`. */
  rewardField: keyof Row<'pvp_offline_week_reward_db'>;
  /** The scores of the others stay in this range. */
  scoreRange?: readonly [min: number, max: number];
  completeNewRow?: (row: PvpData) => void;
  /** Every day, when the ranks are known. */
  dress?: (rows: readonly PvpData[]) => void;
  /** The player's score as of now: her last rank counts it. */
  scorePlayer?: () => void;
  onSeasonEnd?: () => void;
  onSeasonBegin?: () => void;
  onNewDay?: () => void;
}

/** Of a save: what a row must have to stand on a board. */
const ROW = { uid: '', name: '', data: '', score: 0, params: { headIconIndex: 1 } };

const MAX_RANK_ITEM_COUNT = 100;
/** Contestants that catch up with a player who leads, and those of them who pass. */
const CHASERS = 15;
const PASSING = 3;
const NAME_TRIES = 20;

export const isPlayer = ({ uid }: PvpData): boolean => uid === mgrPlayer.getUid();

/** What she wore last. */
export const playerOutfit = (): Pick<PvpData, 'data' | 'faceId'> => ({
  data: mgrCosmetic.lastAvatarText,
  faceId: mgrCosmetic.lastFaceId,
});

/** A weekly ranking of the player among invented contestants, who grow in number and score from day to day. */
export class OfflineWeeklyRank<State extends WeeklyRankState = WeeklyRankState> {
  state!: State;
  createOutfit: OutfitCreator | null = null;

  constructor(readonly rules: WeeklyRankRules<State>) {}

  load(): void {
    const noWeek: WeeklyRankState = {
      pvpDatas: listLike(ROW) as PvpData[],
      seasonBeginTime: 0,
      seasonEndTime: 0,
      lastWeekRank: 0,
    };
    const { fresh, recordKey } = this.rules;
    this.state = readRecord(mgrRecord.getData(recordKey), { ...noWeek, ...fresh?.() } as State);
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

  /** A season that begins later than now goes on as that of this week: the player keeps her place. */
  cutTimes(): void {
    const { seasonBeginTime } = this.state;
    // a damaged save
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
    this.#cut();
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
    this.state.lastWeekRank = this.getPlayerData()?.rank ?? this.state.lastWeekRank;
    this.state.pvpDatas = [];
    this.state.seasonBeginTime = null;
    this.rules.onSeasonEnd?.();
    this.save();
  }

  // ---- scores ----

  /**
   * What a day brings to the others; the player's score is what she has done, or her next win would throw her back. If she
   * leads, some of them are ahead again.
   */
  doRandomLike(min = 0, max = min): void {
    const { scoreRange } = this.rules;
    // some boards meet their contestants in the middle of it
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

  /** Saves only when somebody has moved. */
  sortAndRankPvpDatas(): void {
    const rows = Tools.sortArrayByField(this.state.pvpDatas, '-score');
    const bMoved = rows.some(({ rank }, i) => rank !== i + 1);
    for (const [i, row] of rows.entries()) row.rank = i + 1;
    this.state.pvpDatas = rows;
    if (bMoved) this.save();
  }

  // ---- rows ----

  /** The rows themselves; without a number all of them. */
  getPvpDatas(n?: number): PvpData[] {
    this.sortAndRankPvpDatas();
    const { pvpDatas } = this.state;
    const second = pvpDatas.findIndex((row, i) => isPlayer(row) && pvpDatas.findIndex(isPlayer) < i);
    if (second >= 0) {
      pvpDatas.splice(second, 1);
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

  /** The player joins, or shows something new. */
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
    // whoever has only as much stands behind her
    pvpDatas.unshift(row);
    this.sortAndRankPvpDatas();
    this.save();
  }

  updatePlayerUid(oldUid: string, uid: string): void {
    for (const row of this.state.pvpDatas) if (row.uid === oldUid) row.uid = uid;
    this.save();
  }

  createRandomData(): PvpData {
    const row: PvpData = {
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

  /** When all names are taken, one with a number. */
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

  /** null when there is none, or when it was taken. */
  tryGetLastWeekRankReward(): [itemId: number, amount: number] | null {
    const { lastWeekRank } = this.state;
    if (!lastWeekRank) return null;
    const rows = mgrCfg.getDbAndSortByField('pvp_offline_week_reward_db', 'id');
    const reached = rows.find(({ rankMax }) => lastWeekRank <= rankMax);
    return [Const.ITEM_ID_RMB, reached?.[this.rules.rewardField] || rows.at(-1)!.rewardAmount];
  }

  /** Pays nothing itself. */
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

  /** A player further down takes the last place, behind whoever stood directly above. */
  #cut(): void {
    const rows = this.state.pvpDatas;
    const below = rows.findIndex(isPlayer) - (MAX_RANK_ITEM_COUNT - 1);
    if (below > 0) rows.splice(MAX_RANK_ITEM_COUNT - 2, below);
    rows.splice(MAX_RANK_ITEM_COUNT);
  }
}

export const randomId = (table: TableName): number =>
  Number(Tools.randomGotOneArrayData(Object.keys(mgrCfg.getDb(table) ?? {})) ?? 0);
