import { Emitter } from '../events';
import { enqueue } from './queue';

export interface Key {
  code: number;
  /** Letters in lower case, digits as they are; empty for a key without a name. */
  name: string;
}

const NAMES: Record<number, string> = {
  6: 'back',
  8: 'backspace',
  9: 'tab',
  13: 'enter',
  16: 'shift',
  17: 'ctrl',
  18: 'alt',
  27: 'escape',
  32: 'space',
  37: 'left',
  38: 'up',
  39: 'right',
  40: 'down',
  46: 'delete',
};

const keyName = (code: number): string => {
  const isLetterOrDigit = (code >= 65 && code <= 90) || (code >= 48 && code <= 57);
  return isLetterOrDigit ? String.fromCharCode(code).toLowerCase() : (NAMES[code] ?? '');
};

/** 'key-down', again and again while the key is held, and 'key-up', each with a `Key`. */
class Keys extends Emitter {
  /** True while an edit box has the focus. */
  silent = false;

  down(code: number): void {
    this.#send('key-down', code);
  }

  up(code: number): void {
    this.#send('key-up', code);
  }

  #send(type: string, code: number): void {
    enqueue(() => {
      if (!this.silent) this.emit(type, { code, name: keyName(code) } satisfies Key);
    });
  }
}

export const keys = new Keys();
