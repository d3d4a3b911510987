/*
 * Lays the strip's games out in a column; everything else, cell size and gap included, comes from
 * GameStrip.
 */
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { withPrefab } from '#zuframework/view/withPrefab';
import { GameStrip } from './GameStrip';

export class vJumpOtherGameBannerItemVertical extends withPrefab(
  GameStrip,
  'node/vJumpOtherGameBannerItemVertical',
) {
  protected override createLayouter(): ReuseLayouterVBox {
    return new ReuseLayouterVBox();
  }
}
