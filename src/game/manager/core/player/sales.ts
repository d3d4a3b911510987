import { onReset } from '../../../../engine/boot/reset';
import { clock } from '../../../../engine/time/clock';
import type { ItemId } from '../mgrPlayer';

/** A pop-up follows its grant at once; later ones ask what she has seen before. */
const LONGEST_GAP = 100;

let grants: { itemId: ItemId; bSold: boolean; time: number }[] = [];
onReset(() => {
  grants = [];
});

/** Whether what was just granted came as the item itself or as what it sells for. */
export const sales = {
  note(itemId: ItemId, bSold: boolean): void {
    const time = clock.now();
    grants = grants.filter((grant) => time - grant.time < LONGEST_GAP);
    grants.push({ itemId, bSold, time });
  },

  /** Of the oldest grant that has no pop-up yet. */
  take(itemId: ItemId): boolean | undefined {
    const time = clock.now();
    const at = grants.findIndex(
      (grant) => String(grant.itemId) === String(itemId) && time - grant.time < LONGEST_GAP,
    );
    return at < 0 ? undefined : grants.splice(at, 1)[0]!.bSold;
  },
};
