/*
 * Plays the merge boards through a running game and checks cells, gold, prices and the income of
 * absences. A test starts its own game, brings the boards into a known state, mostly by writing to
 * `mgrMerge.record`, then calls `mgrMerge` and compares the outcome. Time is moved by `advance`
 * and `sleep`, or by shifting `lastSettlementTime`, from which settlements count their seconds.
 * What must outlive a restart is checked after `reload`, which shows what really reached the save.
 */
import { expect, test, vi } from 'vitest';
import { Const, CPartType } from '#game/Const';
import { type Device, sleep } from '#harness/engine';
import { advance, openDialog, press, startGame, travel } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrStatics } from '../core/mgrStatics';
import { mgrTip } from '../core/mgrTip';
import { mgrAlertRouter } from '../main/mgrAlertRouter';
import { mgrCollection } from './mgrCollection';
import { GIFT_IDS, mgrMerge } from './mgrMerge';

const { DRESS, SHOE } = CPartType;
const gold = () => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
const setGold = (amount: number) => mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, amount);
/** From cell 1 on. */
const states = (type: number, count = 4) =>
  Array.from({ length: count }, (_, i) => mgrMerge.getLevelByTypeIndex(type, i + 1));
const fill = (type: number, ...levels: number[]) => {
  Object.assign(mgrMerge.record.states[type]!, Object.fromEntries(levels.map((level, i) => [i + 1, level])));
  // Income is kept until the bonus factor changes. These cells are written directly, so without
  // this the boards would go on paying for the old items.
  mgrMerge.keptOutputs = null;
};
const reload = (device: Device, away = 0) => {
  sleep(away);
  return startAgain(device, { income: true });
};

test('a new game has one item on each board, and its part; loading again adds nothing', async () => {
  const device = await startGame();
  const look = () =>
    mgrMerge.typeList.map((type) => [
      states(Number(type)).join(),
      [12, 13, 15].map((cell) => mgrMerge.isSoilUnlock(type, cell)).join(),
      mgrMerge.getLevelByType(type),
      mgrMerge.getBuyLevel(type),
      mgrPlayer.getItemAmount(mgrCfg.get('merge_db', mgrMerge.getMergeId(type, 1)[1], 'partId')),
    ]);
  // Cell 12 is open and 13 is not, as the first 12 cells are free.
  const fresh = mgrMerge.typeList.map(() => ['1,0,0,0', 'true,false,false', 1, 1, 1]);
  expect(look()).toEqual(fresh);
  expect(mgrMerge.getAllSuitMinLevelType()).toBe('12');
  await advance(1);
  await reload(device);
  expect(look()).toEqual(fresh);
});

test('damaged boards of a save are reset, the others are kept', async () => {
  const device = await startGame();
  fill(DRESS, 3, 2);
  mgrMerge.unlockSoil(DRESS, 13, true);
  mgrMerge.autoAddBuyCount(DRESS, 2);
  // A single number as buy level and a missing `maxLevel` both fall back to 1 for all boards.
  Object.assign(mgrMerge.record, { curBuyLevel: 4, maxLevel: null });
  delete mgrMerge.record.states[SHOE];
  mgrMerge.saveRecord();
  await reload(device);
  // The lost board comes back empty. The first items are not given again, because `bFirstBuy` is
  // no longer null.
  expect([states(DRESS), states(SHOE), mgrMerge.isSoilUnlock(DRESS, 13)]).toEqual([
    [3, 2, 0, 0],
    [0, 0, 0, 0],
    true,
  ]);
  expect({
    buyLevel: mgrMerge.getBuyLevel(SHOE),
    maxLevel: mgrMerge.getMaxLevel(),
    buyCount: mgrMerge.getBuyCount(DRESS, 2),
  }).toEqual({ buyLevel: 1, maxLevel: 1, buyCount: 1 });
  expect(mgrMerge.buy(SHOE, 1, true)).toEqual([true, true, 1]);
});

