/*
 * Checks the shop in a running game: which goods can be bought and in what order they are listed,
 * how costs are taken, how offers are drawn, and which timers last over a restart. Most tests go
 * through `mgrShop`, the last one through `mgrCountBuy`. They bend config rows to the case at hand
 * and replace single methods or random draws, so that the results are exact.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { advance, startGame, textOf, travel } from '#harness/game';
import { owned, startAgain } from '#harness/player';
import { Tools } from '#zuframework/utils/Tools';
import { mgrAd } from '../ad/mgrAd';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrStage } from '../dress/mgrStage';
import { mgrCountBuy } from './mgrCountBuy';
import { mgrShop } from './mgrShop';

const DIAMONDS = 1;
const GOLD = 2;
/** Two pieces of clothing for 20 diamonds. */
const PAIR = 801;
const [HAIR, BELT] = [11004, 16003];

/**
 * Writes into the row that the game itself reads, so the next call to the shop already sees the
 * change.
 */
const change = (shopId: number, row: object) => Object.assign(mgrCfg.get('shop_template_db', shopId), row);
const ids = (categories: number[]) => mgrShop.getCanbuyShopItemListByCategory(categories).map(({ id }) => id);

/** Each day has offers of its own. */
const MONDAY = new Date(2027, 0, 4, 12);

beforeEach(async () => {
  // The date is fixed because the offers in category 998 depend on the day.
  await startGame({ time: MONDAY });
});

describe('what may be bought', () => {
  // The three answers are for owning nothing, then the hair, then both pieces. Mode 9 has no
  // check, so it never refuses.
  test.each([
    [1, [true, false, false]],
    [2, [true, true, false]],
    [9, [true, true, true]],
  ])('mode %i checks which of the items the player owns', (rebuyCheckMode, expected) => {
    change(PAIR, { rebuyCheckMode });
    const answers = [mgrShop.isShopItemCanBuy(PAIR)];
    for (const partId of [HAIR, BELT]) {
      mgrPlayer._setItemAmount(partId, 1);
      answers.push(mgrShop.isShopItemCanBuy(PAIR));
    }
    expect(answers).toEqual(expected);
    // Both pieces are owned here, but with no ids to check the good is for sale again.
    change(PAIR, { rebuyCheckMode: 1, rebuyCheckIds: [] });
    expect(mgrShop.isShopItemCanBuy(PAIR)).toBe(true);
  });

  test('a good for a video is available by chance, drawn with each call', () => {
    const draws = vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger');
    for (const chance of [true, false, true]) {
      draws.mockReturnValueOnce(chance);
      expect(mgrShop.isShopItemCanBuy(122)).toBe(chance);
    }
    // The draw succeeds now, so it is the used-up count of videos that refuses the good.
    draws.mockReturnValue(true);
    vi.spyOn(mgrAd, 'getAdEventRemainCount').mockReturnValue(0);
    expect(mgrShop.isShopItemCanBuy(122)).toBe(false);
  });

  test('goods for real money are only sold if the host lists their pay ids', () => {
    expect(ids([1])).not.toContain(141);
    // These three pay ids bring in goods 141 to 143. Good 101 isn't covered by the list and can't
    // be bought any more.
    const list = ['gems_10', 'gems_66', 'gems_140'].map((payId) => ({ payId, name: '', price: 1 }));
    mgrShop.onReceiveSdkPayInfo(list);
    expect(ids([1]).filter((id) => id < 120 || id > 140)).toEqual([141, 142, 143]);
    expect(mgrShop.isShopItemCanBuy(101)).toBe(false);
  });

  test('goods are sorted by order, then by id', () => {
    expect(ids([998])).toEqual([801, 802, 803, 804]);
    // A higher order comes first, so 99 lifts 803 to the front.
    change(803, { order: 99 });
    change(802, { order: 10 });
    expect(ids([998])).toEqual([803, 801, 802, 804]);
    // No category and an unknown one both give an empty list.
    expect([mgrShop.getCanbuyShopItemListByCategory(), ids([4711])]).toEqual([[], []]);
  });
});

test('each day has four offers, which repeat', () => {
  const stage = vi.spyOn(mgrStage, 'getStageProgress').mockReturnValue(20);
  const week = Array.from({ length: 7 }, (_, day) => {
    // The first entry is Monday itself, so the date moves six times.
    if (day) travel.toNextDay();
    return ids([998]);
  });
  // The four offers of a day have consecutive ids: `set(801)` is 801 to 804.
  const set = (first: number) => [0, 1, 2, 3].map((i) => first + i);
  // from Monday on
  expect(week).toEqual([801, 811, 821, 801, 811, 821, 831].map(set));
  // It is still Sunday. With a stage progress of 19 instead of 20 the offers starting at 831 are
  // replaced by those from 821.
  stage.mockReturnValue(19);
  expect(ids([998])).toEqual(set(821));
});

