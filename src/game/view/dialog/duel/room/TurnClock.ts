import { fadeIn, fadeOut } from '#engine/action';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { Tools } from '#zuframework/utils/Tools';
import { startPulse, stopPulse } from '../pulse';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

const HURRY = 10;
const BEAT = 0.1;

/** Shows the player's remaining time, and pulses near its end. */
export class TurnClock {
  #shown = -1;
  #bHurried = false;

  constructor(private readonly room: vPkMirrorRoomDialog) {}

  /**
   * True when the time has just run out. The clock stands still during a tutorial, until the first parts have their
   * pictures, and under any dialog but the details of a part, which she holds open herself.
   */
  step(dt: number): boolean {
    const { duel, labelBackTime, nodeBackTime, sheet } = this.room;
    if (!sheet.bSeen || duel.bPauseTiming || mgrGuide.isGuiding()) return false;
    if (!sheet.bDetails && !mgrDirector.isOnTop(this.room)) return false;
    const bOver = duel.tick(dt);
    const seconds = Math.ceil(duel.currTurnLeftTime);
    if (seconds !== this.#shown) labelBackTime.string = Tools.formatTime(seconds, '%S');
    this.#shown = seconds;
    if (!this.#bHurried && duel.currTurnLeftTime < HURRY && !duel.bPlayerSelected) {
      this.#bHurried = true;
      startPulse(nodeBackTime, BEAT);
    }
    return bOver;
  }

  begin(): void {
    this.#bHurried = false;
    this.room.nodeBackTime.runAction(fadeIn(0.1));
  }

  calm(): void {
    stopPulse(this.room.nodeBackTime);
  }

  hide(): void {
    this.room.nodeBackTime.runAction(fadeOut(0.1));
  }
}
