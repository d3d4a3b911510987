/*
 * Turns scores into ratings, and ratings into names and textures. A stage's own score is measured
 * against the three income limits of its row, while a general score and the textures go through
 * `stage_score_mapping_db`.
 */
import { StageRate } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import type { StageId } from './record';

/**
 * Indexed by rating, from 0 up.
 */
const NAMES = ['无记录', '差', '中', '良', '优'];
const UNKNOWN_TEXTURE = '2d/icon/unknown.png';

const rows = (): Row<'stage_score_mapping_db'>[] =>
  Object.values(mgrCfg.getDb('stage_score_mapping_db') ?? []);

/** The rating of the first step that the score reaches. */
const step = (score: number, steps: readonly (readonly [from: number, rating: StageRate])[]): StageRate =>
  steps.find(([from]) => score >= from)?.[1] ?? StageRate.rate1;

export const ratings = {
  desc: (rating: number): string => NAMES[rating] ?? '未知',

  ofStage(stageId: StageId, score: number): StageRate {
    const stage = mgrCfg.get('stage_db', stageId);
    if (!stage) return StageRate.unknown;
    // The highest limit must come first, because the first one reached wins; below `income1` the
    // result is `rate1`.
    return step(score, [
      [stage.income3, StageRate.rate4],
      [stage.income2, StageRate.rate3],
      [stage.income1, StageRate.rate2],
    ]);
  },

  ofScore(score: number): number {
    const steps = rows();
    // Needs rows in ascending order of score. A score below them all gets the first row's rating.
    return (steps.findLast((row) => row.score <= score) ?? steps[0])?.rating ?? StageRate.unknown;
  },

  texture: (rating: number): string =>
    rows().find((row) => row.rating === rating)?.texture || UNKNOWN_TEXTURE,

  mapTexture: (rating: number): string =>
    rows().find((row) => row.rating === rating)?.textureInStageMap || ratings.texture(rating),
};
