import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { ViewBase } from '../../../../zuframework/view/ViewBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { VideoOffer } from '../../../manager/ad/VideoOffer';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { type GrantedItem, grantItems } from '../../../manager/core/player/grantItems';

/** A currency for a video. */
export abstract class MallFreeItemBase extends withPrefab(ViewBase, null, {
  CC_buttonBg: [ScleableButton, 'onTouchButtonBg'],
  CC_labelAmount: Label,
  CC_labelButton: Label,
  CC_labelName: Label,
  CC_nodeAdFlag: Node,
}) {
  protected abstract readonly look: { adEventId: string; name: string; reason: string };
  protected abstract getGift(): GrantedItem;

  #gift!: GrantedItem;
  #bWaiting = false;
  readonly #video = this.addComponent(VideoOffer);

  /** Taken away now, it could not pay. */
  isWaitingForVideo(): boolean {
    return this.#bWaiting;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { adEventId, name, reason } = this.look;
    this.#gift = this.getGift();
    this.labelName.string = name;
    this.labelButton.string = '免费';
    this.labelAmount.string = mgrPlayer.getItemAmountStr(this.#gift.amount);
    this.#video.adEventId = adEventId;
    this.#video.look = { mark: this.nodeAdFlag };
    this.#video.onPaid = () => {
      this.#bWaiting = false;
      grantItems([this.#gift], reason);
    };
    this.#video.onRefused = () => {
      this.#bWaiting = false;
    };
    this.#video.dress();
    this.#video.report();
  }

  onTouchButtonBg(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#bWaiting = true;
    this.#video.ask();
  }
}
