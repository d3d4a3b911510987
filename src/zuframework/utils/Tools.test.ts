/*
 * Runs the small operations of `Tools`, then the picture loading added to `Sprite`, against worked
 * values. Pure functions are called while the tables are being built; those that draw random
 * numbers are wrapped in functions, so that `startFramework` can supply the draws first. Layout
 * tests build on the positions left by the steps before them, and the sprite test answers its
 * loads by hand to choose their order.
 */
import { expect, test, vi } from 'vitest';
import type { SpriteFrame } from '#engine/assets/types';
import { copyNode } from '#engine/scene/copy';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { startFramework } from '#harness/framework';
import { ports } from '../ports';
import { Tools } from './Tools';

/**
 * Reads the parts as local time with months counted from 0, so `at(2024, 0, 5)` is 5 January, and
 * gives seconds instead of milliseconds.
 */
const at = (...parts: [number, number, number, number?, number?]): number => +new Date(...parts) / 1000;

// 3725.9 s is 1 h, 2 min and 5.9 s, and the fraction is dropped. Without an hour field the minutes
// hold everything: 62 * 60 + 5 = 3725.
test.each<[string, unknown, unknown]>([
  ['hours', Tools.formatTime(3725.9, '%H:%M:%S'), '01:02:05'],
  ['minutes carry the hours', Tools.formatTime(3725, '%M:%S'), '62:05'],
  ['more than a day', Tools.formatTime(90000, '%h:%M:%S'), '25:00:00'],
  ['time that has run out', Tools.formatTime(-3, '%S'), '00'],
  ['one day', Tools.isOneDay(at(2024, 0, 5, 0, 0), at(2024, 0, 5, 23, 59)), true],
  ['midnight between', Tools.isOneDay(at(2024, 0, 5, 23, 59), at(2024, 0, 6, 0, 0)), false],
])('clock: %s', (_name, result, wanted) => expect(result).toBe(wanted));

// The second column holds the draws, each from 0 up to but not including 1. For the weights 1, 0
// and 3 the total is 4: a draw of 0.3 gives 1.2, beyond the first weight, while 0.2 gives 0.8,
// within it. For the integers 1 to 10 the draws give 10, 10, 2 and 6; the repeated 10 does not
// count, and the result is in ascending order.
test.each<[string, number[], () => unknown, unknown]>([
  ['1 to n', [0, 0.999], () => [Tools.random(6), Tools.random(6)], [1, 6]],
  ['a to b', [0, 0.999, 0.5], () => [Tools.random(0, 4), Tools.random(0, 4), Tools.random(3, 3)], [0, 4, 3]],
  ['a fraction', [0.25], () => Tools.random(), 0.25],
  ['distinct elements', [0, 0, 0.99], () => Tools.randomGotArrayDatas(['a', 'b', 'c'], 5), ['a', 'b', 'c']],
  ['one of none', [], () => Tools.randomGotOneArrayData([]), undefined],
  ['weights', [0.3], () => Tools.calcWheelTarget([{ w: '1' }, { w: 0 }, { w: 3 }], 'w'), { w: 3 }],
  ['the first weight', [0.2], () => Tools.calcWheelTarget([{ w: '1' }, { w: 0 }, { w: 3 }], 'w'), { w: '1' }],
  ['no weight', [], () => Tools.calcWheelTarget([{ w: 1 }, { w: 'x' }], 'w'), null],
  ['integers', [0.9, 0.9, 0.1, 0.5], () => Tools.randomGetListArr(1, 10, 3), [2, 6, 10]],
])('random picks: %s', (_name, draws, pick, wanted) => {
  startFramework({ draws });
  expect(pick()).toEqual(wanted);
});

test('picked elements leave the list, in the order of the picks', () => {
  // 0.99 picks the last of four, 'd'; 0 then picks the first of the three left, 'a'.
  startFramework({ draws: [0.99, 0] });
  const list = ['a', 'b', 'c', 'd'];
  expect([Tools.randomRemoveArrayDatas(list, 2), list]).toEqual([
    ['d', 'a'],
    ['b', 'c'],
  ]);
  // A negative count takes nothing, and one beyond the length takes what is left. Both calls
  // finish before the comparison, so the third entry is the emptied list.
  expect([Tools.randomRemoveArrayDatas(list, -1), Tools.randomRemoveArrayDatas(list, 9), list]).toEqual([
    [],
    ['c', 'b'],
    [],
  ]);
});

/**
 * Two rows share order 1 to show the second sort key at work, and one lacks `open`, which must
 * rank the same as false.
 */
