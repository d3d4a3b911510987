/*
 * Adds a price, a selection mark and a click callback to a clothing cell, and leaves the filling
 * to PartGoodBase.
 */
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartGoodBase } from './PartGoodBase';

/** Clothes of the boutique: a tap tries them on. */
export abstract class ShopItemBase extends withPrefab(PartGoodBase, [
  'node/vShopItemDiscount',
  'node/vShopItemNormal',
]) {
  declare context: Context & { fOnClick?: (shopId: number) => void };
  /**
   * A static field hides the inherited one, so fillByShopId has to be named again beside
   * setSelected.
   */
  static override waits = ['fillByShopId', 'setSelected'];

  protected override showPrice({ priceUnit, price }: Row<'shop_template_db'>): void {
    this.labelPrice.string = mgrPlayer.getFineAmountStr(price);
    this.spritePriceIcon.loadSpriteFrame(mgrPlayer.getIcon(priceUnit));
  }

  setSelected(bSelected: boolean): void {
    this.spriteSelected.node.active = bSelected;
  }

  protected override onClick(): void {
    // Reports the id from the last fill, so a reused cell answers for the good it shows now.
    this.context.fOnClick?.(this.shopId);
  }
}
