import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';

/** A level can be bought, one suit is in, one place is free. */
export default () => {
  mgrSGameGourd.level = 3;
  const [, , next] = mgrSGameGourd.getExp();
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOURD_EXP_ITEM, next);
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 90_000_000);
  mgrSGameStore.addDressedSuitId(gameIdEnum.gourd, 1, 1001);
  return { gameId: gameIdEnum.gourd };
};
