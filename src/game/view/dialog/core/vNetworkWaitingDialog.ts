/*
 * Opens at once but stays invisible for a second, then fades its shade in and offers to cancel;
 * MSG_NETWORKE_CLOSE_WAITING closes it from outside.
 */
import { fadeTo } from '#engine/action';
import { mgrNetwork } from '#game/manager/core/mgrNetwork';
import { Timer } from '#zuframework/utils/Timer';
import { PromptDialogBase } from './PromptDialogBase';

/** Seconds in which nothing is shown, as most answers come sooner. */
const HIDDEN_TIME = 1;
const FADE_TIME = 0.2;

/** Blocks the screen while a request runs. */
export class vNetworkWaitingDialog extends PromptDialogBase {
  override onLoad(): void {
    super.onLoad();
    this.registerListeners({ MSG_NETWORKE_CLOSE_WAITING: () => this.closeDialog(true) });
  }

  override openDialog(): void {
    super.openDialog(true);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelTitle.string = '提示';
    this.setContent('连接中...');
    this.setButtons(['取消']);
    if (this.layerShadow) this.layerShadow.opacity = 0;
    // Only the contents are switched off, not the dialog, which is open and can be closed by its
    // message during the hidden second.
    this.nodeResource!.active = false;
    Timer.callLater(HIDDEN_TIME, () => this.#show(), this);
  }

  override onAnswer(): void {
    mgrNetwork.stopAllTasks();
  }

  #show(): void {
    // The message may have come before the timer; a dialog that is closing must not flash up.
    if (this.bClosing) return;
    this.layerShadow?.runAction(fadeTo(FADE_TIME, this.getShadowOpacity()));
    this.nodeResource!.active = true;
  }
}
