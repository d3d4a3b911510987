import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';

/** The live room needs the 3D stage, so the main screen has to close. */
export default () => {
  mgrDirector.closeAllDialog();
  if (!mgrPlayer.getName()) mgrPlayer.setName('小汐');
  return { playerData: mgrOfflinePvp.getRandomPvpDatas(1)[0] };
};
