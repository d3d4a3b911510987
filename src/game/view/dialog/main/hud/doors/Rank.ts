/*
 * Reports event 108002 and opens the ranks with `bDirectClose` set. The door shows if the channel
 * has ranks, and brings no dot of its own.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/rank',
  text: '排行',
  place: 'right',
  order: 2,
  open(): void {
    mgrStatics.statisCommonEvent(108002, [0]);
    mgrDirector.warpDialogWithSmallEffect('vHudRankDialog', { bDirectClose: true });
  },
  isShown: () => mgrChannel.isRankEnabled(),
} satisfies Door;
