import { mgrCfg } from '../core/mgrCfg';

export interface LevelRow {
  id: number;
  name: string;
  /** The first score of the level; 0: this is the lowest one, which also holds the score `starNum`. */
  basicStarNum: number;
  starNum: number;
}

export const lastStarOf = ({ basicStarNum, starNum }: LevelRow): number =>
  basicStarNum ? basicStarNum + starNum - 1 : starNum;

/** Below the ladder the first level, above it the last. */
export const levelRow = <T extends LevelRow>(table: string, score = 0): T => {
  const rows = mgrCfg.getDbAndSortByField(table, 'id') as T[];
  return rows.find((row) => score <= lastStarOf(row)) ?? rows.at(-1)!;
};
