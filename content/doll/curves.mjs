// Curves through points, as paths of an SVG.
//
// Points are written as 'x,y x,y ...' in picture coordinates (0..600, 0..900, y down); a smooth curve runs through them.
//   x,y!      corner              x,y>90     passes in this direction (0 right, 90 down)
//   x,y_      straight to next    x,y<60>-80 corner, arrives in the first and leaves in the second direction

export const rad = (a) => (a * Math.PI) / 180;
export const num = (n) => String(Math.round(n * 10) / 10).replace(/^-0$/, '0');
/**
 * The mark is appended as it is, so point(10, 20, '!') gives '10,20!', which parse reads as a
 * corner.
 */
export const point = (x, y, mark = '') => `${num(x)},${num(y)}${mark}`;
export const lerp = (a, b, t) => a + (b - a) * t;

// ---------- curves, after J. D. Hobby: smooth ones through few points ----------
function parse(points) {
  // Pairs become smooth points without marks. Objects may carry corner, line, in and out
  // themselves, and are copied so that the caller's stay unchanged.
  if (Array.isArray(points)) return points.map((p) => (Array.isArray(p) ? { x: p[0], y: p[1] } : { ...p }));
  return points
    .trim()
    .split(/\s+/)
    .map((word) => {
      // The marks have a fixed order: _ before !, then < before >. Anything else throws.
      const m = word.match(/^(-?[\d.]+),(-?[\d.]+)(_?)(!?)(?:<(-?[\d.]+))?(?:>(-?[\d.]+))?$/);
      if (!m) throw Error(`bad point "${word}" in "${points}"`);
      const p = { x: +m[1], y: +m[2], line: !!m[3], corner: !!m[4] };
      // With > alone, both directions are equal: the point splits the curve into two runs, yet it
      // still looks smooth because both share the tangent.
      if (m[6] !== undefined) Object.assign(p, { in: +(m[5] ?? m[6]), out: +m[6], corner: true });
      return p;
    });
}
const angle = (a, b) => Math.atan2(b.y - a.y, b.x - a.x);
/**
 * Never 0, because run divides by these lengths; coincident points count as a tiny step.
 */
const distance = (a, b) => Math.hypot(b.x - a.x, b.y - a.y) || 1e-6;
/**
 * Brings an angle into -180 to 180 degrees, so that a turn from 170 to -170 counts as 20 and not
 * as -340.
 */
const wrap = (a) => Math.atan2(Math.sin(a), Math.cos(a));

/**
 * Gaussian elimination. It overwrites A and b, so callers must hand over arrays they no longer
 * need.
 */
function solve(A, b) {
  const n = b.length;
  for (let i = 0; i < n; i++) {
    let k = i;
    // The largest pivot in the column is taken, which avoids dividing by zero or by a very small
    // number where another row offers more.
    for (let j = i + 1; j < n; j++) if (Math.abs(A[j][i]) > Math.abs(A[k][i])) k = j;
    [A[i], A[k]] = [A[k], A[i]];
    [b[i], b[k]] = [b[k], b[i]];
    for (let j = i + 1; j < n; j++) {
      const m = A[j][i] / A[i][i];
      for (let c = i; c < n; c++) A[j][c] -= m * A[i][c];
      b[j] -= m * b[i];
    }
  }
  const x = Array(n).fill(0);
  // Runs backwards, since each unknown needs the ones after it.
  for (let i = n - 1; i >= 0; i--)
    x[i] = (b[i] - A[i].reduce((s, v, c) => (c > i ? s + v * x[c] : s), 0)) / A[i][i];
  return x;
}
/**
 * Hobby's formula for the length of a handle as a share of the distance between the points, from
 * the angles at its own end (t) and at the other (p). Both 0 give 1/3, an even straight line; both
 * 90 degrees give 2/3, nearly a half circle. The cap of 4 keeps a handle within 4/3 of the
 * distance.
 */
function reach(t, p) {
  const a =
    Math.SQRT2 *
    (Math.sin(t) - Math.sin(p) / 16) *
    (Math.sin(p) - Math.sin(t) / 16) *
    (Math.cos(t) - Math.cos(p));
  const c = (3 - Math.sqrt(5)) / 2;
  return Math.min(4, (2 + a) / (1 + (1 - c) * Math.cos(t) + c * Math.cos(p))) / 3;
}
/**
 * t and p are measured from the straight line between a and b: the curve leaves at g + t and
 * arrives at g - p. The start is not in the result, as each part begins where the last one ended.
 */
