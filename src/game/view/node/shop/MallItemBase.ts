/*
 * Ties a mall card to the good whose shopId is in its context. When the prefab is loaded the good
 * is looked up and handed to the subclass's fill; a tap goes through onClick, which passes the
 * shopId to the owner's callback unless a subclass overrides it.
 */
import type { Row } from '#game/manager/core/mgrCfg';
import { goodOf } from '#game/manager/shop/goods';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface MallItemContext extends Context {
  shopId: number;
  fOnClickBuy?: (shopId: number) => void;
}

/** A card of the mall. */
export abstract class MallItemBase extends withPrefab(ViewBase, [
  'node/vMallItemCoin',
  'node/vMallItemGift',
  'node/vMallItemStoreReward',
  'node/vMallItemStoreReward2',
  'node/vMallItemStoreReward3',
]) {
  declare context: MallItemContext;

  protected abstract fill(good: Row<'shop_template_db'>): void;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const good = goodOf(this.context.shopId);
    // For an unknown shopId fill is not called, so a subclass can rely on having a good.
    if (good) this.fill(good);
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.onClick();
  }

  protected onClick(): void {
    this.context.fOnClickBuy?.(this.context.shopId);
  }

  /** The price, if it is real money. */
  protected showMoney({ priceUnit, price }: Row<'shop_template_db'>): void {
    this.nodePriceMoney.active = !priceUnit;
    this.labelPriceMoney.string = `${price}`;
  }
}
