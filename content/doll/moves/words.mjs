// The words that poses are written in.

export const both = (hand) => ({ l: hand, r: hand });
/** Where the feet go, the left one first: to the side, and up. */
export const steps = (...feet) => feet;
/** The keys of a single track, for what poses can't say. */
export const keys = (...list) => list;

/** Turns her eyes at each of these times, best behind a blink. */
export const looks = (...list) =>
  list.flatMap(([time, to], i) => (i ? keys([time, list[i - 1][1]], [time + 0.07, to]) : keys([time, to])));
/** A pose that she holds and breathes in, after a short dip. */
export const held = (from, to, { at: [x, y, r], head, ...pose }) => [
  [from - 0.3, { at: [x * 0.3, -12, 0], chest: 0, head: 0, nod: 0, breath: 1, flap: 0 }],
  [from, { ...pose, at: [x, y, r], head, ease: 'back' }],
  [(from + to) / 2, { at: [x, y - 1.6, r], head: head * 0.75, breath: 1.018, flap: 3 }],
  [to - 0.3, { at: [x, y, r], head, breath: 1, flap: 0 }],
];
