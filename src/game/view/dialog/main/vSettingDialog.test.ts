/*
 * Checks the settings dialog against the state behind it: sound volumes, the recording flag,
 * remote parameters and the host's page flags. The dialog reads the remote parameters and host
 * flags once, while loading, so the tests set those first and open it afterwards. The touch test
 * sends raw finger moves instead of button presses, because the gesture depends on distance and
 * repetition.
 */
import { expect, test, vi } from 'vitest';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import { Const } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { advance, dialogNamed, hold, isShown, openDialog, press, startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import type { vSettingDialog } from './vSettingDialog';

const open = () => openDialog<vSettingDialog>('vSettingDialog');

test('a switch turns its sound off and on again, and stays as it is over a reload', async () => {
  const device = await startGame();
  // A volume between 0 and 1 shows that the switch counts anything above zero as on.
  mgrSound.setMusicVomue(0.4);
  const dialog = await open();
  expect([dialog.nodeBgmOn.active, dialog.nodeBgmOff.active]).toEqual([true, false]);
  await press('CC_buttonBgm');
  expect({
    volume: mgrSound.getMusicVolmue(),
    on: dialog.nodeBgmOn.active,
    off: dialog.nodeBgmOff.active,
  }).toEqual({ volume: 0, on: false, off: true });
  // Switching back on gives full volume and not the earlier 0.4, which is why 1 is expected after
  // the restart.
  await press('CC_buttonBgm');
  await press('CC_buttonSfx');
  const stopped = vi.spyOn(mgrVideoRecorder, 'stopRecordGameVideo');
  await press('CC_buttonVideoRecord');
  // The flag and the SDK's answer must agree, and switching off must also stop the recorder.
  expect([Const.IS_OPEN_VIDEO_RECORD, mgrSdk.isOpenVideoRecord()]).toEqual([false, false]);
  expect(stopped).toHaveBeenCalledOnce();

  await startAgain(device);
  expect([mgrSound.getMusicVolmue(), mgrSound.getEffectVolume()]).toEqual([1, 0]);
  const again = await open();
  // The sound effects stay off after the restart, whereas recording is on again although it was
  // switched off before.
  expect([again.nodeSfxOn.active, again.nodeVideoRecordOn.active]).toEqual([false, true]);
});

test('remote parameters add further rows, and the panel grows with them', async () => {
  await startGame();
  // Sets the values first and then opens a dialog, since rows are decided on load. Remote values
  // stay set between calls, so a later call needs to name only what changes.
  const heightWith = async (cop: Record<string, string>) => {
    for (const [key, value] of Object.entries(cop)) mgrCop.setRemoteValue(key, value);
    const dialog = await open();
    const { nodeLayoutVideo, nodeLayoutCdk, nodeAdvance, nodeLayoutKefu, nodeBg } = dialog;
    const rows = [nodeLayoutVideo, nodeLayoutCdk, nodeAdvance, nodeLayoutKefu].map((row) => row.active);
    return { rows, height: nodeBg.height, dialog };
  };
  // The text '0' hides the service row just as it hides the numeric ones.
  const none = { b_video_record: '0', b_cdk: '0', b_advanced_setting: '0', s_kefu_text: '0' };
  const bare = await heightWith(none);
  expect(bare.rows).toEqual([false, false, false, false]);
  const some = await heightWith({ b_video_record: '1', b_cdk: '1' });
  expect(some.rows).toEqual([true, true, false, false]);
  const { nodeLayoutVideo, nodeLayoutCdk } = some.dialog;
  const grown = nodeLayoutVideo.height + nodeLayoutCdk.height;
  // The difference may exceed the two row heights, as spacing between rows can add to it.
  expect(some.height - bare.height).toBeGreaterThanOrEqual(grown);
  // Video and code rows are still on from the call before, so all four are expected to show.
  const all = await heightWith({ b_advanced_setting: '1', s_kefu_text: '客服QQ：10001' });
  expect(all.rows).toEqual([true, true, true, true]);
  expect(all.dialog.labelKefu.string).toBe('客服QQ：10001');
  expect(all.height).toBeGreaterThan(some.height);

  await press('CC_buttonCdk');
  await advance(1);
  expect(dialogNamed('vCdkDialog')).toBeTruthy();
});

test('scrubbing the panel asks for the access code, and only the right one opens the door', async () => {
  await startGame();
  await open();
  const openDialog = vi.spyOn(mgrDirector, 'openDialog');
  // The spy lets calls through, so the prompts really open; this counts only those that ask for
  // the code.
  const prompts = () => openDialog.mock.calls.filter(([name]) => name === 'vPromptInputConfirmDialog').length;
  const start = { x: 288, y: 300 };
  // Moves the finger to alternate sides of the start, one move per frame. A distance of 25 swings
  // between x 263 and 313, so each move after the first covers 50.
  const swing = async (distance: number, turns: number) => {
    for (let i = 0; i < turns; i++) {
      touchMove(0, { ...start, x: start.x + (i % 2 ? distance : -distance) });
      await advance(1 / 60);
    }
  };
  const answer = async (text: string) => {
    await advance(0.5);
    const prompt = dialogNamed('vPromptInputConfirmDialog');
    prompt.editboxInput.type(text);
    // the first finger is still down
    await hold(prompt.button2.node, 0.05, 1);
    await advance(0.5);
  };

  touchDown(0, start);
  // Sixty swings of 30 across are too narrow to count, and the 39 wide ones after them are too
  // few, so lifting the finger leaves no prompt.
  await swing(15, 60);
  await swing(25, 39);
  touchUp(0, start);
  expect(prompts()).toBe(0);

  touchDown(0, start);
  // Wide swings alone now reach the prompt, and going on to 44 must not open a second one.
  await swing(25, 44);
  expect(prompts()).toBe(1);
  await answer('nothing');
  // After a wrong code a single further swing is enough to be asked again. The last move ended on
  // the right, so this one to the left covers the full width.
  await swing(25, 1);
  expect(prompts()).toBe(2);
  expect(isShown('vDebugInfoDialog')).toBe(false);
  await answer(Const.DEBUG_ACCESS_CODE);
  touchUp(0, start);
  expect(isShown('vDebugInfoDialog')).toBe(true);
});

test.each([
  { _isMoreGame: true, _isAbout: true },
  { _isMoreGame: false, _isAbout: true },
  { _isMoreGame: false, _isAbout: false },
])('buttons lead to those pages that the host has: %o', async (has) => {
  await startGame();
  // Must come before the dialog opens, because it reads these flags while loading.
  Object.assign(mgrChannel, has);
  const ask = vi.spyOn(mgrSdk, 'sendMsgToSdk');
  const { nodeLayoutCtcc } = await open();
  expect(nodeLayoutCtcc.active).toBe(has._isMoreGame || has._isAbout);
  expect([isShown('CC_buttonMoreGame'), isShown('CC_buttonAbout')]).toEqual([has._isMoreGame, has._isAbout]);
  // Forgets messages sent while opening, so that only those caused by the two buttons are
  // compared.
  ask.mockClear();
  if (has._isMoreGame) await press('CC_buttonMoreGame');
  if (has._isAbout) await press('CC_buttonAbout');
  const asked = ask.mock.calls.map(([{ cmd }]) => cmd).filter((cmd) => cmd.startsWith('/c/open'));
  expect(asked).toEqual([
    ...(has._isMoreGame ? ['/c/openMoreGame'] : []),
    ...(has._isAbout ? ['/c/openAbout'] : []),
  ]);
});
