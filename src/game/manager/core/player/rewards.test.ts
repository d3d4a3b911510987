/*
 * Plays short scenes against a game started in the test harness and compares item amounts before
 * and after them. Time is driven in three ways: advance lets the running game go on, sleep passes
 * time while it is closed or hidden, and clock.setWall moves the date. Chance is driven by a list
 * of prepared draws, so a box or wheel has one right result. Scenes that change config rows, mocks
 * or amounts do so after startGame. Restarts go through the device returned by startGame, which
 * carries the saved state into the next launch.
 */
import { describe, expect, test, vi } from 'vitest';
import { setChance } from '#engine/time/chance';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { sleep } from '#harness/engine';
import { advance, launchGame, startGame } from '#harness/game';
import { isOpen, leftBy, startAgain, until } from '#harness/player';
import { mgrCfg, type TableName } from '../mgrCfg';
import { mgrChannel } from '../mgrChannel';
import { mgrGuide } from '../mgrGuide';
import { mgrPlayer } from '../mgrPlayer';
import { mgrSdk } from '../mgrSdk';

const GEM = 1;
const GOLD = 2;
const ENERGY = 4;
const SHARES = 10;
const TICKET = 902;
const STEP = 300;

const amounts = (...ids: number[]): number[] => ids.map((id) => mgrPlayer.getItemAmount(id));
/**
 * Overwrites fields of the row that mgrCfg.get hands out, which is how the game sees the change.
 * Fields not named in values stay as they are.
 */
const change = (table: TableName, id: number, values: object) => Object.assign(mgrCfg.get(table, id), values);

