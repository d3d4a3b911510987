import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/concert',
  text: '演唱会',
  place: 'dock',
  order: 5,
  open: () => mgrDirector.warpDialogWithSmallEffect('vConcertPosterDialog'),
  dot: () => mgrConcert.getBadgeCount() > 0,
  isShown: () => mgrSdk.getCopNumberValueByKey('b_show_concert') === 1,
} satisfies Door;
