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

const offerRankRewards = (): void => {
  const bRanked = BOARDS.some((board) => board.getLastWeekRank() !== 0);
  if (bRanked) mgrDirector.warpDialogWithSmallEffect('vPvpDailyRewardDialog');
};

/** When the game starts, or wakes: what the boards have earned meanwhile, then what last week's ranks pay. */
export const tryPopDailyReward = (hud: vHudDialog, bFromSplash = false): void => {
  if (hud.bClosing) return;
  const bBeginner = mgrGuide.isGuiding() || mgrMerge.getLevelByType(CPartType.DRESS) < FIRST_LEVEL;
  if (bBeginner || !bFromSplash) return;
  const { amount = 0, time = 0 } = mgrMerge.tryGetOfflineRewardData() ?? {};
  if (!(amount > 0)) {
    offerRankRewards();
    return;
  }
  const welcome = () =>
    mgrDirector.warpDialogWithSmallEffect('vOfflineRewardDialog', {
      amount,
      time,
      bDisableInt: true,
      fOnSeen: (bLong: boolean) => {
        if (hud.bClosing) return;
        offerRankRewards();
        if (bLong && mgrDirector.isAlone(hud)) tellWhatGoldIsFor(hud);
      },
    });
  // it lies above what the router adds in the same frame
  Timer.callLater(0, welcome, hud);
};
