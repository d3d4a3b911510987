import type { AdEventId } from '#content';
import { guard } from '#engine/report';
import type { Node } from '#engine/scene/Node';
import { Manager } from '#zuframework/manager/Manager';
import { LifeCycleMonitor } from '#zuframework/utils/LifeCycleMonitor';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrSdk } from '../core/mgrSdk';
import { type AdEventUserData, mgrAd } from './mgrAd';
import { mgrNativeAdSdk, type NativeData } from './mgrNativeAdSdk';

declare global {
  interface Messages {
    MSG_NATIVE_DATA_REFRESH: { advId: string };
  }
}

export type { NativeData };

/** Native ads are drawn by the game itself: in the banner, in a dialog of their own, or embedded in a screen. */
export enum NATIVE_AD_TYPE {
  banner = 1,
  insert = 2,
  embed = 3,
}

type UserData = Partial<AdEventUserData>;
type Refresh = (data?: NativeData) => void;

interface Registration {
  fun?: Refresh;
  node?: Node;
  /** From the latest answer; sent back with clicks and closes. */
  userData?: UserData;
}

interface RefreshMessage {
  advId: string;
  userData: UserData;
}

/** Seconds. A view that has closed may be followed by another one for the same ad. */
const CLEANUP_PAUSE = 0.3;
const INSERT_DIALOGS = ['vNativeDialog', 'vNativeDialog1'] as const;

const rowOf = (adEventId?: AdEventId): Row<'ad_event_db'> | null | undefined =>
  adEventId ? mgrCfg.get('ad_event_db', adEventId) : null;

/** Connects native ads with the nodes that show them, and tells the host when one is tapped or closed. */
export class mgrAdNative extends Manager {
  static override place = 26;
  static nativeBannerRefreshFun = new Map<AdEventId, Registration>();
  /** The serial number of the latest request, by ad event. */
  static #requested = new Map<string, number>();
  /** The first serial number of the present screen. Earlier requests come from screens that have closed or are covered. */
  static #firstOfScreen = 0;

  static override onLoad(): void {
    super.onLoad();
    this.nativeBannerRefreshFun = new Map();
    this.#requested = new Map();
    this.#firstOfScreen = 0;
    const forgetRequests = () => {
      this.#firstOfScreen = mgrAd.AD_EVENT_SERIAL_NUMBER;
    };
    this.registerListeners({
      MSG_WARP_SCENE_START: forgetRequests,
      // also an ad itself, as its host may repeat the answer; but no banner, which counts as closed
      MSG_DIALOG_ONLOAD: ({ dialog }) => dialog.bClosing || forgetRequests(),
      MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH: this.onMsgNativeDataRefresh,
      MSG_AD_EVENT_REQUESTED: this.onMsgAdEventRequested,
    });
    this.requestSomeNativeAdAtStart();
  }

  static requestSomeNativeAdAtStart(): void {}

  static getNativeDataByAdEventId(adEventId: AdEventId): NativeData | undefined {
    const row = rowOf(adEventId);
    return row ? mgrNativeAdSdk.getNativeDataByNativeType(row.advId) : undefined;
  }

  // ---- the nodes that show ads ----

