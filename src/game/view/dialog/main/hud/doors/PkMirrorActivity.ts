import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrPlayer } from '../../../../../manager/core/mgrPlayer';
import { mgrPkMirror } from '../../../../../manager/duel/mgrPkMirror';
import type { Door } from '../Door';

export default {
  open(): void {
    const go = () => mgrDirector.warpDialogWithEffect('vPkMirrorActivityDialog');
    if (mgrPlayer.getName()) go();
    else mgrDirector.warpDialogWithSmallEffect('vInputNameDialog', { fOnDialogClose: go });
  },
  isShown: () => mgrPkMirror.isPkMirrorActivityOpen(),
} satisfies Door;
