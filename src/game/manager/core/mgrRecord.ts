import { host } from '#engine/host/host';
import { SafeText } from '#engine/storage/SafeText';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { mgrSound } from './mgrSound';
import { aside } from './record/aside';
import { type Notice, SaveNotices } from './record/SaveNotices';

declare global {
  interface Messages {
    MSG_RECORD_UPDATE: void;
  }
}

const KEY = 'record_proj47';
const VERSION = 1;
const FLUSH_TIME = 0.1;
/** How many flushes are skipped after the device has refused one, unless something changes meanwhile. */
const SKIPPED_FLUSHES = 10;
/** How many flushes may leave the save unkept before the player is told. */
const MAX_UNKEPT_FLUSHES = 30;
/** Pauses the sound for good, as nobody resumes this tag. */
const SOUND_TAG_ENDED = 100;

const reload = (): boolean => {
  host.reload();
  return true;
};

const OPENED_ELSEWHERE: Notice = {
  title: '游戏在别处打开了',
  content: '这里已经停下，不再保存。想在这里接着玩，就点下面的按钮。',
  btnTexts: ['在这里玩'],
  callbacks: [reload],
};
const LATER_VERSION: Notice = {
  title: '存档来自新版本',
  content: '这里的游戏还没更新，读不了它。存档会原样留着，但这次玩的不会保存。请刷新再试。',
  btnTexts: ['先玩着', '刷新'],
  callbacks: [null, reload],
};
const KEPT_ASIDE: Notice = {
  title: '存档读不出来',
  content: '原来的存档已经收好，每次打开游戏都会再试一次。现在先从头开始。',
  btnTexts: ['知道了'],
};
const NOT_KEPT_ASIDE: Notice = {
  title: '存档读不出来',
  content: '原来的存档会原样留着，每次打开游戏都会再试一次。但这次玩的不会保存。',
  btnTexts: ['知道了'],
};
const NOTHING_KEPT: Notice = {
  title: '进度存不下来',
  content: '关掉游戏后，这次的进度就没有了。请看看是不是开着无痕模式，或者空间满了。',
  btnTexts: ['知道了'],
};

export interface GameRecord {
  __version__?: number;
  [owner: string]: any;
}

const parse = (text: string): GameRecord | null => {
  try {
    const value = JSON.parse(text);
    return value && typeof value === 'object' ? value : null;
  } catch {
    return null;
  }
};

/** The save: one document, in which each manager has a key. Changes are written together, 0.1 s later at most. */
export class mgrRecord extends Manager {
  static override place = 6;
  static record: GameRecord = {};
  static bNeedFlush = false;
  static _bDebugBanWrite = false;

  static #text: SafeText;
  static #opened: Promise<void>;
  static #notices: SaveNotices;
  /** Nothing is written any more, so that the stored save stays as it is. */
  static #bLocked = false;
  /** The game has been opened in another page, which owns the save now. */
  static #bEnded = false;
  static #unkeptFlushes = 0;
  static #bRefused = false;
  static #flushesToSkip = 0;
  static #bHidden = false;
  static #bInOneWrite = false;

  /** Takes the save over: pages that were opened earlier no longer write it. */
  static open(): void {
    this.#text = new SafeText(KEY);
    this.#opened = this.#text.open();
  }

  /** Calls `done` when the save can be read and the managers may load. */
  static whenOpen(done: () => void): void {
    void this.#opened.then(done);
  }

