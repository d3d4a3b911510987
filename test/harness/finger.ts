import { reach } from '#engine/input/reach';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { advance, FRAME } from './engine';

/** A node, its name or the end of its path ("vShopDialog/close"), or a point of the canvas. */
export type Place = string | Node | Point;

/** The middle of the canvas. */
export const MIDDLE = { x: 288, y: 512 };

const pointOf = (place: Place): Point =>
  typeof place === 'string' || place instanceof Node ? reach(place) : place;

/** Touches the middle of a node as a player would; fails when it is missing, hidden or covered. */
export const hold = async (place: Place, seconds: number, id = 0): Promise<void> => {
  const point = pointOf(place);
  touchDown(id, point);
  await advance(seconds);
  touchUp(id, point);
  await advance(FRAME);
};

export const tap = (place: Place): Promise<void> => hold(place, 3 * FRAME);

/** Two fingers touch at once, and the first is lifted before the other. */
export const tapBoth = async (first: Place, second: Place): Promise<void> => {
  const points = [pointOf(first), pointOf(second)];
  for (const [id, point] of points.entries()) touchDown(id, point);
  await advance(3 * FRAME);
  for (const [id, point] of points.entries()) {
    touchUp(id, point);
    await advance(FRAME);
  }
};

/** In even steps, one for each frame. `to` may be a point, or a node that lies there. */
export const drag = async (from: Place, to: Place, seconds = 0.3, id = 0): Promise<void> => {
  const start = pointOf(from);
  const end = pointOf(to);
  const steps = Math.max(1, Math.round(seconds / FRAME));
  touchDown(id, start);
  await advance(FRAME);
  for (let i = 1; i <= steps; i++) {
    const share = i / steps;
    touchMove(id, { x: start.x + (end.x - start.x) * share, y: start.y + (end.y - start.y) * share });
    await advance(FRAME);
  }
  touchUp(id, end);
  await advance(FRAME);
};
