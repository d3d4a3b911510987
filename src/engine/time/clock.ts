/** The one clock of the program. Tests put a scripted one in its place. */
export interface Clock {
  /** Milliseconds since the epoch. */
  now(): number;
  /** Monotonic milliseconds: unaffected by changes to the time of day. */
  elapsed(): number;
  setInterval(fn: () => void, ms: number): number;
  clearInterval(id: number): void;
  setTimeout(fn: () => void, ms: number): number;
  clearTimeout(id: number): void;
  /** Cancels everything that was set. */
  clearAll(): void;
  /** Tests and developers only: time jumps ahead, as on a device that slept. */
  shift?(seconds: number): void;
  /** Takes all shifts back; timers don't notice. */
  unshift?(): void;
}

const intervals = new Set<number>();
const timeouts = new Set<number>();

const system: Clock = {
  now: () => Date.now(),
  elapsed: () => performance.now(),
  setInterval(fn, ms) {
    const id = globalThis.setInterval(fn, ms) as unknown as number;
    intervals.add(id);
    return id;
  },
  clearInterval(id) {
    intervals.delete(id);
    globalThis.clearInterval(id);
  },
  setTimeout(fn, ms) {
    const run = () => {
      timeouts.delete(id);
      fn();
    };
    const id = globalThis.setTimeout(run, ms) as unknown as number;
    timeouts.add(id);
    return id;
  },
  clearTimeout(id) {
    timeouts.delete(id);
    globalThis.clearTimeout(id);
  },
  clearAll() {
    for (const id of intervals) system.clearInterval(id);
    for (const id of timeouts) system.clearTimeout(id);
  },
};

export let clock: Clock = system;

export const setClock = (next: Clock | null): void => {
  clock = next ?? system;
};

export const pause = (ms: number): Promise<void> =>
  new Promise((done) => {
    clock.setTimeout(done, ms);
  });

/** Fails after so many milliseconds, as what the device or the network is asked for may never come. */
export const inTime = <T>(coming: Promise<T>, ms: number): Promise<T> =>
  new Promise((done, fail) => {
    const limit = clock.setTimeout(() => fail(new Error('no answer')), ms);
    coming.then(done, fail).finally(() => clock.clearTimeout(limit));
  });
