/*
 * Sends the guide messages of both speed buttons, whichever was tapped, then moves to the merge
 * board.
 */
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { Door } from '../Door';

export default {
  open(hud): void {
    mgrStatics.statisCommonEvent(100800, [0]);
    for (const name of ['buttonSpeed', 'buttonSpeed2'])
      hud.sendMsg('MSG_GUIDE_POINT', { id: `vHudDialog.${name}.click` });
    hud.mergeMove.gotoMerge();
  },
} satisfies Door;
