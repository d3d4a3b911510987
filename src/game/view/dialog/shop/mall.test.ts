/*
 * Plays through the mall dialog in a started game, from the button that opens it to purchases, new
 * clothes, videos and the ways out. The tests press named nodes and then read the outcome from
 * visible nodes, label texts and the amounts the player owns. Situations that play would reach
 * slowly are set directly on the shared managers, as owned amounts, the list of clothes on sale or
 * a spied answer. The dialog reads these while it fills a tab, so a change has to come before the
 * opening, tab switch or tap that is meant to see it.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { setOffer } from '#harness/ads';
import { advance, dialogNamed, isShown, press, startGame, tap, textOf, travel } from '#harness/game';
import { isOpen, owned, seeRewards } from '#harness/player';

const DIAMONDS = 1;
const GOLD = 2;
/**
 * Hidden nodes of the same name are left out, so a cell that was switched off doesn't count.
 */
const shown = (name: string) => nodesNamed(name).filter(({ activeInScene }) => activeInScene).length;
const priceOf = (shopId: number): number => mgrCfg.get('shop_template_db', shopId, 'price');

/**
 * The second after the press is needed because the dialog fills its lists only 0.1 seconds after
 * it has finished opening.
 */
const openMall = async (): Promise<void> => {
  await advance(3);
  await press('CC_buttonShop');
  await advance(1);
};

test('gold is sold for diamonds; a player without diamonds is offered a pack of them', async () => {
  await startGame({ income: true });
  // A fixed base makes the amount on the cell predictable: 7 gives 4200, 600 times as much.
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(7);
  await openMall();
  expect(textOf('vMallItemStoreReward/CC_labelAmount')).toBe('4200');
  const [diamonds, gold] = [owned(DIAMONDS), owned(GOLD)];
  await press('vMallItemStoreReward/CC_buttonBg');
  expect(owned(DIAMONDS)).toBe(diamonds - 3);
  // The price is checked exactly but the gold only from below, so gold that comes in from
  // elsewhere between the two readings doesn't fail the test.
  expect(owned(GOLD)).toBeGreaterThanOrEqual(gold + 4200);
  await seeRewards();

  mgrPlayer._setItemAmount(DIAMONDS, 0);
  setOffer(105, 'vDiamondGiftDialog');
  await press('vMallItemStoreReward/CC_buttonBg');
  await advance(1);
  expect(isShown('vDiamondGiftDialog')).toBe(true);
});

test('while it opens, the clothes do not lie over the gold', async () => {
  await startGame();
  await advance(3);
  await tap('CC_buttonShop');
  // The dialog hides a list by moving it to x 10000, so a list counts as seen only if it is opaque
  // to some degree and within 1000 of the middle.
  const isSeen = (name: string): boolean => {
    const list = nodesNamed(name)[0];
    return !!list?.opacity && Math.abs(list.x) < 1000;
  };
  const seen = new Set<string>();
  // Steps of 1/30 second over two seconds also catch a state that lasts for a single step.
  for (let i = 0; i < 60; i++) {
    seen.add(['CC_nodeGift', 'CC_nodePart'].filter(isSeen).join());
    await advance(1 / 30);
  }
  // A set keeps the order of first insertion, so this reads as a sequence: neither list, then the
  // goods alone. An overlap would add 'CC_nodeGift,CC_nodePart' and fail.
  expect([...seen]).toEqual(['', 'CC_nodeGift']);
});

test('where few goods are left, 咕咕 guards the treasure below them', async () => {
  await startGame();
  await openMall();
  const bSeen = [isShown('CC_nodeTreasure')];
  // Drops the goods that depend on a video, so the three below are what is left of the shop's own
  // goods.
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(false);
  vi.spyOn(mgrShop, 'getCanbuyShopItemListByCategory').mockReturnValue(
    [131, 132, 133].map((id) => mgrCfg.get('shop_template_db', id)),
  );
  dialogNamed('vMallDialog').fillGiftList();
  await advance(0.1);
  bSeen.push(isShown('CC_nodeTreasure'));
  // World y grows upwards, so the smallest y is the bottom edge of the lowest button, and the top
  // of the treasure, y + height, has to stay under it.
  const lowest = Math.min(...nodesNamed('CC_buttonBg').map((node) => node.worldBox().y));
  const { y, height } = nodesNamed('CC_nodeTreasure')[0]!.children[2]!.worldBox();
  expect([...bSeen, y + height < lowest]).toEqual([false, true, true]);
});

