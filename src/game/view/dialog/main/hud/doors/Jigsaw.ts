/*
 * Opens the jigsaw from the foot of the left side, while `mgrJigsaw` says that it is enabled.
 */
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/jigsaw',
  text: '拼图',
  place: 'leftLow',
  order: 1,
  open: () => mgrDirector.warpDialogWithSmallEffect('vJigsawDialog'),
  isShown: () => mgrJigsaw.isOpEnabled(),
} satisfies Door;
