/*
 * Reports event 108003 and opens the mall. It has no condition and no dot of its own.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/shop',
  text: '商城',
  place: 'right',
  order: 3,
  open(): void {
    mgrStatics.statisCommonEvent(108003, [0]);
    mgrDirector.warpDialogWithSmallEffect('vMallDialog');
  },
} satisfies Door;
