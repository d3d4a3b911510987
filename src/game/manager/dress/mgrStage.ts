import type { Node } from '#engine/scene/Node';
import { Const, StageRate } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import type { PreloadEntry } from '../core/director/preloads';
import { mgrAlu } from '../core/mgrAlu';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrStatics } from '../core/mgrStatics';
import { mgrTip } from '../core/mgrTip';
import type { RoomContext } from './StageRoom';
import * as boxes from './stage/boxes';
import * as chapters from './stage/chapters';
import { ratings } from './stage/ratings';
import { readStageRecord, type StageId, type StageRecord } from './stage/record';
import { invitationPictures, placeOf, roomPictures } from './stage/roomPictures';
import { addSubjectNodes, tellNamesOnTap } from './stage/subjects';

declare global {
  interface Messages {
    MSG_STAGE_RATING_CHAGNED: { stageId: StageId; rating: number };
  }
}

export const PVP_STAGE_ID = 2001;
export const FREE_STAGE_ID = 2002;
/** A stage is passed with this rating or a better one. */
export const PASSED = StageRate.rate2;

const RECORD_KEY = 'stage';
const REWARD_REASON = '结算奖励';

export interface StageResult {
  stageId: StageId;
  score: number;
  /** 4 passed, 1 failed. */
  rating: StageRate;
  /** Diamonds of the first pass. */
  goldRewardNum: number;
  /** The item shown as the reward of the first pass; 0 for any other result. */
  firstRewardPartId: number;
  petId?: number;
  energySkillId: string;
  scoreSteps: number[];
  rewards: unknown[];
}

/** The story stages: how they begin, their results and rewards, and which are open. */
export class mgrStage extends Manager {
  static override place = 16;
  static record: StageRecord = readStageRecord();
  static #hardLevel = Const.STAGE_MAP_NORMAL_HARD_LEVEL as number;

  static {
    mgrAlu.addValues({ stageProgress: () => this.getStageProgress() || 0 });
  }

  static override onLoad(): void {
    super.onLoad();
    this.resetCurHardLevel();
    this.loadRecord();
    this.registerListeners({
      MSG_DIALOG_OPEN: ({ viewName }) => viewName === mgrDirector.HOME && this.payUnpaidRewards(),
    });
  }

  static override loadRecord(): void {
    this.record = readStageRecord(mgrRecord.getData(RECORD_KEY));
    mgrCfg.forDb('stage_db', (id, { stageProgress }) => {
      this.record.stageDatas[id] ??= { rating: StageRate.unknown };
      if (stageProgress && stageProgress <= this.record.stageProgress) this.setStandStageId(id);
    });
    this.saveRecord();
  }

  static override saveRecord(): void {
    mgrRecord.setData(RECORD_KEY, this.record);
  }

  // ---- the way into the dressing room ----

  /** Opens the dressing room, after the stage's story, which `bRetry` skips. Returns false for an unknown stage. */
  static beginStage(
    stageId: StageId,
    { bRetry, ...context }: RoomContext & { bRetry?: boolean } = {},
  ): boolean {
    const stage = this.#row(stageId);
    if (!stage) return false;
    this.setStandStageId(stageId);
    const enterRoom = () => {
      mgrStatics.statisCommonEvent(stage.joinReportEventId);
      this.#warpToRoom(stage, { stageId, ...context });
    };
    if (stage.movieId && !bRetry) this.tellStory(stageId, enterRoom);
    else enterRoom();
    return true;
  }

  /** Shows the story before a stage. If there is none, `finishCallback` runs at once. */
  static tellStory(stageId: StageId, finishCallback: () => void): void {
    const stage = this.#row(stageId)!;
    const steps = mgrCfg.get('story_db', stage.movieId) ?? [];
    if (!steps.length) {
      finishCallback();
      return;
    }
    mgrDirector.warpDialogWithSmallEffect('vStoryDialog', {
      preloadResArr: this.#storyResources(stage),
      storyId: stage.movieId,
      stageId,
      finishCallback,
    });
  }

  /** Called while the player still reads the notices, one of which leads to the invitation. */
  static preloadInvitation(stageId: StageId): void {
    const stage = this.#row(stageId);
    if (!stage) return;
    mgrDirector.preloadRes('view/dialog/vPreviewDialog', 'prefab', () => {});
    for (const url of invitationPictures(stage)) mgrDirector.preloadRes(url, 'frame', () => {});
  }

