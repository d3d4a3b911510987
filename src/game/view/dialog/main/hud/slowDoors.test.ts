/*
 * Checks that the doors of the main screen behave on a slow or missing network and when two are
 * tapped at once. `useNetwork` is set only after the game has started, so that the start itself is
 * not slowed. While a dialog loads, a sign must be seen and other taps must do nothing; afterwards
 * the main screen must be free again.
 */
import { expect, test, vi } from 'vitest';
import { isInReach, nodesNamed, reach } from '#engine/input/reach';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { advance, isShown, press, startGame, tap, tapBoth, textOf } from '#harness/game';
import { useNetwork } from '#harness/network';
import { isOpen, until } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';

const SIGN = 'vWarpSmallDialogNode/CC_nodeContainer';
const BOARD = 'vMergeDialog';
const BOARD_TAPPED = 100800;

/**
 * True as soon as the dialog's node exists and its resources are loaded, which is asked apart from
 * whether it is shown.
 */
const stands = (name: string): boolean =>
  nodesNamed(name).some((node) => node instanceof DialogBase && node.isResourceLoaded());
/**
 * The speed button stands for the whole screen: if something covers it, the doors are not free.
 */
const isFree = (): boolean => isInReach(nodesNamed('CC_buttonSpeed')[0]!);

test.each([
  ['CC_buttonJigsaw', 'vJigsawDialog', 2021],
  ['CC_buttonConcert', 'vConcertPosterDialog', 1],
  ['CC_buttonSuitCard', 'vSuitPropagateCardDialog', 1],
  ['CC_buttonMainQuestPlot', 'vPlotDialog', 1],
  ['CC_buttonShop', 'vMallDialog', 1],
])(
  'on a slow line %s shows that it was touched, and no other door opens meanwhile',
  async (door, dialog, music) => {
    await startGame();
    await advance(3);
    // Looked up while nothing covers the button, so that later taps can go to the same spot.
    const board = reach('CC_buttonSpeed');
    useNetwork(() => 1.5);
    const told = vi.spyOn(mgrStatics, 'statisCommonEvent');
    await tap(door);
    let seconds = 0;
    for (; !stands(dialog); seconds += 0.1) {
      // The time is part of the comparison only so that a failure tells when the sign was missing.
      expect([seconds, isShown(SIGN)]).toEqual([seconds, true]);
      await tap(board);
      await advance(0.05);
    }
    // Had the dialog been there at once, the loop would have checked next to nothing.
    expect(seconds).toBeGreaterThan(1);
    await advance(1);
    expect({ dialog: isShown(dialog), sign: isShown(SIGN), board: isOpen(BOARD) }).toEqual({
      dialog: true,
      sign: false,
      board: false,
    });
    // The blocked taps must not be reported as openings of the board either.
    expect(told.mock.calls.map(([id]) => id)).not.toContain(BOARD_TAPPED);
    // Only the jigsaw has music of its own, 2021; the others keep 1, which is also what plays
    // after closing.
    expect(mgrSound.getPlayingMusicSoundId()).toBe(music);

    nodesNamed(dialog).forEach((node) => node instanceof DialogBase && node.closeDialog());
    await advance(1);
    expect({ dialog: isOpen(dialog), free: isFree(), music: mgrSound.getPlayingMusicSoundId() }).toEqual({
      dialog: false,
      free: true,
      music: 1,
    });
    // once it has loaded, the dialog opens at once
    await tap(door);
    // The network is still slow and no time is advanced after the tap, so this holds only if
    // nothing has to be loaded again.
    expect([stands(dialog), isShown(SIGN)]).toEqual([true, false]);
  },
);

test('no door opens while the concert loads after its poster', async () => {
  await startGame();
  await advance(3);
  const board = reach('CC_buttonSpeed');
  await press('CC_buttonConcert');
  // The poster has opened by now, so the delay falls on the concert alone.
  useNetwork(() => 1.5);
  await tap('vConcertPosterDialog/CC_buttonGo');
  // The board is tapped in every round, so a gap between the poster and the concert would let it
  // open.
  while (!stands('vConcertDialog')) {
    expect(isShown(SIGN)).toBe(true);
    await tap(board);
    await advance(0.05);
  }
  await advance(1);
  expect({
    poster: isOpen('vConcertPosterDialog'),
    concert: isShown('vConcertDialog'),
    board: isOpen(BOARD),
  }).toEqual({ poster: false, concert: true, board: false });
});

test('without a network a door gives up after a while, and opens when it is tapped again later', async () => {
  await startGame();
  await advance(3);
  let bOnline = false;
  // The function reads `bOnline` anew when it is called, so setting the variable later brings the
  // network back; `null` stands for no answer.
  useNetwork(() => (bOnline ? 0 : null));
  await tap('CC_buttonJigsaw');
  await advance(5);
  // After 5 seconds the door is still waiting and the screen still blocked; it has to give up
  // within 16 more.
  expect([isShown(SIGN), isFree()]).toEqual([true, false]);
  await until(() => !isShown(SIGN), 16);
  await advance(0.2);
  expect([isFree(), isOpen('vJigsawDialog')]).toEqual([true, false]);
  expect(textOf('vMsgTip/CC_labelContent')).toContain('去不了');
  bOnline = true;
  await advance(11);
  await press('CC_buttonJigsaw');
  expect(isShown('vJigsawDialog')).toBe(true);
});

// The speed button comes both first and second against the sign-in button, so the outcome follows
// the order of the fingers and not the door.
test.each([
  ['CC_buttonSmallGame', 'CC_buttonSpeed', 'vSmallGameMainDialog'],
  ['CC_buttonSign', 'CC_buttonSpeed', 'vSignDialog'],
  ['CC_buttonSpeed', 'CC_buttonSign', BOARD],
])('with two fingers on two doors %s opens alone, not %s', async (first, second, dialog) => {
  await startGame();
  await advance(3);
  mgrPlayer._playerName = '小汐';
  await tapBoth(first, second);
  // Collecting over 6 seconds also catches a second dialog that opens late or closes again.
  const seen = new Set<string>();
  for (let seconds = 0; seconds < 6; seconds += 0.1) {
    await advance(0.1);
    for (const name of ['vSmallGameMainDialog', 'vSignDialog', BOARD]) if (isOpen(name)) seen.add(name);
  }
  // The exact list rules out both dialogs opening as well as none.
  expect([...seen]).toEqual([dialog]);
});