test('each paid item makes the next one dearer, and a collection item makes all of them cheaper', async () => {
  await startGame();
  // A round base price in the row lets the expected prices below be plain numbers.
  mgrCfg.get('merge_db', mgrMerge.getMergeId(DRESS, 1)[1]).buyConsume = 100;
  setGold(1000);
  const price = () => mgrMerge.__getBuyConsumeByTypeLevel(DRESS, 1);
  expect(price()).toBe(112);
  // A free item leaves the price, the gold and the power as they were.
  mgrMerge.buy(DRESS, 1, true);
  expect({ price: price(), gold: gold(), power: mgrMerge.getMergeTypePower(DRESS) }).toEqual({
    price: 112,
    gold: 1000,
    power: 0,
  });
  const prices = [1, 2, 3].map(() => {
    const before = gold();
    expect(mgrMerge.buy(DRESS, 1)[1]).toBe(true);
    return before - gold();
  });
  expect([...prices, price()]).toEqual([112, 225, 338, 451]);
  // Five items lie there: the one of a new game, the free one and three paid ones. Only the paid
  // ones count as power.
  expect([mgrMerge.getMergeTypePower(DRESS), states(DRESS, 6)]).toEqual([3, [1, 1, 1, 1, 1, 0]]);

  // Activating costs 3 pieces, so 2 are too few, while 4 suffice and leave 1.
  mgrPlayer.addItemAmount(501, 2);
  expect([mgrCollection.canUpgrade(501).tipStr, mgrCollection.upgrade(501)]).toEqual(['数量不足', false]);
  mgrPlayer.addItemAmount(501, 2);
  expect([mgrCollection.upgrade(501), mgrPlayer.getItemAmount(501)]).toEqual([true, 1]);
  // The discount comes before rounding down. 95 percent of the shown 451 would give 428, but 429
  // is right, as the unrounded price is nearly 452.
  expect(price()).toBe(Math.floor(452 * 0.95));

  // Gold that matches the price exactly is enough. That purchase raises the price, so it is asked
  // for again before trying with one gold less.
  setGold(price());
  expect([mgrMerge.buy(DRESS, 1)[1], gold()]).toEqual([true, 0]);
  setGold(price() - 1);
  expect(mgrMerge.buy(DRESS, 1)).toEqual([false, false, 0]);
  setGold(10000);
  while (mgrMerge.getRemainEmptySoilCount(DRESS)) mgrMerge.buy(DRESS, 1, true);
  // On a full board the first value still tells that the gold suffices, but nothing is bought or
  // taken.
  expect([mgrMerge.buy(DRESS, 1), gold()]).toEqual([[true, false, 0], 10000]);
  expect([mgrMerge.__getBuyConsumeByTypeLevel(DRESS, 99), mgrMerge.getUnlockSoilConsume(DRESS, 3)]).toEqual([
    1e20, 1e20,
  ]);
});

