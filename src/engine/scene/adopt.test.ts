/*
 * Hangs a node under a second parent with adopt and checks that its matrix is the same before and
 * after. The first table and the test after it work in the flat world. The second table puts both
 * parents under a node with a StageSpace and compares matrices in space.
 */
import { beforeEach, expect, test } from 'vitest';
import { runScene, startEngine } from '#harness/engine';
import { StageSpace } from '../stage3d';
import { spaceMatrix } from '../stage3d/space';
import { adopt } from './adopt';
import { Node } from './Node';

let canvas: Node;
beforeEach(() => {
  startEngine();
  canvas = runScene();
});

/**
 * The setters run in the order the keys are written, before the node has a parent.
 */
const put = (parent: Node, set: Partial<Node>): Node => parent.addChild(Object.assign(new Node(), set));
const near = (numbers: Iterable<number>) => [...numbers].map((n) => expect.closeTo(n, 6));

// In "mirrored" the matrix seen from the new parent has a = 1 and d = -1, so the node ends at x
// -41 with angle 0, scaleX 1 and scaleY -2.
test.each<[string, Partial<Node>, Partial<Node>, Partial<Node>]>([
  ['turned and scaled', { angle: 30, scale: 2, x: 5 }, { angle: -70, scale: 0.5 }, { x: 9, y: 3, angle: 12 }],
  ['mirrored', { scaleX: -1, x: 50 }, { angle: 180 }, { x: 9, scaleY: 2 }],
  ['longer one way', { scaleX: 3, angle: 20 }, { scaleY: 2, angle: 75 }, { x: 4, angle: 33, skewX: 10 }],
  ['turned away', { eulerAngles: { x: 0, y: 60, z: 0 } }, {}, { x: 10, eulerAngles: { x: 30, y: 0, z: 5 } }],
])('a node stays where it is seen when it gets another parent: %s', (_, from, to, child) => {
  const node = put(put(canvas, from), child);
  const before = Object.values(node.worldMatrix());
  const parent = put(canvas, to);
  expect(adopt(parent, node, 3)).toBe(node);
  expect([node.parent, node.zIndex]).toEqual([parent, 3]);
  expect(Object.values(node.worldMatrix())).toEqual(near(before));
});

test('a node scaled to 0 keeps its angle, and a new parent scaled to 0 changes nothing', () => {
  const node = put(put(canvas, { angle: 30 }), { scale: 0, angle: 20 });
  adopt(canvas, node);
  // 30 + 20: the angle outlives the scale of 0 because `flatPlace` leaves the node's own scale out
  // of the matrix it takes apart.
  expect([node.scale, node.angle]).toEqual([0, expect.closeTo(50)]);
  // No place can be worked out from a parent without size, so only addChild takes effect and x and
  // angle stay as they were.
  adopt(put(canvas, { scale: 0 }), node);
  expect([node.x, node.angle]).toEqual([0, expect.closeTo(50)]);
});

// "looking up" reaches the branch where x and z turn the same way: the node ends with x at -90,
// the turn of 25 in y, and z at 0.
test.each<[string, Partial<Node>, Partial<Node>, Partial<Node>]>([
  ['a box left on the road', { x: 80, z: -900 }, { z: -940, x: 3 }, { y: 40 }],
  [
    'turned on all axes',
    { eulerAngles: { x: 20, y: 130, z: -50 }, scale: 2, z: 7 },
    { eulerAngles: { x: -75, y: 10, z: 170 }, scale: 0.5, y: 4 },
    { x: 1, y: 2, z: 3, eulerAngles: { x: 5, y: 6, z: 7 }, scaleZ: 3 },
  ],
  ['looking up', {}, { eulerAngles: { x: 90, y: 0, z: 0 } }, { eulerAngles: { x: 0, y: 0, z: 25 } }],
  ['mirrored', { scaleX: -1 }, { eulerAngles: { x: 0, y: 40, z: 0 } }, { z: 3, scaleY: 2 }],
])('a node on the 3D stage keeps its place in space under another parent: %s', (_, from, to, child) => {
  const stage = put(canvas, {});
  stage.addComponent(StageSpace);
  const node = put(put(stage, from), child);
  const before = spaceMatrix(node);
  adopt(put(stage, to), node);
  expect([...spaceMatrix(node)]).toEqual(near(before));
});
