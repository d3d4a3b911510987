/*
 * Runs a `ReuseList` of 200 x 300 through scrolling, jumps, reloads and touches, and checks that
 * few cells serve many elements. The shared creator numbers the cells in `made` and the setter
 * copies the element to `shown`, so a test can tell which cell exists, what it was filled with and
 * what a tap has hit. Most tests let 0.2 seconds pass after the first data, because the list
 * returns to its head and lets waiting jumps go 0.1 seconds after its first reload.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import type { Node } from '#engine/scene/Node';
import { tapBoth } from '#harness/engine';
import { advance, drag, expectErrors, MIDDLE, startFramework, tap } from '#harness/framework';
import { Tools } from '#zuframework/utils/Tools';
import {
  type ReuseLayouter,
  ReuseLayouterHBox,
  ReuseLayouterHGrid,
  ReuseLayouterVBox,
  ReuseLayouterVGrid,
} from './layouters';
import { type ReuseCell, ReuseList } from './ReuseList';

let canvas: Node;
/**
 * Cells created since the test began. It doesn't fall when cells are hidden or destroyed.
 */
let made: number;
let clicked: unknown[];

const numbers = (count: number, from = 0) => Array.from({ length: count }, (_, i) => from + i);

/** A list of 200 x 300 in the middle of the canvas; a tap on a cell notes its element in `clicked`. */
const newList = (layouter: ReuseLayouter, list = new ReuseList()): ReuseList => {
  list.setContentSize(200, 300);
  canvas.addChild(list);
  return list
    .setLayouter(layouter)
    .setCreator((cell) => {
      // Stays with the cell when its element changes, so it identifies the cell itself.
      cell.item = ++made;
      Tools.registerTouchHandler(cell, (touch) => touch.isClick() && clicked.push(cell.data));
    })
    .setSetter((cell, data) => (cell.shown = data));
};

/**
 * Six rows of 50 fill the height of 300; a seventh is needed when the first and the last are cut
 * by the edges.
 */
const rows = () => new ReuseLayouterVBox().setCellSize(200, 50).setGap(0).setPending(0);
const shown = (list: ReuseList) => list.cells.map((cell) => cell.shown);
/**
 * Counts hidden cells that wait for reuse too, unlike `list.cells`.
 */
const alive = (list: ReuseList) => list.nodeContainer!.children.length;

beforeEach(() => {
  canvas = startFramework().canvas;
  made = 0;
  clicked = [];
});

test.each<[string, () => ReuseLayouter, cells: number, content: [number, number], first: [number, number]]>([
  ['column', rows, 7, [200, 500_000], [100, -25]],
  [
    'overlapping rows with margins',
    () => new ReuseLayouterVBox().setCellSize(180, 70).setGap(-10).setPending(20),
    7,
    [200, 600_050],
    [100, -55],
  ],
  [
    'row',
    () => new ReuseLayouterHBox().setCellSize(69, 90).setGap(15).setPending(5),
    4,
    [839_995, 300],
    [39.5, -150],
  ],
  [
    'grid of three columns',
    () => new ReuseLayouterVGrid().setCellSize(50, 60).setCols(3).setGap(10, 4).setPending(0),
    18,
    [200, 213_372],
    [40, -30],
  ],
  [
    'grid of two rows',
    () => new ReuseLayouterHGrid().setCellSize(50, 60).setRows(2).setGap(10, 4).setPending(0),
    10,
    [299_990, 300],
    [25, -118],
  ],
])('10,000 elements in a %s: only the visible cells exist', (_, layouter, cells, content, first) => {
  const list = newList(layouter()).setDatas(numbers(10_000));
  const { width, height } = list.nodeContainer!;
  // Content is cells, gaps and both margins, and at least the list's own size. The overlapping
  // rows make 10,000 x 70 - 9,999 x 10 + 2 x 20 = 600,050; the three columns need 3,334 rows, so
  // 3,334 x 60 + 3,333 x 4 = 213,372.
  expect([width, height]).toEqual(content);
  // Grids are centred across the scroll direction: three columns of 50 with gaps of 10 take 170 of
  // 200, which leaves 15 at the side and puts the first middle at 15 + 25 = 40.
  expect([list.cells[0]!.x, list.cells[0]!.y]).toEqual(first);
  const { range } = list.scrollView!;
  // Goes from head to end in 200 steps, which for these lengths are far longer than the list is
  // high or wide, so whole screens of cells change hands at once.
  for (let i = 0; i <= 200; i++)
    list.scrollView!.scrollTo({ x: (range.x * i) / 200, y: (range.y * i) / 200 });
  expect(shown(list).at(-1)).toBe(9999);
  // The container still holds every cell ever made: none was destroyed and replaced on the way.
  expect([made <= cells, alive(list)]).toEqual([true, made]);
});

