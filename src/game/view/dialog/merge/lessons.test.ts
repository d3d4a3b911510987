import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { withoutVideos } from '#harness/ads';
import { advance, drag, openDialog, press, tap } from '#harness/game';
import { ANYWHERE as HER, lesson, playUpTo } from '#harness/lessons';
import { vMergeDialog } from './vMergeDialog';

const { DRESS, SHOE } = CPartType;

const screen = () => nodesNamed('vMergeDialog').find((node) => node instanceof vMergeDialog)!;
const cell = (n: number) => screen().cells.node(n).toWorld();
const board = (count: number) =>
  Array.from({ length: count }, (_, i) => mgrMerge.getLevelByTypeIndex(screen().board.type, i + 1));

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
  screen().autoMerge.tryStartAutoMerge();
  await advance(3);
  expect([board(2), mgrGuide.isGuided(5), mgrGuide.isGuiding()]).toEqual([[0, 2], true, false]);
});

test('the first visit is guided: buy, merge, wear', async () => {
  await enterGuided();
  expect([mgrGuide.activeGuideId, screen().selectedType]).toEqual(['5', DRESS]);
  // the board that she has left takes the purchase: on the next one there is nothing to merge yet
  screen().tabs.choose(SHOE);
  await tap('CC_buttonBuy');
  await advance(1.5);
  expect([mgrGuide.activeGuideStep, board(2)]).toEqual([0, [1, 0]]);
  screen().tabs.choose(DRESS);
  await advance(1.5);
  mgrMerge.record.states[DRESS]![2] = 0;
  await tap('CC_buttonBuy');
  await advance(1.5);
  await drag(cell(1), cell(3));
  await advance(1);
  expect(board(3)).toEqual([1, 1, 0]);
  await drag(cell(1), cell(2));
  await advance(2);
  expect([board(3), mgrGuide.activeGuideId]).toEqual([[0, 2, 0], '6']);
  await drag(cell(2), HER);
  await advance(2);
  await tap(HER);
  expect([mgrGuide.isGuided(5), mgrGuide.isGuided(6)]).toEqual([true, true]);
});

test('a pop-up over the first visit is closed before the guide speaks', async () => {
  await playUpTo(5);
  mgrDirector.warpDialogWithSmallEffect('vMergeDialog');
  await openDialog('vSignDialog');
  await advance(2);
  expect(mgrGuide.isGuiding()).toBe(false);
  await press('vSignDialog/CC_buttonClose');
  expect(lesson()).toEqual(['5', true]);
});
