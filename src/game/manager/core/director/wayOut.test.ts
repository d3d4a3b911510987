/*
 * Starts the game on a test host, emits the host's `back` event and checks which dialog is on top
 * afterwards. Most cases go through `play`, whose `back` helper sends one gesture, lets game time
 * pass and returns the top dialog's name. Cases that depend on timing emit the event themselves
 * and advance the clock in smaller steps. A result of `vHudDialog` means that the dialogs above
 * the main screen are gone.
 */
import { expect, test, vi } from 'vitest';
import { reach } from '#engine/input/reach';
import { touchCancel, touchDown } from '#engine/input/touch';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { slowHost } from '#harness/ads';
import {
  advance,
  type GameSetup,
  isShown,
  launchGame,
  openDialog,
  press,
  startGame,
  textOf,
} from '#harness/game';
import { mgrCop } from '../mgrCop';
import { mgrDirector } from '../mgrDirector';
import { mgrPlayer } from '../mgrPlayer';

const top = () => mgrDirector.topDialog()?.name;

const play = async (setup?: GameSetup) => {
  const { host } = await startGame(setup);
  /** Makes the back gesture, and returns the dialog that is on top then. */
  const back = async () => {
    host.events.emit('back');
    await advance(1.5);
    return top();
  };
  return { host, back };
};

// Each row gives a title, the dialog to open and the dialog expected on top after one gesture. In
// the last row both names are equal: the gesture must not get rid of the reward.
test.each([
  ['a dialog is closed', 'vSettingDialog', 'vHudDialog'],
  ['the merge board is left by its arrow', 'vMergeDialog', 'vHudDialog'],
  ['the dressing room asks first', 'vRoomDialog', 'vPromptDialog'],
  ['the only answer is given', 'vPromptDialog', 'vHudDialog'],
  ['a reward has to be taken', 'vOfflineRewardDialog', 'vOfflineRewardDialog'],
])('the back gesture: %s', async (_, view, next) => {
  const { back } = await play();
  // the offer of a shortcut would open as well
  mgrPlayer.bAutoInstallPoped = true;
  mgrDirector.openDialog(unchecked(view), { income: 100, btnTexts: ['好的'] });
  await advance(4);
  // Without this check the reward row could not tell a dialog that stayed from one that opened
  // late.
  expect(top()).toBe(view);
  expect(await back()).toBe(next);
  // Only the `vRoomDialog` row gets here. A second gesture dismisses the question and must lead
  // back to the room, not out of it.
  if (next === 'vPromptDialog') expect(await back()).toBe(view);
});

test('two quick back gestures leave two dialogs, also if their buttons lie at the same place', async () => {
  const { host } = await play();
  for (const view of ['vSubjectSuitDressCategoryDialog', 'vMallDialog']) await openDialog(view);
  // The `back` helper would wait 1.5 seconds between the gestures. Here the second comes after
  // 0.1, and each must still close a dialog of its own.
  host.events.emit('back');
  await advance(0.1);
  host.events.emit('back');
  await advance(1);
  expect(top()).toBe('vHudDialog');
});

test('a swipe back that begins on a button does not press it', async () => {
  const { back } = await play();
  await openDialog('vSettingDialog');
  touchDown(0, reach('vSettingDialog/CC_buttonClose'));
  await advance(0.05);
  touchCancel(0);
  await advance(0.3);
  // Had the cancelled touch closed the settings, this gesture would meet the main screen and bring
  // up `vPromptDialog` instead.
  expect(await back()).toBe('vHudDialog');
});

test('the back gesture refuses an offer, whatever its first button does', async () => {
  const { back } = await play();
  const [pay, refuse] = [vi.fn(), vi.fn()];
  // The callbacks are crossed on purpose: `fOnClickRefused` stands for paying, so the counts 0 and
  // 1 show which button was pressed.
  const context = { itemId: Const.ITEM_ID_GOLD, amount: 100, fOnClickRefused: pay, fOnClickClose: refuse };
  mgrDirector.openDialog('vPromptUnlockMergeSoilDialog', context);
  await advance(1);
  expect(await back()).toBe('vHudDialog');
  expect([pay, refuse].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
});

test('the back gesture keeps the music that she has chosen', async () => {
  const { back } = await play();
  mgrConcert.finish([1, 2, 3, 4, 5]);
  mgrConcert.setBgSoundId(2014);
  await openDialog('vConcertBgMusicSetttingDialog');
  // The array is filled from left to right, so the sound is read after the gesture has closed the
  // dialog.
  expect([await back(), mgrConcert.getBgSoundId()]).toEqual(['vHudDialog', 2014]);
});

test('the back gesture leaves the mall, also past an ad among its goods', async () => {
  const { back } = await play();
  for (const [key, value] of Object.entries({ b_host_ads: 1, ad_int_ratio: 0 }))
    mgrCop.setRemoteValue(key, value);
  await openDialog('vMallDialog');
  await advance(1);
  // The ad's own close button must be visible before the gesture, or the case would not show that
  // the mall's exit is preferred to it.
  expect([isShown('vMallItemNative/CC_buttonCloseNative'), await back()]).toEqual([true, 'vHudDialog']);
});

test('the back gesture ends the wait for a video', async () => {
  const { back } = await play();
  slowHost();
  await openDialog('vHudFreeGoldDialog');
  await press('CC_buttonAd');
  await advance(1);
  expect(top()).toBe('vAdWaitingDialog');
  expect(await back()).toBe('vHudFreeGoldDialog');
});

test.each([false, true])('it asks before it leaves the game (in a tutorial: %s)', async (guide) => {
  const { host, back } = await play({ guide });
  expect(await back()).toBe('vPromptDialog');
  expect(textOf('vPromptDialog/CC_labelContent')).toBe('是否退出游戏');
  // The second gesture only takes the question away, so `leaves` is still 0. The third asks again,
  // and only the button press raises it to 1.
  expect([await back(), host.leaves]).toEqual(['vHudDialog', 0]);
  await back();
  await press('vPromptDialog/CC_button2');
  expect([host.leaves, isShown('vMsgTip')]).toEqual([1, true]);
});

test('the back gesture first closes what is open on the main screen', async () => {
  const { back } = await play();
  await advance(3);
  await press('CC_buttonBox');
  // The top dialog is `vHudDialog` before and after, so only the hidden `CC_nodePresents` shows
  // that the gesture did something. The next one then asks about leaving.
  expect([await back(), isShown('CC_nodePresents')]).toEqual(['vHudDialog', false]);
  expect(await back()).toBe('vPromptDialog');
});

test('on the way to the town the back gesture does not ask whether to leave the game', async () => {
  const { host } = await play();
  mgrPlayer.setName('小汐');
  await advance(3);
  await press('CC_buttonSmallGame');
  host.events.emit('back');
  await advance(0.5);
  expect([isShown('vPromptDialog'), top()]).toEqual([false, 'vHudDialog']);
});

test('while the game loads the back gesture just leaves the page', async () => {
  const { host } = launchGame();
  await advance(0.1);
  // No listener for `back` may exist this early, so the game does not handle the gesture.
  expect(host.events.has('back')).toBe(false);
});
