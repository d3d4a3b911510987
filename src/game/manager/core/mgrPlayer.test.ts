/*
 * Checks the player's items, daily counters, number and time texts, and names against a started
 * game. Tests that need state call `startGame` first, change amounts through `mgrPlayer`, and then
 * read its getters, the messages it sent or the stored record. `advance` lets game time pass,
 * which the delayed save and the change of date depend on. The text tests only convert numbers and
 * start no game.
 */
import { describe, expect, test } from 'vitest';
import { systemEvents } from '#engine/events';
import { advance, startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg, type Row } from './mgrCfg';
import { type ItemId, mgrPlayer } from './mgrPlayer';
import { mgrWordFilter } from './mgrWordFilter';

const GOLD = 2;
const DRESS = 777001;

/** A dress that the player may own; a second one is worth 20 gold. */
const addDress = () => {
  const row = { id: DRESS, flag: 2, sellItemId: GOLD, sellItemAmount: 20 };
  // Written into the loaded config, so it has to come after `startGame`.
  mgrCfg.getDb('item_template_db')![DRESS] = row as Row<'item_template_db'>;
};

/**
 * Records only what changes after the call, so tests set up their amounts first. The returned
 * array goes on filling.
 */
const changes = () => {
  const seen: [ItemId, number][] = [];
  systemEvents.on('MSG_ITEM_AMOUNT_CHANGED', ({ itemId, amountDelta }) => seen.push([itemId, amountDelta]));
  return seen;
};

describe('items', () => {
  test('amounts, counters and the save follow what is granted and spent', async () => {
    const device = await startGame();
    const before = mgrPlayer.getItemAmount(GOLD);
    mgrPlayer.addItemAmount(GOLD, 300);
    mgrPlayer.addItemAmount(GOLD, -100);
    mgrPlayer.addItemAmount(GOLD, 50);
    // 300 - 100 + 50 = 250 remain, while the amount got today is 300 + 50 = 350: spending doesn't
    // lower it.
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 250);
    expect(mgrPlayer.getItemDailyGotAmount(GOLD)).toBe(350);
    expect(mgrPlayer.getItemHistoryDailyMaxGotAmount(GOLD)).toBe(350);
    expect(mgrPlayer.getItemDailyUsedAmount(GOLD)).toBe(100);
    // The record isn't expected in the storage right after a change, only a moment later.
    await advance(0.2);
    const saved = JSON.parse(device.storage.get('record_proj47')!).player;
    expect(saved.items[GOLD]).toBe(before + 250);
    expect(saved.historyGotItems[GOLD]).toBe(350);

    // The second start reads the same storage, so the daily counters must come out of the save
    // too.
    await startAgain(device);
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 250);
    expect(mgrPlayer.getItemDailyUsedAmount(GOLD)).toBe(100);
  });

  test('a part that the player has already is sold at once', async () => {
    await startGame();
    addDress();
    const seen = changes();
    mgrPlayer.addItemAmount(DRESS, 1);
    // One dress is owned by now, so all three are sold for 3 * 20 = 60 gold, and the only further
    // message is about gold.
    mgrPlayer.addItemAmount(DRESS, 3);
    expect(mgrPlayer.getItemAmount(DRESS)).toBe(1);
    expect(seen).toEqual([
      [DRESS, 1],
      [GOLD, 60],
    ]);
  });

  test('there is no message without a change, and overspending takes only what is there', async () => {
    await startGame();
    mgrPlayer._setItemAmount(GOLD, 30);
    const seen = changes();
    // 0 makes no difference to the amount; the other two are refused because they aren't finite.
    for (const amount of [0, Number.NaN, Number.POSITIVE_INFINITY]) mgrPlayer.addItemAmount(GOLD, amount);
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(30);
    // 30 - 100 is raised to 0, so the message reports -30, not -100. The next -5 finds 0 and
    // changes nothing.
    mgrPlayer.addItemAmount(GOLD, -100);
    mgrPlayer.addItemAmount(GOLD, -5);
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(0);
    expect(seen).toEqual([[GOLD, -30]]);
  });

  test('an item missing in the save gets its default amount; one with 0 keeps it', async () => {
    const player = { items: { [GOLD]: 0 } };
    await startGame({ storage: { record_proj47: JSON.stringify({ __version__: 1, player }) } });
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(0);
    expect(mgrPlayer.getItemAmount(4)).toBe(mgrCfg.get('item_template_db', 4, 'defaultAmount'));
  });
});

