/*
 * Checks the back gesture against a fake tab history: an array of entry states and an index for
 * the current place. `openTab` puts its fakes in place before it calls `watchBack`, which reads
 * the history and the hash at once. In `place`, 0 is the game's own entry, negative lies before it
 * and positive counts the entries on top.
 */
import { expect, test, vi } from 'vitest';
import { Emitter } from '../events';
import { watchBack } from './back';

/** The history of a browser tab, with the game behind `others` other pages. Going back beyond the first one does nothing. */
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
  let changed = -1;
  vi.stubGlobal('location', {
    get hash() {
      return at === changed ? '#elsewhere' : '';
    },
  });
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
    changeHash: () => {
      history.pushState(null);
      changed = at;
      listeners.get('popstate')!();
    },
    place: () => at - others,
  };
};

test.each([
  ['goes back to the page before', 1, -1],
  ['goes to the first entry when there is no page before, so that the next gesture leaves the browser', 0, 0],
])('leaving the game %s', (_, others, place) => {
  const tab = openTab(others);
  const heard = vi.fn();
  tab.events.on('back', heard);
  tab.touch();
  tab.go(-1);
  tab.go(-1);
  tab.touch();
  // The second touch has filled the entries up to 5 again. Leaving goes back 5 to the page's own
  // entry, marks it -5 and tries one step more, which needs a page before.
  tab.leave();
  expect([heard.mock.calls.length, tab.place()]).toEqual([2, place]);
});

test('a back gesture that nobody listens to leaves the page', () => {
  const tab = openTab(1);
  const owner = {};
  tab.events.on('back', () => {}, owner);
  tab.touch();
  tab.events.offOwner(owner);
  tab.go(-1);
  expect(tab.place()).toBe(-1);
});

test('a hash that somebody changes during play is no back gesture, and the next gesture is heard', () => {
  const tab = openTab(1);
  const heard = vi.fn();
  tab.events.on('back', heard);
  tab.touch();
  // The new entry has a null state and another hash, so it gets number 5 like the one below it.
  // The gesture from 5 to 5 still sends 'back'.
  tab.changeHash();
  expect(heard).not.toHaveBeenCalled();
  tab.go(-1);
  expect(heard).toHaveBeenCalledOnce();
  tab.leave();
  expect(tab.place()).toBe(-1);
});

test('after leaving and coming forward again, the next back gesture is heard before it leaves', () => {
  const tab = openTab(1);
  const heard = vi.fn();
  tab.events.on('back', heard);
  tab.touch();
  tab.go(-1);
  tab.leave();
  // Leaving at depth 4 marked the page's own entry -4. On 'show' that takes the player 4 entries
  // up without a 'back', and the next gesture goes down to 3.
  tab.comeForward();
  tab.go(-1);
  expect([heard.mock.calls.length, tab.place()]).toEqual([2, 3]);
});
