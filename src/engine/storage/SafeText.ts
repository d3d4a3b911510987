import { inTime } from '../time/clock';
import { durable } from './durable';
import { storage } from './storage';

/** Milliseconds; some browsers never answer. */
const PATIENCE = 5000;

/**
 * How far a page that takes the text over counts ahead. One that the phone had frozen still believes for a moment that the
 * text is its own: all that it writes until then stays the older one.
 */
const LEAD = 1000;

interface Copy {
  count: number;
  text: string;
}

const readCopy = (copy: string | null): Copy | null => {
  const [, count, text] = /^(\d+):(.*)$/s.exec(copy ?? '') ?? [];
  return text ? { count: Number(count), text } : null;
};

const countOf = (copy: string): number => Number.parseInt(copy, 10) || 0;

/** Random, but not by `chance`: tests script its draws, and this one would take the first of them. */
const newMark = (): string => crypto.getRandomValues(new Uint32Array(2)).join('-');

/**
 * A text that must not get lost. It is kept twice, in `storage` and as a copy in `durable`, each with a counter: the higher
 * one counts. Of several pages the one opened last owns the text, and the others no longer write it.
 */
export class SafeText {
  #durable = durable;
  /** What this page has written as the owner's mark. */
  #mark: string | null;
  #bOwnerChanged = false;
  /** Number of the latest text; each one gets the next. */
  #count = 0;
  /** The copy as it was at the start. */
  #copy: Copy | null = null;
  /** True once the old copy has been read. One that could not be read may be newer, and isn't overwritten. */
  #bMayCopy = false;
  #bCopied = false;
  #bStored = false;
  /** The copy to be written next. */
  #next: string | null = null;
  #bCopying = false;

  constructor(readonly key: string) {
    this.#mark = newMark();
    // a full device refuses it: then the mark of an earlier page, which has gone, stands for this one
    if (!storage.set(this.#ownerKey, this.#mark)) this.#mark = storage.get(this.#ownerKey);
  }

  get #ownerKey(): string {
    return `${this.key}_owner`;
  }
  get #countKey(): string {
    return `${this.key}_count`;
  }
  get #spareKey(): string {
    return `${this.key}_spare`;
  }

  /** Reads the copy; to be awaited before `read`. */
  async open(): Promise<void> {
    try {
      this.#copy = readCopy(await inTime(this.#durable.get(this.key), PATIENCE));
      this.#bMayCopy = true;
    } catch (error) {
      console.warn(`${this.key} is kept in one place only:`, error);
    }
  }

  /** What is stored, the newest first. */
  read(): string[] {
    const stored = storage.get(this.key);
    const texts = [
      // with equal counts this one is newer: an older version of the game wrote it, without counting
      stored ? { count: Number(storage.get(this.#countKey)) || 0, text: stored } : null,
      this.#copy,
      readCopy(storage.get(this.#spareKey)),
    ]
      .filter((one) => !!one)
      .sort((a, b) => b.count - a.count);
    this.#count = (texts[0]?.count ?? 0) + LEAD;
    return [...new Set(texts.map(({ text }) => text))];
  }

  /** False from the moment that another page has opened the text. */
  isOurs(): boolean {
    const mark = storage.get(this.#ownerKey);
    if (mark !== null && mark !== this.#mark) this.#bOwnerChanged = true;
    return !this.#bOwnerChanged;
  }

  /** False when `storage` refuses; the copy may still be kept. */
  write(text: string): boolean {
    if (!this.isOurs()) return false;
    this.#count++;
    const bWritten = storage.set(this.key, text);
    if (bWritten) storage.set(this.#countKey, String(this.#count));
    this.#bStored = bWritten && storage.available;
    this.#bCopied = false;
    this.#next = `${this.#count}:${text}`;
    // perhaps a frozen page holds `durable`: what that one writes when it wakes up does not reach this place
    if (!this.#bMayCopy) storage.set(this.#spareKey, this.#next);
    void this.#writeCopy();
    return bWritten;
  }

  /** Whether the last text will be there at the next start. Its copy takes a moment. */
  isKept(): boolean {
    return this.#bStored || this.#bCopied;
  }

  /** One at a time. Of the texts that come meanwhile only the last one is written. */
  async #writeCopy(): Promise<void> {
    if (this.#bCopying || !this.#bMayCopy) return;
    this.#bCopying = true;
    while (this.#next !== null && this.isOurs()) {
      const text = this.#next;
      this.#next = null;
      const isLater = (other: string) => countOf(other) > countOf(text);
      this.#bCopied = await this.#durable.set(this.key, text, (old) => {
        // only a page opened later counts so far ahead; on a full device it could leave no mark
        this.#bOwnerChanged ||= isLater(old);
        return !this.#bOwnerChanged;
      });
      const spare = storage.get(this.#spareKey);
      if (this.#bCopied && spare && !isLater(spare)) storage.remove(this.#spareKey);
    }
    this.#bCopying = false;
  }
}
