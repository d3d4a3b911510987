/*
 * Tests the prompts around the merge board: two offers that share the same buttons and callbacks,
 * and the gift that pays its items for a video. The offers run through one table of samples, and
 * spies record which callback answered. For the gift the ad request is mocked and its user data
 * kept, so that results can be sent late, out of order or after the dialog has closed. Remote
 * values have to be set before a dialog opens.
 */
import { expect, test, vi } from 'vitest';
import { assets } from '#engine/assets/assets';
import { nodesNamed } from '#engine/input/reach';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { advance, isShown, openDialog, press, startGame, tap, tapBoth, textOf, travel } from '#harness/game';
import type { vLucklyGiftDialog } from './vLucklyGiftDialog';
import giftSample from './vLucklyGiftDialog.sample';
import type { vPromptBuyMergeLevelDialog } from './vPromptBuyMergeLevelDialog';
import levelSample from './vPromptBuyMergeLevelDialog.sample';
import cellSample from './vPromptUnlockMergeSoilDialog.sample';

const prompts = {
  vPromptBuyMergeLevelDialog: levelSample,
  vPromptUnlockMergeSoilDialog: cellSample,
} as const;
/**
 * New spies at each call, so that counts from one button do not carry over to the next.
 */
const answers = () => ({ fOnClickRefused: vi.fn(), fOnClickVideo: vi.fn(), fOnClickClose: vi.fn() });
/**
 * Gives one name for each call made. Comparing with a list of one name therefore proves both that
 * the right callback ran once and that the others did not run.
 */
const calls = (callbacks: ReturnType<typeof answers>) =>
  Object.entries(callbacks).flatMap(([name, { mock }]) => mock.calls.map(() => name));

test.each(Object.entries(prompts))('%s answers once, by each of its buttons', async (name, sample) => {
  await startGame();
  mgrCop.setRemoteValue('ad_video_free_unlock_buy_level_ratio', 100);
  for (const [button, answer] of [
    ['CC_button1', 'fOnClickRefused'],
    ['CC_button2', 'fOnClickVideo'],
    ['CC_buttonClose', 'fOnClickClose'],
  ] as const) {
    const callbacks = answers();
    await openDialog(name, { ...sample(), ...callbacks });
    // another finger is lifted while the dialog closes
    if (button === 'CC_button1') await tap(`${name}/${button}`);
    else await tapBoth(`${name}/${button}`, `${name}/CC_button1`);
    await advance(1);
    expect([calls(callbacks), isShown(name)]).toEqual([[answer], false]);
  }
});

test.each(Object.entries(prompts))('%s without a video, and with one to give up', async (name, sample) => {
  await startGame();
  const callbacks = answers();
  // Filters a fixed list, so the result has the same order wherever the buttons sit in the dialog.
  const shown = () =>
    ['CC_button1', 'CC_button2', 'CC_buttonClose', 'CC_buttonAdClose'].filter((button) => isShown(button));
  mgrCop.setRemoteValue('ad_video_free_unlock_buy_level_ratio', 100);
  mgrCop.setRemoteValue('b_ad_close_btn', 1);
  // With no video to offer, button 2 is missing and the plain cross stays, although the ad cross
  // is switched on. With one video the ad cross takes its place.
  mgrAd.AD_VIDEO_VALID_COUNT = 0;
  await openDialog(name, { ...sample(), ...callbacks });
  expect(shown()).toEqual(['CC_button1', 'CC_buttonClose']);
  mgrAd.AD_VIDEO_VALID_COUNT = 1;
  // The type argument serves both prompts here, as only button1 is read from the dialog. The spies
  // are shared with the first opening, which was never answered, so a single call is still
  // expected at the end.
  const dialog = await openDialog<vPromptBuyMergeLevelDialog>(name, { ...sample(), ...callbacks });
  expect(shown()).toEqual(['CC_button1', 'CC_button2', 'CC_buttonAdClose']);
  expect([dialog.button1.node.x, dialog.button1.node.y]).toEqual([0, 70]);
  await press(`${name}/CC_buttonAdClose`);
  expect([calls(callbacks), isShown(name)]).toEqual([['fOnClickClose'], false]);
});

test('the offer of a higher buy level shows what is bought before and after it', async () => {
  await startGame();
  const context = levelSample();
  const { spriteIcon1, spriteIcon2 } = await openDialog<vPromptBuyMergeLevelDialog>(
    'vPromptBuyMergeLevelDialog',
    context,
  );
  // Looks the picture up by part, so the check also fails if the two icons are swapped.
  const icon = (partId: number) => assets.get(mgrPlayer.getIcon(partId), 'frame');
  expect([spriteIcon1.spriteFrame, spriteIcon2.spriteFrame]).toEqual([
    icon(context.partId1),
    icon(context.partId2),
  ]);
  expect(['CC_labelLevel1', 'CC_labelLevel2', 'CC_labelLevel2Tip', 'CC_labelReward1'].map(textOf)).toEqual([
    '3',
    '4',
    '4级部件',
    '128万',
  ]);
});

