import { type ItemId, mgrPlayer } from '../mgrPlayer';
import { mgrTip } from '../mgrTip';

export interface GrantedItem {
  itemId: ItemId;
  amount: number;
}

export interface GrantOptions {
  /** The first pop-up may offer more for a video. */
  bOfferVideo?: boolean;
  /** When the last pop-up has closed; at once when there is none. */
  onEnd?: () => void;
}

/** One after another, for items that the player owns already. Only the first may be followed by an ad. */
export const showGrantedItems = (
  items: readonly GrantedItem[],
  { bOfferVideo, onEnd }: GrantOptions = {},
): void => {
  for (const [i, { itemId, amount }] of items.entries()) {
    const offer = () => bOfferVideo && { externalAdGotAmount: mgrPlayer.tryGotAdGotExternalAmount() };
    const isLast = i === items.length - 1;
    mgrTip.addGotItemTip(itemId, amount, null, {
      ...(i ? { bDisableInt: true } : offer()),
      ...(isLast && { fOnDialogClose: onEnd }),
    });
  }
  if (!items.length) onEnd?.();
};

/** Without a word; what was given comes back. */
export const giveItems = (items: readonly GrantedItem[], reason: string): readonly GrantedItem[] => {
  for (const { itemId, amount } of items) mgrPlayer.addItemAmount(itemId, amount, reason);
  return items;
};

/** The player owns them at once and sees them one after another. */
export const grantItems = (items: readonly GrantedItem[], reason: string, options?: GrantOptions): void =>
  showGrantedItems(giveItems(items, reason), options);