describe('buying', () => {
  test('takes the price and gives the goods, or tells what is missing', async () => {
    // No offer may be drawn here, so that the lack of diamonds ends in the plain tip.
    vi.spyOn(mgrShop, 'calcRouterTarget').mockReturnValue({ bTrigger: false, shopId: null, viewName: null });
    mgrPlayer._setItemAmount(DIAMONDS, 27);
    // Two units cost 40 diamonds and the player has 27, so nothing may change hands.
    mgrShop.requestBuy(PAIR, 2, '测试');
    await advance(0.1);
    expect({ diamonds: owned(DIAMONDS), hair: owned(HAIR), tip: textOf('vMsgTip/CC_labelContent') }).toEqual({
      diamonds: 27,
      hair: 0,
      tip: '[钻石]不足',
    });
    // One unit costs 20 of the 27 diamonds and brings both pieces.
    mgrShop.requestBuy(PAIR, 1, '测试', true);
    expect({ diamonds: owned(DIAMONDS), hair: owned(HAIR), belt: owned(BELT) }).toEqual({
      diamonds: 7,
      hair: 1,
      belt: 1,
    });
    expect(mgrPlayer.isDailyBoughtShop(PAIR)).toBe(true);
  });

  // In order: exactly enough; one gold short, so the diamonds must stay too; gold listed twice,
  // where 6 and 6 exceed 10 though each alone would fit; and an unknown item.
  test.each<[costs: [number, number][], left: [number, number]]>([
    [
      [
        [DIAMONDS, 5],
        [GOLD, 10],
      ],
      [0, 0],
    ],
    [
      [
        [DIAMONDS, 5],
        [GOLD, 11],
      ],
      [5, 10],
    ],
    [
      [
        [GOLD, 6],
        [GOLD, 6],
      ],
      [5, 10],
    ],
    [[[777, 1]], [5, 10]],
  ])('of 5 diamonds and 10 gold %j leaves %j: all is taken, or nothing', (costs, left) => {
    mgrPlayer._setItemAmount(DIAMONDS, 5);
    mgrPlayer._setItemAmount(GOLD, 10);
    const bPaid = mgrShop.tryCostByItems(costs, '测试');
    // Gold is down to 0 only in the case that can be paid, so `left` also tells the expected
    // answer.
    expect([bPaid, [owned(DIAMONDS), owned(GOLD)]]).toEqual([left[1] === 0, left]);
  });

  test('takes nothing for an unknown currency or good', async () => {
    change(PAIR, { priceUnit: 777 });
    mgrShop.requestBuy(PAIR, 1, '测试');
    mgrShop.requestBuy(123456, 1, '测试');
    await advance(0.1);
    // The tip names 801, so the unknown good 123456 put up no tip over it.
    expect([owned(HAIR), textOf('vMsgTip/CC_labelContent')]).toEqual([0, '货币单位错误！shopId = 801']);
  });

  test('prices in words', () => {
    expect(mgrShop.getFormattedPrice(101)).toBe('6元');
    expect(mgrShop.getFormattedPrice(PAIR, 2)).toBe('40钻石');
    expect(mgrShop.getPrice(4711)).toEqual([0, 0]);
    const costs = [
      [DIAMONDS, 3],
      [GOLD, 5],
    ] as const;
    expect([mgrShop.formatPriceByCosts(costs), mgrShop.formatPriceByCosts([])]).toEqual([
      '3钻石,5金币',
      '免费',
    ]);
  });
});

