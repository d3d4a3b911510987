/*
 * Draws random elements from lists and random integers from a range. One way of drawing takes the
 * elements out of the caller's list, the other works on a copy.
 */
import { calcWheelTarget } from '#engine/tools/lists';
import { random } from '#engine/tools/numbers';

function randomRemoveArrayDatas<T>(list: T[], n: number): T[] {
  if (!list.length || !(n > 0)) return [];
  // Taking everything involves no chance: the list is emptied and [1, 2, 3] comes back as [3, 2,
  // 1].
  if (n >= list.length) return list.splice(0).reverse();
  const indices = list.map((_, i) => i);
  const picked = Array.from({ length: n }, () => indices.splice(random(0, indices.length - 1), 1)[0]!);
  const result = picked.map((i) => list[i]!);
  // Removal runs from the highest index down, so the lower ones still fit. The result is read
  // before this, because sort reorders picked and splice moves the elements.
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
  calcWheelTarget,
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
    // Repeated draws vanish in the set, so the tries are limited: three numbers from 1 to 10 get
    // at most 30 draws, and fewer than three may come back.
    for (let i = Math.min(10 * wanted, 10000); i > 0 && found.size < n; i--) found.add(random(min, max));
    return [...found].sort((a, b) => a - b);
  },
};
