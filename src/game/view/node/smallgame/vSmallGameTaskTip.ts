/*
 * Shows the current small-game task with its text and progress, and reads it again on a repeating
 * timer so that the display follows play. fill() also keeps the shown task in curTask, from which
 * the button handler takes the jump target. A task at its goal swaps buttonDisable for
 * buttonConfirm, whose click leads home.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import {
  mgrSmallGameTask,
  type SmallGameTaskEntry,
  smallGameTaskJumpTarget,
} from '#game/manager/smallgame/mgrSmallGameTask';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** The quest that the small games count for. Once it is done, a button leads back to its reward. */
export class vSmallGameTaskTip extends withPrefab(ViewBase, 'node/vSmallGameTaskTip') {
  curTask: SmallGameTaskEntry | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.buttonDisable.enabled = false;
    this.fill();
    Timer.callLoop(1, () => this.fill(), this);
    mgrEffect.shineNode(this.nodeButtonConfirm);
  }

  fill(): void {
    const task = mgrSmallGameTask.getCurTask();
    if (!task) {
      this.nodeBg.active = false;
      return;
    }
    this.curTask = task;
    const { desc, progressCurNum, progressMaxNum } = task;
    this.labelDesc.string = desc;
    const amounts = [progressCurNum, progressMaxNum].map((amount) => mgrPlayer.getFineAmountStr(amount));
    this.labelProgress.string = amounts.join('/');
    this.progressBar.progress = progressCurNum / progressMaxNum;
    // Passing the goal counts as reaching it: 3 of 5 puts the bar at 0.6 and keeps buttonDisable,
    // while 5 or 6 of 5 brings buttonConfirm.
    const bFull = progressCurNum >= progressMaxNum;
    this.buttonConfirm.node.active = bFull;
    this.buttonDisable.node.active = !bFull;
  }

  onTouchButtonConfirm(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.tryEndStatisSmallGameSysTime();
    // fill() stores the task before it shows the confirm button, so there is one to read here.
    const { targetJump } = this.curTask!;
    // the main quest is paid on the main screen itself
    if (targetJump !== smallGameTaskJumpTarget.mainTask) mgrAlertRouter.addForceTopAlertToQueue(targetJump);
    mgrDirector.goHome();
  }
}
