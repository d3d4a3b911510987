import { mgrSign } from '#game/manager/quest/mgrSign';
import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/sign',
  text: '签到',
  place: 'right',
  order: 1,
  open: (hud) => openOverHud(hud, 'vSignDialog'),
  dot: () => mgrSign.getBadgeCount() > 0,
} satisfies Door;
