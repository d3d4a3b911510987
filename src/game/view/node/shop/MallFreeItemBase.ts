/*
 * Builds a card that pays a gift for watching a video. A subclass gives the texts, the ad event
 * and the gift; once the prefab is loaded they are written to the labels and handed to a
 * VideoOffer, which a tap then asks.
 */
import type { AdEventId } from '#content';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { type GrantedItem, grantItems } from '#game/manager/core/player/grantItems';
import type { TouchLike } from '#zuframework/utils/Tools';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Gold or diamonds for a video. */
export abstract class MallFreeItemBase extends withPrefab(ViewBase, [
  'node/vMallItemFreeGold',
  'node/vMallItemFreeRmb',
]) {
  protected abstract readonly look: { adEventId: AdEventId; name: string; reason: string };
  protected abstract getGift(): GrantedItem;

  readonly #video = this.addComponent(VideoOffer);

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { adEventId, name, reason } = this.look;
    // Worked out once per load: the same gift object is shown on the label and paid by the closure
    // below.
    const gift = this.getGift();
    this.labelName.string = name;
    this.labelButton.string = '免费';
    this.labelAmount.string = mgrPlayer.getFineAmountStr(gift.amount);
    this.#video.adEventId = adEventId;
    this.#video.look = { mark: this.nodeAdFlag };
    this.#video.pay = () => grantItems([gift], reason);
    this.#video.dress();
    this.#video.report();
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.#video.ask();
  }
}
