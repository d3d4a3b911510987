import { onReset } from '#engine/boot/reset';
import { clock } from '#engine/time/clock';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrSdk, type PayResult } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { readUserData, textOf } from '#game/manager/core/sdk/answers';
import { goodOf } from './goods';
import { mgrShop } from './mgrShop';

declare global {
  interface Messages {
    MSG_ITEM_BUY_SUCCESSED: { shopId: ItemId };
  }
}

/** A purchase. It is also sent along with a payment and comes back with the result. */
export interface BuyRequest {
  bSuccess: boolean;
  shopId: ItemId;
  amount: number;
  reason: string;
  bIgnoreGotTip: boolean;
  msg: string;
}

const SOUND_BOUGHT = 111;

// ---- delivery ----

export function payOut(request: BuyRequest): void {
  const { bSuccess, shopId, reason, bIgnoreGotTip } = request;
  const good = goodOf(shopId);
  if (!good) return;
  if (!bSuccess) {
    mgrTip.showMsgTip(`购买失败：${good.name}`);
    return;
  }
  const count = request.amount || 1;
  mgrSound.play(SOUND_BOUGHT);
  const items: [itemId: ItemId, amount: number, bHideTip?: boolean][] = good.items ?? [];
  for (const [i, [itemId, amount, bHideTip]] of items.entries()) {
    mgrPlayer.addItemAmount(itemId, amount * count, reason);
    if (bHideTip || bIgnoreGotTip) continue;
    // only the first pop-up may offer more for a video
    const externalAdGotAmount = i ? 0 : mgrPlayer.tryGotAdGotExternalAmount();
    mgrTip.addGotItemTip(itemId, amount * count, null, { externalAdGotAmount, bDisableInt: i > 0 });
  }
  mgrPlayer.markDailyBoughtShop(shopId);
  mgrShop.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId });
  mgrStatics.statisOnItemBought(shopId, count, reason);
}

// ---- real money ----

/** The number of the last order. The goods of each order are delivered once. */
let lastNumber = 0;
onReset(() => {
  lastNumber = 0;
});

/** Numbers must never repeat, as the result of an order may come after a restart. So they follow the time. */
const nextNumber = (): number => {
  lastNumber = Math.max(Math.floor(clock.now()), lastNumber + 1);
  return lastNumber;
};

export function openPayment(request: BuyRequest): void {
  const userData = JSON.stringify({ ...request, orderNumber: nextNumber() });
  mgrSdk.openPay(goodOf(request.shopId)!.payId, userData);
}

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) > 0;

/** The player has paid, so she gets the goods, even if the host returns nothing of the request; but only once. */
export function onPayResult({ bSuccessful, payId, userData, msg }: PayResult, bLate = false): void {
  if (!bSuccessful) return;
  const { amount, orderNumber: sent, reason, shopId } = readUserData(userData) ?? {};
  const good = payId ? mgrShop.getShopDataByPayId(payId) : goodOf(shopId);
  if (!good) {
    console.error(`an order is paid, but nothing has its pay id "${payId}"`);
    return;
  }
  // some hosts return numbers as texts
  const orderNumber = Number(sent);
  if (isCount(orderNumber) && mgrShop.paidOrders.includes(orderNumber)) {
    console.warn(`the order ${orderNumber} came once more`);
    return;
  }
  if (bLate) mgrTip.showMsgTip('补发订单...');
  mgrRecord.inOneWrite(() => {
    if (isCount(orderNumber)) mgrShop.paidOrders.push(orderNumber);
    mgrShop.saveRecord();
    payOut({
      bSuccess: true,
      shopId: good.id,
      amount: isCount(amount) ? amount : 1,
      reason: textOf(reason),
      bIgnoreGotTip: false,
      msg: textOf(msg),
    });
  });
}

/** Goods for real money that are not in the host's list. */
export function notSold(list: readonly { payId: string }[]): Record<string, true> {
  const sold = new Set(list.map(({ payId }) => String(payId)));
  const banned: Record<string, true> = {};
  mgrCfg.forDb('shop_template_db', (shopId, { priceUnit, payId }) => {
    if (!priceUnit && payId && !sold.has(String(payId))) banned[shopId] = true;
  });
  return banned;
}
