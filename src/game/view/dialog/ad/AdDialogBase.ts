import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** What is said of a slow ad. Both dialogs have the name of this one prefab, so that one takes the other's place. */
export abstract class AdDialogBase extends withPrefab(DialogBase, 'dialog/vAdWaitingDialog') {
  protected abstract readonly content: string;

  /** Whether there is still something to say. */
  protected abstract isWanted(): boolean;
  abstract onTouchButton1(event: TouchLike): void;
  onTouchButton2(_event: TouchLike): void {}

  override getWayOut(): RegExp {
    return /^CC_button1$/;
  }

  /** From its first moment on nothing beneath hears a touch. */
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
