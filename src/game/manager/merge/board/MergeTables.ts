import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import type { ById } from '#game/manager/core/player/record';
import type { BoardType } from './record';

/** One item earns `secondOutput` gold in a second; `lvupCost` raises the buy level to this one. */
export type MergeRow = Row<'merge_db'>;

/** Opening the cell costs what one item of the level `reqBaseLevel` earns in `reqCost` seconds. */
export type SoilRow = Row<'merge_soil_db'>;

/** The rows of levels and cells, by board. */
export class MergeTables {
  readonly #levels: ById<ById<MergeRow>> = {};
  readonly #partLevels: ById<ById> = {};
  readonly #soils: ById<ById<SoilRow>> = {};

  constructor() {
    mgrCfg.forDb('merge_db', (_id, row) => {
      const { type, level, partId } = row;
      (this.#levels[type] ??= {})[level] = row;
      (this.#partLevels[type] ??= {})[partId] = level;
    });
    mgrCfg.forDb('merge_soil_db', (_id, row) => {
      (this.#soils[row.type] ??= {})[row.id % 100] = row;
    });
  }

  level(type: BoardType, level: number): MergeRow | undefined {
    return this.#levels[type]?.[level];
  }

  soil(type: BoardType, cell: number): SoilRow | undefined {
    return this.#soils[type]?.[cell];
  }

  partLevel(type: BoardType, partId: number | string): number | undefined {
    return this.#partLevels[type]?.[partId];
  }
}
