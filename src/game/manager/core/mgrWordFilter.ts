import { Manager } from '#zuframework/manager/Manager';
import { mgrCfg } from './mgrCfg';

/** Names are letters and digits of any script; no spaces, signs or pictures. */
const SYMBOL = /[^\p{L}\p{N}]/u;

/** One form for full-width, capital and plain letters. */
const plain = (text: string): string => text.normalize('NFKC').toLowerCase();

/** Says which names a player may have. */
export class mgrWordFilter extends Manager {
  static override place = 2;
  static #words: string[] = [];

  static override onLoad(): void {
    super.onLoad();
    const rows = mgrCfg.getDb('banned_word_db') ?? [];
    this.#words = rows.map(({ word }) => plain(word)).filter(Boolean);
  }

  /** Whether the text is free of banned words. */
  static checkStr(text: string): boolean {
    const name = plain(text ?? '');
    return !this.#words.some((word) => name.includes(word));
  }

  static hasSymbol(text: string): boolean {
    return SYMBOL.test(text ?? '');
  }
}
