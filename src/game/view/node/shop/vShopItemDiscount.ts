import type { Row } from '#game/manager/core/mgrCfg';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ShopItemBase } from './ShopItemBase';

/** For less than usual, with a flag that says so. */
export class vShopItemDiscount extends withPrefab(ShopItemBase, 'node/vShopItemDiscount') {
  protected override showMore({ discountData }: Row<'shop_template_db'>): void {
    const flag = discountData?.flagTexture ?? '';
    this.spriteFlag.node.opacity = flag ? 255 : 0;
    this.spriteFlag.loadSpriteFrame(flag);
  }
}