test('a piece of clothing is bought, leaves the six, and is worn', async () => {
  await startGame();
  mgrShop.mallShopIds = [12009, 10003, 19002, 10002, 20009, 20008];
  mgrPlayer._setItemAmount(DIAMONDS, 1000);
  await openMall();
  await press('CC_toggleButtonPart');
  // Eight seconds of the four hours are already gone, as the refresh time doesn't wait for the tab
  // to be opened.
  expect([shown('vMallItemPart'), textOf('CC_labelRefreshTime')]).toEqual([6, '刷新时间  03:59:52']);
  await press('vMallItemPart/CC_buttonBg');
  // Button 1 declines, which must cost nothing and leave the piece on sale for the next press.
  await press('vPromptDialog/CC_button1');
  expect(owned(DIAMONDS)).toBe(1000);
  await press('vMallItemPart/CC_buttonBg');
  await press('vPromptDialog/CC_button2');
  // The press takes whichever cell is found first, so the piece is recognised by being owned now.
  // This works as long as she owned none of the six before.
  const bought = mgrShop.mallShopIds.find((id) => owned(id))!;
  expect(owned(DIAMONDS)).toBe(1000 - priceOf(bought));
  await advance(1);
  await seeRewards();
  expect(shown('vMallItemPart')).toBe(5);

  // Whatever was bought above, the dress that is put on below has to be hers.
  mgrPlayer._setItemAmount(12009, 1);
  await press('vMallDialog/CC_buttonClose');
  await tap('CC_buttonFreeDress');
  await advance(5);
  await tap(`vRoomDialog.nodePartType${CPartType.DRESS}`);
  await advance(1);
  await tap('vRoomDialog.nodePart12009');
  await advance(1.2);
  const room = dialogNamed('vRoomDialog');
  expect(Number(room.structAvatar.getPartId(CPartType.DRESS))).toBe(12009);
});

test('six new pieces after four hours, and at once for a video', async () => {
  await startGame();
  await openMall();
  await press('CC_toggleButtonPart');
  let before = mgrShop.mallShopIds;
  travel.ahead(4 * 3600);
  // The dialog checks the time once a second, so 1.1 seconds are sure to include a check after the
  // jump.
  await advance(1.1);
  expect([mgrShop.mallShopIds === before, shown('vMallItemPart')]).toEqual([false, 6]);
  expect(textOf('CC_labelRefreshTime')).toMatch(/^刷新时间 {2}0(4:00:00|3:59:59)$/);
  // Brings the time down to about 14400 − 60 = 14340 seconds. The bound of 14397 below can then be
  // met only if the video starts the four hours again.
  await advance(60);
  before = mgrShop.mallShopIds;
  await press('vMallDialog/CC_buttonVideo');
  await advance(1);
  expect(mgrShop.mallShopIds).not.toBe(before);
  expect(Math.ceil(mgrShop.getMallPartRefreshCompleteTime())).toBeGreaterThan(4 * 3600 - 3);
});

test('a refresh brings what was not there, and is offered only then', async () => {
  await startGame();
  const all = mgrShop.getCanbuyShopItemListByCategory([2]).map(({ id }) => id);
  const before = all.slice(0, 6);
  mgrShop.mallShopIds = before;
  await openMall();
  await press('CC_toggleButtonPart');
  await press('vMallDialog/CC_buttonVideo');
  await advance(1);
  // With 10 pieces in all, 10 − 6 = 4 were not on show, and all 4 must come; with 12 or more, all
  // six must be new.
  const others = Math.min(6, all.length - 6);
  expect(mgrShop.mallShopIds.filter((id) => !before.includes(id))).toHaveLength(others);
  // Once she owns everything that isn't on show, a refresh could bring nothing new. The offer is
  // decided in changeTab, hence the switch to the other tab and back.
  for (const id of all) if (!mgrShop.mallShopIds.includes(id)) mgrPlayer._setItemAmount(id, 1);
  await press('CC_toggleButtonGift');
  await press('CC_toggleButtonPart');
  expect(isShown('vMallDialog/CC_buttonVideo')).toBe(false);

  for (const id of all) mgrPlayer._setItemAmount(id, 1);
  await press('CC_toggleButtonGift');
  await press('CC_toggleButtonPart');
  expect([shown('vMallItemPart'), textOf('CC_labelNoPart')]).toEqual([0, '这里的都是你的啦！']);
  expect(isShown('CC_labelRefreshTime')).toBe(false);
});

