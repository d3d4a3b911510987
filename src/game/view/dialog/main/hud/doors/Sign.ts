/*
 * Opens the daily sign-in, with a dot while its badge count is above zero.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSign } from '#game/manager/quest/mgrSign';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/sign',
  text: '签到',
  place: 'right',
  order: 1,
  open: () => mgrDirector.warpDialogWithSmallEffect('vSignDialog'),
  dot: () => mgrSign.getBadgeCount() > 0,
} satisfies Door;
