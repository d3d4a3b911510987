import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';

/** In the middle of the week. */
export default () => {
  mgrPlayer._playerName = '小汐';
  mgrSGameStore.addSuccessCount(40);
};
