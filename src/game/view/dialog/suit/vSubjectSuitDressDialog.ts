/*
 * Lists the suits of one category, or those of the activity when `bActivity` is set. The page
 * itself comes from `SuitPage`; the overrides here supply its rows, its cells and the answer to a
 * click on a part. That answer differs by mode: activity parts go to the exchange, others to an
 * item detail dialog that can't sell them. Guide messages carry this dialog's name as a prefix.
 */
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { PartRankCell } from '#game/view/node/dress/PartRankCell';
import { vPartRankItem } from '#game/view/node/dress/vPartRankItem';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { goBack } from './goBack';
import { SuitPage, type SuitPageContext } from './SuitPage';
import { suitsOfActivity, suitsOfCategory } from './suitLists';

const EVENTS = [100603, 100604, 100605, 100606];

interface SuitDressContext extends SuitPageContext {
  /** Shows the season's suits instead, whose parts are exchanged. */
  bActivity?: boolean;
}

/** The suits of a category; a part tells where it is won. */
export class vSubjectSuitDressDialog extends withPrefab(SuitPage, 'dialog/vSubjectSuitDressDialog') {
  declare context: SuitDressContext;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // A missing category counts as 1 and reports 100603, category 4 reports 100606. A number
    // outside 1 to 4 finds no entry and reports nothing.
    const event = EVENTS[(this.context.category ?? 1) - 1];
    if (event) mgrStatics.statisCommonEvent(event);
  }

  protected override listSuits(): Row<'suit_db'>[] {
    return this.context.bActivity ? suitsOfActivity() : suitsOfCategory(this.selectedSubjectId);
  }

  protected override createCell(fOnClick: (partId: number) => void): PartRankCell {
    return vPartRankItem.with({ fOnClick });
  }

  protected override onClickPart(partId: number): void {
    if (this.context.bActivity) {
      this.openExchange(partId);
      return;
    }
    // Holds the name of the view where the part is won, but only while the player has none of it.
    // For an owned part it is false, and the spread below then adds no `showJump` key.
    const showJump =
      !mgrPlayer.getItemAmount(partId) && mgrCfg.get('cosmetic_part_db', partId, 'gotJumpViewName');
    mgrTip.showItemDetailDialog(partId, 1, { bCanBuy: false, ...(showJump && { showJump }) });
  }

  protected override canShare(): boolean {
    return mgrPlayer.canNoRewardShare();
  }

  protected override tellGuide(step: string, more?: object): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `vSubjectSuitDressDialog.${step}`, ...more });
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    this.tellGuide('buttonClose.click');
    goBack(this);
  }
}
