/*
 * Checks that the game stands still and silent while the host lays a full-screen ad over it, and
 * goes on once the ad has gone. Before each test a game is started and a jigsaw begun. Its
 * countdown is the measure: `passing` gives 2 if the clock runs and 0 if it stands, and `isSilent`
 * adds the sound. The tests play the host, whose answers can be held back, repeated or sent too
 * late.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { AdEventId } from '#content';
import { closeHostAd, openHostAd, slowHost } from '#harness/ads';
import type { Device } from '#harness/engine';
import { advance, dialogNamed, openDialog, press, startGame, tap } from '#harness/game';
import { isOpen, startAgain } from '#harness/player';
import { mgrGuide } from '../core/mgrGuide';
import { mgrSdk } from '../core/mgrSdk';
import { mgrSound } from '../core/mgrSound';
import { mgrAd } from './mgrAd';

const FULL_SCREEN = 'int_result_dialog';
const VIDEO = 'video_free_rmb_name';
/**
 * Any pause tag counts, not just the one for host ads, so the video test can use it as well.
 */
const isSilent = () => mgrSound.pauseSoundTagDict.size > 0;

/** What passes in two seconds of a jigsaw. */
const passing = async () => {
  const left = () => dialogNamed('vJigsawDialog').countDownTimer1.remainTime;
  const before = left();
  await advance(2);
  // Rounded, so that small deviations of the countdown do not matter to the comparisons with 0 and
  // 2.
  return Math.round(before - left());
};

const play = async () => {
  await openDialog('vJigsawDialog');
  await press('vJigsawDialog/CC_buttonStart');
  await advance(1);
};

/**
 * Kind 1 goes with the full-screen event, any other kind with a banner event. With code 0 the host
 * has no ad to give, so the game draws nothing and the pause must last.
 */
const nativeAnswer = (advId: number, code = 1) =>
  mgrSdk.dispatchCmd('/c/openNativeAdvResult', {
    code,
    advId,
    userData: JSON.stringify({ adEventId: advId === 1 ? FULL_SCREEN : 'banner_sign_dialog' }),
    nativeData: { title: 'x' },
  });

let device: Device;
beforeEach(async () => {
  device = await startGame();
  await play();
});

// The last column tells whether the game goes on. The two waits lie on either side of the time
// limit: with the two seconds measured first, 90 makes 92 and the ad still holds, while 119 makes
// 121 and the pause has ended by itself.
test.each<[string, () => unknown, boolean]>([
  ['the host tells that it has closed', () => closeHostAd(), true],
  ['the host tells so, and not of what', () => mgrSdk.dispatchCmd('/c/closeAdvResult', { code: 1 }), true],
  ['its banner has closed', () => closeHostAd(2), false],
  ['the game draws the ad itself', () => nativeAnswer(1), true],
  ['the game draws a banner', () => nativeAnswer(2), false],
  ['the game has nothing to draw', () => nativeAnswer(1, 0), false],
  ['she touches the game', () => tap({ x: 288, y: 20 }), true],
  ['a minute and a half have passed', () => advance(90), false],
  ['two minutes have passed', () => advance(119), true],
])('the game stands still and silent under an ad; then %s', async (_, happen, goesOn) => {
  openHostAd();
  expect([await passing(), isSilent()]).toEqual([0, true]);
  await happen();
  expect([await passing(), isSilent()]).toEqual(goesOn ? [2, false] : [0, true]);
});

test('the touch that finds the ad gone does what it always does', async () => {
  await openDialog('vSettingDialog');
  openHostAd();
  // A single press must do both: end the pause and reach the button below.
  await press('vSettingDialog/CC_buttonClose');
  await advance(0.5);
  expect([dialogNamed('vSettingDialog'), isSilent()]).toEqual([undefined, false]);
});

test('the back key closes nothing below an ad; once that has gone, it does', async () => {
  await openDialog('vSettingDialog');
  openHostAd();
  const goBack = async () => {
    device.host.events.emit('back');
    await advance(1);
    return isOpen('vSettingDialog');
  };
  // Pressed twice, because the first press must not count as the end of the ad, as a touch would.
  const below = [await goBack(), await goBack()];
  closeHostAd();
  expect({ below, after: await goBack() }).toEqual({ below: [true, true], after: false });
});

test.each<[what: string, id: AdEventId, code: number]>([
  ['a banner', 'banner_sign_dialog', 1],
  ['a panel', 'native_daily_quest_dialog', 1],
  ['a page', 'ad_h5', 1],
  ['a full-screen ad that the host refuses', FULL_SCREEN, 0],
])('%s stops nothing', async (_, id, code) => {
  // The host's answer is held back until `answer` is called, so the clock is checked both while
  // the request is open and after it.
  const { answer } = slowHost();
  mgrAd.triggerAdEvent(id, null, true);
  expect([await passing(), isSilent()]).toEqual([2, false]);
  answer(code);
  expect([await passing(), isSilent()]).toEqual([2, false]);
});

test('a video is silent from the request to its answer', async () => {
  const { answer } = slowHost();
  // Unlike a full-screen ad, which pauses the game only when the host's answer arrives, a video
  // does so from the request on.
  mgrAd.triggerAdEvent(VIDEO, null, true);
  expect([await passing(), isSilent()]).toEqual([0, true]);
  answer();
  expect([await passing(), isSilent()]).toEqual([2, false]);
});

describe('an ad that the host answers again', () => {
  test('does not come back', async () => {
    const closed = vi.spyOn(mgrSdk, 'closeAdv');
    const { answer } = slowHost();
    mgrAd.triggerAdEvent(FULL_SCREEN, null, true);
    answer();
    answer();
    expect(await passing()).toBe(0);
    closeHostAd();
    // This answer comes after the closing. It must neither pause the game again nor send the ad
    // away, hence the empty list of calls.
    answer();
    expect({ passing: await passing(), silent: isSilent(), closed: closed.mock.calls }).toEqual({
      passing: 2,
      silent: false,
      closed: [],
    });
  });

  // The three cases aim at the three conditions of `mgrAdNative.isTooLate`: a later screen, a
  // closed page and a running tutorial. The dialog closes again before the answer, as its opening
  // alone makes the ad late.
  test.each<[string, () => unknown]>([
    ['something has opened', () => openDialog('vSettingDialog').then((dialog) => dialog.closeDialog(true))],
    ['the page was opened anew', () => startAgain(device).then(play)],
    ['a tutorial has begun', () => vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true)],
  ])('is sent away once when %s meanwhile', async (_, happen) => {
    const closed = vi.spyOn(mgrSdk, 'closeAdv');
    const { answer } = slowHost();
    mgrAd.triggerAdEvent(FULL_SCREEN, null, true);
    await happen();
    answer();
    // A request counts as answered even if its ad was sent away, so the repetition causes no
    // second close.
    answer();
    expect({ passing: await passing(), silent: isSilent(), closed: closed.mock.calls }).toEqual({
      passing: 2,
      silent: false,
      closed: [['1']],
    });
  });
});
