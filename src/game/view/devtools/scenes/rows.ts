/*
 * Turns a config table into an array of rows for the lists and writes the line that stands for a
 * row.
 */
import { Color } from '#engine/math';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { Tools } from '#zuframework/utils/Tools';

/** A row of a table; few of them have a name. */
export interface TestRow {
  id: string | number;
  name?: string;
  [field: string]: any;
}

export const ROW_HEIGHT = 50;
export const SELECTED = new Color(127, 255, 127);

export const rowsOf = (table: string): TestRow[] => {
  const rows: TestRow[] = [];
  // Copies the row, so the config stays unchanged.
  Tools.forEachMap(mgrCfg.allDbs[table], (id, row) => rows.push({ ...row, id }));
  return rows;
};

/**
 * Id 7 named `a` gives `7-a`; without a name, `7`.
 */
export const rowText = ({ id, name }: TestRow): string => (name ? `${id}-${name}` : `${id}`);
