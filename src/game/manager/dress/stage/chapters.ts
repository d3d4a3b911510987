/*
 * Answers questions about chapters and stages by scanning the rows of `stage_chapter_db` on each
 * call and combining them with the ratings that `mgrStage` holds, so it keeps no state of its own.
 * Unlocking is a chain: a stage opens through the rating of the stage before it, a chapter through
 * the last path stage of the chapter before it. The debug switch `bUnlockAll` opens both.
 */
import { Const } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrStage, PASSED } from '../mgrStage';
import type { StageId } from './record';

/**
 * Returned by `minIdOf` when a difficulty has no chapters, so real chapter ids must stay below it.
 */
const NO_CHAPTER = 100000;

const allChapters = (): Row<'stage_chapter_db'>[] => Object.values(mgrCfg.getDb('stage_chapter_db') ?? {});
export const chapterRow = (chapterId: number): Row<'stage_chapter_db'> | null =>
  mgrCfg.get('stage_chapter_db', chapterId);
export const hardLevelOf = (chapter: Row<'stage_chapter_db'>): number =>
  chapter.hardLevel || Const.STAGE_MAP_NORMAL_HARD_LEVEL;

const chaptersOf = (hardLevel: number) =>
  allChapters().filter((chapter) => hardLevelOf(chapter) === hardLevel);

/**
 * Ids come as numbers or strings, so both sides are converted: '12' matches 12.
 */
const holds = (ids: readonly StageId[] | undefined, stageId: StageId): boolean =>
  !!ids?.some((id) => Number(id) === Number(stageId));

/**
 * Without the length check an empty list would give -Infinity.
 */
const highest = (ids: readonly number[]): number | undefined => (ids.length ? Math.max(...ids) : undefined);

/** The chapter on whose path the stage lies. */
export const ofPath = (stageId: StageId): Row<'stage_chapter_db'> | undefined =>
  allChapters().find(({ pathStageIds }) => holds(pathStageIds, stageId));

export function idOf(stageId: StageId): number | undefined {
  return allChapters().find(({ stageIds }) => holds(stageIds, stageId))?.id;
}

export function minIdOf(hardLevel: number): number {
  return Math.min(NO_CHAPTER, ...chaptersOf(hardLevel).map(({ id }) => id));
}

export function isStageUnlocked(stageId: StageId): boolean {
  const id = Number(stageId);
  // Relies on consecutive stage ids: stage 5 opens once stage 4 is passed.
  return mgrDebug.bUnlockAll || id <= 1 || mgrStage.getStageRating(id - 1) >= PASSED;
}

export function isUnlocked(chapterId: number): boolean {
  const before = chapterRow(chapterId - 1);
  if (mgrDebug.bUnlockAll || !before) return true;
  return mgrStage.getStageRating(before.pathStageIds?.at(-1) ?? 0) >= PASSED;
}

export function maxUnlocked(hardLevel: number = Const.STAGE_MAP_NORMAL_HARD_LEVEL): number | undefined {
  const ids = chaptersOf(hardLevel).map(({ id }) => id);
  return highest(ids.filter(isUnlocked));
}

export function maxUnlockedStage(chapterId: number): number | undefined {
  const ids = ((chapterRow(chapterId)?.stageIds ?? []) as StageId[]).map(Number);
  return highest(ids.filter((id) => id > 0 && isStageUnlocked(id)));
}

/** Whether each of its stages has been played. */
export function isFighted(chapterId: number): boolean {
  // An unknown chapter gives false, but an empty stage list gives true, since `every` holds for no
  // elements.
  return !!chapterRow(chapterId)?.stageIds?.every((id: StageId) => mgrStage.getStageRating(id) > 0);
}
