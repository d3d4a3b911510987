/*
 * Wraps finishStage with what follows a duel: the items that count duels joined and won, and the
 * player's row on the board. It also names the dialogs for the lobby and the result.
 */
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '../mgrPkMirror';
import type { PkMirrorResult } from './finishStage';

const REASON = '任务物品';

/** Records a duel with its rewards, task counts and the player's row on the board. Used by all kinds of duels. */
export const recordDuel = (
  stageId: number | string,
  bWon: boolean,
  avatar: sAvatar,
  weight: number,
  rmbCustAmount?: number | null,
): PkMirrorResult => {
  const result = mgrPkMirror.finishStage(stageId, bWon, rmbCustAmount);
  mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_PKMIRROR_JOIN, 1, REASON);
  // Asks the settled result, not bWon, because finishStage can turn a loss into a win.
  if (result.bSuccess) mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_PKMIRROR_WIN, 1, REASON);
  // Comes after finishStage so that the row includes a star just won.
  mgrPkMirror.replacePlayerData(avatar.serializeToText(), weight, mgrPkMirror.getStarNum());
  return result;
};

export const duelResultName = () =>
  mgrPkMirror.isPkMirrorActivityOpen() ? 'vPkMirrorActivityResultDialog' : 'vPkMirrorResultDialog';

export const duelLobbyName = () =>
  mgrPkMirror.isPkMirrorActivityOpen() ? 'vPkMirrorActivityDialog' : 'vPkMirrorDialog';
