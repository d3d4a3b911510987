/*
 * Shows one native ad for whichever view asked last. show() notes the view and triggers its ad
 * event, refreshBanner() looks up the data for that event, and refreBannerUI() places the strip at
 * originPos or parks it far below the screen. A resize works out the place again and takes the
 * same path. Taps on the ad and on its close button end in mgrBannerInt.
 */
import type { AdEventId } from '#content';
import type { Point, Size } from '#engine/math';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAdNative, type NativeData } from '#game/manager/ad/mgrAdNative';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAdContent } from './NativeAdPanel';

declare global {
  interface Messages {
    MSG_USER_CLOSE_NATIVE_BANNER: { viewName: string };
  }
}

/**
 * Without an ad the strip is parked here; it is neither closed nor made inactive.
 */
const OUT_OF_SIGHT_Y = -2000;

/** The strip with an ad at the foot of the screen, over every dialog; out of sight until the ad has come. */
export class vNativeBanner extends withPrefab(DialogBase, 'dialog/vNativeBanner') {
  static override waits = ['show'];

  /** Counts as closed from the start, so that nobody takes it for the screen that the player is on. */
  override bClosing = true;

  targetViewName = '';
  nativeAdEventId: AdEventId = '';
  nativeDatas: NativeData | undefined;
  originPos: Point = { x: 0, y: 0 };

  #iconRoom: Size = { width: 0, height: 0 };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#findHome();
    this.registerListeners({
      MSG_VIEW_RESIZE: () => {
        // The place comes first, because refreshBanner() moves the strip to originPos.
        this.#findHome();
        this.refreshBanner();
      },
    });
    // Transparent until the first ad arrives. After that opacity stays at 255, and hiding is done
    // by position alone.
    this.opacity = 0;
    // Copied before showAdPicture can resize the icon, so that later pictures are fitted to the
    // room and not to the one before.
    this.#iconRoom = { ...this.spriteNativeAdIcon.node.contentSize };
    mgrEffect.rotateForever(this.nodeNativeAdReadyingIcon);
  }

  /** It belongs at the lower edge of what can be seen, and is as wide as that. */
  #findHome(): void {
    this.nodeNativeAdContent.width = mgrDirector.width;
    // Counted from the middle of the screen: a height of 1280 and a surplus of 40 give -640 - 40 =
    // -680.
    this.originPos = { x: 0, y: -mgrDirector.height / 2 - mgrDirector.getBottomSurplusHeight() };
  }

  show(bannerEventId: AdEventId, viewName: string): void {
    this.targetViewName = viewName;
    // Reset before the check, so that a refused event hides the strip instead of leaving the ad of
    // the former view.
    this.nativeAdEventId = '';
    if (bannerEventId && mgrAd.preCheckCanTriggerAdEvent(bannerEventId)) {
      this.nativeAdEventId = bannerEventId;
      mgrAd.triggerAdEvent(bannerEventId);
    }
    this.refreshBanner();
  }

  refreshBanner(): void {
    if (!this.isResourceLoaded()) return;
    if (this.nativeAdEventId) this.refreBannerUI(mgrAdNative.getNativeDataByAdEventId(this.nativeAdEventId));
    else this.y = OUT_OF_SIGHT_Y;
  }

  refreBannerUI(data?: NativeData): void {
    this.nativeDatas = data;
    this.nodeNativeAdContent.active = !!data;
    this.nodeNativeAdReadying.opacity = data ? 0 : 255;
    if (!data) {
      this.y = OUT_OF_SIGHT_Y;
      return;
    }
    this.setPosition(this.originPos.x, this.originPos.y);
    this.opacity = 255;
    showAdContent(this, this.#iconRoom, data);
  }

  onTouchButtonGo(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrAdNative.clickNative(this.nativeAdEventId);
    mgrBannerInt.closeBannerOnce();
    mgrBannerInt.readaptViewBanner();
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (!event.isClick()) return;
    // Names the view that the ad was shown for, as the strip itself is shared by all of them.
    this.sendMsg('MSG_USER_CLOSE_NATIVE_BANNER', { viewName: this.targetViewName });
    mgrBannerInt.closeBannerOnce(true);
  }
}