test('a dragged list shows the elements that it reaches, and clicks no cell on the way', async () => {
  const list = newList(rows()).setDatas(numbers(10_000));
  await advance(0.2);
  expect(shown(list)).toEqual(numbers(6));
  await drag(MIDDLE, { x: 288, y: 652 }, 0.2);
  // Ends the glide after the drag, so that the offset read below still holds when the cell is
  // tapped.
  list.scrollView!.stop();
  expect(clicked).toEqual([]);
  // The first row that is at least partly visible: an offset of 130 would give row 2.
  const top = Math.floor(list.scrollView!.offset.y / 50);
  expect([top > 1, shown(list)[0]]).toEqual([true, top]);
  await tap(list.cells[2]!);
  expect(clicked).toEqual([top + 2]);
  await drag(MIDDLE, { x: 288, y: 0 }, 0.2);
  // The finger may pull the list beyond its head; after release it springs back to 0.
  expect(list.scrollView!.offset.y).toBeLessThan(-20);
  await advance(1);
  expect([list.scrollView!.offset.y, shown(list)]).toEqual([0, numbers(6)]);
});

test('the first jump waits until the list is laid out, later ones are done at once', async () => {
  const list = newList(rows());
  // There is no data yet and so no reload that starts the waiting time. This jump stays queued and
  // is later overtaken by the one to 20.
  list.jumpToIndex(7);
  await advance(0.2);
  const datas = numbers(100).map((n) => ({ n }));
  list.setDatas(datas);
  list.jumpToIndex(20);
  expect(list.scrollView!.offset.y).toBe(0);
  await advance(0.12);
  expect(list.scrollView!.offset.y).toBe(1000);
  const places = [
    () => list.jumpToIndex(30, { x: 0, y: -50 }),
    () => list.jumpToData(datas[40]),
    () => list.jumpToData({ n: 3 }),
    () => list.jumpToIndex(99),
    () => list.jumpToHead(),
    () => list.jumpToTail(),
  ].map((go) => {
    go();
    return list.scrollView!.offset.y;
  });
  // Row 30 begins at 1500, less 50 is 1450. Data is looked up by identity, so an equal but new `{
  // n: 3 }` is not found and the list stays at 2000. Row 99 would be at 4950, but 5000 - 300 =
  // 4700 is the end.
  expect(places).toEqual([1450, 2000, 2000, 4700, 0, 4700]);
  expect(list.cells.at(-1)!.data).toBe(datas[99]);

  list.scrollToIndex(10, null, 0.2);
  // A scroll with a duration moves only as time passes, unlike the jumps above.
  expect(list.scrollView!.offset.y).toBe(4700);
  await advance(0.3);
  expect([list.scrollView!.offset.y, list.cells[0]!.data]).toEqual([500, datas[10]]);
});

test('a margin lies at both ends, and before a cell that is jumped to', async () => {
  const list = newList(rows().setPending(30)).setDatas(numbers(20));
  await advance(0.2);
  expect(list.nodeContainer!.height).toBe(1060);
  list.jumpToIndex(0);
  expect(list.scrollView!.offset.y).toBe(0);
  list.jumpToIndex(5);
  // The cell begins at 30 + 5 x 50 = 280; the jump stops 30 earlier, so the margin stays visible
  // before it.
  expect(list.scrollView!.offset.y).toBe(250);
  list.jumpToTail();
  // Positions are negative downwards, so the sum is the distance from the last cell's middle to
  // the end: the margin and half a cell.
  expect(list.nodeContainer!.height + list.cells.at(-1)!.y).toBe(30 + 25);
});