// ---- the gift ----

const GIFT = 'vLucklyGiftDialog';

/** Opens a gift; its videos end when the test says so. */
const openGift = async () => {
  // One entry for each video asked for, in order, so that a test can answer an older request after
  // a newer one.
  const asked: object[] = [];
  vi.spyOn(mgrAd, 'triggerAdEvent').mockImplementation((_id, userData) => {
    asked.push(userData!);
    return true;
  });
  const adCallback = vi.fn<(levels: readonly number[]) => unknown>();
  const fOnClickRefuse = vi.fn();
  const dialog = await openDialog<vLucklyGiftDialog>(GIFT, { ...giftSample(), adCallback, fOnClickRefuse });
  await advance(1);
  // The request is a position in that list, counted from 0. The result has to carry the user data
  // of its own request.
  const answer = (request: number, name: 'SUCCESSD' | 'FAILD' | 'CANCELED') =>
    mgrAd.sendMsg(`MSG_AD_EVENT_${name}`, {
      adEventId: 'video_merge_luckly_gift',
      userData: asked[request],
    });
  return { dialog, adCallback, fOnClickRefuse, answer };
};

test('a gift pays what it shows, once, after any number of videos that fail or never answer', async () => {
  await startGame();
  const { dialog, adCallback, fOnClickRefuse, answer } = await openGift();
  // A copy in the order shown, which the payment at the end must match. The check below sorts
  // another copy for the same reason.
  const levels = [...dialog.levels];
  expect([...levels].sort()).toEqual([3, 3, 3, 4, 4, 5]);
  expect(nodesNamed('CC_nodeLayoutItems')[0]!.children.map((tile) => tile.scale)).toEqual(
    levels.map(() => 1),
  );
  expect(textOf('CC_labelAdTip')).toBe('全部获得以下物品');
  await press('CC_buttonOpenAd');
  answer(0, 'FAILD');
  await press('CC_buttonOpenAd');
  answer(1, 'CANCELED');
  // This third request, number 2, gets no answer for now. After the jump in time the gift must
  // still be open, unpaid and ready to ask again.
  await press('CC_buttonOpenAd');
  travel.ahead(130);
  await advance(1);
  expect([isShown(GIFT), adCallback.mock.calls]).toEqual([true, []]);
  await press('CC_buttonOpenAd');
  // The newest request pays and closes the gift. The late success of request 2 must then add no
  // second call.
  answer(3, 'SUCCESSD');
  answer(2, 'SUCCESSD');
  await advance(1);
  expect([isShown(GIFT), adCallback.mock.calls, fOnClickRefuse.mock.calls]).toEqual([false, [[levels]], []]);
});

// Two remote values choose the cross. When both are set, the ad cross wins over the one of
// video_ad_mode.
test.each([
  ['CC_buttonCloseNormal', {}],
  ['CC_buttonClose', { video_ad_mode: 1 }],
  ['CC_buttonAdClose', { b_ad_close_btn: 1 }],
  ['CC_buttonAdClose', { b_ad_close_btn: 1, video_ad_mode: 1 }],
])('a gift is refused by %s with %o', async (button, parameters) => {
  await startGame();
  for (const [key, value] of Object.entries(parameters)) mgrCop.setRemoteValue(key, value);
  const { adCallback, fOnClickRefuse, answer } = await openGift();
  expect(
    ['CC_buttonCloseNormal', 'CC_buttonClose', 'CC_buttonAdClose'].filter((name) => isShown(name)),
  ).toEqual([button]);
  // The video is still running when the gift is refused, so its success arrives after the dialog
  // has closed. As the callback then returns false, the video is noted as owed instead of being
  // lost, and the refusal still counts once.
  await press('CC_buttonOpenAd');
  await tap(`${GIFT}/${button}`);
  // by now the gift is gone from the board
  adCallback.mockReturnValue(false);
  answer(0, 'SUCCESSD');
  await advance(1);
  expect({ gift: isShown(GIFT), refused: fOnClickRefuse.mock.calls.length, owed: mgrAd.owedVideos }).toEqual({
    gift: false,
    refused: 1,
    owed: { video_merge_luckly_gift: 1 },
  });
});

test('the video of a gift that is gone meanwhile still pays one of its items', async () => {
  await startGame();
  const { dialog, adCallback, answer } = await openGift();
  const { type, index } = dialog.context;
  // The gift is taken off the board while its dialog stays open. The success then pays a single
  // level, which must be one of the six shown.
  mgrMerge.resetGift(type, index);
  await press('CC_buttonOpenAd');
  answer(0, 'SUCCESSD');
  const [[levels]] = adCallback.mock.calls as [[number[]]];
  expect([levels.length, dialog.levels.includes(levels[0]!)]).toEqual([1, true]);
});
