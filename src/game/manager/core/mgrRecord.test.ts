/*
 * Runs a whole game against storage held in memory and checks what reaches the two places of the
 * save, `storage` and `durable`. A test seeds them through `startGame`, makes changes through the
 * managers, lets time pass with `advance` and compares the stored texts. A restart is another
 * `startGame` that is given the texts of the device before it. Time passes only through `advance`,
 * so the flush timer can be counted in ticks of 0.1 s.
 */
import { expect, test, vi } from 'vitest';
import { SafeText } from '#engine/storage/SafeText';
import { advance, isShown, press, startGame, textOf } from '#harness/game';
import { mgrPlayer } from './mgrPlayer';
import { mgrRecord } from './mgrRecord';
import { mgrRecordTex } from './mgrRecordTex';
import { mgrTip } from './mgrTip';

const KEY = 'record_proj47';
const stored = (texts: Map<string, string>) => JSON.parse(texts.get(KEY)!);

test('changes are written together, and the next start reads them', async () => {
  const { storage } = await startGame();
  // An empty device makes `mgrRecord` begin a new record, which itself asks for a flush. That
  // write has to be over before the counting starts.
  await advance(0.2);
  let writes = 0;
  // The hook serves as a counter here: it returns false, so each write goes through.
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

test('a hidden page writes at once, and a refused write is repeated', async () => {
  const { storage, host } = await startGame();
  mgrRecord.setData('test_a', 1);
  host.hide();
  expect(stored(storage.texts).test_a).toBe(1);
  // No time passes between the change and the check, so the timer can't have written it; `setData`
  // has to flush by itself while the page is hidden.
  mgrRecord.setData('test_b', 'set on leaving');
  expect(stored(storage.texts).test_b).toBe('set on leaving');
  host.show();

  storage.refuses = () => true;
  mgrRecord.setData('test_a', 2);
  await advance(0.3);
  expect(stored(storage.texts).test_a).toBe(1);
  storage.refuses = () => false;
  // The refused flush sets ten flushes to be skipped. Two or so pass in the 0.3 s above, so the
  // next try falls within this second.
  await advance(1);
  expect(stored(storage.texts).test_a).toBe(2);
});

test('a full device is not asked with each flush', async () => {
  const { durable, storage } = await startGame();
  let writes = 0;
  const { set } = durable;
  // `apply` keeps `durable` as `this`, so the real `set` works as before.
  durable.set = (...args) => {
    writes++;
    return set.apply(durable, args);
  };
  storage.refuses = () => true;
  await advance(10);
  // Ten seconds hold about 100 ticks. With ten skipped after each refusal, about nine tries
  // remain; the limit leaves room for changes, which set the skip count back to zero.
  expect(writes).toBeLessThan(30);
});

test('with the write ban changes stay in memory only', async () => {
  const { storage } = await startGame();
  await advance(0.2);
  mgrRecord._setDebugBanWrite(true);
  mgrRecord.setData('test_a', 1);
  await advance(0.3);
  // `setData` fills the record before the ban is looked at, so reading works while the stored text
  // lacks the key. The next start lifts the ban in `onLoad`.
  expect([mgrRecord.getData('test_a'), stored(storage.texts).test_a]).toEqual([1, undefined]);
});

// Each text fails at another point of the reading: `JSON.parse` throws, the object has no
// `__version__`, or the parsed value is a number and counts as null.
test.each([
  ['no JSON', '{"__version__":1,'],
  ['without a version', '{"test_a":1}'],
  ['no object', '5'],
])('a save that is %s is kept aside, and a new one begins', async (_name, text) => {
  const { storage } = await startGame({ storage: { [KEY]: text } });
  expect(storage.texts.get('record_proj47_unreadable')).toBe(text);
  expect([mgrRecord.getData('test_a'), textOf('CC_labelTitle')]).toEqual([undefined, '存档读不出来']);
  // A notice with a single button shows it as `CC_button2`; with two, `CC_button1` is the first.
  await press('CC_button2');
  expect(isShown('vPromptDialog')).toBe(false);
  mgrRecord.setData('test_a', 3);
  await advance(0.1);
  expect(stored(storage.texts)).toMatchObject({ __version__: 1, test_a: 3 });
});

test('a game killed at any moment has lost 0.1 s at most, and never the record', async () => {
  const { storage, clock } = await startGame();
  const start = clock.now();
  // A fixed seed gives the same steps in each run, so a failure can be repeated. The first value
  // is 7 * 16807 / 2147483647, about 0.00005.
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
    // A flush may store a time that is up to 50 ms old, the longest step, and that ages by another
    // 100 ms until the next flush. Before the first stored time, the start counts.
    expect(clock.now() - (saved.test_time ?? start)).toBeLessThanOrEqual(150);
  }
});

test('pictures have storage keys of their own; on a full device they stay in memory', async () => {
  const { storage } = await startGame();
  mgrRecordTex.setData('cosmetic', { texData: 'x' });
  // Pictures don't wait for the flush timer, so the text is there without any `advance`.
  expect(storage.texts.get('record_proj47_tex_cosmetic')).toBe('{"texData":"x"}');
  storage.refuses = () => true;
  mgrRecordTex.setData('cosmetic', { texData: 'y' });
  expect(mgrRecordTex.getData('cosmetic')).toEqual({ texData: 'y' });
  storage.refuses = () => false;
  storage.texts.set('record_proj47_tex_broken', '{');
  // Text that can't be parsed is treated like a missing picture.
  expect(mgrRecordTex.getData('broken')).toBeUndefined();
});

const GOLD = 2;
/**
 * Copies the texts as they are now, in the form that `startGame` takes; later writes don't change
 * the copy.
 */
const texts = (of: Map<string, string>) => Object.fromEntries(of);

test('of the two copies that a killed browser leaves the newer one counts; a reset clears both', async () => {
  const first = await startGame();
  await advance(0.2);
  // what has reached the disk so far
  const onDisk = texts(first.storage.texts);
  // More than a new player owns, so that an amount below 7000 proves the reset at the end.
  mgrPlayer.addItemAmount(GOLD, 7000);
  await advance(0.2);
  const rich = mgrPlayer.getItemAmount(GOLD);

  const second = await startGame({ storage: onDisk, durable: texts(first.durable.texts) });
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(rich);
  // Now the roles are swapped: only `storage` gets the next change, and `durable` keeps the older
  // copy.
  second.durable.state = 'refuses';
  mgrPlayer.addItemAmount(GOLD, 1);
  await advance(0.2);

  const kept = () => ({ storage: texts(second.storage.texts), durable: texts(second.durable.texts) });
  const third = await startGame(kept());
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(rich + 1);
  mgrRecord.resetRecord();
  await advance(0.2);
  // Starts from each place alone, as an old copy left in either would bring the gold back.
  for (const left of [{ storage: texts(third.storage.texts) }, { durable: texts(third.durable.texts) }]) {
    await startGame(left);
    expect(mgrPlayer.getItemAmount(GOLD)).toBeLessThan(7000);
  }
});

test('the page opened last owns the save; the earlier one tells the player and stops writing', async () => {
  const { storage, durable, host } = await startGame();
  // Plays the part of a second page: opening the same key takes the save over, just as
  // `mgrRecord.open` does.
  const next = new SafeText(KEY);
  await next.open();
  const before = [texts(storage.texts), texts(durable.texts)];
  mgrPlayer.addItemAmount(GOLD, 100);
  mgrRecordTex.setData('cosmetic', { texData: 'x' });
  // Hiding, showing and the timer each try to flush, and all of them have to stop at `canWrite`.
  host.hide();
  host.show();
  await advance(2);
  expect([texts(storage.texts), texts(durable.texts)]).toEqual(before);
  expect([isShown('vPromptDialog'), textOf('CC_labelTitle')]).toEqual([true, '游戏在别处打开了']);
  await press('CC_button2');
  expect([host.reloads, isShown('vPromptDialog')]).toEqual([1, true]);

  // the next page to start owns the save, even if the last owner was killed
  await startGame({ storage: texts(storage.texts), durable: texts(durable.texts) });
  expect(isShown('vPromptDialog')).toBe(false);
});

test('a save of a later version is never overwritten, and the player is told', async () => {
  const later = '{"__version__":2,"test_a":1}';
  const old = '{"__version__":1,"test_a":0}';
  // The later version may be in either place. Although the old copy beside it can be read and is
  // loaded, the save is locked.
  for (const [stored, copy] of [
    [later, old],
    [old, later],
  ]) {
    const { storage, durable, host } = await startGame({
      storage: { [KEY]: stored! },
      durable: { [KEY]: `5:${copy}` },
    });
    expect(textOf('CC_labelTitle')).toBe('存档来自新版本');
    mgrPlayer.addItemAmount(GOLD, 100);
    mgrRecordTex.setData('cosmetic', { texData: 'x' });
    host.hide();
    host.show();
    await press('CC_button1');
    await advance(2);
    // The texts have to be the same to the last character, including the number in front of the
    // durable one.
    expect([storage.get(KEY), durable.texts.get(KEY)]).toEqual([stored, `5:${copy}`]);
    expect([storage.get('record_proj47_tex_cosmetic'), isShown('vPromptDialog')]).toEqual([null, false]);
  }
});

test('an unreadable save is never overwritten, even if there is no room to keep it aside', async () => {
  const first = { [KEY]: '{1', record_proj47_unreadable: '{0' };
  const { storage } = await startGame({ storage: first });
  expect([storage.get('record_proj47_unreadable'), storage.get('record_proj47_unreadable_2')]).toEqual([
    '{0',
    '{1',
  ]);
  const full = await startGame({
    storage: { [KEY]: '{1' },
    prepare: (device) => {
      // Only the keys for keeping aside are refused. The save's own key could be written, so its
      // unchanged text proves the lock.
      device.storage.refuses = (key) => key.includes('unreadable');
    },
  });
  await press('CC_button2');
  await advance(1);
  expect([full.storage.get(KEY), full.durable.texts.size]).toEqual(['{1', 0]);
});

test('a save kept aside is offered again once it can be read', async () => {
  const rescued = '{"__version__":1,"test_a":"old"}';
  const save = { [KEY]: '{"__version__":1,"test_a":"new"}', record_proj47_unreadable: rescued };
  const start = (storage: Record<string, string>) => startGame({ storage });
  const first = await start(save);
  await press('CC_button1');
  // The answer is stored too: the save that was turned down isn't offered at the next start.
  await start(texts(first.storage.texts));
  expect([isShown('vPromptDialog'), mgrRecord.getData('test_a')]).toEqual([false, 'new']);

  const { storage, host } = await start(save);
  await press('CC_button2');
  expect(host.reloads).toBe(1);
  // The rescued text is already in the save's place. The game locks itself before it reloads, so
  // its own record can't overwrite it.
  await start(texts(storage.texts));
  expect([isShown('vPromptDialog'), mgrRecord.getData('test_a')]).toEqual([false, 'old']);
});

test('the player is told once if neither of the two places keeps the save', async () => {
  for (const state of ['refuses', 'hangs'] as const) {
    const { storage, durable } = await startGame();
    storage.refuses = () => true;
    await advance(5);
    // One place that keeps the save is enough: the count of unkept flushes stays at zero.
    expect(isShown('vPromptDialog')).toBe(false);
    durable.state = state;
    // The notice comes at the 30th unkept flush in a row, after about 3 s.
    await advance(5);
    expect([state, textOf('CC_labelTitle')]).toEqual([state, '进度存不下来']);
    await press('CC_button2');
    await advance(5);
    // The count goes on past 30 and is compared for equality, so the notice isn't added again.
    expect(isShown('vPromptDialog')).toBe(false);
  }

  // an open question is left alone until it is answered
  const [no, yes] = [vi.fn(), vi.fn()];
  const asked = await startGame();
  mgrTip.alertPrompt2('提示', '买吗？', '不了', '好的', no, yes);
  asked.storage.refuses = () => true;
  asked.durable.state = 'refuses';
  await advance(5);
  expect(textOf('CC_labelTitle')).toBe('提示');
  await press('CC_button2');
  await advance(1);
  expect({ no: no.mock.calls.length, yes: yes.mock.calls.length, title: textOf('CC_labelTitle') }).toEqual({
    no: 0,
    yes: 1,
    title: '进度存不下来',
  });

  // storage forbidden, as in some private windows
  await startGame({
    // Set before the start, so the game never finds a place that works.
    prepare: (device) => {
      device.storage.available = false;
      device.durable.state = 'refuses';
    },
  });
  await advance(4);
  expect(textOf('CC_labelTitle')).toBe('进度存不下来');
});
