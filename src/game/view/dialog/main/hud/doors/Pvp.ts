import { mgrOfflinePvp } from '../../../../../manager/contest/mgrOfflinePvp';
import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { nameFirst } from '../../../../../manager/core/player/nameFirst';
import type { Door } from '../Door';

export default {
  open: (hud) => nameFirst(hud, () => mgrDirector.warpDialogWithEffect('vPvpListDialog')),
  dot: () => mgrOfflinePvp.getBadgeCount() > 0,
} satisfies Door;
