import { calendar } from '#engine/time/calendar';
import { withRecord } from '#zuframework/manager/withRecord';
import { listLike } from '#zuframework/utils/readRecord';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { mgrAlu } from '../core/mgrAlu';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrTip } from '../core/mgrTip';
import type { PayInfo } from '../core/sdk/channelInfo';
import * as goods from './shop/goods';
import * as payments from './shop/payments';
import * as router from './shop/router';

interface PayPoint {
  payCode: string;
  price: number | string;
  proName: string;
}

/** Seconds from the start of the program. */
const DIAMOND_GIFT_TIME = 7200;
const MALL_PARTS_CATEGORY = 2;
const MALL_PARTS = 6;
const MALL_PARTS_TIME = 4 * 3600;

/** Everything that is sold. Screens list goods and ask for a purchase; each purchase is told as `MSG_ITEM_BUY_SUCCESSED`. */
export class mgrShop extends withRecord('shop', {
  /** The clothes of the mall change then. */
  mallPartRefreshCompleteTime: 0,
  mallShopIds: listLike(0),
  /** Numbers of the orders that were paid out. */
  paidOrders: listLike(0),
}) {
  static override place = 17;

  /** What the host can't sell. */
  static banShopIds: Record<string, true> = {};
  static diamondGiftRemainTime = 0;
  static sdkPayInfo: Record<string, PayPoint> = {};

  static override onLoad(): void {
    super.onLoad();
    this.banShopIds = {};
    this.sdkPayInfo = {};
    this.diamondGiftRemainTime = DIAMOND_GIFT_TIME;
    Timer.callLoop(1, () => {
      if (this.diamondGiftRemainTime > 0) this.diamondGiftRemainTime--;
    });
    this.registerListeners({
      MSG_SDK_PAY_RESULT: (result) => payments.onPayResult(result),
      MSG_SDK_PRE_PAY_RESULT: (result) => payments.onPayResult(result, true),
      MSG_SDK_PAY_INFO: (list) => this.onReceiveSdkPayInfo(list),
    });
  }

  static override cutTimes(): void {
    this.mallPartRefreshCompleteTime = Tools.cutTime(this.mallPartRefreshCompleteTime, MALL_PARTS_TIME);
    this.tryGenMallParts();
  }

  // ---- goods ----

  /** Whether it may be bought now; goods for a video only have a chance, drawn at each call. */
  static isShopItemCanBuy = goods.canBuy;
  static getCanbuyShopItemListByCategory(categories?: readonly number[] | null): Row<'shop_template_db'>[] {
    return goods.listGoods(categories, ({ id }) => goods.canBuy(id));
  }
  static getAllShopItemListByCategory(categories?: readonly number[] | null): Row<'shop_template_db'>[] {
    return goods.listGoods(categories, ({ aluId }) => mgrAlu.check(aluId));
  }
  /** Nothing for goods without real money. */
  static getShopDataByPayId(payId: ItemId): Row<'shop_template_db'> | undefined {
    if (!payId) return undefined;
    const rows = Object.values(mgrCfg.getDb('shop_template_db') ?? {});
    return rows.find((good) => String(good.payId) === String(payId));
  }

  // ---- prices; the unit 0 is real money, any other one an item ----

  static getPrice = goods.priceOf;
  static formatPrice = goods.formatPrice;
  static getFormattedPrice(shopId: ItemId, units = 1): string {
    return goods.formatPrice(...goods.priceOf(shopId, units));
  }
  static formatPriceByCosts = goods.formatCosts;
  static checkCostItemsAllEnough = goods.areAllEnough;

  // ---- buying ----

  /** Takes all of them, or nothing when one is short. */
  static tryCostByItems(costs: readonly goods.Cost[], reason: string): boolean {
    const needed = new Map<string, number>();
    for (const [itemId, amount] of costs) {
      if (!mgrCfg.get('item_template_db', itemId)) return false;
      // it may stand there twice
      const all = amount + (needed.get(String(itemId)) ?? 0);
      needed.set(String(itemId), all);
      if (mgrPlayer.getItemAmount(itemId) < all) {
        this.onCostNotEnought(itemId);
        return false;
      }
    }
    for (const [itemId, amount] of costs) mgrPlayer.addItemAmount(itemId, -amount, reason);
    return true;
  }

  /** Takes the price and pays out, or asks the host for the payment. Whether it is still sold is for the screens to know. */
  static requestBuy(shopId: ItemId, units = 1, reason = '', bIgnoreGotTip = false): void {
    if (!goods.goodOf(shopId)) return;
    // nothing is free because none of it was asked for
    const amount = units || 1;
    const request = { bSuccess: false, shopId, amount, reason, bIgnoreGotTip, msg: '' };
    const [priceUnit, total] = this.getPrice(shopId, amount);
    if (!priceUnit) {
      payments.openPayment(request);
    } else if (!mgrCfg.get('item_template_db', priceUnit)) {
      mgrTip.showMsgTip(zu.format('货币单位错误！shopId = %d', shopId));
    } else if (mgrPlayer.getItemAmount(priceUnit) >= total) {
      mgrPlayer.addItemAmount(priceUnit, -total, reason);
      this.onResponseBuy({ ...request, bSuccess: true });
    } else {
      this.onCostNotEnought(priceUnit);
    }
  }

  static onResponseBuy = payments.payOut;

  /** Says what is short, and offers a way to more of it. */
  static onCostNotEnought(itemId: ItemId): void {
    const name = mgrCfg.get('item_template_db', itemId, 'name');
    mgrTip.showMsgTip(`[${name}]不足`);
    this.showRouterTargetWithDialog(itemId, `${name}不足`);
  }

  /** What the host can sell; prices in yuan. */
  static onReceiveSdkPayInfo(list: readonly PayInfo[]): void {
    this.banShopIds = payments.notSold(list);
    this.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId: 0 });
  }

  static setSdkPayInfo(points: Record<string, PayPoint>): void {
    for (const { payCode, price, proName } of Object.values(points))
      this.sdkPayInfo[payCode] = { payCode, price, proName };
  }

  // ---- offers for a place or a shortage ----

  static getRouterData = router.routerRow;
  static calcRouterTarget = router.pickTarget;
  static getRouterAllTargetIds = router.allTargetIds;
  /** The offer finds `shopId` and `reason` in its context. */
  static showRouterTargetWithDialog(routerId: ItemId, reason: string, context: Context = {}): boolean {
    return router.openOffer(this.calcRouterTarget(routerId), routerId, reason, context);
  }

  // ---- what lasts for a time ----

  /** New clothes for the mall, once their time is up. */
  static tryGenMallParts(bForce = false): void {
    const now = Tools.time();
    if (!bForce && now < this.mallPartRefreshCompleteTime) return;
    const parts = this.getCanbuyShopItemListByCategory([MALL_PARTS_CATEGORY]);
    // those that lie there already come last
    const byNews = [false, true].map((bShown) =>
      parts.filter(({ id }) => this.mallShopIds.includes(id) === bShown),
    );
    const draw = byNews.flatMap((rows) => Tools.randomGotArrayDatas(rows, MALL_PARTS));
    this.mallShopIds = draw.slice(0, MALL_PARTS).map(({ id }) => id);
    this.mallPartRefreshCompleteTime = now + MALL_PARTS_TIME;
    this.saveRecord();
  }

  /** Whether a new draw would bring anything else. */
  static hasNewMallParts(): boolean {
    const parts = this.getCanbuyShopItemListByCategory([MALL_PARTS_CATEGORY]);
    return parts.some(({ id }) => !this.mallShopIds.includes(id));
  }

  static getMallShopDatas(): Row<'shop_template_db'>[] {
    return this.mallShopIds.filter((id) => goods.canBuy(id)).map((id) => goods.goodOf(id)!);
  }

  static getMallPartRefreshCompleteTime(): number {
    return Math.max(0, this.mallPartRefreshCompleteTime - Tools.time());
  }

  static getDiamondGiftRemainTime(): number {
    return this.diamondGiftRemainTime;
  }

  /** Seconds; the goods for less last until midnight. */
  static getDiscountRemainTime(): number {
    const now = Tools.time();
    return Math.max(0, calendar.nextMidnight(now) - now);
  }
}
