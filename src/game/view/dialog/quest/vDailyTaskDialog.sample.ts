/*
 * Fills the tasks of the day for display with an activity of 20: the first is finished, the third
 * received, and the others stay normal.
 */
import { QuestState } from '#game/Const';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';

export default () => {
  mgrLotteryQuest.refreshDailyData();
  mgrLotteryQuest.curActivityNum = 20;
  const states = [QuestState.finished, QuestState.normal, QuestState.received];
  for (const [i, task] of Object.values(mgrAchievement.getLotteryQuestAchievementDatas()).entries()) {
    task.state = states[i] ?? QuestState.normal;
    // Keeps the count in step with the state.
    if (task.state !== QuestState.normal) task.count = task.maxCount;
  }
  return {};
};
