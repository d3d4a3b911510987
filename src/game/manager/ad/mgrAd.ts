import type { AdEventId } from '#content';
import { clock } from '#engine/time/clock';
import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike, listLike } from '#zuframework/utils/readRecord';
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
import { AdLedger } from './events/AdLedger';
import { AdSilence, LONGEST_WAIT } from './events/AdSilence';
import { AdWaiting } from './events/AdWaiting';
import { payRewards } from './events/payRewards';
import { refusalText } from './events/refusalText';

declare global {
  interface Messages {
    MSG_AD_EVENT_REQUESTED: { adEventId: AdEventId; userData: AdEventUserData };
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
  adEventId: AdEventId;
  serialNumber: number;
  /** When the page that has asked was opened. */
  pageTime: number;
  [field: string]: any;
}

/** What the `MSG_AD_EVENT_…` messages carry. */
export interface AdEventPayload {
  adEventId: AdEventId;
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

/** Plays ads. Features ask by the id of an ad event, a row of `ad_event_db`, and hear of the result by message. */
export class mgrAd extends withRecord('ad', {
  /** By cool-down group, or by event where it has none. */
  lastFinishedTimes: entriesLike(0),
  dailyAdSuccessedCountDict: entriesLike(0),
  /** Videos that were watched but could not be rewarded. The next requests succeed without one. */
  owedVideos: entriesLike(0),
  /** Requested videos that have not paid yet, by event and page. */
  unpaidVideos: listLike(''),
  todayNativeInsertScaleCount: 0,
  todayNativeInsertScaleIntervalCount: 0,
}) {
  static override place = 20;

  /** How many videos the host has ready. */
  static AD_VIDEO_VALID_COUNT = 1;
  static AD_EVENT_SERIAL_NUMBER = 0;

  /** The last request for a video. */
  static lastTriggerAdEventId: AdEventId | undefined;
  static lastTriggerAdEventParam: Partial<AdEventUserData> | null | undefined;

  /** When this page was opened. */
  static #pageTime = 0;
  static #ledger: AdLedger;
  static #silence: AdSilence;
  static #waiting: AdWaiting;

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
    this.lastTriggerAdEventId = undefined;
    this.lastTriggerAdEventParam = undefined;
    this.#pageTime = clock.now();
    this.#ledger = new AdLedger();
    this.#silence = new AdSilence();
    this.#waiting = new AdWaiting((message) => this.sendMsg(message));
    this.registerListeners({
      MSG_SDK_OPEN_ADV_RESULT: this.onMsgSdkOpenAdvResult,
      MSG_SDK_ADV_VALID_COUNT: this.onMsgSdkAdvValidCount,
      // the screen that has asked for the video is being closed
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

  /** Whether the host can play that kind of ad, or a video is owed, so that none has to be played. */
  static isAdTypeValid(adEventId: AdEventId): boolean {
    return !isVideo(rowOf(adEventId)) || this.AD_VIDEO_VALID_COUNT > 0 || this.#ledger.owes(adEventId);
  }

  /** Whether neither host nor operator has switched the video off. It may still be unavailable right now. */
  static isVideoOn(adEventId: AdEventId): boolean {
    return this.isVideoAllowed(adEventId) && this.isAdTypeValid(adEventId);
  }

  /** Whether no operator has switched the video off. */
  static isVideoAllowed(adEventId: AdEventId): boolean {
    const row = rowOf(adEventId);
    return !!row && chanceOf(row) > 0 && this.getAdPresetRemainCount(adEventId) > 0;
  }

  static getAdEventRemainCount(adEventId: AdEventId): number {
    const row = rowOf(adEventId);
    if (!row || !mgrAlu.check(row.aluId) || !this.isAdTypeValid(adEventId) || !(chanceOf(row) > 0)) return 0;
    if (!row.remainCountCopKey) return 1;
    return Math.max(0, this.getAdPresetRemainCount(adEventId) - this.getDailySuccessedCount(adEventId));
  }

  /** How often a day it may be watched. */
  static getAdPresetRemainCount(adEventId: AdEventId): number {
    const row = rowOf(adEventId);
    if (!row) return 0;
    return row.remainCountCopKey ? Math.max(0, mgrSdk.getCopNumberValueByKey(row.remainCountCopKey)) : 1;
  }

  static getDailySuccessedCount(adEventId: AdEventId): number {
    return this.dailyAdSuccessedCountDict[adEventId] ?? 0;
  }

  /** Whether it has been watched as often as a day allows. One that is switched off isn't back tomorrow, either. */
  static isUsedUp(adEventId: AdEventId): boolean {
    const most = this.getAdPresetRemainCount(adEventId);
    return most > 0 && this.getDailySuccessedCount(adEventId) >= most;
  }

  static getRewardRemainCount(rewardId: number | string): number {
    return this.getAdEventRemainCount(mgrCfg.get('ad_reward_db', rewardId, 'adEventId'));
  }

  /** Each call draws the event's chance anew. */
  static isAdEventHasChanceTrigger(adEventId: AdEventId): boolean {
    const obstacle = this.#obstacleTo(adEventId);
    if (obstacle) console.debug('no ad now:', adEventId, obstacle);
    return !obstacle;
  }

  /** Why the ad can't be shown, for the log; '' if it can. */
  static #obstacleTo(adEventId: AdEventId): string {
    const row = rowOf(adEventId);
    if (!row) return 'there is no such event';
    // only videos may interrupt a tutorial: the player chooses them herself
    if (!isVideo(row) && mgrGuide.isGuiding()) return 'a tutorial runs';
    if (!this.isAdTypeValid(adEventId)) return 'the host has none';
    if (!mgrAlu.check(row.aluId)) return `the rule ${row.aluId}`;
    if (this.getAdEventRemainCount(adEventId) <= 0) return 'none left today';
    if (Tools.random(100) > chanceOf(row)) return 'chance';
    return row.wipeItemId > 0 && mgrPlayer.getItemAmount(row.wipeItemId) > 0 ? 'the player has paid' : '';
  }

  /** Whether a feature may offer that ad now. */
  static preCheckCanTriggerAdEvent(adEventId: AdEventId): boolean {
    if (!this.isAdEventHasChanceTrigger(adEventId)) return false;
    if (this.getAdEventRemainCd(adEventId) > 0) {
      console.debug('no ad now:', adEventId, 'it cools down');
      return false;
    }
    if (rowOf(adEventId)!.bRecordCdWhenPreCheck) this.markFinished(adEventId);
    return true;
  }

  /** For buttons that stay visible while their video isn't available. */
  static tellWhyNoVideo(adEventId: AdEventId): void {
    mgrTip.showMsgTip(refusalText(adEventId));
  }

  // ---- cool-down ----

  /** Seconds of cool-down after each time. */
  static getAdCd(adEventId: AdEventId): number {
    const row = rowOf(adEventId);
    if (!row) console.warn('  getAdCd nono adEventId=', adEventId);
    return row ? cdOf(row) : 0;
  }

  static getAdEventRemainCd(adEventId: AdEventId): number {
    const row = rowOf(adEventId);
    const cd = row ? cdOf(row) : 0;
    return cd > 0 ? Math.max(0, this.getLastFinishedTime(adEventId) + cd - Tools.time()) : 0;
  }

  static getLastFinishedTime(adEventId: AdEventId): number {
    const row = rowOf(adEventId);
    return (row && this.lastFinishedTimes[bucketOf(row)]) || 0;
  }

  /** Starts the cool-down. */
  static markFinished(adEventId: AdEventId): void {
    const row = rowOf(adEventId);
    if (!row) return;
    this.lastFinishedTimes[bucketOf(row)] = Tools.time();
    this.saveRecord();
  }

  // ---- requests ----

  /** Returns true if the ad was requested. The result comes as a message, never within this call. */
  static triggerAdEvent(adEventId: AdEventId, param?: object | null, bForce = false): true | undefined {
    const row = rowOf(adEventId);
    if (!row) return undefined;
    if (!bForce) {
      if (!this.preCheckCanTriggerAdEvent(adEventId)) return undefined;
      // the check itself may have started the cool-down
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
    this.#ledger.ask(userData, isVideo(row));
    if (isVideo(row)) {
      this.lastTriggerAdEventId = adEventId;
      this.lastTriggerAdEventParam = param;
      this.showWaiting();
      this.startTimeoutTimer(LONGEST_WAIT);
    }
    this.#request(row, JSON.stringify(userData));
    this.sendMsg('MSG_AD_EVENT_REQUESTED', { adEventId, userData });
    return true;
  }

  /** Asks the host, unless a video is owed: then the request simply succeeds. */
  static #request(row: AdEventRow, userData: string): void {
    if (!this.#ledger.owes(row.id)) {
      mgrSdk.openAdv(row.advId, userData, String(row.adTag || 0));
      return;
    }
    Timer.callLater(0, () => {
      this.#ledger.redeem(row.id);
      this.onMsgSdkOpenAdvResult({ code: row.successCode, userData });
    });
  }

  static closeAdv(adEventId: AdEventId): void {
    const row = rowOf(adEventId);
    if (row) mgrSdk.closeAdv(row.advId);
  }

  static closeAdvByType(kind: keyof typeof ADV_ID): void {
    mgrSdk.closeAdv(ADV_ID[kind]);
  }

  // ---- answers ----

  /** Whether the page that has sent the request is gone. */
  static isOfClosedPage({ pageTime = this.#pageTime }: Partial<AdEventUserData>): boolean {
    return Number(pageTime) !== this.#pageTime;
  }

  static onMsgSdkOpenAdvResult({ code, msg, userData: sent }: AdvResult): void {
    // some hosts return only the event: then it is about the latest request
    const userData = {
      serialNumber: Infinity,
      pageTime: this.#pageTime,
      ...readUserData(sent),
    } as AdEventUserData;
    const { adEventId, serialNumber } = userData;
    const row = adEventId && rowOf(adEventId);
    if (!row) {
      console.warn('an ad has ended that nobody asked for', sent);
      return;
    }
    if (!this.#ledger.isUnpaid(userData)) {
      console.warn(
        `mgrAd.onMsgSdkOpenAdvResult ad already do successd! adEventId=${adEventId}, serialNumber=${serialNumber}`,
      );
      return;
    }
    const answer = Number.parseInt(String(code), 10);
    const bSuccess = answer === row.successCode;
    // the player has asked again since, and that request is still running
    if (!bSuccess && !this.#ledger.isLatest(userData)) return;
    const bAwaited =
      this.isAwaitingVideo() && this.lastTriggerAdEventId === adEventId && !this.isOfClosedPage(userData);
    if (bAwaited) this.#waiting.end();
    if (row.bPauseSound && !this.isAwaitingVideo()) this.#silence.end();
    if (answer === 1) this.markFinished(adEventId);
    if (bSuccess) {
      this.#pay(row, userData);
      return;
    }
    if (bAwaited) mgrTip.showMsgTip((Tools.isPlatformH5() && msg) || '广告播放失败!');
    this.sendMsg('MSG_AD_EVENT_FAILD', { adEventId, userData });
  }

  /**
   * Pays even if the answer comes late and the limit of the day has been reached meanwhile. A phone short of memory may have
   * closed the page during the video. Then whoever had asked is gone, and only rewards that are named in the request or the
   * table can be paid.
   */
  static #pay(row: AdEventRow, userData: AdEventUserData): void {
    const { id, remainCountCopKey } = row;
    if (remainCountCopKey) this.dailyAdSuccessedCountDict[id] = this.getDailySuccessedCount(id) + 1;
    this.#ledger.pay(userData);
    const bRewarded = payRewards(row, userData);
    if (!this.isOfClosedPage(userData)) this.sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId: id, userData });
    else if (!bRewarded) this.oweVideo(id);
  }

  /** For a watched video that could not be rewarded: the next request needs none, and this one doesn't count as used. */
  static oweVideo(adEventId: AdEventId): void {
    const row = rowOf(adEventId);
    if (!row) return;
    this.#ledger.owe(adEventId);
    // 0 if a new day has begun since it was counted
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

  // ---- waiting for a video, of which there is one at a time ----

  /** While this is true, countdowns of the game stand still. */
  static isAwaitingVideo(): boolean {
    return this.#waiting.isOn;
  }

  static retryLastTriggerAdEvent(): void {
    if (this.lastTriggerAdEventId)
      this.triggerAdEvent(this.lastTriggerAdEventId, this.lastTriggerAdEventParam, true);
    else console.warn('mgrAd.retryLastTriggerAdEvent lastTriggerAdEventId not found!');
  }

  /** The player gives up waiting. If the video still succeeds later, it is rewarded all the same. */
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

  /** The height that views keep free for a banner at the bottom of the screen. */
  static getBannerHeight(): number {
    if (!Tools.isPlatformH5()) return NATIVE_BANNER_HEIGHT;
    return (
      Const.APP_NAME_2_BANNER_HEIGHT_DICT[mgrChannel.getChannelName()] ??
      mgrSdk.getCopNumberValueByKey('ad_banner_holderplace_height')
    );
  }

  // `mgrBannerInt` shows banners and full-screen ads by itself, so requests for them do nothing
  static showIntAd(_adEventId: string): void {}
  static showViewEnterAd(): void {}
  static showBannerAd(): void {}
  static closeBannerAd(): void {}
}
