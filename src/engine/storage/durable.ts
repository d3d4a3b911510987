/**
 * Text by key that outlives a killed browser: what browsers take into `storage` may reach the disk a minute later, this
 * does so at once.
 */
export interface DurableStorage {
  /** null when there is nothing under the key; fails when the device does not tell. */
  get(key: string): Promise<string | null>;
  /** False when the device refuses, or when `mayReplace` says no to the text that is there. */
  set(key: string, text: string, mayReplace: (old: string) => boolean): Promise<boolean>;
}

/** A storage for tests; `state` says what it does with the next calls. */
export class MemoryDurable implements DurableStorage {
  readonly texts: Map<string, string>;
  state: 'works' | 'refuses' | 'hangs' = 'works';

  constructor(texts: Record<string, string> = {}) {
    this.texts = new Map(Object.entries(texts));
  }

  async get(key: string): Promise<string | null> {
    await this.#answer();
    return this.texts.get(key) ?? null;
  }

  async set(key: string, text: string, mayReplace: (old: string) => boolean): Promise<boolean> {
    try {
      await this.#answer();
    } catch {
      return false;
    }
    const bMay = mayReplace(this.texts.get(key) ?? '');
    if (bMay) this.texts.set(key, text);
    return bMay;
  }

  async #answer(): Promise<void> {
    if (this.state === 'refuses') throw new Error('refused');
    if (this.state === 'hangs') await new Promise(() => {});
  }
}

const BASE = 'texts';
const TABLE = 'texts';

const openBase = (): Promise<IDBDatabase> =>
  new Promise((done, fail) => {
    const request = indexedDB.open(BASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
    request.onsuccess = () => done(request.result);
    request.onerror = () => fail(request.error);
  });

/** IndexedDB. A connection that the browser drops, as it may for a page in the background, is opened anew. */
export const browserDurable = (): DurableStorage => {
  let base: Promise<IDBDatabase> | null = null;
  const open = (): Promise<IDBDatabase> => {
    base ??= openBase();
    return base;
  };
  const run = async <T>(
    mode: IDBTransactionMode,
    ask: (table: IDBObjectStore) => IDBRequest<T>,
  ): Promise<T> => {
    try {
      const transaction = (await open()).transaction(TABLE, mode);
      const request = ask(transaction.objectStore(TABLE));
      await new Promise<void>((done, fail) => {
        transaction.oncomplete = () => done();
        transaction.onabort = () => fail(transaction.error);
      });
      return request.result;
    } catch (error) {
      base = null;
      throw error;
    }
  };
  // the first answer comes sooner; whoever asks hears of a failure
  open().catch(() => {});
  return {
    get: async (key) => (await run('readonly', (table) => table.get(key))) ?? null,
    set(key, text, mayReplace) {
      let bMay = false;
      const replace = (table: IDBObjectStore) => {
        const request = table.get(key);
        request.onsuccess = () => {
          bMay = mayReplace(request.result ?? '');
          if (bMay) table.put(text, key);
          // at once, as a page that is frozen before it ends holds up all others
          table.transaction.commit();
        };
        return request;
      };
      return run('readwrite', replace).then(
        () => bMay,
        () => false,
      );
    },
  };
};

export let durable: DurableStorage = typeof document === 'undefined' ? new MemoryDurable() : browserDurable();

export const setDurable = (next: DurableStorage): void => {
  durable = next;
};
