/*
 * Checks a list of 200 x 300 against worked numbers: where its items stand, how large its content
 * becomes and how far it scrolls. Each test starts with an empty list on a freshly started
 * framework and lets simulated time pass with `advance` or `drag`.
 */
import { beforeEach, expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { advance, drag, MIDDLE, startFramework } from '#harness/framework';
import { ListView } from './ListView';

let list: ListView;

const item = (name: string, width = 100, height = 100): Node => {
  const node = new Node(name);
  node.setContentSize(width, height);
  return node;
};
const names = () => list.getAllItems().map((node) => node.name);

beforeEach(() => {
  const { canvas } = startFramework();
  list = new ListView();
  list.setContentSize(200, 300);
  canvas.addChild(list);
});

test('items stand one below the other in the order of the list', async () => {
  list.setDirection().setGaps(5, 20);
  for (const name of 'abc') list.pushItem(item(name));
  // An index outside the list is clamped: 99 becomes 3 and -5 becomes 0. Removing at 7, where
  // nothing stands, changes nothing.
  list.insertItem(item('last', 160, 40), 99);
  list.insertItem(item('first'), -5);
  list.removeItemByIndex(7);
  expect(names()).toEqual(['first', 'a', 'b', 'c', 'last']);
  // Heights of 4 x 100 + 40 and four gaps of 20 make 520. The widest item has only 160, but the
  // content is at least as wide as the list.
  expect([list.nodeContainer!.width, list.nodeContainer!.height]).toEqual([200, 520]);
  expect(list.getAllItems().map(({ x, y }) => [x, y])).toEqual([
    [100, -50],
    [100, -170],
    [100, -290],
    [100, -410],
    [100, -500],
  ]);
  const gone = list.getItemByIndex(1)!;
  list.removeItemByIndex(1);
  await advance(0.02);
  expect({ isValid: gone.isValid, names: names(), y: list.getItemByIndex(1)!.y }).toEqual({
    isValid: false,
    names: ['first', 'b', 'c', 'last'],
    y: -170,
  });
});

test('the scroll offset can be put back after all items were made anew', async () => {
  expect(list.getScrollOffset()).toEqual({ x: 0, y: 0 });
  list.jumpToTail();
  list.setDirection();
  const fill = () => {
    for (let i = 0; i < 8; i++) list.pushItem(item(`${i}`));
  };
  fill();
  await drag(MIDDLE, { x: 288, y: 632 }, 0.2);
  list.scrollView!.stop();
  const offset = list.getScrollOffset();
  expect(offset.y).toBeGreaterThan(50);
  list.removeAllItems();
  expect([names(), list.getScrollOffset().y]).toEqual([[], 0]);
  // Emptying the list has reset the offset, and only a filled one has room to scroll back.
  fill();
  list.setScrollOffset(offset);
  expect(list.getScrollOffset()).toEqual(offset);
});

test('jumpToIndex brings the middle of an item to the edge, but scrolls no further than the end', () => {
  list.setDirection(true).setGaps(10);
  for (let i = 0; i < 6; i++) list.pushItem(item(`${i}`));
  const offsets = [
    () => list.jumpToIndex(1),
    () => list.jumpToIndex(1, { x: 15, y: 0 }),
    () => list.jumpToIndex(9),
    () => list.jumpToIndex(5),
    () => list.jumpToHead(),
    () => list.jumpToTail(),
  ].map((go) => {
    go();
    return list.getScrollOffset().x;
  });
  // Six items and five gaps are 650 wide, so 650 - 200 = 450 is the end. Item 1 has its middle at
  // 110 + 50 = 160, the missing item 9 leaves 175 as it was, and item 5 at 600 is cut to 450.
  expect(offsets).toEqual([160, 175, 175, 450, 0, 450]);
  expect(list.getItemByIndex(0)!.y).toBe(-150);
});

test('after closeTouchEvent a list scrolls by code only', async () => {
  // The switch is read when the items are laid out, so here it holds from the first push.
  list.setDirection().closeTouchEvent();
  for (let i = 0; i < 8; i++) list.pushItem(item(`${i}`));
  await drag(MIDDLE, { x: 288, y: 632 }, 0.2);
  expect(list.getScrollOffset().y).toBe(0);
  list.scrollToTail();
  await advance(0.4);
  expect(list.getScrollOffset().y).toBe(500);
});
