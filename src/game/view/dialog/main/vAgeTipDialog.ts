import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Says for which age the game is. The channel may bring its own text. */
export class vAgeTipDialog extends withPrefab(DialogBase, 'dialog/vAgeTipDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const notice = mgrSdk.getBaseChannelInfo()?.ageLevelInfo;
    if (notice) this.labelContent.string = notice;
    // a short text stands in the middle
    const { nodeNotice } = this;
    nodeNotice.height = Math.min(nodeNotice.height, this.labelContent.node.height);
  }

  override getWayOut(): RegExp {
    return /^CC_buttonOk$/;
  }

  onTouchButtonOk(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }
}
