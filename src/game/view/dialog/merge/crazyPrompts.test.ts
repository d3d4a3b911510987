/*
 * Tests the two dialogs of crazy time, its offer and its result, apart from the merge board. Each
 * is opened with spies as callbacks, and the tests count which of them were called. For the
 * result, open returns a function that reads the state afresh, so a test can compare it after each
 * step. Remote parameters decide whether the result has a cancel button or a countdown, and what
 * sharing follows a refusal.
 */
import { describe, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import {
  advance,
  dialogNamed,
  hold,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  tapBoth,
  textOf,
} from '#harness/game';

const shown = (...names: string[]) => names.filter((name) => isShown(name));

describe('the offer of crazy time', () => {
  const PROMPT = 'vPromptCrazyMergeDialog';
  const open = async (btnTexts: string[], ...callbacks: (() => unknown)[]) => {
    await openDialog(PROMPT, { btnTexts, callbacks, bImmediately: true });
    await advance(1);
  };

  test('has two answers; one that returns true keeps it open', async () => {
    await startGame();
    // byHand returns true and so keeps the dialog open, while auto returns undefined and lets it
    // close.
    const [byHand, auto] = [vi.fn(() => true), vi.fn()];
    await open(['手动合成', '自动合成'], byHand, auto);
    expect([textOf('CC_labelButton1'), textOf('CC_labelButton2')]).toEqual(['手动合成', '自动合成']);
    expect(shown('CC_buttonClose', 'CC_nodeAdButtonFlag')).toEqual([]);
    // A tap beside the buttons must not close the offer, which has no close button either.
    await tap({ x: 20, y: 500 });
    await press(`${PROMPT}/CC_button1`);
    expect([isShown(PROMPT), byHand.mock.calls.length]).toEqual([true, 1]);
    // Two fingers at once give one answer: byHand keeps the single call from the press before.
    await tapBoth(`${PROMPT}/CC_button2`, `${PROMPT}/CC_button1`);
    await advance(1);
    expect({
      prompt: isShown(PROMPT),
      byHand: byHand.mock.calls.length,
      auto: auto.mock.calls.length,
    }).toEqual({ prompt: false, byHand: 1, auto: 1 });
  });

  test('has one answer in the middle, and an ad that can be closed', async () => {
    await startGame();
    vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(true);
    const start = vi.fn();
    await open(['开始合成'], start);
    // A single answer takes the place of button 2, but it still runs the first callback.
    expect(shown('CC_button1', 'CC_button2', 'CC_nodeNativeAd')).toEqual(['CC_button2', 'CC_nodeNativeAd']);
    await press(`${PROMPT}/CC_buttonNativeAdClose`);
    expect(isShown('CC_nodeNativeAd')).toBe(false);
    await press(`${PROMPT}/CC_button2`);
    expect([isShown(PROMPT), start.mock.calls.length]).toEqual([false, 1]);
  });
});

describe('the result of crazy time', () => {
  const RESULT = 'vPromptCrazyMergeResultDialog';
  const BUTTONS = ['CC_buttonVideo', 'CC_buttonCancel', 'CC_nodeTime', 'CC_buttonClose'];

  /** Ends the recording that the main screen has begun. */
  const record = async (seconds: number) => {
    await advance(10);
    mgrVideoRecorder.stopRecordGameVideo();
    await advance(0.5);
    expect(mgrVideoRecorder.canShare()).toBe(true);
    // Overrides the measured length, so that a test can choose it: 6 is long enough to be shared,
    // 5 is not.
    mgrVideoRecorder.lastRecordVideoTime = seconds;
  };

  const open = async (parameters: Record<string, number>, context = {}) => {
    // The parameters are set first, so that the dialog opens with them.
    for (const [key, value] of Object.entries(parameters)) mgrCop.setRemoteValue(key, value);
    const refused = vi.fn();
    const video = vi.fn();
    await openDialog(RESULT, {
      starArr: [3, 2],
      bAd: true,
      btnStr: '再次开始',
      fOnClickRefused: refused,
      fOnClickVideo: video,
      ...context,
    });
    // Returns a function, not a snapshot, because the tests call it again after later steps.
    return () => ({
      shown: isShown(RESULT),
      refused: refused.mock.calls.length,
      video: video.mock.calls.length,
    });
  };

  test('shows stars and praise, and offers another round for a video', async () => {
    await startGame();
    const state = await open({});
    // Counts the visible stars in each row: starArr [3, 2] gives 3, 2 and none in the third.
    const stars = [1, 2, 3].map((row) => [1, 2, 3].filter((k) => isShown(`CC_nodeStar${row}${k}`)).length);
    expect(stars).toEqual([3, 2, 0]);
    // Whichever of the four titles is chosen, exactly one may show.
    expect([1, 2, 3, 4].filter((n) => isShown(`CC_nodeResultTitle${n}`))).toHaveLength(1);
    const [, beaten] = textOf('CC_labelTip').match(/^超越附近(\d+)位玩家$/)!;
    expect(Number(beaten)).toBeGreaterThanOrEqual(200);
    expect(Number(beaten)).toBeLessThanOrEqual(500);
    expect(shown(...BUTTONS, 'CC_nodeAdButtonFlag')).toEqual([
      'CC_buttonVideo',
      'CC_buttonCancel',
      'CC_nodeAdButtonFlag',
    ]);
    // Both buttons are touched at once, and the video alone counts.
    await tapBoth(`${RESULT}/CC_buttonVideo`, `${RESULT}/CC_buttonCancel`);
    await advance(1);
    expect(state()).toEqual({ shown: false, refused: 0, video: 1 });
  });

  // With an ad the cancel button refuses. Without one the video button reads 好的 and does the
  // refusing itself.
  test.each([
    ['CC_buttonCancel', {}],
    ['CC_buttonVideo', { bAd: false, btnStr: '好的' }],
  ])('is refused by %s, and then offers to share it once', async (button, context) => {
    await startGame();
    const share = vi.spyOn(mgrSdk, 'openShare').mockReturnValue();
    // With this count at 0 the share brings no reward, so CC_nodeRewardDesc stays hidden and
    // bRewardShare is false.
    mgrPlayer._setItemAmount(Const.ITEM_ID_SHARE_COUNT, 0);
    const state = await open({}, context);
    await press(`${RESULT}/${button}`);
    // The first refusal is reported at once, but the dialog stays open for the share.
    expect(state()).toEqual({ shown: true, refused: 1, video: 0 });
    expect(shown(...BUTTONS, 'CC_nodeShare', 'CC_nodeRewardDesc', 'CC_nodeVideoShare')).toEqual([
      'CC_buttonClose',
      'CC_nodeShare',
    ]);
    await press('CC_buttonShare');
    expect(JSON.parse(share.mock.lastCall![4]!).bRewardShare).toBe(false);
    // A failed share ends the offer too, and it doesn't come back.
    mgrSdk.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful: false, msg: '' });
    await advance(0.5);
    expect(shown(...BUTTONS, 'CC_nodeShare')).toEqual(['CC_buttonVideo', 'CC_buttonClose']);
    expect(dialogNamed(RESULT).buttonVideo.node.toWorld().x).toBe(288);
    await press(`${RESULT}/${button === 'CC_buttonVideo' ? button : 'CC_buttonClose'}`);
    // The second press reports a refusal again, hence 2, and now the dialog closes.
    expect(state()).toEqual({ shown: false, refused: 2, video: 0 });
  });

  test('two quick taps share it and start no video', async () => {
    await startGame();
    const state = await open({});
    await press(`${RESULT}/CC_buttonCancel`);
    await tap('CC_buttonShare');
    // the host has answered at once
    mgrSdk.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful: true, msg: '' });
    // The share has just ended and the video button is back, but this tap was meant for the share
    // and must not start a video.
    await tap(`${RESULT}/CC_buttonVideo`);
    await advance(1);
    expect(state()).toEqual({ shown: true, refused: 1, video: 0 });
  });

  test('is refused when its countdown ends; the recorded video can be shared, or left after a while', async () => {
    const { host } = await startGame();
    await record(6);
    // Here a countdown stands in for the cancel button, and the button that leaves the video share
    // appears 2 s late.
    const state = await open({
      video_ad_mode: 1,
      back_count_ad_count_value: 0,
      video_share_mode: 1,
      video_share_delay_time: 2,
    });
    expect([shown(...BUTTONS), textOf('CC_labelAmount')]).toEqual([['CC_buttonVideo', 'CC_nodeTime'], '3']);
    // After 2.5 of 3 s half a second is left, which is shown rounded up as 1.
    await advance(2.5);
    expect({ amount: textOf('CC_labelAmount'), ...state() }).toEqual({
      amount: '1',
      shown: true,
      refused: 0,
      video: 0,
    });
    // Passes the end of the countdown, which refuses just as the cancel button would.
    await advance(1);
    expect(state()).toEqual({ shown: true, refused: 1, video: 0 });
    expect(shown('CC_buttonVideoShare', 'CC_buttonVideoShareClose', 'CC_buttonClose')).toEqual([
      'CC_buttonVideoShare',
    ]);
    await advance(2);
    expect(isShown('CC_buttonVideoShareClose')).toBe(true);
    // the back gesture touches that button
    host.events.emit('back');
    await advance(0.6);
    // Leaving the share closes the dialog without a second refusal.
    expect(state()).toEqual({ shown: false, refused: 1, video: 0 });
  });

  test('counts a finger that goes down before the countdown ends', async () => {
    await startGame();
    const state = await open({ video_ad_mode: 1, back_count_ad_count_value: 0 });
    await advance(2.3);
    // The finger goes down at 2.3 s and lifts at 3.3 s, past the end at 3 s. The touch still wins
    // over the refusal.
    await hold(`${RESULT}/CC_buttonVideo`, 1);
    await advance(0.5);
    expect(state()).toEqual({ shown: false, refused: 0, video: 1 });
  });

  test('takes an answer while it still opens, and no second one', async () => {
    await startGame();
    mgrCop.setRemoteValue('video_ad_mode', 1);
    const fOnClickRefused = vi.fn();
    // Opened through mgrDirector, so that the tap at 0.2 s falls into the opening animation.
    // Without bAd the video button refuses.
    mgrDirector.openDialog(RESULT, { fOnClickRefused });
    await advance(0.2);
    await tap(`${RESULT}/CC_buttonVideo`);
    // Longer than the countdown, which must not refuse a second time.
    await advance(5);
    expect([isShown('CC_nodeShare'), fOnClickRefused.mock.calls.length]).toEqual([true, 1]);
  });

  test('does not offer a recording that is too short', async () => {
    await startGame();
    await record(5);
    const state = await open({ video_share_mode: 1 });
    await press(`${RESULT}/CC_buttonCancel`);
    // With no recording to share, the first refusal already closes the dialog.
    expect(state()).toEqual({ shown: false, refused: 1, video: 0 });
  });

  test('has no countdown where the host has a button to give up', async () => {
    await startGame();
    const state = await open({ video_ad_mode: 1, b_ad_close_btn: 1, b_share: 0 });
    // Would outlast the countdown by far, so the dialog is still open only because there is none.
    await advance(10);
    expect([shown(...BUTTONS), textOf('CC_labelBtnCancel')]).toEqual([
      ['CC_buttonVideo', 'CC_buttonCancel'],
      '放弃',
    ]);
    await press(`${RESULT}/CC_buttonCancel`);
    expect(state()).toEqual({ shown: false, refused: 1, video: 0 });
  });

  test('is not refused as well when the video is taken in the last second', async () => {
    await startGame();
    const state = await open({ video_ad_mode: 1, back_count_ad_count_value: 3 });
    await advance(2.6);
    // Taken at 2.6 s. The next second passes the end of the countdown, which must have stopped
    // with the answer.
    await tap(`${RESULT}/CC_buttonVideo`);
    await advance(1);
    expect(state()).toEqual({ shown: false, refused: 0, video: 1 });
  });
});
