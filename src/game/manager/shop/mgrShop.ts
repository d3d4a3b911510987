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
import * as goods from './goods';
import * as payments from './payments';
import * as router from './router';

interface PayPoint {
  payCode: string;
  price: number | string;
  proName: string;
}

/** Seconds after the start of the game. */
const DIAMOND_GIFT_TIME = 7200;
const MALL_PARTS_CATEGORY = 2;
const MALL_PARTS = 6;
const MALL_PARTS_TIME = 4 * 3600;

/** Everything that is sold. Screens list the goods and call `requestBuy`; every purchase sends `MSG_ITEM_BUY_SUCCESSED`. */
export class mgrShop extends withRecord('shop', {
  /** When the mall gets new clothes. */
  mallPartRefreshCompleteTime: 0,
  mallShopIds: listLike(0),
  /** Numbers of the orders whose goods were delivered. */
  paidOrders: listLike(0),
}) {
  static override place = 17;

  /** Goods for real money that the host can't sell. */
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

  /** Whether the player can buy it now. For goods that cost a video each call draws a chance. */
  static isShopItemCanBuy = goods.canBuy;
  static getCanbuyShopItemListByCategory(categories?: readonly number[] | null): Row<'shop_template_db'>[] {
    return goods.listGoods(categories, ({ id }) => goods.canBuy(id));
  }
  static getAllShopItemListByCategory(categories?: readonly number[] | null): Row<'shop_template_db'>[] {
    return goods.listGoods(categories, ({ aluId }) => mgrAlu.check(aluId));
  }
  /** The good with that pay id. Only goods for real money have one. */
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

  /** Takes all the items, or none if the player lacks one. */
  static tryCostByItems(costs: readonly goods.Cost[], reason: string): boolean {
    const needed = new Map<string, number>();
    for (const [itemId, amount] of costs) {
      if (!mgrCfg.get('item_template_db', itemId)) return false;
      // the list may name an item twice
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

  /** Takes the price and delivers, or asks the host for the payment. Screens have to check `isShopItemCanBuy` before. */
  static requestBuy(shopId: ItemId, units = 1, reason = '', bIgnoreGotTip = false): void {
    if (!goods.goodOf(shopId)) return;
    // 0 units would be free, so they count as one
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

  /** Tells the player what she lacks, and offers a way to get more of it. */
  static onCostNotEnought(itemId: ItemId): void {
    const name = mgrCfg.get('item_template_db', itemId, 'name');
    mgrTip.showMsgTip(`[${name}]不足`);
    this.showRouterTargetWithDialog(itemId, `${name}不足`);
  }

  /** The goods that the host can sell, with prices in yuan. */
  static onReceiveSdkPayInfo(list: readonly PayInfo[]): void {
    this.banShopIds = payments.notSold(list);
    this.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId: 0 });
  }

  static setSdkPayInfo(points: Record<string, PayPoint>): void {
    for (const { payCode, price, proName } of Object.values(points))
      this.sdkPayInfo[payCode] = { payCode, price, proName };
  }

  // ---- offers that open in certain places, or when the player lacks something ----

  static getRouterData = router.routerRow;
  static calcRouterTarget = router.pickTarget;
  static getRouterAllTargetIds = router.allTargetIds;
  /** Draws an offer and opens it. Its context gets `shopId` and `reason`. */
  static showRouterTargetWithDialog(routerId: ItemId, reason: string, context: Context = {}): boolean {
    return router.openOffer(this.calcRouterTarget(routerId), routerId, reason, context);
  }

  // ---- goods that change with time ----

  /** Puts new clothes into the mall when it is time. */
  static tryGenMallParts(bForce = false): void {
    const now = Tools.time();
    if (!bForce && now < this.mallPartRefreshCompleteTime) return;
    const parts = this.getCanbuyShopItemListByCategory([MALL_PARTS_CATEGORY]);
    const isShown = ({ id }: Row<'shop_template_db'>) => this.mallShopIds.includes(id);
    const draw = (rows: Row<'shop_template_db'>[]) => Tools.randomGotArrayDatas(rows, MALL_PARTS);
    // clothes that are in the mall already only fill up the rest
    const drawn = [...draw(parts.filter((part) => !isShown(part))), ...draw(parts.filter(isShown))];
    this.mallShopIds = drawn.slice(0, MALL_PARTS).map(({ id }) => id);
    this.mallPartRefreshCompleteTime = now + MALL_PARTS_TIME;
    this.saveRecord();
  }

  /** Whether there are clothes that are not in the mall now. */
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

  /** Seconds until midnight, when the discounts end. */
  static getDiscountRemainTime(): number {
    const now = Tools.time();
    return Math.max(0, calendar.nextMidnight(now) - now);
  }
}
