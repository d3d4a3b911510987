/*
 * Opens the daily quests, and changes its own text between its name and 可领取 as rewards become
 * ready.
 */
import { Label } from '#engine/ui/Label';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { Timer } from '#zuframework/utils/Timer';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/notice',
  text: '通告',
  place: 'dock',
  order: 1,
  /** The dot is always there, so the text says when a reward waits. */
  bind(_hud, button): void {
    const label = button.getComponentInChildren(Label)!;
    // `make` has set the text before `bind` runs, so this is 通告. It must be read before the first
    // refresh, which may overwrite it.
    const name = label.string;
    const refresh = () => {
      label.string = mgrDailyQuest.isCanReward() ? '可领取' : name;
    };
    refresh();
    // Asks again by the clock, without waiting for a message.
    Timer.callLoop(1, refresh, button);
  },
  open(hud): void {
    hud.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.buttonDailyQuest.click' });
    mgrDirector.warpDialogWithSmallEffect('vDailyQuestDialog');
  },
  dot: () => true,
} satisfies Door;
