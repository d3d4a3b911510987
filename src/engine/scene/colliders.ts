import { type Point, transform } from '../math';
import { Component } from './Component';
import { registerComponents } from './registry';

export interface Circle extends Point {
  radius: number;
}

/** A circle or the corners of a polygon, in the world. */
export type Shape = Circle | readonly Point[];

const isCircle = (shape: Shape): shape is Circle => 'radius' in shape;

const sides = (corners: readonly Point[]): [Point, Point][] =>
  corners.map((corner, i) => [corner, corners[(i + 1) % corners.length]!]);

/** Works for polygons with dents, too. */
const isInside = (p: Point, corners: readonly Point[]): boolean => {
  let inside = false;
  for (const [a, b] of sides(corners)) {
    if (a.y > p.y !== b.y > p.y && p.x < a.x + ((b.x - a.x) * (p.y - a.y)) / (b.y - a.y)) inside = !inside;
  }
  return inside;
};

const distance = (p: Point, [a, b]: [Point, Point]): number => {
  const [x, y] = [b.x - a.x, b.y - a.y];
  const along = ((p.x - a.x) * x + (p.y - a.y) * y) / (x * x + y * y || 1);
  const share = Math.min(1, Math.max(0, along));
  return Math.hypot(p.x - a.x - share * x, p.y - a.y - share * y);
};

/** On which side of the line from a to b the point lies. */
const side = (a: Point, b: Point, p: Point): number =>
  Math.sign((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x));

const cross = ([a, b]: [Point, Point], [c, d]: [Point, Point]): boolean =>
  side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0;

const circleMeets = (circle: Circle, corners: readonly Point[]): boolean =>
  isInside(circle, corners) || sides(corners).some((line) => distance(circle, line) <= circle.radius);

const reaches = (a: readonly Point[], b: readonly Point[]): boolean =>
  a.some(({ x, y }) => circleMeets({ x, y, radius: 1e-9 }, b));

const polygonsMeet = (a: readonly Point[], b: readonly Point[]): boolean =>
  reaches(a, b) || reaches(b, a) || sides(a).some((line) => sides(b).some((other) => cross(line, other)));

/** Whether two shapes have a point in common. */
export const shapesMeet = (a: Shape, b: Shape): boolean => {
  if (isCircle(a))
    return isCircle(b) ? Math.hypot(a.x - b.x, a.y - b.y) <= a.radius + b.radius : circleMeets(a, b);
  return isCircle(b) ? circleMeets(b, a) : polygonsMeet(a, b);
};

/** While it is off no collider meets anything. */
export const collisions = { enabled: false };

abstract class Collider extends Component {
  /** Where it is now, in the world. */
  abstract get shape(): Shape;

  /** Another collider, or a shape in the world. Hidden ones meet nothing. */
  meets(other: Collider | Shape): boolean {
    if (!collisions.enabled || !this.enabledInScene) return false;
    if (!(other instanceof Collider)) return shapesMeet(this.shape, other);
    return other.enabledInScene && shapesMeet(this.shape, other.shape);
  }
}

export class CircleCollider extends Collider {
  radius = 50;
  /** Measured from the node's anchor. */
  center: [x: number, y: number] = [0, 0];

  override get shape(): Circle {
    const matrix = this.node.worldMatrix();
    const [x, y] = this.center;
    // a node that is stretched keeps a round one, as wide as the longer side
    const scale = Math.max(Math.hypot(matrix.a, matrix.b), Math.hypot(matrix.c, matrix.d));
    return { ...transform(matrix, { x, y }), radius: this.radius * scale };
  }
}

export class PolygonCollider extends Collider {
  /** The corners one after the other, from the node's anchor. */
  points: [x: number, y: number][] = [];

  override get shape(): Point[] {
    const matrix = this.node.worldMatrix();
    return this.points.map(([x, y]) => transform(matrix, { x, y }));
  }
}

registerComponents({ CircleCollider, PolygonCollider });
