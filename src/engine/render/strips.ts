/** Design pixels that a picture goes on beyond its node; no glass reaches so far beside the canvas. */
export const BEYOND = 256;

/** Where a column or row of a picture lies on its node; all from the upper left corner. */
export interface Strip {
  from: number;
  to: number;
  start: number;
  end: number;
}

/** Of a picture with this size, shown in this room; edges of its own keep theirs. */
interface Axis {
  size: number;
  edges: [first: number, last: number];
  room: number;
}

/** How a picture without edges goes on: what lies `room` long behind one of its ends. */
type GoOn = (picture: Strip, room: number, end: 'first' | 'last') => Strip;

/** Half a tree becomes a whole one. */
export const mirror: GoOn = ({ from, to, start, end }, room, which) => {
  const share = (to - from) * Math.min(1, room / (end - start));
  return which === 'first'
    ? { from: from + share, to: from, start: start - room, end: start }
    : { from: to, to: to - share, start: end, end: end + room };
};

/** Sky stays sky and floor stays floor: the last row again and again, read `inset` from its edge. */
export const repeat =
  (inset: number): GoOn =>
  ({ from, to, start, end }, room, which) => {
    const row = which === 'first' ? from + inset : to - inset;
    const place = which === 'first' ? { start: start - room, end: start } : { start: end, end: end + room };
    return { from: row, to: row, ...place };
  };

/**
 * One axis of a picture, cut into its inner part and its edges, and then down to what was left after trimming. Edges keep
 * their size; they shrink together when there is no room for both. Two edges of 0: never cut that way.
 */
export const strips = (
  { size, edges: [first, last], room }: Axis,
  seen: { from: number; to: number },
  { before, after, goOn }: { before: number; after: number; goOn: GoOn },
): Strip[] => {
  const edges = first + last;
  // with edges it only has to be larger
  const start = edges ? -before : 0;
  const end = edges ? room + after : room;
  const shrink = edges ? Math.min(1, (end - start) / edges) : 1;
  const all: Strip[] = [
    { from: 0, to: first, start, end: start + first * shrink },
    { from: first, to: size - last, start: start + first * shrink, end: end - last * shrink },
    { from: size - last, to: size, start: end - last * shrink, end },
  ];
  const shown = all.flatMap((strip) => cut(strip, seen));
  const [picture] = shown;
  if (edges || !picture) return shown;
  // what is clear at its end ends there
  if (before && seen.from < 0.5) shown.push(goOn(picture, before, 'first'));
  if (after && seen.to > size - 0.5) shown.push(goOn(picture, after, 'last'));
  return shown;
};

const cut = ({ from, to, start, end }: Strip, seen: { from: number; to: number }): Strip[] => {
  const a = Math.max(from, seen.from);
  const b = Math.min(to, seen.to);
  if (b - a < 1e-3 || end - start < 1e-3) return [];
  const step = (end - start) / (to - from);
  return [{ from: a, to: b, start: start + (a - from) * step, end: start + (b - from) * step }];
};
