import type { Context } from '../../../../zuframework/view/Context';
import { mgrPkMirror } from '../../../manager/duel/mgrPkMirror';
import { becomeVeteran } from './samples/duellist';

export default (): Context => {
  becomeVeteran();
  return { target: mgrPkMirror.getPkTarget(), stageId: mgrPkMirror.seasonSubjectStageId };
};
