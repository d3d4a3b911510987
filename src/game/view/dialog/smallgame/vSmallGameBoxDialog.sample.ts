import { mgrDirector } from '#game/manager/core/mgrDirector';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';

/** The main screen would be seen through the track. */
export default () => {
  mgrDirector.closeAllDialog();
  return { gameId: gameIdEnum.box, stageId: 1, bImmediately: true };
};
