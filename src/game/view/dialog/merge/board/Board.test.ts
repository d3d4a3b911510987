/*
 * Checks the rules of `Board` without any view: what a drop leads to, which pair auto merge takes,
 * and how long cells stay busy. Before each test the game is started and a new board shows DRESS;
 * `layItems` then fills the cells from 1 upwards, one level per argument.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { CPartType } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { GIFT_IDS } from '#game/manager/merge/mgrMerge';
import { startGame } from '#harness/game';
import { layItems } from '#harness/mergeBoard';
import { Board, type Drop } from './Board';

const { DRESS } = CPartType;
const { normal } = GIFT_IDS;

let board: Board;

beforeEach(async () => {
  await startGame();
  board = new Board();
  board.show(DRESS);
});

test('the first cell under the finger decides what a drop does', () => {
  const cases: [name: string, levels: number[], under: number[], drop: Drop][] = [
    ['an equal', [1, 1], [2], { kind: 'merge', cell: 2 }],
    ['another level', [1, 2], [2], { kind: 'swap', cell: 2, bTop: false }],
    ['an empty cell', [1], [5], { kind: 'swap', cell: 5, bTop: false }],
    ['a gift', [1, normal], [2], { kind: 'gift', cell: 2 }],
    ['its own cell before an equal', [1, 1], [1, 2], { kind: 'back' }],
    ['a locked cell before an equal', [1, 1], [13, 2], { kind: 'merge', cell: 2 }],
    ['nothing', [1, 1], [], { kind: 'back' }],
    ['a busy cell before an equal', [1, 1, 1], [3, 2], { kind: 'back' }],
  ];
  // Busy marks belong to cells, not items, so cell 3 stays busy however often the loop lays new
  // items. Only the last case has it under the finger.
  board.disable(3);
  for (const [name, levels, under, drop] of cases) {
    layItems(DRESS, ...levels);
    expect(board.dropOn(1, under), name).toEqual(drop);
  }
});

test('two items of the last level change places', () => {
  let top = 1;
  while (board.hasLevel(top + 1)) top++;
  layItems(DRESS, top, top);
  expect(board.dropOn(1, [2])).toEqual({ kind: 'swap', cell: 2, bTop: true });
});

test('while a guide runs, only the items in the first two cells can be merged', () => {
  const guide = vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
  onTestFinished(() => guide.mockRestore());
  layItems(DRESS, 1, 1, 1);
  // Cell 3 holds an equal item but isn't a guided cell, so it is passed over: alone it leads back,
  // and before cell 2 it lets cell 2 decide.
  expect([board.dropOn(1, [3]), board.dropOn(1, [3, 2]), board.dropOn(2, [1])]).toEqual([
    { kind: 'back' },
    { kind: 'merge', cell: 2 },
    { kind: 'merge', cell: 1 },
  ]);
  layItems(DRESS, 1, 2);
  expect([board.dropOn(1, [2]), board.dropOn(2, [1])]).toEqual([{ kind: 'back' }, { kind: 'back' }]);
});

test('auto merge takes the highest pair, the lowest cells first, and nothing that is busy', () => {
  // Level 5 lies in cells 3, 7 and 9, level 2 in 2 and 4, and the single 6 has no partner. With 7
  // busy, 3 pairs with 9; with 3 busy too, only the pair of level 2 is left.
  layItems(DRESS, 0, 2, 5, 2, 6, 0, 5, normal, 5);
  expect(board.findPair()).toEqual([3, 7]);
  const free = board.disable(7);
  expect(board.findPair()).toEqual([3, 9]);
  board.disable(3);
  expect(board.findPair()).toEqual([2, 4]);
  free();
  expect(board.findPair()).toEqual([7, 9]);
  layItems(DRESS, 1, 2, 3);
  expect(board.findPair()).toBeNull();
});

test('a cell is busy until all that uses it has ended; late ends from another board are ignored', () => {
  const [merge, purchase] = [board.disable(1, 2), board.disable(1)];
  const ends = [board.beginMerge(), board.beginMerge()];
  // The second call must not count, or it would also undo the purchase's hold on cell 1.
  merge();
  merge();
  ends[0]!();
  expect([board.isMergeDisabled(1), board.isMergeDisabled(2), board.isMerging]).toEqual([true, false, true]);
  board.show(DRESS);
  board.disable(1);
  // Both late ends still refer to the former board's records, so the new hold on cell 1 stays.
  purchase();
  ends[1]!();
  expect([board.isMergeDisabled(1), board.isMerging]).toEqual([true, false]);
});
