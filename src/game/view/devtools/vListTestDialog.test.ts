/*
 * Scrolls, taps and jumps through three reused lists of the same entries, and checks that few
 * cells are alive however long the list is.
 */
import { expect, test } from 'vitest';
import { advance, dialogNamed, drag, openTestView, startGame, tap } from '#harness/game';

test('ten thousand entries scroll as a row, a grid and a column, and each of them can be jumped to', async () => {
  await startGame();
  await openTestView('vListTestDialog');
  const dialog = dialogNamed('vListTestDialog');
  const [row, grid, column] = dialog.lists as [any, any, any];
  // The entry number in each list's first live cell, which shows how far the list has scrolled.
  const first = () => dialog.lists.map((list) => list.cells[0]!.data.number);
  const alive = () => dialog.lists.map((list) => list.nodeContainer!.childrenCount);
  const start = alive();

  await tap(column.cells[1].item.buttonLike.node);
  await tap(row.cells[1].item.buttonCard.node);
  // The second cell of the column and of the row show the same entry, so its likes add up to 2.
  expect(column.cells[1].item.labelLikes.string).toBe('2');

  // a drag that begins on a button scrolls the list and clicks nothing
  const button = (cell: any) => cell.item.buttonLike?.node ?? cell.item.buttonCard.node;
  await drag(button(row.cells[2]), { x: 40, y: 780 }, 0.2);
  await drag(button(grid.cells[4]), { x: 288, y: 800 }, 0.2);
  await drag(button(column.cells[3]), { x: 288, y: 500 }, 0.2);
  await advance(2);
  expect(first().every((number) => number > 1)).toBe(true);
  // Still the two likes from before: no drag counted as a tap.
  expect(dialog.lists[0]!.getDatas().reduce((sum, { likes }) => sum + likes, 0)).toBe(2);

  await tap('vListTestDialog/CC_buttonMiddle');
  await advance(0.5);
  // The grid jumps by whole lines of four. Entry 5000 has index 4999, and its line starts at index
  // 4996, which is entry 4997.
  expect(first()).toEqual([5000, 4997, 5000]);
  expect(column.cells[0].item.labelNumber.string).toBe('5000');
  // Reloading must not lose the position.
  for (const list of dialog.lists) list.reloadList();
  expect(first()).toEqual([5000, 4997, 5000]);
  await tap('vListTestDialog/CC_buttonTail');
  await advance(0.5);
  expect(dialog.lists.map((list) => list.cells.at(-1)!.data.number)).toEqual([10000, 10000, 10000]);
  // with lines cut off at both ends there is one more than at the start
  expect(alive().map((count, i) => count - start[i]!)).toEqual([expect.any(Number), 4, 1]);
  expect(alive()[0]).toBeLessThan(7);
});