test('an empty list does not scroll, nor does one that fits', async () => {
  const list = newList(rows());
  expect(list.getDatas()).toEqual([]);
  // Three rows need only 150, so the content is stretched to the list's 300 and leaves nothing to
  // scroll.
  for (const count of [0, 3]) {
    list.setDatas(numbers(count));
    await advance(0.2);
    list.jumpToTail();
    await drag(MIDDLE, { x: 288, y: 600 }, 0.1);
    expect({
      height: list.nodeContainer!.height,
      offset: list.scrollView!.offset.y,
      shown: shown(list),
    }).toEqual({ height: 300, offset: 0, shown: numbers(count) });
  }
});

describe('a reload', () => {
  test('keeps its place as far as it exists', async () => {
    const list = newList(rows()).setDatas(numbers(100));
    await advance(0.2);
    list.jumpToIndex(50);
    list.setDatas(numbers(100, 1000));
    // The offset of 2500 is kept, not the element, so row 50 now shows the new data's 1050.
    expect(shown(list)[0]).toBe(1050);
    list.setDatas(numbers(10));
    // Ten rows are 500 high, which cuts the offset to 500 - 300 = 200, the start of row 4.
    expect([list.scrollView!.offset.y, shown(list)]).toEqual([200, [4, 5, 6, 7, 8, 9]]);
  });

  test('leaves each cell with its element, or with its place when all are new', () => {
    const fresh = () => numbers(20).map((n) => ({ n }));
    const datas = fresh();
    const list = newList(rows()).setDatas(datas);
    const items = () => list.cells.map((cell) => cell.item);
    const before = items();
    list.setDatas(fresh());
    // No element is known from before and none has an `id`, so each cell is matched by its place.
    expect(items()).toEqual(before);
    const later = list.getDatas();
    list.setDatas([{ n: -1 }, ...later]);
    // The same objects have moved down by one and their cells go with them. The new head gets the
    // cell of the element that dropped out of sight.
    expect(items().slice(1)).toEqual(before.slice(0, -1));
    expect(made).toBe(6);
  });

  test('is part of refreshActiveCells when the array has changed', () => {
    const datas = numbers(4);
    const list = newList(rows()).setDatas(datas);
    datas.push(4);
    datas[0] = 100;
    list.refreshActiveCells();
    expect(shown(list)).toEqual([100, 1, 2, 3, 4]);

    // Shrinks and regrows the array with a scroll event in between. Its length is then the same as
    // at the last reload, so the length alone can't reveal that the fifth cell has been given up.
    datas.pop();
    list.onContainerMoved();
    datas.push(5);
    list.refreshActiveCells();
    expect(shown(list)).toEqual([100, 1, 2, 3, 5]);
  });

  test('follows the size of the list', () => {
    const list = newList(rows()).setDatas(numbers(100));
    list.setContentSize(300, 500);
    expect({ cells: list.cells.length, x: list.cells[0]!.x, width: list.nodeContainer!.width }).toEqual({
      cells: 10,
      x: 150,
      width: 300,
    });
  });
});

test('without reuse a cell belongs to its element for good', async () => {
  const list = newList(rows()).setReuseEnabled(false).setDatas(numbers(40));
  await advance(0.2);
  const owner = new Map<unknown, ReuseCell>();
  // Leaves the head, goes far enough to drop the first cells, and returns to it, so that elements
  // are shown a second time.
  for (const index of [0, 20, 34, 5, 0]) {
    list.jumpToIndex(index);
    for (const cell of list.cells) {
      expect(owner.get(cell.data) ?? cell).toBe(cell);
      owner.set(cell.data, cell);
    }
  }
  // One cell for each element seen so far, and none made twice.
  expect(made).toBe(owner.size);
  const kept = owner.get(1);
  // Numbers compare by value, so 0 to 2 count as the same elements and keep their cells; the cells
  // of all others are destroyed.
  list.setDatas(numbers(3));
  await advance(0.02);
  expect([list.cells[1], alive(list)]).toEqual([kept, 3]);
});

