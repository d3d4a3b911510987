import type { Emitter } from '../events';
import { clock } from '../time/clock';

export type FetchFile = (url: string) => Promise<Uint8Array<ArrayBuffer>>;

const byFetch: FetchFile = async (url) => {
  const answer = await fetch(url);
  if (!answer.ok) throw new Error(`status ${answer.status}`);
  return new Uint8Array(await answer.arrayBuffer());
};

export let fetchFile = byFetch;

/** Headless, files come from the disk. */
export const setFetch = (next: FetchFile | null): void => {
  fetchFile = next ?? byFetch;
};

const FIRST_WAIT = 300;
const LONGEST_WAIT = 10_000;

/** Files that must come, however long it takes. Emits 'trouble' with true when a download fails, with false when all is well again. */
export class Downloads {
  readonly #failing = new Set<string>();
  #closed = false;

  constructor(readonly events: Emitter) {}

  async get(url: string): Promise<Uint8Array<ArrayBuffer>> {
    for (let wait = FIRST_WAIT; ; wait = Math.min(wait * 2, LONGEST_WAIT)) {
      try {
        const bytes = await fetchFile(url);
        if (this.#failing.delete(url) && !this.#failing.size) this.events.emit('trouble', false);
        return bytes;
      } catch (error) {
        // nobody waits any more for what an earlier game asked
        if (this.#closed) return new Promise(() => {});
        if (!this.#failing.has(url)) {
          console.warn(`${url} does not come, trying on:`, error);
          this.#failing.add(url);
          if (this.#failing.size === 1) this.events.emit('trouble', true);
        }
        await new Promise<void>((done) => void clock.setTimeout(done, wait));
      }
    }
  }

  close(): void {
    this.#closed = true;
  }
}
