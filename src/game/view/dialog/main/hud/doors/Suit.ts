/*
 * Opens the suit categories and tells them by `bFromHud` where the player came from. The dot means
 * a suit reward waits.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/suit',
  text: '套装',
  place: 'dock',
  order: 3,
  open: () => mgrDirector.warpDialogWithEffect('vSubjectSuitDressCategoryDialog', { bFromHud: true }),
  dot: () => mgrPlayer.hasSuitCanReward(),
} satisfies Door;
