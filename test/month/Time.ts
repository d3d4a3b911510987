import type { AdEventId } from '#content';
import { setChance } from '#engine/time/chance';
import { clock } from '#engine/time/clock';
import { seededChance } from '#engine/time/scripted';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { Device } from '#harness/engine';
import { advance, FRAME, startGame, travel } from '#harness/game';
import { startAgain } from '#harness/player';

/** Longer jumps would count as an absence. */
const LONGEST_JUMP = 30;
const VIDEO_TIME = 25;
const VIDEOS_A_DAY = 5;
/** Percent of the videos offered to her that she watches. */
const LIKES_VIDEOS = 65;

/** The time of the player: when she sits down, how long things take, how many videos she stands. */
export class Time {
  /** Seconds that are left of this sitting. */
  left = 0;
  videos = 0;
  readonly #draw: () => number;
  #device: Device | null = null;

  constructor(readonly seed: number) {
    this.#draw = seededChance(seed);
  }

  /** Draws whether something happens; `chance` is in percent. */
  happens(chance: number): boolean {
    return this.#draw() * 100 < chance;
  }

  pick<T>(list: readonly T[]): T | undefined {
    return list[Math.floor(this.#draw() * list.length)];
  }

  /** Opens the page anew, with what it has stored. */
  async open(time: Date): Promise<void> {
    // one row of draws for the whole month: a new page would begin with the same ones each day
    const setup = { income: true, firstHour: true, time, prepare: () => setChance(this.#draw) };
    this.#device = await (this.#device ? startAgain(this.#device, setup) : startGame(setup));
    this.videos = 0;
  }

  now(): number {
    return clock.now() / 1000;
  }

  async pass(seconds: number): Promise<void> {
    this.left -= seconds;
    for (let rest = seconds; rest > 0; rest -= LONGEST_JUMP) {
      travel.ahead(Math.max(0, Math.min(rest, LONGEST_JUMP) - FRAME));
      await advance(FRAME);
    }
    // she closes the pop-ups about her rewards
    mgrTip.cleanGotItemTip();
  }

  /** True when she has watched it to its end. `chance`: in percent, higher for what she wants more. */
  async watch(adEventId: AdEventId, chance = LIKES_VIDEOS): Promise<boolean> {
    if (this.videos >= VIDEOS_A_DAY || !this.happens(chance)) return false;
    if (!mgrAd.preCheckCanTriggerAdEvent(adEventId)) return false;
    const before = mgrAd.getDailySuccessedCount(adEventId);
    mgrAd.triggerAdEvent(adEventId, {}, true);
    await advance(1);
    await this.pass(VIDEO_TIME);
    const bSeen = mgrAd.getDailySuccessedCount(adEventId) > before;
    if (bSeen) this.videos++;
    return bSeen;
  }
}
