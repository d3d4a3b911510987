import { ZuTools } from '#zusdk/utils/ZuTools';
import type { ZuAdvItem } from '../ZuAdvItem';
import { ZuSdkManager } from '../ZuSdkManager';

/** How long the player has had a banner before her eyes. */
export class BannerClock {
  bannerIsShowing = false;
  /** Seconds. */
  bannerStartShowTime = 0;
  currentShowBannerAdvItem: ZuAdvItem | null = null;

  start(item: ZuAdvItem): void {
    this.bannerStartShowTime = ZuTools.time();
    this.bannerIsShowing = true;
    this.currentShowBannerAdvItem = item;
  }

  stop(item: ZuAdvItem): void {
    if (!this.bannerIsShowing) return;
    this.bannerIsShowing = false;
    this.#report(item);
  }

  /** The game goes out of sight; the banner is there again when it comes back. */
  onPause(): void {
    if (this.bannerIsShowing) this.#report(this.currentShowBannerAdvItem!);
  }
  onResume(): void {
    if (this.bannerIsShowing) this.bannerStartShowTime = ZuTools.time();
  }

  #report(item: ZuAdvItem): void {
    const seconds = Math.round(ZuTools.time() - this.bannerStartShowTime);
    ZuSdkManager.getInstance().statisManager.reportAdvClose(item, String(seconds));
  }
}
