/*
 * Lets a simulated player live through a number of days and checks that her diary shows steady
 * progress. The environment sets the days, the seed and the kind of player. The bounds hold for
 * the careful player alone, and the later ones apply only when the run is long enough to reach
 * them.
 */
import { writeSync } from 'node:fs';
import { expect, test } from 'vitest';
import { type Day, HEAD, lineOf, openSuits } from './Diary';
import { KINDS, type KindName } from './kinds';
import { Player } from './Player';

const { MONTH_DAYS, MONTH_SEED, MONTH_KIND } = process.env;
const WEEK = 7;
const MONTH = 35;
const EIGHT_WEEKS = 56;
const STAGES = 30;
const TOP_LEVEL = 16;
/** The price of the dearest part. */
const DEAREST = 800;

/**
 * Unset, zero or not a number: all give one week.
 */
const days = Number(MONTH_DAYS) || WEEK;
/**
 * Prints only when MONTH_DAYS is set, and writes synchronously, so each line appears while the run
 * goes on.
 */
const tell = (line: string): void => void (MONTH_DAYS && writeSync(1, `${line}\n`));
const lowest = ({ levels }: Day): number => Math.min(...levels);

test('a player gets something new each day of her first week, and makes progress', async () => {
  tell(HEAD);
  // An unknown kind plays as the careful one, and is then also held to the bounds below.
  const kind = KINDS[MONTH_KIND as KindName] ?? KINDS.careful;
  const diary = await new Player(Number(MONTH_SEED) || 1, kind).play(days, (day) => tell(lineOf(day)));
  const missing = openSuits();
  for (const line of missing) tell(line);
  // other kinds of players are only watched
  if (kind !== KINDS.careful) return;

  for (const day of diary.slice(0, WEEK)) {
    expect(day.news.length, `new on day ${day.day}`).toBeGreaterThanOrEqual(3);
    expect(day.diamonds, `diamonds on day ${day.day}`).toBeLessThan(DEAREST);
  }
  // Day 7 has index 6. A shorter run has no such entry and skips this block; the month and the
  // eight weeks work the same way.
  const week = diary[WEEK - 1];
  if (week) {
    expect(week.stages).toBeGreaterThanOrEqual(13);
    // some stages are left for the weeks after
    expect(week.stages).toBeLessThanOrEqual(20);
    expect(lowest(week)).toBeGreaterThanOrEqual(8);
    expect(week.suits).toBeGreaterThanOrEqual(4);
    expect(diary.some(({ news }) => news.includes('芳春花神裙'))).toBe(true);
  }
  const month = diary[MONTH - 1];
  if (month) {
    expect(month.stages).toBe(STAGES);
    expect(lowest(month)).toBeGreaterThanOrEqual(TOP_LEVEL - 1);
    expect(diary.slice(0, MONTH).filter(({ news }) => !news.length).length).toBeLessThanOrEqual(2);
  }
  if (diary[EIGHT_WEEKS - 1]) {
    expect(diary.slice(0, EIGHT_WEEKS).filter(({ news }) => !news.length).length).toBeLessThanOrEqual(2);
    // the dearest suits may keep her waiting
    expect(missing.length).toBeLessThanOrEqual(8);
  }
}, 600_000);
