import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';

/** `index` is that of the next reward. */
export const freshDay = () => ({ day: 1, index: 1, signTime: 0 });

/** What is saved of rewards that are taken in order, several a day. */
export const SIGN_DAYS = {
  signedDays: entriesLike(freshDay()),
  startSignDate: 0,
  /** 0 before the first check. */
  signedDay: 0,
  lastSignTime: 0,
};

/** On a new date the next day comes, if anything was taken on the one before. */
export const passDay = (days: typeof SIGN_DAYS): void => {
  if (days.signedDay < 1 || (days.signedDays[days.signedDay]?.index ?? 0) > 1) days.signedDay++;
};

/** The next reward waits no longer than its pause, also when the one before was taken by a clock set ahead. */
export const cutSignTimes = ({ signedDays }: typeof SIGN_DAYS): void => {
  for (const day of Object.values(signedDays)) day.signTime = Tools.cutTime(day.signTime);
};
