/** How far a player has come in rewards that are taken in order, several a day. */
export interface SignDays {
  signedDays: Record<string, { day: number; index: number; signTime: number }>;
  startSignDate: number;
  /** 0 before the first check. */
  signedDay: number;
  lastSignTime: number;
}

/** `index` is that of the next reward. */
export const freshDay = () => ({ day: 1, index: 1, signTime: 0 });

/** On a new date the next day comes, if anything was taken on the one before. */
export const passDay = (days: SignDays): void => {
  if (days.signedDay < 1 || (days.signedDays[days.signedDay]?.index ?? 0) > 1) days.signedDay++;
};
