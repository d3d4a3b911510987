import { contains, multiply, type Point, type Point3 } from '../math';
import { type Node, stageView } from '../scene/Node';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { Camera } from './Camera';
import { compose, identity4, invert4, type Matrix4, multiply4, transform4 } from './matrix4';
import { lookAgain, placeOf, turnOf } from './places';

/** A ray on the stage. The stage's origin is its root node, which the camera at rest shows in the middle of the canvas. */
export interface Ray {
  from: Point3;
  /** A vector of length 1. */
  direction: Point3;
}

export interface Hit {
  node: Node;
  distance: number;
}

/** Nothing nearer than this is shown. */
export const NEAR = 10;

/** Leads from the node's anchor into the world, in three dimensions. */
export const spaceMatrix = (node: Node): Matrix4 => {
  const { scaleX: x, scaleY: y, scaleZ: z } = node;
  const own = compose(identity4(), node.position, turnOf.call(node), { x, y, z });
  return node.parent ? multiply4(identity4(), spaceMatrix(node.parent), own) : own;
};

/** Whether it stands somewhere below a node whose children stand in space. */
export const onStage = (node: Node): boolean => {
  for (let up: Node | null = node; up; up = up.parent) if (up.isSpace) return true;
  return false;
};

/** The latest answer of `worldToCamera`, and the version of the camera's place that it was made for. */
let latest = identity4();
let latestVersion = 0;

/** From the world to how the camera sees it: x to the right, y up, z towards the viewer. */
const worldToCamera = (camera: Node | null): Matrix4 => {
  const place = camera && placeOf(camera);
  if (place && place.version === latestVersion) return latest;
  const matrix = place && invert4(place.matrix);
  if (matrix) {
    latest = matrix;
    latestVersion = place.version;
    return matrix;
  }
  // without a camera the stage is seen from where one would rest
  const atRest = identity4();
  atRest[14] = -Camera.focalLength(camera);
  return atRest;
};

const project = (camera: Node | null, point: Point3): Point & { enlarged: number } => {
  const seen = transform4(worldToCamera(camera), point);
  const enlarged = -seen.z < NEAR ? 0 : Camera.focalLength(camera) / -seen.z;
  return { x: view.width / 2 + seen.x * enlarged, y: view.height / 2 + seen.y * enlarged, enlarged };
};

/** Between the canvas and the stage, through a camera's node. */
export const toStage = {
  /** The ray from the camera through a point of the canvas. */
  ray(camera: Node, point: Point): Ray {
    const matrix = spaceMatrix(camera);
    const aim = { x: point.x - view.width / 2, y: point.y - view.height / 2, z: -Camera.focalLength(camera) };
    const from = transform4(matrix, { x: 0, y: 0, z: 0 });
    const to = transform4(matrix, aim);
    const way = { x: to.x - from.x, y: to.y - from.y, z: to.z - from.z };
    const length = Math.hypot(way.x, way.y, way.z);
    return { from, direction: { x: way.x / length, y: way.y / length, z: way.z / length } };
  },

  pointAt: ({ from, direction }: Ray, distance: number): Point3 => ({
    x: from.x + direction.x * distance,
    y: from.y + direction.y * distance,
    z: from.z + direction.z * distance,
  }),

  /** Where the camera shows a point of the stage. */
  screenPoint(camera: Node, point: Point3): Point {
    lookAgain();
    const { x, y } = project(camera, point);
    return { x, y };
  },
};

/** The nodes on the stage whose content the ray goes through, nearest first. */
export const rayHits = (ray: Ray): Hit[] => {
  const hits: Hit[] = [];
  const visit = (node: Node, space: boolean): void => {
    if (!node.active) return;
    const distance = space && node.width && node.height ? cross(ray, node) : null;
    if (distance !== null) hits.push({ node, distance });
    for (const child of node.children) visit(child, space || node.isSpace);
  };
  if (world.scene) visit(world.scene, false);
  return hits.sort((a, b) => a.distance - b.distance);
};

/** How far away the ray meets the node's rectangle; null when it misses it. */
const cross = ({ from, direction }: Ray, node: Node): number | null => {
  const back = invert4(spaceMatrix(node));
  if (!back) return null;
  const start = transform4(back, from);
  const ahead = transform4(back, {
    x: from.x + direction.x,
    y: from.y + direction.y,
    z: from.z + direction.z,
  });
  const towards = ahead.z - start.z;
  const distance = -start.z / towards;
  // a rectangle seen edge-on can't be hit
  if (Math.abs(towards) < 1e-9 || distance < 0) return null;
  const x = start.x + (ahead.x - start.x) * distance;
  const y = start.y + (ahead.y - start.y) * distance;
  return contains(node.box, { x, y }) ? distance : null;
};

/** A figure faces the screen, as large as its distance makes it. */
stageView.figure = (node) => {
  lookAgain();
  const { matrix } = placeOf(node);
  const at = { x: matrix[12]!, y: matrix[13]!, z: matrix[14]! };
  const { x, y, enlarged } = project(Camera.stage?.node ?? null, at);
  const own = node.localMatrix();
  const { a, b, c, d } = node.parent ? multiply(placeOf(node.parent).flat, own) : own;
  return { a: a * enlarged, b: b * enlarged, c: c * enlarged, d: d * enlarged, tx: x, ty: y };
};
