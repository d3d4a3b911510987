import { CPartType } from '#game/Const';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { Timer } from '#zuframework/utils/Timer';
import type { vHudDialog } from '../vHudDialog';
import { registerGuideNodes } from './guidePoints';

const BOARDS = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];
/** Of the dresses: below it she has hardly begun. */
const FIRST_LEVEL = 2;

/** 咕咕 does it once. */
const tellWhatGoldIsFor = (hud: vHudDialog): void => {
  registerGuideNodes(hud);
  hud.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.goldOfAbsenceTaken' });
};

/** True when there are any. */
const offerRankRewards = (): boolean => {
  const bRanked = BOARDS.some((board) => board.getLastWeekRank() !== 0);
  if (bRanked) mgrDirector.warpDialogWithSmallEffect('vPvpDailyRewardDialog');
  return bRanked;
};

/**
 * When the game starts, or wakes: what the boards have earned meanwhile, then what last week's ranks pay. False when there
 * is nothing. `fOnWelcomed` comes after the gold, unless ranks pay, too.
 */
export const tryPopDailyReward = (
  hud: vHudDialog,
  bFromSplash = false,
  fOnWelcomed?: () => void,
): boolean => {
  if (hud.bClosing) return false;
  const bBeginner = mgrGuide.isGuiding() || mgrMerge.getLevelByType(CPartType.DRESS) < FIRST_LEVEL;
  if (bBeginner || !bFromSplash) return false;
  const { amount = 0, time = 0 } = mgrMerge.tryGetOfflineRewardData() ?? {};
  if (!(amount > 0)) return offerRankRewards();
  const welcome = () =>
    mgrDirector.warpDialogWithSmallEffect('vOfflineRewardDialog', {
      amount,
      time,
      bDisableInt: true,
      // over a bad network it may never come; what she has taken is paid by then
      fOnDialogClose: mgrMerge.returnOfflineReward,
      fOnSeen: (bLong: boolean) => {
        if (hud.bClosing || offerRankRewards() || !mgrDirector.isAlone(hud)) return;
        if (bLong) tellWhatGoldIsFor(hud);
        fOnWelcomed?.();
      },
    });
  // it lies above a lesson that begins in the same frame
  Timer.callLater(0, welcome, hud);
  return true;
};
