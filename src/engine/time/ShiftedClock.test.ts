/*
 * Runs the movable clock on top of a scripted true one, so time passes only when a test says so.
 * One test follows timers through a jump, the other the shift that clocks built on the same store
 * share. A jump calls nothing by itself: timers it made due wait until the true clock runs.
 */
import { expect, test } from 'vitest';
import { ShiftedClock } from './ShiftedClock';
import { ScriptedClock } from './scripted';

const DAY = 86_400;

const memory = () => {
  const texts = new Map<string, string>();
  return {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => void texts.set(key, text),
    removeItem: (key: string) => void texts.delete(key),
  };
};

test('timers that were due during a jump in time fire once, later ones when they are due', () => {
  const real = new ScriptedClock();
  const clock = new ShiftedClock(real, memory());
  const begin = clock.elapsed();
  const log: string[] = [];
  const note = (name: string) => () => log.push(`${name}@${clock.elapsed() - begin}`);
  clock.setInterval(note('tick'), 600_000);
  clock.setTimeout(note('soon'), 1000);
  clock.setTimeout(note('later'), DAY * 1000 + 50);
  clock.clearTimeout(clock.setTimeout(note('never'), 1000));
  clock.shift(DAY);
  expect(log).toEqual([]);
  real.runFor(60);
  // The jump leaves tick and soon a wait of 0, which the scripted clock raises to 1 ms; later
  // still has 50 ms to go.
  expect(log).toEqual([`tick@${DAY * 1000 + 1}`, `soon@${DAY * 1000 + 1}`, `later@${DAY * 1000 + 50}`]);
  real.runFor(600_000);
  // An overdue interval counts on from its late call: 1 + 600_000.
  expect(log.slice(3)).toEqual([`tick@${DAY * 1000 + 600_001}`]);
  clock.clearAll();
  real.runFor(DAY * 1000);
  expect(log).toHaveLength(4);
});

test('a reloaded page keeps the shift until unshift(), which takes back only the time of day', () => {
  const real = new ScriptedClock();
  const kept = memory();
  const first = new ShiftedClock(real, kept);
  first.shift(DAY);
  first.shift(3600);
  const next = new ShiftedClock(real, kept);
  // Only the time of day is stored, here 25 hours; elapsed() starts without the jumps.
  expect([next.now() - real.now(), next.elapsed()]).toEqual([(DAY + 3600) * 1000, real.elapsed()]);
  const elapsed = first.elapsed();
  first.unshift();
  expect([first.now(), first.elapsed()]).toEqual([real.now(), elapsed]);
  expect(new ShiftedClock(real, kept).now()).toBe(real.now());
});
