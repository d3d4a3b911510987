import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { mgrPlayer } from './mgrPlayer';

declare global {
  interface Messages {
    MSG_DAY_CHANGED: void;
  }
}

const CHECK_TIME = 1;

/** Tells that a day has begun or that the device's clock went back: managers first, then goals, then open screens. */
export class mgrDay extends Manager {
  static override place = 201;
  static #lastCheckTime = 0;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    Timer.callLoop(CHECK_TIME, () => this.check(), true);
  }

  /** The last one of the start-up list: all others have loaded, also after a reset of the save. */
  static override loadRecord(): void {
    // the clock may have gone back while nobody played
    this.#lastCheckTime = Number.POSITIVE_INFINITY;
    if (!this.check()) this.callAll('refreshGoals');
  }

  /** Whether a day has just begun. For whoever can't wait for the next second. */
  static check(): boolean {
    const bNewDay = !mgrPlayer.isOfToday();
    const bWentBack = Tools.time() < this.#lastCheckTime;
    this.#lastCheckTime = Tools.time();
    if (bNewDay) this.callAll('refreshDailyData');
    if (bWentBack) this.callAll('cutTimes');
    if (!bNewDay) return false;
    this.callAll('refreshGoals');
    this.sendMsg('MSG_DAY_CHANGED');
    return true;
  }
}
