/*
 * Gathers the quests that lead to the town of small games from three sources: lottery
 * achievements, the main quest and the daily quests. Each source filters its own and turns them
 * into the same shape; `listTasks` joins them, marks those of the wanted type and settles the
 * order.
 */
import { QuestState, QuestType } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import type { Row } from '../core/mgrCfg';
import { mgrAchievement } from '../quest/mgrAchievement';
import { mgrDailyQuest } from '../quest/mgrDailyQuest';
import { mgrMainQuestTask } from '../quest/mgrMainQuestTask';
import { type SmallGameTaskEntry, smallGameTaskJumpTarget } from './mgrSmallGameTask';

/**
 * `bHead` depends on what the caller asks for, so only `listTasks` adds it.
 */
type Task = Omit<SmallGameTaskEntry, 'bHead'>;
type Counted = {
  id: number;
  state: QuestState;
  count: number;
  maxCount: number;
  template?: Row<'achievement_db'> | null;
};

export const TOWN = 'vSmallGameMainDialog';

const scenesOf = ({ template }: Counted): string[] => {
  const scenes = template?.guideSceneData;
  return Array.isArray(scenes) ? scenes : [];
};

/** Whether the task's button opens the town: as a screen, or as a dialog over the main screen. */
const leadsToTown = (one: Counted): boolean => {
  // The first scene decides if there is one; the dialog counts only without it, and must be the
  // town alone.
  const [scene] = scenesOf(one);
  return scene ? scene === TOWN : one.template?.guideDialogData === `["${TOWN}"]`;
};

/**
 * Needs a template: both callers' filters drop entries without one. A maximum of 0 becomes 1.
 */
const taskOf = (
  { id, count, maxCount, template }: Counted,
  taskType: QuestType,
  targetJump: smallGameTaskJumpTarget,
): Task => ({
  id,
  desc: template!.desc,
  taskType,
  targetJump,
  progressCurNum: count,
  progressMaxNum: maxCount || 1,
});

/**
 * Finished quests stay listed until their reward is claimed.
 */
const isOpen = ({ state }: Counted): boolean => state !== QuestState.received;

/**
 * Here the town may stand anywhere among the scenes, not just first.
 */
const lotteryTasks = (): Task[] =>
  Object.values<Counted>(mgrAchievement.getLotteryQuestAchievementDatas())
    .filter((one) => isOpen(one) && scenesOf(one).includes(TOWN))
    .map((one) => taskOf(one, QuestType.everyday, smallGameTaskJumpTarget.dailyTask));

const mainQuest = (): Task[] => {
  const quest = mgrMainQuestTask.getQuest();
  if (quest?.jumpName !== TOWN) return [];
  const { id, desc, countDelat: games } = quest;
  return [
    {
      id,
      desc,
      taskType: QuestType.trigger,
      targetJump: smallGameTaskJumpTarget.mainTask,
      progressCurNum: mgrMainQuestTask.getQuestState() ? games : mgrMainQuestTask.countGames(),
      progressMaxNum: games,
    },
  ];
};

const notices = (): Task[] =>
  mgrDailyQuest.getDailyQuestArr().flatMap(({ id, type }) => {
    const one: Counted | null = mgrAchievement.getQuestAchievement(id);
    if (!one || !isOpen(one) || !leadsToTown(one)) return [];
    return [taskOf(one, type, smallGameTaskJumpTarget.dailyQuest)];
  });

/** All quests that lead to the small games. The one with `firstId` comes first, or else those of `firstType`. */
export const listTasks = (firstType: QuestType | null, firstId: number | null): SmallGameTaskEntry[] => {
  const tasks = [...lotteryTasks(), ...mainQuest(), ...notices()].map((task) => ({
    ...task,
    bHead: task.taskType === firstType,
  }));
  // If sources share an id, the last one wins and the others are dropped below. The rest then
  // keeps the order of the sources.
  const first = tasks.findLast(({ id }) => id === firstId);
  if (first) return [first, ...tasks.filter(({ id }) => id !== firstId)];
  return Tools.sortArrayByField(tasks, firstType === null ? 'id' : '-bHead');
};
