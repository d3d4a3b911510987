/*
 * Keeps a stack of the open views that decide about the banner, and shows the banner chosen by the
 * view on top. An opening dialog or a completed warp is looked up in the config, put on the stack
 * and may ask for a full-screen ad; then the banner is adapted to the top entry. When the top view
 * closes, the one below decides; when a warp starts, banner and stack are dropped. The event and
 * the node of the present banner are two fields that showing sets together and closing clears
 * together.
 */
import type { AdEventId } from '#content';
import { guard } from '#engine/report';
import { Const } from '#game/Const';
import type { vNativeBanner } from '#game/view/node/ad/vNativeBanner';
import { Manager } from '#zuframework/manager/Manager';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrSdk } from '../core/mgrSdk';
import { corePorts } from '../core/ports';
import { mgrAd } from './mgrAd';
import { mgrAdNative } from './mgrAdNative';

declare global {
  interface Messages {
    MSG_WARP_SCENE_COMPLETED: LoadMessage;
  }
}

interface ViewInfo {
  bannerStatus: number;
  /** Set if the view shows a banner. */
  bannerEventId?: AdEventId;
  /** Set if a full-screen ad may open with the view now. */
  intEventId?: AdEventId;
  sceneFlag: number;
}

/** An open view that decides about the banner while it is on top. */
interface Entry {
  sceneFlag: number;
  viewName: string;
  /**
   * Chosen when the view opens and kept, so the chance is not drawn again each time the view comes
   * to the top. If it was left empty, `adaptBanner` may fill it after another view has closed.
   */
  bannerEventId?: AdEventId;
  /**
   * It is 0 if the opening message names none. `onMsgDialogClose` ignores 0, so such an entry
   * stays until the whole stack is emptied.
   */
  customUuid: number;
  zIndex: number;
}

interface LoadMessage {
  viewName?: string;
  customUuid?: number;
  zIndex?: number;
  sceneFlag?: number;
  /**
   * Holds back only the full-screen ad; the view still decides about the banner.
   */
  bDisableInt?: boolean;
}

interface CloseMessage {
  customUuid?: number;
  /**
   * The view still leaves the stack, but the banner stays as it is.
   */
  bDisableAdaptBanner?: boolean;
}

const rowOf = (viewName: string): Row<'ad_banner_int_ui_db'> | null | undefined =>
  mgrCfg.get('ad_banner_int_ui_db', viewName);
/** Most views have no room for a banner: they name an event that does not exist. */
const isEvent = (id: string): id is AdEventId => !!mgrCfg.get('ad_event_db', id);
const mayCome = (id: string): id is AdEventId => isEvent(id) && mgrAd.preCheckCanTriggerAdEvent(id);
const param = (key: string): number => mgrSdk.getCopNumberValueByKey(key);

/** Shows banners at the bottom of the screen and full-screen ads, as `ad_banner_int_ui_db` says for each view. */
export class mgrBannerInt extends Manager {
  static override place = 36;

  /** The last one is on top. */
  static bannerViewNameStack: Entry[] = [];
  static currShowingBannerEventId: AdEventId | undefined;
  static bannerDialog: vNativeBanner | null = null;
  /**
   * Closing a banner does not touch it, so the gap in `showBanner` counts from the last opening.
   */
  static lastOpenBannerTime = 0;
  /** When the player last closed the banner, by view. */
  static userClosedNativeBannerTimeViewNameDict = new Map<string, number>();

  static {
    // The port receives a function, so height and visibility are read afresh whenever somebody
    // asks.
    corePorts.banner = () => ({ height: mgrAd.getBannerHeight(), bShown: !!this.bannerDialog });
  }

  static override onLoad(): void {
    super.onLoad();
    this.bannerViewNameStack = [];
    this.currShowingBannerEventId = undefined;
    this.bannerDialog = null;
    this.lastOpenBannerTime = 0;
    this.userClosedNativeBannerTimeViewNameDict = new Map();
    this.registerListeners({
      MSG_DIALOG_ONLOAD: this.onViewOpen,
      MSG_DIALOG_CLOSE: this.onMsgDialogClose,
      MSG_WARP_SCENE_START: this.cleanBanner,
      MSG_WARP_SCENE_COMPLETED: this.onMsgWarpSceneCompleted,
      MSG_USER_CLOSE_NATIVE_BANNER: this.onMsgUserCloseNativeBanner,
      MSG_NATIVE_DATA_REFRESH: this.onMsgNativeDataRefresh,
    });
  }

