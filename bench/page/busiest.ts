/*
 * Brings up four busy screens of the running game one after another and gives the frame time of
 * the busiest moment of each. Each step opens its dialog, polls until the dialog reports that it
 * is set up, lets the effects get going, and only then measures. The steps share one running game,
 * so what one of them switches on is still there for the next.
 */
import { nodesNamed } from '#engine/input/reach';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import type { vResultDialog } from '#game/view/dialog/dress/vResultDialog';
import { handIn } from '#game/view/dialog/dress/vResultDialog.sample';
import type { vRoomDialog } from '#game/view/dialog/dress/vRoomDialog';
import type { vMergeDialog } from '#game/view/dialog/merge/vMergeDialog';
import fullBoard from '#game/view/dialog/merge/vMergeDialog.sample';
import '../../src/boot';
import { busiestFrameTime, pause, until } from './moments';

/** Of a quick flick. */
const UNITS = 45;
const DRESSES = 12;

/** Its prefab, further up, has the same name. */
const dialog = <T>(name: string) => nodesNamed(name).at(-1) as T | undefined;

const mainScreen = async (): Promise<number> => {
  await window.__game!.ready;
  await pause(2000);
  // Times six groups of 30 frames and keeps the slowest group's typical frame, so a short burst
  // isn't lost among calm frames.
  return busiestFrameTime();
};

/** Every cell is full and lit, items rain, and machines merge them. */
const mergeBoard = async (): Promise<number> => {
  mgrDirector.openDialog('vMergeDialog', fullBoard());
  // While no dialog is found the test gives undefined, which keeps the wait going; the ! in the
  // next line relies on that.
  await until(() => dialog<vMergeDialog>('vMergeDialog')?.bEnterCompleted);
  const { autoMerge, crazy } = dialog<vMergeDialog>('vMergeDialog')!;
  crazy.tryStartCrazyTime();
  autoMerge.tryStartAutoMerge();
  await pause(1000);
  return busiestFrameTime();
};

/** All dresses of the game fly past. */
const dressingRoom = async (): Promise<number> => {
  mgrDebug.bUnlockAll = true;
  mgrDirector.warpDialogWithEffect('vRoomDialog');
  // The comparison with false matters: a dialog or mask that doesn't exist yet gives undefined and
  // must not end the wait.
  await until(() => dialog<vRoomDialog>('vRoomDialog')?.nodeMask?.active === false);
  const room = dialog<vRoomDialog>('vRoomDialog')!;
  room.selectPartType(DRESSES, true);
  room.panelPart.slideIn();
  await pause(1000);
  const list = room.listPart.scrollView!;
  // Starts over at the top after the end: with a range of 1000, round 23 asks for 1035 and gets
  // 35.
  return busiestFrameTime((round) => list.scrollTo({ y: (round * UNITS) % list.range.y }));
};

/** The badge lands, and paper rains. */
const result = async (): Promise<number> => {
  mgrDirector.warpDialogWithEffect('vResultDialog', handIn('good'));
  await until(() => dialog<vResultDialog>('vResultDialog')?.nodePaperRain?.active);
  return busiestFrameTime();
};

/**
 * The awaits run in the written order, so no two screens are measured at once. The unlocking done
 * for the dressing room is still on when the result is shown.
 */
export const measure = async () => ({
  main: await mainScreen(),
  merge: await mergeBoard(),
  dressing: await dressingRoom(),
  result: await result(),
});
