/*
 * Tests what the merge board offers after a purchase or by itself: a higher buy level, another
 * cell, crazy time and gifts. enter starts from the QUIET parameters and lets a test override
 * those it is about, so that a prompt can be traced to one cause. Outcomes are read both from the
 * open dialogs and from the cells in mgrMerge.record, where a positive number is an item's level,
 * 0 an empty cell and a gift has an id of its own.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Const, CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { slowHost } from '#harness/ads';
import { advance, isShown, openDialog, press, startGame, tap, textOf, travel } from '#harness/game';
import { cellPlace, layItems, mergeScreen } from '#harness/mergeBoard';
import { isOpen, owned } from '#harness/player';
import { FINISHED } from './Board';

const { DRESS } = CPartType;
/**
 * Twelve items leave no free cell among those that are open, which the offer to unlock another one
 * needs.
 */
const FULL = [1, 2, 3, 4, 5, 6, 1, 2, 3, 4, 5, 6];
const PROMPTS = ['vPromptBuyMergeLevelDialog', 'vPromptUnlockMergeSoilDialog', 'vLucklyGiftDialog'];
const OFFER = 'buy_merge_part_pop_ad_function_';
/** Remote parameters with which no offer comes by itself. */
const QUIET = {
  [`${OFFER}upgrade_ratio`]: 0,
  [`${OFFER}lucky_ratio`]: 0,
  [`${OFFER}unlock_ratio`]: 0,
  ad_video_merge_luckly_part_ratio: 0,
  ad_video_merge_luckly_gift_ratio: 100,
};

/**
 * Integer keys come out in ascending order, so the cell number is the index here plus 1.
 */
const cells = () => Object.values(mgrMerge.record.states[DRESS]!);

const enter = async (parameters: Record<string, number>, boardLevel: number, ...levels: number[]) => {
  await startGame();
  await advance(3);
  // The test's own parameters are spread last and win over QUIET.
  for (const [key, value] of Object.entries({ ...QUIET, ...parameters })) mgrCop.setRemoteValue(key, value);
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1e15);
  layItems(DRESS, ...levels);
  // Set apart from the items laid out, so a board that holds a single item of level 1 can still
  // count as level 7.
  mgrMerge.record.maxLevel[DRESS] = boardLevel;
  mgrPlayer.sendMsg('MSG_DAILY_GUIDE_TO_MERGE', { partType: DRESS });
  await advance(2);
};

// The two upgrade rows lie on either side of the limit in Upgrades.canRaise: at board level 7 the
// first buy level may rise, at 6 it may not. In the last row ten items and the purchase leave one
// free cell, too few for a gift.
test.each([
  ['a higher buy level', 'upgrade', 7, [1], PROMPTS[0]],
  ['no buy level that the board is too low for', 'upgrade', 6, [1], undefined],
  ['a cell when all are full', 'unlock', 6, FULL, PROMPTS[1]],
  ['a gift', 'lucky', 6, [1], PROMPTS[2]],
  ['no gift without room for it', 'lucky', 6, FULL.slice(0, 10), undefined],
])('a purchase is followed by %s, once in a while', async (_what, kind, boardLevel, levels, prompt) => {
  await enter({ [`${OFFER}${kind}_ratio`]: 100 }, boardLevel, ...levels);
  await press('CC_buttonBuy');
  await advance(1);
  expect(PROMPTS.filter(isOpen)).toEqual([prompt].filter(Boolean));
  if (!prompt) return;
  await press(`${prompt}/${prompt === 'vLucklyGiftDialog' ? 'CC_buttonCloseNormal' : 'CC_buttonClose'}`);
  // The ratio is still 100, so it is the recent prompt alone that keeps a second one away.
  await press('CC_buttonBuy');
  await advance(1);
  expect(PROMPTS.filter(isOpen)).toEqual([]);
});

test('a board full of the last level says so, and offers neither a video nor crazy time', async () => {
  await enter({ ad_video_auto_merge_ratio: 100 }, 16, ...Array(15).fill(16));
  // Crazy time would be due now, if the board were not finished.
  mgrMerge.record.type2MergePower[DRESS] = Const.BUY_MERGE_POWER_MAX_NUM;
  const said = vi.spyOn(mgrTip, 'showMsgTip');
  const { requests } = slowHost();
  await press('CC_buttonBuy');
  await press('CC_buttonAutoMerge');
  expect([requests, isOpen('vPromptCrazyMergeDialog')]).toEqual([[], false]);
  await press('CC_buttonUpgradeBuyLevel');
  expect(said.mock.calls.map(([text]) => text)).toEqual([FINISHED, FINISHED, FINISHED]);
});

test('without gold she is offered crazy time alone, once it is due', async () => {
  await enter({}, 6, 1);
  const gold = vi.spyOn(mgrShop, 'showRouterTargetWithDialog');
  mgrMerge.record.type2MergePower[DRESS] = Const.BUY_MERGE_POWER_MAX_NUM;
  // The purchase can't be paid, yet the due offer of crazy time comes first, and the dialog for
  // gold must not open over it.
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 0);
  await press('CC_buttonBuy');
  expect([isOpen('vPromptCrazyMergeDialog'), gold.mock.calls]).toEqual([true, []]);
});

