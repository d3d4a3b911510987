import { clock } from '#engine/time/clock';
import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { mgrAlu } from '../core/mgrAlu';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrChannel } from '../core/mgrChannel';
import { mgrGuide } from '../core/mgrGuide';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrTip } from '../core/mgrTip';
import { corePorts } from '../core/ports';
import { readUserData } from '../core/sdk/answers';
import { AdSilence, LONGEST_WAIT } from './events/AdSilence';
import { AdWaiting } from './events/AdWaiting';
import { payRewards } from './events/payRewards';
import { refusalText } from './events/refusalText';

declare global {
  interface Messages {
    MSG_AD_EVENT_REQUESTED: { adEventId: string; userData: AdEventUserData };
    MSG_AD_EVENT_SUCCESSD: AdEventPayload;
    MSG_AD_EVENT_FAILD: AdEventPayload;
    MSG_AD_EVENT_CANCELED: AdEventPayload;
    MSG_AD_VIDEO_VALID_COUNT_CHANGED: void;
  }
}

export enum ADV_ID {
  intert = '1',
  banner = '2',
  embed = '3',
  video = '4',
  h5 = '5',
}

/** @public For hosts' settings; the game itself never asks. */
export enum AD_MODE {
  close = 1,
  online = 2,
  mcprc = 3,
}

/** What travels with a request and comes back with its answer. */
export interface AdEventUserData {
  adEventId: string;
  serialNumber: number;
  /** When the page began that has asked. */
  pageTime: number;
  [field: string]: any;
}

/** Of all `MSG_AD_EVENT_…` messages. */
export interface AdEventPayload {
  adEventId: string;
  userData?: Partial<AdEventUserData> | null;
}

interface AdvResult {
  code?: number | string;
  msg?: string;
  userData?: unknown;
}

const NATIVE_BANNER_HEIGHT = 110;

type AdEventRow = Row<'ad_event_db'>;

const isVideo = (row?: AdEventRow | null): boolean => row?.advId === ADV_ID.video;
const rowOf = (adEventId: string): AdEventRow | null | undefined => mgrCfg.get('ad_event_db', adEventId);
const bucketOf = (row: AdEventRow): string => row.cdGroup || row.id;
const chanceOf = (row: AdEventRow): number =>
  row.ratioFromCopKey ? mgrSdk.getCopNumberValueByKey(row.ratioFromCopKey) : row.ratio;
const cdOf = (row: AdEventRow): number => (row.cdGroup ? mgrSdk.getCopNumberValueByKey(row.cdGroup) : 0);

