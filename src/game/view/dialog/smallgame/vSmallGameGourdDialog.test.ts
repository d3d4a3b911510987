/*
 * Plays the gourd game through its real dialog: `begin` starts the program and counts game-over
 * messages, `enter` opens the dialog for a stage, and `playToEnd` taps until a condition holds.
 * The tests then compare tickets, result screens and message counts. `begin` has to come before
 * `enter`, and the spy that `results` reads is set up anew before each test.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { collisions } from '#engine/scene/colliders';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { advance, dialogNamed, FRAME, hold, isShown, press, startGame, tap, textOf } from '#harness/game';
import { seeRewards, until } from '#harness/player';
import type { vSmallGameGourdDialog } from './vSmallGameGourdDialog';

const { ITEM_ID_SGAME_GOURD_PLAY_COUNT: TICKET, ITEM_ID_TASK_GOURD_PLAY: PLAYED } = Const;
/**
 * Ticket count first, played count second; the expectations rely on this order.
 */
const amounts = () => [TICKET, PLAYED].map((id) => mgrPlayer.getItemAmount(id));

/** What the result screens were opened with. */
let results: () => unknown[];
let ends = 0;
const begin = async (width = 576): Promise<void> => {
  await startGame({ width });
  // Reset after the start, so that messages sent while starting don't count.
  ends = 0;
  systemEvents.on('MSG_SMALL_GAME_OVER', () => ends++);
};
beforeEach(() => {
  const small = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect');
  // Evaluated at each call, so it shows the result screens opened so far. Calls for other dialogs
  // map to an empty array, which `flatMap` drops.
  results = () =>
    small.mock.calls.flatMap(([name, result]) => (name === 'vSmallGameResultDialog' ? result : []));
  onTestFinished(() => small.mockRestore());
});

const enter = async (stageId = 1): Promise<vSmallGameGourdDialog> => {
  const context = { gameId: gameIdEnum.gourd, stageId, backSceneName: 'vSmallGameMainDialog' } as const;
  mgrDirector.warpDialogWithEffect('vSmallGameGourdDialog', context);
  await advance(2);
  return dialogNamed('vSmallGameGourdDialog');
};

/**
 * 288 is half of the default width of 576.
 */
const SHOP = { x: 288, y: 400 };
/** Shoots when a fruit of the lower row comes. */
const playToEnd = async (dialog: vSmallGameGourdDialog, until = () => dialog.bGameOver): Promise<void> => {
  const { direction, fps, sugers } = dialog.game.lines[1]!;
  // Shoots while the fruit is still `lead` away from the middle, leaving time for the flight. With
  // `fps` 100 and `direction` 1, `lead` is 25 and the tap comes while x lies between 305 and 321.
  const lead = 0.25 * fps * direction;
  while (!until()) {
    if (sugers.some((suger) => suger.active && Math.abs(suger.toWorld().x - lead - 288) < 8)) await tap(SHOP);
    else await advance(FRAME);
  }
};

test('a game from the first shot to the result', async () => {
  await begin();
  // Read before `enter`, because opening the dialog already takes the ticket.
  const [tickets] = amounts() as [number];
  mgrPlayer.setHeadIconIndex(4);
  const dialog = await enter();
  expect(dialog.spritePlayerHead.spriteFrame?.path).toBe('2d/head/head_4');
  const slots = [1, 2, 3, 4].map((n) => isShown(`CC_nodeTarget${n}`));
  expect([amounts()[0], slots, textOf('CC_labelProgressPlayer')]).toEqual([
    tickets - 1,
    [true, true, true, false],
    '0%',
  ]);

  await playToEnd(dialog, () => dialog.game.firGotCompletedCount === 1);
  const time = dialog.game.leftTime;
  // 0.7 seconds are `STORE.wait` plus `STORE.fly`, 0.1 + 0.6: the skewer has just landed and is at
  // its smallest, but the pause still holds.
  await advance(0.7);
  // the clock waits until the skewer lies in its place
  expect([dialog.game.leftTime, textOf('CC_labelProgressPlayer')]).toEqual([time, '33%']);
  expect(dialog.nodeFire.scaleX).toBeCloseTo(0.3);
  // This passes `STORE.after`, so the skewer must be back home, upright, full-sized and visible.
  await advance(0.3);
  const { x, angle, scaleX, opacity } = dialog.nodeFire;
  expect({ x, angle, scaleX, opacity, material: dialog.nodeTarget1.material?.name }).toEqual({
    x: 0,
    angle: 0,
    scaleX: 1,
    opacity: 255,
    material: 'normal',
  });

  await playToEnd(dialog);
  await advance(0.1);
  expect([results(), ends, amounts()]).toEqual([
    [expect.objectContaining({ bSuccess: true, stageId: 1 })],
    1,
    [tickets - 1, 1],
  ]);
  // Collisions stay on behind the result screen and go off only with the dialog. Closing it after
  // the result must not send a second game-over message.
  expect(collisions.enabled).toBe(true);
  dialog.doClose();
  await advance(2);
  expect([collisions.enabled, ends]).toEqual([false, 1]);
});

test('a result that comes under a finger on the close button is seen before she leaves', async () => {
  await begin();
  const dialog = await enter();
  // With 0.2 seconds left and the button held for 1, the clock runs out before the finger lifts.
  dialog.game.leftTime = 0.2;
  await hold('vSmallGameGourdDialog/CC_buttonClose', 1);
  await advance(2);
  expect(isShown('vSmallGameResultDialog')).toBe(true);
  await press('vSmallGameResultDialog/CC_buttonClose');
  await seeRewards();
  await until(() => isShown('vSmallGameMainDialog'));
});

test('caught fruits come back whole', async () => {
  await begin();
  const dialog = await enter();
  const all = dialog.game.lines.flatMap(({ sugers }) => sugers);
  await playToEnd(dialog, () => all.some(({ active }) => !active));
  await advance(0.5);
  // A fixed list, so fruits caught later don't prolong the wait below.
  const caught = all.filter(({ active }) => !active);
  while (caught.some(({ active }) => !active)) await advance(FRAME);
  for (const { y, opacity } of all) expect([y, opacity]).toEqual([0, 255]);
});

test('time runs out, but not while the tutorial speaks', async () => {
  await begin();
  const dialog = await enter();
  const guiding = vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
  // The dialog asks for the tutorial while it runs, so the pause needs a moment to take effect
  // before the time is read.
  await advance(0.1);
  const time = dialog.game.leftTime;
  await advance(40);
  await tap(SHOP);
  expect([dialog.game.leftTime, dialog.game.bFlying]).toEqual([time, false]);
  guiding.mockRestore();
  // The game ends only when `leftTime` falls below 0, hence the extra 0.1.
  await advance(time + 0.1);
  expect([results(), ends]).toEqual([[expect.objectContaining({ bSuccess: false })], 1]);
});

test('leaving a game costs the ticket and pays nothing', async () => {
  await begin();
  const [tickets] = amounts() as [number];
  await enter();
  await press('vSmallGameGourdDialog/CC_buttonClose');
  await advance(2);
  expect({ amounts: amounts(), ends, home: isShown('vSmallGameMainDialog') }).toEqual({
    amounts: [tickets - 1, 0],
    ends: 0,
    home: true,
  });
});

test('on a wide screen the targets stay at the edge', async () => {
  await begin();
  // Measured at the default width, before the second `begin` starts again with 768.
  const narrow = (await enter()).nodeTarget.toWorld().x;
  await begin(768);
  expect((await enter()).nodeTarget.toWorld().x).toBeCloseTo(narrow);
});
