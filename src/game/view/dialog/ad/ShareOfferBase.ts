import type { Node } from '#engine/scene/Node';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { canSharePicture, canShareVideo, shareGame } from './shareGame';

/** Offers to share the end of a game, as the recorded video or as a picture. */
export abstract class ShareOfferBase<
  View extends ViewBase & { nodeShare: Node; buttonShare: ScleableButton },
> {
  protected abstract readonly place: string;
  /** The number of the place in the statistics. */
  protected abstract readonly placeId: number;
  #bShared = false;
  #bRewardShown = false;

  constructor(
    protected readonly view: View,
    private readonly onEnd: () => void,
  ) {}

  protected abstract get nodeReward(): Node;

  /** false: there is nothing to share. */
  abstract show(): boolean;

  share(): void {
    const bVideo = canShareVideo();
    if (!bVideo && !canSharePicture()) {
      this.onEnd();
      return;
    }
    this.#bShared = true;
    this.#bRewardShown = this.nodeReward.active;
    this.nodeReward.active = false;
    this.view.buttonShare.node.active = false;
    mgrStatics.statisCommonEvent(mgrStatics.SHARED, [this.placeId]);
    shareGame(bVideo, this.place);
  }

  /** Hears the answer to every share, and heeds only that to its own. */
  onAnswer(bSuccessful: boolean): void {
    const { view } = this;
    if (!this.#bShared || !view.isValid) return;
    if (bSuccessful) view.nodeShare.active = false;
    else {
      const { node } = view.buttonShare;
      this.nodeReward.active = this.#bRewardShown;
      node.active = true;
      node.stopAllActions();
      node.scale = 1;
    }
    this.onEnd();
  }
}
