export interface Point {
  x: number;
  y: number;
}

export interface Point3 extends Point {
  z: number;
}

export interface Size {
  width: number;
  height: number;
}

export interface Rect extends Point, Size {}

/** Radians in a degree. */
export const RAD = Math.PI / 180;

export const contains = (r: Rect, p: Point): boolean =>
  p.x >= r.x && p.x <= r.x + r.width && p.y >= r.y && p.y <= r.y + r.height;

/** A colour with members from 0 to 255. Treat it as a value: make a new one instead of changing it. */
export class Color {
  static readonly WHITE = new Color();
  static readonly BLACK = new Color(0, 0, 0);

  constructor(
    readonly r = 255,
    readonly g = 255,
    readonly b = 255,
    readonly a = 255,
  ) {}

  /** "#rgb", "#rrggbb" or "#rrggbbaa" */
  static hex(text: string): Color {
    const short = text.replace('#', '');
    const full = short.length === 3 ? [...short].map((c) => c + c).join('') : short;
    const n = (i: number) => Number.parseInt(full.slice(i, i + 2), 16);
    return new Color(n(0), n(2), n(4), full.length > 6 ? n(6) : 255);
  }

  /** 0xrrggbb */
  get rgb(): number {
    return (this.r << 16) | (this.g << 8) | this.b;
  }

  equals(other: Color): boolean {
    return this.rgb === other.rgb && this.a === other.a;
  }
}

/** x' = a x + c y + tx, y' = b x + d y + ty */
export interface Matrix {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

export const identity = (): Matrix => ({ a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 });

/** First `m`, then `by`. */
export const multiply = (by: Matrix, m: Matrix): Matrix => ({
  a: by.a * m.a + by.c * m.b,
  b: by.b * m.a + by.d * m.b,
  c: by.a * m.c + by.c * m.d,
  d: by.b * m.c + by.d * m.d,
  tx: by.a * m.tx + by.c * m.ty + by.tx,
  ty: by.b * m.tx + by.d * m.ty + by.ty,
});

export const transform = (m: Matrix, p: Point): Point => ({
  x: m.a * p.x + m.c * p.y + m.tx,
  y: m.b * p.x + m.d * p.y + m.ty,
});

/** A matrix that can't be inverted gives one that sends all points to infinity, so that nothing is ever hit. */
export const invert = (m: Matrix): Matrix => {
  const det = m.a * m.d - m.b * m.c;
  if (Math.abs(det) < 1e-12) return { a: 0, b: 0, c: 0, d: 0, tx: Infinity, ty: Infinity };
  return {
    a: m.d / det,
    b: -m.b / det,
    c: -m.c / det,
    d: m.a / det,
    tx: (m.c * m.ty - m.d * m.tx) / det,
    ty: (m.b * m.tx - m.a * m.ty) / det,
  };
};

/** The upright rectangle around a transformed one. */
export const bounds = (m: Matrix, r: Rect): Rect => {
  const corners = [
    transform(m, r),
    transform(m, { x: r.x + r.width, y: r.y }),
    transform(m, { x: r.x, y: r.y + r.height }),
    transform(m, { x: r.x + r.width, y: r.y + r.height }),
  ];
  const xs = corners.map((p) => p.x);
  const ys = corners.map((p) => p.y);
  const x = Math.min(...xs);
  const y = Math.min(...ys);
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
};
