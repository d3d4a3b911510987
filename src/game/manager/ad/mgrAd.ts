import { Manager } from '../../../zuframework/manager/Manager';
import type { Row } from '../core/cfg/CfgParser';
import { mgrCfg } from '../core/mgrCfg';
import { mgrSdk } from '../core/mgrSdk';

export enum ADV_ID {
  intert = '1',
  banner = '2',
  embed = '3',
  video = '4',
  h5 = '5',
}

/** What travels with a request and comes back with its answer. */
export interface AdEventUserData {
  adEventId: string;
  serialNumber: number;
  [field: string]: any;
}

/** Of all `MSG_AD_EVENT_…` messages. */
export interface AdEventPayload {
  adEventId: string;
  userData?: AdEventUserData;
}

const rowOf = (adEventId: string): Row | null | undefined => mgrCfg.quietGet('ad_event_db', adEventId);

/** Features offer and ask for ads by the name of an ad event, and hear of the end by message. */
export class mgrAd extends Manager {
  /** Videos that the host has ready. */
  static AD_VIDEO_VALID_COUNT = 1;

  static #serialNumber = 0;
  static #answered = new Set<number>();

  static override onLoad(): void {
    super.onLoad();
    this.AD_VIDEO_VALID_COUNT = 1;
    this.#serialNumber = 0;
    this.#answered = new Set();
    this.registerListeners({
      MSG_SDK_OPEN_ADV_RESULT: this.onMsgSdkOpenAdvResult,
      MSG_SDK_ADV_VALID_COUNT: this.onMsgSdkAdvValidCount,
    });
  }

  static getBannerHeight(): number {
    return 0;
  }

  /** Whether the ad of that event can be shown now. */
  static isAdTypeValid(adEventId: string): boolean {
    return rowOf(adEventId)?.advId !== ADV_ID.video || this.AD_VIDEO_VALID_COUNT > 0;
  }

  /** Whether a feature may offer that ad now. */
  static preCheckCanTriggerAdEvent(adEventId: string): boolean {
    return this.isAdEventHasChanceTrigger(adEventId);
  }

  static isAdEventHasChanceTrigger(adEventId: string): boolean {
    const row = rowOf(adEventId);
    if (!row || !this.isAdTypeValid(adEventId)) return false;
    return (row.ratioFromCopKey ? mgrSdk.getCopNumberValueByKey(row.ratioFromCopKey) : row.ratio) > 0;
  }

  /** true when the ad was asked for; the answer comes as a message. */
  static triggerAdEvent(adEventId: string, param?: object | null, bForce = false): true | undefined {
    const row = rowOf(adEventId);
    if (!row || !(bForce || this.preCheckCanTriggerAdEvent(adEventId))) return undefined;
    const userData = { ...row.param, ...param, adEventId, serialNumber: this.#serialNumber++ };
    mgrSdk.openAdv(row.advId, JSON.stringify(userData), String(row.adTag));
    this.sendMsg('MSG_AD_EVENT_REQUESTED', { adEventId, userData });
    return true;
  }

  static onMsgSdkOpenAdvResult({
    code,
    userData: text,
  }: {
    code?: number | string;
    userData?: string;
  }): void {
    let userData: AdEventUserData;
    try {
      userData = JSON.parse(text ?? '');
    } catch (error) {
      console.warn('an ad has ended that nobody asked for', text, error);
      return;
    }
    const row = rowOf(userData.adEventId);
    if (!row || this.#answered.has(userData.serialNumber)) return;
    this.#answered.add(userData.serialNumber);
    const name = Number(code) === row.successCode ? 'MSG_AD_EVENT_SUCCESSD' : 'MSG_AD_EVENT_FAILD';
    this.sendMsg(name, { adEventId: userData.adEventId, userData });
  }

  static onMsgSdkAdvValidCount({ video = 0 }: { video?: number }): void {
    this.AD_VIDEO_VALID_COUNT = video;
    this.sendMsg('MSG_AD_VIDEO_VALID_COUNT_CHANGED');
  }
}
