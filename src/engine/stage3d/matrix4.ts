/*
 * Matrix arithmetic for the stage: building a matrix from position, turn and scale, chaining two,
 * applying one to a point and inverting it. The number in column c and row r stands at c * 4 + r,
 * so 12 to 14 hold the translation.
 */
import { type Point3, RAD } from '../math';

/** 16 numbers, column by column. */
export type Matrix4 = Float64Array;

export const identity4 = (): Matrix4 => {
  const m = new Float64Array(16);
  m[0] = m[5] = m[10] = m[15] = 1;
  return m;
};

/** Turned around z first, then x, then y: a camera looks up and down before it looks aside. */
export const compose = (to: Matrix4, at: Point3, turn: Point3, scale: Point3): Matrix4 => {
  const [cx, sx] = [Math.cos(turn.x * RAD), Math.sin(turn.x * RAD)];
  const [cy, sy] = [Math.cos(turn.y * RAD), Math.sin(turn.y * RAD)];
  const [cz, sz] = [Math.cos(turn.z * RAD), Math.sin(turn.z * RAD)];
  to[0] = (cy * cz + sy * sx * sz) * scale.x;
  to[1] = cx * sz * scale.x;
  to[2] = (cy * sx * sz - sy * cz) * scale.x;
  to[4] = (sy * sx * cz - cy * sz) * scale.y;
  to[5] = cx * cz * scale.y;
  to[6] = (sy * sz + cy * sx * cz) * scale.y;
  to[8] = sy * cx * scale.z;
  to[9] = -sx * scale.z;
  to[10] = cy * cx * scale.z;
  to[12] = at.x;
  to[13] = at.y;
  to[14] = at.z;
  // Written as well because `to` may be a used matrix with old numbers in it.
  to[3] = to[7] = to[11] = 0;
  to[15] = 1;
  return to;
};

/** First `m`, then `by`; `to` may be neither of them. */
export const multiply4 = <T extends Matrix4 | Float32Array>(
  to: T,
  by: ArrayLike<number>,
  m: ArrayLike<number>,
): T => {
  // Each column of `to` is written while `by` and `m` are still being read, hence the ban on
  // passing one of them as `to`.
  for (let c = 0; c < 16; c += 4) {
    for (let r = 0; r < 4; r++) {
      to[c + r] = by[r]! * m[c]! + by[r + 4]! * m[c + 1]! + by[r + 8]! * m[c + 2]! + by[r + 12]! * m[c + 3]!;
    }
  }
  return to;
};

/**
 * The translation is added in full, and the bottom row isn't read, so the matrix must be without
 * perspective.
 */
export const transform4 = (m: Matrix4, { x, y, z }: Point3): Point3 => ({
  x: m[0]! * x + m[4]! * y + m[8]! * z + m[12]!,
  y: m[1]! * x + m[5]! * y + m[9]! * z + m[13]!,
  z: m[2]! * x + m[6]! * y + m[10]! * z + m[14]!,
});

/** Inverts a matrix without perspective; null when an axis is scaled to 0. */
export const invert4 = (m: Matrix4): Matrix4 | null => {
  // The upper 3 x 3 numbers row by row, although they are stored by column.
  const [a, b, c, d, e, f, g, h, i] = [m[0]!, m[4]!, m[8]!, m[1]!, m[5]!, m[9]!, m[2]!, m[6]!, m[10]!];
  const det = a * (e * i - f * h) - b * (d * i - f * g) + c * (d * h - e * g);
  if (Math.abs(det) < 1e-12) return null;
  const to = identity4();
  to[0] = (e * i - f * h) / det;
  to[4] = (c * h - b * i) / det;
  to[8] = (b * f - c * e) / det;
  to[1] = (f * g - d * i) / det;
  to[5] = (a * i - c * g) / det;
  to[9] = (c * d - a * f) / det;
  to[2] = (d * h - e * g) / det;
  to[6] = (b * g - a * h) / det;
  to[10] = (a * e - b * d) / det;
  // `to` has no translation yet, so this only turns and scales the old one back. Scale 2 at x 10
  // gives scale 0.5 and x -5.
  const t = transform4(to, { x: m[12]!, y: m[13]!, z: m[14]! });
  to[12] = -t.x;
  to[13] = -t.y;
  to[14] = -t.z;
  return to;
};
