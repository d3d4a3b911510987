import { clock } from '../time/clock';
import { durable } from './durable';
import { storage } from './storage';

/** Milliseconds; some browsers never answer. */
const PATIENCE = 5000;

/** Not from the game's chance, whose draws tests count. */
const newMark = (): string => crypto.getRandomValues(new Uint32Array(2)).join('-');

/**
 * A text that must not get lost: kept in `storage` and, with a counter, in `durable`; the newer one counts. Of several
 * pages the one opened last owns it, and the others write no more.
 */
export class SafeText {
  #durable = durable;
  #mark: string | null;
  #bLost = false;
  #count = 0;
  #copy: { count: number; text: string } | null = null;
  /** What could not be read may be newer than all that is here. */
  #bCopies = false;
  #bCopied = false;
  #bStored = false;
  #next: string | null = null;
  #bSending = false;

  constructor(readonly key: string) {
    this.#mark = newMark();
    // a full device keeps the mark of an earlier page, which is gone
    if (!storage.set(this.#ownerKey, this.#mark)) this.#mark = storage.get(this.#ownerKey);
  }

  get #ownerKey(): string {
    return `${this.key}_owner`;
  }
  get #countKey(): string {
    return `${this.key}_count`;
  }

  /** Reads the copy; to be awaited before `read`. */
  async open(): Promise<void> {
    let timer = 0;
    const late = new Promise<never>((_done, fail) => {
      timer = clock.setTimeout(() => fail(new Error('no answer')), PATIENCE);
    });
    try {
      const copy = await Promise.race([this.#durable.get(this.key), late]);
      const [, count, text] = /^(\d+):(.*)$/s.exec(copy ?? '') ?? [];
      if (text) this.#copy = { count: Number(count), text };
      this.#bCopies = true;
    } catch (error) {
      console.warn(`${this.key} is kept in one place only:`, error);
    }
    clock.clearTimeout(timer);
  }

  /** What is stored, the newest first. */
  read(): string[] {
    const text = storage.get(this.key);
    const count = text ? Number(storage.get(this.#countKey)) || 0 : -1;
    this.#count = Math.max(count, this.#copy?.count ?? 0);
    const texts = [text, this.#copy?.text];
    // with the same count the other one was written by somebody who knows of no copies
    if (this.#copy && this.#copy.count > count) texts.reverse();
    return [...new Set(texts.filter((one) => !!one) as string[])];
  }

  /** False from the moment that another page has opened the text. */
  isOurs(): boolean {
    const mark = storage.get(this.#ownerKey);
    if (mark !== null && mark !== this.#mark) this.#bLost = true;
    return !this.#bLost;
  }

  /** False when `storage` refuses; the copy may still be kept. */
  write(text: string): boolean {
    if (!this.isOurs()) return false;
    this.#count++;
    const bWritten = storage.set(this.key, text);
    if (bWritten) storage.set(this.#countKey, String(this.#count));
    this.#bStored = bWritten && storage.available;
    this.#next = `${this.#count}:${text}`;
    void this.#send();
    return bWritten;
  }

  /** The last text will be there at the next start. */
  isKept(): boolean {
    return this.#bStored || this.#bCopied;
  }

  async #send(): Promise<void> {
    if (this.#bSending || !this.#bCopies) return;
    this.#bSending = true;
    while (this.#next !== null && this.isOurs()) {
      const text = this.#next;
      this.#next = null;
      this.#bCopied = await this.#durable.set(this.key, text);
    }
    this.#bSending = false;
  }
}