function bezier(a, b, t, p) {
  const d = distance(a, b);
  const g = angle(a, b);
  const u = d * reach(t, p);
  const v = d * reach(p, t);
  return [
    a.x + Math.cos(g + t) * u,
    a.y + Math.sin(g + t) * u,
    b.x - Math.cos(g - p) * v,
    b.y - Math.sin(g - p) * v,
    b.x,
    b.y,
  ];
}
/** A smooth curve through the points `z`. In a ring, the last point joins the first. */
function run(z, ring) {
  const n = ring ? z.length : z.length - 1;
  const at = (k) => z[(k + z.length) % z.length];
  // Two points without directions make a straight line, returned as two numbers instead of six.
  if (!ring && n === 1 && z[0].out === undefined && z[1].in === undefined) return [[z[1].x, z[1].y]];
  const size = ring ? n : n + 1;
  const d = [];
  // One entry more than there are unknowns, so that turn[k + 1] exists for the last k. In an open
  // curve both ends stay 0.
  const turn = Array(size + 1).fill(0);
  for (let k = 0; k < n; k++) d.push(distance(at(k), at(k + 1)));
  for (let k = ring ? 0 : 1; k < n; k++) turn[k] = wrap(angle(at(k), at(k + 1)) - angle(at(k - 1), at(k)));
  if (ring) turn[n] = turn[0];
  const A = Array.from({ length: size }, () => Array(size).fill(0));
  const b = Array(size).fill(0);
  // One equation for each point with two neighbours: the bend must be about equal on both sides.
  // The terms are added with += because in a ring of two points p and q are the same column.
  for (let k = ring ? 0 : 1; k < n; k++) {
    const p = (k - 1 + size) % size;
    const q = (k + 1) % size;
    const dp = d[(k - 1 + n) % n];
    A[k][p] += 1 / dp;
    A[k][k] += 2 / dp + 2 / d[k];
    A[k][q] += 1 / d[k];
    b[k] = (-2 * turn[k]) / dp - turn[k + 1] / d[k];
  }
  if (!ring) {
    const { out } = z[0];
    const last = z[n].in;
    A[0][0] = 1;
    // Without a given direction, the first part leaves and arrives at equal angles, like an arc of
    // a circle. The last part is treated likewise below.
    if (out === undefined) {
      A[0][1] = 1;
      b[0] = -turn[1];
    } else b[0] = wrap(rad(out) - angle(z[0], z[1]));
    A[n][n] = 1;
    if (last === undefined) A[n][n - 1] = 1;
    else b[n] = wrap(rad(last) - angle(z[n - 1], z[n]));
  }
  const t = solve(A, b);
  return Array.from({ length: n }, (_, k) =>
    bezier(at(k), at(k + 1), t[k], -turn[k + 1] - t[(k + 1) % size]),
  );
}
function trace(points, ring) {
  let z = parse(points);
  if (ring) {
    const i = z.findIndex((p) => p.corner || p.line);
    if (i < 0) return { start: z[0], parts: run(z, true) };
    // The ring is turned to start at its first corner, which is repeated at the end, and then
    // handled like an open curve. The path may therefore start at another point than the one
    // written first.
    z = [...z.slice(i), ...z.slice(0, i), z[i]];
  }
  const parts = [];
  for (let a = 0, i = 1; i < z.length; i++) {
    // Cuts the points into runs that share their end points but are solved apart: in '0,0 10,0!
    // 20,5 30,0' the first run is a straight line and the second a curve through three points.
    if (!(z[i].corner || z[i].line || z[i - 1].line || i === z.length - 1)) continue;
    parts.push(...(z[a].line && i === a + 1 ? [[z[i].x, z[i].y]] : run(z.slice(a, i + 1))));
    a = i;
  }
  return { start: z[0], parts };
}
const write = ({ start, parts }) =>
  `M${num(start.x)} ${num(start.y)}` +
  parts.map((c) => (c.length === 2 ? 'L' : 'C') + c.map(num).join(' ')).join('');
export const open = (points) => write(trace(points));
export const closed = (points) => write(trace(points, true)) + 'Z';

