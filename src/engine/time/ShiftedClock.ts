import type { Clock } from './clock';

const KEY = 'clock-shift';

interface Timer {
  fn: () => void;
  due: number;
  /** Absent: it fires once. */
  every?: number;
  /** What waits for it on the true clock. */
  waits: number;
}

/** The developers' clock. It runs with the true one and can be moved ahead; the page's memory keeps that over a reload. */
export class ShiftedClock implements Clock {
  readonly #true: Clock;
  readonly #memory: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  readonly #timers = new Map<number, Timer>();
  #ids = 0;
  /** Milliseconds; the time of day may be put back, `elapsed` never is. */
  #ahead: number;
  #slept = 0;

  constructor(trueClock: Clock, memory: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>) {
    this.#true = trueClock;
    this.#memory = memory;
    this.#ahead = Number(memory.getItem(KEY)) || 0;
  }

  now(): number {
    return this.#true.now() + this.#ahead;
  }

  elapsed(): number {
    return this.#true.elapsed() + this.#slept;
  }

  shift(seconds: number): void {
    this.#ahead += seconds * 1000;
    this.#slept += seconds * 1000;
    this.#memory.setItem(KEY, String(this.#ahead));
    for (const [id, timer] of this.#timers) {
      this.#true.clearTimeout(timer.waits);
      this.#wait(id, timer);
    }
  }

  unshift(): void {
    this.#ahead = 0;
    this.#memory.removeItem(KEY);
  }

  setInterval(fn: () => void, ms: number): number {
    return this.#add(fn, ms, true);
  }

  setTimeout(fn: () => void, ms: number): number {
    return this.#add(fn, ms, false);
  }

  clearInterval(id: number): void {
    this.#clear(id);
  }

  clearTimeout(id: number): void {
    this.#clear(id);
  }

  clearAll(): void {
    for (const id of [...this.#timers.keys()]) this.#clear(id);
  }

  #add(fn: () => void, ms: number, again: boolean): number {
    const span = Math.max(ms || 1, 1);
    const id = ++this.#ids;
    const timer = { fn, due: this.elapsed() + span, every: again ? span : undefined, waits: 0 };
    this.#timers.set(id, timer);
    this.#wait(id, timer);
    return id;
  }

  #wait(id: number, timer: Timer): void {
    timer.waits = this.#true.setTimeout(() => this.#fire(id, timer), Math.max(0, timer.due - this.elapsed()));
  }

  /** However often it was due, it fires once. */
  #fire(id: number, timer: Timer): void {
    if (timer.every === undefined) this.#timers.delete(id);
    else {
      const now = this.elapsed();
      timer.due = timer.due + timer.every > now ? timer.due + timer.every : now + timer.every;
      this.#wait(id, timer);
    }
    timer.fn();
  }

  #clear(id: number): void {
    const timer = this.#timers.get(id);
    if (!timer) return;
    this.#timers.delete(id);
    this.#true.clearTimeout(timer.waits);
  }
}
