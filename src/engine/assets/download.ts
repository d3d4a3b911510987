import type { Emitter } from '../events';
import { clock, inTime, pause } from '../time/clock';

export type Bytes = Uint8Array<ArrayBuffer>;

type Parse<T> = (bytes: Bytes) => T | Promise<T>;

/** Gets a file and reads it. `parse` throws on a damaged one, which is then fetched again. */
export type Download = <T>(address: string, parse: Parse<T>) => Promise<T>;

/** How one try to fetch a file is watched. */
export interface Watch {
  signal: AbortSignal;
  /** Don't take it from the browser's cache, which may hold the damaged file. */
  bFresh: boolean;
  /** Called whenever more bytes have come. */
  onBytes(): void;
}

export type FetchFile = (url: string, watch?: Watch) => Promise<Bytes>;

/** The server has answered, but not with the file. */
class Refusal extends Error {
  constructor(readonly status: number) {
    super(`status ${status}`);
  }
}

/** Not a single byte has come. */
class Silence extends Error {}

/** What the page has asked for before the program ran, by address. */
const { early = {} } = globalThis as {
  early?: Record<string, { control: AbortController; answer: Promise<Response> }>;
};

/** Each answer can be read once. */
const takeEarly = (url: string, signal?: AbortSignal): Promise<Response> | undefined => {
  const taken = early[url];
  if (!taken) return;
  delete early[url];
  // the browser lets the next request wait as long as this one is on its way
  signal?.addEventListener('abort', () => taken.control.abort());
  return taken.answer;
};

const byFetch: FetchFile = async (url, watch) => {
  const { signal, bFresh } = watch ?? {};
  const answer = await (takeEarly(url, signal) ??
    fetch(url, { signal, cache: bFresh ? 'reload' : 'default' }));
  if (!answer.ok) throw new Refusal(answer.status);
  if (!answer.body) return new Uint8Array(await answer.arrayBuffer());
  const reader = answer.body.getReader();
  const pieces: Uint8Array[] = [];
  let length = 0;
  while (true) {
    const { value, done } = await reader.read();
    watch?.onBytes();
    if (done) break;
    pieces.push(value);
    length += value.length;
  }
  const bytes = new Uint8Array(length);
  let at = 0;
  for (const piece of pieces) {
    bytes.set(piece, at);
    at += piece.length;
  }
  return bytes;
};

export let fetchFile = byFetch;

/** Headless, files come from the disk. */
export const setFetch = (next: FetchFile | null): void => {
  fetchFile = next ?? byFetch;
};

/** Milliseconds without a single byte, after which a try is given up. A slow download that goes on is left alone. */
const LONGEST_SILENCE = 10_000;

let running = 0;

export const isDownloading = (): boolean => running > 0;

/** One try to get the file. */
export const fetchInTime = async (url: string, bFresh = false): Promise<Bytes> => {
  const control = new AbortController();
  let limit = 0;
  running++;
  try {
    return await new Promise((done, fail) => {
      const endLater = (error: Error) => {
        clock.clearTimeout(limit);
        limit = clock.setTimeout(() => {
          fail(error);
          control.abort();
        }, LONGEST_SILENCE);
      };
      const onBytes = () => endLater(new Error('nothing more comes'));
      endLater(new Silence('nothing comes'));
      fetchFile(url, { signal: control.signal, bFresh, onBytes }).then(done, fail);
    });
  } finally {
    running--;
    clock.clearTimeout(limit);
  }
};

/** Milliseconds for the browser to decode or run what has come. It may fetch a script once more for that. */
const LONGEST_READING = 20_000;

export const readInTime = <T>(bytes: Bytes, parse: Parse<T>): Promise<T> => {
  const read = async () => parse(bytes);
  return inTime(read(), LONGEST_READING);
};

const FIRST_WAIT = 300;
const LONGEST_WAIT = 10_000;
/** A file that has come damaged this many times is broken on the server itself. */
const MOST_WRONG_BODIES = 5;
/** A file that the server has denied this many times is gone for good. */
const MISSING_FOR_GOOD = 3;

/** The addresses that fail at the moment. True: the server no longer has the file; false: the network fails. */
const failing = new Map<string, boolean>();

export const isFailing = (): boolean => failing.size > 0;
const states = (): Record<'trouble' | 'outdated', boolean> => ({
  trouble: [...failing.values()].includes(false),
  outdated: [...failing.values()].includes(true),
});

/**
 * Downloads that are tried again until they succeed. Emits 'trouble' with true when the network fails and with false when
 * all is well again; likewise 'outdated' when a file has gone from the server, probably because a newer version of the
 * game has been put there.
 */
export class Downloads {
  /** The addresses in `failing` that this one has put there. */
  readonly #mine = new Set<string>();
  #closed = false;

  constructor(readonly events: Emitter) {}

  get(url: string): Promise<Bytes> {
    return this.read(url, (bytes) => bytes);
  }

  /**
   * A file that can't be read counts as not come: the login page of a public network answers any address with its text.
   * After `mostWrong` of them this fails.
   */
  async read<T>(url: string, parse: Parse<T>, mostWrong = MOST_WRONG_BODIES): Promise<T> {
    let bFresh = false;
    let wrongBodies = 0;
    let missing = 0;
    for (let wait = FIRST_WAIT; ; wait = Math.min(wait * 2, LONGEST_WAIT)) {
      let bytes: Bytes | null = null;
      try {
        bytes = await fetchInTime(url, bFresh);
        const result = await readInTime(bytes, parse);
        this.#recovered(url);
        return result;
      } catch (error) {
        // the game that asked has ended
        if (this.#closed) return new Promise(() => {});
        if (bytes && ++wrongBodies === mostWrong) {
          this.#recovered(url);
          throw error;
        }
        // browsers let a request wait for an equal one, which another tab may have left dead: past the cache it doesn't
        bFresh = !!bytes || error instanceof Refusal || error instanceof Silence;
        if (error instanceof Refusal && error.status === 404) missing++;
        this.#failed(url, error, missing >= MISSING_FOR_GOOD || wrongBodies >= MOST_WRONG_BODIES);
        await pause(wait);
      }
    }
  }

  close(): void {
    this.#closed = true;
    for (const url of this.#mine) failing.delete(url);
  }

  #failed(url: string, error: unknown, bGone: boolean): void {
    if (!this.#mine.has(url)) console.warn(`${url} does not come, trying on:`, error);
    this.#mine.add(url);
    this.#tell(() => failing.set(url, bGone));
  }

  #recovered(url: string): void {
    if (this.#mine.delete(url)) this.#tell(() => failing.delete(url));
  }

  #tell(change: () => void): void {
    const before = states();
    change();
    for (const [state, on] of Object.entries(states()))
      if (on !== before[state as keyof typeof before]) this.events.emit(state, on);
  }
}
