import type { Row } from '../core/mgrCfg';

/** `basicStarNum`: the first score of the level. The lowest level has 0 there, and reaches up to the score `starNum`. */
export type LevelRow = Row<'pvp_offline_level_db'>;

export const lastStarOf = ({ basicStarNum, starNum }: LevelRow): number =>
  basicStarNum ? basicStarNum + starNum - 1 : starNum;

/** The level of a score. A score above all levels belongs to the last one. */
export const levelRow = <T extends LevelRow>(ladder: readonly T[], score = 0): T =>
  ladder.find((row) => score <= lastStarOf(row)) ?? ladder.at(-1)!;
