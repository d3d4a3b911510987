/*
 * Opens the dialogs that ask the player something about a video, a share or a shortcut, presses
 * their buttons and checks which callback ran and what was paid. Remote values are set before a
 * dialog opens, because the dialogs read them while they build themselves. Time moves only through
 * the harness, so countdowns and delays can be checked to the second.
 */
import { describe, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import {
  advance,
  dialogNamed,
  hold,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  textOf,
} from '#harness/game';
import { owned } from '#harness/player';

const set = (key: string, value: number) => mgrCop.setRemoteValue(key, value);

describe('the question before a video', () => {
  // Opens the question with two new spies and returns a function that counts their calls, as
  // [video, refused].
  const ask = async () => {
    const [fOnClickVideo, fOnClickRefused] = [vi.fn(), vi.fn()];
    await openDialog('vPromptAdDialog', { fOnClickVideo, fOnClickRefused });
    return () => [fOnClickVideo.mock.calls.length, fOnClickRefused.mock.calls.length];
  };

  test('the first press decides', async () => {
    await startGame();
    const answers = await ask();
    expect([isShown('vPromptAdDialog/CC_nodeTime'), textOf('vPromptAdDialog/CC_labelButton1')]).toEqual([
      false,
      '不用了',
    ]);
    await tap('vPromptAdDialog/CC_buttonVideo');
    // The dialog may be closing already, so this tap is allowed to fail; what matters is that it
    // adds no second answer.
    await tap('vPromptAdDialog/CC_buttonCancel').catch(() => {});
    await advance(1);
    expect(answers()).toEqual([1, 0]);
  });

  test('where there is no button to refuse, a countdown does it', async () => {
    await startGame();
    set('video_ad_mode', 1);
    set('back_count_ad_count_value', 5);
    const answers = await ask();
    expect([isShown('vPromptAdDialog/CC_buttonCancel'), textOf('vPromptAdDialog/CC_labelAmount')]).toEqual([
      false,
      '5',
    ]);
    // Four seconds take the count from 5 to 1, and nothing is answered yet. The fifth brings it to
    // 0 and refuses; the rest of the next three leaves time for the dialog to close.
    await advance(4);
    expect([textOf('vPromptAdDialog/CC_labelAmount'), answers()]).toEqual(['1', [0, 0]]);
    await advance(3);
    expect([answers(), isShown('vPromptAdDialog')]).toEqual([[0, 1], false]);

    const next = await ask();
    await advance(4);
    // With 1 second left the finger stays on the button for 2. The countdown stands still
    // meanwhile, so letting go counts as a click for the video and not as a refusal.
    await hold('vPromptAdDialog/CC_buttonVideo', 2);
    expect(next()).toEqual([1, 0]);
  });

  test('with b_ad_close_btn there is a button to refuse instead of the countdown', async () => {
    await startGame();
    set('video_ad_mode', 1);
    set('b_ad_close_btn', 1);
    const answers = await ask();
    // Although the mode asks for a countdown, none runs, and eight seconds bring no answer. The
    // label is the one that fillAd sets, as the context has no btnRefuseStr to replace it.
    await advance(8);
    expect([textOf('vPromptAdDialog/CC_labelButton1'), answers()]).toEqual(['放弃', [0, 0]]);
  });
});

test('the game is shared from the main screen, for diamonds while they last', async () => {
  await startGame();
  await advance(3);
  const diamonds = owned(Const.ITEM_ID_RMB);
  const left = owned(Const.ITEM_ID_SHARE_COUNT);
  await press('CC_buttonShare');
  await advance(1);
  expect(textOf('vShareShowDialog/CC_labelShareRewardRmb')).toBe('5');
  await press('vShareShowDialog/CC_buttonShare');
  await advance(1);
  // One paid share brings 5 diamonds and takes one from the shares that are left.
  expect([owned(Const.ITEM_ID_RMB), owned(Const.ITEM_ID_SHARE_COUNT)]).toEqual([diamonds + 5, left - 1]);
  // Opened again, the dialog promises no reward any more.
  await openDialog('vShareShowDialog');
  expect([isShown('CC_nodeRewardDesc'), isShown('CC_nodeNoRewardDesc')]).toEqual([false, true]);
});

test('what was recorded is shared from the main screen, once', async () => {
  await startGame();
  set('video_share_mode', 1);
  await advance(3);
  const hud = dialogNamed('vHudDialog');
  // anew, as the main screen may have begun one
  mgrVideoRecorder.startRecordGameVideo();
  await advance(2);
  // Lays out the buttons and opens the box anew before looking, so that the flags show the present
  // state: [button to share, mark of a finished recording].
  const look = () => {
    hud.layoutButtons();
    hud.presentBox.open();
    return [isShown('CC_buttonVideoShare'), isShown('CC_spriteRecorded')];
  };
  expect(look()).toEqual([true, false]);
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  // Only 2 seconds are recorded, fewer than the 5 that the tip names, so the press changes nothing
  // but shows the tip.
  await press('CC_buttonVideoShare');
  expect(tip).toHaveBeenCalledWith('录制时间不足5秒，不能够分享');
  await advance(4);
  // 2 + 4 = 6 seconds are enough. This press ends in the mark of a finished recording, and the
  // next one shares it, after which the button is gone.
  await press('CC_buttonVideoShare');
  expect(look()).toEqual([true, true]);
  await press('CC_buttonVideoShare');
  expect(look()).toEqual([false, false]);
});

test('the dialogs for a shortcut and for a recorded video report her answer once', async () => {
  await startGame();
  // The dialog only reports the click; the callback installs the shortcut, and that is what brings
  // the 50 diamonds.
  const fOnClickShare = vi.fn(() => mgrSdk.installShortcut());
  const diamonds = mgrPlayer.getItemAmount(Const.ITEM_ID_RMB);
  await openDialog('vShortCutShowDialog', { fOnClickShare });
  expect(textOf('vShortCutShowDialog/CC_labelShareRewardGold')).toBe('50');
  await press('vShortCutShowDialog/CC_buttonShare');
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_RMB)).toBe(diamonds + 50);

  // This dialog takes callbacks of other names than the one for the shortcut.
  const [onCallbackShare, onCallbackClose] = [vi.fn(), vi.fn()];
  await openDialog('vVideoShareDialog', { content: '主播很有趣', onCallbackShare, onCallbackClose });
  expect(textOf('vVideoShareDialog/CC_labelContent')).toBe('主播很有趣');
  await press('vVideoShareDialog/CC_buttonClose');
  expect([onCallbackShare.mock.calls.length, onCallbackClose.mock.calls.length]).toEqual([0, 1]);
});

