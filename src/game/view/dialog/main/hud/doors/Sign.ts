import { mgrSign } from '../../../../../manager/quest/mgrSign';
import { type Door, openOverHud } from '../Door';

export default {
  open: (hud) => openOverHud(hud, 'vSignDialog'),
  dot: () => mgrSign.getBadgeCount() > 0,
} satisfies Door;
