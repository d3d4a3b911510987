import { unchecked } from '#engine/unchecked';
import type { QuestType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { AchievementRow } from '#game/manager/quest/sAchievement';
import { mgrSmallGameTask } from '#game/manager/smallgame/mgrSmallGameTask';
import type { MsgHandler } from '#zuframework/manager/MsgHandler';

const SMALL_GAMES = 'vSmallGameMainDialog';

/** The column holds one name, written like a list: `["vSignDialog"]`. */
const viewIn = (text: string): string => text.slice(2, -2);

/** Leads to where a task is done: to another screen, to a dialog, or wherever its message leads. */
export const goToTask = (
  from: Pick<MsgHandler, 'sendMsg'>,
  { id, guideSceneData, guideDialogData, guideMsgData }: AchievementRow,
  type: QuestType,
): void => {
  // the town of small games shows the task that it was opened for
  const showInTown = (view: string): void => {
    if (view !== SMALL_GAMES) return;
    mgrSmallGameTask.setPriorityTaskType(type);
    mgrSmallGameTask.setPriorityTaskId(id);
  };
  const [scene, gotoNextDialogName] = Array.isArray(guideSceneData) ? guideSceneData : [];
  const dialog = viewIn(guideDialogData || '');
  if (scene) {
    showInTown(scene);
    mgrDirector.warpDialogWithEffect(unchecked(scene), { gotoNextDialogName, bFromQuest: true });
  } else if (dialog) {
    showInTown(dialog);
    mgrDirector.warpDialogWithSmallEffect(unchecked(dialog), { bFromQuest: true });
  } else if (guideMsgData?.msgName) {
    from.sendMsg(unchecked(guideMsgData.msgName), guideMsgData.msgContext);
  }
};
