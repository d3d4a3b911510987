/*
 * Builds a context for the duel room: an opponent and the season's stage.
 */
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { becomeVeteran } from './samples/duellist';

export default () => {
  becomeVeteran();
  return { target: mgrPkMirror.getPkTarget()!, stageId: mgrPkMirror.seasonSubjectStageId };
};
