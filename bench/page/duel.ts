/*
 * Plays four turns of a duel and times the frames of its two phases, choosing and dressing. State
 * flags of the duel set the pace: each phase is measured only once its flag is up, and the slowest
 * span of each phase is the result.
 */
import { nodesNamed } from '#engine/input/reach';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { vPkMirrorRoomDialog } from '#game/view/dialog/duel/vPkMirrorRoomDialog';
import duel from '#game/view/dialog/duel/vPkMirrorRoomDialog.sample';
import '../../src/boot';
import { frameTime, until } from './moments';

const TURNS = 4;

const room = () => nodesNamed('vPkMirrorRoomDialog').at(-1) as vPkMirrorRoomDialog | undefined;

export const measure = async () => {
  await window.__game!.ready;
  mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', duel());
  await until(() => room()?.duel?.isOpen);
  const choosing: number[] = [];
  const dressing: number[] = [];
  for (let turn = 0; turn < TURNS; turn++) {
    await until(() => room()!.duel.isOpen);
    choosing.push(await frameTime());
    const part = room()!
      .sheet.listPlayerPart.getDatas()
      .find(({ __b_owned }) => __b_owned);
    // Either branch has to lead to both sides dressing, by a choice or by a turn that is almost
    // out of time; the wait below has no limit.
    if (part) room()!.onClickPart(part.id, { x: 100, y: 100 });
    else room()!.duel.currTurnLeftTime = 0.1;
    await until(() => room()!.duel.bBothDressEffecting);
    // Two spans of 30 frames in a row, each with its own figure, so a busier second one still
    // counts.
    dressing.push(await frameTime(), await frameTime());
  }
  return { choosing: Math.max(...choosing), dressing: Math.max(...dressing) };
};
