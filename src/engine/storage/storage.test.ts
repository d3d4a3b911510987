import { afterEach, expect, test, vi } from 'vitest';
import { browserStorage, MemoryStorage } from './storage';

afterEach(() => void vi.unstubAllGlobals());

test('any text is a key, and a refused write keeps the older text', () => {
  const storage = new MemoryStorage({ old: '1' });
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

test('writing to a full browser storage fails; a forbidden storage is replaced by memory', () => {
  const full = {
    getItem: () => null,
    setItem: () => {
      throw new Error('full');
    },
  };
  vi.stubGlobal('window', { localStorage: full });
  expect([browserStorage().available, browserStorage().set('a', 'b')]).toEqual([true, false]);
  vi.stubGlobal('window', {
    get localStorage() {
      throw new Error('forbidden');
    },
  });
  const storage = browserStorage();
  expect({ available: storage.available, isSet: storage.set('a', 'b'), value: storage.get('a') }).toEqual({
    available: false,
    isSet: true,
    value: 'b',
  });
});
