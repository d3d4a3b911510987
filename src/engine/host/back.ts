import type { Emitter } from '../events';

/** Back gestures that may follow on one another without a touch: browsers pass over entries that were made without one. */
const ROOM = 5;

const depthOf = (state: unknown): number => (typeof state === 'number' ? state : 0);

/**
 * Tells of the back gesture by 'back' instead of leaving the page, as long as somebody hears it: entries of our own lie over
 * the page in the browser's history, each with its number, and the gesture takes one. Returns what leaves the page.
 */
export const watchBack = (events: Emitter): (() => void) => {
  let depth = depthOf(history.state);
  let isLeaving = false;
  const makeRoom = () => {
    while (events.has('back') && depth < ROOM) history.pushState(++depth, '');
  };
  // first to the page itself: where none lies before it, the next gesture leaves the browser
  const leave = () => {
    isLeaving = depth > 0;
    history.go(isLeaving ? -depth : -1);
  };
  addEventListener('pointerup', makeRoom, true);
  addEventListener('popstate', () => {
    const before = depth;
    depth = depthOf(history.state);
    // the browser's way forward
    if (depth > before) return;
    if (isLeaving || !events.has('back')) return leave();
    if (!depth) makeRoom();
    events.emit('back');
  });
  return leave;
};
