import { Label } from '../../../../engine/ui/Label';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrChannel } from '../../../manager/core/mgrChannel';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { SharePromptBase } from './SharePromptBase';

/** Put the game on the desktop. */
export class vShortCutShowDialog extends withPrefab(SharePromptBase, 'dialog/vShortCutShowDialog', {
  CC_buttonClose2: [ScleableButton, 'onTouchButtonClose'],
  /** Its amount is in diamonds. */
  CC_labelShareRewardGold: Label,
}) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const amount = mgrChannel.getInstallShortCutRewardCount();
    this.labelShareRewardGold.string = mgrPlayer.getItemAmountStr(amount);
  }
}
