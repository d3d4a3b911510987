/*
 * Shows a part by its own id, as owned or as locked with a price. It uses showPart of the base
 * class but not fillByShopId, because an owned part or one without a good must still be drawn. A
 * purchase message fills it again.
 */
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { goodOf } from '#game/manager/shop/goods';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartGoodBase } from './PartGoodBase';

/** A piece to wish for: owned, or to be had for its price. */
export class vWishExchangePart extends withPrefab(PartGoodBase, 'node/vWishExchangePart') {
  declare context: Context & { fOnClick?: (partId: number) => void };
  static override waits = ['fillByPartId'];

  partId = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.registerListeners({
      // The message's shopId isn't read, so any purchase refills the cell; a partId of 0 means it
      // was never filled.
      MSG_ITEM_BUY_SUCCESSED: () => this.partId && this.fillByPartId(this.partId),
    });
  }

  fillByPartId(partId: number): void {
    this.partId = partId;
    this.showPart(partId);
    const bOwned = mgrPlayer.getItemAmount(partId) > 0;
    // The part's id serves as its shop id here.
    const good = goodOf(partId);
    this.labelOwned.node.active = bOwned;
    this.spriteLockFlag.node.active = !bOwned;
    // A part that isn't owned and has no good shows the lock without a price.
    this.nodePrice.active = !bOwned && !!good;
    if (good) this.showPrice(good);
  }

  protected override showPrice({ priceUnit, price }: Row<'shop_template_db'>): void {
    this.labelPrice.string = mgrPlayer.getFineAmountStr(price);
    this.spritePriceIcon.loadSpriteFrame(mgrPlayer.getIcon(priceUnit));
  }

  protected override onClick(): void {
    this.context.fOnClick?.(this.partId);
  }
}
