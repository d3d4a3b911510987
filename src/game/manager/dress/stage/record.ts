import type { ItemId } from '../../core/mgrPlayer';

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
export const readStageRecord = (saved: Partial<StageRecord> = {}): StageRecord => ({
  stageDatas: saved.stageDatas ?? {},
  stageProgress: saved.stageProgress ?? 0,
  standStageIdDict: saved.standStageIdDict ?? {},
  standedStageIds: saved.standedStageIds ?? {},
  resultedStageIdDict: saved.resultedStageIdDict ?? {},
  chapterRewardReceiveds: saved.chapterRewardReceiveds ?? {},
  bHardLevelIsOpen: saved.bHardLevelIsOpen ?? false,
  firstOpenHardLevel: saved.firstOpenHardLevel ?? false,
  confuseRewardTriggeredStageIds: saved.confuseRewardTriggeredStageIds ?? {},
  firstRewardedStageDict: saved.firstRewardedStageDict ?? {},
  unpaidRewards: saved.unpaidRewards ?? {},
});
