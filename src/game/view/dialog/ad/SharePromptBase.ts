/*
 * Sends a click on the share or the close button through one private method, which runs the
 * matching hook and then closes the dialog. By default the hooks call the optional callbacks of
 * the context, and a subclass can override them.
 */
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface ShareContext extends Context {
  fOnClickShare?: () => void;
  fOnClickClose?: () => void;
}

/** Asks the player for something and closes with the answer; whoever opened it does the rest. */
export abstract class SharePromptBase extends withPrefab(DialogBase, [
  'dialog/vShareShowDialog',
  'dialog/vShortCutShowDialog',
  'dialog/vVideoShareDialog',
]) {
  declare context: ShareContext;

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
    // Once the dialog is closing, further clicks are dropped.
    if (this.bClosing) return;
    try {
      // An error in the callback still travels on, but the dialog closes first.
      callback();
    } finally {
      this.closeDialog();
    }
  }
}
