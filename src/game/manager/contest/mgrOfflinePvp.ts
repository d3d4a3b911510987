/*
 * Keeps the weekly dress contest and is the single entrance to it for the rest of the game.
 * `OfflineWeeklyRank` owns the state and calls the hooks given in `onLoad` when a day or a season
 * turns; the functions for the rooms come from `rooms.ts`, which reads and writes the same state
 * through this class. Gifts from shows flow into the player's score by way of `refreshPlayerData`,
 * and likes raise the score of an entry directly. What changes the state here has to save it as
 * well.
 */
import { Const } from '#game/Const';
import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { type LevelRow, levelRow } from './levelRow';
import { likeTickets } from './likeTickets';
import { E_PLAYER_BOX_STATE, LOCKED, type PlayerBox, room, SHOW_TIME } from './live/room';
import * as rooms from './live/rooms';
import {
  isPlayer,
  OfflineWeeklyRank,
  type PvpData,
  randomId,
  type WeeklyRankState,
} from './OfflineWeeklyRank';
import { dressByRank, outfitWeight, randomOutfit } from './outfits';
import { subjects } from './subjects';
import { WeeklyRankManager } from './WeeklyRankManager';

export { E_PLAYER_BOX_STATE, type PlayerBox };

interface PvpState extends WeeklyRankState {
  /**
   * null until a season has begun.
   */
  seasonSubjectId: number | null;
  historyLikedNum: number;
  historyLotteryNum: number;
  receiveDailyRewardTime: number;
  playerBoxes: Record<string, PlayerBox>;
  /** Gifts of this season's shows that the player has collected. */
  playerReceivedScore: number;
  bFirst: boolean;
}

/** The weekly dress contest: a board ranked by gifts, and the six live rooms in which the player earns them. */
export class mgrOfflinePvp extends WeeklyRankManager {
  static override place = 22;

  static readonly SHOWING_DURATION = SHOW_TIME;

  static override onLoad(): void {
    super.onLoad();
    // The rank must exist before `loadRecord` runs, because `state` is read from it.
    this.rank = new OfflineWeeklyRank<PvpState>({
      recordKey: 'offline_pvp_v2',
      fresh: () => ({
        seasonSubjectId: null,
        historyLikedNum: 0,
        historyLotteryNum: 0,
        receiveDailyRewardTime: Tools.time(),
        playerBoxes: entriesLike(LOCKED),
        playerReceivedScore: 0,
        bFirst: true,
      }),
      table: 'pvp_offline_db',
      rewardField: 'pvpRewardRmbAmount',
      // Gives a generated contestant the fields that this contest needs beyond the common ones.
      completeNewRow: (row) => {
        row.weight = 1;
        row.subject = this.getRandomSubject();
        row.giftCount = 0;
        row.params.selfTalkStrIndex = randomId('pvp_offline_show_talk_db');
      },
      dress: (rows) => dressByRank('pvp_offline_human_rank_part_config_db', rows),
      scorePlayer: () => this.refreshPlayerData(),
      // Gifts collected so far belong to the old season. A show that isn't collected yet keeps its
      // gifts in the room, so they count towards the new one.
      onSeasonEnd: () => {
        this.state.playerReceivedScore = 0;
        this.refreshBoxState();
      },
      onSeasonBegin: () => {
        this.state.seasonSubjectId = this.getRandomSubjectId();
      },
      // Gifts are counted by day, and the first balloon with a part is certain again.
      onNewDay: () => {
        for (const row of this.state.pvpDatas) row.giftCount = 0;
        this.bFirst = true;
      },
    });
    this.setRandomDataCreator(randomOutfit);
    this.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const { seasonSubjectId } = this.state;
    // The table may no longer have the subject in the save, which is then replaced by another.
    // null is left for the start of a season to fill.
    if (seasonSubjectId && !mgrCfg.get('pvp_offline_subject_db', seasonSubjectId))
      this.state.seasonSubjectId = this.getRandomSubjectId();
    // Must follow the loading, so that saved rooms are kept and just the missing ones are added.
    rooms.addMissingBoxes();
    this.saveRecord();
  }

