import { onReset } from '../boot/reset';
import { host } from '../host/host';

/** How the device is held: which way is down, in units of gravity. An upright phone has x 0 and y -1. */
class Motion {
  /** Share of gravity towards the right of the screen. */
  x = 0;
  /** Share of gravity towards its upper edge. */
  y = 0;
  #end: (() => void) | null = null;

  /** x and y stay 0 where there is no sensor, and until the player allows it. */
  start(): void {
    this.#end ??= host.watchTilt(({ x, y }) => {
      this.x = x;
      this.y = y;
    });
  }

  stop(): void {
    this.#end?.();
    this.#end = null;
    this.x = 0;
    this.y = 0;
  }
}

export const motion = new Motion();
onReset(() => motion.stop());
