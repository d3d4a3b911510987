/*
 * Plays the offers of gold and diamonds for a video from the first press to the payment, with an
 * ad host that the harness makes quick, slow or unwilling. The gold tests share a setup that
 * brings up the offer through a purchase that fails. They then compare the balance with the one
 * noted there, and check that the sound paused for the ad comes back.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { setAds, setOffer, slowHost } from '#harness/ads';
import { advance, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { owned } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';

const GOLD = Const.ITEM_ID_GOLD;
/**
 * The sound manager keeps one tag for each reason to pause; this looks only at that of ads.
 */
const isSilent = () => mgrSound.pauseSoundTagDict.has(mgrSound.SOUND_OPERATION_TAG_AD);
const isOpen = (name: string) => DialogBase.getDialogReferenceCount(name) > 0;

describe('when gold runs short', () => {
  let had = 0;
  beforeEach(async () => {
    await startGame();
    // With a basic income of 1 the offer is worth 15 * 60 * 1 = 900 gold, the number that the
    // tests below expect.
    vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1);
    setOffer(121, 'vHudFreeGoldDialog');
    await advance(3);
    had = owned(GOLD);
    // she could pay each of these prices, but not all together
    const costs = [
      [Const.ITEM_ID_RMB, 1],
      [GOLD, had],
      [GOLD, 1],
    ] as const;
    const diamonds = owned(Const.ITEM_ID_RMB);
    // The purchase fails as a whole and must take nothing, not even the diamond that could be
    // paid. After it the tests find the gold offer open without opening it themselves.
    expect(mgrShop.tryCostByItems(costs, '测试')).toBe(false);
    expect([owned(GOLD), owned(Const.ITEM_ID_RMB)]).toEqual([had, diamonds]);
    await advance(1);
  });

  test('a video brings the income of a quarter of an hour, once', async () => {
    expect(textOf('vHudFreeGoldDialog/CC_labelAmount')).toBe('900');
    await press('vHudFreeGoldDialog/CC_buttonAd');
    await advance(1);
    expect({ gold: owned(GOLD), offer: isOpen('vHudFreeGoldDialog'), silent: isSilent() }).toEqual({
      gold: had + 900,
      offer: false,
      silent: false,
    });
    expect(isShown('vGotCoinDialog')).toBe(true);
    // Spending exactly had + 900 leaves 0, so the video paid neither less nor more.
    expect([mgrShop.tryCostByItems([[GOLD, had + 900]], '测试'), owned(GOLD)]).toEqual([true, 0]);
  });

  test('a slow video can be given up and tried again; when both come late only one pays', async () => {
    const { answer } = slowHost();
    await press('vHudFreeGoldDialog/CC_buttonAd');
    // The waiting dialog is there from the start but keeps its content hidden for a second, while
    // the sound is already paused.
    expect([isShown('vAdWaitingDialog/CC_labelContent'), isSilent()]).toEqual([false, true]);
    // Though still unseen, it lies above the offer and takes the touch.
    await expect(tap('vHudFreeGoldDialog/CC_buttonAd')).rejects.toThrow(
      'there is main/Canvas/root_vAdWaitingDialog',
    );
    await advance(1);
    expect(textOf('vAdWaitingDialog/CC_labelContent')).toBe('连接中...');
    expect(isShown('vAdWaitingDialog/CC_labelContent')).toBe(true);
    // 1 + 117 = 118 seconds after the press it still waits; 3 seconds later the failure is shown.
    await advance(117);
    expect(isShown('vAdWaitingDialog/CC_labelContent')).toBe(true);
    await advance(3);
    expect(textOf('vAdFaildDialog/CC_labelContent')).toBe('无法连接，请检查网络或稍后再试');
    await press('vAdFaildDialog/CC_button2');
    await advance(1);
    expect([isShown('vAdWaitingDialog'), isShown('vAdFaildDialog')]).toEqual([true, false]);
    answer(1, 0);
    await advance(0.1);
    expect({ gold: owned(GOLD), waiting: isOpen('vAdWaitingDialog'), silent: isSilent() }).toEqual({
      gold: had + 900,
      waiting: false,
      silent: false,
    });
    // The other request is answered too, after the reward was paid, and the balance has to stay at
    // had + 900.
    answer(1, 1);
    await advance(1);
    expect([owned(GOLD), isSilent()]).toEqual([had + 900, false]);
  });

  test('cancelling a video brings the music back and leaves the offer open', async () => {
    setAds('slow');
    await press('vHudFreeGoldDialog/CC_buttonAd');
    await advance(1);
    await press('vAdWaitingDialog/CC_button1');
    expect({
      silent: isSilent(),
      offer: isShown('vHudFreeGoldDialog'),
      waiting: isOpen('vAdWaitingDialog'),
    }).toEqual({ silent: false, offer: true, waiting: false });
    // Time goes on after the cancelling, to see that the waiting dialog does not return.
    await advance(16);
    expect(isOpen('vAdWaitingDialog')).toBe(false);
  });

  test('a video that the host refuses pays nothing', async () => {
    setAds('unwilling');
    await press('vHudFreeGoldDialog/CC_buttonAd');
    await advance(1);
    expect({ gold: owned(GOLD), offer: isShown('vHudFreeGoldDialog'), silent: isSilent() }).toEqual({
      gold: had,
      offer: true,
      silent: false,
    });
  });
});

test('a video pays although its dialog has closed, and the next dialog stays', async () => {
  await startGame();
  const diamonds = owned(Const.ITEM_ID_RMB);
  setAds('slow');
  const first = await openDialog('vHudFreeRmbDialog');
  await press('vHudFreeRmbDialog/CC_button2');
  // The dialog that asked for the video goes away before the answer, and a second one of the same
  // name takes its place.
  first.closeDialog(true);
  await openDialog('vHudFreeRmbDialog');
  await advance(21);
  // The first video pays its 50, but its onPaid closes only the dialog that asked, so the second
  // stays open.
  expect([owned(Const.ITEM_ID_RMB), isShown('vHudFreeRmbDialog')]).toEqual([diamonds + 50, true]);
  await press('vGotCoinDialog/CC_buttonClose');
  await advance(1);
  setAds('quick');
  await press('vHudFreeRmbDialog/CC_button2');
  await advance(1);
  // Now the open dialog has asked itself: 50 more make 100, and it closes.
  expect([owned(Const.ITEM_ID_RMB), isOpen('vHudFreeRmbDialog')]).toEqual([diamonds + 100, false]);
});
