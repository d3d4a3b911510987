/*
 * Lists the tasks of the day and shows how far their points have filled the bar for a draw at the
 * wheel. Claiming a task pays its rewards, passes the points to mgrLotteryQuest and lets them fly
 * to the wheel's button. The managers hold all the state; the dialog reads it again after a claim,
 * after a draw and on a new day, and the bar also on a short timer. A full bar blocks further
 * claims until the player has drawn.
 */
import { fadeIn, fadeOut } from '#engine/action';
import { Const, QuestState, QuestType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { vDailyTaskListItem } from '#game/view/node/quest/vDailyTaskListItem';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { goToTask } from './goToTask';
import { addTaskList, enterRows, type TaskEntry } from './taskList';

const ROW_WIDTH = 348;
const REFRESH_TIME = 0.1;
const FADE_TIME = 0.1;
const SOUND_ARRIVED = 111;
/** Tips about the wheel appear that far above its button. */
const TIP_RISE = 90;

/** The six tasks of today, and the wheel that they lead to. */
export class vDailyTaskDialog extends withPrefab(DialogBase, 'dialog/vDailyTaskDialog') {
  listPart: ReuseList<TaskEntry> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Touches are let through from the start, while the rows are still entering.
    this.nodeMask.active = false;
    this.listPart = this.#createList();
    this.buttonClose.node.opacity = 0;
    this.buttonClose.node.runAction(fadeIn(FADE_TIME));
    this.refreshBadge();
    this.fillTasks();
    enterRows(this.listPart);
    this.registerListeners({
      MGS_LOTTERY_ONE_TIME: this.refreshBadge,
      MSG_DAY_CHANGED: () => {
        this.fillTasks();
        mgrTip.showMsgTip('新的一天，新的任务');
      },
    });
    // Drawn once at once, then ten times a second, so activity that changes elsewhere shows
    // without a message.
    this.refreshActivity();
    Timer.callLoop(REFRESH_TIME, () => this.refreshActivity(), this);
    mgrStatics.statisCommonEvent(105000, [1]);
  }

  #createList(): ReuseList<TaskEntry> {
    const context = {
      fOnClickGo: (id: number) => this.onClickGo(id),
      fOnClickReward: (id: number) => this.onClickReward(id),
    };
    const createRow = () => vDailyTaskListItem.with(context);
    return addTaskList(this.nodeList, ROW_WIDTH, createRow, (row, entry) => row.fillById(entry));
  }

  fillTasks(): void {
    const tasks = Object.values(mgrAchievement.getLotteryQuestAchievementDatas());
    // Sorted by id, so the tasks keep their places whatever their state.
    const ids = Tools.sortArrayByField(tasks, 'id').map(({ id }) => id);
    this.listPart.setDatas(ids.map((id) => ({ type: QuestType.everyday, id })));
  }

  refreshBadge(): void {
    mgrTip.setBadgeEnabled(this.buttonLottery.node, mgrLotteryQuest.isCanLottery());
    // a full bar is one draw; further ones are only told here
    const draws = mgrLotteryQuest.getDrawCount();
    this.labelButtonLottery.string = draws > 1 ? `可抽${draws}次` : '抽奖';
  }

  refreshActivity(): void {
    const [count, most] = [mgrLotteryQuest.getActivityNum(), mgrLotteryQuest.showActivityNum];
    // An activity of 20 out of 100 fills a fifth of the bar and is written as 20/100.
    this.progressBar.progress = count / most;
    this.labelActivity.string = `${count}/${most}`;
  }

  onTouchButtonLottery(event: TouchLike): void {
    if (!event.isClick()) return;
    // Without a draw the button still answers, with a tip that tells what is missing.
    if (!mgrLotteryQuest.isCanLottery()) {
      this.#tipAboveWheel(this.#wayToDraw());
      return;
    }
    mgrStatics.statisCommonEvent(8103);
    mgrLotteryQuest.tryOpenLottery();
  }

  /** A tip just above the wheel's button. */
  #tipAboveWheel(text: string): void {
    // Takes just the height from the button; across, the tip stands in the middle of the screen.
    const { y } = this.buttonLottery.node.toWorld({ x: 0, y: TIP_RISE });
    mgrTip.showMsgTip(text, { x: mgrDirector.center.x, y });
  }

  /** What is still to be done for the next draw. */
  #wayToDraw(): string {
    // Walks through the open tasks until their points would fill the bar. With 60 points missing
    // and tasks of 20 each, one finished and three normal, the finished one leaves 40 and two
    // normal ones leave 0, so the tip asks for 2 more tasks.
    let missing = mgrLotteryQuest.showActivityNum - mgrLotteryQuest.getActivityNum();
    let toDo = 0;
    const tasks = Object.values(mgrAchievement.getLotteryQuestAchievementDatas());
    // finished tasks come first, as they only have to be claimed
    for (const { state, template } of Tools.sortArrayByField(tasks, ['-state'])) {
      // Received tasks have already paid, and once enough points are found the remaining tasks
      // must not raise the number.
      if (missing <= 0 || state === QuestState.received) continue;
      missing -= template?.rewardAmount1 ?? 0;
      if (state === QuestState.normal) toDo++;
    }
    // Even all open tasks together would not fill the bar.
    if (missing > 0) return '今天的任务都做完啦，明天再来抽奖！';
    // Zero means that finished tasks alone are enough, so the player only has to claim them.
    return toDo ? `再完成${toDo}个任务就能抽奖` : '先领取做好的任务，就能抽奖';
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    // Does nothing if the button is not there.
    this.buttonClose?.node.runAction(fadeOut(FADE_TIME));
  }

  onClickGo(id: number): void {
    mgrStatics.statisCommonEvent(8101);
    mgrStatics.statisCommonEvent(105001);
    const row = mgrAchievement.getLotteryQuestAchievement(id)?.template;
    if (row) goToTask(this, row, QuestType.everyday);
    // Closes even when no task was found for the id.
    this.closeDialog();
  }

  onClickReward(id: number): void {
    // With a full bar the claim is not made, so the task keeps its reward for after the draw. The
    // message is sent either way.
    if (mgrLotteryQuest.isActivityFull()) this.#tipAboveWheel('活跃度满啦，先抽奖再来领取');
    else this.#claim(id);
    this.sendMsg('MSG_TASK_QUEST_COMPLETE');
  }

  #claim(id: number): void {
    const rewards = mgrAchievement.lotteryQuestReward(id);
    // Nothing to claim: no statistics, no payment and no flight.
    if (!rewards?.length) return;
    mgrStatics.statisCommonEvent(8102);
    for (const [itemId, amount] of rewards) mgrPlayer.addItemAmount(itemId, amount, '抽奖每日任务奖励');
    // The first reward is taken for the activity points, here and in the flight, so it has to
    // stand first in the table row.
    mgrLotteryQuest.setActivityNum(rewards[0]![1]);
    this.refreshActivity();
    this.refreshBadge();
    this.#flyPoints(rewards[0]![1]);
  }

  /** The points fly to the wheel's button. */
  #flyPoints(amount: number): void {
    const itemId = Const.ITEM_ID_ACTIVITY_TOKEN;
    // The flight starts at the origin of the list, not at the row that was claimed.
    mgrEffect.tryFlyGotItem(itemId, amount, this.nodeList.toWorld({ x: 0, y: 0 }), {
      endWorldPos: this.buttonLottery.node.toWorld({ x: 0, y: 0 }),
      startFlyOffScale: 0.8,
      bForceFlyOne: true,
      // Sound and title bar wait until the points arrive, although they were already paid.
      completedCallback: () => {
        mgrSound.play(SOUND_ARRIVED);
        this.sendMsg('MSG_ROLL_TITLE_BAR_ITEM_AMOUNT', { itemId, delayTime: 0 });
      },
    });
  }
}
