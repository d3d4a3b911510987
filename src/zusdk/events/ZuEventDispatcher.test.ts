/*
 * Checks the rules of the command bus by the order in which handlers write their names to a shared
 * log. They cover priority, stopping, answers, removal, handlers that run once and changes to the
 * list during a dispatch. Each test subscribes its own handlers on the bus fetched in beforeEach.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { startEngine } from '#harness/engine';
import { expectErrors } from '#harness/errors';
import { ZuConsts } from '../core/ZuConsts';
import type { ZuEvent } from './ZuEvent';
import { ZuEventDispatcher } from './ZuEventDispatcher';

let bus: ZuEventDispatcher;
let log: string[];
/**
 * Looks up the log variable when it is called, so handlers subscribed earlier write to the new
 * array after a test has replaced it.
 */
const say = (name: string) => (_event: ZuEvent) => void log.push(name);

beforeEach(() => {
  startEngine();
  bus = ZuEventDispatcher.getInstance();
  log = [];
});

test('higher priorities come first, equal ones in order of subscription, until one stops the event', () => {
  // "b" and "d" share priority 2 and keep their order, then come "a" with 1 and "c" with -1.
  for (const [name, priority] of Object.entries({ a: 1, b: 2, c: -1, d: 2 }))
    bus.addListener('/c/x', priority, say(name));
  expect(bus.dispatch('/c/x')).toBe(true);
  expect(log.join('')).toBe('bdac');

  log = [];
  // Subscribed after "b" and "d" at the same priority, so it runs behind them and cuts off "a" and
  // "c".
  bus.addListener('/c/x', 2, (event) => event.stopImmediatePropagation());
  expect(bus.dispatch('/c/x')).toBe(true);
  expect(log.join('')).toBe('bd');
  expect([bus.dispatch('/c/nobody'), bus.dispatchWithReturn('/c/nobody')]).toEqual([false, null]);
});

test('a handler that has stopped an event may let it go on again', () => {
  // The bus looks at the flag only after the handler has returned, so just its final state counts.
  bus.addListener('/c/x', 2, (event) => {
    event.stopImmediatePropagation();
    event.bPropagationStoped = false;
  });
  bus.addListener('/c/x', 1, say('a'));
  bus.dispatch('/c/x');
  expect(log).toEqual(['a']);
});

test('dispatchWithReturn gives the first answer that is not null, or the collected parts of all', () => {
  // A null answer is neither stored nor stops the event. "first" does both, so the handler with
  // "second" is not asked.
  bus.addListener('/sdk/ask', 3, (event) => event.setReturnValue(null));
  bus.addListener('/sdk/ask', 2, (event) => event.setReturnValue('first'));
  bus.addListener('/sdk/ask', 1, (event) => event.setReturnValue('second'));
  expect(bus.dispatchWithReturn('/sdk/ask')).toBe('first');

  // Collecting stores the list without stopping the event, so [1, 2] grows to [1, 2, 3] at the
  // next listener.
  bus.addListener('/sdk/list', 2, (event) => event.collect([1, 2]));
  bus.addListener('/sdk/list', 1, (event) => event.collect([3]));
  expect(bus.dispatchWithReturn('/sdk/list')).toEqual([1, 2, 3]);
});

test('a handler listens only once to each type; PRIORITY_DISABLE removes it', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const a = say('a');
  // The second call is refused although its priority differs; the subscription with priority 1
  // stays.
  expect([1, 2].map((priority) => bus.addListener('/c/x', priority, a))).toEqual([true, false]);
  expect(warn).toHaveBeenCalledOnce();
  expect(bus.addListener('/c/y', 1, a)).toBe(true);
  // Removal compares the function itself. This new one matches nothing, so the next dispatch still
  // reaches the first handler.
  expect(bus.addListener('/c/x', ZuConsts.PRIORITY_DISABLE, say('never there'))).toBe(false);
  expect(bus.dispatch('/c/x')).toBe(true);
  // A successful removal returns false, too. It affects this type only, so "/c/y" still answers.
  expect(bus.addListener('/c/x', ZuConsts.PRIORITY_DISABLE, a)).toBe(false);
  expect([bus.dispatch('/c/x'), bus.dispatch('/c/y')]).toEqual([false, true]);
});

test('a once-handler is used up by the first event that reaches it, also when it throws', () => {
  expectErrors('triggerCallback has exception!');
  let bStop = true;
  // Stops the first event above the once-handler, which therefore stays subscribed until the flag
  // is turned off.
  bus.addListener('/c/x', 5, (event) => bStop && event.stopImmediatePropagation());
  bus.once('/c/x', 1, () => {
    log.push('once');
    throw new Error('broken');
  });
  bus.dispatch('/c/x');
  bStop = false;
  for (let i = 0; i < 3; i++) bus.dispatch('/c/x');
  expect(log).toEqual(['once']);
  bus.once('/c/only', 1, () => {
    throw new Error('broken');
  });
  // The only handler threw, so nobody counts as having taken the event.
  expect(bus.dispatch('/c/only')).toBe(false);
});

test('an event that a once-handler sends again goes to the next handler, never to the same one', () => {
  // The handler is marked as used before it runs. The inner dispatch therefore skips it and
  // reaches the one below, until none is left.
  const fallBack = (name: string) => () => {
    log.push(name);
    bus.dispatch('/sdk/show');
  };
  for (const [name, priority] of Object.entries({ first: 3, second: 2, third: 1 }))
    bus.once('/sdk/show', priority, fallBack(name));
  bus.dispatch('/sdk/show');
  expect(log).toEqual(['first', 'second', 'third']);
  expect(bus.dispatch('/sdk/show')).toBe(false);
});

test('when a handler changes the list of handlers, the event goes on at the next position', () => {
  const b = say('b');
  // While "a" runs at index 0, "b" leaves and "c" moves up to index 1. "late" is added at index 2,
  // so the same event still reaches both.
  bus.addListener('/c/x', 3, () => {
    log.push('a');
    bus.removeListenerByCallback('/c/x', b);
    bus.addListener('/c/x', 0, say('late'));
  });
  bus.addListener('/c/x', 2, b);
  bus.addListener('/c/x', 1, say('c'));
  bus.dispatch('/c/x');
  expect(log).toEqual(['a', 'c', 'late']);

  // the inner event removes the once-handler, and all others move up by one: 'd' is passed over
  log = [];
  bus.once('/c/y', 3, () => bus.dispatch('/c/y'));
  for (const name of ['d', 'e']) bus.addListener('/c/y', 1, say(name));
  bus.dispatch('/c/y');
  // The inner event logs "d" and "e". The outer one then goes on at index 1, where "e" now stands.
  expect(log).toEqual(['d', 'e', 'e']);
});
