import { Const } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrStage, PASSED } from '../mgrStage';
import type { StageId } from './record';

const NO_CHAPTER = 100000;

export const allChapters = (): Row<'stage_chapter_db'>[] =>
  Object.values(mgrCfg.getDb('stage_chapter_db') ?? {});
export const chapterRow = (chapterId: number): Row<'stage_chapter_db'> | null =>
  mgrCfg.get('stage_chapter_db', chapterId);
export const hardLevelOf = (chapter: Row<'stage_chapter_db'>): number =>
  chapter.hardLevel || Const.STAGE_MAP_NORMAL_HARD_LEVEL;

const holds = (ids: readonly StageId[] | undefined, stageId: StageId): boolean =>
  !!ids?.some((id) => Number(id) === Number(stageId));

const highest = (ids: readonly number[]): number | undefined => (ids.length ? Math.max(...ids) : undefined);

/** Which chapters and stages are open, and how they follow one another. */
export const chapters = {
  /** The chapter on whose path the stage lies. */
  ofPath: (stageId: StageId): Row<'stage_chapter_db'> | undefined =>
    allChapters().find(({ pathStageIds }) => holds(pathStageIds, stageId)),

  idOf: (stageId: StageId): number | undefined =>
    allChapters().find(({ stageIds }) => holds(stageIds, stageId))?.id,

  isStageUnlocked(stageId: StageId): boolean {
    const id = Number(stageId);
    return mgrDebug.bUnlockAll || id <= 1 || mgrStage.getStageRating(id - 1) >= PASSED;
  },

  isUnlocked(chapterId: number): boolean {
    const before = chapterRow(chapterId - 1);
    if (mgrDebug.bUnlockAll || !before) return true;
    return mgrStage.getStageRating(before.pathStageIds?.at(-1) ?? 0) >= PASSED;
  },

  maxUnlocked: (hardLevel: number): number | undefined =>
    highest(
      allChapters()
        .filter((chapter) => hardLevelOf(chapter) === hardLevel && chapters.isUnlocked(chapter.id))
        .map(({ id }) => id),
    ),

  maxUnlockedStage: (chapterId: number): number | undefined =>
    highest(
      ((chapterRow(chapterId)?.stageIds ?? []) as StageId[])
        .map(Number)
        .filter((id) => id > 0 && chapters.isStageUnlocked(id)),
    ),

  minIdOf: (hardLevel: number): number =>
    Math.min(
      NO_CHAPTER,
      ...allChapters()
        .filter((chapter) => hardLevelOf(chapter) === hardLevel)
        .map(({ id }) => id),
    ),

  /** Each of its stages has a result. */
  isFighted: (chapterId: number): boolean =>
    !!chapterRow(chapterId)?.stageIds?.every((id: StageId) => mgrStage.getStageRating(id) > 0),
};
