import { onReset } from '#engine/boot/reset';
import { clock } from '#engine/time/clock';
import type { ItemId } from '../mgrPlayer';

/** Milliseconds. Grants of one item within this time belong together, and each gets a pop-up of its own. */
const TOGETHER = 100;

let grants: { itemId: ItemId; bSold: boolean; time: number }[] = [];
onReset(() => {
  grants = [];
});

const isSame = (a: ItemId, b: ItemId): boolean => String(a) === String(b);

/** Tells the pop-up of a granted item whether the player got the item itself, or the money that it sells for. */
export const sales = {
  note(itemId: ItemId, bSold: boolean): void {
    const time = clock.elapsed();
    // an older grant that is still here had no pop-up: the next one must not take it for its own
    grants = grants.filter((grant) => !isSame(grant.itemId, itemId) || time - grant.time < TOGETHER);
    grants.push({ itemId, bSold, time });
  },

  /** Called once by each pop-up, which may open long after the grant. undefined if the item was not granted here. */
  take(itemId: ItemId): boolean | undefined {
    const at = grants.findIndex((grant) => isSame(grant.itemId, itemId));
    return at < 0 ? undefined : grants.splice(at, 1)[0]!.bSold;
  },
};
