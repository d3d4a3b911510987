/*
 * Shows a prompt whose reward label carries the diamonds that the channel manager names for an
 * installed shortcut, formatted like other amounts. Both close buttons lead to one handler, and
 * everything else comes from SharePromptBase.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { SharePromptBase } from './SharePromptBase';

/** Put the game on the desktop. */
export class vShortCutShowDialog extends withPrefab(SharePromptBase, 'dialog/vShortCutShowDialog', {
  CC_buttonClose2: 'onTouchButtonClose',
}) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // diamonds, whatever the label is called
    const diamonds = mgrChannel.getInstallShortCutRewardCount();
    this.labelShareRewardGold.string = mgrPlayer.getFineAmountStr(diamonds);
  }
}
