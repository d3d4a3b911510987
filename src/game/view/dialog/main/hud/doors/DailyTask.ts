/*
 * Reports event 105000 and opens the daily tasks. The dot is lit while `mgrLotteryQuest` has a
 * reward that can be claimed.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/daily-task',
  text: '每日',
  place: 'left',
  order: 3,
  open(): void {
    mgrStatics.statisCommonEvent(105000, [0]);
    mgrDirector.warpDialogWithSmallEffect('vDailyTaskDialog');
  },
  dot: () => mgrLotteryQuest.isCanReward(),
} satisfies Door;
