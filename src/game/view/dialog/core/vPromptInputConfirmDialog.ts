import { Layout } from '../../../../engine/ui/Layout';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrTip } from '../../../manager/core/mgrTip';

/** Asks for a text and hands it to the context's `fOnConfirm`. */
export class vPromptInputConfirmDialog extends withPrefab(DialogBase, 'dialog/vPromptInputConfirmDialog', {
  CC_layoutBg: Layout,
}) {
  onTouchButton1(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }

  onTouchButton2(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    const text = this.editboxInput.string;
    if (!text) {
      mgrTip.showMsgTip('请输入');
      return;
    }
    this.context.fOnConfirm?.(text);
    this.closeDialog();
  }
}
