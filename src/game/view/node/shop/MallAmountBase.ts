import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import { Sprite } from '../../../../engine/ui/Sprite';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import type { Row } from '../../../manager/core/mgrCfg';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { MallItemBase } from './MallItemBase';

/** So much of a currency, for real money or for another one. */
export abstract class MallAmountBase extends withPrefab(MallItemBase, null, {
  CC_labelAmount: Label,
  CC_labelName: Label,
  CC_labelPriceCurrency: Label,
  CC_nodePriceCurrency: Node,
  CC_spritePriceUnit: Sprite,
}) {
  protected showPrice(good: Row<'shop_template_db'>): void {
    const { priceUnit, price } = good;
    this.showMoney(good);
    this.nodePriceCurrency.active = !!priceUnit;
    this.labelPriceCurrency.string = `${price}`;
    if (priceUnit) this.spritePriceUnit.loadSpriteFrame(mgrPlayer.getIcon(priceUnit));
  }
}