test('two items merge into one of the next level, whose part the player gets the first time', async () => {
  await startGame();
  const events = vi.spyOn(mgrStatics, 'statisCommonEvent');
  const merged: unknown[] = [];
  mgrMerge.registerListeners({ MSG_MERGED_ONE_ITEM: (payload) => merged.push(payload) });
  fill(DRESS, 4, 4, 2, 2);
  // The highest level must be below 5, or the merge would not count as the first of its level.
  mgrMerge.record.maxLevel[DRESS] = 4;
  const partId = mgrCfg.get('merge_db', mgrMerge.getMergeId(DRESS, 5)[0]!, 'partId');
  // The new item lies in the second cell named, and the first one is left empty.
  expect([mgrMerge.mergeItem(DRESS, 1, 2), states(DRESS), mgrMerge.getLevelByType(DRESS)]).toEqual([
    true,
    [0, 5, 2, 2],
    5,
  ]);
  expect([mgrPlayer.getItemAmount(partId), mgrMerge.getPartLevel(partId)]).toEqual([1, 5]);
  expect(events.mock.calls).toContainEqual([100803, [5]]);
  expect(events.mock.calls).toContainEqual([47023, [5, 1, 1, 1, 1]]);

  // Two 2s make a 3, which is below the highest level. The merge is still announced and counted,
  // but the highest level stays 5.
  mgrMerge.mergeItem(DRESS, 3, 4);
  fill(SHOE, 1, 1);
  mgrMerge.mergeItem(SHOE, 2, 1);
  expect(mgrMerge.getLevelByType(DRESS)).toBe(5);
  expect(merged).toEqual([{ partType: DRESS }, { partType: DRESS }, { partType: SHOE }]);
  // Without a type the merges of all boards are added up: 2 + 1 = 3.
  const counts = [undefined, DRESS, SHOE].map((type) => mgrMerge.getHistoryMergeItemCountByType(type));
  expect(counts).toEqual([3, 2, 1]);

  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  const top = Math.max(...Object.values<any>(mgrCfg.getDb('merge_db')!).map(({ level }) => level));
  // Items of the highest level in the table can't merge: both stay where they are and the player
  // gets a tip.
  fill(DRESS, top, top);
  expect([mgrMerge.mergeItem(DRESS, 1, 2), states(DRESS, 2)]).toEqual([false, [top, top]]);
  expect(tip).toHaveBeenCalledWith('你真是太厉害了, 顶天了!');
});

test('the merges left on a board end when no two items can merge any more', async () => {
  await startGame();
  mgrMerge.record.maxLevel[DRESS] = 16;
  // Fills all 15 cells, even those not opened yet, with 16s and puts the given levels last. For
  // 12, 11, 10 the three merges are 11 + 11 once the 10 is lifted, 12 + 12, and two new 11s in the
  // cells that became free.
  const left = (...others: number[]) => {
    fill(DRESS, ...Array(15 - others.length).fill(16), ...others);
    return mgrMerge.mergesLeft(DRESS, 20);
  };
  // a raised buy level lifts the last one to another 11
  expect([left(), left(0), left(0, 0), left(12, 11, 10)]).toEqual([0, 0, 1, 3]);
  // An empty board has more merges to come than asked for, so the count stops at the limit of 20.
  expect(left(...Array(15).fill(0))).toBe(20);
});

test('gold raises the buy level, which lifts lower items, and opens cells', async () => {
  await startGame();
  fill(DRESS, 1, 0, 3, GIFT_IDS.normal);
  const [levelPrice, cellPrice] = [
    mgrMerge.getBuyBuyLevelConsume(DRESS),
    mgrMerge.getUnlockSoilConsume(DRESS, 13),
  ];
  expect(cellPrice).toBe(3600 * mgrMerge.__getUnitOutputByTypeLevel(DRESS, 7));
  setGold(Math.min(levelPrice, cellPrice) - 1);
  // The gold is one short of the cheaper of the two, so neither may succeed.
  expect([mgrMerge.upgradeBuyLevel(DRESS), mgrMerge.unlockSoil(DRESS, 13)]).toEqual([false, false]);
  setGold(levelPrice + cellPrice);
  expect([mgrMerge.upgradeBuyLevel(DRESS), mgrMerge.unlockSoil(DRESS, 13), gold()]).toEqual([true, true, 0]);
  expect([mgrMerge.getBuyLevel(DRESS), mgrMerge.isSoilUnlock(DRESS, 13)]).toEqual([2, true]);
  // The buy level is now 2. Only the 1 is lifted: an empty cell stays empty, the 3 is already
  // higher, and the gift must stay a gift though its number is below 2.
  for (const cell of [1, 2, 3, 4]) mgrMerge.autoLevelUpIndex(DRESS, cell);
  expect(states(DRESS)).toEqual([2, 0, 3, GIFT_IDS.normal]);
});

