/*
 * Stands between the host and the native ads that the game draws: it caches the host's answers by
 * kind of ad and passes taps and closings back. An answer to a request fills or empties the cache,
 * then a message tells `mgrAdNative` to redraw the nodes concerned. The answer to a tap removes
 * the ad, may lead to a new request and reports the old ad as closed. The user data of the request
 * travels along, as it names the ad event.
 */
import type { AdEventId } from '#content';
import type { SpriteFrame } from '#engine/assets/types';
import { Manager } from '#zuframework/manager/Manager';
import type { NativeAd } from '#zusdk/core/commands';
import { mgrSdk } from '../core/mgrSdk';
import { readUserData } from '../core/sdk/answers';
import type { AdEventUserData } from './mgrAd';
import { mgrAdNative } from './mgrAdNative';

declare global {
  interface Messages {
    MSG_NATIVE_AD_SDK_CLICK_SUCCESS: { advId: string; userData: UserData };
    MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH: { advId: string; userData: UserData };
  }
}

/** An ad of the host that the game draws itself. */
export interface NativeData extends NativeAd {
  /**
   * Counted here for each ad that enters the cache; it is not the serial number of the request in
   * the user data.
   */
  serialNumber?: number;
  advId?: string;
  /** The picture, once it has loaded. */
  spriteFrame?: SpriteFrame | null;
}

interface NativeAnswer {
  code?: number | string;
  advId?: string | number;
  userData?: unknown;
  nativeData?: NativeData | null;
}

type UserData = Partial<AdEventUserData>;

const readRequest = (sent: unknown): UserData | null => {
  // Callers stop at null, so an answer with unreadable user data changes nothing in the cache.
  const userData = readUserData(sent);
  if (!userData) console.error('mgrNativeAdSdk: an answer to no request', sent);
  return userData;
};

/** Keeps the native ads that the host has sent: one of each kind, for all nodes that show this kind. */
export class mgrNativeAdSdk extends Manager {
  static override place = 25;
  static cacheNativeDatas = new Map<string, NativeData>();
  static NATIVE_DATA_SERIAL_NUMBER = 0;

  static override onLoad(): void {
    super.onLoad();
    this.cacheNativeDatas = new Map();
    this.NATIVE_DATA_SERIAL_NUMBER = 0;
    this.registerListeners({
      MSG_SDK_OPEN_NATIVE_ADV_RESULT: this.onMsgOpenNativeAdvResult,
      MSG_SDK_CLICK_NATIVE_ADV_RESULT: this.onMsgClickNativeAdvResult,
      MSG_SDK_CLOSE_NATIVE_ADV_RESULT: this.onMsgCloseNativeAdvResult,
    });
  }

  static getNativeDataByNativeType(advId: string): NativeData | undefined {
    return this.cacheNativeDatas.get(advId);
  }

  static cleanNativeDataByNativeType(advId: string): void {
    this.cacheNativeDatas.delete(advId);
  }

  static onClickNativeAd(advId: string, userData: object, tag: string | number): void {
    // Once the ad has left the cache, a further tap gives only a warning and does not reach the
    // host.
    if (this.getNativeDataByNativeType(advId))
      mgrSdk.clickNativeAdv(advId, JSON.stringify(userData), String(tag));
    else console.warn('mgrNativeAdSdk.onClickNativeAd: there is no such ad', advId);
  }

  /** `closeType`: whether the player closed it. */
  static onCloseNativeAd(advId: string, userData: object, _adEventId?: AdEventId, closeType?: boolean): void {
    mgrSdk.closeNativeAdv(advId, JSON.stringify(userData), closeType);
  }

  static onMsgOpenNativeAdvResult({ code, advId, userData: sent, nativeData }: NativeAnswer): void {
    const userData = readRequest(sent);
    if (!userData) return;
    // Hosts may send the kind as a number; 1 and '1' must meet under the same key.
    const kind = String(advId ?? '');
    if (Number(code) === 1 && kind && nativeData) {
      const serialNumber = ++this.NATIVE_DATA_SERIAL_NUMBER;
      const adSource = nativeData.adSource ?? '';
      // Each answer makes a new object. `mgrAdNative` compares objects to see whether a picture
      // that has just loaded still belongs to the latest ad.
      this.cacheNativeDatas.set(kind, { ...nativeData, adSource, serialNumber, advId: kind });
    } else this.cleanNativeDataByNativeType(kind);
    // Sent after a refusal too, so that the nodes learn that there is no ad.
    this.#tellRefresh(kind, userData);
  }

  /** An ad is used up once it was tapped, whatever the host answers. */
  static onMsgClickNativeAdvResult({ advId, userData: sent }: NativeAnswer): void {
    const userData = readRequest(sent);
    if (!userData) return;
    const kind = String(advId ?? '');
    // Sent while the ad is still cached, so listeners can read it.
    this.sendMsg('MSG_NATIVE_AD_SDK_CLICK_SUCCESS', { advId: kind, userData });
    // Must come before the new request and the refresh, or the nodes would be given the used ad
    // once more.
    this.cleanNativeDataByNativeType(kind);
    mgrAdNative.__invokeRefreshData(userData);
    this.#tellRefresh(kind, userData);
    // Goes to the host directly, since `mgrAdNative.onNativeAdViewClenup` does nothing for a kind
    // without cached data.
    this.onCloseNativeAd(kind, userData, userData.adEventId, false);
  }

  static onMsgCloseNativeAdvResult({ userData }: NativeAnswer): void {
    readRequest(userData);
  }

  static #tellRefresh(advId: string, userData: UserData): void {
    this.sendMsg('MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH', { advId, userData });
  }
}
