import { calendar } from '#engine/time/calendar';
import { clock } from '#engine/time/clock';
import * as lists from '#engine/tools/lists';
import * as numbers from '#engine/tools/numbers';
import { formatDate, formatter } from '#engine/tools/text';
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

  /** "%s", "%d" and "%.2f"; an error without a code has that of the unknown. */
  static format = formatter((value) =>
    value === undefined ? ZuConsts.ADV_ERR_CODE_UNKNOWN : leadingNumber(value),
  );
  /** Local time: "yyyy-MM-dd HH:mm:ss". */
  static formatDate = formatDate;

  /** Takes both times in seconds. */
  static isOneDay = calendar.isSameDay;

  static random = numbers.random;
  static clampf = numbers.clampf;
  static scaleInRange = numbers.scaleInRange;

  /** NaN when the value does not begin with a number: the text "12;5" reads as 12. */
  static leadingNumber = leadingNumber;

  /** The whole number at the start of a text; 0 when there is none. */
  static leadingInt(value: unknown): number {
    return Number.parseInt(String(value), 10) || 0;
  }

  /** The JSON of remote parameters. Whoever reads one compares it with 1 or 0, also where an operator wrote true or false. */
  static parseParameters(text: string): unknown {
    return JSON.parse(text, (_name, value) => (typeof value === 'boolean' ? Number(value) : value));
  }

  static calcWheelTarget = lists.calcWheelTarget;
  static bubbleSort = lists.bubbleSort;
  static sortArrayByField = lists.sortArrayByField;
  static clone = lists.clone;
  static forEachMap = lists.forEachMap;
  static getObjSize = lists.getTableCount;

  static toArray<T>(value: T[] | unknown): T[] {
    return Array.isArray(value) ? value : [];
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
