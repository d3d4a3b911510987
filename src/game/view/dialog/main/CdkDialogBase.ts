/*
 * Hands the text of the input box to mgrInnerCdk on a click, or asks for a code if the box is
 * empty. Only an empty text is caught here; blanks or a wrong code reach the manager.
 */
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrInnerCdk } from '#game/manager/main/mgrInnerCdk';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Takes redeem codes, one after another, until the player closes it. */
export abstract class CdkDialogBase extends withPrefab(DialogBase, [
  'dialog/vCdkDialog',
  'dialog/vOpCdkDialog',
]) {
  onTouchButtonConfrim(event: TouchLike): void {
    if (!event.isClick()) return;
    const code = this.editboxInput.string;
    if (code) mgrInnerCdk.receiveInnerCdk(code);
    else mgrTip.showMsgTip('请输入兑换码');
  }
}
