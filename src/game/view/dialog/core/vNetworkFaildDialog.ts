/*
 * Asks the player what to do about a failed request and passes the answer to mgrNetwork;
 * MSG_NETWORK_CLOSE_FAILD closes the question from outside.
 */
import { mgrNetwork } from '#game/manager/core/mgrNetwork';
import { PromptDialogBase } from './PromptDialogBase';

/** A request has failed: give up or try again. */
export class vNetworkFaildDialog extends PromptDialogBase {
  override onLoad(): void {
    this.context.bDisableInt = true;
    super.onLoad();
    this.registerListeners({ MSG_NETWORK_CLOSE_FAILD: () => this.closeDialog(true) });
  }

  override openDialog(): void {
    super.openDialog(true);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelTitle.string = '提示';
    this.setContent('无法连接，请检查网络或返回关卡继续游戏吧');
    this.setButtons(['取消', '重试']);
  }

  override onAnswer(button: number): void {
    // Buttons count from 1 in the order of the texts: 1 is 取消 and stops all tasks, not just the
    // failed one.
    if (button === 1) mgrNetwork.stopAllTasks();
    else mgrNetwork.retryCurrentTask();
  }
}
