/*
 * Checks where Layout and Widget put nodes, partly through direct calls and partly by letting time
 * pass, so that the layout phase has to notice a change by itself. A fresh engine and scene are
 * set up before each test, and the nodes hang below that scene's canvas, which starts out 576 x
 * 1024. Places are centres measured from the parent's centre, with y pointing up: a holder of 200
 * x 100 has its left edge at -100 and its top at 50.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance, runScene, startEngine } from '#harness/engine';
import { Node } from '../scene/Node';
import { view } from '../scene/view';
import { Layout } from './Layout';
import { Widget } from './Widget';

let canvas: Node;
beforeEach(() => {
  startEngine();
  canvas = runScene();
});

const make = (parent: Node, width: number, height: number): Node => {
  const node = new Node();
  node.setContentSize(width, height);
  parent.addChild(node);
  return node;
};

/** Three children of 40 x 20, 60 x 20 and 20 x 30. */
const fill = (setup: Partial<Layout>): [Node, Layout, Node[]] => {
  const holder = make(canvas, 200, 100);
  const layout = Object.assign(holder.addComponent(Layout), setup);
  return [holder, layout, [make(holder, 40, 20), make(holder, 60, 20), make(holder, 20, 30)]];
};
const places = (nodes: Node[]) => nodes.map((node) => [node.x, node.y]);

// In the first case the left edge -100, padding 5 and half of 40 give -75; the next centre is 20 +
// 10 + 30 further on, at -15. In the last case padding leaves a width of 100, which 40 + 60 fill
// exactly, so the third child wraps to a new line.
test.each<[what: string, setup: Partial<Layout>, at: number[][]]>([
  [
    'a row from the left',
    { spacingX: 10, paddingLeft: 5 },
    [
      [-75, 0],
      [-15, 0],
      [35, 0],
    ],
  ],
  [
    'a row in the middle, overlapping',
    { spacingX: -10, align: 'center' },
    [
      [-30, 0],
      [10, 0],
      [40, 0],
    ],
  ],
  [
    'a column from the top',
    { direction: 'column', spacingY: 5 },
    [
      [0, 40],
      [0, 15],
      [0, -15],
    ],
  ],
  [
    'a column at the bottom',
    { direction: 'column', align: 'end', paddingBottom: 10 },
    [
      [0, 20],
      [0, 0],
      [0, -25],
    ],
  ],
  [
    'a grid with two columns',
    { direction: 'grid', columns: 2, spacingY: 4 },
    [
      [-80, 40],
      [-30, 40],
      [-90, 11],
    ],
  ],
  [
    'a grid as wide as its node',
    { direction: 'grid', paddingRight: 100 },
    [
      [-80, 40],
      [-30, 40],
      [-90, 15],
    ],
  ],
])('layout: %s', (_, setup, at) => {
  const [, layout, children] = fill(setup);
  layout.updateLayout();
  expect(places(children)).toEqual(at);
});

test('a layout follows its children, hidden ones take no room, and an outer one follows the inner', async () => {
  const outer = make(canvas, 400, 100);
  outer.addComponent(Layout);
  const [holder, , [first, second, third]] = fill({ resizeContainer: true });
  outer.addChild(holder);
  const after = make(outer, 10, 10);
  // The inner row shrinks to 40 + 60 + 20 = 120, which puts `after` at -200 + 120 + 5 = -75. The
  // layout phase goes on in rounds, so both rows settle within one advance.
  await advance(0.02);
  expect([holder.width, after.x]).toEqual([120, -75]);
  first!.active = false;
  third!.setContentSize(50, 30);
  await advance(0.02);
  expect({ width: holder.width, second: second!.x, third: third!.x, after: after.x }).toEqual({
    width: 110,
    second: -25,
    third: 30,
    after: -85,
  });
});

