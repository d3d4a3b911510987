/*
 * Checks that the merge board asks one question at a time. Each test brings two events close
 * together, such as a full board and due crazy time, a purchase and a change of board, or a merge
 * and an open prompt. It then filters PROMPTS by what is open, so that a surplus dialog fails the
 * test just as a missing one does.
 */
import { expect, test, vi } from 'vitest';
import { Const, CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { withoutVideos } from '#harness/ads';
import { advance, drag, isShown, press, startGame, tap, textOf } from '#harness/game';
import { BESIDE_BOARD, cellPlace, layItems, mergeScreen } from '#harness/mergeBoard';
import { isOpen, until } from '#harness/player';

const { DRESS, WING } = CPartType;
/**
 * The part of level 3, won by merging two dresses of level 2.
 */
const NEW_DRESS = 12003;
const PROMPTS = [
  'vPromptCrazyMergeDialog',
  'vPromptUnlockMergeSoilDialog',
  'vPromptBuyMergeLevelDialog',
  'vGotMergedItemDialog',
  'vGotItemDialog',
];

const power = (type: CPartType) => mgrMerge.getMergeTypePower(type);

/** Opens the board with dresses of these levels, from cell 1 on. */
const enter = async (...levels: number[]): Promise<void> => {
  await startGame();
  await advance(3);
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1e15);
  mgrPlayer.bAutoInstallPoped = true;
  layItems(DRESS, ...levels);
  // High enough for the first buy level to be raised, which two of the tests rely on.
  mgrMerge.record.maxLevel[DRESS] = 7;
  mgrPlayer.sendMsg('MSG_DAILY_GUIDE_TO_MERGE', { partType: DRESS });
  await advance(2);
};

test('a full board with crazy time due asks one question, not two', async () => {
  withoutVideos();
  // Twelve different levels fill the open cells and leave no pair to merge.
  await enter(...Array.from({ length: 12 }, (_, i) => i + 1));
  // Makes the offer of a cell certain, so that it competes with crazy time.
  mgrCop.setRemoteValue('buy_merge_part_pop_ad_function_unlock_ratio', 100);
  mgrMerge.record.type2MergePower[DRESS] = Const.BUY_MERGE_POWER_MAX_NUM;
  await press('CC_buttonBuy');
  await advance(1);
  expect(PROMPTS.filter(isOpen)).toEqual(['vPromptCrazyMergeDialog']);
});

test('a purchase while the boards change counts for neither, the next one for the new board', async () => {
  withoutVideos();
  await enter();
  const all = Const.BUY_MERGE_POWER_MAX_NUM - 1;
  // Both boards are one purchase short, so a purchase counted for either would show at once.
  mgrMerge.record.type2MergePower[DRESS] = mgrMerge.record.type2MergePower[WING] = all;
  await tap('vMergeDialog/CC_buttonWing');
  // Comes while the former board is still fading out.
  await tap('CC_buttonBuy');
  await advance(1);
  expect([power(DRESS), power(WING), PROMPTS.filter(isOpen)]).toEqual([all, all, []]);
  await press('CC_buttonBuy');
  await press('vPromptCrazyMergeDialog/CC_button1');
  // The purchase filled the new board's power and the answer reset it to 0. The dresses keep
  // theirs.
  expect([power(DRESS), power(WING)]).toEqual([all, 0]);
});

test.each([
  ['short of gold', 0.9, false, []],
  ['with the gold', 2, false, ['vPromptBuyMergeLevelDialog']],
  ['with a video', 0.9, true, ['vPromptBuyMergeLevelDialog']],
])('after a purchase a higher level is offered if it can be had: %s', async (_, prices, bVideo, offered) => {
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockImplementation(
    (adEventId) => bVideo && adEventId === 'video_free_unlock_buy_level',
  );
  await enter();
  mgrCop.setRemoteValue('buy_merge_part_pop_ad_function_upgrade_ratio', 100);
  // At 0.9 of the price a raise can't be paid with gold. Twice the price is enough even after the
  // purchase itself.
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, Math.floor(prices * mgrMerge.getBuyBuyLevelConsume(DRESS)));
  await press('CC_buttonBuy');
  await advance(1);
  expect([PROMPTS.filter(isOpen), isShown('vPromptBuyMergeLevelDialog/CC_button2')]).toEqual([
    offered,
    bVideo,
  ]);
});

test('the card of a new part waits until she has answered an open question', async () => {
  withoutVideos();
  await enter(2, 2);
  await drag(cellPlace(1), cellPlace(2));
  // Opens a question before the merge has brought up its card, so the card has to wait.
  await press('CC_buttonUpgradeBuyLevel');
  await advance(2);
  expect(PROMPTS.filter(isOpen)).toEqual(['vPromptBuyMergeLevelDialog']);
  await press('vPromptBuyMergeLevelDialog/CC_buttonClose');
  await advance(1);
  expect(PROMPTS.filter(isOpen)).toEqual(['vGotMergedItemDialog']);
  await advance(2);
  await press('vGotMergedItemDialog/CC_buttonClose');
  await advance(2);
  // Both dialogs are closed by now, and neither the merge nor the hold on auto merge may outlast
  // them.
  expect([mergeScreen().board.isMerging, mergeScreen().autoMerge.pauses.isPaused]).toEqual([false, false]);
});

test('a player who leaves right after a merge still sees what she has won', async () => {
  withoutVideos();
  await enter(2, 2);
  await drag(cellPlace(1), cellPlace(2));
  // Closes the board before the card is shown. The part is then announced by vGotItemDialog
  // instead.
  await tap(BESIDE_BOARD);
  await until(() => !isOpen('vMergeDialog'));
  await advance(1);
  expect([PROMPTS.filter(isOpen), textOf('vGotItemDialog/CC_labelName')]).toEqual([
    ['vGotItemDialog'],
    mgrCfg.get('item_template_db', NEW_DRESS, 'name'),
  ]);
});
