import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import type { TextureData } from '#zuframework/utils/tools/data';
import { mgrAd } from '../ad/mgrAd';
import {
  isPlayer,
  OfflineWeeklyRank,
  type Outfit,
  type PvpData,
  type WeeklyRankState,
} from '../contest/OfflineWeeklyRank';
import { randomOutfitOf } from '../contest/outfits';
import { WeeklyRankManager } from '../contest/WeeklyRankManager';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecordTex } from '../core/mgrRecordTex';
import { mgrCosmetic } from '../dress/mgrCosmetic';
import { sAvatar } from '../dress/sAvatar';
import { finishStage, type PkMirrorResult } from './pkMirror/finishStage';
import * as stars from './pkMirror/stars';
import * as winReward from './pkMirror/winReward';

export type { PkMirrorResult };
export type PkMirrorLevel = stars.PkMirrorLevel;

/** The ad events of the season's duels. */
export const pkMirrorActivityAdEventIds = {
  FREE_ADMISSION: 'video_pkmirror_activity_free_admission_amount',
  MORE_REWARD: 'video_pkmirror_activity_more_reward',
  RE_LIVE: 'video_pkmirror_activity_relive',
} as const;

interface PkMirrorState extends WeeklyRankState {
  seasonUpdateDayOfWeek: number | null;
  /** The theme of the next duel. */
  seasonSubjectStageId: number | null;
  rewardCount: number;
  rewardLevelDict: Record<string, true>;
  levelAchievedDict: Record<string, true>;
  historyGotIntegralNum: number;
  historySuccessedNum: number;
  dailyJoinStageNum: number;
  dailyLvupCount: number;
  historyRewardedNum: number;
  /** 0 to 4: goes back to 0 with the fifth win. */
  currLevelWinCount: number;
  /** The player's outfit of the last duel. */
  lastAvatarText: string;
  lastRefreshDailyAdmissionAmountTime: number;
  curDailyAdmissionAmount: number;
}

/** Rivals have at most this many stars more or less than the player. */
const STAR_DISTANCE = 1;
const STARS_OF_DEMOTION = 11;
/** The pictures are saved under this key, those of the season's duels too. */
const PICTURES_KEY = 'offline_pkmirror';

/** Mirror duels: stars and levels, tickets, the reward for wins, and a weekly board ranked by stars. */
export class mgrPkMirror extends WeeklyRankManager {
  static override place = 23;
  static readonly MAX_LEVEL_STAR = 35;
  /** A picture of the player in the outfit of an earlier duel. */
  static lastAvatarTextureData: TextureData | null = null;

