import { storage } from '#engine/storage/storage';

const KEY = 'record_proj47_unreadable';
const KEYS = [KEY, ...[2, 3, 4, 5, 6, 7, 8, 9].map((n) => `${KEY}_${n}`)];
/** The save that the player did not choose, for whoever may still want it. */
const LEFT_KEY = 'record_proj47_left';

/** Saves that could not be read, as they were. */
export const aside = {
  /** False when there is no room. */
  keep(text: string): boolean {
    if (KEYS.some((key) => storage.get(key) === text)) return true;
    const free = KEYS.find((key) => storage.get(key) === null);
    return !!free && storage.set(free, text);
  },

  texts(): string[] {
    return KEYS.map((key) => storage.get(key)).filter((text) => text !== null);
  },

  /** The player has chosen between this one and her present save: `left` is the other one. */
  settle(text: string, left: string): void {
    for (const key of KEYS) if (storage.get(key) === text) storage.remove(key);
    storage.set(LEFT_KEY, left);
  },
};