describe('energy and tickets', () => {
  test('refill step by step, even while the game is closed', async () => {
    const device = await startGame();
    // null means that nothing is being waited for, here because the energy is full at 30.
    expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeNull();
    mgrPlayer.addItemAmount(ENERGY, -10);
    await advance(1.1);
    expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeGreaterThan(STEP - 2);
    // 650 seconds are two whole steps and 50 seconds of a third. The 10 spent left 20, so 22 are
    // expected, and the rest of the third step is 300 - 50 = 250 seconds.
    sleep(2 * STEP + 50);
    await startAgain(device);
    expect(amounts(ENERGY)).toEqual([22]);
    // A precision of -1 accepts a difference below 5 seconds, which leaves room for the time that
    // the restart itself takes.
    expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeCloseTo(250, -1);
  });

  test('have been refilled when the main screen opens', async () => {
    const device = await startGame();
    mgrPlayer.addItemAmount(ENERGY, -10);
    device.host.hide();
    sleep(2 * STEP + 50);
    launchGame(leftBy(device));
    // The amount is read as soon as the main screen is open, without a further advance. A refill
    // that came a tick later would fail here.
    await until(() => isOpen('vHudDialog'));
    expect(amounts(ENERGY)).toEqual([22]);
  });

  test('refill up to the cap, and a higher amount stays', async () => {
    const { clock } = await startGame();
    mgrPlayer.addItemAmount(ENERGY, -2);
    await advance(1.1);
    // 9000 seconds are 30 steps, but only 2 energy are missing, so the cap of 30 has to stop the
    // refill.
    clock.setWall(new Date(clock.now() + 9000 * 1000));
    await advance(1.1);
    expect([...amounts(ENERGY), mgrPlayer.getRecoverRemainTime(ENERGY)]).toEqual([30, null]);
    // The cap limits refilling only. Energy granted on top of it gives 30 + 50 = 80, which the
    // next tick must not cut back.
    mgrPlayer.addItemAmount(ENERGY, 50);
    await advance(1.1);
    expect(amounts(ENERGY)).toEqual([80]);
  });

  test('wait for a whole step after the device clock went back', async () => {
    const { clock } = await startGame();
    mgrPlayer.addItemAmount(ENERGY, -2);
    await advance(1.1);
    // With the clock an hour back, the start of the wait lies in the future. The wait has to begin
    // again from the present time, with nearly a whole step left.
    clock.setWall(new Date(clock.now() - 3600 * 1000));
    await advance(1.1);
    expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeGreaterThan(STEP - 2);
  });

  test('do not refill without a time for the step', async () => {
    const { clock } = await startGame();
    // An empty list leaves the step without a length. The item then counts as not refilling: the
    // 25 stay and no remaining time is reported, however much time passes.
    change('item_recover_db', ENERGY, { recoverTimes: [] });
    mgrPlayer.addItemAmount(ENERGY, -5);
    await advance(1.1);
    clock.setWall(new Date(clock.now() + 9000 * 1000));
    await advance(1.1);
    expect([...amounts(ENERGY), mgrPlayer.getRecoverRemainTime(ENERGY)]).toEqual([25, null]);
  });

  test('refill up to the limit of the day', async () => {
    const { clock } = await startGame({ time: new Date(2027, 4, 10, 9) });
    change('item_recover_db', TICKET, { dailyMaxAmount: 2, recoverTimes: [60] });
    mgrPlayer.addItemAmount(TICKET, -5);
    await advance(1.1);
    // An hour holds 60 steps of 60 seconds, yet dailyMaxAmount lets only 2 tickets in. After that
    // the remaining time is null although the tickets are not full.
    clock.setWall(new Date(2027, 4, 10, 10));
    await advance(1.1);
    expect([...amounts(TICKET), mgrPlayer.getRecoverRemainTime(TICKET)]).toEqual([2, null]);
    // the next wait begins at midnight
    clock.setWall(new Date(2027, 4, 11, 0, 0, 1));
    await advance(1.1);
    expect(amounts(TICKET)).toEqual([2]);
    // About 63 seconds after midnight one step of 60 is over, so exactly one ticket is added.
    // Counting from the day before would have added it at the check above.
    await advance(61);
    expect(amounts(TICKET)).toEqual([3]);
  });

  test('begin a new wait at midnight after the limit of the day was reached', async () => {
    const { clock } = await startGame({ time: new Date(2027, 4, 10, 9) });
    change('item_recover_db', TICKET, { dailyMaxAmount: 2, recoverTimes: [60] });
    mgrPlayer.addItemAmount(TICKET, -5);
    // Here the limit is reached by two steps of 60 seconds in the running game, not by one jump of
    // the clock as in the test before. Both ways must lead to the same new wait at midnight.
    await advance(125);
    expect([...amounts(TICKET), mgrPlayer.getRecoverRemainTime(TICKET)]).toEqual([2, null]);
    clock.setWall(new Date(2027, 4, 11, 0, 0, 1));
    await advance(1.1);
    expect(amounts(TICKET)).toEqual([2]);
    await advance(60);
    expect(amounts(TICKET)).toEqual([3]);
  });

  test('refill while the game is hidden, even if spent just before', async () => {
    await startGame();
    mgrPlayer.addItemAmount(ENERGY, -5);
    // There is no advance between spending and hiding, so no tick has seen the lower amount yet.
    // The two steps must count all the same: 25 + 2 = 27.
    sleep(2 * STEP);
    await advance(1.1);
    expect(amounts(ENERGY)).toEqual([27]);
  });

  test('rewarded shares refill once on the next day', async () => {
    const { clock } = await startGame({ time: new Date(2027, 4, 10, 23, 59, 0) });
    mgrPlayer.addItemAmount(SHARES, -2);
    await advance(1.1);
    // It is 23:59, and shares come back with the change of the day and not after a fixed step, so
    // less than a minute is left.
    expect(mgrPlayer.getRecoverRemainTime(SHARES)).toBeLessThan(60);
    clock.setWall(new Date(2027, 4, 11, 0, 0, 1));
    await advance(1.1);
    expect(amounts(SHARES)).toEqual([3]);
    // Spending again on the day that has already refilled must leave 2. A check that only asked
    // for a missing share would fill it up again.
    mgrPlayer.addItemAmount(SHARES, -1);
    await advance(2.1);
    expect(amounts(SHARES)).toEqual([2]);
  });
});

