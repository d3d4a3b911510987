import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrChannel } from '../../../manager/core/mgrChannel';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { SharePromptBase } from './SharePromptBase';

/** Put the game on the desktop. */
export class vShortCutShowDialog extends withPrefab(SharePromptBase, 'dialog/vShortCutShowDialog', {
  CC_buttonClose2: 'onTouchButtonClose',
}) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const amount = mgrChannel.getInstallShortCutRewardCount();
    // its amount is in diamonds
    this.labelShareRewardGold.string = mgrPlayer.getItemAmountStr(amount);
  }
}
