import { type ItemId, mgrPlayer } from '../mgrPlayer';
import { mgrTip } from '../mgrTip';

export interface GrantedItem {
  itemId: ItemId;
  amount: number;
}

export interface GrantOptions {
  /** The first pop-up may offer more for a video. */
  bOfferVideo?: boolean;
  /** So much gold, where that has been drawn before. */
  externalAdGotAmount?: number;
  /** Runs when the last pop-up has closed, or at once if there is none. */
  onEnd?: () => void;
}

/** Shows a pop-up for each item, one after another. The player has the items already. Only the first may bring an ad. */
export const showGrantedItems = (
  items: readonly GrantedItem[],
  { bOfferVideo, externalAdGotAmount, onEnd }: GrantOptions = {},
): void => {
  for (const [i, { itemId, amount }] of items.entries()) {
    const offer = () => ({
      externalAdGotAmount: bOfferVideo ? mgrPlayer.tryGotAdGotExternalAmount() : externalAdGotAmount,
    });
    const isLast = i === items.length - 1;
    mgrTip.addGotItemTip(itemId, amount, null, {
      ...(i ? { bDisableInt: true } : offer()),
      ...(isLast && { fOnDialogClose: onEnd }),
    });
  }
  if (!items.length) onEnd?.();
};

/** Gives the items without showing them, and returns them. */
export const giveItems = (items: readonly GrantedItem[], reason: string): readonly GrantedItem[] => {
  for (const { itemId, amount } of items) mgrPlayer.addItemAmount(itemId, amount, reason);
  return items;
};

/** Gives the items and shows a pop-up for each. */
export const grantItems = (items: readonly GrantedItem[], reason: string, options?: GrantOptions): void =>
  showGrantedItems(giveItems(items, reason), options);
