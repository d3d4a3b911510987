import { mgrPkMirror } from '../../../manager/duel/mgrPkMirror';
import { becomeVeteran } from './samples/duellist';

export default () => {
  becomeVeteran();
  return { target: mgrPkMirror.getPkTarget()!, stageId: mgrPkMirror.seasonSubjectStageId };
};
