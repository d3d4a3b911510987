/*
 * Helpers that work on scene nodes: touch listeners, rows and columns, hit tests, colours, and the
 * step between screen and 3D stage. They keep no state of their own and change the nodes they are
 * given. Both centred layouts share one routine and differ in the size they measure and the axis
 * they place along. The 3D conversions ask for the camera on each call and fall back to flat
 * coordinates when there is none.
 */
import { TOUCH_TYPES, type Touch } from '#engine/input/touch';
import { type Color, contains, type Point, type Point3, type Rect } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { rayHits, toStage } from '#engine/stage3d/space';
import { ports } from '#zuframework/ports';
/** What touch handlers get. */
export type TouchLike = Touch;

const DEFAULT_GAP = 2;

const calcRecursiveScale = (node: Node): number => {
  let scale = 1;
  // Starts with the node's own scale and keeps signs: 0.5 under a parent with -2 gives -1.
  for (let up: Node | null = node; up; up = up.parent) scale *= up.scaleX;
  return scale;
};

/**
 * The overloads spare callers a null check: a rectangle that is surely there gives a rectangle,
 * and null is possible only where the argument may be missing.
 */
function convertRectToNodeSpace(node: Node, world: Rect): Rect;
function convertRectToNodeSpace(node: Node, world: Rect | null | undefined): Rect | null;
function convertRectToNodeSpace(node: Node, world: Rect | null | undefined): Rect | null {
  return world ? node.worldRectToLocal(world) : null;
}

const mark3D = (node: Node, on: boolean): void => {
  // A missing or destroyed node ends the descent here, so its children are not touched.
  if (!node?.isValid) return;
  node.is3D = on;
  for (const child of node.children) mark3D(child, on);
};

/** Centres the active nodes in a row; the gaps count all of them. */
const layoutCentred = (
  nodes: readonly Node[],
  gap: number,
  size: (n: Node) => number,
  place: (n: Node, at: number) => void,
) => {
  // A gap of 0 also falls back to the default of 2.
  const step = gap || DEFAULT_GAP;
  const active = nodes.filter((n) => n.active);
  const total = active.reduce((sum, n) => sum + size(n), 0) + step * (nodes.length - 1);
  // The row is centred on 0. Sizes 10 and 20 with a gap of 2 make a total of 32: it starts at -16,
  // the centres go to -11 and 6, and it ends at 16.
  let at = -total / 2;
  for (const node of active) {
    place(node, at + size(node) / 2);
    at += size(node) + step;
  }
};

export const nodeTools = {
  /** `swallow` keeps the touch from what lies beneath the node. */
  registerTouchHandler(node: Node, handler: (event: TouchLike) => void, swallow = false): void {
    // Without swallow the flag is left as it is, so a value set earlier stays in force.
    if (swallow) node.swallowsTouches = true;
    for (const type of TOUCH_TYPES) node.on(type, handler);
  },

  unregisterTouchHandler(node: Node): void {
    // Unlike registering, this accepts a node that is missing or already destroyed, so clean-up
    // code may call it late.
    if (!node?.isValid) return;
    node.swallowsTouches = false;
    for (const type of TOUCH_TYPES) node.off(type);
  },

  /** Places the children one after another, from (0, 0). */
  layoutChildren(node: Node, direction: 'left' | 'right' | 'up' | 'down', gap = 0): void {
    // The sign gives the direction along the axis. Towards the left, children 10 wide with a gap
    // of 5 land at 0, -15 and -30. Hidden children take no room.
    const sign = direction === 'left' || direction === 'down' ? -1 : 1;
    const across = direction === 'left' || direction === 'right';
    let at = 0;
    for (const child of node.children) {
      if (!child.active) continue;
      child.setPosition(across ? at : 0, across ? 0 : at);
      at += sign * ((across ? child.width : child.height) + gap);
    }
  },

  layoutNodesHorizonCenter(nodes: readonly Node[], gap = DEFAULT_GAP): void {
    // The scale counts here, unlike in layoutChildren; its absolute value keeps a mirrored node
    // from getting a negative width.
    const width = (n: Node) => Math.floor(n.width * Math.abs(n.scaleX));
    layoutCentred(nodes, gap, width, (n, at) => n.setPosition(at, 0));
  },

  /** The first one on top. */
  layoutNodesVerticalCenter(nodes: readonly Node[], gap = DEFAULT_GAP): void {
    const height = (n: Node) => Math.floor(n.height * Math.abs(n.scaleY));
    layoutCentred(nodes, gap, height, (n, at) => n.setPosition(0, -at));
  },

  isWorldLocaInNode: (node: Node, world: Point): boolean => contains(node.worldBox(), world),

  isWorldLocaInNodeAR(node: Node, world: Point, margin = 0): boolean {
    // The point is brought into the node's own space, where the box runs from 0 to its width and
    // height. The margin is therefore in the node's units, and a negative one shrinks the box.
    const box = { x: -margin, y: -margin, width: node.width + 2 * margin, height: node.height + 2 * margin };
    return contains(box, node.toLocal(world));
  },

  /** Widened by `extension` on every side. */
  calcNodeBoundingBoxToWorld(node: Node, extension = 0): Rect {
    const box = node.worldBox();
    return {
      x: box.x - extension,
      y: box.y - extension,
      width: box.width + 2 * extension,
      height: box.height + 2 * extension,
    };
  },

  convertRectToNodeSpace,

  /** Product of the x scales up to the scene. */
  calcRecursiveScale,

  changeNodeTo3D: (node: Node): void => mark3D(node, true),
  changeNodeTo2D: (node: Node): void => mark3D(node, false),

  setCascadeColor(node: Node, color: Color): void {
    node.color = color;
    for (const below of node.descendants()) below.color = color;
  },

  recursionChildren(node: Node, fn: (child: Node) => void): void {
    for (const below of node.descendants()) fn(below);
  },

  /** The point on the stage that lies under a screen point, as deep as the plane "CC_node3DPlane". */
  get3DWorldPosFrom2DWorldPos(screen: Point): Point3 {
    const camera = ports.camera3D();
    // Without a 3D camera the point keeps its x and y, so the way back through
    // get2DWorldPosFrom3DWorldPos returns the same point.
    if (!camera) return { ...screen, z: 0 };
    const ray = toStage.ray(camera, screen);
    const plane = rayHits(ray).find((hit) => hit.node.name === 'CC_node3DPlane');
    // If the ray misses the plane, the camera's z serves as the distance.
    return toStage.pointAt(ray, plane?.distance ?? camera.z);
  },

  get2DWorldPosFrom3DWorldPos(point: Point3): Point {
    const camera = ports.camera3D();
    return camera ? toStage.screenPoint(camera, point) : { x: point.x, y: point.y };
  },
};
