import type { ItemId } from '#game/manager/core/mgrPlayer';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';

export type StageId = number | string;
type Ids = Record<StageId, true>;

/** The saved state of the stages, mostly by stage id. */
export interface StageRecord {
  stageDatas: Record<StageId, { rating: number }>;
  /** The highest `stageProgress` of a finished stage, passed or not. */
  stageProgress: number;
  /** Where the player stands on the map of each difficulty. */
  standStageIdDict: Record<number, number>;
  standedStageIds: Ids;
  resultedStageIdDict: Ids;
  chapterRewardReceiveds: Ids;
  bHardLevelIsOpen: boolean;
  /** The hard chapters have opened, and the player has not been told yet. */
  firstOpenHardLevel: boolean;
  confuseRewardTriggeredStageIds: object;
  firstRewardedStageDict: object;
  /** Rewards that were won and not granted yet: amounts by item, for each stage. */
  unpaidRewards: Record<StageId, Record<ItemId, number>>;
}

/** Reads the save. Missing values get those of a new game. */
export const readStageRecord = (saved?: unknown): StageRecord =>
  readRecord<StageRecord>(saved, {
    stageDatas: entriesLike({ rating: 0 }),
    stageProgress: 0,
    standStageIdDict: entriesLike(0),
    standedStageIds: entriesLike(true as const),
    resultedStageIdDict: entriesLike(true as const),
    chapterRewardReceiveds: entriesLike(true as const),
    bHardLevelIsOpen: false,
    firstOpenHardLevel: false,
    confuseRewardTriggeredStageIds: {},
    firstRewardedStageDict: {},
    unpaidRewards: entriesLike(entriesLike(0)),
  });
