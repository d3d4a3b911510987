/*
 * Builds a sample context: a doll dressed from the first contest record. At least one record must
 * exist.
 */
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { sAvatar } from '#game/manager/dress/sAvatar';

export default () => {
  const structAvatar = new sAvatar();
  structAvatar.fillBySerializeText(mgrOfflinePvp.getPvpDatas(1)[0]!.data);
  const viewAvatar = mgrDirector.createView('vAvatar', { structAvatar })!;
  viewAvatar.refreshAll();
  return { viewAvatar };
};
