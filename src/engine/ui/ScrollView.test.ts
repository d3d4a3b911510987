/*
 * Drives a ScrollView through a running engine, by code, finger and mouse wheel, and checks its
 * offset and the events that it and its cell send. The setup before each test replaces the shared
 * `view`, `cell` and `heard`, so no offset or touch carries over. Input takes effect as `advance`
 * lets time pass, which is why touches and waits alternate; a wait also decides whether letting go
 * counts as a flick.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance, drag, MIDDLE, runScene, startEngine, tap } from '#harness/engine';
import { mouseWheel } from '../input/mouse';
import { type Touch, touchDown, touchMove, touchUp } from '../input/touch';
import { Node } from '../scene/Node';
import { ScrollView } from './ScrollView';

let view: ScrollView;
let cell: Node;
let heard: string[];

/** A list of 200 x 300 in the middle of the canvas over a content of 200 x 1000, with one cell at its top. */
beforeEach(() => {
  startEngine();
  const list = new Node('list');
  list.setContentSize(200, 300);
  const content = new Node('content');
  // Anchored at its top left corner, the content has its position at offset 0 exactly at the
  // list's top left, (-100, 150).
  content.setAnchorPoint(0, 1);
  content.setContentSize(200, 1000);
  list.addChild(content);
  cell = new Node('cell');
  cell.setContentSize(200, 300);
  cell.setPosition(100, -150);
  content.addChild(cell);
  heard = [];
  for (const type of ['touch-start', 'touch-move', 'touch-end', 'touch-cancel']) {
    // Cuts off "touch-", so 'touch-start' is heard as 'start'. The listener reads `heard` at each
    // event, so a test may assign a new array.
    cell.on(type, () => heard.push(type.slice(6)));
  }
  view = list.addComponent(ScrollView);
  view.content = content;
  runScene().addChild(list);
});

// The range is 1000 - 300 = 700 downwards. A quarter from the bottom is (1 - 0.25) * 700 = 525,
// and x stays 0 because only `vertical` is on.
test.each<[what: string, go: () => void, offset: number]>([
  ['an offset', () => view.scrollTo({ y: 120 }), 120],
  ['an offset beyond the end', () => view.scrollTo({ x: 50, y: 5000 }), 700],
  ['a fraction from the bottom', () => view.scrollToFraction({ x: 1, y: 0.25 }), 525],
  ['the end', () => view.scrollToEnd('bottom-right'), 700],
])('scrolling by code at once: %s', (_, go, offset) => {
  let events = 0;
  view.node.on('scrolling', () => events++);
  go();
  expect(view.offset).toEqual({ x: 0, y: offset });
  expect(view.content!.position).toMatchObject({ x: -100, y: 150 + offset });
  expect(events).toBe(1);
});

test('scrolling by code over time slows down towards the end, and can be stopped', async () => {
  let ended = 0;
  view.node.on('scroll-ended', () => ended++);
  view.scrollToEnd('bottom', 0.4);
  await advance(0.2);
  // Halfway in time the eased share is 1 - 0.5 ** 3 = 0.875, about 612 of 700; an even pace would
  // be at 350.
  expect(view.offset.y).toBeGreaterThan(500);
  await advance(0.3);
  expect([view.offset.y, ended]).toEqual([700, 1]);
  view.scrollToEnd('top', 0.4, false);
  await advance(0.2);
  view.stop();
  const { y } = view.offset;
  // A precision of -1.5 allows a difference of up to 10 ** 1.5 / 2, about 16 units, since frames
  // need not fall exactly on the halfway time.
  expect(y).toBeCloseTo(350, -1.5);
  await advance(0.4);
  expect(view.offset.y).toBe(y);
});

