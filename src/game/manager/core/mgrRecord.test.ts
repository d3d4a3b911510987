import { expect, test } from 'vitest';
import { advance, startGame } from '../../../../test/harness/game';
import { mgrRecord } from './mgrRecord';
import { mgrRecordTex } from './mgrRecordTex';

const KEY = 'record_proj47';
const stored = (texts: Map<string, string>) => JSON.parse(texts.get(KEY)!);

test('what is set together is written together, and read again by the next run', async () => {
  const { storage } = await startGame();
  await advance(0.2);
  let writes = 0;
  storage.refuses = (key) => {
    writes += Number(key === KEY);
    return false;
  };
  mgrRecord.setData('test_a', { gold: 1 });
  mgrRecord.setData('test_b', { gold: 2 });
  await advance(0.1);
  expect(writes).toBe(1);
  expect(stored(storage.texts)).toMatchObject({ __version__: 1, test_a: { gold: 1 }, test_b: { gold: 2 } });

  await startGame({ storage: Object.fromEntries(storage.texts) });
  expect(mgrRecord.getData('test_b')).toEqual({ gold: 2 });
});

test('a hidden page writes at once, and a refused write is made up', async () => {
  const { storage, host } = await startGame();
  mgrRecord.setData('test_a', 1);
  host.hide();
  expect(stored(storage.texts).test_a).toBe(1);
  mgrRecord.setData('test_b', 'set on leaving');
  expect(stored(storage.texts).test_b).toBe('set on leaving');
  host.show();

  storage.refuses = () => true;
  mgrRecord.setData('test_a', 2);
  await advance(0.3);
  expect(stored(storage.texts).test_a).toBe(1);
  storage.refuses = () => false;
  await advance(0.1);
  expect(stored(storage.texts).test_a).toBe(2);
});

test('with the write ban changes last as long as the game', async () => {
  const { storage } = await startGame();
  await advance(0.2);
  mgrRecord._setDebugBanWrite(true);
  mgrRecord.setData('test_a', 1);
  await advance(0.3);
  expect([mgrRecord.getData('test_a'), stored(storage.texts).test_a]).toEqual([1, undefined]);
});

test.each([
  ['no JSON', '{"__version__":1,'],
  ['another version', '{"__version__":2,"test_a":1}'],
  ['no object', '5'],
])('a save that is %s is kept aside, and a new one begins', async (_name, text) => {
  const { storage } = await startGame({ storage: { [KEY]: text } });
  expect(storage.texts.get('record_proj47_unreadable')).toBe(text);
  expect(mgrRecord.getData('test_a')).toBeUndefined();
  mgrRecord.setData('test_a', 3);
  await advance(0.1);
  expect(stored(storage.texts)).toMatchObject({ __version__: 1, test_a: 3 });
});

test('a game killed at any moment has lost 0.1 s at most, and never the record', async () => {
  const { storage, clock } = await startGame();
  const start = clock.now();
  let seed = 7;
  const random = () => {
    seed = (seed * 16807) % 2147483647;
    return seed / 2147483647;
  };
  for (let n = 0; n < 1000; n++) {
    mgrRecord.setData('test_time', clock.now());
    await advance(random() * 0.05);
    const saved = stored(storage.texts);
    expect(saved.__version__).toBe(1);
    expect(clock.now() - (saved.test_time ?? start)).toBeLessThanOrEqual(150);
  }
});

test('pictures have a key of their own and are there at once; a full device does no harm', async () => {
  const { storage } = await startGame();
  mgrRecordTex.setData('cosmetic', { texData: 'x' });
  expect(storage.texts.get('record_proj47_tex_cosmetic')).toBe('{"texData":"x"}');
  storage.refuses = () => true;
  mgrRecordTex.setData('cosmetic', { texData: 'y' });
  expect(mgrRecordTex.getData('cosmetic')).toEqual({ texData: 'y' });
  storage.refuses = () => false;
  storage.texts.set('record_proj47_tex_broken', '{');
  expect(mgrRecordTex.getData('broken')).toBeUndefined();
});
