/*
 * Plays a mirror duel through its dialogs and watches what reaches mgrPkMirror.finishStage.
 * `enter` puts the script on the stage's config row and opens the room; the tests then press
 * buttons and let time pass before they look at dialogs and stars.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { advance, dialogNamed, isShown, press, startGame } from '#harness/game';
import { mgrCfg } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrPkMirror } from '../duel/mgrPkMirror';
import { StageScriptPkMirror } from './StageScriptPkMirror';
import { sAvatar } from './sAvatar';

const STAGE = 2041;
const star = () => mgrPlayer.getItemAmount(Const.ITEM_ID_MIRROR_STAR);
const room = () => dialogNamed('vRoomDialog');

/** Enters a stage that uses this script, against a rival in the default outfit. */
const enter = async (): Promise<void> => {
  // The row needs its script before the room opens for this stage.
  mgrCfg.get('stage_db', STAGE).script = new StageScriptPkMirror();
  mgrDirector.warpDialogWithEffect('vRoomDialog', {
    stageId: STAGE,
    targetStruct: new sAvatar(),
  });
  await advance(5);
};

beforeEach(async () => {
  await startGame();
  await advance(3);
});

test('a player without a name is asked for one; a tie counts as lost, except in her first duel', async () => {
  // A spy made by vi.spyOn still runs the real method, so the dialog and the star checked below
  // come from the real course of the duel.
  const finish = vi.spyOn(mgrPkMirror, 'finishStage');
  await enter();
  await press('vRoomDialog/CC_buttonSubmit');
  await advance(1);
  // The submission waits for the name dialog; the duel is finished only after that is confirmed.
  expect(finish).not.toHaveBeenCalled();
  await press('CC_buttonConfrim');
  await advance(5);
  // The tie is reported as not won, yet the first duel still shows success and brings one star.
  expect(finish.mock.calls).toEqual([[STAGE, false, undefined]]);
  expect({ success: isShown('vPkMirrorResultDialog/CC_nodeSuccess'), room: !!room(), star: star() }).toEqual({
    success: true,
    room: false,
    star: 1,
  });
});

test('leaving the duel changes no star and counts as no result', async () => {
  // With a name set, no name dialog is expected in the way.
  mgrPlayer.setName('小汐');
  const finish = vi.spyOn(mgrPkMirror, 'finishStage');
  await enter();
  await press('vRoomDialog/CC_buttonBack');
  await press('CC_button2');
  await advance(5);
  expect([isShown('vPkMirrorDialog'), star()]).toEqual([true, 0]);
  expect(finish).not.toHaveBeenCalled();
});
