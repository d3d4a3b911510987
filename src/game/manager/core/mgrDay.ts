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

/** Notices a new day, or a device clock that went back, and tells all managers first, then goals, then open screens. */
export class mgrDay extends Manager {
  static override place = 201;
  static #lastCheckTime = 0;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    Timer.callLoop(CHECK_TIME, () => this.check(), true);
  }

  /** This manager is the last of the start-up list: all others have loaded by now, after a reset of the save, too. */
  static override loadRecord(): void {
    // the clock may have gone back while nobody played, so the first check treats it as if it had
    this.#lastCheckTime = Number.POSITIVE_INFINITY;
    if (!this.check()) this.callAll('refreshGoals');
  }

  /** Returns whether a new day has just begun. Call it where waiting for the next second would be too late. */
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
