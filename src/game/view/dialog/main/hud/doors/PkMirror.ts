/*
 * Opens the mirror duel from a button of the hud itself. It gives way to `PkMirrorActivity` while
 * the activity is open.
 */
import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { nameFirst } from '../../../../../manager/core/player/nameFirst';
import { mgrPkMirror } from '../../../../../manager/duel/mgrPkMirror';
import type { Door } from '../Door';

export default {
  open: (hud) => nameFirst(hud, () => mgrDirector.warpDialogWithEffect('vPkMirrorDialog')),
  isShown: () => !mgrPkMirror.isPkMirrorActivityOpen(),
} satisfies Door;
