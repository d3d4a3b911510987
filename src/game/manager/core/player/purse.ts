import { onReset } from '#engine/boot/reset';
import { type ItemId, mgrPlayer } from '../mgrPlayer';
import type { ById } from './record';

declare global {
  interface Messages {
    MSG_PURSE_CHANGED: { itemId: ItemId };
  }
}

/** By item: hers already, but a show has yet to reveal it. */
let hidden: ById = {};
/** Gathers what the running change brings. */
let hiding: ById | null = null;
onReset(() => {
  hidden = {};
  hiding = null;
});

const raise = (amounts: ById, itemId: ItemId, by: number): void => {
  amounts[itemId] = (amounts[itemId] ?? 0) + by;
};

/** What screens tell of the player's things: all but the surprise of a show that still runs. */
export const purse = {
  amountOf: (itemId: ItemId): number => Math.max(0, mgrPlayer.getItemAmount(itemId) - (hidden[itemId] ?? 0)),

  note(itemId: ItemId, delta: number): void {
    if (hiding) for (const amounts of [hiding, hidden]) raise(amounts, itemId, delta);
    else mgrPlayer.sendMsg('MSG_PURSE_CHANGED', { itemId });
  },

  /** Screens hear of what `change` brings or takes when the returned function is called. */
  hide(change: () => void): () => void {
    const outer = hiding;
    const brought: ById = {};
    hiding = brought;
    try {
      change();
    } finally {
      hiding = outer;
    }
    return () => {
      for (const [itemId, amount] of Object.entries(brought)) {
        delete brought[itemId];
        raise(hidden, itemId, -amount);
        mgrPlayer.sendMsg('MSG_PURSE_CHANGED', { itemId });
      }
    };
  },
};
