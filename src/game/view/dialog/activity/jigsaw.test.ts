/*
 * Plays rounds of the jigsaw by dragging pieces with simulated fingers while time is advanced, and
 * checks the clock, the prize, the daily count of games and the offers of more time by video. The
 * dialog under test is kept in `dialog`, from which the helpers read the slots of its table, so
 * they must not run before it has opened. Slots are numbered with the board first and the tray
 * after it, beginning at `TRAY`. `solve` looks up the right slot of a piece in the board's own
 * solution, so it works for any order in which pieces are dealt.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import type { Point } from '#engine/math';
import { Const } from '#game/Const';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { setAds, slowHost } from '#harness/ads';
import { advance, drag, hold, isShown, openDialog, press, startGame, textOf, travel } from '#harness/game';
import { keepAway, useNetwork } from '#harness/network';
import { CLICK } from '#harness/player';
import type { vJigsawDialog } from './vJigsawDialog';

const OUTSIDE = { x: 20, y: 20 };
const TRAY = 16;
const GOLD = Const.ITEM_ID_GOLD;

let dialog: vJigsawDialog;

const seconds = () => Number.parseInt(textOf('vJigsawDialog/CC_labelProgress'), 10);
const isOver = () => isShown('CC_nodeSuccess') || isShown('CC_nodeFail');
const isPaidShown = () => isShown('vGotItemDialog') || isShown('vGotCoinDialog');
/**
 * What the slots show, with 0 for an empty one. This may lag behind `board`, which already counts
 * a flying piece as landed.
 */
const pieces = () => dialog.table!.allSlots.map((slot) => slot.getFragmentId());
const home = (piece: number) => dialog.table!.board.right.indexOf(piece);
const at = (place: Point | number): Point =>
  typeof place === 'number' ? dialog.table!.allSlots[place]!.toWorld({ x: 0, y: 0 }) : place;

/** Drags a piece, and waits until it has landed. */
const carry = async (from: Point | number, to: Point | number): Promise<void> => {
  await drag(at(from), at(to), 0.05);
  // Flights take 0.5 seconds, and no piece can be lifted before the last one has landed.
  await advance(0.55);
};

/** Puts pieces where they belong. */
const solve = async (count: number): Promise<void> => {
  for (let i = 0; i < count; i++) {
    // Every fourth piece empties the tray. The new four have all grown after 4 × 0.05 + 0.5 = 0.7
    // seconds, so 0.75 is enough.
    if (i % 4 === 0) await advance(0.75);
    const from = TRAY + (i % 4);
    await carry(from, home(pieces()[from]!));
  }
};

const start = async (): Promise<void> => {
  dialog = await openDialog<vJigsawDialog>('vJigsawDialog');
  await press('vJigsawDialog/CC_buttonStart');
};

beforeEach(async () => {
  await startGame();
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1);
});

test('the door on the main screen opens the jigsaw, with its own music', async () => {
  await advance(3);
  await press('CC_buttonJigsaw');
  await advance(1);
  expect([isShown('vJigsawDialog/CC_buttonStart'), mgrSound.getPlayingMusicSoundId()]).toEqual([true, 2021]);
  await press('vJigsawDialog/CC_buttonClose');
  await advance(1);
  expect([isShown('vJigsawDialog'), mgrSound.getPlayingMusicSoundId()]).toEqual([false, 1]);
});

test('a jigsaw that is opened again from a suit card above it keeps its music', async () => {
  await openDialog('vJigsawDialog');
  await openDialog('vSuitPropagateCardDialog');
  await press('vSuitPropagateCardDialog/CC_buttonJumpDialog1');
  await advance(1);
  expect([isShown('vSuitPropagateCardDialog'), isShown('vJigsawDialog/CC_buttonStart')]).toEqual([
    false,
    true,
  ]);
  // The old dialog goes away as the new one opens, and its closing must not stop the music that
  // both share.
  expect(mgrSound.getPlayingMusicSoundId()).toBe(2021);
});

