/*
 * Checks the test clock and the scripted draws that other tests can build on. Timers fire only
 * inside runFor() or runTo(), while sleep() and setWall() just move the time. Times are logged
 * relative to START, so the numbers read as milliseconds passed.
 */
import { expect, test } from 'vitest';
import { ScriptedClock, scriptedChance, seededChance } from './scripted';

const START = new Date(2024, 5, 1, 8).getTime();

test('timers fire in the order they fall due, at their own time', () => {
  const clock = new ScriptedClock(START);
  const log: string[] = [];
  const note = (name: string) => () => log.push(`${name}@${clock.now() - START}`);
  clock.setTimeout(note('late'), 30);
  clock.setInterval(note('tick'), 10);
  clock.setTimeout(note('soon'), 0);
  clock.runFor(30);
  // A wait of 0 becomes 1 ms. At 30 both are due, and late comes first because it was set first.
  expect(log).toEqual(['soon@1', 'tick@10', 'tick@20', 'late@30', 'tick@30']);
});

test('a timer may be stopped and restarted in its own callback', () => {
  const clock = new ScriptedClock(START);
  const fired: number[] = [];
  let id = 0;
  const restart = () => {
    fired.push(clock.now() - START);
    clock.clearInterval(id);
    if (fired.length < 3) id = clock.setInterval(restart, 20);
  };
  id = clock.setInterval(restart, 5);
  clock.runFor(100);
  expect(fired).toEqual([5, 25, 45]);
});

test('an interval that came due many times while the phone slept fires once', () => {
  const clock = new ScriptedClock(START);
  let ticks = 0;
  clock.setInterval(() => ticks++, 100);
  clock.sleep(10_000);
  clock.runFor(1);
  // The call comes at 10_000 and the next is due at 10_100, not at the missed 200.
  expect(ticks).toBe(1);
  clock.runFor(99);
  expect(ticks).toBe(2);
});

test('60 frames make a second, and a changed wall clock moves no timer', () => {
  const clock = new ScriptedClock(START);
  let ticks = 0;
  clock.setInterval(() => ticks++, 1000 / 60);
  // Sixty fractional steps may add up to slightly less than 1000; the clock's small tolerance
  // keeps the last tick and the full second.
  for (let i = 0; i < 60; i++) clock.runFor(1000 / 60);
  expect([clock.now() - START, ticks]).toEqual([1000, 60]);
  clock.setWall(START + 86_400_000);
  clock.runFor(1);
  expect([clock.now() - START, ticks]).toEqual([86_400_001, 60]);
  clock.runTo(START + 86_401_000);
  expect([clock.now() - START, ticks]).toEqual([86_401_000, 120]);
});

test('random numbers can be scripted, and a seed repeats them', () => {
  const a = scriptedChance([0.5, 0], seededChance(7));
  const b = seededChance(7);
  // The scripted 0 counts as a draw, and the seeded source is untouched until both are used up, so
  // it matches b from its first number.
  expect([a(), a(), a(), a()]).toEqual([0.5, 0, b(), b()]);
  const many = Array.from({ length: 10_000 }, b);
  expect(many.every((n) => n >= 0 && n < 1)).toBe(true);
  expect(many.reduce((sum, n) => sum + n) / many.length).toBeCloseTo(0.5, 1);
});
