import type { ContextOf } from '#game/registry';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { mgrDirector } from '../mgrDirector';

/** Returning true keeps the prompt open. */
export type PromptCallback = (() => unknown) | null | undefined;

export const openPrompt = (
  title: string,
  content: string,
  btnTexts: string[],
  callbacks: PromptCallback[],
  more?: ContextOf<'vPromptDialog'>,
): DialogBase | null =>
  mgrDirector.openDialog('vPromptDialog', { title, content, btnTexts, callbacks, ...more });

export interface Question {
  title?: string;
  question: string;
  no?: string;
  yes: string;
  onYes: PromptCallback;
  /** Above what else lies there. */
  globalDialogzIndex?: number;
}

/** The prompt that asks the player to wait. There is one at most, and any other prompt closes it. */
export class WaitingBox {
  waitingDialog: DialogBase | null = null;

  open(title: string, content: string, btnText: string): void {
    if (this.waitingDialog) return;
    const fOnDialogClose = () => {
      if (this.waitingDialog?.bClosing) this.waitingDialog = null;
    };
    const dialog = openPrompt(title, content, [btnText], [], { fOnDialogClose });
    this.waitingDialog = dialog?.bClosing ? null : dialog;
  }

  close(): void {
    const dialog = this.waitingDialog;
    this.waitingDialog = null;
    if (dialog?.isValid) dialog.closeDialog();
  }
}
