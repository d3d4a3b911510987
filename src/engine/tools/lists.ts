import { random } from './numbers';

/** A field; "-" before it orders descending. */
export type SortKey<T> = (keyof T & string) | `-${keyof T & string}`;

const rank = (value: unknown): any => (typeof value === 'boolean' ? Number(value) : (value ?? 0));

/** By one field or several. Equal rows keep their order. */
export function sortArrayByField<T>(list: readonly T[], keys: SortKey<T> | readonly SortKey<T>[]): T[] {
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
}

/** In place. */
export function bubbleSort<T>(list: T[], compare: (a: T, b: T) => number): T[] {
  for (let end = list.length - 1; end > 0; end--) {
    for (let i = 0; i < end; i++) {
      if (compare(list[i]!, list[i + 1]!) > 0) [list[i], list[i + 1]] = [list[i + 1]!, list[i]!];
    }
  }
  return list;
}

/** Picks an entry by its weight; null when a weight is no number. */
export function calcWheelTarget<T>(list: readonly T[], weightField: keyof T): T | null {
  const weights = list.map((entry) => Number.parseInt(String(entry[weightField]), 10));
  if (weights.some(Number.isNaN)) {
    console.warn(`Tools.calcWheelTarget weight field not found! key=[${String(weightField)}]`);
    return null;
  }
  let draw = random(weights.reduce((sum, weight) => sum + weight, 0));
  for (const [i, weight] of weights.entries()) {
    if (draw <= weight) return list[i]!;
    draw -= weight;
  }
  return null;
}

/** A deep copy. */
export const clone = <T>(value: T): T => {
  if (Array.isArray(value)) return value.map(clone) as T;
  if (value && typeof value === 'object') {
    const copy = Object.create(Object.getPrototypeOf(value));
    for (const key of Object.keys(value)) copy[key] = clone((value as Record<string, unknown>)[key]);
    return copy;
  }
  return value;
};

type Table = Record<string, any> | readonly any[] | null | undefined;

/** Whole-number keys ascending, then the others as they were added; a callback that returns true ends the walk. */
export function forEachMap<T = any>(table: Table, fn: (key: string, value: T) => unknown): void {
  if (!table) return;
  for (const key of Object.keys(table)) if (fn(key, (table as Record<string, T>)[key]!) === true) return;
}

export function getTableCount(table: Table): number {
  return Array.isArray(table) ? table.length : Object.keys(table ?? {}).length;
}
