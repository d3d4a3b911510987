/*
 * Checks how `mgrAlu` decides rules, both those of the game's own table and small ones made up
 * here. Each test starts a fresh game on a fixed Monday. A made-up rule goes through the same
 * parsing as a real one before it is checked, so the tests cover both steps.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame, travel } from '#harness/game';
import { mgrAd } from '../ad/mgrAd';
import { mgrStage } from '../dress/mgrStage';
import { joinRuleTables } from './cfg/processRules';
import { mgrAlu } from './mgrAlu';
import { mgrCfg } from './mgrCfg';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';

/**
 * Months count from 0, so this is the 4th of January, at noon.
 */
const MONDAY = new Date(2027, 0, 4, 12);
beforeEach(async () => void (await startGame({ time: MONDAY })));

/** A rule of conditions such as "stageProgress >= 5"; "|" before one joins it by "or". */
const rule = (...conditions: string[]) => {
  // Written as the flat, numbered columns that a table row has: the first condition fills `key_1`,
  // `operator_1` and so on.
  const row: Record<string, unknown> = { id: 'mine', name: '' };
  for (const [i, text] of conditions.entries()) {
    const [, or, key, operator, value] = /^(\|?)(\S+) (\S+) ?(.*)$/.exec(text)!;
    Object.assign(row, {
      [`logic_or_${i + 1}`]: or ? 1 : 0,
      [`key_${i + 1}`]: key,
      [`operator_${i + 1}`]: operator,
      [`value_${i + 1}`]: value,
    });
  }
  // Replaces the whole table, so the game's own rules can't be checked after this in the same
  // test.
  mgrCfg.allDbs.alu_db = { mine: row };
  joinRuleTables._processAluDb();
  return mgrAlu.check('mine');
};

test('a rule reads the present progress', () => {
  const progress = vi.spyOn(mgrStage, 'getStageProgress').mockReturnValue(4);
  expect([mgrAlu.check('stage_3'), mgrAlu.check('stage_5')]).toEqual([true, false]);
  progress.mockReturnValue(5);
  expect(mgrAlu.checkIds(['stage_3', 'stage_5'])).toBe(true);
});

test('a rule may name a day of the week, 0 is Sunday', () => {
  const monday = rule('weekday == 1');
  expect([monday, rule('weekday == 0', '|weekday == 6')]).toEqual([true, false]);
  // Five days after Monday is Saturday, number 6.
  travel.ahead(5 * 24 * 3600);
  expect([rule('weekday == 1'), rule('weekday == 0', '|weekday == 6')]).toEqual([false, true]);
});

test('an empty rule id passes, an unknown one fails', () => {
  expect([mgrAlu.check(''), mgrAlu.check(0), mgrAlu.check(null), mgrAlu.check('nobody')]).toEqual([
    true,
    true,
    true,
    false,
  ]);
  // An empty list passes but a missing one fails, unlike a missing single id.
  expect([mgrAlu.checkIds([]), mgrAlu.checkIds(null), mgrAlu.checkIds(['', 'nobody'])]).toEqual([
    true,
    false,
    false,
  ]);
});

test('the video flags need a chance above 0 and a video of the host', () => {
  expect([mgrAlu.check('video_rmb_yes'), mgrAlu.check('video_gold_yes')]).toEqual([true, true]);
  mgrCop.setRemoteValue('ad_video_free_rmb_name_ratio', '0');
  expect([mgrAlu.check('video_rmb_yes'), mgrAlu.check('video_gold_yes')]).toEqual([false, true]);
  vi.spyOn(mgrAd, 'isAdTypeValid').mockReturnValue(false);
  expect(mgrAlu.check('video_gold_yes')).toBe(false);
});

// Conditions are joined from left to right, beginning with true. So a first "or" gives true
// whatever it says, while in the first case true and false is false, and the "or" then makes it
// true.
test.each([
  ['and, then or', ['stageProgress > 9', '|b_share == 1'], true],
  ['a first "or" makes its condition pass', ['|stageProgress > 9', 'b_share == 1'], true],
  ['a first "or" does not change the next condition', ['|b_share == 1', 'stageProgress > 9'], false],
  ['an empty value is 0', ['url_notice == 0'], true],
  ['the number at the beginning counts', ['ad_insert_ratios == 0'], true],
  ['a text is no number', ['s_word > 0'], false],
  ['a text differs from any number', ['s_word != 0'], true],
  ['texts are compared letter by letter', ['s_word < abd'], true],
  ['unknown names and operators are left out', ['nobody == 1', 'b_share =~ 1'], true],
])('%s', (_name, conditions, expected) => {
  mgrCop.changeCopValueDebug('s_word', 'abc');
  mgrCop.changeCopValueDebug('ad_insert_ratios', '0;0;');
  // one that can't be read as text stops no rule about others
  mgrCop.changeCopValueDebug('t_table', { toString: 1 });
  expect(rule(...conditions)).toBe(expected);
});

test('a hundred rules read the parameters once', () => {
  // The change below comes after the spy is set, so the one read it causes is counted. The payment
  // switch is asked anew at each check, which is why turning it off shows without a second read.
  const read = vi.spyOn(mgrCop, 'getCops');
  mgrCop.changeCopValueDebug('b_share', '1');
  mgrChannel._isPayEnabled = true;
  for (let i = 0; i < 100; i++) expect(mgrAlu.check('pay_yes')).toBe(true);
  mgrChannel._isPayEnabled = false;
  expect(mgrAlu.check('pay_yes')).toBe(false);
  expect(read).toHaveBeenCalledOnce();
});
