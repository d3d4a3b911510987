/*
 * Lays the strip's games out in a row; scrolling, filling and touches come from GameStrip.
 */
import { ReuseLayouterHBox } from '#zuframework/view/list/layouters';
import { withPrefab } from '#zuframework/view/withPrefab';
import { GameStrip } from './GameStrip';

export class vJumpOtherGameBannerItem extends withPrefab(GameStrip, 'node/vJumpOtherGameBannerItem') {
  protected override createLayouter(): ReuseLayouterHBox {
    return new ReuseLayouterHBox();
  }
}
