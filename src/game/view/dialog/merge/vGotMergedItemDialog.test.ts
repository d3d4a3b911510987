/*
 * Follows the card for a newly merged part from its cell to its end: opening, closing, and sharing
 * with or without a reward. The card is requested through the tip manager, as the board does it,
 * and two spies stand in for the callbacks of the board. Sharing is mocked, so the test sends the
 * result itself with the user data of the request. Most checks depend on how much time has passed
 * since the card was shown.
 */
import { expect, test, vi } from 'vitest';
import { Const, CPartType } from '#game/Const';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mergeRow } from '#game/view/node/merge/vMergeItem';
import { advance, dialogNamed, isShown, press, startGame, tap, textOf } from '#harness/game';

const CARD = 'vGotMergedItemDialog';
const CELL = { x: 180, y: 300 };
/** Seconds until the buttons of the card are there. */
const BUTTONS_COME = 2.1;
const { ITEM_ID_RMB, ITEM_ID_SHARE_COUNT, ITEM_ID_TASK_SHARE } = Const;

const card = () => dialogNamed(CARD);
/**
 * Centre of the card in the world and its drawn width, rounded so that small errors of the
 * animation do not count.
 */
const place = () => {
  const { nodeContent, nodePartBg } = card();
  const { x, y } = nodeContent.toWorld({ x: 0, y: 0 });
  return [x, y, nodeContent.scale * nodePartBg.width].map(Math.round);
};

/** Shows a new part of that level, as the board does. */
const show = (level: number, startWorldPos: typeof CELL | null = CELL) => {
  const board = { fOnStartEffect: vi.fn(), fOnDialogClose: vi.fn() };
  const { partId } = mergeRow(CPartType.DRESS, level)!;
  mgrTip.addGotItemTip(partId, 1, null, { ...board, startWorldPos, customTipDialogViewName: CARD });
  return board;
};

test('the card flies out of its cell, opens, and flies back', async () => {
  await startGame();
  const { fOnStartEffect, fOnDialogClose } = show(3);
  // After a single frame the card still sits on its cell, 80 wide, and the start has already been
  // reported.
  await advance(1 / 60);
  expect([place(), fOnStartEffect.mock.calls.length]).toEqual([[CELL.x, CELL.y, 80], 1]);
  await advance(0.9);
  expect(place()).toEqual([288, 524, 280]);
  expect([textOf('CC_labelLevel'), isShown('CC_nodeGotTitle')]).toEqual(['3', false]);
  // Brings the time since the start to about 2 seconds, as 0.9 and one frame have passed already.
  await advance(BUTTONS_COME - 1);
  expect(['CC_buttonClose', 'CC_nodeShare', 'CC_buttonCloseCha', 'CC_nodeLabelLevel'].map(isShown)).toEqual([
    true,
    false,
    false,
    false,
  ]);
  await tap(`${CARD}/CC_buttonClose`);
  // The card has shrunk from 280 to less than 120 but is still on its way, so the board must not
  // hear of the close yet.
  await advance(1.3);
  expect(place()[2]).toBeLessThan(120);
  expect(fOnDialogClose).not.toHaveBeenCalled();
  await advance(0.2);
  expect([isShown(CARD), fOnDialogClose.mock.calls.length]).toEqual([false, 1]);
});

test('without a cell the card closes by itself', async () => {
  await startGame();
  // With no starting point there is nowhere to fly back to. The card must end without a tap and
  // leave no tip waiting.
  const { fOnDialogClose } = show(3, null);
  await advance(1);
  expect({
    card: isShown(CARD),
    closed: fOnDialogClose.mock.calls.length,
    displayed: mgrTip.isAllGotItemTipDisplayed(),
  }).toEqual({ card: false, closed: 1, displayed: true });
});

test('a fine part may be shared: a failure leaves the card, a reward is paid once and follows it', async () => {
  await startGame();
  const open = vi.spyOn(mgrSdk, 'openShare').mockReturnValue();
  // Leaves exactly one rewarded share, so that the count can be seen to drop to 0.
  mgrPlayer._setItemAmount(ITEM_ID_SHARE_COUNT, 1);
  const owned = () =>
    [ITEM_ID_RMB, ITEM_ID_SHARE_COUNT, ITEM_ID_TASK_SHARE].map((id) => mgrPlayer.getItemAmount(id));
  const [diamonds] = owned();
  const { fOnDialogClose } = show(4);
  await advance(BUTTONS_COME);
  expect([isShown('CC_nodeShareRewardTips'), textOf('CC_labelShareRewardNum')]).toEqual([true, '5']);
  expect([isShown('CC_buttonCloseCha'), card().buttonClose.node.active]).toEqual([true, false]);
  const answer = (bSuccessful: boolean) => {
    // The fifth argument is the user data. Reading the last call gives each press its own request.
    const userData = open.mock.lastCall![4];
    mgrSdk.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful, userData, msg: '' });
  };
  await press('CC_buttonShare');
  // A failure must change nothing: the card stays, the diamonds are the same and the rewarded
  // share is still left.
  answer(false);
  await advance(0.5);
  expect([isShown(CARD), owned()]).toEqual([true, [diamonds, 1, 0]]);
  await press('CC_buttonShare');
  answer(true);
  // Checked without any wait: the close is reported and the reward booked as soon as the result
  // arrives. That means 5 diamonds more, no rewarded share left and one step for the task.
  expect([fOnDialogClose.mock.calls.length, owned()]).toEqual([1, [diamonds! + 5, 0, 1]]);
  await advance(0.5);
  expect([isShown(CARD), isShown('vGotCoinDialog')]).toEqual([false, true]);
});

test('without rewards the part can still be shared, and the cross closes the card', async () => {
  await startGame();
  const open = vi.spyOn(mgrSdk, 'openShare').mockReturnValue();
  mgrPlayer._setItemAmount(ITEM_ID_SHARE_COUNT, 0);
  const { fOnDialogClose } = show(4);
  await advance(BUTTONS_COME);
  expect(isShown('CC_nodeShareRewardTips')).toBe(false);
  await press('CC_buttonShare');
  const userData = open.mock.lastCall![4]!;
  // With no rewarded share left, the request itself says that nothing is to be paid, and its
  // success leaves the card open.
  expect(JSON.parse(userData).bRewardShare).toBe(false);
  mgrSdk.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful: true, userData, msg: '' });
  await advance(0.5);
  expect(isShown(CARD)).toBe(true);
  await press('CC_buttonCloseCha');
  expect([isShown(CARD), fOnDialogClose.mock.calls.length]).toEqual([false, 1]);
});

// Either value alone takes the sharing away, even for a level 5 part, and the plain close button
// comes back.
test.each([
  ['b_share', 0],
  ['video_share_mode', 1],
])('a new part can not be shared with %s = %i', async (key, value) => {
  await startGame();
  mgrCop.setRemoteValue(key, value);
  show(5);
  await advance(BUTTONS_COME);
  expect([isShown('CC_nodeShare'), isShown('CC_buttonClose')]).toEqual([false, true]);
});
