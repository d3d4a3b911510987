import type { Row } from '../core/mgrCfg';

/** `basicStarNum` is the first score of the level; 0: this is the lowest one, which also holds the score `starNum`. */
export type LevelRow = Row<'pvp_offline_level_db'>;

export const lastStarOf = ({ basicStarNum, starNum }: LevelRow): number =>
  basicStarNum ? basicStarNum + starNum - 1 : starNum;

/** Below the ladder the first level, above it the last. */
export const levelRow = <T extends LevelRow>(ladder: readonly T[], score = 0): T =>
  ladder.find((row) => score <= lastStarOf(row)) ?? ladder.at(-1)!;