test('a drag belongs to the cell for 20 units, then to the list', async () => {
  touchDown(0, MIDDLE);
  touchMove(0, { x: 288, y: 530 });
  await advance(0.02);
  expect([heard, view.offset.y]).toEqual([['start', 'move'], 0]);
  touchMove(0, { x: 288, y: 540 });
  await advance(0.02);
  // The cell still hears the move that crosses the limit, and then the cancel by which the list
  // takes the touch.
  expect(heard).toEqual(['start', 'move', 'move', 'cancel']);
  touchMove(0, { x: 288, y: 600 });
  await advance(0.02);
  // The move that takes the touch only stores its point, so scrolling counts from there: 600 - 540
  // = 60.
  expect(view.offset.y).toBeCloseTo(60);
  // Longer than the 100 ms of trail that count for a flick, so the list gets no speed.
  await advance(0.2);
  touchUp(0, { x: 288, y: 600 });
  await advance(0.5);
  // the finger rested before it let go
  expect(view.offset.y).toBeCloseTo(60);
  expect(heard).toHaveLength(4);
});

test('a list that is squeezed flat under the finger stays where it is', async () => {
  const moveTo = async (y: number) => {
    touchMove(0, { x: 288, y });
    await advance(0.05);
  };
  touchDown(0, MIDDLE);
  for (const y of [552, 592]) await moveTo(y);
  const before = view.offset.y;
  expect(before).toBeGreaterThan(0);
  // A point without finite local coordinates must be dropped; stored in the trail, it would turn
  // the offset into NaN.
  view.node.scaleY = 0;
  for (const y of [602, 612]) await moveTo(y);
  expect(view.offset.y).toBe(before);
});

test('a flick runs on and comes to rest within the range', async () => {
  await drag(MIDDLE, { x: 288, y: 612 }, 0.1);
  const { y } = view.offset;
  await advance(0.1);
  expect(view.offset.y).toBeGreaterThan(y + 20);
  // With the default brake the speed shrinks by exp(-3) per second, so five seconds are enough to
  // come to rest.
  await advance(5);
  expect(view.offset.y).toBeLessThanOrEqual(700);
});

test('a finger that stops a running list touches none of its cells, and may drag on', async () => {
  await drag(MIDDLE, { x: 288, y: 612 }, 0.1);
  await advance(0.05);
  // Forgets what the cell heard of the flick; from here on it must hear nothing until the tap.
  heard = [];
  const told: string[] = [];
  // Listening on the list and on its parent shows that the touch has the list as its target from
  // the start and still bubbles up. No cancel is told, as the list has nobody to take it from.
  for (const type of ['touch-start', 'touch-end', 'touch-cancel'])
    for (const node of [view.node, view.node.parent!])
      node.on(type, (event: Touch) => told.push(`${node.name} ${type.slice(6)} ${event.target.name}`));
  touchDown(0, MIDDLE);
  await advance(0.1);
  const { y } = view.offset;
  await advance(0.1);
  expect(view.offset.y).toBe(y);
  for (const up of [530, 560, 590]) {
    touchMove(0, { x: 288, y: up });
    await advance(0.02);
  }
  expect(view.offset.y).toBeGreaterThan(y + 20);
  await advance(0.2);
  touchUp(0, { x: 288, y: 590 });
  await advance(1);
  // Puts the cell back over the whole list, so that the tap can reach it.
  view.scrollTo({ y: 0 });
  expect(heard).toEqual([]);
  expect(told).toEqual(['list start list', 'Canvas start list', 'list end list', 'Canvas end list']);
  await tap(cell);
  expect(heard).toEqual(['start', 'end']);
});

test('a list that shrinks to nothing under the finger keeps its place', async () => {
  touchDown(0, MIDDLE);
  // The move to 560 takes the touch, 580 scrolls by 20, and both moves at scale 0 are dropped. The
  // last move is measured from the stored 580 and adds nothing.
  for (const [y, scale] of [
    [560, 1],
    [580, 1],
    [600, 0],
    [620, 0],
    [580, 1],
  ] as const) {
    view.node.scale = scale;
    touchMove(0, { x: 288, y });
    await advance(1 / 60);
  }
  expect(view.offset).toEqual({ x: 0, y: 20 });
});

test('the mouse wheel scrolls, notch by notch', async () => {
  mouseWheel(-1, MIDDLE);
  // The second notch counts from the target of the ride under way, not from the current offset:
  // 120 + 120 = 240.
  mouseWheel(-1, MIDDLE);
  await advance(0.3);
  expect(view.offset.y).toBe(240);
  mouseWheel(9, MIDDLE);
  await advance(0.3);
  expect(view.offset.y).toBe(0);
});

