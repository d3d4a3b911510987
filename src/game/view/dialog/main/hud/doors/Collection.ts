/*
 * Reports event 108004 and opens the collection. The dot is asked for anew at each refresh, and
 * `areDotsLate` notices when it has changed in between.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/collection',
  text: '收藏',
  place: 'right',
  order: 4,
  open(): void {
    mgrStatics.statisCommonEvent(108004, [0]);
    mgrDirector.warpDialogWithSmallEffect('vCollectionDialog');
  },
  dot: () => mgrCollection.isContainBadge(),
} satisfies Door;
