/*
 * Checks when waits on named values are answered and in what order. The asynchronous variant needs
 * `advance` before its log fills, while the synchronous one has filled it when the registering
 * call returns. Both tests start the framework before they create a monitor.
 */
import { expect, test } from 'vitest';
import { advance, expectErrors, startFramework } from '#harness/framework';
import { AsyncMonitor, SyncMonitor } from './Monitors';

test('AsyncMonitor: promises resolve a moment after their value was registered', async () => {
  startFramework();
  const owner = { ready: false };
  const monitor = new AsyncMonitor(owner);
  const log: unknown[] = [];
  const note = (name: string) => (value: unknown) => void log.push([name, value]);
  void monitor.getAsyncValue('a').then(note('value'));
  void monitor.monitorAsyncValueExists('a').then(note('exists'));
  void monitor.monitorAsyncValue('a', (a: number) => a > 3).then(note('above 3'));
  void monitor.monitorAsyncValue('ready', true).then(note('ready'));
  void monitor.monitorAsyncValue('b', null).then(note('absent equals null'));
  await advance(0.01);
  expect(log.splice(0)).toEqual([['absent equals null', true]]);

  // Unregistering registers null, which is tested against the pending waits but passes none: null
  // is not present, and null > 3 is false.
  monitor.unregisterAsyncValue('a');
  await advance(0.01);
  expect(log).toEqual([]);

  // 0 counts as present, so two waits end, while the one for more than 3 stays in the list until 5
  // arrives.
  monitor.registerAsyncValue('a', 0);
  await Promise.resolve();
  expect(log).toEqual([]);
  await advance(0.01);
  expect(log.splice(0)).toEqual([
    ['value', 0],
    ['exists', true],
  ]);

  // a value set without telling the monitor wakes nobody
  owner.ready = true;
  // The container's field is read only when a wait begins; after that only `registerAsyncValue`
  // runs the tests.
  await advance(0.01);
  expect(log).toEqual([]);
  monitor.registerAsyncValue('ready', true);
  monitor.registerAsyncValue('a', 5);
  await advance(0.01);
  expect(log.map(([name]: any) => name)).toEqual(['ready', 'above 3']);
});

test('SyncMonitor: callbacks run once, within the call, and one that throws stops no other', () => {
  startFramework();
  expectErrors('waiting for list: Error: lazy');
  const monitor = new SyncMonitor();
  const log: string[] = [];
  monitor.monitorAsyncValueExists('list', () => {
    log.push('first');
    throw new Error('lazy');
  });
  monitor.monitorAsyncValue('list', 2, () => log.push('two'));
  monitor.monitorAsyncValueExists('list', () => {
    log.push('second');
    // registered again while the others are still being told
    monitor.registerAsyncValue('list', 2);
  });
  monitor.monitorAsyncValueExists('list', () => log.push('third'));
  // Value 1 ends 'first' and 'second' but not 'two'. 'second' then registers 2 within the same
  // call, which ends 'two' and 'third'. The outer loop still holds 'third' in its copied list, but
  // that listener finds itself removed and stays silent.
  monitor.registerAsyncValue('list', 1);
  expect(log).toEqual(['first', 'second', 'two', 'third']);
  monitor.monitorAsyncValueExists('list', () => log.push('at once'));
  expect([log.at(-1), monitor.getCurrentAsyncValue('list'), monitor.getCurrentAsyncValue('none')]).toEqual([
    'at once',
    2,
    null,
  ]);
});
