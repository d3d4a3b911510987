/*
 * Opens the concert's poster. The door shows while the concert is open, with a dot when its badge
 * count is above zero.
 */
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/concert',
  text: '演唱会',
  place: 'dock',
  order: 5,
  open: () => mgrDirector.warpDialogWithSmallEffect('vConcertPosterDialog'),
  dot: () => mgrConcert.getBadgeCount() > 0,
  isShown: () => mgrConcert.isOpen(),
} satisfies Door;
