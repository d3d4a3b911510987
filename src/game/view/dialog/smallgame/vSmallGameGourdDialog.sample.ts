/*
 * Names the player and returns the gourd game's context for stage 2.
 */
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';

export default () => {
  mgrPlayer._playerName = '小汐';
  return { gameId: gameIdEnum.gourd, stageId: 2 };
};
