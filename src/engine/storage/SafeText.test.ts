/*
 * Lets several pages compete for one text: each `SafeText` stands for a page, and all of them
 * share the storages of one `startEngine`. Mark, count and copy live in the object, so a new
 * `open` acts like a fresh start. `advance(0)` lets a pending copy be written before the next
 * step.
 */
import { expect, test } from 'vitest';
import { advance, startEngine } from '#harness/engine';
import { SafeText } from './SafeText';

const open = async (): Promise<SafeText> => {
  const text = new SafeText('save');
  await text.open();
  return text;
};

test('a text without a counter, as older versions of the game write it, counts as the newest', async () => {
  const { storage } = startEngine({ storage: { save: 'first' } });
  const text = await open();
  expect(text.read()).toEqual(['first']);
  text.write('second');
  await advance(0);
  // `save_count` stays at 1001 and the copy at `1001:second`. With equal counts the stable sort
  // leaves the text from `storage` in front.
  storage.set('save', 'from an older program');
  expect((await open()).read()).toEqual(['from an older program', 'second']);
});

test('a durable storage that does not answer holds nothing up, and its text is not overwritten', async () => {
  const { durable } = startEngine({ storage: { save: 'here' }, durable: { save: '9:there' } });
  durable.state = 'hangs';
  const opened = open();
  await advance(6);
  const text = await opened;
  // It works again before the write, so only the failed first read keeps the copy from being
  // replaced.
  durable.state = 'works';
  expect([text.read(), text.write('new')]).toEqual([['here'], true]);
  await advance(0);
  expect(durable.texts.get('save')).toBe('9:there');
});

test('on a full device the mark of an earlier page is not taken for another open page', async () => {
  const { storage } = startEngine();
  await open();
  storage.refuses = () => true;
  const text = await open();
  expect(text.isOurs()).toBe(true);
  text.write('x');
  await advance(0);
  expect(text.isKept()).toBe(true);
  storage.refuses = () => false;
  await open();
  expect([text.isOurs(), text.write('y')]).toEqual([false, false]);
});

test.each(['works', 'hangs'] as const)(
  'a page that wakes up and writes before it hears of a later one takes nothing from that, also when the durable storage %s',
  async (state) => {
    const { storage, durable } = startEngine();
    const first = await open();
    first.read();
    first.write('begun');
    await advance(0);
    const mark = storage.get('save_owner')!;
    durable.state = state;
    const opened = open();
    await advance(6);
    const second = await opened;
    second.read();
    second.write('played on');
    await advance(0);
    durable.state = 'works';
    // what the first page still sees
    storage.set('save_owner', mark);
    // These get 1002 and 1003, while the second page has written 2002. Where the copy hung they do
    // replace `1001:begun` there, and 2002 survives in `save_spare` alone.
    for (const text of ['old', 'older']) first.write(text);
    await advance(0);
    const third = await open();
    expect(third.read()[0]).toBe('played on');
    third.write('and on');
    await advance(0);
    expect(storage.get('save_spare')).toBe(null);
  },
);

test('a page hears from the copy that a later one has the text, when a full device refused the mark of that', async () => {
  const { storage } = startEngine();
  const first = await open();
  first.read();
  first.write('begun');
  await advance(0);
  storage.refuses = () => true;
  const second = await open();
  second.read();
  second.write('played on');
  await advance(0);
  storage.refuses = () => false;
  first.write('old');
  await advance(0);
  // `first` lost the text when its 1002 met 2002 in the copy; `second` goes by the same mark,
  // which still stands in `storage`.
  expect([first.isOurs(), second.isOurs(), second.write('and on')]).toEqual([false, true, true]);
});