test('daily counts are reset on another date, even on an earlier one', async () => {
  // Months count from 0, so this is 10 May, ten seconds before midnight; the 15 seconds below
  // cross it.
  const { clock } = await startGame({ time: new Date(2027, 4, 10, 23, 59, 50) });
  const use = () => {
    mgrPlayer.addItemAmount(GOLD, 10);
    mgrPlayer.addItemAmount(GOLD, -10);
    mgrPlayer.markDailyBoughtShop(7);
    mgrPlayer.markJoinHallowmasGames();
  };
  const expectFresh = () => {
    expect(mgrPlayer.getItemDailyGotAmount(GOLD)).toBe(0);
    expect(mgrPlayer.getItemHistoryDailyMaxGotAmount(GOLD)).toBe(0);
    expect(mgrPlayer.isDailyBoughtShop(7)).toBe(false);
    expect(mgrPlayer.getHallowmasGamesJoinCount()).toBe(0);
    // The highest amount used in a day outlives the reset, unlike the highest amount got.
    expect(mgrPlayer.getItemHistoryDailyMaxUsedAmount(GOLD)).toBe(10);
  };
  use();
  await advance(15);
  expectFresh();
  use();
  // The clock goes back from 11 May to 9 May. Any different date counts as a new day, not only a
  // later one.
  clock.setWall(new Date(2027, 4, 9, 12));
  await advance(1.1);
  expectFresh();
});

describe('texts', () => {
  // Units start at 100000, and the rest is cut off: 123456 / 10000 = 12.3 reads 12万. From 1e12 on
  // the unit is 万亿, so 1e13 gives 10.
  test.each([
    [99_999, '99999'],
    [100_000, '10万'],
    [123_456, '12万'],
    [12_345_678, '1234万'],
    [250_000_000, '2亿'],
    [1e13, '10万亿'],
    [1.2345e13, '12万亿'],
    [undefined, '0'],
  ])('%s reads %s', (amount, text) => {
    expect(mgrPlayer.getItemAmountStr(amount)).toBe(text);
  });

  test('decimals are cut, not rounded', () => {
    expect(mgrPlayer.getItemAmountInfo(123_956_789)).toEqual({ amount: 1.23, unit: '亿' });
    expect(mgrPlayer.getItemAmountInfo(1_239_999)).toEqual({ amount: 123.9, unit: '万' });
    // 1.15 * 100 is 114.99999999999999 in floating point, so cutting after that multiplication
    // would give 1.14.
    expect(mgrPlayer.getItemAmountInfo(115_000_000)).toEqual({ amount: 1.15, unit: '亿' });
  });

  // Two decimals stay below 100亿: 174690000 is 1.7469亿 and reads 1.74亿. From there on none do, so
  // 123.45亿 reads 123亿.
  test.each([
    [99_999_999, '9999万'],
    [174_690_000, '1.74亿'],
    [9_999_000_000, '99.99亿'],
    [1.2345e10, '123亿'],
    [1e13, '10万亿'],
  ])('a purse of %s reads %s', (amount, text) => {
    expect(mgrPlayer.getFineAmountStr(amount)).toBe(text);
  });

  test('times', () => {
    // 3905 = 3600 + 5 * 60 + 5. Hours are left out below one hour, and a negative time reads as
    // zero.
    expect([3905, 65, -3].map((s) => mgrPlayer.getFormatedTimeStr(s))).toEqual([
      '01:05:05',
      '01:05',
      '00:00',
    ]);
  });
});

describe('names', () => {
  test('every name that can be drawn has 2 to 8 characters and is allowed', async () => {
    await startGame();
    const first = mgrCfg.getDb('random_name_part1_db')!;
    const second = mgrCfg.getDb('random_name_part2_db')!;
    // Goes through every pair of both name lists, so a new entry that makes a bad name with any
    // partner fails here.
    for (const name of first.flatMap((a) => second.map((b) => a + b))) {
      // Spreading counts whole characters; `length` would count some rare ones twice.
      expect([...name].length, name).toSatisfy((n: number) => n >= 2 && n <= 8);
      expect(mgrWordFilter.hasSymbol(name) || !mgrWordFilter.checkStr(name), name).toBe(false);
    }
    expect(mgrPlayer.createRandomName().length).toBeGreaterThan(1);
  });

  test('the word filter ignores case and full-width letters, and names hold no symbols', async () => {
    await startGame();
    expect(['星野官方号', 'ＦＵＣＫ', 'Fuck1'].map((name) => mgrWordFilter.checkStr(name))).toEqual([
      false,
      false,
      false,
    ]);
    expect(['小汐的朋友', 'Lily88', 'émile'].some((name) => mgrWordFilter.hasSymbol(name))).toBe(false);
    // Spaces, punctuation, emoji and angle brackets count as symbols; Chinese, accented letters
    // and digits above don't.
    expect(['小 汐', '小汐!', '小汐🎀', '<b>'].every((name) => mgrWordFilter.hasSymbol(name))).toBe(true);
  });

  test('the id of the device replaces the generated one, even after the record is loaded again', async () => {
    await startGame();
    const made = mgrPlayer.getUid();
    expect(mgrPlayer.getUid()).toBe(made);
    mgrPlayer._setDeviceCode('');
    expect(mgrPlayer.getUid()).toBe(made);
    mgrPlayer._setDeviceCode('device-1');
    // The reload would bring back the saved id if the code of the device weren't kept apart from
    // it.
    mgrPlayer.loadRecord();
    expect(mgrPlayer.getUid()).toBe('device-1');
    expect(mgrPlayer.getName()).toBeNull();
  });
});
