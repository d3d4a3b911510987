/** Design pixels that a picture goes on beyond its node; no glass reaches so far beside the canvas. */
export const BEYOND = 256;

/**
 * A column or row of a picture: `from` and `to` say which part of the picture it shows, `start` and `end` where that lies
 * on the node. All are measured from the upper left corner.
 */
export interface Strip {
  from: number;
  to: number;
  start: number;
  end: number;
}

/** One direction of a picture: its size, the two edges that keep their size, and the room it is stretched over. */
interface Axis {
  size: number;
  edges: [first: number, last: number];
  room: number;
}

/** Gives the strip that continues a picture without edges beyond one of its ends, `room` long. */
type GoOn = (picture: Strip, room: number, end: 'first' | 'last') => Strip;

/** Continues with the mirrored picture, so that a tree cut in half at the edge becomes a whole one. */
export const mirror: GoOn = ({ from, to, start, end }, room, which) => {
  const share = (to - from) * Math.min(1, room / (end - start));
  return which === 'first'
    ? { from: from + share, to: from, start: start - room, end: start }
    : { from: to, to: to - share, start: end, end: end + room };
};

/** Continues with the outermost row, repeated: sky stays sky. It is read `inset` from the edge. */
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
  if (!edges) {
    if (seen.to - seen.from < 1e-3 || room < 1e-3) return [];
    const step = room / size;
    // it may reach beyond its size: the white edge and the shadow of a sticker lie around its node
    const picture = { ...seen, start: seen.from * step, end: seen.to * step };
    const shown = [picture];
    // a picture that was transparent at its end isn't continued
    if (before && seen.from < 0.5) shown.push(goOn(picture, before, 'first'));
    if (after && seen.to > size - 0.5) shown.push(goOn(picture, after, 'last'));
    return shown;
  }
  // a picture with edges is stretched as far as needed
  const start = -before;
  const end = room + after;
  const shrink = Math.min(1, (end - start) / edges);
  const all: Strip[] = [
    { from: 0, to: first, start, end: start + first * shrink },
    { from: first, to: size - last, start: start + first * shrink, end: end - last * shrink },
    { from: size - last, to: size, start: end - last * shrink, end },
  ];
  return all.flatMap((strip) => cut(strip, seen));
};

const cut = ({ from, to, start, end }: Strip, seen: { from: number; to: number }): Strip[] => {
  const a = Math.max(from, seen.from);
  const b = Math.min(to, seen.to);
  if (b - a < 1e-3 || end - start < 1e-3) return [];
  const step = (end - start) / (to - from);
  return [{ from: a, to: b, start: start + (a - from) * step, end: start + (b - from) * step }];
};