  static override onLoad(): void {
    super.onLoad();
    this._bDebugBanWrite = false;
    this.bNeedFlush = false;
    this.#notices = new SaveNotices();
    this.#bLocked = false;
    this.#bEnded = false;
    this.#unkeptFlushes = 0;
    this.#bRefused = false;
    this.#flushesToSkip = 0;
    this.#bHidden = false;
    this.#read();
    Timer.callLoop(FLUSH_TIME, () => this.#onTimer(), true);
    host.events.on('hide', () => this.#setHidden(true), this);
    host.events.on('show', () => this.#setHidden(false), this);
  }

  /** Returns the stored object itself. Don't change it in place, but store a change with `setData`. */
  static getData(key: string): any {
    return this.record[key];
  }

  static setData(key: string, value: unknown): void {
    this.record[key] = value;
    this.#requestFlush();
  }

  /** Begins a new save, even over one that this version can't read. */
  static resetRecord(): void {
    this.#bLocked = false;
    this.#begin();
  }

  /** Whether this page may write the save. That includes its pictures, see `mgrRecordTex`. */
  static canWrite(): boolean {
    return !this.#bLocked && this.#text.isOurs();
  }

  /** Writes the document now, if it has changed. A refused write is tried again. */
  static flush(): void {
    if (!this.bNeedFlush || !this.canWrite()) return;
    const written = this.#text.write(JSON.stringify(this.record));
    this.bNeedFlush = !written;
    if (!written && !this.#bRefused) console.warn('the device refuses to keep the save; trying again');
    this.#bRefused = !written;
    this.#flushesToSkip = written ? 0 : SKIPPED_FLUSHES;
  }

  /**
   * Writes all that `change` saves together, and at once. Otherwise a hidden game would write each part separately, and might
   * be ended in between.
   */
  static inOneWrite(change: () => void): void {
    this.#bInOneWrite = true;
    try {
      change();
    } finally {
      this.#bInOneWrite = false;
      this.flush();
    }
  }

  static _setDebugBanWrite(on: boolean): void {
    // changes from before the ban are still written
    this.flush();
    this._bDebugBanWrite = on;
  }

  static #requestFlush(): void {
    if (this._bDebugBanWrite) return;
    this.bNeedFlush = true;
    this.#flushesToSkip = 0;
    if (this.#bHidden && !this.#bInOneWrite) this.flush();
  }

  /** The device may end a hidden game without warning, so meanwhile each change is written at once. */
  static #setHidden(bHidden: boolean): void {
    this.#bHidden = bHidden;
    this.flush();
  }

  static #begin(): void {
    this.record = { __version__: VERSION };
    this.#requestFlush();
    this.sendMsg('MSG_RECORD_RESET');
  }

  static #read(): void {
    const found = this.#text.read().map((text) => ({ text, record: parse(text) }));
    const good = found.find(({ record }) => record?.__version__ === VERSION);
    if (good) this.record = good.record!;
    else this.#begin();
    if (found.some(({ record }) => Number(record?.__version__) > VERSION)) {
      this.#lock(LATER_VERSION);
      return;
    }
    const unreadable = found.filter(({ record }) => record?.__version__ !== VERSION);
    if (unreadable.length) this.#keepAside(unreadable, !good);
    this.#offerRescued();
  }

  /** `bAllLost`: there was no readable save beside them, so the player starts anew and has to know why. */
  static #keepAside(unreadable: readonly { text: string }[], bAllLost: boolean): void {
    const bKept = unreadable.map(({ text }) => aside.keep(text)).every(Boolean);
    console.warn(`the save can't be read; its text is ${bKept ? 'kept aside' : 'left there'}`);
    if (!bAllLost) return;
    if (bKept) this.#notices.add(KEPT_ASIDE);
    else this.#lock(NOT_KEPT_ASIDE);
  }

  static #lock(notice: Notice): void {
    this.#bLocked = true;
    this.#notices.add(notice);
  }

  /** A save that an earlier version could not read may be readable now. */
  static #offerRescued(): void {
    const rescued = aside.texts().find((text) => parse(text)?.__version__ === VERSION);
    if (!rescued) return;
    const takeBack = () => {
      aside.settle(rescued, JSON.stringify(this.record));
      this.#text.write(rescued);
      this.#bLocked = true;
      return reload();
    };
    this.#notices.add({
      title: '找到以前的存档了',
      content: '以前读不出来的存档，现在能读了。要换回去吗？',
      btnTexts: ['玩现在的', '换回去'],
      callbacks: [() => aside.settle(rescued, rescued), takeBack],
    });
  }

  static #onTimer(): void {
    if (!this.#bEnded && !this.#text.isOurs()) {
      this.#bEnded = true;
      mgrSound.pauseSound(SOUND_TAG_ENDED);
      this.#notices.end(OPENED_ELSEWHERE);
    }
    this.#unkeptFlushes = !this.canWrite() || this.#text.isKept() ? 0 : this.#unkeptFlushes + 1;
    if (this.#flushesToSkip > 0) this.#flushesToSkip--;
    else this.flush();
    if (this.#unkeptFlushes === MAX_UNKEPT_FLUSHES) this.#notices.add(NOTHING_KEPT);
    this.#notices.show();
  }
}
