import type { Point } from '../../../engine/math';

type Table = Record<string, any> | readonly any[] | null | undefined;

/** A field; "-" before it orders descending. */
export type SortKey<T> = (keyof T & string) | `-${keyof T & string}`;

const rank = (value: unknown): any => (typeof value === 'boolean' ? Number(value) : (value ?? 0));

const clone = <T>(value: T): T => {
  if (Array.isArray(value)) return value.map(clone) as T;
  if (value && typeof value === 'object') {
    const copy = Object.create(Object.getPrototypeOf(value));
    for (const key of Object.keys(value)) copy[key] = clone((value as Record<string, unknown>)[key]);
    return copy;
  }
  return value;
};

const distanceSQ = (x1: number, y1: number, x2 = 0, y2 = 0): number => (x1 - x2) ** 2 + (y1 - y2) ** 2;

export const tableTools = {
  /** Whole-number keys ascending, then the others as they were added; a callback that returns true ends the walk. */
  forEachMap<T = any>(table: Table, fn: (key: string, value: T) => unknown): void {
    if (!table) return;
    for (const key of Object.keys(table)) if (fn(key, (table as Record<string, T>)[key]!) === true) return;
  },

  /** By one field or several. Equal rows keep their order. */
  sortArrayByField<T>(list: readonly T[], keys: SortKey<T> | readonly SortKey<T>[]): T[] {
    const fields = [keys as string | string[]]
      .flat()
      .map((key) => (key.startsWith('-') ? [key.slice(1), -1] : [key, 1]) as [string, number]);
    return [...list].sort((a, b) => {
      for (const [field, sign] of fields) {
        const x = rank((a as Record<string, unknown>)[field]);
        const y = rank((b as Record<string, unknown>)[field]);
        if (x !== y) return x < y ? -sign : sign;
      }
      return 0;
    });
  },

  getTableCount(value: Table): number {
    if (!value) return 0;
    return Array.isArray(value) ? value.length : Object.keys(value).length;
  },

  /** A deep copy. */
  clone,

  bubbleSort<T>(list: T[], compare: (a: T, b: T) => number): T[] {
    for (let end = list.length - 1; end > 0; end--) {
      for (let i = 0; i < end; i++) {
        if (compare(list[i]!, list[i + 1]!) > 0) [list[i], list[i + 1]] = [list[i + 1]!, list[i]!];
      }
    }
    return list;
  },

  clampf: (v: number, min: number, max: number): number => Math.min(max, Math.max(min, v)),

  /** v, held between a and b, mapped from there onto c to d. */
  scaleInRange(v: number, a: number, b: number, c: number, d: number): number {
    if (a === b) return c;
    const held = Math.min(Math.max(a, b), Math.max(Math.min(a, b), v));
    return c + ((held - a) / (b - a)) * (d - c);
  },

  distanceSQ,
  distance: (x1: number, y1: number, x2 = 0, y2 = 0): number => Math.sqrt(distanceSQ(x1, y1, x2, y2)),
  pDistanceSQ: (a: Point, b: Point): number => distanceSQ(a.x, a.y, b.x, b.y),
  pDistance: (a: Point, b: Point): number => Math.sqrt(distanceSQ(a.x, a.y, b.x, b.y)),

  isZero: (v: unknown): boolean => v === 0,
  isNull: (v: unknown): boolean => v === null || Number.isNaN(v),

  /** Bit n is set when element n is true. */
  booleanArrayToFlagsNumber(flags: readonly boolean[]): number {
    let word = 0;
    for (const [n, on] of flags.entries()) if (on) word |= 1 << (n % 32);
    return word;
  },

  getCircleBorderPosArr(center: Point, radius: number, step = 2): Point[] {
    const points: Point[] = [];
    for (let a = 0; a < 360; a += step) {
      const turn = (3.14 * a) / 180;
      points.push({
        x: Math.floor(center.x + radius * Math.cos(turn)),
        y: Math.floor(center.y + radius * Math.sin(turn)),
      });
    }
    return points;
  },
};