describe('boxes', () => {
  // The least and the greatest amount are equal, so results can be compared exactly, whatever is
  // drawn for the amount.
  const slot = (itemId: number, ratio: number, bNoRepeat = false) => ({
    itemId,
    ratio,
    minAmount: 2,
    maxAmount: 2,
    bNoRepeat,
  });
  // Ratios are parts of 10,000. The full triggerRatio makes the box open for certain, and a test
  // can replace it through `more`, which is spread last.
  const open = (ratioType: number, items: ReturnType<typeof slot>[], more: object = {}) =>
    mgrPlayer.openItemBoxByBoxData({ boxId: 1, ratioType, triggerRatio: 10_000, items, ...more });
  // Hands out the given draws in order and then 0, the luckiest draw, for which a slot with a
  // chance above 0 is hit.
  const drawing = (...draws: number[]) => setChance(() => draws.shift() ?? 0);

  test('draw each slot by its chance, one by weight, or all', async () => {
    await startGame();
    const slots = [slot(GEM, 5000), slot(GOLD, 10_000), slot(ENERGY, 2000)];
    // 0.6 misses the 0.5 of GEM. GOLD is certain, and the 0.2 of ENERGY is above both 0.1 and the
    // 0 that follows it.
    drawing(0.6, 0.1);
    expect(open(1, slots)).toEqual([
      [GOLD, 2],
      [ENERGY, 2],
    ]);
    // By weight the ratios add up to 17,000, and 0.95 of that is 16,150. GEM and GOLD cover the
    // first 15,000, so the draw falls to ENERGY.
    drawing(0.95);
    expect(open(2, slots)).toEqual([[ENERGY, 2]]);
    expect(open(3, slots)).toHaveLength(3);
    // An unknown ratioType gives an empty list and does not throw.
    expect(open(4, slots)).toEqual([]);
  });

  test('may open by chance only, and never give unique items twice', async () => {
    await startGame();
    // A draw has to be below the chance: 0.5 does not open a box of 5000. Likewise the draw of 0
    // does not open one with a ratio of 0, while a missing ratio means that it opens.
    drawing(0.5);
    expect(open(3, [slot(GEM, 1)], { triggerRatio: 5000 })).toEqual([]);
    expect(open(3, [slot(GEM, 1)], { triggerRatio: 0 })).toEqual([]);
    expect(open(3, [slot(GEM, 1)], { triggerRatio: undefined })).toHaveLength(1);
    // A function, because the same two boxes are opened twice: first while the player owns gems,
    // then after the amount was set to 0. bNoRepeat looks at what is owned now.
    const never = () => [open(1, [slot(GEM, 10_000, true)]), open(2, [slot(GEM, 10_000, true)])];
    expect(never()).toEqual([[], []]);
    mgrPlayer._setItemAmount(GEM, 0);
    expect(never()).toEqual([[[GEM, 2]], [[GEM, 2]]]);
    expect([mgrPlayer.openItemBox(0), mgrPlayer.openItemBox(77)]).toEqual([[], []]);
  });

  test('hold collection items more often with the lucky clover, and open more often if they name its script', async () => {
    await startGame();
    vi.spyOn(mgrCollection, 'getCollectionCurrLvRatio').mockReturnValue(50);
    // Without help 4000 is a chance of 0.4, which 0.55 misses, as GEM shows. The mocked clover has
    // to lift item 503 above the draw.
    drawing(0.55, 0.55);
    expect(open(1, [slot(503, 4000), slot(GEM, 4000)])).toEqual([[503, 2]]);
    drawing(0.55);
    const triggerRatioEffectScript = 'CollectionScriptAddGotCollectionItemRatio';
    expect(open(3, [slot(GEM, 1)], { triggerRatio: 4000, triggerRatioEffectScript })).toHaveLength(1);
  });

  test('hold only items that exist', async () => {
    await startGame();
    for (const boxId of Object.keys(mgrCfg.getDb('item_box_db')!)) {
      expect(mgrPlayer.getFlag(boxId)).toBe(3);
      // The second argument names the box if the expectation fails inside the loop.
      expect(mgrPlayer.openItemBox(boxId).length, boxId).toBeGreaterThan(0);
    }
    for (const { rewards } of Object.values<{ rewards: [number, number][] }>(
      mgrCfg.getDb('lottery_db') as never,
    )) {
      expect(rewards.length).toBeGreaterThan(8);
      // Collects the rewards whose id has no item row, so a failure prints the faulty pairs and
      // not just a count.
      expect(rewards.filter(([id]) => !mgrCfg.get('item_template_db', id))).toEqual([]);
    }
  });

  test('the wheel stops at a random cell, during a tutorial at its prize', async () => {
    await startGame();
    drawing(0.99);
    expect([mgrPlayer.tryRandomLottery(1), mgrPlayer.getLotteryProgress(1)]).toEqual([
      { id: 8, tip: '' },
      [0, 9],
    ]);
    // An unknown wheel answers with the id -1, and its progress has a total of 1, never 0.
    expect([mgrPlayer.tryRandomLottery(77).id, mgrPlayer.getLotteryProgress(77)]).toEqual([-1, [0, 1]]);
    // During a tutorial the draws no longer matter: the cell is fixed for each wheel, 3 for the
    // first and 0 for the second.
    vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
    expect([mgrPlayer.tryRandomLottery(1).id, mgrPlayer.tryRandomLottery(2).id]).toEqual([3, 0]);
  });
});