const rows = [
  { id: 2, order: 1 },
  { id: 3, order: 5, open: true },
  { id: 1, order: 1, open: false },
];
const ids = (list: { id: number }[]) => list.map((row) => row.id);

const keysUntil = (end?: string): string[] => {
  const keys: string[] = [];
  // `push` returns the new length, which is never 0, so the callback's result is the comparison,
  // and true ends the walk.
  Tools.forEachMap({ 10: 'a', 9: 'b', x: 'c' }, (key) => keys.push(key) && key === end);
  return keys;
};

// The rows are evaluated from top to bottom, so the ids of `rows` are read after both sorts and
// would reveal a change in place. Scaling 12 from the range 20 to 10 covers 8 of 10 steps, hence
// 80. Flag 33 adds 2, not a bit of its own, because a JavaScript shift uses its distance modulo
// 32; with flag 0 that makes 3.
test.each<[string, unknown, unknown]>([
  ['walk', keysUntil(), ['9', '10', 'x']],
  ['walk to a stop', keysUntil('10'), ['9', '10']],
  ['sort by several', ids(Tools.sortArrayByField(rows, ['-order', 'id'])), [3, 1, 2]],
  ['sort by truth, else as they were', ids(Tools.sortArrayByField(rows, '-open')), [3, 2, 1]],
  ['the list itself stays', ids(rows), [2, 3, 1]],
  ['count', [null, [1, 2], { a: 1 }].map(Tools.getTableCount), [0, 2, 1]],
  ['bubble sort', Tools.bubbleSort([3, 1, 2], (a, b) => a - b), [1, 2, 3]],
  ['scale, held at the end', Tools.scaleInRange(30, 20, 10, 0, 100), 0],
  ['scale, backwards', Tools.scaleInRange(12, 20, 10, 0, 100), 80],
  ['distance to the origin', [Tools.distance(3, 4), Tools.distanceSQ(3, 4, 3)], [5, 16]],
  ['flags', Tools.booleanArrayToFlagsNumber([false, false, true]), 4],
  ['flags past the end add', Tools.booleanArrayToFlagsNumber([true, ...Array(32).fill(false), true]), 3],
  [
    'circle',
    Tools.getCircleBorderPosArr({ x: 10, y: 0 }, 5, 180),
    [
      { x: 15, y: 0 },
      { x: 5, y: 0 },
    ],
  ],
  ['bytes of a name', ['abc', '苏小汐', '一二三四五六七八'].map(Tools.getStrByteLen), [3, 6, 16]],
  ['extension', ['a/b.c/d.png', 'a/b.c/d'].map(Tools.removeUrlExt), ['a/b.c/d', 'a/b.c/d']],
  ['null', [null, NaN, undefined, 0, ''].map(Tools.isNull), [true, true, false, false, false]],
])('tables and values: %s', (_name, result, wanted) => expect(result).toEqual(wanted));

test('a copy shares nothing with what it was made from', () => {
  // The table has no prototype, and the copy must have none either.
  const table = Object.assign(Object.create(null), { row: { list: [1, { deep: true }] }, none: null });
  const copy = Tools.clone(table);
  copy.row.list[1].deep = false;
  expect([table.row.list[1].deep, Object.getPrototypeOf(copy), copy.none]).toEqual([true, null, null]);
});

test('compressed data can be read back, and broken texture data gives no picture', () => {
  startFramework();
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const bytes = new TextEncoder().encode('苏小汐'.repeat(100));
  expect(Tools.decompress(Tools.compress(bytes))).toEqual(bytes);
  expect(Tools.decompressArr(Tools.compressArr(bytes))).toEqual(bytes);
  // Bytes that were never compressed give undefined and a warning instead of an exception.
  expect(Tools.decompressArr(bytes)).toBeUndefined();
  expect(warn.mock.calls[0]![0]).toBe('Tools.decompressArr');
  for (const texData of ['', '???', 'YWJj'])
    expect(Tools.createSpriteFrameByTextureData(texData, 1, 2, 2), texData).toBeNull();
  warn.mockRestore();
});

const sized = (width: number, height: number, scale = 1): Node => {
  const node = new Node();
  node.setContentSize(width, height);
  node.scale = scale;
  return node;
};

