/*
 * Tries `shapesMeet` on bare shapes first, then the colliders that work out such shapes from their
 * nodes. Each pair in the table is tested both ways round, since the order of the arguments
 * decides which branch runs.
 */
import { beforeEach, expect, test } from 'vitest';
import { runScene, startEngine } from '#harness/engine';
import { CircleCollider, collisions, PolygonCollider, type Shape, shapesMeet } from './colliders';
import type { Node } from './Node';
import { instantiate } from './prefab';

let canvas: Node;
beforeEach(() => {
  startEngine();
  canvas = runScene();
  // The switch belongs to the module and starts off; while it is off, `meets` returns false before
  // it looks at a shape.
  collisions.enabled = true;
});

const box = (x: number, y: number, size: number): Shape => [
  { x, y },
  { x: x + size, y },
  { x: x + size, y: y + size },
  { x, y: y + size },
];
const circle = (x: number, y: number, radius: number): Shape => ({ x, y, radius });
/** A "U": open at the top. */
const cup: Shape = [
  [0, 0],
  [30, 0],
  [30, 30],
  [20, 30],
  [20, 10],
  [10, 10],
  [10, 30],
  [0, 30],
].map(([x, y]) => ({ x: x!, y: y! }));

// Circles meet up to the sum of their radii: 8 apart is within 5 + 4, hypot(8, 8) = 11.3 is not.
// Sides that lie on one line never count as crossing, so "the same place" is found by corners at
// distance 0 from a side, and "far apart on one line" is not found at all.
test.each<[string, Shape, Shape, boolean]>([
  ['two circles', circle(0, 0, 5), circle(8, 0, 4), true],
  ['two circles apart', circle(0, 0, 5), circle(8, 8, 4), false],
  ['a circle over an edge', circle(-4, 5, 5), box(0, 0, 10), true],
  ['a circle near a corner', circle(-4, -4, 5), box(0, 0, 10), false],
  ['a small circle within', circle(5, 5, 1), box(0, 0, 10), true],
  ['a large circle around', circle(5, 5, 100), box(0, 0, 10), true],
  ['a circle in the dent', circle(15, 20, 4), cup, false],
  ['a box in the dent', box(12, 14, 5), cup, false],
  ['a box in the wall', box(2, 14, 5), cup, true],
  ['a box around', box(-50, -50, 200), cup, true],
  ['two that only cross', box(-5, 12, 2), [...(box(-3, 0, 1) as []), { x: -3, y: 40 }], true],
  ['the same place', box(0, 0, 10), box(0, 0, 10), true],
  ['far apart on one line', box(0, 0, 10), box(40, 0, 10), false],
  ['no corners', [], box(0, 0, 10), false],
])('do these shapes meet? %s', (_, a, b, wanted) =>
  expect([shapesMeet(a, b), shapesMeet(b, a)]).toEqual([wanted, wanted]),
);

test('colliders move with their nodes, and meet only while both are shown and collisions are on', () => {
  const add = (x: number, type: string, rest: object): Node =>
    canvas.addChild(instantiate({ x, scaleX: 2, scaleY: 2, components: [{ type, ...rest }] }));
  // Doubled by the node's scale, the circle has its middle at 100 + 2 * 10 = 120 and a radius of
  // 40.
  const fruit = add(100, 'CircleCollider', { radius: 20, center: [10, 0] });
  const points = [
    [-5, -5],
    [5, -5],
    [0, 20],
  ];
  const skewer = add(0, 'PolygonCollider', { points });
  const round = fruit.getComponent(CircleCollider)!;
  const pointed = skewer.getComponent(PolygonCollider)!;
  // The third way passes a bare shape, which has no node that could be hidden.
  const meet = () => [round.meets(pointed), pointed.meets(round), round.meets(pointed.shape)];
  // The lower right corner is now at (78, -10), about 43 from the circle's middle; at x = 74 it is
  // about 37 away, within the radius of 40.
  skewer.x = 68;
  expect(meet()).toEqual([false, false, false]);
  skewer.x = 74;
  expect(meet()).toEqual([true, true, true]);
  collisions.enabled = false;
  expect(meet()).toEqual([false, false, false]);
  collisions.enabled = true;
  skewer.active = false;
  // The shape can still be read from a hidden node, so only the two checks between colliders turn
  // false.
  expect(meet()).toEqual([false, false, true]);
});
