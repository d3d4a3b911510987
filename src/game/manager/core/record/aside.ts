import { storage } from '#engine/storage/storage';

const KEY = 'record_proj47_unreadable';
const KEYS = [KEY, ...[2, 3, 4, 5, 6, 7, 8, 9].map((n) => `${KEY}_${n}`)];
/** The save that the player decided against, in case she wants it back after all. */
const LEFT_KEY = 'record_proj47_left';

/** The texts of saves that could not be read. A later version may be able to. */
export const aside = {
  /** Returns false when there is no room. */
  keep(text: string): boolean {
    if (KEYS.some((key) => storage.get(key) === text)) return true;
    const free = KEYS.find((key) => storage.get(key) === null);
    return !!free && storage.set(free, text);
  },

  texts(): string[] {
    return KEYS.map((key) => storage.get(key)).filter((text) => text !== null);
  },

  /** Ends the choice between a rescued save and the present one. `text` is the rescued one, `left` the one not chosen. */
  settle(text: string, left: string): void {
    for (const key of KEYS) if (storage.get(key) === text) storage.remove(key);
    storage.set(LEFT_KEY, left);
  },
};