  /**
   * The rooms have times of their own, which must be corrected along with those of the board.
   */
  static override cutTimes(): void {
    super.cutTimes();
    rooms.cutTimes();
  }

  static get state(): PvpState {
    return this.rank.state;
  }

  static get seasonSubjectId(): number | null {
    return this.state.seasonSubjectId;
  }

  /** Whether today's first balloon with a part is still to come. That part is given for certain. */
  static get bFirst(): boolean {
    return this.state.bFirst;
  }
  static set bFirst(on: boolean) {
    this.state.bFirst = on;
  }

  // ---- contestants ----

  /** All but the player: what she gives herself would be lost. */
  static get #others(): PvpData[] {
    // A private static member exists on this class alone, so methods that use it must be called on
    // `mgrOfflinePvp` itself and not on a subclass.
    return this.getPvpDatas().filter((row) => !isPlayer(row));
  }

  /** Copies of `n` other contestants at random, with a number of gifts that fits their outfit. */
  static getRandomPvpDatas(n: number): PvpData[] {
    const { boxWeightToGiftAmountRatio: ratio } = mgrCfg.get('pvp_offline_db', 1);
    // The clone comes first because the scores are replaced: the real board must not change. A
    // weight of 100, a ratio of 10 and a roll of 50 give 500 gifts.
    const copies = zu.clone(Tools.randomGotArrayDatas(this.#others, n)).map((copy) => ({
      ...copy,
      score: Math.ceil((outfitWeight(copy.data) * ratio * Tools.random(100)) / 100),
    }));
    return Tools.sortArrayByField(copies, '-score');
  }

  static getPkList(): PvpData[] {
    return Tools.randomGotArrayDatas(this.#others, 1);
  }

  static like(uid: string, amount = 1, bNoCost = false): void {
    for (const row of this.state.pvpDatas) if (row.uid === uid) row.score += amount;
    // Ranks are stored in the rows, so a changed score needs a new order at once.
    this.sortAndRankPvpDatas();
    // A free like leaves tickets, lottery and history untouched.
    if (!bNoCost) {
      likeTickets.use();
      this.state.historyLikedNum++;
    }
    this.saveRecord();
  }

  static addGiftNum(uid: string): void {
    // Older rows may lack the count, which then starts from 0.
    for (const row of this.state.pvpDatas) if (row.uid === uid) row.giftCount = (row.giftCount ?? 0) + 1;
    this.saveRecord();
  }

  /** Without a subject a random one is taken; without a face, that of her last outfit. `boxIndex` 0 stands for no room. */
  static replacePlayerData(data: string, weight: number, boxIndex = 0, subject = '', faceId = 0): void {
    const box = this.getBox(boxIndex);
    if (box) box.subject = subject || this.getRandomSubject();
    const shown = { data, weight, subject: subject || this.getRandomSubject() };
    // The key is left out rather than set to 0, so that it can't overwrite the known face.
    this.rank.placePlayer(faceId ? { ...shown, faceId } : shown);
  }

  static getLevelTemplateByStar(score?: number): LevelRow {
    // `levelRow` takes the first row that reaches the score, so the rows must be in ascending
    // order. If the lowest level reaches up to 100 and the next has `basicStarNum` 101 and
    // `starNum` 50, a score of 120 falls into the second, which ends at 150. No score counts as 0.
    return levelRow(mgrCfg.getDbAndSortByField('pvp_offline_level_db', 'id'), score);
  }
  static getShowLevelTemplate(score?: number): LevelRow {
    return this.getLevelTemplateByStar(score);
  }

  static getRandomSubject(): string {
    return subjects.random().name;
  }
  static getRandomSubjectId(): number {
    return subjects.random().id;
  }
  static findSubjectIdBySubject = subjects.idOf;

  // ---- the player's rooms, 1 to 6 ----

  static getBox(index: number | string): PlayerBox | undefined {
    return this.state.playerBoxes[index];
  }
  static isBoxUnlocked(index: number | string): boolean {
    const box = this.getBox(index);
    return !!box && box.state !== E_PLAYER_BOX_STATE.locked;
  }
  /**
   * `rooms.ts` imports this class in turn, and these fields are read while the class is being
   * defined. That works in either order of loading because `rooms.ts` exports function
   * declarations, which exist before its code runs. An arrow function in a `const` there could be
   * read too early and throw.
   */
  static findReadyBox = rooms.findReadyBox;
  static countShowsToday = rooms.countShowsToday;
  static hasShow = rooms.hasShow;
  static unlockBox = rooms.unlockBox;
  static startBoxShow = rooms.startBoxShow;
  /**
   * Gives 0 for a room that doesn't exist or has no show.
   */
  static calcBoxCurrScore(index: number | string): number {
    return room.scoreOf(this.getBox(index));
  }
  static getSurplusLiveTime = rooms.getSurplusLiveTime;
  static refreshBoxState = rooms.refreshBoxState;
  static calcBoxRewards = rooms.calcBoxRewards;
  static receiveBoxReward = rooms.receiveBoxReward;
  static refreshPlayerData = rooms.refreshPlayerData;
  static getPlayerBestAvatarData = rooms.getPlayerBestAvatarData;
  static setAvatarPartByIndex = rooms.setAvatarPartByIndex;
  static getAvatarUsedPartIdsByIndex(index: number | string): number[] | null {
    return this.getBox(index)?.avatarPartIds ?? null;
  }
  /**
   * The same ids as keys, for a quick test whether a part is in use.
   */
  static getAllBoxUsedPartIdDict(): Record<number, true> {
    return Object.fromEntries(rooms.getAllBoxUsedPartIds().map((id) => [id, true]));
  }

  // ---- likes, lottery and badges of the live room ----

  static getLikeCount = likeTickets.count;
  static getAdLikeCount = likeTickets.videos;
  static getAllLikeCount(): number {
    return this.getLikeCount()[0] + this.getAdLikeCount();
  }
  static addLikeCount(delta: number, reason?: string): void {
    likeTickets.add(delta, reason);
    this.saveRecord();
  }
  /**
   * Pays for a choice without raising a score. Unlike `like`, it doesn't add to the history.
   */
  static onChoosedHandler(): void {
    likeTickets.use();
    this.saveRecord();
  }

  static getBoxBadgeCount = rooms.getBoxBadgeCount;
  /**
   * What the player can still do: likes with tickets or after a video, rooms to start and rewards
   * to collect.
   */
  static getBadgeCount(): number {
    return this.getAllLikeCount() + this.getBoxBadgeCount();
  }

  static getHistoryLikedNum(): number {
    return this.state.historyLikedNum;
  }
  static getHistoryLotteryNum(): number {
    return this.state.historyLotteryNum;
  }
  /** Counts a lottery, after which `n` likes are left towards the next one. */
  static setRewardCount(n = 0): void {
    this.state.historyLotteryNum++;
    // Sets the amount instead of adding to it, so the caller must work out the rest: with `n` = 2
    // the next lottery starts from two likes.
    mgrPlayer._setItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, n);
    this.saveRecord();
  }

  static canRewardJoinLike(): boolean {
    return mgrPlayer.getItemAmount(Const.ITEM_ID_DAILY_JOIN_RESULT_LIKE_REWARD_COUNT) > 0;
  }
  static getRewardJoinLikeAmount(): number {
    const { minRewardCount, maxRewardCount } = mgrCfg.get('pvp_daily_join_like_reward_db', 1) ?? {};
    // A missing row or a 0 in it counts as 1, so without a row the reward is one like.
    return Tools.random(minRewardCount || 1, maxRewardCount || 1);
  }
}
