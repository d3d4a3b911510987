/*
 * Offers to share a recorded song and announces its closing by a message, whichever button led
 * there. In the video share mode the player cannot close it at first; the button to decline comes
 * after a delay.
 */
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { isSharePaid, isVideoShareMode, showRefusalLater } from './shareGame';
import { showShareReward } from './showShareReward';

declare global {
  interface Messages {
    MSG_CLOSE_CONCERT_VIDEO_SHARE: void;
  }
}

const SHARED = 7405;

/** Share the recorded song. */
export class vConcertVideoShareDialog extends withPrefab(DialogBase, 'dialog/vConcertVideoShareDialog', {
  CC_buttonNoThank: 'onTouchButtonClose',
}) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodeRewardDesc.active = isSharePaid(true);
    showShareReward(this);
    // Outside the video share mode this button stays hidden, and the ordinary close button is the
    // way out.
    this.buttonNoThank.node.active = false;
    if (!isVideoShareMode()) return;
    this.buttonClose.node.active = false;
    showRefusalLater(this, this.buttonNoThank);
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    // Sent when the closing starts, after a share as well as a refusal, so a listener cannot tell
    // the two apart.
    this.sendMsg('MSG_CLOSE_CONCERT_VIDEO_SHARE');
  }

  onTouchButtonOk(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrSdk.shareGameVideo();
    mgrStatics.statisCommonEvent(SHARED);
    this.closeDialog();
  }
}
