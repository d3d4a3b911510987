import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Tells of an ad that is late or hasn't come. Both dialogs have the name of their one prefab, so one replaces the other. */
export abstract class AdDialogBase extends withPrefab(DialogBase, 'dialog/vAdWaitingDialog') {
  protected abstract readonly content: string;

  /** Checked when the dialog has loaded: false if the ad has been settled meanwhile. */
  protected abstract isWanted(): boolean;
  abstract onTouchButton1(event: TouchLike): void;
  onTouchButton2(_event: TouchLike): void {}

  override getWayOut(): RegExp {
    return /^CC_button1$/;
  }

  /** The shade takes all touches from the first moment on, not only when the prefab has loaded. */
  override openDialog(bImmediately = false): void {
    super.openDialog(bImmediately);
    if (this.layerShadow) this.layerShadow.active = true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelTitle.string = '提示';
    this.labelContent.string = this.content;
    this.labelButton1.string = '取消';
    this.button3.node.active = false;
    this.buttonClose.node.active = false;
    if (!this.isWanted()) this.closeDialog(true);
  }
}
