import type { ZuAdvItem } from '../ZuAdvItem';
import { ZuSdkManager } from '../ZuSdkManager';
import { now } from './AdvLimits';

/** How long the player has had a banner before her eyes. */
export class BannerClock {
  bannerIsShowing = false;
  /** Seconds. */
  bannerStartShowTime = 0;
  currentShowBannerAdvItem: ZuAdvItem | null = null;

  start(item: ZuAdvItem): void {
    this.bannerStartShowTime = now();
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
    if (this.bannerIsShowing) this.bannerStartShowTime = now();
  }

  #report(item: ZuAdvItem): void {
    const seconds = Math.round(now() - this.bannerStartShowTime);
    ZuSdkManager.getInstance().statisManager.reportAdvClose(item, String(seconds));
  }
}
