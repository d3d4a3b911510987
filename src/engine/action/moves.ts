import type { Point, Point3 } from '../math';
import { mix, Tween } from './Tween';

/** Points are in the parent's space; without z, it doesn't change. */
type Place = Point & { z?: number };

const quiet = () => {};

export const delay = (duration: number): Tween => new Tween(duration, () => quiet);

export const moveTo = (duration: number, to: Place): Tween =>
  new Tween(duration, (node) => {
    const from = node.position;
    const { x, y, z = from.z } = to;
    return (t) => node.setPosition(mix(from.x, x, t), mix(from.y, y, t), mix(from.z, z, t));
  });

/** For a value that others may change at the same time: each step adds its share to it. Alone it ends exactly at the goal. */
const adding = (from: number, by: number): ((now: number, t: number) => number) => {
  let start = from;
  let last = from;
  return (now, t) => {
    start += now - last;
    last = start + by * t;
    return last;
  };
};

export const moveBy = (duration: number, by: Place): Tween =>
  new Tween(duration, (node) => {
    const x = adding(node.x, by.x);
    const y = adding(node.y, by.y);
    const z = adding(node.z, by.z ?? 0);
    return (t) => node.setPosition(x(node.x, t), y(node.y, t), z(node.z, t));
  });

const arc = (t: number, height: number, count: number): number => {
  const share = (t * count) % 1;
  return 4 * height * share * (1 - share);
};

/** `count` arcs on the way; a negative height bends them downwards. */
export const jumpTo = (duration: number, to: Point, height: number, count = 1): Tween =>
  new Tween(duration, (node) => {
    const { x, y } = node;
    return (t) => node.setPosition(mix(x, to.x, t), mix(y, to.y, t) + arc(t, height, count));
  });

/** A curve over two control points, all of them absolute in the parent's space. */
export const bezierTo = (duration: number, control1: Point, control2: Point, to: Point): Tween =>
  new Tween(duration, (node) => {
    const from = node.position;
    const at = (t: number, a: number, b: number, c: number, d: number): number => {
      const u = 1 - t;
      return u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
    };
    return (t) =>
      node.setPosition(
        at(t, from.x, control1.x, control2.x, to.x),
        at(t, from.y, control1.y, control2.y, to.y),
      );
  });

/** A single number applies to all axes. */
export const scaleTo = (duration: number, x: number, y?: number): Tween =>
  new Tween(duration, (node) => {
    const { scaleX, scaleY, scaleZ } = node;
    const z = y === undefined ? x : scaleZ;
    return (t) => node.setScale(mix(scaleX, x, t), mix(scaleY, y ?? x, t), mix(scaleZ, z, t));
  });

export const rotateTo = (duration: number, angle: number): Tween =>
  new Tween(duration, (node) => {
    const from = node.angle;
    return (t) => (node.angle = mix(from, angle, t));
  });

export const rotateBy = (duration: number, angle: number): Tween =>
  new Tween(duration, (node) => {
    const turned = adding(node.angle, angle);
    return (t) => (node.angle = turned(node.angle, t));
  });

export const rotate3DTo = (duration: number, to: Point3): Tween =>
  new Tween(duration, (node) => {
    const from = node.eulerAngles;
    return (t) =>
      (node.eulerAngles = { x: mix(from.x, to.x, t), y: mix(from.y, to.y, t), z: mix(from.z, to.z, t) });
  });

export const fadeTo = (duration: number, opacity: number): Tween =>
  new Tween(duration, (node) => {
    const from = node.opacity;
    return (t) => (node.opacity = mix(from, opacity, t));
  });

export const fadeIn = (duration: number): Tween => fadeTo(duration, 255);

export const fadeOut = (duration: number): Tween => fadeTo(duration, 0);

/** Calls `fn` at every step with a number between the two, finally with exactly `to`. */
export const actionFloat = (duration: number, from: number, to: number, fn: (value: number) => void): Tween =>
  new Tween(duration, () => (t) => fn(mix(from, to, t)));
