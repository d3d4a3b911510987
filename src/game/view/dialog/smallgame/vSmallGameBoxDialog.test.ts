/*
 * Plays the box run through its real dialog: loading, first touch, steering, the outcome and the
 * several ways to leave. enter opens stage 1 as the town would, a touch starts the run, and
 * advance drives it frame by frame. What a run costs and pays is read from item amounts, while
 * results and ends, set up anew for each test, tell which result screens were asked for and how
 * often a game was reported as over.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { touchDown, touchMove } from '#engine/input/touch';
import { setStageDrawer } from '#engine/stage3d/draw';
import { clock } from '#engine/time/clock';
import type { ScriptedClock } from '#engine/time/scripted';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { vSmallGameBoxStage } from '#game/view/node/smallgame/vSmallGameBoxStage';
import { findWay, rowsOf } from '#harness/boxRoad';
import {
  advance,
  dialogNamed,
  expectErrors,
  FRAME,
  isShown,
  press,
  startGame,
  tap,
  textOf,
} from '#harness/game';
import { keepAway } from '#harness/network';
import { until } from '#harness/player';
import { readRoad } from './box/readRoad';
import { stagePrefabMapping } from './box/stagePrefabMapping';
import type { vSmallGameBoxDialog } from './vSmallGameBoxDialog';

const {
  ITEM_ID_SGAME_BOX_PLAY_COUNT: TICKET,
  ITEM_ID_BOX_EXP_ITEM: EXP,
  ITEM_ID_TASK_BOX_PLAY: PLAYED,
} = Const;
/**
 * Always in this order: tickets, experience items, games played. Tests pick by index, so [2] is
 * the number of games played.
 */
const amounts = () => [TICKET, EXP, PLAYED].map((id) => mgrPlayer.getItemAmount(id));

/** What the result screens were opened with. */
let results: () => unknown[];
let ends = 0;
beforeEach(async () => {
  await startGame();
  ends = 0;
  systemEvents.on('MSG_SMALL_GAME_OVER', () => ends++);
  const small = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect');
  // Keeps the context of each call that opens vSmallGameResultDialog; calls for other dialogs give
  // an empty list, which flatMap drops.
  results = () =>
    small.mock.calls.flatMap(([name, result]) => (name === 'vSmallGameResultDialog' ? result : []));
  onTestFinished(() => small.mockRestore());
});

const enter = async (): Promise<vSmallGameBoxDialog> => {
  const context = { gameId: gameIdEnum.box, stageId: 1, backSceneName: 'vSmallGameMainDialog' } as const;
  mgrDirector.warpDialogWithEffect('vSmallGameBoxDialog', context);
  await advance(3);
  return dialogNamed('vSmallGameBoxDialog');
};

/**
 * Looked up at each call, since every dialog creates its own stage and destroys it at the end.
 */
const nodes = () =>
  stagePrefabMapping(Const.globalStageContent3D!.getChildByName('vSmallGameBoxStage') as vSmallGameBoxStage);

/** One finger that is never lifted goes from lane to lane. */
const runToEnd = async (dialog: vSmallGameBoxDialog): Promise<void> => {
  const rows = rowsOf(readRoad(nodes()));
  const way = findWay(rows)!;
  let x = 288;
  touchDown(0, { x, y: 300 });
  while (!dialog.bGameOver) {
    // She runs towards smaller z, so this finds the next row ahead. A wall is let go 40 units
    // early: one at -500 is aimed at until she passes -460, a row of boxes at the same place until
    // -500.
    const i = rows.findIndex(({ z, bWall }) => z <= dialog.run.z - (bWall ? 40 : 0));
    // 80 pixels are 40 units on the road, as the dialog halves the finger's way. Behind the last
    // row nothing is found, and the finger goes back to the middle.
    const aim = 288 + 80 * (way[i] ?? 0);
    // At most 9 pixels a frame, so a change of 80 takes nine frames, as a finger slides rather
    // than jumps.
    x += Math.min(9, Math.max(-9, aim - x));
    touchMove(0, { x, y: 300 });
    await advance(FRAME);
  }
};

