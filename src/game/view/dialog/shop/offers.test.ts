/*
 * Opens the shop's offer dialogs, from the starter and diamond packs to the birthday gift and the
 * welfare wall, and checks what they show, what they pay out and when they close. The host is
 * played by the tests: a spy accepts or refuses the payment, and calls on mgrSdk and mgrAd deliver
 * its messages about games and videos. Config rows are changed in place, before the dialog that
 * reads them is opened. Amounts are compared with a reading taken beforehand, so they don't depend
 * on what the player starts with.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { operations } from '#game/manager/main/popUps';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { demoHost } from '#harness/ads';
import { advance, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { isOpen, owned } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { JumpType } from '#zusdk/core/commands';
import type { JumpGame } from '#zusdk/core/ZuChannelInfo';

const DIAMONDS = 1;
const BIRTHDAY = 611;
const shown = (name: string) => nodesNamed(name).filter(({ activeInScene }) => activeInScene).length;

test('the starter pack shows its suit and what is in it, and closes with the purchase', async () => {
  await startGame();
  // Changes the shared row itself, so the dialog and the purchase work with the same three items.
  Object.assign(mgrCfg.get('shop_template_db', 101), {
    items: [
      [17011, 1],
      [2, 500, 1],
      [1, 50],
    ],
  });
  await openDialog('vOneGiftDialog');
  await advance(1);
  expect(shown('vOneGiftDialog/vAvatar')).toBeGreaterThan(0);
  // The three items give two cells, and the first amount found is that of the 50 diamonds.
  expect([shown('vPartRankItem/CC_buttonBg'), textOf('vPartRankItem/CC_labelAmount')]).toEqual([2, '×50']);
  // A refused payment must give nothing and leave the dialog open, or the second press would have
  // no button to hit.
  const refuses = vi.spyOn(demoHost(), '_confirm').mockReturnValue(false);
  await press('vOneGiftDialog/CC_buttonBuy');
  await advance(1);
  expect([isOpen('vOneGiftDialog'), owned(17011)]).toEqual([true, 0]);
  refuses.mockReturnValue(true);
  await press('vOneGiftDialog/CC_buttonBuy');
  await advance(1);
  expect([isOpen('vOneGiftDialog'), owned(17011)]).toEqual([false, 1]);
});

test('the countdown of the diamond pack begins with the game, and the pack is still sold after it', async () => {
  await startGame();
  const dialog = await openDialog('vDiamondGiftDialog');
  expect([textOf('CC_labelAmount'), textOf('CC_labelRemainTime')]).toEqual(['×120', '01:59:58']);
  dialog.closeDialog(true);
  // The time runs on while the dialog is closed: ten seconds of waiting and one for opening it
  // again lead from 58 to 47.
  await advance(10);
  await openDialog('vDiamondGiftDialog');
  expect(textOf('CC_labelRemainTime')).toBe('01:59:47');
  // Jumps to the last second; two seconds later the clock is hidden, yet the purchase has to go
  // through.
  mgrShop.diamondGiftRemainTime = 1;
  await advance(2);
  expect(isShown('CC_nodeRemainTime')).toBe(false);
  const diamonds = owned(DIAMONDS);
  await press('vDiamondGiftDialog/CC_buttonBuy');
  await advance(1);
  expect([owned(DIAMONDS) - diamonds, isOpen('vDiamondGiftDialog')]).toEqual([120, false]);
});

// The expected text is built from the config row, so the test holds for any price and fails if a
// dialog shows a fixed one.
test.each([
  ['vOneGiftDialog', 101],
  ['vDiamondGiftDialog', 105],
])('%s says what it costs', async (name, shopId) => {
  await startGame();
  await openDialog(name);
  expect(textOf(`${name}/price`)).toBe(`${mgrCfg.get('shop_template_db', shopId, 'price')}元`);
});

test('the birthday gift is there all the year from stage 20 on, and is claimed from the cake', async () => {
  await startGame();
  const stage = vi.spyOn(mgrStage, 'getStageProgress');
  const isThere = (progress: number) => {
    stage.mockReturnValue(progress);
    return operations.isCanShowBirthday();
  };
  // The two sides of the limit: 19 is not enough, 20 is.
  expect([19, 20].map(isThere)).toEqual([false, true]);
  await openDialog('vBirthdayGiftDialog');
  expect(textOf('vBirthdayGiftDialog/CC_labelTime')).toBe('1.1-12.31领取');
  // A tap beside the cake must not close the dialog before the gift is claimed, otherwise the next
  // press would find no button.
  await tap({ x: 20, y: 20 });
  await press('CC_buttonReceive');
  expect(owned(12154)).toBe(1);
  await advance(1);
  expect(isOpen('vBirthdayGiftDialog')).toBe(false);
});

test('when the birthday gift can not be given, she can try again or close the dialog', async () => {
  await startGame();
  // She can't pay a million, and the router below names no other dialog, so the claim simply
  // fails.
  Object.assign(mgrCfg.get('shop_template_db', BIRTHDAY), { price: 1e6 });
  vi.spyOn(mgrShop, 'calcRouterTarget').mockReturnValue({ bTrigger: false, shopId: null, viewName: null });
  await openDialog('vBirthdayGiftDialog');
  await tap('CC_buttonReceive');
  expect(isShown('CC_buttonReceive')).toBe(false);
  // The claim is made 0.5 seconds after the tap, when the lid is off, and only its failure brings
  // the button back.
  await advance(0.6);
  expect([isShown('CC_buttonReceive'), owned(12154)]).toEqual([true, 0]);
  // The same tap that did nothing before the claim now closes the dialog, because the failure has
  // switched this on.
  await tap({ x: 20, y: 20 });
  await advance(1);
  expect(isOpen('vBirthdayGiftDialog')).toBe(false);

  // The value is in seconds. Times 1000 it is about 1e17 milliseconds, beyond the 8.64e15 that a
  // Date can hold, so the end is an invalid date and the text without dates is used.
  mgrCop.setRemoteValue('b_op_birthday_gift_end_time', 99_999_999_999_999);
  await openDialog('vBirthdayGiftDialog');
  expect(textOf('vBirthdayGiftDialog/CC_labelTime')).toBe('随时领取');
});

test('the welfare wall pays for a game that was tried, and for a video', async () => {
  await startGame();
  await advance(3);
  await press('CC_buttonWelfare');
  await advance(1);
  const cells = () => nodesNamed('vWelfareItem ').length;
  const received = () => shown('CC_nodeReceived');
  const diamonds = owned(DIAMONDS);
  expect([isShown('vWelfareDialog'), received()]).toEqual([true, 0]);
  const before = cells();
  await press('CC_buttonGame');
  await advance(1);
  expect(owned(DIAMONDS)).toBe(diamonds + 10);
  // The tried game is marked as received but keeps its cell, so the number of cells stays the
  // same.
  expect([received(), cells()]).toEqual([1, before]);

  // The name may also match nodes that are no dialogs, and only a dialog has closeDialog.
  for (const node of nodesNamed('vGotCoinDialog')) if (node instanceof DialogBase) node.closeDialog(true);
  await advance(1);
  await press('vWelfareDialog/CC_buttonVideo');
  await advance(1);
  // The 60 are 10 for the game and 50 for the video.
  expect([owned(DIAMONDS), isOpen('vWelfareDialog')]).toEqual([diamonds + 60, false]);
});

test('the welfare wall hides its video when there is none, and shows only its own list of games', async () => {
  await startGame();
  await openDialog('vWelfareDialog');
  await advance(1);
  const answer = (type: JumpType, games: JumpGame[]) =>
    mgrSdk.sdkback_openJumpResult({ type, jumpInfo: games });
  // An answer of type 'list' is not for this wall: its games stay, while the empty 'reward' answer
  // further down removes them all.
  answer('list', []);
  await advance(0.2);
  expect(shown('vWelfareDialog/CC_buttonGame')).toBeGreaterThan(1);
  answer('reward', []);
  await advance(0.2);
  expect([shown('vWelfareDialog/CC_buttonGame'), shown('vWelfareDialog/CC_buttonVideo')]).toEqual([0, 1]);
  // Without any ad event there is no video to offer; the answer that follows makes the wall decide
  // this anew.
  mgrCfg.allDbs.ad_event_db = {};
  answer('reward', [{ index: '1', url: '2d/promo/square/01.png', rewards: [[1, 5]], bReceived: false }]);
  await advance(0.2);
  expect([shown('vWelfareDialog/CC_buttonGame'), shown('vWelfareDialog/CC_buttonVideo')]).toEqual([1, 0]);
});

test('a tap on the video counts, also when the host names its games meanwhile', async () => {
  await startGame();
  await openDialog('vWelfareDialog');
  await advance(1);
  const diamonds = owned(DIAMONDS);
  // Taken once, so the finger is lifted exactly where it went down, even if the wall was filled
  // again in between.
  const place = reach(
    nodesNamed('vWelfareDialog/CC_buttonVideo').find(({ activeInScene }) => activeInScene)!,
  );
  touchDown(0, place);
  await advance(0.05);
  mgrSdk.sdkback_openJumpResult({ type: 'reward', jumpInfo: [] });
  await advance(0.05);
  touchUp(0, place);
  await advance(1);
  expect(owned(DIAMONDS)).toBeGreaterThan(diamonds);
});

test('on a host without other games the welfare wall has its video, or says why it is empty', async () => {
  await startGame({
    prepare: ({ server }) => server.on('parameters.json', () => '{"i_sdk_jumplist_mode":"0"}'),
  });
  await openDialog('vWelfareDialog');
  await advance(1);
  expect([shown('vWelfareDialog/CC_buttonGame'), shown('vWelfareDialog/CC_buttonVideo')]).toEqual([0, 1]);
  await press('vWelfareDialog/CC_buttonClose');
  // Spied on only now, so that just the second opening counts. The whole list of calls is compared
  // below, which means the message has to come exactly once.
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  await openDialog('vWelfareDialog');
  await advance(1);
  expect([shown('vWelfareDialog/CC_buttonVideo'), tip.mock.calls]).toEqual([
    0,
    [['现在没有视频,请稍后再试']],
  ]);
});
