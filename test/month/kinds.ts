/** A time of day at which she sits down, and for how long. */
export interface Sitting {
  hour: number;
  minutes: number;
}

/** Who plays: `MONTH_KIND=beginner npm run month` follows another one than the careful girl. */
export interface Kind {
  firstDay: readonly Sitting[];
  days: readonly Sitting[];
  /** Percent of games won, by stage, as the players in the tests of both games do. */
  box: readonly number[];
  gourd: readonly number[];
  /** Of the clothes of each tab she takes the best among so many that she looks at; all of them by default. */
  looks?: number;
}

export const KINDS = {
  /** Eight years old: two short sittings, and she taps almost blindly. */
  beginner: {
    firstDay: [
      { hour: 15, minutes: 18 },
      { hour: 18, minutes: 8 },
    ],
    days: [
      { hour: 15, minutes: 8 },
      { hour: 18, minutes: 8 },
    ],
    box: [72, 57, 36, 20, 16, 9],
    gourd: [100, 100, 27, 29, 26, 30],
    looks: 1,
  },
  /** Twelve years old: on the first day a little longer. */
  careful: {
    firstDay: [
      { hour: 10, minutes: 30 },
      { hour: 19, minutes: 12 },
    ],
    days: [
      { hour: 7, minutes: 4 },
      { hour: 16, minutes: 10 },
      { hour: 20, minutes: 12 },
    ],
    box: [95, 85, 77, 75, 57, 47],
    gourd: [100, 100, 97, 98, 96, 97],
  },
  /** She knows every table, and uses all her tickets. */
  expert: {
    firstDay: [
      { hour: 10, minutes: 45 },
      { hour: 16, minutes: 20 },
      { hour: 20, minutes: 25 },
    ],
    days: [
      { hour: 7, minutes: 12 },
      { hour: 12, minutes: 12 },
      { hour: 16, minutes: 20 },
      { hour: 20, minutes: 25 },
    ],
    box: [100, 97, 94, 96, 90, 82],
    gourd: [100, 100, 98, 97, 97, 97],
  },
} satisfies Record<string, Kind>;

export type KindName = keyof typeof KINDS;