test('a run from the first touch to the result', async () => {
  const [tickets] = amounts() as [number];
  const dialog = await enter();
  const room = Const.globalStageContent3D!.getChildByName('CC_nodeHudMap')!;
  // The ticket is paid once the track is ready, before any touch. The close button is hidden
  // because she has not won a game yet.
  expect({
    amount: amounts()[0],
    guide: isShown('CC_nodeMoveGuide'),
    close: isShown('CC_buttonClose'),
  }).toEqual({ amount: tickets - 1, guide: true, close: false });
  expect({ z: dialog.run.z, head: isShown('CC_nodeHeadPlayer'), room: room.active }).toEqual({
    z: 0,
    head: false,
    room: false,
  });

  await tap({ x: 288, y: 300 });
  await advance(0.2);
  expect({
    bStarted: dialog.run.z < 0,
    head: isShown('CC_nodeHeadPlayer'),
    guide: isShown('CC_nodeMoveGuide'),
  }).toEqual({ bStarted: true, head: true, guide: false });
  expect([textOf('CC_labelPlayerBoxProgress'), textOf('CC_labelProgressPlayer')]).toEqual(['1/10', '0%']);

  await runToEnd(dialog);
  // the run counts at once, but its result opens after she has cheered
  expect([amounts(), results().length]).toEqual([[tickets - 1, 10, 1], 0]);
  expect(textOf('CC_labelPlayerBoxProgress')).toBe(`${dialog.run.stack}/10`);
  const camera = Const.globalCamera3D!;
  const { nodeSkybox: sky } = nodes();
  // The end lowers the camera by 107, from 480 to 373, and raises it by one box for each above
  // three. It ends higher only on a tall stack, which this run has to bring home.
  const before = { eye: camera.y, above: sky.y - camera.y };
  // Look, wait, turn and cheer take 0.5 + 0.3 + 0.6 + 2.5 = 3.9 seconds; only then does the result
  // open.
  await advance(4.2);
  // the sky rises with the camera: on a long phone one would look over it otherwise
  expect(camera.y).toBeGreaterThan(before.eye);
  expect(sky.y - camera.y).toBeCloseTo(before.above);
  expect([results(), ends]).toEqual([[expect.objectContaining({ bSuccess: true, stageId: 1 })], 1]);

  dialog.doClose();
  await advance(3);
  expect({ amount: amounts()[2], ends, room: room.active, home: isShown('vSmallGameMainDialog') }).toEqual({
    amount: 1,
    ends: 1,
    room: false,
    home: true,
  });
});

test('the run waits until she can be seen; until then it costs nothing and can be left', async () => {
  const before = amounts();
  // Replaced at once by the promise's own resolver, which the test calls when the models may
  // arrive.
  let come = () => {};
  const library = new Promise<void>((done) => (come = done));
  const no = () => {};
  // Draws nothing. All that matters about this drawer is that prepare stays pending, and with it
  // the start of the game.
  const model = () => ({ place: no, pose: no, visible: no, opacity: no, tint: no, free: no });
  setStageDrawer({ model, prepare: () => library, camera: no, light: no });
  onTestFinished(() => setStageDrawer(null));
  await enter();
  // The game area does not listen before loading is done, so this touch must not start a run.
  await tap({ x: 288, y: 300 });
  await advance(3);
  expect([amounts(), isShown('CC_nodeDefaultBg')]).toEqual([before, true]);
  await press('vSmallGameBoxDialog/CC_buttonClose');
  await advance(2);
  expect([isShown('vSmallGameMainDialog'), amounts()]).toEqual([true, before]);

  const dialog = await enter();
  // Both dialogs wait for the same promise. The first one is closed by now and has to give up when
  // it resolves, the second one begins.
  come();
  await advance(0.5);
  expect([dialog.bInitCompleted, isShown('vSmallGameBoxDialog/CC_buttonClose')]).toEqual([true, false]);
});

