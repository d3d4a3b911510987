import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import type { Context } from '../../../../zuframework/view/Context';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { type AdEventPayload, mgrAd } from '../../../manager/ad/mgrAd';
import { mgrChannel } from '../../../manager/core/mgrChannel';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrCosmetic } from '../../../manager/dress/mgrCosmetic';
import type { sAvatar } from '../../../struct/dress/sAvatar';
import type { vAvatar } from '../../node/dress/vAvatar';

interface PreResultContext extends Context {
  adEventId: string;
  /** The outfit that is handed in. */
  structAvatar?: sAvatar;
  fOnRefused?: () => void;
  fOnSuccessed?: () => void;
}

const GREETING = 'mov_7';

/** Between the outfit and its result: more points for a video. One answer counts, whatever comes after it. */
export class vPromptPreResultDialog extends withPrefab(DialogBase, 'dialog/vPromptPreResultDialog', {
  CC_buttonClose: [ScleableButton, 'onTouchButtonClose'],
  CC_buttonVideo: [ScleableButton, 'onTouchButtonVideo'],
  CC_labelButton1: Label,
  CC_labelButton2: Label,
  CC_nodeAdButtonFlag: Node,
  CC_nodeAvatar: Node,
}) {
  declare context: PreResultContext;
  bRequested = false;
  bAnswered = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrChannel.changeAdIcon(this.nodeAdButtonFlag);
    const structAvatar = this.context.structAvatar ?? mgrCosmetic.getLastAvatar();
    const avatar = mgrDirector.createView<vAvatar>('vAvatar', { structAvatar })!;
    this.nodeAvatar.addChild(avatar);
    avatar.refreshAll(() => avatar.playMovs(GREETING));
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: (ad: AdEventPayload) => this.#onVideo(ad, this.context.fOnSuccessed),
      MSG_AD_EVENT_FAILD: (ad: AdEventPayload) => this.#onVideo(ad, this.context.fOnRefused),
      MSG_AD_EVENT_CANCELED: (ad: AdEventPayload) => this.#onVideo(ad, this.context.fOnRefused),
    });
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnRefused);
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick() || this.bRequested || this.bAnswered) return;
    this.bRequested = true;
    mgrAd.triggerAdEvent(this.context.adEventId, null, true);
  }

  #onVideo({ adEventId }: AdEventPayload, then?: () => void): void {
    if (adEventId === this.context.adEventId) this.#answer(then);
  }

  #answer(then?: () => void): void {
    if (this.bAnswered) return;
    this.bAnswered = true;
    then?.();
    this.closeDialog();
  }
}