/** Features offer and ask for ads by the name of an ad event, and hear of the end by message. */
export class mgrAd extends withRecord('ad', {
  /** By bucket: events of one group rest together. */
  lastFinishedTimes: entriesLike(0),
  dailyAdSuccessedCountDict: entriesLike(0),
  /** Watched for nothing: as many requests need no video. */
  owedVideos: entriesLike(0),
  todayNativeInsertScaleCount: 0,
  todayNativeInsertScaleIntervalCount: 0,
}) {
  static override place = 20;

  /** Videos that the host has ready. */
  static AD_VIDEO_VALID_COUNT = 1;
  static AD_EVENT_SERIAL_NUMBER = 0;
  static successedAdEventSerialNumbers = new Set<number>();

  /** Of the last video that was asked for. */
  static lastTriggerAdEventId: string | undefined;
  static lastTriggerAdEventParam: Partial<AdEventUserData> | null | undefined;

  /** Tells its requests from those of a page that was closed while a video played: serial numbers begin anew. */
  static #pageTime = 0;
  static #silence: AdSilence;
  static #waiting: AdWaiting;
  /** By ad event, the requests that have not paid. Whoever asks again replaces the older ones: of all answers one pays. */
  static #unpaid = new Map<string, number[]>();
  static #paidForClosedPages = new Set<string>();

  static {
    corePorts.canOfferVideo = (adEventId) => this.preCheckCanTriggerAdEvent(adEventId);
    mgrAlu.addValues({
      videoRmbFlag: () => Number(this.isVideoOn('video_free_rmb_name')),
      videoGoldFlag: () => Number(this.isVideoOn('video_free_gold_name')),
    });
  }

  static override onLoad(): void {
    super.onLoad();
    this.AD_VIDEO_VALID_COUNT = 1;
    this.AD_EVENT_SERIAL_NUMBER = 0;
    this.successedAdEventSerialNumbers = new Set();
    this.lastTriggerAdEventId = undefined;
    this.lastTriggerAdEventParam = undefined;
    this.#pageTime = clock.now();
    this.#silence = new AdSilence();
    this.#waiting = new AdWaiting((message) => this.sendMsg(message));
    this.#unpaid.clear();
    this.#paidForClosedPages.clear();
    this.registerListeners({
      MSG_SDK_OPEN_ADV_RESULT: this.onMsgSdkOpenAdvResult,
      MSG_SDK_ADV_VALID_COUNT: this.onMsgSdkAdvValidCount,
      // nobody on the new screen has asked for it
      MSG_WARP_SCENE_START: () => this.isAwaitingVideo() && this.discardLastTriggerAdEvent(),
    });
  }

  static override refreshDailyData(): void {
    this.todayNativeInsertScaleCount = 0;
    this.todayNativeInsertScaleIntervalCount = 0;
    this.dailyAdSuccessedCountDict = {};
    this.saveRecord();
  }

  static override cutTimes(): void {
    for (const [bucket, time] of Object.entries(this.lastFinishedTimes))
      this.lastFinishedTimes[bucket] = Tools.cutTime(time);
    this.saveRecord();
  }

  // ---- may it be offered ----

  /** Whether the host has ads of that kind; a video that is owed needs none. */
  static isAdTypeValid(adEventId: string): boolean {
    return !isVideo(rowOf(adEventId)) || this.AD_VIDEO_VALID_COUNT > 0 || !!this.owedVideos[adEventId];
  }

  /** Neither the host nor the operator has switched it off; it may rest, or be used up today. */
  static isVideoOn(adEventId: string): boolean {
    const row = rowOf(adEventId);
    if (!row || !(chanceOf(row) > 0) || !this.isAdTypeValid(adEventId)) return false;
    return this.getAdPresetRemainCount(adEventId) > 0;
  }

  static getAdEventRemainCount(adEventId: string): number {
    const row = rowOf(adEventId);
    if (!row || !mgrAlu.check(row.aluId) || !this.isAdTypeValid(adEventId) || !(chanceOf(row) > 0)) return 0;
    if (!row.remainCountCopKey) return 1;
    return Math.max(0, this.getAdPresetRemainCount(adEventId) - this.getDailySuccessedCount(adEventId));
  }

  /** The limit of a day. */
  static getAdPresetRemainCount(adEventId: string): number {
    const row = rowOf(adEventId);
    if (!row) return 0;
    return row.remainCountCopKey ? Math.max(0, mgrSdk.getCopNumberValueByKey(row.remainCountCopKey)) : 1;
  }

  static getDailySuccessedCount(adEventId: string): number {
    return this.dailyAdSuccessedCountDict[adEventId] ?? 0;
  }

  static getRewardRemainCount(rewardId: number | string): number {
    return this.getAdEventRemainCount(mgrCfg.get('ad_reward_db', rewardId, 'adEventId'));
  }

  /** The chance is drawn anew at each call. */
  static isAdEventHasChanceTrigger(adEventId: string): boolean {
    const obstacle = this.#obstacleTo(adEventId);
    if (obstacle) console.debug('no ad now:', adEventId, obstacle);
    return !obstacle;
  }

  static #obstacleTo(adEventId: string): string {
    const row = rowOf(adEventId);
    if (!row) return 'there is no such event';
    // a video is the player's own choice
    if (!isVideo(row) && mgrGuide.isGuiding()) return 'she is being taught';
    if (!this.isAdTypeValid(adEventId)) return 'the host has none';
    if (!mgrAlu.check(row.aluId)) return `the rule ${row.aluId}`;
    if (this.getAdEventRemainCount(adEventId) <= 0) return 'none left today';
    if (Tools.random(100) > chanceOf(row)) return 'chance';
    return row.wipeItemId > 0 && mgrPlayer.getItemAmount(row.wipeItemId) > 0 ? 'the player has paid' : '';
  }

  /** Whether a feature may offer that ad now. */
  static preCheckCanTriggerAdEvent(adEventId: string): boolean {
    if (!this.isAdEventHasChanceTrigger(adEventId)) return false;
    if (this.getAdEventRemainCd(adEventId) > 0) {
      console.debug('no ad now:', adEventId, 'it rests');
      return false;
    }
    if (rowOf(adEventId)!.bRecordCdWhenPreCheck) this.markFinished(adEventId);
    return true;
  }

  /** For a button that stays when its video can't be had. */
  static tellWhyNoVideo(adEventId: string): void {
    mgrTip.showMsgTip(refusalText(adEventId));
  }

  // ---- pauses ----

  /** Seconds that it rests after each time. */
  static getAdCd(adEventId: string): number {
    const row = rowOf(adEventId);
    if (!row) console.warn('  getAdCd nono adEventId=', adEventId);
    return row ? cdOf(row) : 0;
  }

  static getAdEventRemainCd(adEventId: string): number {
    const row = rowOf(adEventId);
    const cd = row ? cdOf(row) : 0;
    return cd > 0 ? Math.max(0, this.getLastFinishedTime(adEventId) + cd - Tools.time()) : 0;
  }

  static getLastFinishedTime(adEventId: string): number {
    const row = rowOf(adEventId);
    return (row && this.lastFinishedTimes[bucketOf(row)]) || 0;
  }

  /** The pause begins now. */
  static markFinished(adEventId: string): void {
    const row = rowOf(adEventId);
    if (!row) return;
    this.lastFinishedTimes[bucketOf(row)] = Tools.time();
    this.saveRecord();
  }

  // ---- asking for it ----

  /** true when the ad was asked for; the answer comes as a message, never within this call. */
  static triggerAdEvent(adEventId: string, param?: object | null, bForce = false): true | undefined {
    const row = rowOf(adEventId);
    if (!row) return undefined;
    if (!bForce) {
      if (!this.preCheckCanTriggerAdEvent(adEventId)) return undefined;
      // the check itself may have begun the pause
      if (this.getAdEventRemainCd(adEventId) > 0) {
        mgrTip.showMsgTip('冷却中,请稍后再试');
        return undefined;
      }
    }
    const serialNumber = this.AD_EVENT_SERIAL_NUMBER++;
    const pageTime = this.#pageTime;
    const userData: AdEventUserData = { ...row.param, ...param, adEventId, serialNumber, pageTime };
    if (row.bPauseSound) this.#silence.begin();
    if (row.bRecordCdWhenTrigger) this.markFinished(adEventId);
    if (isVideo(row)) {
      this.#unpaid.set(adEventId, [...(this.#unpaid.get(adEventId) ?? []), serialNumber]);
      this.lastTriggerAdEventId = adEventId;
      this.lastTriggerAdEventParam = param;
      this.showWaiting();
      this.startTimeoutTimer(LONGEST_WAIT);
    }
    this.#request(row, JSON.stringify(userData));
    this.sendMsg('MSG_AD_EVENT_REQUESTED', { adEventId, userData });
    return true;
  }

  /** Of the host, unless one is owed. */
  static #request(row: AdEventRow, userData: string): void {
    if (!this.owedVideos[row.id]) {
      mgrSdk.openAdv(row.advId, userData, String(row.adTag || 0));
      return;
    }
    Timer.callLater(0, () => {
      this.owedVideos[row.id]!--;
      this.onMsgSdkOpenAdvResult({ code: row.successCode, userData });
    });
  }

  static closeAdv(adEventId: string): void {
    const row = rowOf(adEventId);
    if (row) mgrSdk.closeAdv(row.advId);
  }

  static closeAdvByType(kind: keyof typeof ADV_ID): void {
    mgrSdk.closeAdv(ADV_ID[kind]);
  }

  // ---- answers ----

  static onMsgSdkOpenAdvResult({ code, msg, userData: sent }: AdvResult): void {
    const userData = readUserData(sent) as AdEventUserData | null;
    const row = userData && rowOf(userData.adEventId);
    if (!row) {
      console.warn('an ad has ended that nobody asked for', sent);
      return;
    }
    const { adEventId } = userData;
    const serialNumber = Math.trunc(Number(userData.serialNumber)) || 0;
    const unpaid = this.#unpaid.get(adEventId) ?? [];
    const answer = Number.parseInt(String(code), 10);
    const bSuccess = answer === row.successCode;
    if (isVideo(row) && Number(userData.pageTime ?? this.#pageTime) !== this.#pageTime) {
      if (bSuccess) this.#payClosedPage(row, userData);
      return;
    }
    if (this.successedAdEventSerialNumbers.has(serialNumber)) {
      console.warn(
        `mgrAd.onMsgSdkOpenAdvResult ad already do successd! adEventId=${adEventId}, serialNumber=${serialNumber}`,
      );
      return;
    }
    // a newer request goes on
    if (!bSuccess && unpaid.length && unpaid.at(-1) !== serialNumber) return;
    const bAwaited =
      this.isAwaitingVideo() && this.lastTriggerAdEventId === adEventId && unpaid.includes(serialNumber);
    if (bAwaited) this.#waiting.end();
    if (row.bPauseSound && !this.isAwaitingVideo()) this.#silence.end();
    if (answer === 1) this.markFinished(adEventId);
    if (bSuccess) {
      this.#pay(row, userData, [...unpaid, serialNumber]);
      return;
    }
    if (bAwaited) mgrTip.showMsgTip((Tools.isPlatformH5() && msg) || '广告播放失败!');
    this.sendMsg('MSG_AD_EVENT_FAILD', { adEventId, userData });
  }

  /** However late the answer comes, and whatever the limits say by now. */
  static #pay(row: AdEventRow, userData: AdEventUserData, serialNumbers: readonly number[]): void {
    const { adEventId } = userData;
    for (const each of serialNumbers) this.successedAdEventSerialNumbers.add(each);
    this.#unpaid.delete(adEventId);
    payRewards(row, userData);
    this.#count(row);
    this.sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId, userData });
  }

  static #count({ id, remainCountCopKey }: AdEventRow): void {
    if (!remainCountCopKey) return;
    this.dailyAdSuccessedCountDict[id] = this.getDailySuccessedCount(id) + 1;
    this.saveRecord();
  }

  /** A phone short of memory may close the page beneath a video. Who had asked is gone. */
  static #payClosedPage(row: AdEventRow, userData: AdEventUserData): void {
    const request = `${userData.pageTime} ${userData.serialNumber}`;
    if (this.#paidForClosedPages.has(request)) return;
    this.#paidForClosedPages.add(request);
    this.markFinished(row.id);
    this.#count(row);
    if (!payRewards(row, userData)) this.oweVideo(row.id);
  }

  /** Nothing could be given for a video that was watched: it counts next time, and nothing is used up. */
  static oweVideo(adEventId: string): void {
    const row = rowOf(adEventId);
    if (!row) return;
    this.owedVideos[adEventId] = (this.owedVideos[adEventId] ?? 0) + 1;
    // a day may have begun since it was counted
    const count = this.getDailySuccessedCount(adEventId);
    if (count) this.dailyAdSuccessedCountDict[adEventId] = count - 1;
    delete this.lastFinishedTimes[bucketOf(row)];
    this.saveRecord();
    mgrTip.showMsgTip('视频记下啦，下次不用再看~');
  }

  static onMsgSdkAdvValidCount({ video = 0 }: { video?: number }): void {
    this.AD_VIDEO_VALID_COUNT = video;
    this.sendMsg('MSG_AD_VIDEO_VALID_COUNT_CHANGED');
  }

  // ---- one video is awaited at a time: its dialogs ask here ----

  /** What runs out stands still meanwhile. */
  static isAwaitingVideo(): boolean {
    return this.#waiting.isOn;
  }

  static retryLastTriggerAdEvent(): void {
    if (this.lastTriggerAdEventId)
      this.triggerAdEvent(this.lastTriggerAdEventId, this.lastTriggerAdEventParam, true);
    else console.warn('mgrAd.retryLastTriggerAdEvent lastTriggerAdEventId not found!');
  }

  /** She waits no longer; should it still come, it pays. */
  static discardLastTriggerAdEvent(): void {
    const adEventId = this.lastTriggerAdEventId;
    if (!adEventId) {
      console.warn('mgrAd.discardLastTriggerAdEvent lastTriggerAdEventId not found!');
      return;
    }
    this.#waiting.end();
    if (rowOf(adEventId)?.bPauseSound) this.#silence.end();
    this.sendMsg('MSG_AD_EVENT_CANCELED', { adEventId, userData: this.lastTriggerAdEventParam });
  }

  static startTimeoutTimer(seconds: number): void {
    this.#waiting.startTimer(seconds);
  }
  static stopTimeoutTimer(): void {
    this.#waiting.stopTimer();
  }
  static showWaiting(): void {
    this.#waiting.showWaiting();
  }
  static hideWaiting(): void {
    this.#waiting.hideWaiting();
  }
  static showFaild(): void {
    this.#waiting.showFaild();
  }
  static hideFaild(): void {
    this.#waiting.hideFaild();
  }
  static isShowWaiting(): boolean {
    return this.#waiting.bWaiting;
  }
  static isShowFailding(): boolean {
    return this.#waiting.bFailding;
  }

  // ---- banners ----

  /** Kept free for one at the foot of the screen. */
  static getBannerHeight(): number {
    if (!Tools.isPlatformH5()) return NATIVE_BANNER_HEIGHT;
    return (
      Const.APP_NAME_2_BANNER_HEIGHT_DICT[mgrChannel.getChannelName()] ??
      mgrSdk.getCopNumberValueByKey('ad_banner_holderplace_height')
    );
  }

  // banners and full-screen pauses follow the open views; who still asks for them gets nothing
  static showIntAd(_adEventId: string): void {}
  static showViewEnterAd(): void {}
  static showBannerAd(): void {}
  static closeBannerAd(): void {}
}
