import { chance } from '../time/chance';

/** `random(n)`: 1 to n. `random(a, b)`: a to b, both included. Without arguments a fraction in [0, 1). */
export function random(a?: number, b?: number): number {
  if (a === undefined) return chance();
  const [low, high] = b === undefined ? [1, a] : [a, b];
  return low + Math.floor(chance() * (high - low + 1));
}

export const clampf = (v: number, min: number, max: number): number => Math.min(max, Math.max(min, v));

/** v, held between a and b, mapped from there onto c to d. */
export const scaleInRange = (v: number, a: number, b: number, c: number, d: number): number =>
  a === b ? c : c + ((clampf(v, Math.min(a, b), Math.max(a, b)) - a) / (b - a)) * (d - c);
