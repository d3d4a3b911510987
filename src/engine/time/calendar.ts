import { clock } from './clock';

/** Seconds since the epoch of a local midnight, `days` after the day of `time`. Days may be 23 or 25 hours long. */
const midnight = (time: number, days: number): number => {
  const date = new Date(time * 1000);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime() / 1000;
};

const dayOf = (time: number): number => {
  const date = new Date(time * 1000);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;
};

const weekday = (time: number): number => new Date(time * 1000).getDay();
const weekOf = (time: number): number => dayOf(time) - weekday(time);
const now = (): number => clock.now() / 1000;

/** Local days and weeks. All times are seconds since the epoch; without one it is now. */
export const calendar = {
  /** A whole number that grows by 1 at each midnight. */
  day: (time = now()): number => dayOf(time),

  /** 0 is Sunday. */
  weekday: (time = now()): number => weekday(time),

  nextMidnight: (time = now()): number => midnight(time, 1),

  /** Sunday 00:00; on a Sunday that of today. */
  weekStart: (time = now()): number => midnight(time, -weekday(time)),

  /** The Sunday 00:00 to come; on a Sunday that of next week. */
  nextSunday: (time = now()): number => midnight(time, 7 - weekday(time)),

  isSameDay: (a: number, b: number): boolean => dayOf(a) === dayOf(b),

  /** Weeks begin on Sunday. */
  isSameWeek: (a: number, b: number): boolean => weekOf(a) === weekOf(b),
};