test('a player who never steers runs into a wall', async () => {
  const dialog = await enter();
  await tap({ x: 288, y: 300 });
  // Long enough for the way to the wall and the shorter ending after a loss: 0.5 + 0.3 + 0.6 + 1.1
  // = 2.5 seconds.
  await advance(8);
  expect({ bWon: dialog.run.bWon, results: results(), ends }).toEqual({
    bWon: false,
    results: [expect.objectContaining({ bSuccess: false })],
    ends: 1,
  });
});

test('when the result never comes over the network, she gets back to the town', async () => {
  const dialog = await enter();
  keepAway('vSmallGameResultDialog');
  await tap({ x: 288, y: 300 });
  // Covers the run, its ending and the vain wait for the result. The game is still reported as
  // over once.
  await advance(12);
  expect({ isValid: dialog.isValid, home: isShown('vSmallGameMainDialog'), ends }).toEqual({
    isValid: false,
    home: true,
    ends: 1,
  });
});

test("the rival's boxes are counted on when the device's clock has gone back", async () => {
  await enter();
  await tap({ x: 288, y: 300 });
  await advance(1);
  const count = textOf('CC_labelEnemyBoxProgress');
  // One day back in milliseconds. The rival's progress must come from the frames' time and not
  // from the device's clock.
  (clock as ScriptedClock).setWall(clock.now() - 86_400_000);
  await until(() => textOf('CC_labelEnemyBoxProgress') !== count, 10);
});

test('leaving a run costs the ticket and pays nothing', async () => {
  // With one win she gets a close button during the run.
  mgrSGameStore.addSuccessCount(1);
  const before = amounts() as [number, number, number];
  await enter();
  await tap({ x: 288, y: 300 });
  await advance(1);
  await press('vSmallGameBoxDialog/CC_buttonClose');
  await advance(2);
  expect({ amounts: amounts(), ends, home: isShown('vSmallGameMainDialog') }).toEqual({
    amounts: [before[0] - 1, 0, 0],
    ends: 0,
    home: true,
  });
});

test('once a run is over it counts, whatever is closed', async () => {
  mgrSGameStore.addSuccessCount(1);
  const dialog = await enter();
  await tap({ x: 288, y: 300 });
  // Stops in the first frame after the end, while the outcome is still being played and no result
  // is open.
  while (!dialog.bGameOver) await advance(FRAME);
  await press('vSmallGameBoxDialog/CC_buttonClose');
  // The button does not skip the result; it brings it up early.
  expect([results().length, ends]).toEqual([1, 1]);

  const other = await enter();
  await tap({ x: 288, y: 300 });
  while (!other.bGameOver) await advance(FRAME);
  // Closed directly and not by the button: no second result opens, but the game still counts as
  // played and over.
  other.closeDialog();
  await advance(1);
  expect({ results: results().length, ends, amount: amounts()[2] }).toEqual({
    results: 1,
    ends: 2,
    amount: 2,
  });
  expect(mgrMainQuestTask.curSmallGameMainEndCount).toBe(2);
});

test('an error that comes back in every frame is reported once', async () => {
  const dialog = await enter();
  expectErrors('no boxes today');
  // The dialog calls this in each frame of a run, so the error would come back dozens of times in
  // a second.
  const fault = vi.spyOn(dialog.run, 'run').mockImplementation(() => {
    throw new Error('no boxes today');
  });
  const told = vi.spyOn(console, 'error');
  await tap({ x: 288, y: 300 });
  await advance(0.5);
  // More than ten calls show that frames go on after the first error; the single report shows that
  // the repeats stay silent.
  expect([fault.mock.calls.length > 10, told.mock.calls.length]).toEqual([true, 1]);
  fault.mockRestore();
  await advance(0.5);
  // With the real method back, she moves on from 0: the errors have not ended the run.
  expect(dialog.run.z).toBeLessThan(0);
});
