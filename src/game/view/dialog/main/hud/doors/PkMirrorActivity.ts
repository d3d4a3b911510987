/*
 * The dock's counterpart of `PkMirror`: both ask the same question with opposite answers, so one
 * of the two shows at a time.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/duel',
  text: '对决',
  place: 'dock',
  order: 4,
  open: (hud) => nameFirst(hud, () => mgrDirector.warpDialogWithEffect('vPkMirrorActivityDialog')),
  isShown: () => mgrPkMirror.isPkMirrorActivityOpen(),
} satisfies Door;
