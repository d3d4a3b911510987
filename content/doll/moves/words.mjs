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

/**
 * From one time on, or between two, a hand makes a finger heart, unless it holds something. The left one shows the drawing of
 * the right one from behind.
 */
export const heartHand = (side, from, until) => {
  const shown = (rest) =>
    keys([0, rest], [from, rest], [from, 1 - rest], ...(until ? keys([until, 1 - rest], [until, rest]) : []));
  return {
    [`hand${side}`]: { sy: shown(1) },
    [`heart${side}`]: { sy: shown(0), ...(side === 'L' && { sx: keys([0, -1]) }) },
  };
};
/** How far a small heart rises from her fingertips: along her hand, which the rig sees hanging down. */
const RISE = [6, -16.5];
const loveFrom = (side, from, until) => {
  const pop = (rest) =>
    keys(
      [0, rest],
      [from, rest],
      [from, 0],
      [from + 0.3, 1, 'back'],
      [until - 0.1, 1],
      [until, 0],
      [until, rest],
    );
  const [x, y] = RISE.map((way) => keys([0, 0], [from, 0], [until, way, 'out'], [until, 0]));
  return { [`love${side}`]: { sx: pop(1), sy: pop(0), x, y } };
};
/** Between these times she makes a finger heart, and a small heart rises from it. */
export const fingerHeart = (side, from, until) => ({
  ...heartHand(side, from, until),
  ...loveFrom(side, from + 0.15, until),
});
