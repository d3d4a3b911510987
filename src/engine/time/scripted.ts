import { guard } from '../report';
import type { Clock } from './clock';

interface Timer {
  id: number;
  fn: () => void;
  due: number;
  /** Absent: it fires once. */
  every?: number;
}

/**
 * The clock of tests. Time passes only when it is told to; timers fire in the order they fall due, and one that was
 * missed while nothing ran fires once.
 *
 *     const clock = new ScriptedClock(new Date(2024, 0, 1, 12));
 *     setClock(clock);
 *     clock.runFor(500);
 *     await clock.settle();
 */
export class ScriptedClock implements Clock {
  #passed = 0;
  #start: number;
  #shifted = 0;
  #timers = new Map<number, Timer>();
  #ids = 0;

  constructor(start: Date | number = new Date(2024, 0, 1, 12)) {
    this.#start = +start;
  }

  now(): number {
    // the tolerance: 60 frames of 1/60 s make a second
    return Math.floor(this.#start + this.#passed + 1e-6);
  }

  elapsed(): number {
    return this.#passed;
  }

  /** Changes the wall clock, as a player may; timers are not affected. */
  setWall(time: Date | number): void {
    this.#start = +time - this.#passed;
  }

  /** Time passes while nothing runs, as on a sleeping phone. */
  sleep(ms: number): void {
    this.#passed += ms;
  }

  shift(seconds: number): void {
    this.sleep(seconds * 1000);
    this.#shifted += seconds * 1000;
  }

  unshift(): void {
    this.#start -= this.#shifted;
    this.#shifted = 0;
  }

  runFor(ms: number): void {
    const end = this.#passed + ms;
    for (let next = this.#next(end); next; next = this.#next(end)) {
      this.#passed = Math.max(this.#passed, next.due);
      if (next.every === undefined) this.#timers.delete(next.id);
      else next.due = this.#passed + next.every;
      guard('timer', next.fn);
    }
    this.#passed = Math.max(this.#passed, end);
  }

  /** Runs until `now()` has reached the wall time. */
  runTo(time: Date | number): void {
    this.runFor(Math.max(0, +time - this.#start - this.#passed));
  }

  /** Lets pending promises run. */
  settle(): Promise<void> {
    return new Promise((done) => {
      setImmediate(done);
    });
  }

  setInterval(fn: () => void, ms: number): number {
    return this.#add(fn, ms, true);
  }

  setTimeout(fn: () => void, ms: number): number {
    return this.#add(fn, ms, false);
  }

  clearInterval(id: number): void {
    this.#timers.delete(id);
  }

  clearTimeout(id: number): void {
    this.#timers.delete(id);
  }

  clearAll(): void {
    this.#timers.clear();
  }

  #add(fn: () => void, ms: number, again: boolean): number {
    // as in browsers, no timer is shorter than a millisecond
    const wait = Math.max(ms || 1, 1);
    const id = ++this.#ids;
    this.#timers.set(id, { id, fn, due: this.#passed + wait, every: again ? wait : undefined });
    return id;
  }

  /** Timers that fall due together fire in the order they were set. */
  #next(end: number): Timer | undefined {
    let first: Timer | undefined;
    for (const timer of this.#timers.values()) {
      if (timer.due <= end + 1e-6 && (!first || timer.due < first.due - 1e-6)) first = timer;
    }
    return first;
  }
}

/** The same seed always gives the same draws. */
export const seededChance = (seed = 1): (() => number) => {
  let state = seed | 0;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
};

/** The given draws one after the other, then those of `after`. */
export const scriptedChance = (draws: number[], after = seededChance()): (() => number) => {
  const left = [...draws];
  return () => left.shift() ?? after();
};
