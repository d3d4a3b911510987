/*
 * Sets up a state in which the suit dialog has something to show, with four suits owned in full
 * and the first of them already in holder 1 of the gourd game, and returns the context to open it
 * with.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';

const COMPLETE = [1001, 4001, 4002, 2001];

export default () => {
  mgrSGameGourd.level = 3;
  for (const suitId of COMPLETE)
    for (const partId of mgrCfg.get('suit_db', suitId, 'displayIds')) mgrPlayer._setItemAmount(partId, 1);
  mgrSGameStore.addDressedSuitId(gameIdEnum.gourd, 1, 1001);
  return { gameId: gameIdEnum.gourd, index: 1 };
};
