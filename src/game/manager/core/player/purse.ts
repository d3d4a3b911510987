import { onReset } from '#engine/boot/reset';
import { type ItemId, mgrPlayer } from '../mgrPlayer';
import { addTo, type ById } from './record';

declare global {
  interface Messages {
    MSG_PURSE_CHANGED: { itemId: ItemId };
  }
}

/** Amounts that the player has won but should not see yet, by item. */
let hidden: ById = {};
/** While `hide` runs its change: what that has brought so far. */
let brought: ById | null = null;
onReset(() => {
  hidden = {};
  brought = null;
});

/** The amounts that screens show. A prize stays out of them until the show in which it was won has revealed it. */
export const purse = {
  amountOf: (itemId: ItemId): number => Math.max(0, mgrPlayer.getItemAmount(itemId) - (hidden[itemId] ?? 0)),

  note(itemId: ItemId, delta: number): void {
    if (brought) for (const amounts of [brought, hidden]) addTo(amounts, itemId, delta);
    else mgrPlayer.sendMsg('MSG_PURSE_CHANGED', { itemId });
  },

  /** Hides from all screens what `change` gives or takes. The returned function reveals it. */
  hide(change: () => void): () => void {
    const outer = brought;
    const own: ById = {};
    brought = own;
    try {
      change();
    } finally {
      brought = outer;
    }
    return () => {
      for (const [itemId, amount] of Object.entries(own)) {
        delete own[itemId];
        addTo(hidden, itemId, -amount);
        mgrPlayer.sendMsg('MSG_PURSE_CHANGED', { itemId });
      }
    };
  },
};
