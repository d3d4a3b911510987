/*
 * Fills a cell with a piece of clothing that is for sale. fillByShopId finds the good, takes the
 * part from its first item, draws it with showPart and then calls showPrice and showMore of the
 * subclass, in that order. A subclass can also call showPart alone, when it has a part id and no
 * good.
 */
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { goodOf, isPriceShown } from '#game/manager/shop/goods';
import type { TouchLike } from '#zuframework/utils/Tools';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showLevel, type vLevelBar } from '../core/vLevelBar';

/** A piece of clothing that is sold. */
export abstract class PartGoodBase extends withPrefab(ViewBase, [
  'node/vMallItemPart',
  'node/vShopItemDiscount',
  'node/vShopItemNormal',
  'node/vWishExchangePart',
]) {
  static override waits = ['fillByShopId'];

  shopId = 0;
  levelBar!: vLevelBar;

  protected abstract showPrice(good: Row<'shop_template_db'>): void;
  /**
   * Optional hook for what a subclass adds; it runs last, when the part and the price are drawn.
   */
  protected showMore(_good: Row<'shop_template_db'>, _part: Row<'cosmetic_part_db'>): void {}

  fillByShopId(shopId: number): void {
    this.shopId = shopId;
    // Hidden first, so that a reused cell whose new good is unknown or isn't clothing doesn't keep
    // the old price.
    this.nodePrice.active = false;
    const good = goodOf(shopId);
    // The first id of the first item: items of [[17009, 1]] give 17009.
    const part = good && this.showPart(good.items?.[0]?.[0]);
    if (!part) return;
    this.nodePrice.active = isPriceShown(good);
    this.showPrice(good);
    this.showMore(good, part);
  }

  /** Its picture, its stars and the colour of their number; nothing for other things than clothes. */
  protected showPart(partId: number): Row<'cosmetic_part_db'> | null {
    const part: Row<'cosmetic_part_db'> | null = mgrCfg.get('cosmetic_part_db', partId) ?? null;
    if (!part) return null;
    this.spriteBg.loadSpriteFrame(`2d/ui/slot-${part.level || 1}`);
    // a recycled cell must not show what it held before
    if (this.spriteIcon._sprite_frame_url !== part.icon) this.spriteIcon.spriteFrame = null;
    this.spriteIcon.loadSpriteFrame(part.icon);
    // Set before showMore is called, so subclasses may change the bar there.
    this.levelBar = showLevel(this.nodeLevel, partId);
    return part;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.onClick();
  }

  protected abstract onClick(): void;
}
