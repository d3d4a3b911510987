/*
 * Checks the local day and week limits in three ways: on fixed dates, on the game's clock while it
 * travels, and in a child process whose time zone changes its clocks. The fixed dates are built
 * from local parts, as the calendar does it, so they hold in whatever zone the tests run.
 */
import { execFileSync } from 'node:child_process';
import { expect, test } from 'vitest';
import { startEngine, travel } from '#harness/engine';
import { calendar } from './calendar';
import { clock } from './clock';

const at = (...parts: [number, number, number, number?, number?]): number => +new Date(...parts) / 1000;

// Each row gives the time, then the three expected results. Wednesday the 3rd has weekday 3, so
// the week starts on day 3 - 3 = 0 of January, which Date reads as 31 December, and ends on day 3
// + 7 - 3 = 7.
test.each<[string, number, number, number, number]>([
  ['on a Wednesday', at(2024, 0, 3, 15), at(2024, 0, 4), at(2023, 11, 31), at(2024, 0, 7)],
  ['just before Sunday', at(2024, 0, 7) - 0.001, at(2024, 0, 7), at(2023, 11, 31), at(2024, 0, 7)],
  ['as Sunday begins', at(2024, 0, 7), at(2024, 0, 8), at(2024, 0, 7), at(2024, 0, 14)],
])('next midnight, start of the week and next Sunday, %s', (_, time, nextMidnight, weekStart, nextSunday) => {
  const dates = [calendar.nextMidnight(time), calendar.weekStart(time), calendar.nextSunday(time)];
  expect(dates).toEqual([nextMidnight, weekStart, nextSunday]);
});

test('the calendar goes by the clock of the game', () => {
  startEngine({ time: new Date(2024, 0, 5, 22) });
  const today = calendar.day();
  const friday = clock.now() / 1000;
  travel.toNextDay();
  const saturday = clock.now() / 1000;
  expect([saturday, calendar.day() - today]).toEqual([at(2024, 0, 6), 1]);
  expect([calendar.isSameDay(friday, saturday), calendar.isSameWeek(friday, saturday)]).toEqual([
    false,
    true,
  ]);
  travel.toNextSunday();
  // Saturday's day number less 6 and Sunday's less 0 lie 7 apart, so one midnight changes the
  // week.
  expect([clock.now() / 1000, calendar.isSameWeek(saturday, clock.now() / 1000)]).toEqual([
    at(2024, 0, 7),
    false,
  ]);
  travel.back();
  expect([clock.now() / 1000, calendar.day()]).toEqual([friday, today]);
});

test('days and weeks are an hour longer or shorter when the clocks change', () => {
  // the time zone of a process is set before it starts
  const script = `
    import { runnerImport } from 'vite';
    const { module } = await runnerImport('./src/engine/time/calendar.ts', { configFile: false });
    const { calendar } = module;
    const hours = (date) => {
      const begin = +new Date(date) / 1000;
      const week = calendar.nextSunday(begin) - calendar.weekStart(begin);
      const next = calendar.nextMidnight(begin);
      return [(next - begin) / 3600, week / 3600, calendar.day(next) - calendar.day(next - 1), calendar.day(next - 1) - calendar.day(begin)];
    };
    console.log(JSON.stringify(['2024-03-10T00:00', '2024-11-03T00:00', '2024-11-10T00:00'].map(hours)));
  `;
  const told = execFileSync(process.execPath, ['--input-type=module', '-e', script], {
    env: { ...process.env, TZ: 'America/New_York' },
    encoding: 'utf8',
  });
  // The short Sunday has 23 hours and its week 23 + 6 * 24 = 167. The day number still grows by
  // exactly 1 at midnight and not before, as it is counted from the date and not from hours
  // passed.
  expect(JSON.parse(told)).toEqual([
    [23, 167, 1, 0],
    [25, 169, 1, 0],
    [24, 168, 1, 0],
  ]);
});
