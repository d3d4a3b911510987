import { calendar } from '../../engine/time/calendar';
import { chance } from '../../engine/time/chance';
import { clock } from '../../engine/time/clock';
import { ZuConfig } from '../core/ZuConfig';
import { ZuConsts } from '../core/ZuConsts';
import { setConsoleLevel } from './consoleLevel';
import { compressUuid, generateUUID } from './ids';
import {
  type HttpOptions,
  type HttpPostOptions,
  httpGet,
  httpJsonp,
  httpPost,
  type JsonpOptions,
  loadJs,
} from './web';

const two = (n: number): string => String(n).padStart(2, '0');

/** Numbers and texts that begin with a number; NaN for all others. */
const leadingNumber = (value: unknown): number =>
  typeof value === 'number' ? value : Number.parseFloat(String(value));

/** The SDK's own small operations. */
export class ZuTools {
  /** Seconds since the epoch, with fraction. */
  static time(): number {
    return clock.now() / 1000;
  }

  /** Seconds since local midnight. */
  static timeInDay(): number {
    const now = clock.now();
    return (now - new Date(now).setHours(0, 0, 0, 0)) / 1000;
  }

  /** "%s", "%d" and "%.2f". */
  static format(pattern: string, ...values: unknown[]): string {
    let next = 0;
    return pattern.replace(/%(?:s|d|\.(\d+)f)/g, (field, places: string | undefined) => {
      if (next >= values.length) return field;
      const value = values[next++];
      if (field === '%s') return String(value);
      // an error without a code
      if (field === '%d' && value === undefined) return String(ZuConsts.ADV_ERR_CODE_UNKNOWN);
      if (field === '%d') return String(Math.trunc(leadingNumber(value)));
      return leadingNumber(value).toFixed(Number(places));
    });
  }

  /** Local time: "yyyy-MM-dd HH:mm:ss". */
  static formatDate(date: Date, pattern: string): string {
    const fields: Record<string, string> = {
      yyyy: String(date.getFullYear()),
      MM: two(date.getMonth() + 1),
      dd: two(date.getDate()),
      HH: two(date.getHours()),
      mm: two(date.getMinutes()),
      ss: two(date.getSeconds()),
    };
    return pattern.replace(/yyyy|MM|dd|HH|mm|ss/g, (field) => fields[field]!);
  }

  /** Both times in seconds. */
  static isOneDay = calendar.isSameDay;

  /** `random(n)`: 1 to n. `random(a, b)`: a to b, both included. */
  static random(a: number, b?: number): number {
    const [low, high] = b === undefined ? [1, a] : [a, b];
    return low + Math.floor(chance() * (high - low + 1));
  }

  static clampf(v: number, min: number, max: number): number {
    return Math.min(max, Math.max(min, v));
  }

  /** v, held between inA and inB, mapped from there onto outA to outB. */
  static scaleInRange(v: number, inA: number, inB: number, outA: number, outB: number): number {
    if (inA === inB) return outA;
    const held = ZuTools.clampf(v, Math.min(inA, inB), Math.max(inA, inB));
    return ((held - inA) / (inB - inA)) * (outB - outA) + outA;
  }

  /** NaN when the value does not begin with a number: the text "12;5" reads as 12. */
  static leadingNumber = leadingNumber;

  /** Picks an entry by weight; null when a weight is no number. */
  static calcWheelTarget<T extends object>(list: readonly T[], weightField: keyof T & string): T | null {
    const weights = list.map((entry) => Number.parseInt(String(entry[weightField]), 10));
    if (weights.some(Number.isNaN)) {
      console.warn(ZuTools.format('Tools.calcWheelTarget weight field not found! key=[%s]', weightField));
      return null;
    }
    let draw = ZuTools.random(weights.reduce((sum, weight) => sum + weight, 0));
    for (const [i, weight] of weights.entries()) {
      if (draw <= weight) return list[i]!;
      draw -= weight;
    }
    return null;
  }

  /** In place; equal entries keep their order. */
  static bubbleSort<T>(list: T[], compare: (a: T, b: T) => number): T[] {
    return list.sort(compare);
  }

  /** By one field or several; "-" before a name sorts it from high to low. */
  static sortArrayByField<T extends object>(list: readonly T[], fields: string | readonly string[]): T[] {
    const keys = [fields].flat() as string[];
    const read = (entry: T, key: string) => (entry as Record<string, string | number>)[key]!;
    return [...list].sort((a, b) => {
      for (const key of keys) {
        const bDown = key.startsWith('-');
        const name = bDown ? key.slice(1) : key;
        const [x, y] = [read(a, name), read(b, name)];
        if (x !== y) return x < y === bDown ? 1 : -1;
      }
      return 0;
    });
  }

  static toArray<T>(value: T[] | unknown): T[] {
    return Array.isArray(value) ? value : [];
  }

  static clone<T>(value: T): T {
    return structuredClone(value);
  }

  static forEachMap<T>(map: Record<string, T> | null | undefined, fn: (key: string, value: T) => void): void {
    for (const [key, value] of Object.entries(map ?? {})) fn(key, value);
  }

  static getObjSize(map: object | null | undefined): number {
    return Object.keys(map ?? {}).length;
  }

  /** A copy in which every value is a text; tables become their JSON. */
  static jsonValToStr(map: Record<string, unknown>): Record<string, string>;
  static jsonValToStr<T>(map: T): T;
  static jsonValToStr(map: unknown): unknown {
    if (!map) return map;
    return Object.fromEntries(
      Object.entries(map).map(([key, value]) => [
        key,
        typeof value === 'object' ? JSON.stringify(value) : String(value),
      ]),
    );
  }

  static generateUUID = generateUUID;
  static compressUuid = compressUuid;
  /** 22 letters and digits. */
  static createRandomUserId(): string {
    return compressUuid(generateUUID());
  }

  static httpGet(options: HttpOptions): void {
    httpGet(options);
  }
  static httpPost(options: HttpPostOptions): void {
    httpPost(options);
  }
  static httpJsonp(options: JsonpOptions): void {
    httpJsonp(options, ZuTools.format('jsonp_%d', ZuTools.random(1_000_000)));
  }
  static loadJs = loadJs;

  /** Prints as much of the whole program's console lines as `i_sdk_debug_mode` says. */
  static _hack_console_print_method(): void {
    setConsoleLevel(ZuConfig.get('i_sdk_debug_mode'));
  }
}
