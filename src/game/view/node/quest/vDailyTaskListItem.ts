/*
 * Shows one task with its progress and passes clicks on its buttons to the owner by id. fillById
 * picks the task, and each state message for that id reads it again from mgrAchievement. The task
 * itself isn't kept, so a change shows up only through a message or another fill.
 */
import { scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { QuestState } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface TaskContext extends Context {
  fOnClickGo: (id: number) => void;
  fOnClickReward: (id: number) => void;
}

/** A task of today. */
export class vDailyTaskListItem extends withPrefab(ViewBase, 'node/vDailyTaskListItem', {
  CC_spriteReceived: Node,
}) {
  declare context: TaskContext;
  static override waits = ['fillById', 'tryActionRewardButton'];

  /**
   * Stays 0 until fillById; the messages are compared with it.
   */
  questId = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.registerListeners({
      // The message is sent for all achievements, so other ids are passed over.
      MSG_ACHIEVEMENT_STATE_CHANGED: ({ achievementId }) =>
        achievementId === this.questId && this.fillLotteryQuest(achievementId),
    });
  }

  fillById({ id }: { id: number }): void {
    this.questId = id;
    this.fillLotteryQuest(id);
  }

  /**
   * An unknown task changes nothing. One without a template is still filled, only with an empty
   * title.
   */
  fillLotteryQuest(id: number): void {
    const task = mgrAchievement.getLotteryQuestAchievement(id);
    if (!task) return;
    const { count, state } = task;
    // Keeps the division below from 0 / 0 when there is no maximum; 2 of 4 gives 0.5.
    const maxCount = task.maxCount || 1;
    const amounts = [count, maxCount].map((amount) => mgrPlayer.getFineAmountStr(amount));
    this.labelTitle.string = task.template?.desc ?? '';
    this.progressBar.progress = count / maxCount;
    this.labelActivityProgress.string = zu.format('%s/%s', ...amounts);
    // Each state has its own sign: normal the go button, finished the reward button, received the
    // mark.
    this.buttonGo.node.active = state === QuestState.normal;
    this.buttonReward.node.active = state === QuestState.finished;
    this.spriteReceived.active = state === QuestState.received;
  }

  /** The button pops up once if there is something to claim. */
  tryActionRewardButton(): void {
    const { node } = this.buttonReward;
    // Does nothing unless the task was finished when last filled.
    if (node.active) node.runAction(sequence(scaleTo(0.2, 1.3), scaleTo(0.2, 1)));
  }

  onTouchButtonGo(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClickGo(this.questId);
  }

  onTouchButtonReward(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClickReward(this.questId);
  }
}
