import { nodesNamed } from '#engine/input/reach';
import { runFrame } from '#engine/loop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { vPkMirrorRoomDialog } from '#game/view/dialog/duel/vPkMirrorRoomDialog';
import duel from '#game/view/dialog/duel/vPkMirrorRoomDialog.sample';
import '../../src/boot';

/** Frames that are looked at together. */
const MOMENT = 30;
const TURNS = 4;

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

const room = () => nodesNamed('vPkMirrorRoomDialog').at(-1) as vPkMirrorRoomDialog | undefined;

const until = async (test: () => unknown): Promise<void> => {
  while (!test()) await pause(50);
};

/** Milliseconds for a frame: of the undisturbed ones, as other programs make single ones slower, never faster. */
const moment = async (): Promise<number> => {
  const times: number[] = [];
  while (times.length < MOMENT) {
    const start = performance.now();
    runFrame(1 / 60);
    times.push(performance.now() - start);
    await pause(1);
  }
  return times.sort((a, b) => a - b)[MOMENT >> 2]!;
};

export const measure = async () => {
  await window.__game!.ready;
  mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', duel());
  await until(() => room()?.duel?.isOpen);
  const choosing: number[] = [];
  const dressing: number[] = [];
  for (let turn = 0; turn < TURNS; turn++) {
    await until(() => room()!.duel.isOpen);
    choosing.push(await moment());
    const part = room()!
      .sheet.listPlayerPart.getDatas()
      .find(({ __b_owned }) => __b_owned);
    if (part) room()!.onClickPart(part.id, { x: 100, y: 100 });
    else room()!.duel.currTurnLeftTime = 0.1;
    await until(() => room()!.duel.bBothDressEffecting);
    dressing.push(await moment(), await moment());
  }
  return { choosing: Math.max(...choosing), dressing: Math.max(...dressing) };
};
