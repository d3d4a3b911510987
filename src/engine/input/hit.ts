import { contains, type Point } from '../math';
import type { Component } from '../scene/Component';
import type { Node } from '../scene/Node';
import { isLeaving } from '../scene/teardown';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { TouchBlocker, Untouchable } from './TouchBlocker';

/** A component with this method, such as `Mask`, keeps touches from everything below its node. */
interface Cutter extends Component {
  cuts(world: Point): boolean;
}

const HEARD = [
  'touch-start',
  'touch-move',
  'touch-end',
  'touch-cancel',
  'mouse-down',
  'mouse-up',
  'mouse-move',
  'mouse-wheel',
].flatMap((type) => [type, `${type}:capture`]);

export const blocks = (node: Node): boolean => !!node.getComponent(TouchBlocker)?.enabledInScene;

/** Whether the node takes touches. */
export const hears = (node: Node): boolean => HEARD.some((type) => node.hasListener(type)) || blocks(node);

const isCut = (node: Node, point: Point): boolean =>
  node.components.some((c) => 'cuts' in c && c.enabledInScene && (c as Cutter).cuts(point));

/** Nodes without a size are never hit. */
const isHit = (node: Node, point: Point): boolean =>
  node.width > 0 && node.height > 0 && contains(node.box, node.toLocal(point));

const topmost = (node: Node, point: Point, all: boolean): Node | null => {
  if (!node.activeInScene || !node.isValid || (!all && node.getComponent(Untouchable))) return null;
  if (node.childrenCount && !isCut(node, point)) {
    for (let i = node.childrenCount - 1; i >= 0; i--) {
      const hit = topmost(node.children[i]!, point, all);
      if (hit) return hit;
    }
  }
  return hears(node) && isHit(node, point) ? node : null;
};

/** Held a little inside the canvas, as hidden things that wait beside it may end exactly at its edge. */
const within = (n: number, most: number): number => Math.min(most - 1, Math.max(1, n));

/**
 * The node that takes a touch at this point: of those that hear touches the one drawn last. Beside the canvas the pictures
 * only go on, so there a finger reaches what stands at the canvas's edge. `all`: even an `Untouchable` one.
 */
export const nodeAt = (point: Point, all = false): Node | null => {
  const nearest = { x: within(point.x, view.width), y: within(point.y, view.height) };
  for (const root of [world.scene, ...world.kept].reverse()) {
    const hit = root && topmost(root, nearest, all);
    if (hit) return hit;
  }
  return null;
};

/** Whether no ancestor hears the touches that the node takes. */
export const keeps = (node: Node): boolean => node.swallowsTouches || blocks(node);

/** The nodes that hear a touch, from the one that takes it upwards. */
export const wayUp = (node: Node): Node[] => {
  const way: Node[] = [];
  for (let up: Node | null = node; up; up = up.parent) {
    way.push(up);
    if (keeps(up)) break;
  }
  return way;
};

/** All nodes from the root of the scene down to this one. */
export const wayDown = (node: Node): Node[] => {
  const way: Node[] = [];
  for (let up: Node | null = node; up; up = up.parent) way.unshift(up);
  return way;
};

/** Whether the node is drawn over the other one. */
export const isAbove = (node: Node, other: Node): boolean => {
  const way = wayDown(node);
  const otherWay = wayDown(other);
  const fork = way.findIndex((step, i) => step !== otherWay[i]);
  if (fork < 0) return false;
  const order = way[fork]!.parent?.children ?? [world.scene!, ...world.kept];
  return order.indexOf(way[fork]!) > order.indexOf(otherWay[fork]!);
};

export const canHear = (node: Node): boolean => node.activeInScene && !isLeaving(node);