test('a layout that is switched off leaves its children alone', async () => {
  const [, layout, children] = fill({});
  layout.enabled = false;
  // Switched on, the row would put this child back at -100 + 40 + 30 = -30.
  children[1]!.x = 7;
  await advance(0.05);
  expect(children[1]!.x).toBe(7);
});

// One margin only moves the node; two opposite ones set its size as well, here 576 - 10 - 30 =
// 536. An axis without a setting keeps its value, as y = 7 in the first case shows.
test.each<[what: string, setup: Partial<Widget>, place: number[], size: number[]]>([
  ['an edge', { left: 14 }, [-249, 7], [50, 30]],
  ['a corner, beyond it', { right: -20, top: -130 }, [283, 627], [50, 30]],
  ['opposite edges', { left: 10, right: 30, bottom: 0 }, [-10, -497], [536, 30]],
  ['the middle', { horizontalCenter: 43, verticalCenter: -5 }, [43, -5], [50, 30]],
])('widget: %s', (_, setup, place, size) => {
  const node = make(canvas, 50, 30);
  node.y = 7;
  const widget = Object.assign(node.addComponent(Widget), setup);
  widget.updateAlignment();
  expect([node.x, node.y]).toEqual(place);
  expect([node.width, node.height]).toEqual(size);
});

test('widgets align their node when the screen or a margin changes, and leave it alone in between', async () => {
  const panel = make(canvas, 100, 100);
  const inner = make(panel, 10, 10);
  // The inner widget is added before the panel's, although its place depends on the panel's width:
  // the result must not hinge on that order.
  Object.assign(inner.addComponent(Widget), { right: 0 });
  const widget = Object.assign(panel.addComponent(Widget), { left: 0, right: 0 });
  await advance(0.02);
  expect([panel.width, inner.x]).toEqual([576, 283]);
  // Neither a margin nor the screen changes here, so a node moved by hand stays where it was put.
  panel.x = 30;
  await advance(0.05);
  expect(panel.x).toBe(30);
  // The width becomes 576 - 76 = 500 and the centre -288 + 76 + 250 = 38; the inner node follows
  // to 250 - 5 = 245.
  widget.left = 76;
  await advance(0.02);
  expect({ width: panel.width, x: panel.x, innerX: inner.x }).toEqual({ width: 500, x: 38, innerX: 245 });
  view.setDesign({ width: 576, height: 1024 }, { fitWidth: false, fitHeight: true });
  view.setScreen({ width: 768, height: 1024 });
  await advance(0.02);
  expect([panel.width, inner.x]).toEqual([692, 341]);
});

test('Widget.updateTree aligns a whole tree at once', () => {
  const outer = make(canvas, 100, 100);
  const inner = make(outer, 10, 10);
  Object.assign(inner.addComponent(Widget), { left: 0 });
  Object.assign(outer.addComponent(Widget), { left: 0, right: 0 });
  // No time passes here. The parent has to come before its child: measured against the old width
  // of 100, the inner node would end at -45.
  Widget.updateTree(canvas);
  expect([outer.width, inner.x]).toEqual([576, -283]);
});

test('while a dialog is scaled flat its widgets keep their places; they are aligned again after that', async () => {
  const dialog = make(canvas, 300, 300);
  const back = make(dialog, 200, 100);
  const shade = make(dialog, 10, 10);
  Object.assign(shade.addComponent(Widget), { target: back, left: 0, right: 0, top: 0, bottom: 0 });
  await advance(1 / 60);
  // A scale of 0 cannot be inverted, so nothing can be measured through the dialog now.
  dialog.setScale(1.2, 0);
  await advance(1 / 60);
  expect({ width: shade.width, height: shade.height, x: shade.x, y: shade.y }).toEqual({
    width: 200,
    height: 100,
    x: 0,
    y: 0,
  });
  back.width = 240;
  dialog.scale = 1;
  await advance(1 / 60);
  expect([shade.width, shade.height]).toEqual([240, 100]);
});