test('gifts get smaller with each one taken, and items without a free cell are lost', async () => {
  await startGame();
  mgrMerge.record.curBuyLevel[DRESS] = 3;
  mgrMerge.record.maxLevel[DRESS] = 9;
  const [, cell] = mgrMerge.generateOneGift(DRESS, GIFT_IDS.normal);
  // The order is random, so it is sorted away. The default sort compares as text, which is fine
  // for levels of one digit.
  const levels = () => mgrMerge.randomGift(DRESS, cell).sort();
  expect(levels()).toEqual([3, 3, 3, 4, 4, 5]);
  mgrMerge.markGiftBought(GIFT_IDS.normal);
  mgrMerge.markGiftBought(GIFT_IDS.normal);
  expect(levels()).toEqual([3, 3, 3, 3, 3, 3]);
  // The gifts taken are counted by day. The second that follows gives the game time to notice the
  // new day.
  travel.toNextDay();
  await advance(1.1);
  expect(levels()).toEqual([3, 3, 3, 4, 4, 5]);

  // Two cells stay free and the gift's own becomes the third, so three of the six items find a
  // place, the first of them where the gift was.
  while (mgrMerge.getRemainEmptySoilCount(DRESS) > 2) mgrMerge.buy(DRESS, 1, true);
  const [bOpened, cells] = mgrMerge.openNormalGift(DRESS, cell, [3, 3, 3, 4, 4, 5]);
  expect([bOpened, cells[0], cells.length, mgrMerge.getRemainEmptySoilCount(DRESS)]).toEqual([
    true,
    cell,
    3,
    0,
  ]);
  expect(mgrMerge.openNormalGift(DRESS, cell, [1])).toEqual([false, []]);

  mgrMerge.record.maxLevel[SHOE] = 4;
  mgrMerge.record.curBuyLevel[SHOE] = 3;
  const [, special] = mgrMerge.generateOneGift(SHOE, GIFT_IDS.special);
  expect([mgrMerge.getSpecialGiftPartLevel(SHOE, special), mgrMerge.getOveredTimeSpecialGift()]).toEqual([
    4,
    [],
  ]);
  // A special gift is overdue after 15 seconds. Its board and cell are then given as text, since
  // they come from keys of the record.
  await advance(15.1);
  expect(mgrMerge.getOveredTimeSpecialGift()).toEqual([{ type: `${SHOE}`, index: `${special}` }]);
  expect([mgrMerge.openSpecialGift(SHOE, special), mgrMerge.getLevelByTypeIndex(SHOE, special)]).toEqual([
    true,
    4,
  ]);
  expect([mgrMerge.isHaveGift(SHOE), mgrMerge.getOveredTimeSpecialGift()]).toEqual([false, []]);
});

test('the boards pay for each second, even if the ticks come late', async () => {
  await startGame({ income: true });
  fill(DRESS, 7, 5, GIFT_IDS.normal, 3);
  const perSecond = mgrMerge.__getUnitOutput();
  expect(perSecond).toBeGreaterThan(100);
  await advance(1);
  const before = gold();
  // 40 rounds of 0.35 + 0.9 seconds make 50 seconds. A settlement moves on by whole seconds only,
  // so the fractions left by late ticks add up and none is lost.
  for (let i = 0; i < 40; i++) {
    // the device sleeps whenever a tick is due
    sleep(0.35);
    await advance(0.9);
  }
  await advance(0.2);
  expect(gold() - before).toBe(50 * perSecond);
  await advance(30);
  expect(gold() - before).toBe(80 * perSecond);

  // The kept income needs no reset here: the bonus changes the factor, and a different factor has
  // it counted anew.
  mgrCollection.collectionLvDict[503] = 2;
  expect(mgrMerge.__getUnitOutputByTypeLevel(DRESS, 4)).toBe(22);
  expect(mgrMerge.__getUnitOutput()).toBeGreaterThan(perSecond);
  // Buffs and collection bonuses are added into one factor, and the result is rounded down for
  // each item.
  mgrMerge.sendMsg('MSG_ACTIVE_BUFF', { buffId: 2, active: true });
  expect(mgrMerge.__getUnitOutputByTypeLevel(DRESS, 4)).toBe(32);
});

