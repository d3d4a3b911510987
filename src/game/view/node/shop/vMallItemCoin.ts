/*
 * Fills a card from the first entries of the good's lists.
 */
import type { Row } from '#game/manager/core/mgrCfg';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallAmountBase } from './MallAmountBase';

/** Diamonds. */
export class vMallItemCoin extends withPrefab(MallAmountBase, 'node/vMallItemCoin') {
  protected override fill(good: Row<'shop_template_db'>): void {
    // The first entry of icons is a pair of picture and flag; without a flag the flag's node is
    // switched off. The amount below is the second value of the first item.
    const [icon, flag] = good.icons?.[0] ?? [];
    this.spriteIcon.loadSpriteFrame(icon);
    this.spriteFlag.node.active = !!flag;
    this.spriteFlag.loadSpriteFrame(flag);
    this.labelName.string = '';
    this.labelAmount.string = `${good.items?.[0]?.[1] ?? ''}`;
    this.showPrice(good);
  }
}
