import { writeSync } from 'node:fs';
import { expect, test } from 'vitest';
import { type Day, HEAD, lineOf, openSuits } from './Diary';
import { Player } from './Player';

const { MONTH_DAYS, MONTH_SEED } = process.env;
const WEEK = 7;
const MONTH = 35;
const STAGES = 30;
const TOP_LEVEL = 16;
/** Of the dearest part. */
const DEAREST = 800;

const days = Number(MONTH_DAYS) || WEEK;
const tell = (line: string): void => void (MONTH_DAYS && writeSync(1, `${line}\n`));
const lowest = ({ levels }: Day): number => Math.min(...levels);

test('a player finds something new each day, and what she does gets her on', async () => {
  tell(HEAD);
  const diary = await new Player(Number(MONTH_SEED) || 1).play(days, (day) => tell(lineOf(day)));
  const missing = openSuits();
  for (const line of missing) tell(line);

  for (const day of diary.slice(0, WEEK)) {
    expect(day.news.length, `new on day ${day.day}`).toBeGreaterThanOrEqual(3);
    expect(day.diamonds, `diamonds on day ${day.day}`).toBeLessThan(DEAREST);
  }
  const week = diary[WEEK - 1];
  if (week) {
    expect(week.stages).toBeGreaterThanOrEqual(13);
    // some are left for the other weeks
    expect(week.stages).toBeLessThanOrEqual(20);
    expect(lowest(week)).toBeGreaterThanOrEqual(8);
    expect(week.suits).toBeGreaterThanOrEqual(4);
    expect(diary.some(({ news }) => news.includes('芳春花神裙'))).toBe(true);
  }
  const month = diary[MONTH - 1];
  if (month) {
    expect(month.stages).toBe(STAGES);
    expect(lowest(month)).toBeGreaterThanOrEqual(TOP_LEVEL - 1);
    // of what is drawn, a last piece may keep her waiting
    expect(missing.length).toBeLessThanOrEqual(2);
    expect(diary.filter(({ news }) => !news.length).length).toBeLessThanOrEqual(6);
  }
}, 600_000);
