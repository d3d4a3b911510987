/*
 * Adds to a clothing cell a price split into number and unit, a smaller level bar and the tags of
 * the part's subjects. The base class does the filling and calls the methods here; a tap reports
 * the shopId to the owner.
 */
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartGoodBase } from './PartGoodBase';

const LEVEL_SCALE = 0.8;
const TAG = { scale: 0.6, gap: 8 };

/** One of the six pieces of the mall. */
export class vMallItemPart extends withPrefab(PartGoodBase, 'node/vMallItemPart') {
  declare context: Context & { fOnClickBuy?: (shopId: number) => void };

  protected override showPrice({ priceUnit, price }: Row<'shop_template_db'>): void {
    const { amount, unit } = mgrPlayer.getItemAmountInfo(price);
    this.labelPrice.string = `${amount}`;
    this.labelPriceCount.string = unit;
    this.spritePriceUnit.loadSpriteFrame(mgrPlayer.getIcon(priceUnit));
  }

  protected override showMore(
    _good: Row<'shop_template_db'>,
    { topSubjectIds }: Row<'cosmetic_part_db'>,
  ): void {
    // Relies on showPart having set levelBar earlier in the same fill.
    this.levelBar.setScale(LEVEL_SCALE);
    // Old tags go first, or a reused cell would gather those of each part it has shown.
    this.nodeSubject.destroyAllChildren();
    mgrStage.addSubjectNodes(topSubjectIds, this.nodeSubject, TAG.scale, TAG.gap);
  }

  protected override onClick(): void {
    this.context.fOnClickBuy?.(this.shopId);
  }
}
