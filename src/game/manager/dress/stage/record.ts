import type { ItemId } from '#game/manager/core/mgrPlayer';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';

export type StageId = number | string;
type Ids = Record<StageId, true>;

/** The save of the stages; ids are keys. */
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
  /** The hard chapters are open, and nobody has told the player. */
  firstOpenHardLevel: boolean;
  confuseRewardTriggeredStageIds: object;
  firstRewardedStageDict: object;
  /** Won by a pass and not granted yet: item to amount, by stage. */
  unpaidRewards: Record<StageId, Record<ItemId, number>>;
}

/** The saved values; whatever is missing begins here. */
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
