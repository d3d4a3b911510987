import { invert, type Matrix, multiply, RAD } from '../math';
import { compose, identity4, invert4, multiply4 } from '../stage3d/matrix4';
import { onStage, spaceMatrix } from '../stage3d/space';
import type { Node } from './Node';

/** Puts the child where it is now, seen from the new parent; null when the parent has no size. */
const flatPlace = (parent: Node, child: Node): (() => void) | null => {
  const { x, y, scaleX, scaleY } = child;
  const turnX = (child.angle + child.skewY) * RAD;
  const turnY = (child.angle - child.skewX) * RAD;
  // without its own scale, which may be 0 and would take the angle with it
  const own: Matrix = {
    a: Math.cos(turnX),
    b: Math.sin(turnX),
    c: -Math.sin(turnY),
    d: Math.cos(turnY),
    tx: x,
    ty: y,
  };
  const seen = child.parent ? multiply(child.parent.worldMatrix(), own) : own;
  const { a, b, c, d, tx, ty } = multiply(invert(parent.worldMatrix()), seen);
  if (!Number.isFinite(tx)) return null;
  // a mirrored node can be had with either scale negative: the one that needs the smaller turn
  const mirrored = a * d - b * c < 0;
  const signX = mirrored && a < 0 ? -1 : 1;
  const signY = mirrored ? -signX : 1;
  const angle = Math.atan2(b * signX, a * signX) / RAD;
  const skew = angle - Math.atan2(-c * signY, d * signY) / RAD;
  return () => {
    child.setPosition(tx, ty);
    child.setScale(scaleX * signX * Math.hypot(a, b), scaleY * signY * Math.hypot(c, d));
    child.angle = angle;
    child.skewY = 0;
    child.skewX = Math.abs(skew) < 1e-6 ? 0 : skew;
  };
};

/** Like `flatPlace`, on the stage. Only nearly right where a parent is both turned and scaled unevenly. */
const spacePlace = (parent: Node, child: Node): (() => void) | null => {
  const back = invert4(spaceMatrix(parent));
  if (!back) return null;
  const own = compose(identity4(), child.position, child.eulerAngles, { x: 1, y: 1, z: 1 });
  const seen = child.parent ? multiply4(identity4(), spaceMatrix(child.parent), own) : own;
  const m = multiply4(identity4(), back, seen);
  const at = (column: number, row: number): number => m[column * 4 + row]!;
  const [x, y, z] = [0, 1, 2].map((c) => Math.hypot(at(c, 0), at(c, 1), at(c, 2))) as [
    number,
    number,
    number,
  ];
  const mirrored =
    at(0, 0) * (at(1, 1) * at(2, 2) - at(1, 2) * at(2, 1)) -
      at(1, 0) * (at(0, 1) * at(2, 2) - at(0, 2) * at(2, 1)) +
      at(2, 0) * (at(0, 1) * at(1, 2) - at(0, 2) * at(1, 1)) <
    0;
  const lengths = [mirrored ? -x : x, y, z];
  const turn = (column: number, row: number): number => at(column, row) / (lengths[column] || 1);
  // the reverse of `compose`; looking straight up or down, x and z turn the same way
  const up = Math.asin(Math.min(1, Math.max(-1, -turn(2, 1))));
  const upright = Math.cos(up) > 1e-6;
  const eulerAngles = {
    x: up / RAD,
    y: (upright ? Math.atan2(turn(2, 0), turn(2, 2)) : Math.atan2(-turn(0, 2), turn(0, 0))) / RAD,
    z: upright ? Math.atan2(turn(0, 1), turn(1, 1)) / RAD : 0,
  };
  const { scaleX, scaleY, scaleZ } = child;
  return () => {
    child.setPosition(m[12]!, m[13]!, m[14]!);
    child.setScale(scaleX * lengths[0]!, scaleY * y, scaleZ * z);
    child.eulerAngles = eulerAngles;
  };
};

/** Like `parent.addChild(child)`, but the child stays where it is seen: its place, turn and size in the world are kept. */
export const adopt = <T extends Node>(parent: Node, child: T, zIndex?: number): T => {
  const solid = onStage(parent) || (!!child.parent && onStage(child.parent));
  const place = (solid ? spacePlace : flatPlace)(parent, child);
  parent.addChild(child, zIndex);
  place?.();
  return child;
};
