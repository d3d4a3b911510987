import { EditBox } from '../../../../engine/ui/EditBox';
import { Label } from '../../../../engine/ui/Label';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrTip } from '../../../manager/core/mgrTip';
import { mgrInnerCdk } from '../../../manager/main/mgrInnerCdk';

/** Takes redeem codes, one after another, until the player closes it. */
export abstract class CdkDialogBase extends withPrefab(DialogBase, null, {
  CC_labelDisplay: Label,
  CC_editboxInput: EditBox,
  CC_buttonConfrim: [ScleableButton, 'onTouchButtonConfrim'],
  CC_buttonClose: [ScleableButton, 'onTouchButtonClose'],
}) {
  onTouchButtonConfrim(event: TouchLike): void {
    if (!event.isClick()) return;
    const code = this.editboxInput.string;
    if (code) mgrInnerCdk.receiveInnerCdk(code);
    else mgrTip.showMsgTip('请输入兑换码');
  }
}
