import type { ZuAdvItem } from '../ZuAdvItem';
import { ZuSdkManager } from '../ZuSdkManager';
import { elapsed } from './AdvLimits';

/** Reports how long the player has seen a banner. */
export class BannerClock {
  bannerIsShowing = false;
  /** Seconds. */
  bannerStartShowTime = 0;
  currentShowBannerAdvItem: ZuAdvItem | null = null;

  start(item: ZuAdvItem): void {
    this.bannerStartShowTime = elapsed();
    this.bannerIsShowing = true;
    this.currentShowBannerAdvItem = item;
  }

  stop(item: ZuAdvItem): void {
    if (!this.bannerIsShowing) return;
    this.bannerIsShowing = false;
    this.#report(item);
  }

  /** The game is hidden: the time so far is reported, and counts anew when the game and its banner are back. */
  onPause(): void {
    if (this.bannerIsShowing) this.#report(this.currentShowBannerAdvItem!);
  }
  onResume(): void {
    if (this.bannerIsShowing) this.bannerStartShowTime = elapsed();
  }

  #report(item: ZuAdvItem): void {
    const seconds = Math.round(elapsed() - this.bannerStartShowTime);
    ZuSdkManager.getInstance().statisManager.reportAdvClose(item, String(seconds));
  }
}
