import { beforeEach, expect, test } from 'vitest';
import { runScene, startEngine } from '#harness/engine';
import { Node } from '../scene/Node';
import { Label } from './Label';

beforeEach(() => void startEngine());

const make = (width = 0, height = 0): [Node, Label] => {
  const node = new Node();
  node.setContentSize(width, height);
  return [node, node.addComponent(Label)];
};

test('the size is known in the call that sets the text, outside the scene too', () => {
  const [node, label] = make();
  const sizes: number[] = [];
  node.on('size-changed', () => sizes.push(node.width));
  label.string = '你好';
  label.string = '你好呀';
  label.fontSize = 10;
  // 2 x 24, 3 x 24, then 3 x 10.
  expect(sizes).toEqual([48, 72, 30]);
  expect(node.height).toBe(14.5);
});

test('a text box has the same size in whatever order its properties are set', () => {
  for (const order of [
    ['string', 'overflow', 'fontSize'],
    ['overflow', 'fontSize', 'string'],
  ] as const) {
    const [node, label] = make(60, 40);
    const values = { string: '今天也要开心', overflow: 'resizeHeight' as const, fontSize: 20 };
    for (const name of order) Object.assign(label, { [name]: values[name] });
    // Three characters of 20 fit into 60, so six make two lines of 29.
    expect([node.width, node.height]).toEqual([60, 58]);
    label.overflow = 'shrink';
    // The label's own resizing to 58 didn't replace the given height of 40.
    expect([node.width, node.height]).toEqual([60, 40]);
  }
});

test('with "resizeHeight" the height of a text follows the width of its node', () => {
  const [node, label] = make(40);
  label.overflow = 'resizeHeight';
  label.fontSize = 20;
  label.string = '今天开心';
  expect(node.height).toBe(58);
  // All four characters now fit on one line; at width 20 each takes its own, 4 x 29 = 116.
  node.width = 80;
  expect(node.height).toBe(29);
  runScene().addChild(node);
  node.width = 20;
  expect(node.height).toBe(116);
});
