import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrPlayer } from '../../../../../manager/core/mgrPlayer';
import type { Door } from '../Door';

export default {
  open: () => mgrDirector.warpDialogWithEffect('vSubjectSuitDressCategoryDialog', { bFromHud: true }),
  dot: () => mgrPlayer.hasSuitCanReward(),
} satisfies Door;
