import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';

/** Asks for something that the opener then does: one answer, then it closes. */
export abstract class SharePromptBase extends withPrefab(DialogBase, [
  'dialog/vShareShowDialog',
  'dialog/vShortCutShowDialog',
  'dialog/vVideoShareDialog',
]) {
  protected onShare(): void {
    this.context.fOnClickShare?.();
  }
  protected onRefuse(): void {
    this.context.fOnClickClose?.();
  }

  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick()) this.#answer(() => this.onShare());
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) this.#answer(() => this.onRefuse());
  }

  #answer(callback: () => void): void {
    if (this.bClosing) return;
    try {
      callback();
    } finally {
      this.closeDialog();
    }
  }
}
