import { chance } from '../../../engine/time/chance';

/** `random(n)`: 1 to n. `random(a, b)`: a to b, both included. Without arguments a fraction in [0, 1). */
function random(a?: number, b?: number): number {
  if (a === undefined) return chance();
  const [low, high] = b === undefined ? [1, a] : [a, b];
  return low + Math.floor(chance() * (high - low + 1));
}

function randomRemoveArrayDatas<T>(list: T[], n: number): T[] {
  if (!list.length || !(n > 0)) return [];
  if (n >= list.length) return list.splice(0).reverse();
  const indices = list.map((_, i) => i);
  const picked = Array.from({ length: n }, () => indices.splice(random(0, indices.length - 1), 1)[0]!);
  const result = picked.map((i) => list[i]!);
  for (const i of picked.sort((a, b) => b - a)) list.splice(i, 1);
  return result;
}

const randomGotArrayDatas = <T>(list: readonly T[], n: number): T[] => {
  const rest = [...list];
  const count = Math.min(n, rest.length);
  return Array.from({ length: count }, () => rest.splice(random(0, rest.length - 1), 1)[0]!);
};

export const pickTools = {
  random,
  randomRemoveArrayDatas,
  /** Distinct elements in random order; the list itself stays. */
  randomGotArrayDatas,

  randomGotOneArrayData<T>(list: readonly T[]): T | undefined {
    return randomGotArrayDatas(list, 1)[0];
  },

  /** Up to n distinct integers, ascending. */
  randomGetListArr(min: number, max: number, n: number): number[] {
    const wanted = Math.min(max - min, n);
    const found = new Set<number>();
    for (let i = Math.min(10 * wanted, 10000); i > 0 && found.size < n; i--) found.add(random(min, max));
    return [...found].sort((a, b) => a - b);
  },

  /** Picks by weight; null when a weight is not a number. */
  calcWheelTarget<T>(list: readonly T[], weightField: keyof T): T | null {
    const weights = list.map((entry) => Number.parseInt(String(entry[weightField]), 10));
    if (weights.some(Number.isNaN)) return null;
    let draw = random(weights.reduce((sum, w) => sum + w, 0));
    for (const [i, weight] of weights.entries()) {
      if (draw <= weight) return list[i]!;
      draw -= weight;
    }
    return null;
  },
};
