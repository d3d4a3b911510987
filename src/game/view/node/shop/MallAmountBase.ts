import type { Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallItemBase } from './MallItemBase';

/** So much of a currency, for real money or for another one. */
export abstract class MallAmountBase extends withPrefab(MallItemBase, [
  'node/vMallItemCoin',
  'node/vMallItemStoreReward',
  'node/vMallItemStoreReward2',
  'node/vMallItemStoreReward3',
]) {
  protected showPrice(good: Row<'shop_template_db'>): void {
    const { priceUnit, price } = good;
    this.showMoney(good);
    this.nodePriceCurrency.active = !!priceUnit;
    this.labelPriceCurrency.string = `${price}`;
    if (priceUnit) this.spritePriceUnit.loadSpriteFrame(mgrPlayer.getIcon(priceUnit));
  }
}
