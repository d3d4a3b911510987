/*
 * Adds shortcuts to the engine's interval that create and start a timer in one call, and reports
 * problems as console warnings.
 */
import { Interval } from '#engine/time/Interval';

/** The SDK's interval. */
export class ZuTimer extends Interval<ZuTimer> {
  static callLater(span: number, callback: (timer: ZuTimer) => void): void {
    new ZuTimer(span, 1, callback).start();
  }

  /**
   * The timer isn't returned; the callback receives it as its argument.
   */
  static callLoop(span: number, callback: (timer: ZuTimer) => void): void {
    new ZuTimer(span, -1, callback).start();
  }

  override start(): this {
    if (!this._callback) console.warn('ZuTimer.start: no callback');
    return super.start();
  }

  protected complain(error: unknown): void {
    console.warn('ZuTimer callback has exception!', error);
  }
}
