/*
 * Opens the share dialog, with or without a reward.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { Door } from '../Door';

const PLACE = '2';

export default {
  icon: '2d/sticker/share',
  text: '分享',
  place: 'box',
  order: 3,
  open(): void {
    const bReward = mgrPlayer.canShare();
    // The door may still be in sight after the reward is gone. Then a share without reward is
    // offered, or the tap does nothing.
    if (!bReward && !mgrPlayer.canNoRewardShare()) return;
    mgrDirector.warpDialogWithSmallEffect('vShareShowDialog', {
      bReward,
      fOnClickShare: () => {
        mgrStatics.statisCommonEvent(mgrStatics.SHARED, [1]);
        // Uses the answer from the opening, so the share matches what the dialog was told.
        if (bReward) mgrPlayer.tryShowShare();
        else mgrPlayer.tryNoRewardShare(PLACE);
      },
    });
  },
  isShown: () => mgrPlayer.canShare(),
} satisfies Door;
