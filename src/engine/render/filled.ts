import type { DrawSprite } from '../draw';
import type { Rect } from '../math';
import { CORNERS, type Quads } from './Quads';

type Fill = NonNullable<Parameters<DrawSprite['fill']>[0]>;

/** A picture's place on its node and in the texture, y downwards; the shares of a fill are those of the whole node. */
export interface FilledArea extends Rect {
  u: number;
  v: number;
  uWidth: number;
  vHeight: number;
  node: Rect;
}

const span = (fill: Fill): [from: number, to: number] => {
  const { start, range } = fill;
  return [Math.max(0, Math.min(start, start + range)), Math.min(1, Math.max(start, start + range))];
};

/** Fills from the left, or from below. */
export const straightPiece = (quads: Quads, area: FilledArea, fill: Fill): void => {
  const { node } = area;
  const [from, to] = span(fill);
  let [left, right, top, bottom] = [area.x, area.x + area.width, area.y, area.y + area.height];
  if (fill.type === 'horizontal') {
    left = Math.max(left, node.x + from * node.width);
    right = Math.min(right, node.x + to * node.width);
  } else {
    top = Math.max(top, node.y + (1 - to) * node.height);
    bottom = Math.min(bottom, node.y + (1 - from) * node.height);
  }
  quads.reserve(1);
  if (right <= left || bottom <= top) {
    quads.corners.fill(0);
    return;
  }
  const u = (x: number) => area.u + ((x - area.x) / area.width) * area.uWidth;
  const v = (y: number) => area.v + ((y - area.y) / area.height) * area.vHeight;
  quads.put(0, left, top, right, bottom, u(left), v(top), u(right), v(bottom));
};

/** Where a ray from a point inside leaves the area. */
const rim = (area: Rect, x: number, y: number, angle: number): [number, number] => {
  const dx = Math.cos(angle);
  const dy = -Math.sin(angle);
  const toX = dx > 0 ? (area.x + area.width - x) / dx : dx < 0 ? (area.x - x) / dx : Infinity;
  const toY = dy > 0 ? (area.y + area.height - y) / dy : dy < 0 ? (area.y - y) / dy : Infinity;
  const way = Math.max(0, Math.min(toX, toY));
  return [x + dx * way, y + dy * way];
};

/** Counter-clockwise from the right, around a point given as shares from the lower left. */
export const radialPieces = (quads: Quads, area: FilledArea, fill: Fill): void => {
  const { node } = area;
  const clamp = (n: number, from: number, size: number) => Math.min(from + size, Math.max(from, n));
  const x = clamp(node.x + fill.center[0] * node.width, area.x, area.width);
  const y = clamp(node.y + (1 - fill.center[1]) * node.height, area.y, area.height);
  const from = Math.min(fill.start, fill.start + fill.range) * 2 * Math.PI;
  const length = Math.min(1, Math.abs(fill.range)) * 2 * Math.PI;

  // a point on the rim for both ends and for each corner between them
  const angles = [from];
  for (const [cx, cy] of [
    [area.x, area.y],
    [area.x + area.width, area.y],
    [area.x + area.width, area.y + area.height],
    [area.x, area.y + area.height],
  ] as const) {
    const angle = Math.atan2(y - cy, cx - x);
    const after = (((angle - from) % (2 * Math.PI)) + 2 * Math.PI) % (2 * Math.PI);
    if (after < length) angles.push(from + after);
  }
  angles.push(from + length);
  angles.sort((a, b) => a - b);

  quads.reserve(5);
  quads.corners.fill(0);
  let at = 0;
  const point = (px: number, py: number) => {
    quads.corners[at++] = px;
    quads.corners[at++] = py;
    quads.corners[at++] = area.u + ((px - area.x) / area.width) * area.uWidth;
    quads.corners[at++] = area.v + ((py - area.y) / area.height) * area.vHeight;
  };
  for (let i = 1; i < angles.length && at < 5 * CORNERS; i++) {
    const end = rim(area, x, y, angles[i]!);
    point(x, y);
    point(...rim(area, x, y, angles[i - 1]!));
    point(...end);
    point(...end);
  }
};
