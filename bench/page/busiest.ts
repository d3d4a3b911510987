import { nodesNamed } from '#engine/input/reach';
import { runFrame } from '#engine/loop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import type { vResultDialog } from '#game/view/dialog/dress/vResultDialog';
import { handIn } from '#game/view/dialog/dress/vResultDialog.sample';
import type { vRoomDialog } from '#game/view/dialog/dress/vRoomDialog';
import type { vMergeDialog } from '#game/view/dialog/merge/vMergeDialog';
import fullBoard from '#game/view/dialog/merge/vMergeDialog.sample';
import '../../src/boot';

const ROUNDS = 180;
/** Frames that are looked at together, since some moments are busier than others. */
const MOMENT = 30;
/** Of a quick flick. */
const UNITS = 45;
const DRESSES = 12;

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

const until = async (test: () => unknown): Promise<void> => {
  while (!test()) await pause(50);
};

/** Of the undisturbed ones: other programs make single rounds slower, never faster. */
const typical = (list: number[]): number => list.sort((a, b) => a - b)[list.length >> 2]!;

/** Milliseconds for a frame in the busiest moment. */
const busiest = async (change: (round: number) => void = () => {}): Promise<number> => {
  const moments: number[] = [];
  for (let times: number[] = [], round = 0; round < ROUNDS; round++) {
    const start = performance.now();
    change(round);
    runFrame(1 / 60);
    times.push(performance.now() - start);
    await pause(1);
    if (times.length < MOMENT) continue;
    moments.push(typical(times));
    times = [];
  }
  return Math.max(...moments);
};

/** Its prefab, further up, has the same name. */
const dialog = <T>(name: string) => nodesNamed(name).at(-1) as T | undefined;

const mainScreen = async (): Promise<number> => {
  await window.__game!.ready;
  await pause(2000);
  return busiest();
};

/** Every cell is full and lit, items rain, and machines merge them. */
const mergeBoard = async (): Promise<number> => {
  mgrDirector.openDialog('vMergeDialog', fullBoard());
  await until(() => dialog<vMergeDialog>('vMergeDialog')?.bEnterCompleted);
  const { autoMerge, crazy } = dialog<vMergeDialog>('vMergeDialog')!;
  crazy.tryStartCrazyTime();
  autoMerge.tryStartAutoMerge();
  await pause(1000);
  return busiest();
};

/** All dresses of the game fly past. */
const dressingRoom = async (): Promise<number> => {
  mgrDebug.bUnlockAll = true;
  mgrDirector.warpDialogWithEffect('vRoomDialog');
  await until(() => dialog<vRoomDialog>('vRoomDialog')?.nodeMask?.active === false);
  const room = dialog<vRoomDialog>('vRoomDialog')!;
  room.selectPartType(DRESSES, true);
  room.panelPart.slideIn();
  await pause(1000);
  const list = room.listPart.scrollView!;
  return busiest((round) => list.scrollTo({ y: (round * UNITS) % list.range.y }));
};

/** The badge lands, and paper rains. */
const result = async (): Promise<number> => {
  mgrDirector.warpDialogWithEffect('vResultDialog', handIn('good'));
  await until(() => dialog<vResultDialog>('vResultDialog')?.nodePaperRain?.active);
  return busiest();
};

export const measure = async () => ({
  main: await mainScreen(),
  merge: await mergeBoard(),
  dressing: await dressingRoom(),
  result: await result(),
});