test('a cell under a resting finger is not handed on to another element', async () => {
  const list = newList(rows()).setDatas(numbers(100));
  await advance(0.2);
  touchDown(0, MIDDLE);
  // The second finger presses row 2 and never moves, so its release would pass for a click if the
  // cell still stood there with another element.
  touchDown(1, list.cells[2]!.toWorld());
  for (let y = 512; y < 1012; y += 25) {
    touchMove(0, { x: 288, y });
    await advance(0.02);
  }
  touchUp(1, { x: 288, y: 537 });
  await advance(0.02);
  // Beyond 300 row 2, which ends at 150, has long left the screen.
  expect([list.scrollView!.offset.y > 300, clicked]).toEqual([true, []]);
});

test('a tap that sorts the list anew leaves its own cell in place, and another finger on what it has pressed', async () => {
  const chosen: string[] = [];
  const list = newList(rows());
  // the chosen ones go to the end, and all are copies
  const fill = () => {
    const rest = ['a', 'b', 'c', 'd'].filter((id) => !chosen.includes(id));
    // New objects each time, so cells can be matched to their elements only by `id`.
    list.setDatas([...rest, ...chosen].map((id) => ({ id })));
  };
  const choose = (cell: ReuseCell) => {
    chosen.push(cell.data.id);
    fill();
  };
  list.setCreator((cell) => Tools.registerTouchHandler(cell, (touch) => touch.isClick() && choose(cell)));
  fill();
  await advance(0.2);
  // Taken once, as the taps are meant for fixed places on screen while the cells change.
  const [first, second] = list.cells.map((cell) => cell.toWorld());
  const tapped = list.cells[0];
  await tap(first!);
  expect([list.cells[0], chosen]).toEqual([tapped, ['a']]);
  // The list shows b, c, d, a. Releasing the first finger chooses b and sorts anew, which moves c
  // to the top; its cell is still held by the second finger and goes along, so that release
  // chooses c and not d.
  await tapBoth(first!, second!);
  expect(chosen).toEqual(['a', 'b', 'c']);
});

test('with touch scrolling off a list does not move, but its cells can be tapped', async () => {
  const list = newList(rows()).setDatas(numbers(100)).setTouchScrollEnabled(false);
  await advance(0.2);
  await drag(MIDDLE, { x: 288, y: 652 }, 0.1);
  await tap(list.cells[1]!);
  expect([list.scrollView!.offset.y, clicked]).toEqual([0, [1]]);
  list.jumpToIndex(10);
  expect(shown(list)[0]).toBe(10);
});

test('with setAsyncSetterEnabled a cell stays hidden until it has been filled with its own element', async () => {
  const list = newList(rows()).setAsyncSetterEnabled(true).setDatas(numbers(100));
  const visible = () => list.cells.filter((cell) => cell.active).map((cell) => cell.shown);
  expect(visible()).toEqual([]);
  await advance(0.02);
  // One round of the timer, every 1/60 second, fills two cells.
  expect(visible()).toEqual([0, 1]);
  await advance(0.1);
  expect(visible()).toEqual(numbers(6));
  list.scrollView!.scrollTo({ y: 2000 });
  // All six cells have been handed to new elements and are hidden until filled, so none shows its
  // old content at the new place.
  expect(visible()).toEqual([]);
  list.setAsyncSetterEnabled(false);
  // Switching off fills whatever is still waiting at once.
  expect(visible()).toEqual(numbers(6, 40));
  list.setAsyncSetterEnabled(true);
  list.scrollView!.scrollTo({ y: 0 });
  await advance(0.1);
  expect(visible()).toEqual(numbers(6));
});

test('a setter that fails spoils its own cell only', () => {
  // Names the label under which the list reports a failing setter, so the error is expected here.
  expectErrors('setter of a list');
  const list = newList(rows());
  list.setSetter((cell, data) => {
    if (data === 1) throw new Error('broken');
    cell.shown = data;
  });
  list.setDatas(numbers(3));
  expect(shown(list)).toEqual([0, undefined, 2]);
});

test('a destroyed list takes no data and is not laid out any more', async () => {
  const list = newList(rows()).setDatas(numbers(10));
  // Comes before the waiting time is over, so the jump is still queued when the list is destroyed.
  list.jumpToTail();
  list.destroy();
  list.setDatas(numbers(100));
  await advance(0.3);
  // Only the six cells of the first data were made, and the list never reported itself ready.
  expect([made, list.monitor.getCurrentAsyncValue('bAdjusted')]).toEqual([6, null]);
});
