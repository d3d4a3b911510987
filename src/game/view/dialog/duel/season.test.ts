/*
 * Plays through a season by way of its dialogs: admission to a duel, the stars that a defeat
 * costs, the exchange of a part and the reward for sharing. Each test starts a new game with the
 * season switched on. The helpers press buttons by their path and let game time pass until the
 * next dialog shows, so the steps have to follow the order in which the dialogs appear.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { travel } from '#engine/time/travel';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { room } from '#harness/duel';
import { advance, isShown, openDialog, press, startGame, textOf } from '#harness/game';
import { CLICK, owned, until } from '#harness/player';
import { resultOf } from './samples/duellist';

const { ITEM_ID_MIRROR_STAR: STAR, ITEM_ID_RMB: DIAMOND, ITEM_ID_GOLD: GOLD } = Const;
const CURRENCY = Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY;

beforeEach(async () => {
  // The spy is set before the game starts, so that whatever asks during the start already finds
  // the season enabled.
  vi.spyOn(mgrPkMirror, 'isLimitAcitvityEnabled').mockReturnValue(true);
  await startGame();
  mgrPlayer.setName('小汐');
  await advance(3);
});

const enterLobby = async (): Promise<void> => {
  await press('CC_buttonPkMirrorActivity');
  await until(() => isShown('vPkMirrorActivityDialog/CC_buttonStart'));
  await advance(2);
};

/** Plays a duel up to its result. */
const duel = async (button: string): Promise<void> => {
  await press(button);
  await advance(4);
  await press('vPkMirrorPreviewDialog/CC_buttonStart');
  // The submit handler is called directly and not through a button, so the duel has to be open
  // first. The optional chain keeps the wait going while there is no room yet.
  await until(() => room()?.duel?.isOpen);
  room().onTouchButtonSubmit(CLICK);
  await until(() => isShown('vPkMirrorActivityResultDialog'));
};

test('one duel a day is free, a video brings another, diamonds pay for the next', async () => {
  await enterLobby();
  expect([textOf('CC_labelAdmission'), isShown('CC_buttonStartRmb')]).toEqual(['免费次数：1次', false]);
  await duel('vPkMirrorActivityDialog/CC_buttonStart');
  // The free admission is gone only now that the duel has ended; the lobby does not take it when
  // the button is pressed.
  expect(mgrPkMirror.getDailyAdmissionAmount()).toBe(0);

  // Read before the currency dialog shows: 12 have been added by then, and the video adds 12 more,
  // which makes 24 above this amount.
  const currency = owned(CURRENCY);
  await until(() => isShown('vGotPkMirrorCurrencyDialog'));
  expect(owned(CURRENCY)).toBe(currency + 12);
  await advance(1);
  await press('CC_buttonVideo');
  await until(() => isShown('vGotItemDialog') || isShown('vGotCoinDialog'));
  expect(owned(CURRENCY)).toBe(currency + 24);
  await advance(1);
  await press('CC_buttonClose');
  await until(() => isShown('vPkMirrorActivityResultDialog/CC_buttonConfirm'));
  await advance(1);
  await press('vPkMirrorActivityResultDialog/CC_buttonConfirm');
  await until(() => isShown('vPkMirrorActivityDialog/CC_buttonStartRmb'));
  await advance(3);

  // At 149 she is one diamond short of the price of 150, so the press must not lead to the
  // preview.
  mgrPlayer._setItemAmount(DIAMOND, 149);
  await press('CC_buttonStartRmb');
  expect(isShown('vPkMirrorPreviewDialog')).toBe(false);
  // Enough diamonds do not push the video aside: the other button still offers it, and the
  // admission it brings leaves the 150 untouched for the last step.
  mgrPlayer._setItemAmount(DIAMOND, 150);
  expect(textOf('CC_labelButtonStart')).toBe('免费竞演');
  await press('vPkMirrorActivityDialog/CC_buttonStart');
  await until(() => mgrPkMirror.getDailyAdmissionAmount() === 1);
  expect(textOf('CC_labelAdmission')).toBe('免费次数：1次');

  // Takes away the admission from the video, so that the one shown after midnight can only be the
  // new day's.
  mgrPkMirror.addDailyAdmissionAmount(false);
  travel.toNextDay();
  await advance(2);
  expect(textOf('CC_labelAdmission')).toBe('免费次数：1次');

  // Back to 0 admissions. The change goes straight to the manager, so the lobby is opened anew to
  // show the diamond button.
  mgrPkMirror.addDailyAdmissionAmount(false);
  mgrDirector.warpDialogWithEffect('vPkMirrorActivityDialog');
  await advance(5);
  await duel('CC_buttonStartRmb');
  // 150 - 150 leaves 0 diamonds, and the admissions stay at 0 instead of falling below it.
  expect([owned(DIAMOND), mgrPkMirror.getDailyAdmissionAmount()]).toEqual([0, 0]);
});

