/** A dictionary of a record: each of its values has the type of the sample. */
class Entries {
  constructor(readonly sample: unknown) {}
}

/** A list of a record: each of its elements has at least what the sample has. */
class List {
  constructor(readonly sample: unknown) {}
}

type Dictionary = Record<string, unknown>;

const isDictionary = (value: unknown): value is Dictionary =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const fits = (value: unknown, example: unknown): boolean => {
  if (value === undefined || value === null) return false;
  if (example === null) return true;
  if (isDictionary(example)) return isDictionary(value);
  return typeof value === typeof example && Array.isArray(value) === Array.isArray(example);
};

const isLike = (value: unknown, sample: unknown): boolean =>
  fits(value, sample) &&
  (!isDictionary(sample) ||
    Object.entries(sample).every(([key, example]) => isLike((value as Dictionary)[key], example)));

/** For `readRecord`: a list of such elements, which may hold more; others are left out. Empty by default. */
export const listLike = <T>(sample: T): T[] => new List(sample) as never;

/** For `readRecord`: any keys, whose values have the type of the sample. Empty by default. */
export const entriesLike = <T>(sample: T): Record<string, T> => new Entries(sample) as never;

/**
 * What a manager has saved: each value of the defaults, taken from the save where that has one of the same type. With
 * a default of null any value counts, with {} and [] all that they hold.
 */
export const readRecord = <T>(saved: unknown, defaults: T): T => {
  if (defaults instanceof List) {
    const elements: unknown[] = Array.isArray(saved) ? saved : [];
    return elements.filter((each) => isLike(each, defaults.sample)) as T;
  }
  const bFits = fits(saved, defaults);
  if (defaults instanceof Entries) {
    const { sample } = defaults;
    const entries = Object.entries(bFits ? (saved as Dictionary) : {});
    return Object.fromEntries(
      entries
        .filter(([, value]) => fits(value, sample))
        .map(([key, value]) => [key, readRecord(value, sample)]),
    ) as T;
  }
  if (!bFits && Array.isArray(defaults)) return [...defaults] as T;
  if (!isDictionary(defaults)) return bFits ? (saved as T) : defaults;
  const from: Dictionary = bFits ? (saved as Dictionary) : {};
  const keys = Object.keys(defaults);
  if (!keys.length) return { ...from } as T;
  return Object.fromEntries(
    keys.map((key) => [key, readRecord(Object.hasOwn(from, key) ? from[key] : undefined, defaults[key])]),
  ) as T;
};
