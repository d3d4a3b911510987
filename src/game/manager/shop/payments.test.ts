/*
 * Tests how bought goods reach the player: once per order number, complete, and despite a restart
 * or damaged data in the answer. The tests stand in for the host. `orderWithoutAnswer` buys the
 * pack and catches the payment request, and `deliver` sends a result at the moment a test chooses.
 * That result runs through `mgrNative` to `onPayResult` and `payOut`, and what the player owns
 * before and after shows the effect. The last test calls `payOut` directly through `mgrShop` and
 * records its calls.
 */
import { expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { type Device, sleep } from '#harness/engine';
import { advance, expectErrors, isShown, launchGame, startGame, textOf } from '#harness/game';
import { leftBy, owned, seeRewards } from '#harness/player';
import type { Requests } from '#zusdk/core/commands';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { mgrNative } from '../core/mgrNative';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrTip } from '../core/mgrTip';
import { mgrShop } from './mgrShop';

const DIAMONDS = 1;
/** 120 diamonds and a hairstyle for the pay id "2". */
const PACK = { shopId: 105, payId: '2', diamonds: 120, hair: 11010 };
/** Ten diamonds. */
const HANDFUL = 'gems_10';

const deliver = async (cmd: string, data: object): Promise<void> => {
  // `data` comes after the code 1, so a test can replace it, as the failed order does with 0.
  mgrNative.onNativeCallback({ cmd: `/c/${cmd}`, data: { code: 1, ...data } });
  await advance(0.05);
};

/** The player has paid, and the host has not answered yet. */
const orderWithoutAnswer = (): Requests['/c/openPay'] => {
  let order!: Requests['/c/openPay'];
  ZuEventDispatcher.getInstance().addListener('/c/openPay', 3, (event) => {
    // Keeps the request from listeners after this one, so that the order stays open.
    event.stopImmediatePropagation();
    order = event.data;
  });
  // The listener has to run within this call, as `order` is returned right after it.
  mgrShop.requestBuy(PACK.shopId, 1, '测试');
  return order;
};

const restart = (killed: Device): Promise<Device> => {
  sleep(60);
  return startGame(leftBy(killed));
};

test('if the page is killed before the host answers, the goods come later, and once', async () => {
  const first = await startGame();
  const paid = orderWithoutAnswer();
  await advance(1);
  const second = await restart(first);
  // Counted after the restart, so the difference holds only what the late results bring.
  const had = owned(DIAMONDS);
  expect(owned(PACK.hair)).toBe(0);

  await deliver('prePayResult', paid);
  expect(textOf('vMsgTip/CC_labelContent')).toBe('补发订单...');
  expect([owned(DIAMONDS) - had, owned(PACK.hair)]).toEqual([PACK.diamonds, 1]);
  // The same order number comes as a normal result. It is in `paidOrders` by now, so this must add
  // nothing.
  await deliver('payResult', paid);
  // even if the page is killed at once, everything is written
  await restart(second);
  // Now the number can only be known from the saved record, as the game has started anew.
  await deliver('prePayResult', paid);
  expect([owned(DIAMONDS) - had, owned(PACK.hair)]).toEqual([PACK.diamonds, 1]);

  // another order is another number
  await deliver('payResult', orderWithoutAnswer());
  // Both orders together make at least 2 * 120 = 240 diamonds since `had`.
  expect(owned(DIAMONDS) - had).toBeGreaterThanOrEqual(2 * PACK.diamonds);
});

test('goods delivered while the game loads are shown on the main screen, and so is the next reward', async () => {
  launchGame();
  await advance(0.3);
  expect(isShown('vLoadingDialog')).toBe(true);
  // Without `userData` there is no amount and no order number, so one pack is delivered by its pay
  // id alone.
  await deliver('prePayResult', { payId: PACK.payId });
  await advance(3);
  // One reward for the diamonds and one for the hairstyle.
  expect(await seeRewards()).toHaveLength(2);
  mgrTip.addGotItemTip(DIAMONDS, 7);
  expect(await seeRewards()).toEqual(['7']);
});

