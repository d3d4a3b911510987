/*
 * Plays through the gifts that a player can collect day by day: shuffled cards, a health tip, an
 * online reward and a wheel of clothes. The tests press buttons or call the managers directly,
 * then compare what is owned with what was owned before. Game time passes through `advance` and
 * `runFrame`, and new days come through `travel` or `sleep`. The waits matter, as a press that
 * comes during an animation meets another phase of the dialog.
 */
import { expect, test, vi } from 'vitest';
import { runFrame } from '#engine/loop';
import { Const, OnlineState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { mgrOnline } from '#game/manager/quest/mgrOnline';
import { mgrOpNcov } from '#game/manager/quest/mgrOpNcov';
import { sleep } from '#harness/engine';
import { advance, isShown, openDialog, press, startGame, tap, textOf, travel } from '#harness/game';
import { owned, seeRewards, startAgain } from '#harness/player';
import type { vCardLotteryDialog } from './vCardLotteryDialog';
import type { vLotteryPropagateDialog } from './vLotteryPropagateDialog';

const DAY = 24 * 3600;
/**
 * Sorted, so it tells which places are taken but not by which card. After a shuffle it equals the
 * first list only if each place holds one card again.
 */
const places = (dialog: vCardLotteryDialog) =>
  dialog.cards.map((card) => Math.round(card.parent!.x)).sort((a, b) => a - b);

test('three times a day one shuffled card can be won, and the two others by a video', async () => {
  await startGame();
  await advance(3);
  // Fixed rewards make the sums below exact: the card at index 1 pays two of 502, and the others
  // pay one of 501 and three of 503.
  vi.spyOn(mgrCardLottery, 'calcLotterRewards').mockImplementation(() => [
    [501, 1],
    [502, 2],
    [503, 3],
  ]);
  const dialog = await openDialog<vCardLotteryDialog>('vCardLotteryDialog');
  await advance(0.5);
  const home = places(dialog);
  expect(dialog.cards.map(({ nodeFront }) => nodeFront.active)).toEqual([true, true, true]);
  await press('vCardLotteryDialog/CC_buttonStart');
  // Close is pressed during the shuffle, when the dialog refuses it. The front of the card is
  // hidden by then.
  await press('vCardLotteryDialog/CC_buttonClose');
  expect([isShown('vCardLotteryDialog'), dialog.cards[1]!.nodeFront.active]).toEqual([true, false]);
  // At most 8 swaps of 0.15 + 0.02 s take 1.36 s. The last jump starts at 1.34 and lands at 1.44,
  // so 1.5 s is enough.
  await advance(1.5);
  expect(places(dialog)).toEqual(home);

  await tap(dialog.cards[1]!);
  // the card is paid before it is turned over, as she may leave
  const counted = () => owned(Const.ITEM_ID_TASK_CARD_LOTTERY);
  expect([owned(502), mgrCardLottery.getRemainDailyCount(), counted()]).toEqual([2, 2, 1]);
  await advance(1.8);
  await seeRewards();
  expect(textOf('vCardLotteryDialog/CC_labelButtonCancel')).toBe('放弃');
  await press('vCardLotteryDialog/CC_buttonVideo');
  await advance(2);
  // The video adds the two other rewards and leaves the daily count at 2, so it uses up no draw.
  expect([owned(501), owned(502), owned(503), mgrCardLottery.getRemainDailyCount()]).toEqual([1, 2, 3, 2]);
  expect(dialog.cards.every((card) => card.isReceived())).toBe(true);
  await seeRewards();
  await seeRewards();
  await press('vCardLotteryDialog/CC_buttonCancel');
  await advance(1);

  // An empty list of rewards still uses up a draw: 2, then 1, then 0.
  for (const left of [1, 0]) {
    mgrCardLottery.receiveNormalReward([]);
    expect(mgrCardLottery.getRemainDailyCount()).toBe(left);
  }
  // With no draw left the call returns false and pays nothing, so 501 stays at 1. The dialog
  // opened next stays in state 1, its idle phase, when Start is pressed.
  expect(mgrCardLottery.receiveNormalReward([[501, 1]])).toBe(false);
  const late = await openDialog<vCardLotteryDialog>('vCardLotteryDialog');
  await press('vCardLotteryDialog/CC_buttonStart');
  expect([owned(501), late.getState()]).toEqual([1, 1]);
  travel.toNextDay();
  travel.ahead(600);
  await advance(1);
  expect(mgrCardLottery.getRemainDailyCount()).toBe(3);
});

test('the cards end on their places also with slow frames; a video that fails pays nothing', async () => {
  await startGame();
  await advance(3);
  const dialog = await openDialog<vCardLotteryDialog>('vCardLotteryDialog');
  const home = places(dialog);
  await tap('vCardLotteryDialog/CC_buttonStart');
  // A frame of 0.1 s is as long as a whole jump. No card may overshoot the outer places on the
  // way, and all three places must be taken at the end.
  for (let i = 0; i < 20; i++) {
    runFrame(0.1);
    expect(places(dialog).every((x) => x >= home[0]! && x <= home[2]!)).toBe(true);
  }
  expect(places(dialog)).toEqual(home);
  await tap(dialog.cards[0]!);
  await advance(2);
  await seeRewards();
  const before = dialog.rewards.map(([id]) => owned(id));
  // The mock starts no video, so the test sends the answers itself. The cancelled one leaves the
  // button usable for the second round; the failed one ends the offer.
  vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  for (const answer of ['MSG_AD_EVENT_CANCELED', 'MSG_AD_EVENT_FAILD'] as const) {
    // a video that was broken off can be asked for again
    await press('vCardLotteryDialog/CC_buttonVideo');
    mgrAd.sendMsg(answer, { adEventId: 'video_card_lottery_reward' });
    await advance(0.1);
  }
  expect(dialog.rewards.map(([id]) => owned(id))).toEqual(before);
  expect([
    textOf('vCardLotteryDialog/CC_labelButtonCancel'),
    isShown('vCardLotteryDialog/CC_buttonVideo'),
  ]).toEqual(['确定', false]);
});

test('the three cards are different, and none is a part that she owns or a piece that her collection is full of', async () => {
  await startGame();
  // 18004 and 19002 count as owned from here on, and the six kinds of pieces are filled up to 91.
  for (const id of [18004, 19002]) mgrPlayer.addItemAmount(id, 1);
  const pieces = [501, 502, 503, 504, 505, 506];
  for (const id of pieces) mgrPlayer._setItemAmount(id, 91);
  const seen = new Set<number | string>();
  // So many draws make it very unlikely that a card which can come up is missed. 10003 has to be
  // seen, which shows that the search does find things.
  for (let i = 0; i < 2000; i++) {
    const cards = mgrCardLottery.calcLotterRewards();
    // `String` turns `[501, 1]` into "501,1", so cards are compared by item and amount together.
    expect(new Set(cards.map(String)).size).toBe(3);
    for (const [id] of cards) seen.add(id);
  }
  expect([18004, 19002, 10003].map((id) => seen.has(id))).toEqual([false, false, true]);
  expect(pieces.filter((id) => seen.has(id))).toEqual([]);
});

test('the health tip pays once a day, a number of times in all', async () => {
  await startGame();
  // Lowers the limit in the loaded table, so that the second paid reading is already the last.
  mgrCfg.get('op_ncov_module_config_db', 1).maxReceivedCount = 2;
  await advance(3);
  // Reads the tip to its end and returns whether a reward was offered and how many diamonds came
  // in. `canReceive` is asked before the last press, because it decides which button is there.
  const read = async () => {
    const diamonds = owned(Const.ITEM_ID_RMB);
    await press('CC_buttonOpNcov');
    await advance(2);
    for (let i = 0; i < 2; i++) {
      await press('vOpNcovTipDialog/CC_buttonNext');
      await advance(2);
    }
    const bReward = mgrOpNcov.canReceive();
    await press(`vOpNcovTipDialog/CC_button${bReward ? 'Reward' : 'Next'}`);
    await advance(1);
    await seeRewards();
    expect(isShown('vOpNcovTipDialog')).toBe(false);
    return [bReward, owned(Const.ITEM_ID_RMB) - diamonds];
  };
  expect(await read()).toEqual([true, 2]);
  expect(await read()).toEqual([false, 0]);
  travel.toNextDay();
  await advance(1);
  expect(mgrOpNcov.canReceive()).toBe(true);
  // A value of 0 from the platform withholds the reward even on a new day. It must be restored
  // before the next reading, which is paid again.
  const cop = vi.spyOn(mgrSdk, 'getCopNumberValueByKey').mockReturnValue(0);
  expect(mgrOpNcov.canReceive()).toBe(false);
  cop.mockRestore();
  expect(await read()).toEqual([true, 2]);
  // it has paid as often as it ever does
  travel.toNextDay();
  await advance(1);
  expect(mgrOpNcov.canReceive()).toBe(false);
});

test('the online reward begins anew each day, worth the income of that day', async () => {
  const device = await startGame({ income: true });
  const income = () => mgrPlayer.getBascRewardGold();
  // The base is 60 times the basic income, and index 1 is worth twice that, 120 times.
  const first = 60 * income();
  expect(mgrRecord.getData('online')).toMatchObject({ signedDay: 1, dailyBaseRewardGoldNum: first });
  expect(first).toBeGreaterThan(0);
  expect([mgrOnline.getState(), mgrOnline.getRewardGoldNumByIndex(1)]).toEqual([
    OnlineState.canSign,
    2 * first,
  ]);
  await advance(1);

  sleep(DAY);
  // A wrong base is set on purpose. The restart on the next day has to work it out anew, or the 1
  // would still be there.
  mgrOnline.dailyBaseRewardGoldNum = 1;
  await startAgain(device, { income: true });
  expect([mgrOnline.signedDay, mgrOnline.dailyBaseRewardGoldNum]).toEqual([1, 60 * income()]);
  const gold = owned(Const.ITEM_ID_GOLD);
  // The 240 incomes are twice the 120 that index 1 is worth.
  expect(mgrOnline.sign(undefined, true)).toMatchObject({ bSuccessd: true, rewardAmount: 240 * income() });
  expect([owned(Const.ITEM_ID_GOLD) - gold, mgrOnline.getState()]).toEqual([
    240 * income(),
    OnlineState.waitGap,
  ]);
  // A second claim in the same gap fails, with 180 still to wait.
  expect([mgrOnline.sign().bSuccessd, Math.round(mgrOnline.getRemainTime())]).toEqual([false, 180]);
});

test('the wheel of clothes takes a video, gives what is missing, and nothing when all is there', async () => {
  await startGame();
  await advance(3);
  const wheel = await openDialog<vLotteryPropagateDialog>('vLotteryPropagateDialog');
  const asked = vi.spyOn(mgrAd, 'triggerAdEvent');
  const ids = wheel.lotteryData!.rewards.map(([id]) => id);
  // Only the first prize is left missing, so the draw can end on nothing else.
  for (const id of ids.slice(1)) mgrPlayer.addItemAmount(id, 1);
  await advance(1);
  await press('vLotteryPropagateDialog/CC_buttonStart');
  // Checked right after the press: one video was asked for, and the prize is owned while the light
  // still runs.
  expect([asked.mock.calls.length, owned(ids[0]!)]).toEqual([1, 1]);
  // Covers the spin of 3 s and the last look of 1 s, after which the wheel closes itself.
  await advance(5);
  expect([owned(ids[0]!), isShown('vLotteryPropagateDialog')]).toEqual([1, false]);
  await seeRewards();
  await openDialog('vLotteryPropagateDialog');
  expect(isShown('vLotteryPropagateDialog/CC_buttonStart')).toBe(false);
});
