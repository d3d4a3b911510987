import { expect, test, vi } from 'vitest';
import { Emitter } from '../events';
import { watchBack } from './back';

/** A browser's tab: ours comes after some other pages, and whoever goes beyond the first entry stays where he is. */
const openTab = (others: number) => {
  const entries: unknown[] = [...Array(others).fill('another page'), null];
  const listeners = new Map<string, () => void>();
  let at = others;
  const events = new Emitter();
  const history = {
    get state() {
      return entries[at];
    },
    pushState: (state: unknown) => void entries.splice(++at, Infinity, state),
    replaceState: (state: unknown) => void (entries[at] = state),
    go(by: number) {
      if (!(at + by in entries)) return;
      at += by;
      if (at >= others) listeners.get('popstate')!();
    },
  };
  vi.stubGlobal('history', history);
  vi.stubGlobal('addEventListener', (name: string, listener: () => void) => listeners.set(name, listener));
  const leave = watchBack(events);
  return {
    events,
    leave,
    touch: () => listeners.get('pointerup')!(),
    go: history.go,
    comeForward: () => {
      at = others;
      events.emit('show');
    },
    place: () => at - others,
  };
};

test.each([
  ['leaves for the page before', 1, -1],
  ['stands where the next gesture leaves the browser, when no page lies before it', 0, 0],
])('whoever wants to leave %s', (_, others, place) => {
  const tab = openTab(others);
  const heard = vi.fn();
  tab.events.on('back', heard);
  tab.touch();
  tab.go(-1);
  tab.go(-1);
  tab.touch();
  tab.leave();
  expect([heard.mock.calls.length, tab.place()]).toEqual([2, place]);
});

test('a gesture that nobody hears leaves the page', () => {
  const tab = openTab(1);
  const owner = {};
  tab.events.on('back', () => {}, owner);
  tab.touch();
  tab.events.offOwner(owner);
  tab.go(-1);
  expect(tab.place()).toBe(-1);
});

test('whoever has left and comes forward again is asked before the next gesture leaves', () => {
  const tab = openTab(1);
  const heard = vi.fn();
  tab.events.on('back', heard);
  tab.touch();
  tab.go(-1);
  tab.leave();
  tab.comeForward();
  tab.go(-1);
  expect([heard.mock.calls.length, tab.place()]).toEqual([2, 3]);
});