test('the price is told as exactly as the gold in the purse', async () => {
  await enter({}, 16, 2);
  // Price and purse are the same number, so both labels must round it alike: 265e6 is 2.65亿.
  vi.spyOn(mgrMerge, '__getBuyConsumeByTypeLevel').mockReturnValue(265e6);
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 265e6);
  await advance(0.1);
  expect(['CC_labelUpgradeConsume', 'vMergeDialog/CC_labelGold'].map(textOf)).toEqual(['2.65亿', '2.65亿']);
});

test('the highest buy level can not be raised', async () => {
  await enter({}, 16, 2);
  // The part needed to raise level 11 lies beyond the last level, so the hint says that the top is
  // reached instead of asking for a merge.
  mgrMerge.record.curBuyLevel[DRESS] = 11;
  const said = vi.spyOn(mgrTip, 'showMsgTip');
  await press('CC_buttonUpgradeBuyLevel');
  expect(said.mock.calls.map(([text]) => text)).toEqual(['已经是最高级啦']);
});

test('gifts come by themselves, one at a time, and go when they are refused', async () => {
  await enter({ cd_group_video_merge_luckly_gift: 10 }, 2, 1);
  // Long enough for two gifts at an interval of 10, yet just one may lie there.
  await advance(25);
  const at = cells().indexOf(GIFT_IDS.normal) + 1;
  expect(cells().filter((state) => state < 0)).toEqual([GIFT_IDS.normal]);
  await tap(cellPlace(at));
  await advance(1);
  await press('vLucklyGiftDialog/CC_buttonCloseNormal');
  expect([cells()[at - 1], mergeScreen().items.__getItemByIndex(at)!.level]).toEqual([0, 0]);
  // Refusing a normal gift doesn't use up any of the day's count.
  expect(mgrMerge.record.dailyGiftBoughtCountDict).toEqual({});
});

test('on a board with little room a gift offers only what finds a place', async () => {
  // Nine items and the gift leave two of twelve cells free. Opening the gift frees its own cell,
  // which makes room for three parts.
  await enter({ cd_group_video_merge_luckly_gift: 10 }, 6, ...FULL.slice(0, 9));
  await advance(12);
  const at = cells().indexOf(GIFT_IDS.normal) + 1;
  await tap(cellPlace(at));
  await advance(1);
  const shown = nodesNamed('vLucklyGiftDialog/CC_nodeLayoutItems')[0]!.children.length;
  await press('vLucklyGiftDialog/CC_buttonOpenAd');
  await advance(2);
  expect([shown, cells().filter((level) => level > 0).length]).toEqual([3, 9 + shown]);
});

test('a special gift takes the place of a purchase; breaking off its video loses it', async () => {
  await enter({ ad_video_merge_luckly_part_ratio: 100 }, 5, 1);
  const { answer } = slowHost();
  const gold = owned(Const.ITEM_ID_GOLD);
  await press('CC_buttonBuy');
  await advance(1);
  const at = cells().indexOf(GIFT_IDS.special) + 1;
  // A missing gift would give 0, and cell 1 holds the item, so the gift must be above 1. Income
  // may raise the gold meanwhile, hence a comparison with >= to show that nothing was paid.
  expect({
    gift: at > 1,
    paid: owned(Const.ITEM_ID_GOLD) >= gold,
    bought: mgrMerge.getBuyCount(DRESS, 1),
  }).toEqual({ gift: true, paid: true, bought: 0 });
  await tap(cellPlace(at));
  // Breaks the video off. The gift goes all the same, and unlike a refused normal one it is
  // counted for the day.
  answer(0);
  await advance(1);
  expect([cells()[at - 1], mgrMerge.record.dailyGiftBoughtCountDict]).toEqual([0, { [GIFT_IDS.special]: 1 }]);
});

test('a special gift stays as long as a screen lies over it, and for its whole time after that', async () => {
  await enter({ ad_video_merge_luckly_part_ratio: 100 }, 5, 1);
  await press('CC_buttonBuy');
  await openDialog('vSettingDialog');
  // Far longer than the gift's own time, which runs out between 12 and 16 s after the settings are
  // closed.
  await advance(30);
  await press('vSettingDialog/CC_buttonClose');
  await advance(12);
  const isThere = () => cells().includes(GIFT_IDS.special);
  const before = isThere();
  await advance(4);
  expect([before, isThere()]).toEqual([true, false]);
});

test('"自动" comes back on the open board with the videos of a new day', async () => {
  await enter({ ad_video_auto_merge_ratio: 100 }, 5, 1);
  mgrPlayer._setItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, 0);
  const videos = vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(false);
  mergeScreen().autoMerge.refreshAutoMergeBtn();
  expect(isShown('CC_buttonAutoMerge')).toBe(false);
  // Must come before the new day, or the refresh would still find no videos.
  videos.mockRestore();
  travel.toNextDay();
  await advance(2);
  expect(isShown('CC_buttonAutoMerge')).toBe(true);
});
