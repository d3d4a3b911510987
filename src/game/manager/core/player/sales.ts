import { onReset } from '#engine/boot/reset';
import { clock } from '#engine/time/clock';
import type { ItemId } from '../mgrPlayer';

/** Milliseconds in which several of an item come together, each with a pop-up of its own. */
const TOGETHER = 100;

let grants: { itemId: ItemId; bSold: boolean; time: number }[] = [];
onReset(() => {
  grants = [];
});

const isSame = (a: ItemId, b: ItemId): boolean => String(a) === String(b);

/** Whether what was just granted came as the item itself or as what it sells for. */
export const sales = {
  note(itemId: ItemId, bSold: boolean): void {
    const time = clock.elapsed();
    // one that came without a pop-up says nothing about the next
    grants = grants.filter((grant) => !isSame(grant.itemId, itemId) || time - grant.time < TOGETHER);
    grants.push({ itemId, bSold, time });
  },

  /** Of the oldest grant that has no pop-up yet, however long its show lasts. */
  take(itemId: ItemId): boolean | undefined {
    const at = grants.findIndex((grant) => isSame(grant.itemId, itemId));
    return at < 0 ? undefined : grants.splice(at, 1)[0]!.bSold;
  },
};
