import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';

/** `index`: the next reward of the day. `signTime`: when the last one was taken. */
export const freshDay = () => ({ day: 1, index: 1, signTime: 0 });

/** The saved state of rewards that are taken in order, several a day. */
export const SIGN_DAYS = {
  /** A day is kept from its first reward on. */
  signedDays: entriesLike(freshDay()),
  startSignDate: 0,
  /** The current day, counted from 1; 0 on a new game. */
  signedDay: 0,
  lastSignTime: 0,
};

/** Called on each new date. The next day only begins if something was taken on the one before. */
export const passDay = (days: typeof SIGN_DAYS): void => {
  if (days.signedDay < 1 || (days.signedDays[days.signedDay]?.index ?? 0) > 1) days.signedDay++;
};

/** After the clock went back: a reward can't have been taken later than now, or the next one would take too long. */
export const cutSignTimes = ({ signedDays }: typeof SIGN_DAYS): void => {
  for (const day of Object.values(signedDays)) day.signTime = Tools.cutTime(day.signTime);
};