test('a complete picture wins and is paid once; the pop-up comes after the celebration', async () => {
  // 77 can't be mistaken for the 300 gold that an unsolved picture pays in the test below.
  mgrCfg.get('jigsaw_reward_db', 1).rewards = [[GOLD, 77]];
  const before = mgrPlayer.getItemAmount(GOLD);
  const paid = () => mgrPlayer.getItemAmount(GOLD) - before;
  await start();
  // Fifteen of sixteen: the last tray still holds one, in slot 16 + 15 % 4 = 19.
  await solve(15);
  expect({ over: isOver(), submit: isShown('CC_buttonSubmit'), left: mgrJigsaw.getRemaintCount() }).toEqual({
    over: false,
    submit: false,
    left: 3,
  });
  const sounds = vi.spyOn(mgrSound, 'play');
  await carry(19, home(pieces()[19]!));
  // The gold and the used game are booked as the piece lands, not when the pop-up comes.
  expect({ success: isShown('CC_nodeSuccess'), paid: paid(), left: mgrJigsaw.getRemaintCount() }).toEqual({
    success: true,
    paid: 77,
    left: 2,
  });
  expect(sounds.mock.calls.map(([id]) => id).filter((id) => Number(id) > 2000)).toEqual([2041, 2042]);
  expect(isPaidShown()).toBe(false);
  await advance(2);
  expect({
    paid: isPaidShown(),
    again: isShown('CC_buttonPlayAgain'),
    picture: isShown('CC_buttonCheckOriPic'),
  }).toEqual({ paid: true, again: true, picture: false });
  expect([paid(), textOf('vGotCoinDialog/CC_labelAmount')]).toEqual([77, expect.stringContaining('77')]);
});

test('a full board with two wrong pieces is handed in, and they are marked', async () => {
  await start();
  await solve(16 - 4);
  // `solve` waits before the first piece of a tray, not after the last, so the newly dealt four
  // need their time here.
  await advance(0.75);
  const [a, b] = [home(pieces()[16]!), home(pieces()[17]!)];
  await carry(16, b);
  await carry(17, a);
  for (const slot of [18, 19]) await carry(slot, home(pieces()[slot]!));
  // A full board with mistakes doesn't end the game by itself.
  expect(isOver()).toBe(false);
  const gold = mgrPlayer.getItemAmount(GOLD);
  await press('vJigsawDialog/CC_buttonSubmit');
  expect([isShown('CC_nodeFail'), mgrPlayer.getItemAmount(GOLD)]).toEqual([true, gold + 300]);
  const isMarked = (slot: number) =>
    [...dialog.table!.jigsawSlots[slot]!.descendants()].some(
      (n) => n.name === 'CC_spriteFalseMask' && n.active,
    );
  // `flatMap` drops the empty arrays and keeps the indexes of marked slots, in rising order; hence
  // the numeric sort of the two expected ones.
  expect(dialog.table!.jigsawSlots.flatMap((_, i) => (isMarked(i) ? i : []))).toEqual(
    [a, b].sort((x, y) => x - y),
  );
  await advance(2);
  expect(textOf('vGotCoinDialog/CC_labelAmount')).toContain('300');
});

test('a piece dropped outside goes back, one dropped on another swaps with it; one finger counts', async () => {
  await start();
  await advance(1);
  const [first, second] = pieces().slice(TRAY) as [number, number];
  await carry(16, OUTSIDE);
  await carry(16, 16);
  expect(pieces()[16]).toBe(first);
  await carry(16, 5);
  expect([pieces()[5], pieces()[16]]).toEqual([first, 0]);
  // Slot 5 is taken now: the second piece moves in, and the first goes to 17, where the second
  // came from.
  await carry(17, 5);
  expect([pieces()[5], pieces()[17]]).toEqual([second, first]);
  // a second finger neither takes a piece nor moves the first one's
  touchDown(1, at(17));
  touchDown(2, at(18));
  touchMove(2, OUTSIDE);
  await advance(0.1);
  // The carried piece is still where finger 1 went down, though finger 2 has moved.
  expect(dialog.table!.touchCursorItem!.toWorld({ x: 0, y: 0 })).toEqual(at(17));
  touchUp(2, at(9));
  touchUp(1, at(10));
  await advance(0.6);
  expect([pieces()[9], pieces()[10]]).toEqual([0, first]);
});

