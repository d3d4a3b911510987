/*
 * Times two small games while they are being played, and the rules of the box run by themselves.
 * The games are steered by touches sent before each frame, the runner along a way worked out from
 * its road and the other by regular taps, and measuring ends early if the game is over. The rules
 * then step through a made-up road without any drawing.
 */
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import { view } from '#engine/scene/view';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { BoxRun } from '#game/manager/smallgame/BoxRun';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { readRoad } from '#game/view/dialog/smallgame/box/readRoad';
import { stagePrefabMapping } from '#game/view/dialog/smallgame/box/stagePrefabMapping';
import type { GameDialogBase } from '#game/view/dialog/smallgame/GameDialogBase';
import type { vSmallGameBoxStage } from '#game/view/node/smallgame/vSmallGameBoxStage';
import { findWay, rowsOf } from '#harness/boxRoad';
import '../../src/boot';
import { busiestFrameTime, pause, typical } from './moments';

const FRAME = 1 / 60;
/** The one with most on its way. */
const STAGE = 6;
const BOXES = 300;

const enter = async <K extends 'vSmallGameBoxDialog' | 'vSmallGameGourdDialog'>(
  name: K,
  gameId: gameIdEnum,
): Promise<Views[K]> => {
  mgrDirector.warpDialogWithEffect(unchecked(name), { gameId, stageId: STAGE });
  // Looks the view up by its path each time, as there is nothing to hold on to until the dialog
  // exists and has finished its setup.
  const find = () => mgrDirector.getRunningSceneCanvas().find(`root_${name}/${name}`) as Views[K] | null;
  while (!find()?.bInitCompleted) await pause(50);
  await pause(1500);
  return find()!;
};

/** From the start, when the track is full. */
const play = (game: GameDialogBase, move: (round: number) => void): Promise<number> =>
  busiestFrameTime(move, () => game.bGameOver);

const runner = async (): Promise<number> => {
  const game = await enter('vSmallGameBoxDialog', gameIdEnum.box);
  const stage = Const.globalStageContent3D!.getChildByName('vSmallGameBoxStage') as vSmallGameBoxStage;
  // The way is found from the same road that the stage holds, and its entries match the rows by
  // index; both must come from one reading.
  const rows = rowsOf(readRoad(stagePrefabMapping(stage)));
  const way = findWay(rows)!;
  let x = view.width / 2;
  touchDown(0, { x, y: 300 });
  const ms = await play(game, () => {
    // The run goes towards smaller z, and this finds the first row still ahead. A wall is dropped
    // 40 earlier: one at -100 no longer counts once the run is past -60. After the last row the
    // index is -1, and the aim falls back to the middle.
    const row = rows.findIndex(({ z, bWall }) => z <= game.run.z - (bWall ? 40 : 0));
    const aim = view.width / 2 + 80 * (way[row] ?? 0);
    // Moves the finger by at most 9 a frame, so a shift of 80 takes nine frames instead of one
    // jump.
    x += Math.min(9, Math.max(-9, aim - x));
    touchMove(0, { x, y: 300 });
  });
  touchUp(0, { x, y: 300 });
  return ms;
};

const skewers = async (): Promise<number> => {
  const game = await enter('vSmallGameGourdDialog', gameIdEnum.gourd);
  const shop = { x: view.width / 2, y: 400 };
  // Presses in rounds 0, 50, 100 and 150 and lets go in the round after; the further releases
  // follow no press.
  return play(game, (round) => (round % 50 ? touchUp : touchDown)(0, shop));
};

/** The rules alone, on a road full of boxes. */
const rules = (): number => {
  // One box every 15 units, in five columns from -80 to 80: box 7 stands at x 0, z -105.
  const boxes = Array.from({ length: BOXES }, (_, i) => ({ x: ((i % 5) - 2) * 40, z: -15 * i }));
  const run = new BoxRun({ x: 0, start: 0, end: -15 * BOXES, boxes, walls: [] }, 200);
  const times: number[] = [];
  // Steps until the run is decided either way, so the number of times depends on how far it gets.
  while (run.bWon === null) {
    const start = performance.now();
    run.run(FRAME);
    times.push(performance.now() - start);
  }
  return typical(times);
};

export const measure = async () => {
  await window.__game!.ready;
  return { runner: await runner(), skewers: await skewers(), [`a step among ${BOXES} boxes`]: rules() };
};
