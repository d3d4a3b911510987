import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';

/** The rankings that pay a reward for last week's place. */
export const weeklyBoards = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];
