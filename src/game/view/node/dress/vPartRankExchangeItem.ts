import { mgrCfg } from '#game/manager/core/mgrCfg';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartRankCell } from './PartRankCell';

/** A part and what it costs in the currency of a season. */
export class vPartRankExchangeItem extends withPrefab(PartRankCell, 'node/vPartRankExchangeItem ') {
  /** The prefab's name ends with a blank, too. */
  static viewName = 'vPartRankExchangeItem ';

  protected override showMore(partId: number): void {
    const price = mgrCfg.get('suit_part_activity_exchange_db', partId);
    this.nodePrice.active = !!price;
    if (!price) return;
    this.nodePrice.opacity = 255;
    const currency = mgrCfg.get('item_template_db', price.currencyId);
    if (!currency) {
      console.warn('vPartRankExchangeItem.fillByPartId 无法获取货币itemData');
      return;
    }
    this.spritePriceUnit.loadSpriteFrameAndKeepSize(currency.icon);
    this.labelPrice.string = String(price.currencyAmount);
  }
}