test('a complete suit is rewarded once', async () => {
  const device = await startGame();
  const SUIT = 4003;
  expect(mgrPlayer.tryRewardSuit(SUIT).tip).toBe('还未集齐所有部件');
  const parts: number[] = mgrCfg.get('suit_db', SUIT, 'displayIds');
  // One of each part is enough, since a part counts as owned from an amount of 1.
  for (const id of parts) mgrPlayer.addItemAmount(id, 1);
  expect(mgrPlayer.getCollectSuitProgress(SUIT)).toEqual([parts.length, parts.length]);
  const category = mgrCfg.get('suit_db', SUIT, 'category');
  expect([mgrPlayer.hasSuitCanReward(), mgrPlayer.hasSuitCanRewardByCategory(category)]).toEqual([
    true,
    true,
  ]);
  expect(mgrPlayer.hasSuitCanRewardByCategory(category - 1)).toBe(false);
  expect(mgrPlayer.tryRewardSuit(SUIT)).toEqual({ itemId: GEM, amount: 50, tip: '领取成功' });
  await advance(0.2);
  // The parts are still owned after the restart, so only the saved entry in rewardedSuitIdDict can
  // refuse the second reward. tryRewardSuit looks at it before it looks at the parts.
  await startAgain(device);
  expect(mgrPlayer.tryRewardSuit(SUIT)).toEqual({ itemId: null, amount: null, tip: '已经领取过了' });
  expect(mgrPlayer.hasSuitCanReward()).toBe(false);
});

describe('a share', () => {
  const answer = (bSuccessful: boolean, userData?: string) =>
    mgrSdk.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful, userData, msg: '' });

  // The list holds the expected task count, the shares left, and the gain in gems and gold.
  // Unreadable data counts as a share without reward, and with no rewarded share left the task
  // still counts but nothing is paid.
  test.each([
    ['{"bRewardShare":true,"viewName":""}', 3, [1, 2, 5, 999]],
    ['{"bRewardShare":false}', 3, [1, 3, 0, 0]],
    ['not readable', 3, [1, 3, 0, 0]],
    ['{"bRewardShare":true}', 0, [1, 0, 0, 0]],
  ])('with %s and %i rewards left', async (userData, left, [counted, stay, gems, gold]) => {
    await startGame();
    mgrPlayer._setItemAmount(SHARES, left);
    const [gemsBefore, goldBefore] = amounts(GEM, GOLD);
    // A failed share comes first and must not count for the task, item 911. Otherwise the count
    // after the successful one would be 2.
    answer(false, userData);
    expect(amounts(911)).toEqual([0]);
    answer(true, userData);
    expect(amounts(911, SHARES, GEM, GOLD)).toEqual([
      counted,
      stay,
      gemsBefore! + gems!,
      goldBefore! + gold!,
    ]);
  });

  test('is only requested where the host allows it', async () => {
    await startGame();
    const open = vi.spyOn(mgrSdk, 'openShare').mockReturnValue();
    // 7200 is 3600 × 2, so an output of 1.2 is taken as 2 gold a second. Unrounded it would give
    // 4320.
    vi.spyOn(mgrMerge, '__getUnitOutput').mockReturnValue(1.2);
    expect(mgrPlayer.getShareRewardItems()[1]).toEqual({ itemId: GOLD, amount: 7200 });
    let called = 0;
    // With sharing switched off no request goes out, but the callback must still run, or a caller
    // that continues in it would hang.
    mgrChannel._isShareEnabled = false;
    mgrPlayer.tryShowShare(null, () => called++);
    expect([called, open.mock.calls]).toEqual([1, []]);
    mgrChannel._isShareEnabled = true;
    mgrPlayer.tryShowShare(null, () => called++, 'vHudDialog');
    expect([called, open.mock.calls]).toEqual([
      2,
      [['', '', '', '', '{"bRewardShare":true,"viewName":"vHudDialog"}']],
    ]);
  });
});

test('following the official account is rewarded once', async () => {
  await startGame();
  const [before] = amounts(GOLD);
  // The message may come again with a later start, so the second one must add nothing to the 300.
  for (let i = 0; i < 2; i++) mgrSdk.sendMsg('MSG_WX_GZH_ENTER_GAME');
  expect(amounts(GOLD)).toEqual([before! + 300]);
});
