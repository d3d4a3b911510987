/*
 * Gathers list and number helpers under one object and adds distances, value tests, bit flags and
 * points on a circle.
 */
import type { Point } from '#engine/math';
import { bubbleSort, clone, forEachMap, getTableCount, sortArrayByField } from '#engine/tools/lists';
import { clampf, scaleInRange } from '#engine/tools/numbers';

/**
 * Without a second point the distance is taken from the origin: distance(3, 4) is 5.
 */
const distanceSQ = (x1: number, y1: number, x2 = 0, y2 = 0): number => (x1 - x2) ** 2 + (y1 - y2) ** 2;

export const tableTools = {
  forEachMap,
  sortArrayByField,
  getTableCount,
  clone,
  bubbleSort,
  clampf,
  scaleInRange,

  distanceSQ,
  distance: (x1: number, y1: number, x2 = 0, y2 = 0): number => Math.sqrt(distanceSQ(x1, y1, x2, y2)),
  pDistanceSQ: (a: Point, b: Point): number => distanceSQ(a.x, a.y, b.x, b.y),
  pDistance: (a: Point, b: Point): number => Math.sqrt(distanceSQ(a.x, a.y, b.x, b.y)),

  isZero: (v: unknown): boolean => v === 0,
  // NaN counts as null, but undefined does not.
  isNull: (v: unknown): boolean => v === null || Number.isNaN(v),

  /** Bit n is set when element n is true. */
  booleanArrayToFlagsNumber(flags: readonly boolean[]): number {
    let word = 0;
    // [true, false, true] gives 1 + 4 = 5. Bit 31 is the sign bit, so setting it makes the number
    // negative.
    for (const [n, on] of flags.entries()) if (on) word |= 1 << (n % 32);
    return word;
  },

  getCircleBorderPosArr(center: Point, radius: number, step = 2): Point[] {
    const points: Point[] = [];
    // The step is in degrees and has to be above 0, or the loop does not end; the default of 2
    // gives 180 points.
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
