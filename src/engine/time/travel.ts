import { calendar } from './calendar';
import { clock } from './clock';

declare global {
  interface Window {
    /** Only while developing. */
    __clock?: typeof travel;
  }
}

const until = (time: number): void => travel.ahead(time - clock.now() / 1000);

/** Moves the game's clock, for tests and developers: whatever was due meanwhile comes as after a device that slept. */
export const travel = {
  ahead(seconds: number): void {
    if (!clock.shift) throw new Error('this clock only shows the true time');
    clock.shift(seconds);
  },
  /** Goes to the first moment of tomorrow. */
  toNextDay: (): void => until(calendar.nextMidnight()),
  toNextSunday: (): void => until(calendar.nextSunday()),
  /** Returns to the true time. What the game has noted meanwhile then lies in the future. */
  back: (): void => clock.unshift?.(),
};
