/*
 * Shows the price of a card that sells an amount, whether in money or in another currency.
 */
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallItemBase } from './MallItemBase';

/** An amount of a currency, sold for real money or for another currency. */
export abstract class MallAmountBase extends withPrefab(MallItemBase, [
  'node/vMallItemCoin',
  'node/vMallItemStoreReward',
  'node/vMallItemStoreReward2',
  'node/vMallItemStoreReward3',
]) {
  protected showPrice(good: Row<'shop_template_db'>): void {
    const { priceUnit, price } = good;
    this.showMoney(good);
    // A priceUnit of 0 or none means real money: showMoney turns its own node on and this one goes
    // off, so one of the two shows.
    this.nodePriceCurrency.active = !!priceUnit;
    this.labelPriceCurrency.string = `${price}`;
    if (priceUnit) this.spritePriceUnit.loadSpriteFrame(mgrPlayer.getIcon(priceUnit));
  }
}