test('a video adds fifteen seconds, but only when no more than fifteen are left', async () => {
  await start();
  await advance(13);
  expect(seconds()).toBeGreaterThan(15);
  await press('vJigsawDialog/CC_buttonVideo');
  // About 17 are left of 30. Fifteen more would give about 32, so the tap has done nothing.
  expect(seconds()).toBeLessThanOrEqual(17);
  // Waits just long enough to get to 15 or below: a label of 17 gives 2.5 seconds.
  await advance(seconds() - 14.5);
  setAds('slow');
  const before = dialog.countDownTimer1.remainTime;
  await press('vJigsawDialog/CC_buttonVideo');
  // while the video is awaited the clock stands still
  await advance(3);
  expect(dialog.countDownTimer1.remainTime).toBeGreaterThan(before - 0.2);
  await advance(20);
  expect(seconds()).toBeGreaterThan(15);
  expect(isOver()).toBe(false);
});

test('who waits no longer for a video plays on', async () => {
  await start();
  await advance(20);
  slowHost();
  await press('vJigsawDialog/CC_buttonVideo');
  await advance(5);
  const before = seconds();
  await press('vAdWaitingDialog/CC_button1');
  await advance(3);
  expect(isShown('vAdWaitingDialog')).toBe(false);
  // Had the clock stayed stopped after the wait was called off, the number would be unchanged.
  expect(seconds()).toBeLessThan(before - 2);
});

test('when time is up, a video gives more of it; refusing the video loses the game', async () => {
  await start();
  await advance(31);
  expect([seconds(), isOver()]).toEqual([0, false]);
  await press('vPromptAdDialog/CC_buttonVideo');
  await advance(1);
  expect(seconds()).toBeGreaterThan(12);
  await advance(16);
  await press('vPromptAdDialog/CC_buttonCancel');
  await advance(0.5);
  expect([isShown('CC_nodeFail'), mgrJigsaw.getRemaintCount()]).toEqual([true, 2]);
  await advance(2);
  expect(mgrJigsaw.getRemaintCount()).toBe(2);
});

test.each(['Close', 'Video', 'RewardPreview'])(
  'when time is up under a finger on CC_button%s, the offer of more is answered first',
  async (name) => {
    await start();
    await advance(29.3);
    await hold(`vJigsawDialog/CC_button${name}`, 0.5);
    await advance(1);
    expect([seconds(), isOver()]).toEqual([0, false]);
    await press('vPromptAdDialog/CC_buttonVideo');
    await advance(1);
    // Letting go of the button after the end must not have its usual effect, such as opening the
    // preview.
    expect([seconds() > 12, isShown('vJigsawAwardPreviewDialog')]).toEqual([true, false]);
  },
);

test('when time is up and the offer does not come over the network, the game is lost', async () => {
  await start();
  keepAway('vPromptAdDialog');
  await advance(32);
  expect(isShown('CC_nodeFail')).toBe(true);
});

test.each([
  ['still held goes back', 0, false],
  ['on its way counts', 0.2, true],
])('at the end of the time the last piece %s', async (_how, left, bWon) => {
  await start();
  await solve(15);
  const slot = at(home(pieces()[19]!));
  touchDown(1, at(19));
  // With 0.2 seconds left the piece flies for 0.5, so the time ends in mid-flight and the piece is
  // put down at once. In the other case the finger has not let go when time is up, and the piece
  // returns to the tray.
  await advance(dialog.countDownTimer1.remainTime - left);
  touchMove(1, slot);
  if (left) touchUp(1, slot);
  await advance(0.3);
  if (!bWon) await press('vPromptAdDialog/CC_buttonCancel');
  await advance(0.5);
  expect([isShown('CC_nodeSuccess'), isShown('CC_nodeFail')]).toEqual([bWon, !bWon]);
  expect(dialog.table!.touchCursorItem).toBeNull();
  touchUp(1, slot);
});

