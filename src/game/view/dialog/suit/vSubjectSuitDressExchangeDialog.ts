/*
 * Lists the suits whose parts are exchanged, with the player's amount of the activity currency
 * above them. `SuitPage` does the drawing and asks here for rows, cells and the reaction to a
 * click. A click opens the exchange, and closing that brings the page up to date.
 */
import { Const } from '#game/Const';
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { PartRankCell } from '#game/view/node/dress/PartRankCell';
import { vPartRankExchangeItem } from '#game/view/node/dress/vPartRankExchangeItem';
import { withPrefab } from '#zuframework/view/withPrefab';
import { SuitPage } from './SuitPage';
import { suitsOfExchange } from './suitLists';

/** The suits of a season: their parts are exchanged for its currency. */
export class vSubjectSuitDressExchangeDialog extends withPrefab(
  SuitPage,
  'dialog/vSubjectSuitDressExchangeDialog',
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#showCurrency();
  }

  #showCurrency(): void {
    const amount = mgrPlayer.getItemAmount(Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY);
    this.labelCurrencyActivity.string = mgrPlayer.getFineAmountStr(amount);
  }

  protected override listSuits(): Row<'suit_db'>[] {
    return suitsOfExchange();
  }

  protected override createCell(fOnClick: (partId: number) => void): PartRankCell {
    return vPartRankExchangeItem.with({ fOnClick });
  }

  protected override onClickPart(partId: number): void {
    const fOnDialogClose = () => {
      // The exchange dialog can outlive this one, whose labels and cells must not be touched once
      // it is destroyed.
      if (!this.isValid) return;
      // An exchange may change the balance, the reward and the owned parts, so all three are
      // redrawn, even if the player closed without exchanging.
      this.#showCurrency();
      this.drawReward();
      this.refreshCells();
    };
    this.openExchange(partId, { fOnDialogClose });
  }
}