  static override onLoad(): void {
    super.onLoad();
    this.rank = new OfflineWeeklyRank<PkMirrorState>({
      get recordKey() {
        return mgrPkMirror.isLimitAcitvityEnabled() ? 'offline_pkmirror_v2' : 'offline_pkmirror';
      },
      fresh: () => ({
        seasonUpdateDayOfWeek: null,
        seasonSubjectStageId: null,
        rewardCount: 0,
        rewardLevelDict: {},
        levelAchievedDict: {},
        historyGotIntegralNum: 0,
        historySuccessedNum: 0,
        dailyJoinStageNum: 0,
        dailyLvupCount: 0,
        historyRewardedNum: 0,
        currLevelWinCount: 0,
        lastAvatarText: '',
        lastRefreshDailyAdmissionAmountTime: 0,
        curDailyAdmissionAmount: 0,
      }),
      table: 'pkmirror_offline_db',
      rewardField: 'pkmirrorRewardRmbAmount',
      dress: (rows) => {
        for (const row of rows) if (!isPlayer(row)) Object.assign(row, this.#outfitFor(row.score));
      },
      onSeasonEnd: () => {
        mgrPlayer._setItemAmount(Const.ITEM_ID_MIRROR_STAR, 0);
        this.state.seasonUpdateDayOfWeek = null;
      },
      onSeasonBegin: () => {
        this.state.seasonUpdateDayOfWeek = 0;
        this.state.seasonSubjectStageId = this.getRandomSubjectStageId();
      },
      onNewDay: () => {
        this.state.dailyLvupCount = 0;
        this.state.dailyJoinStageNum = 0;
        this.refreshDailyAdmissionAmount();
      },
    });
    this.setRandomDataCreator(randomOutfitOf);
    this.lastAvatarTextureData = mgrRecordTex.getData(PICTURES_KEY)?.lastAvatarTextureData ?? null;
    this.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    // without its stage, which may have left the table, no duel could begin
    const { seasonSubjectStageId: stageId } = this.state;
    if (stageId && !mgrCfg.get('stage_db', stageId))
      this.state.seasonSubjectStageId = this.getRandomSubjectStageId();
  }

  static get state(): PkMirrorState {
    return this.rank.state;
  }
  static get seasonSubjectStageId(): number | null {
    return this.state.seasonSubjectStageId;
  }
  static get currLevelWinCount(): number {
    return this.state.currLevelWinCount;
  }

  // ---- stars and levels ----

  static getStarNum(): number {
    return mgrPlayer.getItemAmount(Const.ITEM_ID_MIRROR_STAR);
  }
  static getLevelTemplateByStar = stars.levelOf;
  static getShowLevelTemplate(): PkMirrorLevel {
    return stars.levelOf(this.getStarNum());
  }
  static getCurLevelStarProcessNum(starNum = this.getStarNum()): number {
    return stars.starsInLevel(starNum);
  }
  static isReachMaxLevel(): boolean {
    return this.getStarNum() >= this.MAX_LEVEL_STAR;
  }

  static isAchieveLevel(levelId: number | string = 0): boolean {
    return !!this.state.levelAchievedDict[levelId];
  }
  static isRewardLevel(levelId: number | string = 0): boolean {
    return !!this.state.rewardLevelDict[levelId];
  }

  // ---- duels ----

  static finishStage = finishStage;
  static markJoined(): void {
    this.state.dailyJoinStageNum++;
    mgrPlayer.addItemAmount(Const.ITEM_ID_PKMIRROR_COUNT, -1, '镜像次数');
    this.saveRecord();
  }

  /** A random rival with about as many stars, if possible another one than `last`. null if nobody else is on the board. */
  static getPkTarget(last?: PvpData | null): PvpData | null {
    const others = this.getPvpDatas().filter((row) => !isPlayer(row));
    const own = this.getStarNum();
    const prefer = (rows: PvpData[], isGood: (row: PvpData) => boolean) => {
      const good = rows.filter(isGood);
      return good.length ? good : rows;
    };
    const near = prefer(others, ({ score }) => Math.abs(score - own) <= STAR_DISTANCE);
    const fresh = prefer(near, ({ uid }) => uid !== last?.uid);
    // two equal heads side by side are hard to tell apart
    const rivals = prefer(fresh, ({ params }) => params?.headIconIndex !== mgrPlayer.getHeadIconIndex());
    return Tools.randomGotOneArrayData(rivals) ?? null;
  }

  static getRandomSubjectStageId(exceptId?: number): number {
    const rows = mgrCfg.getDb('pkmirror_subject_db')!;
    const others = rows.filter(({ id }) => id !== exceptId);
    return Tools.randomGotOneArrayData(others.length ? others : rows)!.stageId;
  }

  static getHistorySuccessedNum(): number {
    return this.state.historySuccessedNum;
  }
  static getDailyJoinedCount(): number {
    return this.state.dailyJoinStageNum;
  }
  static getDailyLvupCount(): number {
    return this.state.dailyLvupCount;
  }

  static saveLastAvatar(avatar: sAvatar): void {
    this.state.lastAvatarText = avatar.serializeToText();
    this.saveRecord();
  }
  static getLastAvatarStr(): string {
    return this.state.lastAvatarText;
  }
  static getLastAvatar(): sAvatar {
    const avatar = new sAvatar();
    if (this.state.lastAvatarText)
      avatar.fillBySerializeText(this.state.lastAvatarText, mgrCosmetic.lastFaceId);
    else this.saveLastAvatar(avatar);
    return avatar;
  }

  /** Updates the player's row on the board. Without a score she keeps hers. */
  static replacePlayerData(data: string, weight: number, score?: number | null): void {
    this.rank.placePlayer({ data, weight, ...(score && { score }) });
  }

  // ---- tickets and the reward for wins ----

  static getJoinCount(): [tickets: number, most: number] {
    const id = Const.ITEM_ID_PKMIRROR_COUNT;
    return [mgrPlayer.getItemAmount(id), mgrPlayer.getRecoverMaxAmount(id) ?? 0];
  }
  static getAdCount(): number {
    return mgrAd.getAdEventRemainCount('video_pkmirror_time');
  }
  /** How many duels the player can still start today, those for a video included. */
  static getBadgeCount(): number {
    return this.getAdCount() + this.getJoinCount()[0];
  }

  static canRewardStage = winReward.canTake;
  static getStageRewardData = winReward.next;
  static tryRewardStage = winReward.take;

  // ---- the season's duels, which are not open ----

  static isLimitAcitvityEnabled(): boolean {
    return false;
  }
  static isPkMirrorActivityOpen(): boolean {
    return this.isLimitAcitvityEnabled();
  }
  /** Gives the free duel of the day, once. Returns whether it has just been given. */
  static refreshDailyAdmissionAmount(): boolean {
    const now = Tools.time();
    if (Tools.isOneDay(now, this.state.lastRefreshDailyAdmissionAmountTime)) return false;
    this.state.lastRefreshDailyAdmissionAmountTime = now;
    this.state.curDailyAdmissionAmount = 1;
    this.saveRecord();
    return true;
  }
  /** Adds a free duel, or uses one. */
  static addDailyAdmissionAmount(bAdd: boolean): number {
    const amount = this.state.curDailyAdmissionAmount + (bAdd ? 1 : -1);
    this.state.curDailyAdmissionAmount = Math.max(amount, 0);
    this.saveRecord();
    return this.state.curDailyAdmissionAmount;
  }
  static getDailyAdmissionAmount(): number {
    return this.state.curDailyAdmissionAmount;
  }
  static isCanTriggerPkMoreReward(): boolean {
    return mgrAd.preCheckCanTriggerAdEvent(pkMirrorActivityAdEventIds.MORE_REWARD);
  }
  static isCanTriggerPkRelive(): boolean {
    return mgrAd.preCheckCanTriggerAdEvent(pkMirrorActivityAdEventIds.RE_LIVE);
  }
  /** A loss may cost the level. */
  static isCanLevelFailDown(): boolean {
    return this.getStarNum() >= STARS_OF_DEMOTION;
  }
  static tryLoseLevelTo = stars.tryLoseLevelTo;

  /** Contestants with more stars wear more types of clothes. */
  static #outfitFor(score: number): Outfit {
    const row = mgrCfg.get('pkmirror_star_types_db', Math.min(score, this.MAX_LEVEL_STAR));
    return this.rank.createOutfit!(row?.types);
  }

  // ---- complete, but nothing in the game asks for these so far ----

  static getRealLevelTemplate(): PkMirrorLevel {
    return this.getShowLevelTemplate();
  }

  /** How many stars of the level badge are lit. */
  static getBrightStar(starNum = this.getStarNum()): number {
    return stars.brightStarsOf(starNum);
  }

  static canRewardLevel(): boolean {
    const ids = Object.keys(mgrCfg.getDb('pkmirror_level_db') ?? {});
    return ids.some((id) => this.isAchieveLevel(id) && !this.isRewardLevel(id));
  }

  static isCanTriggerAddDailyAdmissionAmount(): boolean {
    return mgrAd.preCheckCanTriggerAdEvent(pkMirrorActivityAdEventIds.FREE_ADMISSION);
  }
}
