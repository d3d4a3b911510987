import type { Emitter } from '../events';

/**
 * Entries kept in the browser's history, one for each back gesture. New ones only count when they are made during a touch,
 * so there must be enough for all the gestures between two touches.
 */
const ROOM = 5;

/** The number of an entry. A negative one marks the page's own after the player has left: so many of ours lie over it. */
const numberOf = (state: unknown): number => (typeof state === 'number' ? state : 0);
const depthOf = (state: unknown): number => Math.max(0, numberOf(state));

/**
 * As long as somebody listens for 'back', the back gesture sends that instead of leaving the page: entries of our own lie on
 * top of the page's in the browser's history, numbered from 1, and the gesture takes one away. Returns a function that
 * leaves the page.
 */
export const watchBack = (events: Emitter): (() => void) => {
  let depth = depthOf(history.state);
  let isLeaving = false;
  const { hash } = location;
  const makeRoom = () => {
    while (events.has('back') && depth < ROOM) history.pushState(++depth, '');
  };
  // first back to the page's own entry, and from there to the page before; without one the next gesture closes the browser
  const leave = () => {
    isLeaving = depth > 0;
    history.go(isLeaving ? -depth : -1);
  };
  addEventListener('pointerup', makeRoom, true);
  addEventListener('popstate', () => {
    // no gesture: somebody has changed the hash, and the new entry lies where the one below it did
    if (history.state === null && location.hash !== hash) return history.replaceState(depth, '');
    const before = depth;
    depth = depthOf(history.state);
    // the player went forward
    if (depth > before) return;
    if (isLeaving) history.replaceState(-before, '');
    if (isLeaving || !events.has('back')) return leave();
    if (!depth) makeRoom();
    events.emit('back');
  });
  // a player who comes back by the way forward stands below our entries, where the next gesture would leave at once
  const comeBack = () => {
    const over = -numberOf(history.state);
    if (over > 0) history.go(over);
  };
  events.on('show', comeBack);
  addEventListener('pageshow', ({ persisted }) => persisted || comeBack());
  return leave;
};
