import { type ItemId, mgrPlayer } from '../mgrPlayer';
import { mgrTip } from '../mgrTip';

export interface GrantedItem {
  itemId: ItemId;
  amount: number;
}

/** The player owns them at once and sees them one after another. */
export const grantItems = (items: readonly GrantedItem[], reason: string): void => {
  for (const { itemId, amount } of items) {
    mgrPlayer.addItemAmount(itemId, amount, reason);
    mgrTip.addGotItemTip(itemId, amount);
  }
};
