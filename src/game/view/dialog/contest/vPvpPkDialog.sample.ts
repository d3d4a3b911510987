import { mgrOfflinePvp } from '../../../manager/contest/mgrOfflinePvp';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';

/** The room is on the stage, so the main screen must go. */
export default () => {
  mgrDirector.closeAllDialog();
  if (!mgrPlayer.getName()) mgrPlayer.setName('小汐');
  return { playerData: mgrOfflinePvp.getRandomPvpDatas(1)[0] };
};