test('the starter pack is paid for in the simulated payment and is gone', async () => {
  await startGame();
  await openMall();
  const diamonds = owned(DIAMONDS);
  await press('vMallItemGift/CC_buttonBg');
  await advance(1);
  expect([owned(DIAMONDS) - diamonds, owned(12009), owned(20011)]).toEqual([50, 1, 1]);
  expect([isOpen('vMallDialog'), shown('vMallItemGift')]).toEqual([true, 0]);
});

test('what was sold meanwhile is refused at the tap, and the list comes anew', async () => {
  await startGame();
  await openMall();
  // One piece of the pack in her possession makes it unsellable, but the open list isn't told, so
  // its cell can still be tapped.
  mgrPlayer._setItemAmount(20011, 1);
  const request = vi.spyOn(mgrShop, 'requestBuy');
  await press('vMallItemGift/CC_buttonBg');
  expect([request.mock.calls.length, shown('vMallItemGift')]).toEqual([0, 0]);
  expect(textOf('vMsgTip/CC_labelContent')).toBe('这个已经买不了啦');
});

test('a dress that becomes hers during the question is not sold to her as well', async () => {
  await startGame();
  mgrShop.mallShopIds = [12008];
  mgrPlayer._setItemAmount(DIAMONDS, 1000);
  await openMall();
  await press('CC_toggleButtonPart');
  await press('vMallItemPart/CC_buttonBg');
  expect(textOf('vPromptDialog/CC_labelContent')).toContain('草莓下午茶');
  // Falls between the check at the tap and the answer, so only the second check, made when she
  // agrees, can stop the sale.
  mgrPlayer.addItemAmount(12008, 1);
  await press('vPromptDialog/CC_button2');
  expect([owned(12008), owned(DIAMONDS), shown('vMallItemPart')]).toEqual([1, 1000, 0]);
});

test('free diamonds are paid although the list changes during the video', async () => {
  await startGame();
  await openMall();
  const diamonds = owned(DIAMONDS);
  await tap('vMallItemFreeRmb/CC_buttonBg');
  // Arrives while the video is running and makes the list fill anew, so the payment can't rely on
  // the tapped cell still being there.
  mgrAd.onMsgSdkAdvValidCount({ video: 2 });
  await advance(1.5);
  expect(owned(DIAMONDS)).toBe(diamonds + 10);
  expect(['Rmb', 'Gold'].map((kind) => shown(`vMallItemFree${kind}/CC_buttonBg`))).toEqual([0, 1]);
  // the host has no video at all
  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  await advance(0.2);
  expect(shown('vMallItemFreeGold')).toBe(0);
});

test('where videos can be refused, the tab with a video has "退出" in place of the close button', async () => {
  await startGame({
    prepare: ({ server }) => server.on('parameters.json', () => '{"b_ad_close_btn":"1"}'),
  });
  await openMall();
  // A function, because the two buttons have to be looked at again after every change of tab.
  const ways = () => [isShown('vMallDialog/CC_buttonClose'), isShown('CC_buttonClose2')];
  expect(ways()).toEqual([true, false]);
  await press('CC_toggleButtonPart');
  expect([...ways(), nodesNamed('vMallDialog/CC_buttonVideo')[0]!.x]).toEqual([false, true, 90]);
  await press('CC_toggleButtonGift');
  expect(ways()).toEqual([true, false]);
  await press('CC_toggleButtonPart');
  await press('CC_buttonClose2');
  expect(isOpen('vMallDialog')).toBe(false);
});
