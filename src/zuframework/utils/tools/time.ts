import { onReset } from '#engine/boot/reset';
import { calendar } from '#engine/time/calendar';
import { clock } from '#engine/time/clock';
import { B_PROMISE_RESOLVE_NEED_WAIT, PROMISE_RESOLVE_WAIT_TIME } from '#zuframework/constants';

const two = (n: number): string => String(n).padStart(2, '0');

export const timeTools = {
  _debugTime: null as number | null,

  _setDebugTime(seconds: number | null): void {
    timeTools._debugTime = seconds;
  },

  /** Seconds since the epoch, with fraction: the clock of all daily resets, cool-downs and seasons. */
  time(): number {
    return timeTools._debugTime ?? clock.now() / 1000;
  },

  /** The same local calendar day? */
  isOneDay: calendar.isSameDay,

  /** Gives now for a time more than `span` seconds ahead, which can only come from a clock that was set wrong. */
  cutTime(seconds: number, span = 0): number {
    const now = timeTools.time();
    return seconds > now + span ? now : seconds;
  },

  /** Whether so many seconds have passed. True also for a time still to come: the clock was set back since. */
  hasPassed(since: number, seconds: number): boolean {
    const passed = timeTools.time() - since;
    return passed < 0 || passed >= seconds;
  },

  /** "%H:%M:%S" and shorter patterns; the largest unit of the pattern carries what the larger ones would hold. */
  formatTime(seconds: number, pattern: string): string {
    let left = Math.max(0, Math.floor(seconds));
    const take = (size: number): number => {
      const n = Math.floor(left / size);
      left -= n * size;
      return n;
    };
    return pattern
      .replace(/%[Hh]/g, () => two(take(3600)))
      .replace(/%M/g, () => two(take(60)))
      .replace(/%S/g, () => two(left));
  },

  /** Results of asynchronous waits come a moment later, never inside the call that made them ready. */
  triggerPromiseResolve<T>(resolve: (value: T) => void, value: T): void {
    if (B_PROMISE_RESOLVE_NEED_WAIT) clock.setTimeout(() => resolve(value), PROMISE_RESOLVE_WAIT_TIME);
    else resolve(value);
  },
};

onReset(() => timeTools._setDebugTime(null));