test('nodes are laid out, found and measured', () => {
  const { canvas } = startFramework();
  const [a, b, hidden, c] = [sized(100, 40), sized(100, 40), sized(50, 50), sized(50, 20, -2)] as const;
  hidden.active = false;
  // The default gap is 2: 100 + 2 + 100 = 202 runs from -101 to 101, which puts the middles at -51
  // and 51.
  Tools.layoutNodesHorizonCenter([a, b]);
  expect([a.x, b.x]).toEqual([-51, 51]);
  // a hidden one takes no place, but half a gap
  Tools.layoutNodesVerticalCenter([a, hidden, c], 10);
  // The total is 40 + 40 and two gaps of 10, so the row starts at 50 although it ends at -40. `c`
  // counts as 20 * 2 = 40 high, its negative scale taken as a size.
  expect([a.y, c.y]).toEqual([30, -20]);

  const row = new Node();
  for (const node of [a, hidden, b]) row.addChild(node);
  Tools.layoutChildren(row, 'left', 5);
  // Here the hidden child takes neither place nor gap: -105 is one width of 100 and one gap of 5.
  expect([a.x, b.x]).toEqual([0, -105]);
  Tools.layoutChildren(row, 'up');
  expect([a.y, b.y]).toEqual([0, 40]);

  // the canvas has its middle at 288, 512
  canvas.addChild(row);
  row.scale = 0.5;
  expect([a.calcRecursiveScale(), Tools.isWorldLocaInNode(a, { x: 312, y: 512 })]).toEqual([0.5, true]);
  // At half scale `a` covers 50 by 20 around 288, 512, so it starts at 263, 502; the margin of 10
  // is added on each side in world units.
  expect(Tools.calcNodeBoundingBoxToWorld(a, 10)).toEqual({ x: 253, y: 492, width: 70, height: 40 });
  expect(Tools.convertRectToNodeSpace(row, { x: 288, y: 512, width: 10, height: 10 })).toMatchObject({
    x: 0,
    width: 20,
  });
  expect(Tools.convertRectToNodeSpace(row, null)).toBeNull();
});

test('a sprite shows the picture asked for last, fitted into its first size', () => {
  const { canvas } = startFramework();
  const answers: [string, (frame: SpriteFrame) => void][] = [];
  // Requests are only recorded, so that the test can answer them late and out of order.
  ports.loadRes = (url, _kind, done) => void answers.push([url, (frame) => done(null, frame)]);
  const node = sized(100, 50, 2);
  node.scaleX = -2;
  canvas.addChild(node);
  const sprite = node.addComponent(Sprite);
  const frame = (width: number, height: number) => ({ size: { width, height } }) as SpriteFrame;
  const [small, tall] = [frame(10, 10), frame(50, 200)];
  let shown = 0;
  // The empty address is ignored, and the second 'b' is skipped together with its callback, which
  // is why `shown` ends at 1.
  for (const url of ['a', '', 'b', 'b']) sprite.loadSpriteFrame(url, () => shown++);
  expect(answers.map(([url]) => url)).toEqual(['a', 'b']);
  answers[1]![1](small);
  answers[0]![1](tall);
  expect([sprite.spriteFrame, shown]).toEqual([small, 1]);

  sprite.setSpriteFrameAndKeepSize(tall);
  // The size on screen was 200 by 100. The 50 by 200 picture fits at min(200 / 50, 100 / 200) =
  // 0.5, and the mirrored x keeps its sign.
  expect([node.scaleX, node.scaleY]).toEqual([-0.5, 0.5]);
  sprite.loadSpriteFrameAndKeepSize('b');
  answers[2]![1](small);
  // The limits are still 200 by 100, not the size of the previous picture: min(20, 10) = 10 makes
  // 100 by 100.
  expect([node.width * node.scaleX, node.height * node.scaleY]).toEqual([-100, 100]);

  // a cleared sprite can load its picture again; one cleared while it loads stays empty
  sprite.spriteFrame = null;
  sprite.loadSpriteFrame('b');
  answers[3]![1](small);
  expect(sprite.spriteFrame).toBe(small);
  sprite.loadSpriteFrame('b');
  expect(answers).toHaveLength(4);
  sprite.loadSpriteFrame('c');
  sprite.spriteFrame = null;
  answers[4]![1](tall);
  expect(sprite.spriteFrame).toBeNull();

  // a copy made while the picture loads has to ask for it, too
  sprite.loadSpriteFrame('d');
  // The copy carries the address 'd' but has not asked for it itself, so its load makes a request
  // of its own. Answering that one leaves the original waiting.
  const copy = copyNode(node).getComponent(Sprite)!;
  copy.loadSpriteFrame('d');
  answers[6]![1](small);
  expect([copy.spriteFrame, sprite.spriteFrame]).toEqual([small, null]);
});
