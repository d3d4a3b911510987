/*
 * Checks that layouts written with the kit land where their design numbers say, at the design size
 * of 576 by 1024 and on wider and taller screens. A helper turns an item into prefab data, puts it
 * in a running scene and reads back the box of each named node, and two tests compare those boxes.
 * The other two look at the prefab data alone and need no scene.
 */
import { afterEach, expect, test } from 'vitest';
import '#engine/input/TouchBlocker';
import { runFrame } from '#engine/loop';
import { Canvas } from '#engine/scene/Canvas';
import { Node } from '#engine/scene/Node';
import { instantiate } from '#engine/scene/prefab';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import '#engine/ui';
import { box, type Item, layer, piece, pin, prefabOf, screen, spot, text } from './index';

afterEach(() => world.clear());

/** The place of every named node on a screen of this size, from its top left as in the kit. */
const places = (root: Item, width = 576, height = 1024) => {
  view.setScreen({ width, height });
  const wide = width / height > 576 / 1024;
  // The side with room to spare is left free to grow: 768 by 1024 is 0.75 against 0.5625, so the
  // height is fitted and the width gains 192.
  view.setDesign({ width: 576, height: 1024 }, { fitWidth: !wide, fitHeight: wide });
  const scene = new Node('main');
  const canvas = new Node('Canvas');
  scene.addChild(canvas);
  canvas.addComponent(Canvas);
  world.run(scene);
  const instance = instantiate(prefabOf(root));
  canvas.addChild(instance);
  runFrame(0);
  const found: Record<string, number[]> = {};
  for (const node of instance.descendants()) {
    if (!node.name) continue;
    const { x, y, width, height } = node.worldBox();
    // The world counts y upwards, the kit downwards: a box 50 high at y 954 on a 1024 screen is
    // 1024 - 954 - 50 = 20 from the top.
    found[node.name] = [x, view.height - y - height, width, height].map(Math.round);
  }
  return found;
};

const sample = screen(
  pin(0, 0, box(10, 20, 100, 50, { name: 'topLeft' })),
  pin(1, 1, box(400, 900, 100, 50, { name: 'bottomRight' })),
  pin(0.1, 0, box(12, 0, 100, 50, { name: 'spread' })),
  box(100, 200, 300, 400, { name: 'middle' }, box(110, 220, 30, 40, { name: 'inside' })),
  pin(
    0,
    0,
    box(
      -12,
      300,
      600,
      100,
      { name: 'wide', grow: 'w' },
      pin(1, 0, box(500, 310, 50, 50, { name: 'atItsEnd' })),
    ),
  ),
  layer({ name: 'all' }, spot(288, 872, { scale: 2 }, box(288, 872, 10, 10, { name: 'scaled' }))),
);

test('as designed, everything lies where its numbers say', () => {
  expect(places(sample)).toEqual({
    topLeft: [10, 20, 100, 50],
    bottomRight: [400, 900, 100, 50],
    spread: [12, 0, 100, 50],
    middle: [100, 200, 300, 400],
    inside: [110, 220, 30, 40],
    wide: [-12, 300, 600, 100],
    atItsEnd: [500, 310, 50, 50],
    all: [0, 0, 576, 1024],
    scaled: [288, 872, 20, 20],
  });
});

test('on larger screens it follows its edges', () => {
  // Of the 192 extra, a pin at 1 takes all (400 to 592), one at 0.1 takes 19.2 (12 to 31), and an
  // unpinned item half (100 to 196).
  expect(places(sample, 768, 1024)).toMatchObject({
    topLeft: [10, 20, 100, 50],
    bottomRight: [592, 900, 100, 50],
    spread: [31, 0, 100, 50],
    middle: [196, 200, 300, 400],
    inside: [206, 220, 30, 40],
    wide: [-12, 300, 792, 100],
    atItsEnd: [692, 310, 50, 50],
  });
  expect(places(sample, 576, 1152)).toMatchObject({
    topLeft: [10, 20, 100, 50],
    bottomRight: [400, 1028, 100, 50],
    middle: [100, 264, 300, 400],
  });
});

test('a growing item needs something to grow with', () => {
  // The piece is 0 by 0, so the error comes while the data is made, before any node exists.
  expect(() => prefabOf(piece(0, 0, box(0, 0, 5, 5, { name: 'a', grow: 'w' })))).toThrow('a grows');
});

test('a text keeps the edge that its place means', () => {
  const string = '苏小汐';
  const left = prefabOf(piece(100, 100, text(string, 10, 50, 'body', { al: 'l' }))).children![0]!;
  // x counts from the middle of the piece, 10 - 50 = -40; y is 50 - 50 = 0, and a zero is left out
  // of the data.
  expect({ x: left.x, y: left.y, anchorX: left.anchorX }).toEqual({ x: -40, y: undefined, anchorX: 0 });
});
