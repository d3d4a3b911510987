import { onPhase } from '../loop';
import type { Point } from '../math';
import { guard } from '../report';

let waiting: (() => void)[] = [];
/** Moves not yet delivered; further moves of the same pointer only update the point. */
const moves = new Map<string, Point>();

/** Input is delivered at the start of the next frame, in the order in which it came. */
export const enqueue = (deliver: () => void, pointer?: string): void => {
  if (pointer) moves.delete(pointer);
  waiting.push(deliver);
};

export const enqueueMove = (pointer: string, point: Point, deliver: (point: Point) => void): void => {
  const last = moves.get(pointer);
  if (last) {
    Object.assign(last, point);
    return;
  }
  const own = { ...point };
  moves.set(pointer, own);
  waiting.push(() => deliver(own));
};

/** Called at once for the end of a touch: browsers only open keyboards and windows inside the player's own event. */
export const deliverInput = (): void => {
  const due = waiting;
  waiting = [];
  moves.clear();
  for (const deliver of due) guard('input', deliver);
};

export const clearInput = (): void => {
  waiting = [];
  moves.clear();
};

onPhase('input', deliverInput);