test('the preview of the prize stops the clock, and does not start it before the game begins', async () => {
  dialog = await openDialog<vJigsawDialog>('vJigsawDialog');
  const look = async () => {
    await press('vJigsawDialog/CC_buttonRewardPreview');
    await advance(3);
    await press('vJigsawAwardPreviewDialog/CC_buttonClose');
    await advance(0.5);
  };
  await look();
  expect(seconds()).toBe(30);
  await press('vJigsawDialog/CC_buttonStart');
  await look();
  // The look took more than three seconds; had they counted, 27 or less would be left.
  expect(seconds()).toBeGreaterThan(27);
});

test('a game that a second finger starts below the prize preview waits until that is closed', async () => {
  dialog = await openDialog<vJigsawDialog>('vJigsawDialog');
  // Calls the handlers directly, because the preview would cover the start button.
  dialog.onTouchButtonRewardPreview(CLICK);
  dialog.onTouchButtonStart(CLICK);
  await advance(5);
  expect(seconds()).toBe(30);
  await press('vJigsawAwardPreviewDialog/CC_buttonClose');
  await advance(5);
  expect(seconds()).toBeLessThan(27);
});

test('the clock waits for the picture that the pieces are cut from', async () => {
  useNetwork((url) => (/jigsaw\d\/atlas/.test(url) ? 12 : 0));
  await start();
  await advance(8);
  expect([isShown('vJigsawDialog/CC_buttonStart'), seconds()]).toEqual([false, 30]);
  await advance(10);
  // Of 18 seconds, 12 went to the picture, so about 24 of the 30 are left.
  expect(seconds()).toBeLessThan(27);
});

test('there are three games a day; leaving one early costs none', async () => {
  await start();
  await press('vJigsawDialog/CC_buttonClose');
  // Longer than a whole game: the one that was left must not run out unseen and be counted.
  await advance(40);
  expect(mgrJigsaw.getRemaintCount()).toBe(3);
  await start();
  for (const left of [2, 1, 0]) {
    await advance(31);
    await press('vPromptAdDialog/CC_buttonCancel');
    await advance(3);
    expect([textOf('vJigsawDialog/CC_labelCount'), isShown('CC_buttonPlayAgain')]).toEqual([
      `${left}`,
      left > 0,
    ]);
    await press('vGotCoinDialog/CC_buttonClose');
    await advance(1);
    // After the third game there is no button to play again, so the loop ends here.
    if (!left) break;
    await press('vJigsawDialog/CC_buttonPlayAgain');
    await press('vJigsawDialog/CC_buttonStart');
  }
  await press('vJigsawDialog/CC_buttonConfirm');
  await advance(1);
  await start();
  await advance(1);
  // With no games left the start button stays, and the clock doesn't move.
  expect([seconds(), isShown('CC_buttonStart')]).toEqual([30, true]);
  travel.toNextDay();
  await advance(1.1);
  expect(mgrJigsaw.getRemaintCount()).toBe(3);
});

test('a jigsaw that a new one replaces does not take away its pieces', async () => {
  await start();
  const older = dialog;
  await start();
  expect(older.isValid).toBe(false);
  expect([pieces().length, mgrJigsaw.getAllRightFragmentIds().length]).toEqual([20, 16]);
  // Closing the older dialog must not clear the pieces in `mgrJigsaw`, which both use. Twelve
  // remain to be dealt: 16 less the 4 in the tray.
  expect(mgrJigsaw.allFragmentIds).toHaveLength(12);
});