test('the recording of a song can be declined only after a while', async () => {
  const { host } = await startGame();
  /** The back gesture, which touches the button that leads out. */
  const back = async () => {
    host.events.emit('back');
    await advance(0.5);
  };
  set('video_share_mode', 1);
  set('video_share_delay_time', 3);
  await openDialog('vConcertVideoShareDialog');
  // The two ways out, as [close, no thanks].
  const ways = () => [
    isShown('vConcertVideoShareDialog/CC_buttonClose'),
    isShown('vConcertVideoShareDialog/CC_buttonNoThank'),
  ];
  // During the wait neither button is shown, so the gesture finds nothing to touch and the dialog
  // stays.
  await back();
  expect(ways()).toEqual([false, false]);
  // 0.5 + 3 = 3.5 seconds have passed, more than the delay of 3, and only the button to decline
  // has appeared.
  await advance(3);
  expect(ways()).toEqual([false, true]);
  await back();
  expect(isShown('vConcertVideoShareDialog')).toBe(false);
});

test.each(['vVideoShareDialog', 'vConcertVideoShareDialog'] as const)(
  '%s speaks of a reward only while a share of today is paid',
  async (name) => {
    await startGame();
    const shown: boolean[] = [];
    // One paid share left shows the reward and none hides it, as isSharePaid asks for more than 0.
    for (const left of [1, 0]) {
      mgrPlayer._setItemAmount(Const.ITEM_ID_VIDEO_SHARE_COUNT, left);
      const dialog = await openDialog(name);
      shown.push(isShown(`${name}/CC_nodeRewardDesc`));
      dialog.closeDialog(true);
      await advance(0.5);
    }
    expect(shown).toEqual([true, false]);
  },
);