test.each([true, false])('a list pulled beyond its top ends up at its top (elastic: %s)', async (elastic) => {
  view.elastic = elastic;
  touchDown(0, MIDDLE);
  // Once the list has the touch, each step of 28 beyond the top moves an elastic one by half, 14;
  // two such steps give -28.
  for (let y = 512; y > 400; y -= 28) {
    touchMove(0, { x: 288, y });
    await advance(0.02);
  }
  if (elastic) expect(view.offset.y).toBeLessThan(-20);
  else expect(view.offset.y).toBe(0);
  touchUp(0, { x: 288, y: 400 });
  await advance(1);
  expect(view.offset.y).toBe(0);
});

test('with scrolling switched off, or nothing to scroll, the cell keeps the whole touch', async () => {
  view.touchEnabled = false;
  await drag(MIDDLE, { x: 288, y: 612 }, 0.05);
  view.touchEnabled = true;
  // As high as the list, the content leaves a range of 0, so no movement counts towards taking the
  // touch.
  view.content!.height = 300;
  await drag(MIDDLE, { x: 288, y: 612 }, 0.05);
  expect(heard.filter((type) => type !== 'move')).toEqual(['start', 'end', 'start', 'end']);
  expect(view.offset.y).toBe(0);
});

test('without the touch listeners of its node a list moves by code only, even while it runs', async () => {
  await drag(MIDDLE, { x: 288, y: 712 }, 0.05);
  // Removes the list's own listeners too. The touch below therefore cannot stop the glide, and
  // without a 'touch-move' listener the wheel is ignored as well.
  for (const type of ['touch-start', 'touch-move', 'touch-end', 'touch-cancel']) view.node.off(type);
  const running = view.offset.y;
  touchDown(0, MIDDLE);
  await advance(0.1);
  expect(view.offset.y).toBeGreaterThan(running + 10);
  touchUp(0, MIDDLE);
  await advance(3);
  const { y } = view.offset;
  mouseWheel(1, MIDDLE);
  await drag(MIDDLE, { x: 288, y: 412 }, 0.1);
  await advance(0.3);
  expect(view.offset.y).toBe(y);
  view.scrollTo({ y: 10 });
  expect(view.offset.y).toBe(10);
});

test('a scrollTo called as the finger lets go wins over the flick', async () => {
  // The ride has to survive in either order: `scrollTo` clears a flick speed already set, and the
  // list's own handler sets none while a ride exists.
  view.node.on('touch-end', () => view.scrollTo({ y: 300 }, 0.2));
  await drag(MIDDLE, { x: 288, y: 612 }, 0.1);
  await advance(0.5);
  expect(view.offset.y).toBe(300);
  await tap(view.node);
});

test('a content that has become shorter comes back into the range', async () => {
  view.scrollToEnd('bottom');
  // The range drops to 200 while the offset is 700; the spring brings it back and snaps to the end
  // once less than 0.5 is left, hence the exact value.
  view.content!.height = 500;
  await advance(1);
  expect(view.offset.y).toBe(200);
});

test('of a horizontal list inside a vertical one, the direction of the finger decides which scrolls', async () => {
  const strip = cell.addComponent(ScrollView);
  const row = new Node('row');
  row.setContentSize(900, 300);
  cell.addChild(row);
  // Assigning runs the `content` setter, which places the row.
  Object.assign(strip, { content: row, horizontal: true, vertical: false });
  // Each list counts only the axis it scrolls: 100 to the left passes the strip's limit of 20
  // before 40 upwards passes the outer one's.
  await drag(MIDDLE, { x: 188, y: 552 }, 0.1);
  expect([strip.offset.x > 50, view.offset.y]).toEqual([true, 0]);
  // A strip still running fast would claim the next touch for itself.
  strip.stop();
  const { x } = strip.offset;
  await drag(MIDDLE, { x: 328, y: 612 }, 0.1);
  expect([strip.offset.x, view.offset.y > 50]).toEqual([x, true]);
});
