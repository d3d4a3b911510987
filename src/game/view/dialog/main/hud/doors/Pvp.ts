/*
 * Opens the list of contests by way of `nameFirst`, which gets the opening as a callback. The dot
 * follows the badge count of `mgrOfflinePvp`.
 */
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/live',
  text: '直播',
  place: 'dock',
  order: 2,
  open: (hud) => nameFirst(hud, () => mgrDirector.warpDialogWithEffect('vPvpListDialog')),
  dot: () => mgrOfflinePvp.getBadgeCount() > 0,
} satisfies Door;
