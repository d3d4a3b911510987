import { type Door, openOverHud } from '../Door';

export default {
  open(hud): void {
    hud.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.buttonDailyQuest.click' });
    openOverHud(hud, 'vDailyQuestDialog');
  },
  dot: () => true,
} satisfies Door;
