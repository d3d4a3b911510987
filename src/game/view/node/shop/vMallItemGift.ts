import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAvatar } from '../dress/showAvatar';
import { MallItemBase } from './MallItemBase';

const AVATAR_SCALE = 0.46;

/** A pack for real money, as wide as two other goods: she wears its suit in a shop window. */
export class vMallItemGift extends withPrefab(MallItemBase, 'node/vMallItemGift') {
  protected override fill(good: Row<'shop_template_db'>): void {
    const parts = mgrCfg.get('suit_db', good.suitId, 'displayIds') ?? [];
    showAvatar(this.nodeAvatar, parts, { scale: AVATAR_SCALE });
    this.labelDesc.string = good.descs?.[0]?.[0] ?? '';
    this.showMoney(good);
  }
}
