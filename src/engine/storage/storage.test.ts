/*
 * Checks both kinds of text storage without a browser: `browserStorage` looks up `window` when it
 * is called, so the stub set just before decides what it finds.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { browserStorage, MemoryStorage } from './storage';

afterEach(() => void vi.unstubAllGlobals());

test('any text is a key, and a refused write keeps the older text', () => {
  const storage = new MemoryStorage({ old: '1' });
  // With a plain object instead of a `Map`, `__proto__` would give an inherited value before
  // anything was set.
  for (const key of ['', '__proto__', 'cfg/cpart/layout.json', '星']) {
    expect(storage.get(key)).toBe(null);
    expect(storage.set(key, `<${key}>`)).toBe(true);
    expect(storage.get(key)).toBe(`<${key}>`);
  }
  storage.refuses = (_key, text) => text.length > 3;
  expect(storage.set('old', 'too long')).toBe(false);
  expect(storage.get('old')).toBe('1');
  storage.remove('old');
  expect(storage.get('old')).toBe(null);
});

test('a full browser storage, or one taken away later, refuses; a forbidden one is replaced by memory', () => {
  const refuse = () => {
    throw new Error('refused');
  };
  // `getItem` has to answer at first, because `browserStorage` probes it once and falls back to
  // memory if that throws.
  const texts = { getItem: (): string | null => null, setItem: refuse, removeItem: refuse };
  vi.stubGlobal('window', { localStorage: texts });
  const taken = browserStorage();
  expect([taken.available, taken.set('a', 'b')]).toEqual([true, false]);
  // she blocks the site's data while she plays
  texts.getItem = refuse;
  expect([taken.get('a'), taken.remove('a'), taken.set('a', 'b')]).toEqual([null, undefined, false]);
  vi.stubGlobal('window', {
    get localStorage() {
      throw new Error('forbidden');
    },
  });
  const storage = browserStorage();
  // Memory takes the write, but nothing of it outlives the run, hence `available` is false.
  expect({ available: storage.available, isSet: storage.set('a', 'b'), value: storage.get('a') }).toEqual({
    available: false,
    isSet: true,
    value: 'b',
  });
});
