/*
 * Drives page views with simulated touches and checks the page on which they come to rest. A table
 * of swipes is crossed with both view classes and both scroll directions. Each case jumps to a
 * page, moves a finger over a set time, lets the snap finish and reads the scroll offset. Two
 * further tests cover a page caught in motion, and lists that have no cells or ignore touches.
 */
import { expect, test } from 'vitest';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import { advance, drag, startFramework } from '#harness/framework';
import { type ReuseLayouter, ReuseLayouterHBox, ReuseLayouterVBox } from './layouters';
import { ReusePageView, ReusePageViewEx } from './ReusePageView';

const PAGE = 200;
const across = () => new ReuseLayouterHBox().setCellSize(PAGE, PAGE);
const down = () => new ReuseLayouterVBox().setCellSize(PAGE, PAGE);

/**
 * Pages count from 0. A positive `forward` leads towards the next page, whichever way the list
 * scrolls.
 */
type Swipe = [string, from: number, forward: number, seconds: number, to: number];

/**
 * Speed is units per tenth of a second, with 50 as the threshold: 60 in 0.1 s gives 60 and turns
 * the page, 60 in 0.2 s gives 30 and falls back. A swipe of 150 scrolls 130, from 400 to 530; the
 * middle, 630, is then nearest page 3 at 700, and no further page is added for speed.
 */
const SWIPES: Swipe[] = [
  ['a quick one forward', 2, 60, 0.1, 3],
  ['a slow one forward', 2, 60, 0.2, 2],
  ['a quick one back', 2, -60, 0.1, 1],
  ['a quick one back on the first page', 0, -60, 0.1, 0],
  ['a quick one forward on the last page', 4, 60, 0.1, 4],
  ['a quick one over to another page', 2, 150, 0.1, 3],
  ['a slow one over to another page', 2, -150, 1, 1],
];

const KINDS: [string, new () => ReusePageView, () => ReuseLayouter][] = [
  ['ReusePageView', ReusePageView, across],
  ['ReusePageViewEx across', ReusePageViewEx, across],
  ['ReusePageViewEx down', ReusePageViewEx, down],
];

const CASES = KINDS.flatMap(([kind, ...how]) =>
  SWIPES.map(([swipe, ...numbers]) => [`${kind}, ${swipe}`, ...how, ...numbers] as const),
);

test.each(CASES)('a swipe: %s', async (_name, Type, layouter, from, forward, seconds, to) => {
  const { canvas } = startFramework();
  const list = new Type();
  list.setContentSize(PAGE, PAGE);
  canvas.addChild(list);
  list.setLayouter(layouter()).setDatas([1, 2, 3, 4, 5]);
  await advance(0.2);
  list.jumpToIndex(from);
  const isAcross = list.layouter!.isHorizontalScroll();
  // Forward means left or up: 60 gives x 228 across, or y 572 down.
  const at = (n: number) => ({ x: 288 - (isAcross ? n : 0), y: 512 + (isAcross ? 0 : n) });
  touchDown(0, at(0));
  await advance(1 / 60);
  // the first 20 units belong to the cell
  for (let i = 1; i <= 4; i++) {
    touchMove(0, at((forward * i) / 4));
    await advance((seconds - 1 / 60) / 4);
  }
  touchUp(0, at(forward));
  // Outlasts the snap, which takes 0.5 s and in the base class starts 1/60 s after the release.
  await advance(1);
  const { x, y } = list.scrollView!.offset;
  expect([x, y]).toEqual(isAcross ? [to * PAGE, 0] : [0, to * PAGE]);
  expect(list.calcNearestIndex()).toBe(to);
});

test('a page that is caught on its way and pulled back comes to rest, too', async () => {
  const { canvas } = startFramework();
  const list = new ReusePageView();
  list.setContentSize(PAGE, PAGE);
  canvas.addChild(list);
  list.setLayouter(across()).setDatas([1, 2, 3]);
  await advance(0.2);
  list.scrollToIndex(1);
  await advance(0.05);
  // Ten units in 0.1 s is a speed of 10 backwards, too slow to turn a page, so the nearest one
  // counts.
  await drag({ x: 288, y: 512 }, { x: 298, y: 512 }, 0.1);
  await advance(1);
  expect(list.scrollView!.offset.x).toBe(0);
});

test('calcNearestIndex gives -1 without pages; with touch scrolling off a swipe turns no page', async () => {
  const { canvas } = startFramework();
  const list = new ReusePageViewEx();
  expect(list.calcNearestIndex()).toBe(-1);
  list.setContentSize(PAGE, PAGE);
  canvas.addChild(list);
  list.setLayouter(across()).setDatas([1, 2, 3]).setTouchScrollEnabled(false);
  await advance(0.2);
  touchDown(0, { x: 288, y: 512 });
  touchMove(0, { x: 200, y: 512 });
  touchUp(0, { x: 200, y: 512 });
  await advance(1);
  expect(list.scrollView!.offset.x).toBe(0);
});
