/*
 * Plays through the daily sign-in in a running game, partly by pressing buttons in `vSignDialog`
 * and partly by calling `mgrSign` directly. The tests cover the waits between signs, the video for
 * the fourth sign, the change of date, replaced rewards and damaged saves. Time is moved by the
 * harness: `sleep` and `travel` shift it, and a following `advance` lets the game run and notice.
 * Several tests write `signedDays[1]` themselves to start just before the video sign.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Const, SignState } from '#game/Const';
import { vSignDialog } from '#game/view/dialog/quest/vSignDialog';
import { slowHost } from '#harness/ads';
import { sleep } from '#harness/engine';
import { advance, isShown, openDialog, press, startGame, tap, tapBoth, textOf, travel } from '#harness/game';
import { hasDot, owned, startAgain } from '#harness/player';
import { mgrAd } from '../ad/mgrAd';
import { mgrCfg } from '../core/mgrCfg';
import { mgrChannel } from '../core/mgrChannel';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrLotteryQuest } from './mgrLotteryQuest';
import { mgrSign } from './mgrSign';

/**
 * In seconds, as `sleep` takes them.
 */
const MINUTE = 60;
const DAY = 24 * 60 * MINUTE;

test('a player signs in from the main screen and waits; only the last sign of the day needs a video', async () => {
  await startGame();
  await advance(3);
  expect(hasDot('CC_buttonSign')).toBe(true);
  await press('CC_buttonSign');
  await advance(2);
  await press('vSignDialog/CC_buttonSign');
  await advance(1.5);
  await press('vGotItemDialog/CC_buttonClose');
  expect({
    shirt: owned(15101),
    signs: owned(Const.ITEM_ID_TASK_SIGN),
    dot: hasDot('CC_buttonSign'),
  }).toEqual({ shirt: 1, signs: 1, dot: false });
  // The wait of five minutes has been running for some seconds by now, and the second sign is
  // free, so no video flag shows.
  expect([textOf('CC_labelButtonSignTimingCount'), isShown('CC_nodeAdButtonFlag')]).toEqual([
    '00:04:57',
    false,
  ]);

  // Signs two and three are free as well, once their five minutes are over.
  for (let sign = 2; sign < 4; sign++) {
    sleep(5 * MINUTE);
    expect([mgrSign.isAdSign(), mgrSign.sign().bSuccessd]).toEqual([false, true]);
  }
  sleep(10 * MINUTE);
  await advance(1);
  expect(isShown('CC_nodeAdButtonFlag')).toBe(true);
  // a tap still asks for it
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
  await advance(3);
  expect(isShown('CC_nodeAdButtonFlag')).toBe(true);
  // The mock must go before the press, since the sign below has to get its video.
  vi.restoreAllMocks();
  const diamonds = owned(Const.ITEM_ID_RMB);
  await press('vSignDialog/CC_buttonSign');
  await advance(1);
  expect(owned(Const.ITEM_ID_RMB)).toBe(diamonds + 5);
});

test('a piece that her collection is full of gives way to the one it lacks most, and the slot goes on showing it', async () => {
  await startGame();
  // At 91 a piece counts as full. Just 504 is left one short, so it is the sole candidate to
  // replace a full piece.
  for (const id of [501, 502, 503, 504, 505, 506]) mgrPlayer._setItemAmount(id, 91);
  mgrPlayer._setItemAmount(504, 90);
  mgrSign.sign();
  sleep(5 * MINUTE);
  const dialog = await openDialog<vSignDialog>('vSignDialog');
  await advance(1);
  const second = () => dialog.itemArr[1]!.context.template!.rewardItemId;
  expect([mgrSign.getSignTemplateData(1, 2)!.rewardItemId, second()]).toEqual([504, 504]);
  await press('vSignDialog/CC_buttonSign');
  // 504 is full now too, yet the slot must keep showing what was really given, while a fresh look
  // at the same sign below yields diamonds.
  expect([owned(503), owned(504), second()]).toEqual([91, 91, 504]);
  // now nothing is lacking
  expect(mgrSign.getSignTemplateData(1, 2)).toMatchObject({
    rewardItemId: Const.ITEM_ID_RMB,
    rewardAmount: 5,
  });
});

test('once the suit of the first week is complete, a stamp says so in place of the day and the tips', async () => {
  await startGame();
  // Opens the dialog anew for each look and closes it again, so the second look sees the state
  // after the seven days.
  const look = async () => {
    const dialog = await openDialog('vSignDialog');
    await advance(1);
    const shown = ['CC_nodeNotCollected', 'CC_nodeTips', 'CC_nodeCollected'].map(isShown);
    dialog.closeDialog(true);
    return shown;
  };
  expect(await look()).toEqual([true, true, false]);
  for (let day = 1; day <= 7; day++) {
    // The test adds the reward that `sign` names, so that the suit fills up day by day.
    mgrPlayer.addItemAmount(mgrSign.sign().rewardItemId!, 1);
    sleep(DAY);
    await advance(1);
  }
  // Day 8, because the loop sleeps once more after the seventh sign.
  expect([mgrSign.getSignDay(), await look()]).toEqual([8, [false, false, true]]);
});