  // ---- what a view wants ----

  /** Whether the view may show a banner. Each call draws the chance anew. */
  static isBannerView(viewName: string): boolean {
    const bannerEventId = rowOf(viewName)?.bannerEventId ?? '';
    return isEvent(bannerEventId) && mgrAd.isAdEventHasChanceTrigger(bannerEventId);
  }

  static isUserClosedNativeBanner(viewName: string): boolean {
    const time = this.userClosedNativeBannerTimeViewNameDict.get(viewName);
    // A view without an entry was not closed by the player. The length of the gap is read at each
    // call, so a changed setting also applies to earlier closings.
    return time !== undefined && !Tools.hasPassed(time, param('banner_user_closed_valid_gap'));
  }

  /** Each call draws the chances anew, and may start the cool-down of an ad. */
  static getAdInfoByViewName(viewName: string): ViewInfo {
    const { VIEW_BANNER_STATUS_NOTHING, VIEW_BANNER_STATUS_OPEN, VIEW_BANNER_STATUS_CLOSE } = Const;
    // A view without a name stays off the stack and leaves the present banner alone. A named view
    // without a row is different: it gets the CLOSE status, goes on the stack and keeps the banner
    // away while it is on top.
    if (!viewName) return { bannerStatus: VIEW_BANNER_STATUS_NOTHING, sceneFlag: 0 };
    const row = rowOf(viewName);
    if (!row) return { bannerStatus: VIEW_BANNER_STATUS_CLOSE, sceneFlag: 0 };
    const { bannerEventId, sceneFlag } = row;
    const info: ViewInfo = { bannerStatus: VIEW_BANNER_STATUS_CLOSE, sceneFlag };
    // Tested before `#hasBanner`, so that no banner chance is drawn for a view that doesn't care.
    // Its full-screen ad is still considered below.
    if (row.bBannerDoNothing) info.bannerStatus = VIEW_BANNER_STATUS_NOTHING;
    else if (this.#hasBanner(viewName, row))
      Object.assign(info, { bannerStatus: VIEW_BANNER_STATUS_OPEN, bannerEventId });
    if (mayCome(row.intEventId)) info.intEventId = row.intEventId;
    return info;
  }

  static #hasBanner(
    viewName: string,
    { bannerEventId, bannerMuteEventId }: Row<'ad_banner_int_ui_db'>,
  ): boolean {
    if (!mayCome(bannerEventId)) return false;
    // The mute event works in reverse: if its chance comes up, the banner stays away.
    if (isEvent(bannerMuteEventId) && mgrAd.isAdEventHasChanceTrigger(bannerMuteEventId)) return false;
    return !this.isUserClosedNativeBanner(viewName);
  }

  // ---- views come and go ----

