/*
 * Narrows the parent's suit screen to a single suit whose id the subclass supplies. The overrides
 * replace the parent's list, cells, click and share condition, and a click on a part opens its
 * details with buying turned off.
 */
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { PartRankCell } from '#game/view/node/dress/PartRankCell';
import { vPartRankItem } from '#game/view/node/dress/vPartRankItem';
import { SuitPage } from '../suit/SuitPage';

const SHOWN = 7404;

/** Shows the one suit that an activity gives, whichever category is chosen. */
export abstract class AwardPreviewBase extends SuitPage {
  protected abstract readonly suitId: number;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(SHOWN);
  }

  protected override listSuits(): Row<'suit_db'>[] {
    const suit = mgrCfg.get('suit_db', this.suitId);
    // An id that has no row in suit_db gives an empty list, not a list that holds nothing usable.
    return suit ? [suit] : [];
  }

  protected override createCell(fOnClick: (partId: number) => void): PartRankCell {
    return vPartRankItem.with({ fOnClick });
  }

  protected override onClickPart(partId: number): void {
    mgrTip.showItemDetailDialog(partId, 1, { bCanBuy: false });
  }

  protected override canShare(): boolean {
    return mgrPlayer.canNoRewardShare();
  }
}