test('the next day only begins after a day with a sign, and none after the last', async () => {
  const device = await startGame();
  // The second of `advance` matters: it is when the game notices the new date.
  const nextDate = async (days = 1) => {
    sleep(days * DAY);
    await advance(1);
    return mgrSign.getSignDay();
  };
  // A day without a sign doesn't count, so it is still day 1. The second sign right after the
  // first is refused because of the wait.
  expect([await nextDate(), mgrSign.sign().bSuccessd, mgrSign.sign().bSuccessd]).toEqual([1, true, false]);
  // Three dates have passed, but the sign-in moves on by one day only.
  expect(await nextDate(3)).toBe(2);

  // after midnight, before the game has noticed the new day
  mgrSign.sign();
  sleep(DAY);
  // No `advance` came before this, so `sign` has to begin day 3 itself. Were it booked on day 2,
  // the index of that day would be 3 and not 2.
  mgrSign.sign();
  expect([mgrSign.getSignDay(), mgrSign.getSignIndex(2), mgrSign.getSignIndex(3)]).toEqual([3, 2, 2]);

  await advance(1);
  await startAgain(device);
  expect([mgrSign.getSignDay(), mgrSign.getSignIndex()]).toEqual([3, 2]);
  expect(Object.keys(mgrSign.signedDays)).toEqual(['1', '2', '3']);
  // One past the last row of the table, where no reward exists. Nothing can be taken on that day,
  // so the next date must not move it further.
  const afterLast = Object.keys(mgrCfg.getDb('sign_db')!).length + 1;
  mgrSign.signedDay = afterLast;
  expect([mgrSign.getState(), mgrSign.getBadgeCount(), await nextDate()]).toEqual([
    SignState.signOver,
    0,
    afterLast,
  ]);
});

test('after the very last sign the player is told so, and no task asks for another one', async () => {
  await startGame();
  mgrSign.signedDay = Object.keys(mgrCfg.getDb('sign_db')!).length;
  // Signs until it is refused. No time passes in between, yet the dialog has to show all four
  // rewards of the day as received.
  while (mgrSign.sign(mgrSign.getSignDay()).bSuccessd);
  const look = async () => {
    const dialog = await openDialog('vSignDialog');
    await advance(1);
    const received = nodesNamed('vSignDialog/CC_nodeReceived').map(({ active }) => active);
    const word = textOf('CC_labelButtonSignOver');
    dialog.closeDialog(true);
    return [word, received];
  };
  const all = ['全部领完啦', [true, true, true, true]];
  expect(await look()).toEqual(all);
  travel.toNextDay();
  await advance(1);
  expect(await look()).toEqual(all);
  // Refreshed twenty times, as a single set of tasks could lack a sign-in task by mere chance.
  const tasks = Array.from({ length: 20 }, () => {
    mgrLotteryQuest.refreshDailyData();
    return Object.values(mgrLotteryQuest.lotteryQuestDict).map(({ desc }) => desc);
  });
  expect(tasks.flat().filter((desc) => desc.startsWith('签到'))).toEqual([]);
});

test('at midnight the open sign-in shows the next day', async () => {
  await startGame();
  mgrSign.sign();
  await advance(3);
  await press('CC_buttonSign');
  await advance(2);
  // The dialog stays open over midnight; its first slot must switch to the new day's reward, which
  // the player doesn't own yet.
  travel.toNextDay();
  await advance(1);
  const { itemArr } = nodesNamed('vSignDialog').find((node) => node instanceof vSignDialog) as vSignDialog;
  const { rewardItemId } = itemArr[0]!.context.template!;
  expect(owned(rewardItemId)).toBe(0);
  await press('vSignDialog/CC_buttonSign');
  expect(owned(rewardItemId)).toBe(1);
});