test('the boards go on paying after the device clock was set back or far ahead', async () => {
  await startGame({ income: true });
  await advance(1);
  const perSecond = mgrMerge.__getUnitOutput();
  const before = gold();
  // The last settlement now lies in the future. The first tick pays nothing and sets it to the
  // present, so only two of the three seconds are paid.
  mgrMerge.record.lastSettlementTime += 5000;
  await advance(3);
  expect(gold() - before).toBe(2 * perSecond);
  // Three days are cut to 28800 seconds by the first tick, which then drops the rest. Two ordinary
  // seconds follow.
  mgrMerge.record.lastSettlementTime -= 3 * 86400;
  await advance(3);
  // a player without a name is paid at once, for eight hours at most
  expect(gold() - before).toBe((2 + 28800 + 2) * perSecond);
});

test('an absence is offered as a whole and once, even before the first tick', async () => {
  vi.spyOn(mgrAlertRouter, 'tryAlertView').mockReturnValue();
  await startGame({ income: true });
  // Without a name the absence would be paid by the next tick instead of waiting.
  mgrPlayer.setName('小汐');
  await advance(1);
  mgrMerge.offlineRewardData = { total: 500, time: 600 };
  mgrMerge.record.lastSettlementTime -= 3600;
  // No tick has run since the shift. The call settles the hour itself and adds it to the 600
  // seconds already waiting.
  expect(mgrMerge.tryGetOfflineRewardData()!.time).toBeCloseTo(600 + 3600, -1);
  await advance(2);
  expect(mgrMerge.offlineRewardData).toBe(null);
});

test('an absence is paid once, even if the page is killed while it is offered', async () => {
  // the main screen would offer it at once
  vi.spyOn(mgrAlertRouter, 'tryAlertView').mockReturnValue();
  let device = await startGame({ income: true });
  mgrPlayer.setName('小汐');
  await advance(1);
  const perSecond = mgrMerge.__getUnitOutput();

  // 250 seconds are too short to count as an absence and are paid like ordinary income.
  device = await reload(device, 250);
  expect(mgrMerge.offlineRewardData).toBe(null);
  const before = gold();
  device = await reload(device, 400);
  // Only a few ordinary seconds may have been paid. The absence itself must not be in the gold
  // yet.
  expect(gold() - before).toBeLessThan(10 * perSecond);
  const first = mgrMerge.tryGetOfflineRewardData()!;
  expect(first).toEqual({ amount: first.time * perSecond, time: expect.closeTo(401, -1) });
  expect([mgrMerge.tryGetOfflineRewardData(), mgrMerge.offlineRewardData]).toEqual([null, null]);

  await advance(1);
  device = await reload(device);
  // Handing it out emptied only the copy in memory. The save keeps it until it is marked as paid,
  // so it is offered again.
  expect(mgrMerge.offlineRewardData).toEqual({ total: first.amount, time: first.time });
  device = await reload(device, 36000);
  const both = mgrMerge.tryGetOfflineRewardData()!;
  // The ten hours are cut to 28800 seconds, and the earlier absence is added in full.
  expect(both).toEqual({ amount: first.amount + 28800 * perSecond, time: first.time + 28800 });

  await openDialog('vOfflineRewardDialog', both);
  await advance(1);
  const unpaid = gold();
  await press('vOfflineRewardDialog/CC_buttonReward');
  expect(gold() - unpaid).toBeGreaterThanOrEqual(both.amount);
  // The boards go on earning while the dialog is open, hence the margin. A second payment of the
  // absence would go far beyond it.
  expect(gold() - unpaid).toBeLessThan(both.amount + 5 * perSecond);
  await advance(1);
  await reload(device);
  expect(mgrMerge.offlineRewardData).toBe(null);
});
