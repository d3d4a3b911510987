/*
 * Sells gold worth a number of minutes of income, with the minutes and the event id set by each
 * subclass. A tap checks the currency and the player's balance, then logs the event, takes the
 * price and grants the gold, in that order.
 */
import { Const } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { grantItems } from '#game/manager/core/player/grantItems';
import { goodOf } from '#game/manager/shop/goods';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { zu } from '#zuframework/utils/zu';
import { MallAmountBase } from './MallAmountBase';

/** Gold: some minutes of income at once. Unlike the other cards, it takes its price itself. */
export abstract class MallStoreRewardBase extends MallAmountBase {
  protected abstract readonly minutes: number;
  protected abstract readonly eventId: number;

  protected override fill(good: Row<'shop_template_db'>): void {
    this.labelName.string = good.name || ' ';
    this.labelAmount.string = mgrPlayer.getFineAmountStr(this.#income());
    this.showPrice(good);
  }

  protected override onClick(): void {
    const { shopId } = this.context;
    // An unknown good gives a unit and price of 0, which then go through the same check of the
    // unit.
    const { priceUnit = 0, price = 0 } = goodOf(shopId) ?? {};
    if (!mgrCfg.get('item_template_db', priceUnit)) {
      console.warn(zu.format('货币单位错误！shopId = %d', shopId));
      return;
    }
    // Having exactly the price is enough; with less, mgrShop is told which currency is short and
    // nothing is taken.
    if (mgrPlayer.getItemAmount(priceUnit) < price) {
      mgrShop.onCostNotEnought(priceUnit);
      return;
    }
    mgrStatics.statisCommonEvent(this.eventId);
    mgrPlayer.addItemAmount(priceUnit, -price, '商城货币购买');
    grantItems([{ itemId: Const.ITEM_ID_GOLD, amount: this.#income() }], '商城_购买');
  }

  #income(): number {
    // With 10 minutes and a rate of 5 this is 60 * 10 * 5 = 3000.
    return 60 * this.minutes * mgrPlayer.getBascRewardGold();
  }
}