  /** Shows the event's ad on the node. `refresh` is called with its data, or without any while there is none. */
  static registerNativeBannerRefreshFun(adEventId: AdEventId, refresh: Refresh, node: Node): void {
    const row = rowOf(adEventId);
    if (!row || !node.isValid) return;
    const { userData } = this.nativeBannerRefreshFun.get(adEventId) ?? {};
    this.nativeBannerRefreshFun.set(adEventId, { fun: refresh, node, userData });
    Tools.registerTouchHandler(node, (event) => {
      // its buttons have handlers of their own
      if (event.isClick() && event.target === node && this.#userDataOf(adEventId))
        this.clickNative(adEventId);
    });
    node.addComponent(LifeCycleMonitor, (life) => {
      life.setOnDestroyCallback(() => Timer.callLater(CLEANUP_PAUSE, () => this.#onGone(adEventId, row)));
    });
    mgrAd.triggerAdEvent(adEventId);
    this.sendMsg('MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH', { advId: row.advId, userData: { adEventId } });
  }

  /** Closes the ad, unless another node shows the same kind by now. */
  static #onGone(adEventId: AdEventId, { advId }: Row<'ad_event_db'>): void {
    if (!this.#placesOf(advId).length) this.onNativeAdViewClenup(adEventId, true, false);
  }

  static #userDataOf(adEventId: AdEventId): UserData | undefined {
    return this.nativeBannerRefreshFun.get(adEventId)?.userData;
  }

  /** The existing nodes that show this kind of ad. */
  static #placesOf(advId: string): [adEventId: AdEventId, node: Node][] {
    return [...this.nativeBannerRefreshFun].flatMap(([adEventId, { node }]) =>
      node?.isValid && rowOf(adEventId)?.advId === advId ? [[adEventId, node]] : [],
    );
  }

  static refreshNativeBanner(adEventId: AdEventId): void {
    const { fun, node } = this.nativeBannerRefreshFun.get(adEventId) ?? {};
    if (!fun) {
      console.warn('mgrAdNative.refreshNativeBanner: nobody shows this ad', adEventId);
      return;
    }
    if (node!.isValid)
      guard(`the native ad ${adEventId}`, () => fun(this.getNativeDataByAdEventId(adEventId)));
  }

  // ---- ads from the host ----

  static onMsgNativeDataRefresh({ advId, userData }: RefreshMessage): void {
    const { adEventId } = userData;
    const row = rowOf(adEventId);
    if (!row) return;
    const entry = this.nativeBannerRefreshFun.get(adEventId!) ?? {};
    entry.userData = userData;
    this.nativeBannerRefreshFun.set(adEventId!, entry);
    this.#refreshPlaces(advId);
    const data = this.getNativeDataByAdEventId(adEventId!);
    if (data?.url) this.#loadPicture(data, row, userData);
  }

  static #refreshPlaces(advId: string): void {
    this.sendMsg('MSG_NATIVE_DATA_REFRESH', { advId });
    for (const [adEventId] of this.#placesOf(advId)) this.refreshNativeBanner(adEventId);
  }

  /** An embedded ad needs its picture only while a node shows it. Pictures of banners and inserts always load. */
  static #loadPicture(data: NativeData, { advId, nativeType }: Row<'ad_event_db'>, userData: UserData): void {
    const bInsert = nativeType === NATIVE_AD_TYPE.insert;
    if (data.spriteFrame && !bInsert) return;
    const bAlways = bInsert || nativeType === NATIVE_AD_TYPE.banner;
    const callers = bAlways ? [null] : this.#placesOf(advId).map(([, node]) => node);
    for (const caller of callers)
      mgrDirector.loadRes(
        data.url!,
        'frame',
        (error, frame) => {
          if (error) console.warn('mgrAdNative: the picture does not load', data.url, error);
          data.spriteFrame = frame;
          const bLatest = mgrNativeAdSdk.getNativeDataByNativeType(advId) === data;
          if (!error && bInsert && bLatest) this.#openInsert(userData);
          this.#refreshPlaces(advId);
        },
        caller,
      );
  }

  /** A full-screen ad that comes late must not cover what has opened meanwhile, nor a tutorial. */
  static isTooLate(userData: UserData): boolean {
    const { serialNumber = Infinity } = userData;
    return mgrAd.isOfClosedPage(userData) || serialNumber < this.#firstOfScreen || mgrGuide.isGuiding();
  }

  static #openInsert(userData: UserData): void {
    if (this.isTooLate(userData)) {
      this.onNativeAdViewClenup(userData.adEventId!, true, false);
      return;
    }
    const mode = mgrSdk.getCopNumberValueByKey('native_insert_show_mode');
    const name = INSERT_DIALOGS[mode - 2] ?? INSERT_DIALOGS[Tools.random(2) - 1]!;
    mgrDirector.openDialog(name, { adEventId: userData.adEventId! }, true);
  }

  // ---- taps and closing ----

  /** Tells the host that the event's ad was tapped. */
  static clickNative(adEventId: AdEventId): void {
    const row = rowOf(adEventId);
    if (row) mgrNativeAdSdk.onClickNativeAd(row.advId, this.#userDataOf(adEventId) ?? {}, row.adTag || 0);
  }

  /** Tells the host that the event's ad is no longer shown. `closeType`: whether the player closed it. */
  static onNativeAdViewClenup(adEventId: AdEventId, bClean = false, closeType?: boolean): void {
    const row = rowOf(adEventId);
    if (!row || !this.getNativeDataByAdEventId(adEventId)) return;
    if (bClean) mgrNativeAdSdk.cleanNativeDataByNativeType(row.advId);
    mgrNativeAdSdk.onCloseNativeAd(row.advId, this.#userDataOf(adEventId) ?? {}, adEventId, closeType);
  }

  static onMsgAdEventRequested({ adEventId, userData }: Messages['MSG_AD_EVENT_REQUESTED']): void {
    this.#requested.set(adEventId, userData.serialNumber);
  }

  /** Asks for a new ad in place of one that was tapped, unless that has been done since. */
  static __invokeRefreshData({ adEventId, serialNumber }: UserData): void {
    const type = rowOf(adEventId)?.nativeType;
    if (type !== NATIVE_AD_TYPE.embed && type !== NATIVE_AD_TYPE.banner) return;
    const latest = this.#requested.get(adEventId!);
    if (latest === undefined || serialNumber === undefined || latest <= serialNumber)
      this.__invokeClientRefresh(adEventId!, true);
  }

  static __invokeClientRefresh(adEventId: AdEventId, bForce: boolean): void {
    mgrAd.triggerAdEvent(adEventId, null, bForce);
  }
}
