/*
 * Prepares a named player with forty wins and returns a won gourd stage as the dialog's context.
 */
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';

/** A game just won. */
export default () => {
  mgrPlayer._playerName = '小汐';
  mgrSGameStore.addSuccessCount(40);
  return mgrSGameGourd.finishStage(2, true);
};