describe('offers', () => {
  const [A, B, C] = [801, 802, 803];
  // Puts a row for router 7 in front of the existing ones, so the row added last is tried first. A
  // target is the good's id, its weight and the dialog to open.
  const route = (weights: Record<number, number>, row: object = {}) => {
    const targets = Object.entries(weights).map(([id, weight]) => [Number(id), weight, `v${id}`]);
    (mgrCfg.getDb('shop_router_db') as unknown as object[]).unshift({
      id: 7,
      aluIds: [],
      triggerRatio: 100,
      triggerRatioFromCopKey: '',
      targets,
      ...row,
    });
  };
  /** How often each good is drawn, out of a hundred equally likely draws. */
  const shares = () => {
    const counts: Record<string, number> = {};
    const random = vi.spyOn(Tools, 'random');
    for (let i = 0; i < 100; i++) {
      // The first draw decides whether an offer comes at all, and 1 always passes. The second
      // picks the target and is spread evenly from 1 up to the total weight.
      random.mockReturnValueOnce(1);
      random.mockImplementationOnce((most) => 1 + Math.floor((i * most!) / 100));
      const { shopId } = mgrShop.calcRouterTarget(7);
      counts[`${shopId}`] = (counts[`${shopId}`] ?? 0) + 1;
    }
    random.mockRestore();
    return counts;
  };

  test('are drawn by weight among goods that can be bought', () => {
    route({ [A]: 30, [B]: 70 });
    expect(shares()).toEqual({ [A]: 30, [B]: 70 });
    // Owning the hair rules out the first good, so its weight falls away and the other one takes
    // every draw.
    mgrPlayer._setItemAmount(HAIR, 1);
    expect([shares(), mgrShop.getRouterAllTargetIds(7)]).toEqual([{ [B]: 100 }, [B]]);
  });

  test('are never drawn beyond a total weight of 100', () => {
    route({ [A]: 60, [B]: 60, [C]: 60 });
    // Draws 1 to 60 hit the first good and 61 to 100 the second; the third begins beyond 100 and
    // never comes.
    expect(shares()).toEqual({ [A]: 60, [B]: 40 });
  });

  test('come as often as the first fitting row says', () => {
    route({ [A]: 1 }, { triggerRatio: 40 });
    // This row stands first, but its condition isn't met, so the row for the first good is used.
    route({ [B]: 1 }, { aluIds: ['stage_25'] });
    const random = vi.spyOn(Tools, 'random');
    // The ratio is inclusive: with 40, a draw of 40 brings the offer and 41 doesn't.
    const answers = [40, 41].map((draw) => {
      random.mockReturnValueOnce(draw);
      return mgrShop.calcRouterTarget(7).shopId;
    });
    expect(answers).toEqual([A, null]);
    route({ [C]: 1 }, { triggerRatioFromCopKey: 'my_ratio' });
    // The row's own ratio is 100, yet nothing comes: once a key is named, the value from `mgrCop`
    // decides.
    expect(mgrShop.calcRouterTarget(7).bTrigger).toBe(false);
    vi.spyOn(mgrCop, 'getNumberValue').mockReturnValue(100);
    expect(mgrShop.calcRouterTarget(7)).toEqual({ bTrigger: true, shopId: C, viewName: `v${C}` });
  });

  test('open with the drawn good in their context', () => {
    const warp = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect').mockReturnValue();
    const context = { bDisableInt: true };
    route({ [A]: 1 });
    expect(mgrShop.showRouterTargetWithDialog(7, '测试', context)).toBe(true);
    // The caller's own object is filled in and passed on, and what it held before stays.
    expect(context).toEqual({ bDisableInt: true, shopId: A, reason: '测试' });
    expect(warp).toHaveBeenCalledExactlyOnceWith(`v${A}`, context);
    // A target without a dialog name can't be shown, so the answer is false.
    route({}, { targets: [[A, 1]] });
    expect(mgrShop.showRouterTargetWithDialog(7, '测试')).toBe(false);
  });
});

test('the mall keeps its six pieces over a restart, the time of the diamond pack starts again', async () => {
  const device = await startGame();
  const { mallShopIds } = mgrShop;
  const rest = () => Math.ceil(mgrShop.getMallPartRefreshCompleteTime());
  // Four hours less the two seconds since the start; the diamond pack below has two hours less the
  // same two seconds.
  expect([new Set(mallShopIds).size, rest()]).toEqual([6, 14398]);
  expect(mgrShop.getDiamondGiftRemainTime()).toBe(7198);
  expect(mgrShop.getDiscountRemainTime()).toBe(12 * 3600 - 3);
  await advance(100);
  await startAgain(device);
  expect(mgrShop.mallShopIds).toEqual(mallShopIds);
  // The 100 seconds and the restart have come off the mall's time, while the diamond pack is back
  // at its first value.
  expect(rest()).toBe(14295);
  expect(mgrShop.getDiamondGiftRemainTime()).toBe(7198);
  // The four hours are over, so new pieces are due and the time starts in full.
  travel.ahead(4 * 3600);
  mgrShop.tryGenMallParts();
  expect(rest()).toBe(14400);
});

test('plays can be bought up to the limit of the day', () => {
  const [[itemId]] = Object.entries(mgrCfg.getDb('item_daily_max_buy_db')!) as [[string, object]];
  Object.assign(mgrCfg.get('item_daily_max_buy_db', itemId), { amount: 3 });
  // With no videos left, the answers depend on the coin limit alone.
  vi.spyOn(mgrAd, 'getAdEventRemainCount').mockReturnValue(0);
  // The first question comes before any gain, so three gains are allowed and the fourth answer is
  // the refusal.
  const answers = [0, 1, 2, 3].map((gains) => {
    if (gains) mgrPlayer.addItemAmount(itemId, 1);
    return mgrCountBuy.canBuyPlayCount(itemId, 'video_pkmirror_time');
  });
  expect(answers).toEqual([true, true, true, false]);
  expect(mgrCountBuy.canBuyPlayCountUseCoin(4711)).toBe(true);
});
