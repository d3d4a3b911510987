/** Text by key, kept on the device. Any text is a key. */
export interface TextStorage {
  /** False when nothing outlives this run. */
  readonly available: boolean;
  /** null when there is nothing under the key. */
  get(key: string): string | null;
  /** False when the device refuses, for example because it is full; the old text is kept. */
  set(key: string, text: string): boolean;
  remove(key: string): void;
}

/** Lasts as long as the program. Tests refuse writes through `refuses`. */
export class MemoryStorage implements TextStorage {
  readonly texts: Map<string, string>;
  available = true;
  refuses: (key: string, text: string) => boolean = () => false;

  constructor(texts: Record<string, string> = {}) {
    this.texts = new Map(Object.entries(texts));
  }

  get(key: string): string | null {
    return this.texts.get(key) ?? null;
  }

  set(key: string, text: string): boolean {
    if (this.refuses(key, text)) return false;
    this.texts.set(key, text);
    return true;
  }

  remove(key: string): void {
    this.texts.delete(key);
  }
}

/** The browser's storage, or memory where the browser forbids it. Later on, too, the browser may refuse any call. */
export const browserStorage = (): TextStorage => {
  try {
    const texts = window.localStorage;
    texts.getItem('');
    const ask = <T>(call: () => T, refused: T): T => {
      try {
        return call();
      } catch {
        return refused;
      }
    };
    return {
      available: true,
      get: (key) => ask(() => texts.getItem(key), null),
      set(key, text) {
        const write = () => {
          texts.setItem(key, text);
          return true;
        };
        return ask(write, false);
      },
      remove: (key) => ask(() => texts.removeItem(key), undefined),
    };
  } catch {
    const memory = new MemoryStorage();
    memory.available = false;
    return memory;
  }
};

export let storage: TextStorage = typeof document === 'undefined' ? new MemoryStorage() : browserStorage();

export const setStorage = (next: TextStorage): void => {
  storage = next;
};
