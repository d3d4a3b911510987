/*
 * Brings up a later group of notices for display: groups are forced until the main line id is at
 * least 3, then the first notice is marked received and the second finished.
 */
import { QuestState } from '#game/Const';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';

/** The third group: one notice to claim, one taken. */
export default () => {
  while (mgrDailyQuest.getMainLineQuestId() < 3) mgrDailyQuest.tryGenQuests(true);
  const states = [QuestState.received, QuestState.finished];
  for (const [i, { id }] of mgrDailyQuest.getDailyQuestArr().entries()) {
    const notice = mgrAchievement.getQuestAchievement(id)!;
    notice.state = states[i] ?? QuestState.normal;
    // Claimed and claimable notices get a full count.
    if (notice.state !== QuestState.normal) notice.count = notice.maxCount;
  }
  return {};
};