test('a video that began before midnight pays what it was asked for, and the first sign of the day is still free', async () => {
  await startGame();
  // Index 4 means three rewards are taken and the next one needs a video; a `signTime` of 0 leaves
  // no wait.
  mgrSign.signedDays[1] = { day: 1, index: 4, signTime: 0 };
  await advance(3);
  await press('CC_buttonSign');
  await advance(2);
  // The host answers when the test says so, which puts midnight between the tap and the end of the
  // video.
  const { answer } = slowHost();
  await tap('vSignDialog/CC_buttonSign');
  travel.toNextDay();
  const diamonds = owned(Const.ITEM_ID_RMB);
  answer();
  await advance(1);
  // The 5 diamonds belong to the sign of day 1. Day 2 must remain at index 1, or its free sign
  // would be lost.
  expect({
    diamonds: owned(Const.ITEM_ID_RMB) - diamonds,
    day: mgrSign.getSignDay(),
    index: mgrSign.getSignIndex(),
  }).toEqual({ diamonds: 5, day: 2, index: 1 });
  expect(mgrSign.getState()).toBe(SignState.canSign);
});

test('where "give up" takes the place of the close button it still closes after the video', async () => {
  await startGame();
  await advance(3);
  // Set before the dialog opens, and kept until the end, so both looks at the buttons are under
  // the same setting.
  vi.spyOn(mgrChannel, 'isAdCloseBtn').mockReturnValue(true);
  mgrSign.signedDays[1] = { day: 1, index: 4, signTime: 0 };
  await press('CC_buttonSign');
  await advance(2);
  const ways = () => ['CC_buttonAdClose', 'CC_buttonClose'].map((name) => isShown(`vSignDialog/${name}`));
  expect(ways()).toEqual([true, false]);
  const diamonds = owned(Const.ITEM_ID_RMB);
  await press('vSignDialog/CC_buttonSign');
  await advance(2);
  expect(owned(Const.ITEM_ID_RMB)).toBe(diamonds + 5);
  await press('vGotCoinDialog/CC_buttonClose');
  await advance(2);
  // After the video "give up" must still be there, as it is the one way out while the usual close
  // button is hidden.
  expect(ways()).toEqual([true, false]);
  await press('vSignDialog/CC_buttonAdClose');
  await advance(1);
  expect(isShown('vSignDialog')).toBe(false);
});

test('the next sign waits five minutes at most, even after the device clock was set back', async () => {
  const { clock } = await startGame({ time: new Date(2027, 4, 10, 20) });
  mgrSign.sign();
  // Eleven hours back. A sign time left at 20:00 would make the wait last those eleven hours and
  // five minutes more.
  clock.setWall(new Date(2027, 4, 10, 9));
  await advance(1.1);
  expect(mgrSign.getRemainTime()).toBeLessThan(5 * MINUTE);
});

test('the next item and the button show the same countdown', async () => {
  await startGame();
  mgrSign.sign();
  const dialog = await openDialog<vSignDialog>('vSignDialog');
  await advance(1);
  const next = dialog.itemArr[1]!.labelTimeout;
  // Thirty steps of a tenth of a second cross several full seconds, where two separately updated
  // labels could differ for a moment.
  for (let n = 0; n < 30; n++) {
    await advance(0.1);
    expect(next.string).toBe(textOf('CC_labelButtonSignTimingCount'));
  }
});

test('a damaged save keeps the days that can be read', async () => {
  await startGame();
  // Day 1 can't be read and falls back to index 1, day 2 keeps its index 3. The broken times must
  // not cause a wait.
  mgrRecord.setData('sign', { signedDay: 2, lastSignTime: 'x', signedDays: { 1: null, 2: { index: 3 } } });
  mgrSign.loadRecord();
  expect([mgrSign.getSignDay(), mgrSign.getSignIndex(1), mgrSign.getSignIndex(2)]).toEqual([2, 1, 3]);
  expect(mgrSign.getState()).toBe(SignState.canSign);
});

test('without a video nothing is paid, and a late answer still counts', async () => {
  await startGame();
  await advance(3);
  await press('CC_buttonSign');
  await advance(2);
  mgrSign.signedDays[1] = { day: 1, index: 4, signTime: 0 };
  // The request is accepted but no answer ever comes, so the test can send the success message
  // itself when it likes.
  const asked = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  await tap('vSignDialog/CC_buttonSign');
  travel.ahead(130);
  await advance(1);
  // 130 seconds without an answer leave the sign untaken.
  expect(mgrSign.getSignIndex()).toBe(4);
  mgrAd.sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId: 'video_double_sign' });
  expect(mgrSign.getSignIndex()).toBe(5);

  await advance(1);
  await press('vGotCoinDialog/CC_buttonClose');
  await advance(1);
  // while the dialog closes no video is requested
  mgrSign.signedDays[1] = { day: 1, index: 4, signTime: 0 };
  await tapBoth('vSignDialog/CC_buttonClose', 'vSignDialog/CC_buttonSign');
  // The one request is that of the first tap. The index was set back to 4, so the tap on the
  // closing dialog would have asked for a second video.
  expect(asked).toHaveBeenCalledTimes(1);
});
