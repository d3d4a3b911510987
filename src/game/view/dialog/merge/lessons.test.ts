/*
 * Checks when the guides 5 and 6 of the merge screen start, wait or stay away. The tests play up
 * to guide 5, open the screen, and then buy, drag or switch tabs while they compare the cells of
 * the board with the state of the guide manager. Steps build on the board left by the step before,
 * so their order and the waits between them matter.
 */
import { expect, test } from 'vitest';
import { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { withoutVideos } from '#harness/ads';
import { advance, drag, openDialog, press, tap } from '#harness/game';
import { lesson, playUpTo } from '#harness/lessons';
import { cellPlace, HER, mergeScreen } from '#harness/mergeBoard';

const { DRESS, SHOE } = CPartType;

/**
 * Levels of the first cells of the board on screen, with cells counted from 1 and 0 for an empty
 * one.
 */
const board = (count: number) =>
  Array.from({ length: count }, (_, i) => mgrMerge.getLevelByTypeIndex(mergeScreen().board.type, i + 1));

const enterGuided = async () => {
  withoutVideos();
  await playUpTo(5);
  await press('CC_buttonSpeed');
  await advance(3);
};

test('a guide asks for no drag while the board merges by itself', async () => {
  await enterGuided();
  await tap('CC_buttonBuy');
  await advance(1);
  // Merging starts without any drag: two items of level 1 become one of level 2 in the second
  // cell, and guide 5 counts as done.
  mergeScreen().autoMerge.tryStartAutoMerge();
  await advance(3);
  expect([board(2), mgrGuide.isGuided(5), mgrGuide.isGuiding()]).toEqual([[0, 2], true, false]);
});

test('the first visit is guided: buy, merge, wear', async () => {
  await enterGuided();
  expect([mgrGuide.activeGuideId, mergeScreen().selectedType]).toEqual(['5', DRESS]);
  // the purchase still goes to the board that she has left, so the guide has nothing to merge yet
  mergeScreen().tabs.choose(SHOE);
  await tap('CC_buttonBuy');
  await advance(1.5);
  expect([mgrGuide.activeGuideStep, board(2)]).toEqual([0, [1, 0]]);
  mergeScreen().tabs.choose(DRESS);
  await advance(1.5);
  // Empties cell 2 so that the next purchase fills it and the board holds exactly two equal items,
  // in cells 1 and 2.
  mgrMerge.record.states[DRESS]![2] = 0;
  await tap('CC_buttonBuy');
  await advance(1.5);
  // Dragging to the empty cell 3 is refused during the guide, so the board still reads 1, 1, 0
  // afterwards.
  await drag(cellPlace(1), cellPlace(3));
  await advance(1);
  expect(board(3)).toEqual([1, 1, 0]);
  // This is the drag that the guide wants. The merged item lands in the target cell, giving 0, 2,
  // 0, and guide 6 takes over.
  await drag(cellPlace(1), cellPlace(2));
  await advance(2);
  expect([board(3), mgrGuide.activeGuideId]).toEqual([[0, 2, 0], '6']);
  await drag(cellPlace(2), HER);
  await advance(2);
  await tap(HER);
  expect([mgrGuide.isGuided(5), mgrGuide.isGuided(6)]).toEqual([true, true]);
});

test('who has merged before is not guided: with no two equal items there she could not go on', async () => {
  await playUpTo(5);
  // A highest level of 8 for each type marks a player who has merged before. Cell 1 is emptied so
  // that the two purchases below end as 1, 1 on the board.
  for (const type of mgrMerge.typeList) {
    mgrMerge.record.maxLevel[type] = 8;
    mgrMerge.record.states[type]![1] = 0;
  }
  await press('CC_buttonSpeed');
  await advance(3);
  await press('CC_buttonBuy');
  await press('CC_buttonBuy');
  expect([board(2), mgrGuide.isGuiding()]).toEqual([[1, 1], false]);
});

test('the guide of the first visit waits until a pop-up is closed', async () => {
  await playUpTo(5);
  // The pop-up is opened with no wait in between, so it is there before the guide can begin.
  mgrDirector.warpDialogWithSmallEffect('vMergeDialog');
  await openDialog('vSignDialog');
  await advance(2);
  expect(mgrGuide.isGuiding()).toBe(false);
  await press('vSignDialog/CC_buttonClose');
  expect(lesson()).toEqual(['5', true]);
});
