import type { Row } from '#game/manager/core/mgrCfg';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallItemBase } from './MallItemBase';

/** A pack for real money. */
export class vMallItemGift extends withPrefab(MallItemBase, 'node/vMallItemGift') {
  protected override fill(good: Row<'shop_template_db'>): void {
    this.spriteIcon.loadSpriteFrame(good.icons?.[0]?.[0]);
    this.labelDesc.string = good.descs?.[0]?.[0] ?? '';
    this.showMoney(good);
  }
}