  static onViewOpen({ viewName = '', customUuid, zIndex, sceneFlag, bDisableInt }: LoadMessage): void {
    // Takes the part after the last dot: `a.b.vShop` becomes `vShop`. A name without a dot, or
    // with its only dot in front, stays whole.
    const dot = viewName.lastIndexOf('.');
    const name = dot > 0 ? viewName.slice(dot + 1) : viewName;
    const info = this.getAdInfoByViewName(name);
    const bDecides = info.bannerStatus !== Const.VIEW_BANNER_STATUS_NOTHING;
    // The entry goes on the stack even if the full-screen ad below mutes the banner. Its chosen
    // event is then still there when the view comes to the top again after another one has closed.
    if (bDecides)
      this.#push({
        sceneFlag: sceneFlag || info.sceneFlag,
        viewName: name,
        bannerEventId: info.bannerEventId,
        customUuid: customUuid ?? 0,
        zIndex: zIndex ?? 0,
      });
    if (info.intEventId && !bDisableInt) {
      mgrAd.triggerAdEvent(info.intEventId, null, true);
      if (param('b_int_banner_mute') === 1) {
        this.closeBannerOnce();
        return;
      }
    }
    if (bDecides) this.adaptBanner();
  }

  static #push(entry: Entry): void {
    // The three keys decide the place, `sceneFlag` first and `customUuid` last, so a new entry
    // need not end up on top. `adaptBanner` may then decide for another view than the one just
    // opened.
    const order = ['-sceneFlag', 'zIndex', 'customUuid'] as const;
    this.bannerViewNameStack = Tools.sortArrayByField([...this.bannerViewNameStack, entry], order);
  }

  static onMsgDialogClose({ customUuid, bDisableAdaptBanner }: CloseMessage): void {
    if (!customUuid) return;
    const stack = this.bannerViewNameStack;
    const at = stack.findLastIndex((entry) => entry.customUuid === customUuid);
    if (at < 0) return;
    stack.splice(at, 1);
    // After the removal, `at` equals the length only if the top entry went. Of three entries,
    // removing index 2 leaves length 2 and adapts the banner; removing index 1 also leaves 2, and
    // nothing changes.
    if (at === stack.length && !bDisableAdaptBanner) this.adaptBanner(true);
  }

  static onMsgWarpSceneCompleted(payload: LoadMessage): void {
    // The start of the warp has emptied the stack already, but views that opened since then would
    // otherwise remain on it.
    this.cleanBanner();
    this.onViewOpen({ ...payload, sceneFlag: 1 });
  }

  /** Shows the banner that the top view had chosen when it opened. After another view has closed, it may choose again. */
  static adaptBanner(bAfterClose = false): void {
    const top = this.bannerViewNameStack.at(-1);
    if (!top) {
      this.closeBanner();
      return;
    }
    const bChoosesAgain = bAfterClose && !top.bannerEventId;
    // Unless the view chooses again, only the status of this answer counts; the event comes from
    // the stack entry.
    const { bannerStatus, bannerEventId } = this.getAdInfoByViewName(top.viewName);
    if (bChoosesAgain) top.bannerEventId = bannerEventId;
    if (bannerStatus === Const.VIEW_BANNER_STATUS_NOTHING) return;
    // A fresh choice needs no second look at the player's closing, as `#hasBanner` has just
    // checked it.
    if (top.bannerEventId && (bChoosesAgain || !this.isUserClosedNativeBanner(top.viewName)))
      this.showBanner(top.bannerEventId, top.viewName);
    else this.closeBanner();
  }

  static readaptViewBanner(bAfterClose = false): void {
    this.adaptBanner(bAfterClose);
  }

  // ---- the banner ----

  static showBanner(bannerEventId: AdEventId, viewName: string): void {
    // Comes before `closeBanner`: within the gap a banner that is already shown stays.
    if (!Tools.hasPassed(this.lastOpenBannerTime, param('banner_open_gap'))) return;
    this.closeBanner();
    const banner = mgrDirector.createView('vNativeBanner');
    if (!banner) return;
    // Both fields are set before `show`, so a data refresh that arrives while the banner builds
    // itself already finds it.
    this.currShowingBannerEventId = bannerEventId;
    this.bannerDialog = banner;
    mgrDirector.getRunningSceneCanvas().addChild(banner, Const.GLOBAL_ORDER_NATIVE_BANNER);
    banner.show(bannerEventId, viewName);
    this.lastOpenBannerTime = Tools.time();
  }

  /** `closeType`: whether the player closed it. */
  static closeBanner(closeType?: boolean): void {
    const adEventId = this.currShowingBannerEventId;
    // The event is cleared after the report, so a second call does not tell the host again. The
    // cached ad of this kind goes too.
    if (adEventId) {
      mgrAd.closeAdvByType('banner');
      mgrAdNative.onNativeAdViewClenup(adEventId, true, closeType);
      this.currShowingBannerEventId = undefined;
    }
    const banner = this.bannerDialog;
    // Cleared before the node is destroyed, so whatever runs during its end sees no banner. The
    // node may also be gone already.
    this.bannerDialog = null;
    if (banner?.isValid) guard('the end of the banner', () => banner.destroy());
  }

  static closeBannerOnce(closeType?: boolean): void {
    this.closeBanner(closeType);
  }

  /** For a warp to another screen, which closes all views. */
  static cleanBanner(): void {
    this.closeBanner();
    this.bannerViewNameStack = [];
  }

  static onMsgUserCloseNativeBanner({ viewName }: { viewName: string }): void {
    // Only notes the time; the banner is not closed here.
    this.userClosedNativeBannerTimeViewNameDict.set(viewName, Tools.time());
  }

  static onMsgNativeDataRefresh({ advId }: { advId: string }): void {
    const adEventId = this.currShowingBannerEventId;
    // Compares the kinds of the ads, not the events, because several events can share one kind and
    // its data.
    if (adEventId && mgrCfg.get('ad_event_db', adEventId)?.advId === advId)
      guard('the banner', () => this.bannerDialog?.refreshBanner());
  }
}