test('goods and order number are written together, even while the game is hidden', async () => {
  const { storage, host } = await startGame();
  const order = orderWithoutAnswer();
  const { orderNumber } = JSON.parse(order.userData);
  const had = owned(DIAMONDS);
  await advance(1);
  host.hide();
  const states = new Set<string>();
  // Used only to watch: it sees the text of each write and refuses none.
  storage.refuses = (key, text) => {
    if (key !== 'record_proj47') return false;
    const { player, shop } = JSON.parse(text);
    const { [DIAMONDS]: diamonds, [PACK.hair]: hair = 0 } = player.items;
    // A state is the diamonds gained, the hairstyles and whether the order number is saved, such
    // as "120,1,true".
    states.add([diamonds - had, hair, shop.paidOrders.includes(orderNumber)].join());
    return false;
  };
  mgrNative.onNativeCallback({ cmd: '/c/payResult', data: { code: 1, ...order } });
  await advance(0.05);
  // Writes from before the delivery are left out. A write halfway through, say "120,0,true", would
  // be a second state and fail here.
  expect([...states].filter((state) => state !== '0,0,false')).toEqual([`${PACK.diamonds},1,true`]);
});

test('the player gets the goods even if the data of the request comes back damaged', async () => {
  await startGame();
  const units = async (userData: unknown): Promise<number> => {
    const had = owned(DIAMONDS);
    await deliver('payResult', { payId: HANDFUL, userData });
    // The handful has ten diamonds, so 30 more of them are 3 units.
    return (owned(DIAMONDS) - had) / 10;
  };
  expect(await units('{"amount":3}')).toBe(3);
  // Texts that can't be read give no amount, and 2.5 and -3 are no counts, so each of these falls
  // back to one unit.
  for (const userData of [undefined, '', 'no JSON', 'null', '[]', '{"amount":2.5}', '{"amount":-3}'])
    expect(await units(userData)).toBe(1);
  // the same text twice, without a number, is two orders
  expect(await units('{"amount":"7","orderNumber":"x"}')).toBe(1);
  // An amount sent as text isn't used, so "7" gives one unit. The order number "x" becomes NaN,
  // which is never stored and so can't mark a repeat.
  expect(await units('{"amount":"7","orderNumber":"x"}')).toBe(1);
  // Order numbers are converted, unlike amounts: "7" is stored as 7, and the second order counts
  // as a repeat.
  expect([await units('{"orderNumber":"7"}'), await units('{"orderNumber":7}')]).toEqual([1, 0]);

  const tips = vi.spyOn(mgrTip, 'addGotItemTip');
  // The pay id decides before `shopId`, and `onPayResult` sets `bIgnoreGotTip` to false whatever
  // comes back, so the pop-up still appears.
  expect(await units('{"bIgnoreGotTip":true,"shopId":101}')).toBe(1);
  expect(tips).toHaveBeenCalledOnce();
});

test('without its pay id an order is known by its good', async () => {
  await startGame();
  const had = owned(DIAMONDS);
  await deliver('payResult', { userData: orderWithoutAnswer().userData });
  expect(owned(DIAMONDS) - had).toBe(PACK.diamonds);
});

test('a paid order without a good is logged as an error, a failed order is not', async () => {
  await startGame();
  const had = owned(DIAMONDS);
  // Only two errors are expected for three results, as the failed one returns before its good is
  // looked up.
  expectErrors('nothing has its pay id "gone"', 'nothing has its pay id ""');
  await deliver('payResult', { payId: 'gone', userData: '{}' });
  // many goods have no pay id
  await deliver('payResult', { payId: '', userData: '{}' });
  await deliver('payResult', { code: 0, payId: HANDFUL, userData: '{}' });
  expect(owned(DIAMONDS)).toBe(had);
});

test('items, pop-ups, the mark of the day, the message, the statistics: in this order', async () => {
  await startGame();
  const order: string[] = [];
  const note = (name: string) => () => void order.push(name);
  // The mocks only note the call, so no items are really added here.
  vi.spyOn(mgrPlayer, 'addItemAmount').mockImplementation((id) => void order.push(`item ${id}`));
  vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation((id, _n, _s, context) => {
    order.push(`tip ${id} ${context!.bDisableInt}`);
  });
  vi.spyOn(mgrPlayer, 'markDailyBoughtShop').mockImplementation(note('day'));
  systemEvents.on('MSG_ITEM_BUY_SUCCESSED', ({ shopId }) => order.push(`message ${shopId}`));
  const answer = {
    bSuccess: true,
    shopId: PACK.shopId,
    amount: 1,
    reason: '',
    bIgnoreGotTip: false,
    msg: '',
  };
  mgrShop.onResponseBuy(answer);
  expect(order).toEqual([
    'item 1',
    'tip 1 false',
    `item ${PACK.hair}`,
    `tip ${PACK.hair} true`,
    'day',
    'message 105',
  ]);
  // Emptied in place, because the mocks keep pushing into this same array.
  order.length = 0;
  mgrShop.onResponseBuy({ ...answer, bIgnoreGotTip: true });
  expect(order).toEqual(['item 1', `item ${PACK.hair}`, 'day', 'message 105']);
});
