/** Stands among the defaults for a dictionary whose values all have the type of the sample. */
class Entries {
  constructor(readonly sample: unknown) {}
}

/** Stands among the defaults for a list whose elements all have at least what the sample has. */
class List {
  constructor(readonly sample: unknown) {}
}

type Dictionary = Record<string, unknown>;

const isDictionary = (value: unknown): value is Dictionary =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Whether the value has the type of the example; null stands for any. */
const fits = (value: unknown, example: unknown): boolean => {
  if (value === undefined || value === null) return false;
  if (example === null) return true;
  if (isDictionary(example)) return isDictionary(value);
  return typeof value === typeof example && Array.isArray(value) === Array.isArray(example);
};

/** Whether the value fits the sample, and so does every field that the sample names. */
const isLike = (value: unknown, sample: unknown): boolean =>
  fits(value, sample) &&
  (!isDictionary(sample) ||
    Object.entries(sample).every(([key, example]) => isLike((value as Dictionary)[key], example)));

/** For `readRecord`: a list, empty by default. Elements that lack a field of the sample are left out. */
export const listLike = <T>(sample: T): T[] => new List(sample) as never;

/** For `readRecord`: a record with any keys, empty by default. Values of another type than the sample are left out. */
export const entriesLike = <T>(sample: T): Record<string, T> => new Entries(sample) as never;

const readList = (saved: unknown, sample: unknown): unknown[] =>
  Array.isArray(saved) ? saved.filter((element) => isLike(element, sample)) : [];

const readEntries = (saved: unknown, sample: unknown): Dictionary =>
  Object.fromEntries(
    Object.entries(isDictionary(saved) ? saved : {})
      .filter(([, value]) => fits(value, sample))
      .map(([key, value]) => [key, readRecord(value, sample)]),
  );

const readFields = (saved: unknown, defaults: Dictionary): Dictionary => {
  const from = isDictionary(saved) ? saved : {};
  const keys = Object.keys(defaults);
  if (!keys.length) return { ...from };
  return Object.fromEntries(
    keys.map((key) => [key, readRecord(Object.hasOwn(from, key) ? from[key] : undefined, defaults[key])]),
  );
};

/**
 * What a manager has saved: each value of the defaults, taken from the save where that has one of the same type. With
 * a default of null any value counts, with {} and [] all that they hold.
 */
export const readRecord = <T>(saved: unknown, defaults: T): T => {
  if (defaults instanceof List) return readList(saved, defaults.sample) as T;
  if (defaults instanceof Entries) return readEntries(saved, defaults.sample) as T;
  if (isDictionary(defaults)) return readFields(saved, defaults) as T;
  if (fits(saved, defaults)) return saved as T;
  return (Array.isArray(defaults) ? [...defaults] : defaults) as T;
};
