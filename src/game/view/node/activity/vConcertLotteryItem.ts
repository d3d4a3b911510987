import { Const } from '#game/Const';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { vLotteryItem } from '../quest/vLotteryItem';

/** Clothes that the player owns: unlike other prizes, they are worth nothing a second time. */
export const isOwnedPart = (itemId: ItemId): boolean =>
  mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART && mgrPlayer.getItemAmount(itemId) > 0;

/** A prize on the concert's wheel; clothes that the player has are ticked off. */
export class vConcertLotteryItem extends withPrefab(vLotteryItem, 'node/vConcertLotteryItem') {
  static override waits = ['fillByLotteryId'];

  protected override readonly table = 'concert_lottery_db';
  protected override readonly ring = 'kuang_square';

  override fillByLotteryId(lotteryId: ItemId): void {
    super.fillByLotteryId(lotteryId);
    this.nodeOwnedBgCover.active = isOwnedPart(this.itemId);
  }
}
