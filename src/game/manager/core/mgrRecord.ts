import { host } from '../../../engine/host/host';
import { storage } from '../../../engine/storage/storage';
import { Manager } from '../../../zuframework/manager/Manager';
import { Timer } from '../../../zuframework/utils/Timer';

const KEY = 'record_proj47';
/** A save that can't be read is kept here, for whoever may still rescue it. */
const UNREADABLE_KEY = 'record_proj47_unreadable';
const VERSION = 1;
const FLUSH_TIME = 0.1;

export interface GameRecord {
  __version__?: number;
  [owner: string]: any;
}

const read = (text: string): GameRecord | null => {
  try {
    const value = JSON.parse(text);
    return value && typeof value === 'object' && value.__version__ === VERSION ? value : null;
  } catch {
    return null;
  }
};

/** The one save document. Each manager owns a key of it; changes are written together, 0.1 s later at most. */
export class mgrRecord extends Manager {
  static record: GameRecord = {};
  static bNeedFlush = false;
  static _bDebugBanWrite = false;

  static #refused = false;
  static #hidden = false;

  static override onLoad(): void {
    super.onLoad();
    this._bDebugBanWrite = false;
    this.bNeedFlush = false;
    this.#refused = false;
    this.#hidden = false;
    const text = storage.get(KEY);
    const stored = text ? read(text) : null;
    if (stored) {
      this.record = stored;
    } else {
      if (text) this.#keepAside(text);
      this.resetRecord();
    }
    Timer.callLoop(FLUSH_TIME, () => this.flush(), true);
    host.events.on('hide', () => this.#onHide(true), this);
    host.events.on('show', () => this.#onHide(false), this);
  }

  /** The stored value itself: read it, and store changes with `setData`. */
  static getData(key: string): any {
    return this.record[key];
  }

  static setData(key: string, value: unknown): void {
    this.record[key] = value;
    this.#requestFlush();
  }

  static resetRecord(): void {
    this.record = { __version__: VERSION };
    this.#requestFlush();
    this.sendMsg('MSG_RECORD_RESET');
  }

  /** Writes the document now, if it has changed. A refused write is tried again. */
  static flush(): void {
    if (!this.bNeedFlush) return;
    const written = storage.set(KEY, JSON.stringify(this.record));
    this.bNeedFlush = !written;
    if (!written && !this.#refused) console.warn('the device refuses to keep the save; trying again');
    this.#refused = !written;
  }

  static _setDebugBanWrite(on: boolean): void {
    // what was set before the ban still counts
    this.flush();
    this._bDebugBanWrite = on;
  }

  static #requestFlush(): void {
    if (this._bDebugBanWrite) return;
    this.bNeedFlush = true;
    if (this.#hidden) this.flush();
  }

  /** A hidden game may end without another word: what others still set is written at once. */
  static #onHide(hidden: boolean): void {
    this.#hidden = hidden;
    this.flush();
  }

  static #keepAside(text: string): void {
    const kept = storage.set(UNREADABLE_KEY, text);
    const end = kept ? `is kept under ${UNREADABLE_KEY}` : 'is lost, the device refuses to keep it';
    console.warn(`the save can't be read; its text ${end}`);
  }
}
