import type { Point } from '#engine/math';
import type { CPartType } from '#game/Const';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { dialogNamed } from './look';

/** Where she stands while the merge board is open: what is dropped there she wears. */
export const HER = { x: 288, y: 700 };
/** A tap there closes the board. */
export const BESIDE_BOARD = { x: 30, y: 980 };

export const mergeScreen = () => dialogNamed('vMergeDialog');

/** Where a cell lies on the canvas; all touches go to the panel above them. */
export const cellPlace = (cell: number): Point => mergeScreen().cells.node(cell).toWorld();

/** Fills a board with items of these levels, from cell 1 on. The other cells are empty. */
export const layItems = (type: CPartType, ...levels: number[]): void => {
  const cells = mgrMerge.record.states[type]!;
  for (let cell = 1; cell <= 15; cell++) cells[cell] = levels[cell - 1] ?? 0;
};
