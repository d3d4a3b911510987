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
}

const system: Clock = {
  now: () => Date.now(),
  elapsed: () => performance.now(),
  setInterval: (fn, ms) => globalThis.setInterval(fn, ms) as unknown as number,
  clearInterval: (id) => globalThis.clearInterval(id),
  setTimeout: (fn, ms) => globalThis.setTimeout(fn, ms) as unknown as number,
  clearTimeout: (id) => globalThis.clearTimeout(id),
};

export let clock: Clock = system;

export const setClock = (next: Clock | null): void => {
  clock = next ?? system;
};
