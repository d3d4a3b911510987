/*
 * Keeps pictures in memory by their full storage key and reads one from storage when memory lacks
 * it. A change goes to memory first and then, if `mgrRecord` may write, straight to storage, so
 * the new picture can be read even if it isn't stored.
 */
import { storage } from '#engine/storage/storage';
import { Manager } from '#zuframework/manager/Manager';
import { mgrRecord } from './mgrRecord';

const PREFIX = 'record_proj47_tex_';

/** Pictures that belong to the save. Too large to be written with each change of it, they have storage keys of their own. */
export class mgrRecordTex extends Manager {
  static override place = 7;
  static recordDict = new Map<string, unknown>();

  static override onLoad(): void {
    super.onLoad();
    this.recordDict.clear();
  }

  static getData(name: string): any {
    const key = this.#key(name);
    if (this.recordDict.has(key)) return this.recordDict.get(key);
    const value = this.#read(key);
    // A missing or broken text isn't remembered, so the next call looks in storage again.
    if (value !== null) this.recordDict.set(key, value);
    return value ?? undefined;
  }

  static setData(name: string, value: unknown): void {
    const key = this.#key(name);
    this.recordDict.set(key, value);
    if (!mgrRecord.canWrite()) return;
    if (!storage.set(key, JSON.stringify(value)))
      console.warn(`the device refuses to keep the picture ${name}`);
  }

  static #key(name: string): string {
    return PREFIX + name;
  }

  static #read(key: string): unknown {
    try {
      return JSON.parse(storage.get(key) || 'null');
    } catch {
      return null;
    }
  }
}