  /** Called while the player still reads the invitation. */
  static preloadStory(stageId: StageId): void {
    const stage = this.#row(stageId);
    if (!stage?.movieId) return;
    for (const { url, assetType } of this.#storyResources(stage))
      mgrDirector.preloadRes(url, assetType, () => {});
  }

  static #storyResources(stage: Row<'stage_db'>): PreloadEntry[] {
    const steps = mgrCfg.get('story_db', stage.movieId) ?? [];
    const pictures = [placeOf(stage), ...steps.flatMap(({ imgPaths }) => imgPaths ?? [])];
    return [
      ...this.getMoviePreloadResArr(stage.movieId),
      ...pictures.map((url) => ({ url, assetType: 'frame' as const })),
    ];
  }

  /** Opens the dressing room for the weekly contest. */
  static beginPvp(context: RoomContext = {}): void {
    context.stageId = PVP_STAGE_ID;
    const stage = this.#row(PVP_STAGE_ID);
    if (stage) mgrStatics.statisCommonEvent(stage.joinReportEventId);
    this.#warpToRoom(stage, context);
  }

  /** The warp waits for the room's pictures. */
  static #warpToRoom(stage: Row<'stage_db'> | null | undefined, context: RoomContext): void {
    if (stage) context.preloadResArr = roomPictures(stage);
    mgrDirector.warpDialogWithEffect('vRoomDialog', context);
  }

  static getMoviePreloadResArr(storyId: number): { url: string; assetType: 'spine' }[] {
    const steps = mgrCfg.get('story_db', storyId) ?? [];
    return steps.flatMap(({ spineId }) => (spineId ? [{ url: spineId, assetType: 'spine' as const }] : []));
  }

  // ---- results ----

  /** Records the result. The result screen grants what was won, by `payReward`. */
  static finishStage(stageId: StageId, score: number, petId?: number): StageResult {
    const stage = this.#row(stageId)!;
    const { record } = this;
    if (stage.stageProgress > record.stageProgress) record.stageProgress = stage.stageProgress;
    const rating = score >= (stage.targetScore || 0) ? StageRate.rate4 : StageRate.rate1;
    const bRisen = this.getStageRating(stageId) < rating;
    if (bRisen) record.stageDatas[stageId] = { rating };
    const bFirstPass = bRisen && rating >= PASSED;
    const result: StageResult = {
      stageId,
      score,
      rating,
      goldRewardNum: bFirstPass ? stage.rewardGoldNum || 0 : 0,
      firstRewardPartId: (bFirstPass && this.getFirstRewardItem(stageId)) || 0,
      petId,
      energySkillId: '',
      scoreSteps: [],
      rewards: [],
    };
    record.resultedStageIdDict[stageId] = true;
    if (rating >= PASSED) {
      // diamonds come with the first pass only, the part with each: one that she has already is sold
      this.#owe(stageId, Const.ITEM_ID_RMB, result.goldRewardNum);
      this.#owe(stageId, stage.firstRewardPartId, 1);
      mgrStatics.statisCommonEvent(stage.successReportEventId);
    }
    this.saveRecord();
    if (bRisen) this.sendMsg('MSG_STAGE_RATING_CHAGNED', { stageId, rating });
    return result;
  }

  /** Remembers a reward until it is paid. */
  static #owe(stageId: StageId, itemId: ItemId, amount: number): void {
    if (!itemId || !amount) return;
    this.record.unpaidRewards[stageId] ??= {};
    const owed = this.record.unpaidRewards[stageId];
    owed[itemId] = Math.max(owed[itemId] ?? 0, amount);
  }

  /** Grants a reward of the stage, which is then no longer owed. */
  static payReward(stageId: StageId, itemId: ItemId, amount: number): void {
    const owed = this.record.unpaidRewards[stageId];
    if (owed) {
      delete owed[itemId];
      if (!Object.keys(owed).length) delete this.record.unpaidRewards[stageId];
      this.saveRecord();
    }
    mgrPlayer.addItemAmount(itemId, amount, REWARD_REASON);
  }

  /** Pays what is still owed: the game was closed, or the player left, before the result screen could grant it. */
  static payUnpaidRewards(): void {
    for (const [stageId, owed] of Object.entries(this.record.unpaidRewards)) {
      for (const [itemId, amount] of Object.entries(owed)) {
        this.payReward(stageId, itemId, amount);
        mgrTip.addGotItemTip(Number(itemId), amount, null, { bDisableInt: true });
      }
    }
  }

  // ---- progress ----

  /** The highest `stageProgress` of the finished stages. */
  static getStageProgress(): number {
    return this.record.stageProgress;
  }

  static getStageRating(stageId: StageId): StageRate {
    return this.record.stageDatas[stageId]?.rating ?? StageRate.unknown;
  }

  /** Marks where the player is on the map. Does nothing for stages that are not on it. */
  static setStandStageId(stageId: StageId): void {
    const id = Number.parseInt(String(stageId), 10);
    const chapter = chapters.ofPath(id);
    if (!chapter) return;
    this.record.standStageIdDict[chapters.hardLevelOf(chapter)] = id;
    this.record.standedStageIds[id] = true;
    this.saveRecord();
  }

  static getStandStageId(hardLevel: number = Const.STAGE_MAP_NORMAL_HARD_LEVEL): number | undefined {
    return this.record.standStageIdDict[hardLevel];
  }

  /** The item to show as the reward of the first pass: its part, or else diamonds. */
  static getFirstRewardItem(stageId: StageId): number | undefined {
    const stage = this.#row(stageId);
    if (!stage) return undefined;
    return stage.firstRewardPartId || (stage.rewardGoldNum > 0 ? Const.ITEM_ID_RMB : 0);
  }

  // ---- tags ----

  static addStageSubject(stageId: StageId, parent: Node, scale = 1, gap = 10): Node[] | undefined {
    const { gradeIds } = this.#row(Number.parseInt(String(stageId), 10) || 0) ?? {};
    const tags = this.addSubjectNodes(gradeIds, parent, scale, gap);
    if (tags) tellNamesOnTap(tags, parent);
    return tags;
  }

  static addSubjectNodes = addSubjectNodes;

  // ---- what is open ----

  static isStageUnlocked = chapters.isStageUnlocked;
  static getMaxUnlockedChapterId = chapters.maxUnlocked;
  static getMaxUnlockedStageIdByChapterId = chapters.maxUnlockedStage;
  static hasPrevChapter(chapterId: number): boolean {
    return !!chapters.chapterRow(chapterId - 1);
  }
  static hasNextChapter(chapterId: number): boolean {
    return !!chapters.chapterRow(chapterId + 1);
  }

  // ---- the difficulty of the map ----

  static resetCurHardLevel(): void {
    this.#hardLevel = Const.STAGE_MAP_NORMAL_HARD_LEVEL;
  }

  /** Once the first hard chapter is unlocked, the hard level stays open for good. */
  static refreshHardLevelIsOpen(): void {
    if (this.record.bHardLevelIsOpen) return;
    if (this.getMaxUnlockedChapterId(Const.STAGE_MAP_HARD_HARD_LEVEL) === undefined) return;
    this.record.bHardLevelIsOpen = true;
    this.record.firstOpenHardLevel = true;
    this.saveRecord();
  }

  // ---- rewards of chapters, chests ----

  static isChapterRewardCanReceived = boxes.isChapterRewardCanReceived;

  static #row(stageId: StageId): Row<'stage_db'> | null | undefined {
    return mgrCfg.get('stage_db', stageId);
  }

  // ---- complete, but nothing in the game asks for these so far ----

  static isStageResulted(stageId: StageId): boolean {
    return !!this.record.resultedStageIdDict[stageId];
  }

  static isStageStanded(_stageId: StageId): boolean {
    return true;
  }

  static isStageDisplay(_stageId: StageId): boolean {
    return true;
  }

  static isChapterUnlocked = chapters.isUnlocked;
  static isChapterStageFighted = chapters.isFighted;
  static calcChapterIdByStageId = chapters.idOf;
  static getChapterIdByStageId = chapters.idOf;
  static getMinChapterIdByHardLevel = chapters.minIdOf;

  static getCurHardLevel(): number {
    return this.#hardLevel;
  }

  static setCurHardLevel(hardLevel: number): void {
    this.#hardLevel = hardLevel;
  }

  static switchHardLevel(): void {
    const { STAGE_MAP_NORMAL_HARD_LEVEL: normal, STAGE_MAP_HARD_HARD_LEVEL: hard } = Const;
    this.#hardLevel = this.#hardLevel === normal ? hard : normal;
  }

  static getHardLevelIsOpen(): boolean {
    this.refreshHardLevelIsOpen();
    return this.record.bHardLevelIsOpen;
  }

  static getFirstOpenHardLevel(): boolean {
    this.refreshHardLevelIsOpen();
    return this.record.firstOpenHardLevel;
  }

  static markFirstOpenHardLevel(): void {
    this.refreshHardLevelIsOpen();
    this.record.firstOpenHardLevel = false;
    this.saveRecord();
  }

  static getRatingDesc = ratings.desc;
  static calcStageRating = ratings.ofStage;
  static getStageRatingFromScore = ratings.ofScore;
  static getRatingTexture = ratings.texture;
  static getRatingTextureInStageMap = ratings.mapTexture;
  static isCanReceiveChapterRewardAndGiveTips = boxes.isCanReceiveChapterRewardAndGiveTips;
  static receiveChapterReward = boxes.receiveChapterReward;
  static openChest = boxes.openChest;
  static getRewardBoxChest = boxes.getRewardBoxChest;
}
