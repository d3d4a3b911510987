import { contains, type Point, type Rect } from '../math';
import type { Node } from '../scene/Node';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { hears, nodeAt } from './hit';

const pathOf = (node: Node): string => {
  const names: string[] = [];
  for (let up: Node | null = node; up; up = up.parent) names.unshift(up.name || up.constructor.name);
  return names.join('/');
};

/** `names` from the nearest one upwards; others may lie between them. */
const liesBelow = (node: Node, names: string[]): boolean => {
  let found = 0;
  for (let up = node.parent; up && found < names.length; up = up.parent)
    if (up.name === names[found]) found++;
  return found === names.length;
};

/** All nodes of a name, or of a name somewhere below others, such as "vShopDialog/close", topmost first. */
export const nodesNamed = (path: string): Node[] => {
  const [name, ...above] = path.split('/').reverse();
  const roots = [world.scene, ...world.kept].filter((root) => root !== null);
  return roots
    .flatMap((root) => [root, ...root.descendants()])
    .filter((node) => node.name === name && liesBelow(node, above))
    .reverse();
};

const middle = (node: Node): Point => {
  const { x, y, width, height } = node.box;
  return node.toWorld({ x: x + width / 2, y: y + height / 2 });
};

const isWithin = (node: Node | null, outer: Node): boolean => {
  for (let up = node; up; up = up.parent) if (up === outer) return true;
  return false;
};

/** Where a finger can touch the node; throws when it can't. */
const touchPoint = (node: Node): Point => {
  const path = pathOf(node);
  if (!node.activeInScene) throw new Error(`${path} is hidden`);
  const point = middle(node);
  const at = `${Math.round(point.x)}, ${Math.round(point.y)}`;
  if (!contains({ x: 0, y: 0, width: view.width, height: view.height }, point))
    throw new Error(`${path} lies outside the canvas, at ${at}`);
  let listener: Node | null = node;
  while (listener && !hears(listener)) listener = listener.parent;
  if (!listener) throw new Error(`nobody hears a touch on ${path}`);
  const taker = nodeAt(point);
  if (taker === listener || isWithin(taker, node)) return point;
  throw new Error(`${path} can't be touched at ${at}, there is ${taker ? pathOf(taker) : 'nothing'}`);
};

export const isInReach = (node: Node): boolean => {
  try {
    return !!touchPoint(node);
  } catch {
    return false;
  }
};

/** Where to touch the node, or the topmost one of that name that can be touched. */
export const reach = (what: string | Node): Point => {
  if (typeof what !== 'string') return touchPoint(what);
  let problem: Error | null = null;
  // errors about a visible node are the most helpful
  for (const node of nodesNamed(what).sort((a, b) => +b.activeInScene - +a.activeInScene)) {
    try {
      return touchPoint(node);
    } catch (error) {
      problem ??= error as Error;
    }
  }
  throw problem ?? new Error(`there is no node "${what}" in the scene`);
};

/** Where the topmost active node of that name lies on the page, in its pixels from the upper left. */
export const whereOnPage = (name: string): Rect | null => {
  const node = nodesNamed(name).find((n) => n.activeInScene);
  if (!node) return null;
  const box = node.worldBox();
  const corner = view.toScreen({ x: box.x, y: box.y + box.height });
  return { ...corner, width: box.width * view.scale, height: box.height * view.scale };
};
