import type { Bend } from '../draw';

/** Parts into which a bend is cut. At a right angle no corner shows. */
const PARTS = 6;

/** The heights at which a picture is cut so that it can bend, its edges among them. */
export const rowsOf = (top: number, bottom: number, bend?: Bend): number[] => {
  const cuts = bend
    ? Array.from({ length: PARTS + 1 }, (_, i) => bend.y + (bend.reach * (PARTS - 2 * i)) / PARTS)
    : [];
  return [top, ...cuts.filter((y) => y < top && y > bottom), bottom];
};

/** `Math.hypot` costs several times as much. */
const long = (x: number, y: number): number => Math.sqrt(x * x + y * y);

/**
 * Where a height of a picture lies: x and y of the point at its x 0, and how both grow with its x. The picture follows the
 * matrix at `m`. One that bends follows the next matrix below the bend; between the two its rows turn along an arc, as wide
 * as ever.
 */
export const placeRow = (
  to: Float32Array,
  matrices: Float32Array,
  m: number,
  y: number,
  bend?: Bend,
): void => {
  const a = matrices[m]!;
  const b = matrices[m + 1]!;
  const share = bend ? Math.min(1, Math.max(0, (bend.y + bend.reach - y) / (2 * bend.reach))) : 0;
  if (!bend || !share) {
    to[0] = matrices[m + 2]! * y + matrices[m + 4]!;
    to[1] = matrices[m + 3]! * y + matrices[m + 5]!;
    to[2] = a;
    to[3] = b;
    return;
  }
  const n = m + 6;
  const a2 = matrices[n]!;
  const b2 = matrices[n + 1]!;
  const rest = 1 - share;
  let across = rest * a + share * a2;
  let rise = rest * b + share * b2;
  const width = long(across, rise);
  const whole = width && (rest * long(a, b) + share * long(a2, b2)) / width;
  across *= whole;
  rise *= whole;
  // both ends go on straight as far as the arc touches them
  const upper = bend.y + rest * bend.reach;
  const lower = share < 1 ? bend.y - share * bend.reach : y;
  const x =
    rest * (a * bend.x + matrices[m + 2]! * upper + matrices[m + 4]!) +
    share * (a2 * bend.x + matrices[n + 2]! * lower + matrices[n + 4]!);
  const up =
    rest * (b * bend.x + matrices[m + 3]! * upper + matrices[m + 5]!) +
    share * (b2 * bend.x + matrices[n + 3]! * lower + matrices[n + 5]!);
  to[0] = x - across * bend.x;
  to[1] = up - rise * bend.x;
  to[2] = across;
  to[3] = rise;
};
