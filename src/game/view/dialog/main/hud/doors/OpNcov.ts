/*
 * Opens the health tip. The dot shows when something can be received, but `bQuiet` keeps the stars
 * of `letSparkle` away.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrOpNcov } from '#game/manager/quest/mgrOpNcov';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/health',
  text: '健康',
  place: 'box',
  order: 7,
  open: () => mgrDirector.warpDialogWithSmallEffect('vOpNcovTipDialog'),
  isShown: () => mgrOpNcov.isEnabled(),
  dot: () => mgrOpNcov.canReceive(),
  bQuiet: true,
} satisfies Door;