/** n + 1 points, evenly spread along a curve: each with its place x, y and the curve's direction tx, ty. */
export function sample(points, n) {
  const { start, parts } = trace(points);
  const raw = [];
  let p = [start.x, start.y];
  for (const c of parts) {
    // A straight part becomes a curve with its handles on its ends, so one formula serves both.
    const q = c.length === 2 ? [...p, ...c, ...c] : c;
    // t stops short of 1, because that point is the start of the next part; the very last one is
    // added after the loop.
    for (let i = 0; i < 24; i++) {
      const t = i / 24;
      const u = 1 - t;
      const w = [u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t];
      raw.push([0, 1].map((k) => w[0] * p[k] + w[1] * q[k] + w[2] * q[2 + k] + w[3] * q[4 + k]));
    }
    p = q.slice(4);
  }
  raw.push(p);
  // Equal steps of t are not equal steps of length, so the length up to each raw point is summed
  // and the places are looked up by it.
  const way = [0];
  for (let i = 1; i < raw.length; i++)
    way.push(way[i - 1] + Math.hypot(raw[i][0] - raw[i - 1][0], raw[i][1] - raw[i - 1][1]));
  return Array.from({ length: n + 1 }, (_, i) => {
    const w = (way.at(-1) * i) / n;
    let j = 0;
    // The limit keeps raw[j + 1] in range when rounding puts w past the end.
    while (j < way.length - 2 && way[j + 1] < w) j++;
    const [a, b] = [raw[j], raw[j + 1]];
    const k = (w - way[j]) / (way[j + 1] - way[j] || 1);
    const l = Math.hypot(b[0] - a[0], b[1] - a[1]) || 1;
    return { x: lerp(a[0], b[0], k), y: lerp(a[1], b[1], k), tx: (b[0] - a[0]) / l, ty: (b[1] - a[1]) / l };
  });
}
/** A line whose width changes, for folds, strands of hair and lashes. The widths are spread evenly along it. */
export function taper(points, widths = [0, 2, 0]) {
  const n = Math.max(4, (widths.length - 1) * 2);
  const left = [];
  const right = [];
  sample(points, n).forEach((p, i) => {
    const u = (i / n) * (widths.length - 1);
    // At least two widths are needed. The cap keeps widths[k + 1] in range at the very end, where
    // u is a whole number.
    const k = Math.min(widths.length - 2, Math.floor(u));
    const h = lerp(widths[k], widths[k + 1], u - k) / 2;
    left.push({ x: p.x - p.ty * h, y: p.y + p.tx * h });
    // The right side is collected backwards, so the outline runs down one side and back up the
    // other.
    right.unshift({ x: p.x + p.ty * h, y: p.y - p.tx * h });
  });
  for (const p of [left[0], left[n], right[0], right[n]]) p.corner = true;
  // At a width of 0 both sides end in the same point, so one copy goes. right is reversed, hence
  // its last entry lies at the start of the line.
  if (!widths.at(-1)) left.pop();
  if (!widths[0]) right.pop();
  return closed([...left, ...right]);
}

// ---------- moving things ----------
export const remap = (d, fn) =>
  d.replace(/([MLCQ])([^MLCQZ]*)/g, (_, c, list) => {
    // Numbers are taken in pairs, so the path must consist of M, L, C, Q and Z with absolute
    // coordinates; H, V and A don't fit.
    const v = (list.match(/-?[\d.]+/g) || []).map(Number);
    const out = [];
    for (let i = 0; i < v.length; i += 2) out.push(...fn(v[i], v[i + 1]).map(num));
    return c + out.join(' ');
  });
/**
 * Scales and turns about 0,0 of the path, then moves it. With x 20, y 38, turn -34 and size 1.5,
 * the point 0,-13 lands at 9.1 21.8.
 */
export const place = (d, x, y, turn = 0, size = 1) =>
  remap(d, (a, b) => {
    const c = Math.cos(rad(turn)) * size;
    const s = Math.sin(rad(turn)) * size;
    return [x + a * c - b * s, y + a * s + b * c];
  });
/** Mirrors a path or points to the other side of the body. `side` does so only when its first argument is true. */
export const mirror = (v) =>
  /^M/.test(v)
    ? remap(v, (x, y) => [600 - x, y])
    : v
        .trim()
        .split(/\s+/)
        .map((w) =>
          w
            .replace(/^(-?[\d.]+)/, (x) => num(600 - x))
            .replace(/([<>])(-?[\d.]+)/g, (_, c, a) => c + (180 - a)),
        )
        .join(' ');
/**
 * Mirrored points keep their y and their marks, while directions flip with x: '200,50>0' becomes
 * '400,50>180'.
 */
export const side = (m, v) => (m ? mirror(v) : v);
