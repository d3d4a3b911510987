/*
 * Tests crazy time, the waves of free items that are offered once a board's merge power is full.
 * The cases cover the answers the offer shows, what a failed or finished video changes, how long
 * the waves last and when the result appears. After enter has opened the dress board, a case
 * either reaches the offer through buyLast or starts the waves directly.
 */
import { expect, test, vi } from 'vitest';
import { Const, CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { slowHost } from '#harness/ads';
import { advance, isShown, press, startGame, textOf } from '#harness/game';
import { mergeScreen } from '#harness/mergeBoard';
import { isOpen, owned } from '#harness/player';

const { DRESS } = CPartType;
const { BUY_MERGE_POWER_MAX_NUM, ITEM_ID_FREE_AUTO_MERGE_COUNT, ITEM_ID_GOLD, ITEM_ID_RMB } = Const;
const OFFER = 'vPromptCrazyMergeDialog';
const RESULT = 'vPromptCrazyMergeResultDialog';

const waves = () => mergeScreen().crazy.autoCrazyRemainCount;

/** Opens the board of dresses, with no new parts to win. The host has this video and no other. */
const enter = async (video = '') => {
  // Set before startGame, so the game gets the same answer from its first query on.
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockImplementation((adEventId) => adEventId === video);
  await startGame();
  await advance(3);
  mgrPlayer.addItemAmount(ITEM_ID_GOLD, 1e15);
  mgrPlayer._setItemAmount(ITEM_ID_FREE_AUTO_MERGE_COUNT, 0);
  for (let partId = 12001; partId < 12010; partId++) mgrPlayer._setItemAmount(partId, 1);
  mgrPlayer.sendMsg('MSG_DAILY_GUIDE_TO_MERGE', { partType: DRESS });
  await advance(2);
  return slowHost();
};

const buyLast = async () => {
  // One short of the maximum, so the next purchase fills the power and brings the offer.
  mgrMerge.record.type2MergePower[DRESS] = BUY_MERGE_POWER_MAX_NUM - 1;
  await press('CC_buttonBuy');
  await advance(1);
};
/**
 * Reads only the visible buttons, since a single answer is shown on button 2 with button 1 hidden.
 */
const answers = () =>
  [1, 2].filter((n) => isShown(`${OFFER}/CC_button${n}`)).map((n) => textOf(`${OFFER}/CC_labelButton${n}`));

test.each([
  ['neither a free use of auto merge nor a video', 0, false, ['开始合成']],
  ['a free use', 1, false, ['手动合成', '自动合成']],
  ['auto merge under way', 2, true, ['开始合成']],
])('crazy time is offered with %s', async (_, uses, bAuto, texts) => {
  await enter();
  mgrPlayer._setItemAmount(ITEM_ID_FREE_AUTO_MERGE_COUNT, uses);
  if (bAuto) mergeScreen().autoMerge.tryStartAutoMerge();
  await buyLast();
  expect([answers(), isShown(`${OFFER}/CC_nodeAdButtonFlag`)]).toEqual([texts, false]);
  // Button 2 is the sole answer or the automatic one. With 1 free use it takes that use and leaves
  // 0. With auto merge under way, 2 uses became 1 when that started, and the offer takes no other.
  await press(`${OFFER}/CC_button2`);
  expect([waves(), mergeScreen().autoMerge.isOn, owned(ITEM_ID_FREE_AUTO_MERGE_COUNT)]).toEqual([
    6,
    uses > 0,
    Math.max(0, uses - 1),
  ]);
});

test('a video that fails costs nothing: the next purchase offers it again', async () => {
  const { answer } = await enter('video_crazy_auto_merge');
  await buyLast();
  expect(isShown(`${OFFER}/CC_nodeAdButtonFlag`)).toBe(true);
  await press(`${OFFER}/CC_button2`);
  answer(0);
  await advance(1);
  // The power stays full after the failure, which is why the next purchase asks again.
  expect([waves(), mgrMerge.getMergeTypePower(DRESS)]).toEqual([0, BUY_MERGE_POWER_MAX_NUM]);
  await press('CC_buttonBuy');
  await advance(1);
  await press(`${OFFER}/CC_button2`);
  answer();
  expect([waves(), mergeScreen().autoMerge.isOn]).toEqual([6, true]);
});

test('six waves of five take 22.5 s; for a video four more come, and 15 s of auto merge', async () => {
  const { answer } = await enter('video_crazy_merge_again');
  const bought = vi.spyOn(mgrMerge, 'buy');
  mergeScreen().crazy.tryStartCrazyTime();
  // Stops 0.1 s before the end: the last wave has bought its five, 6 x 5 = 30 in all, but still
  // counts as remaining.
  await advance(22.4);
  expect([waves(), bought.mock.calls.length]).toEqual([1, 30]);
  await advance(1);
  expect([waves(), textOf(`${RESULT}/CC_labelButton2`)]).toEqual([0, '再次开始']);
  await press(`${RESULT}/CC_buttonVideo`);
  answer();
  expect([waves(), mergeScreen().autoMerge.autoMergeRemainTime]).toEqual([4, 15]);
});

test('the result of crazy time waits until all rewards have been seen', async () => {
  await enter();
  mergeScreen().crazy.tryStartCrazyTime();
  // Both rewards are queued before crazy time stops. Each round of the loop closes one, and the
  // result may open only after the second.
  for (const itemId of [ITEM_ID_RMB, ITEM_ID_GOLD]) mgrTip.addGotItemTip(itemId, 5);
  mergeScreen().crazy.tryStopCrazyTime();
  for (let left = 2; left; left--) {
    await advance(1);
    expect(isOpen(RESULT)).toBe(false);
    await press('vGotCoinDialog/CC_buttonClose');
  }
  await advance(1);
  expect(isOpen(RESULT)).toBe(true);
});
