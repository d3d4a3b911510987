import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { weeklyBoards } from '#game/view/dialog/contest/rank/weeklyBoards';
import { Timer } from '#zuframework/utils/Timer';
import type { vHudDialog } from '../vHudDialog';
import { registerGuideNodes } from './guidePoints';

/** Until a board has this level the game has hardly begun, and nothing is offered. */
const FIRST_LEVEL = 2;

/** 咕咕 explains it the first time. */
const tellWhatGoldIsFor = (hud: vHudDialog): void => {
  registerGuideNodes(hud);
  hud.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.goldOfAbsenceTaken' });
};

const isRanked = (): boolean => weeklyBoards.some((board) => board.getLastWeekRank() !== 0);

/**
 * Welcomes the player when she comes home or wakes up the phone: first the gold that the merge boards have earned meanwhile,
 * then the rewards for last week's ranks. False when there is neither. `fOnWelcomed` runs after the gold if no ranks are
 * rewarded.
 */
export const tryPopDailyReward = (hud: vHudDialog, fOnWelcomed?: () => void): boolean => {
  if (hud.bClosing || mgrGuide.isGuiding()) return false;
  if (!mgrMerge.typeList.some((type) => mgrMerge.getLevelByType(type) >= FIRST_LEVEL)) return false;
  const { amount = 0, time = 0 } = mgrMerge.tryGetOfflineRewardData() ?? {};
  if (!(amount > 0)) {
    const bRanked = isRanked();
    if (bRanked) mgrDirector.warpDialogWithSmallEffect('vPvpDailyRewardDialog');
    return bRanked;
  }
  const welcome = () =>
    mgrDirector.warpDialogWithSmallEffect('vOfflineRewardDialog', {
      amount,
      time,
      bDisableInt: true,
      // on a bad network the dialog may never come: gold that has not been taken is offered again
      fOnDialogClose: mgrMerge.returnOfflineReward,
      fOnSeen: (bLong: boolean) => {
        if (isRanked()) {
          // she may have opened a door meanwhile
          hud.offerRewardsSoon();
          return;
        }
        if (hud.bClosing || !mgrDirector.isAlone(hud)) return;
        if (bLong) tellWhatGoldIsFor(hud);
        fOnWelcomed?.();
      },
    });
  // one frame later, so that it lies above a lesson that begins now
  Timer.callLater(0, welcome, hud);
  return true;
};
