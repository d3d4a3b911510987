import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/notice',
  text: '通告',
  place: 'dock',
  order: 1,
  open(hud): void {
    hud.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.buttonDailyQuest.click' });
    openOverHud(hud, 'vDailyQuestDialog');
  },
  dot: () => true,
} satisfies Door;