describe('a lost duel', () => {
  const lose = async (stars: number): Promise<void> => {
    // The stars are set before resultOf is called, as it reads the current number to find the
    // level for the result.
    mgrPlayer._setItemAmount(STAR, stars);
    mgrDirector.openDialog('vPkMirrorActivityResultDialog', resultOf(false));
    await until(() => isShown('vPkMirrorActivityResultDialog/CC_buttonGiveUp'));
    await advance(0.4);
  };

  test('with eleven stars leads down to the second level', async () => {
    await lose(11);
    await press('CC_buttonGiveUp');
    await until(() => isShown('vPkMirrorActivityDialog'));
    // The defeat takes 5 of the 11 stars and brings no currency.
    expect([owned(STAR), owned(CURRENCY)]).toEqual([6, 0]);
  });

  test('a video saves the level', async () => {
    await lose(11);
    await press('CC_buttonReLive');
    await until(() => isShown('vPkMirrorActivityDialog'));
    expect(owned(STAR)).toBe(11);
  });

  test('a video that fails does not save it, even if it succeeds later', async () => {
    await lose(11);
    // The request counts as accepted but no video plays, so the test decides how it ends.
    const ask = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
    await press('CC_buttonReLive');
    // The answers carry the id and user data of the latest request, so that they are taken as
    // answers to it.
    const [adEventId, userData] = ask.mock.calls.at(-1)!;
    systemEvents.emit('MSG_AD_EVENT_FAILD', { adEventId, userData });
    // The failure has already settled the matter, so this late success must change nothing: 11
    // stars still become 6.
    systemEvents.emit('MSG_AD_EVENT_SUCCESSD', { adEventId, userData });
    await advance(3);
    expect(owned(STAR)).toBe(6);
  });

  // Unlike 11 stars, 10 stay 10 after a defeat, so the video button has nothing to offer and is
  // hidden.
  test('with ten stars costs nothing, and there is nothing to save', async () => {
    await lose(10);
    expect(isShown('CC_buttonReLive')).toBe(false);
    await press('CC_buttonGiveUp');
    await until(() => isShown('vPkMirrorActivityDialog'));
    expect(owned(STAR)).toBe(10);
  });
});

// Each row holds the currency and the parts before and after one press. With 54 she is one short,
// 55 leaves 0, and with the part already owned all 80 remain.
test.each([
  ['is not sold for less', { currency: 54, parts: 0 }, { currency: 54, parts: 0 }],
  ['costs all she has', { currency: 55, parts: 0 }, { currency: 0, parts: 1 }],
  ['is not bought twice', { currency: 80, parts: 1 }, { currency: 80, parts: 1 }],
])('a part of the season for 55 %s', async (_what, before, after) => {
  const PART = 12008;
  mgrPlayer._setItemAmount(CURRENCY, before.currency);
  mgrPlayer._setItemAmount(PART, before.parts);
  const context = { itemId: PART, amount: 1, bExchange: true };
  await openDialog('vPkMirrorActivityResultRewardDialog', context);
  await press('vPkMirrorActivityResultRewardDialog/CC_buttonExchange');
  expect({ currency: owned(CURRENCY), parts: owned(PART) }).toEqual(after);
});

test('sharing a duel pays once, and only after she has tapped the button', async () => {
  let bClosed = false;
  const fOnDialogClose = () => {
    bClosed = true;
  };
  // any video shared brings a reward, too, whose card would lie above the button
  mgrPlayer._setItemAmount(Const.ITEM_ID_VIDEO_SHARE_COUNT, 0);
  mgrDirector.openDialog('vPkMirrorShareDialog', {
    ...resultOf(true),
    level: 9,
    bLvUp: true,
    fOnDialogClose,
  });
  await advance(1);
  expect(textOf('CC_labelDesc')).toBe('山顶到了，风景归你！');
  const gold = owned(GOLD);
  const answer = () => systemEvents.emit('MSG_SDK_SHARE_VIDEO_RESULT', { bSuccessful: true });
  // The spy still calls the real method, so the gold does arrive. The reason, its third argument,
  // tells this reward from other payments.
  const paid = vi.spyOn(mgrPlayer, 'addItemAmount');
  const rewards = () => paid.mock.calls.filter(([, , reason]) => reason === '分享pk视屏');
  // A result that comes before her tap must neither pay nor close the dialog.
  answer();
  expect([rewards(), bClosed]).toEqual([[], false]);
  await press('vPkMirrorShareDialog/CC_buttonShare');
  answer();
  // The same success a second time must not add another payment of 3500.
  answer();
  expect(rewards()).toEqual([[GOLD, 3500, '分享pk视屏']]);
  // A lower bound, as gold from other rewards may come in as well.
  expect(owned(GOLD)).toBeGreaterThanOrEqual(gold + 3500);
});
