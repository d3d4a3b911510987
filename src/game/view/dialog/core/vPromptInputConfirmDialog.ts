/*
 * Shows an input field with two buttons: the first closes the dialog, the second hands the text to
 * the opener's fOnConfirm and then closes.
 */
import { Layout } from '#engine/ui/Layout';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Asks for a text. */
export class vPromptInputConfirmDialog extends withPrefab(DialogBase, 'dialog/vPromptInputConfirmDialog', {
  CC_layoutBg: Layout,
}) {
  declare context: Context & { fOnConfirm?: (text: string) => void };

  onTouchButton1(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }

  onTouchButton2(event: TouchLike): void {
    // A second click while the dialog closes would otherwise confirm the same text twice.
    if (!event.isClick() || this.bClosing) return;
    const text = this.editboxInput.string;
    // Only an empty text is refused, and the dialog stays open for another try; blanks alone count
    // as text.
    if (!text) {
      mgrTip.showMsgTip('请输入');
      return;
    }
    this.context.fOnConfirm?.(text);
    this.closeDialog();
  }
}
