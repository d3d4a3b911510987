import type { Row } from '../../core/cfg/CfgParser';
import { mgrCfg } from '../../core/mgrCfg';
import type { ById } from '../../core/player/record';
import type { BoardType } from './record';

export interface MergeRow {
  id: number;
  type: number;
  level: number;
  partId: number;
  /** Gold that one item earns in a second. */
  secondOutput: number;
  buyConsume: number;
  /** Raises the buy level to this one. */
  lvupCost: number;
  partData: Row;
}

export interface SoilRow {
  id: number;
  type: number;
  /** Opening the cell costs what one item of this level earns in `reqCost` seconds. */
  reqBaseLevel: number;
  reqCost: number;
}

/** The rows of levels and cells, by board. */
export class MergeTables {
  readonly #levels: ById<ById<MergeRow>> = {};
  readonly #partLevels: ById<ById> = {};
  readonly #soils: ById<ById<SoilRow>> = {};

  constructor() {
    mgrCfg.forDb('merge_db', (_id, row: MergeRow) => {
      const { type, level, partId } = row;
      (this.#levels[type] ??= {})[level] = row;
      (this.#partLevels[type] ??= {})[partId] = level;
    });
    mgrCfg.forDb('merge_soil_db', (_id, row: SoilRow) => {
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
