/*
 * Fills and reveals the share part of the result dialog, preferring the recorded video to a
 * picture. The caller learns from `show()` whether there is anything to wait for.
 */
import { scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { ShareOfferBase } from '#game/view/dialog/ad/ShareOfferBase';
import {
  canOfferVideo,
  canSharePicture,
  isSharePaid,
  showRefusalLater,
} from '#game/view/dialog/ad/shareGame';
import type { vPkMirrorResultDialog } from '../vPkMirrorResultDialog';

/** Offers to share the game after a duel, won or lost. */
export class DuelShare extends ShareOfferBase<vPkMirrorResultDialog> {
  protected readonly place = '娃娃制作完成界面';
  protected readonly placeId = 4;

  protected get nodeReward(): Node {
    return this.view.nodeShareReward;
  }

  show(): boolean {
    const { view } = this;
    const bVideo = canOfferVideo();
    // Nothing has been touched yet, so the caller can simply go on.
    if (!bVideo && !canSharePicture()) return false;
    view.nodeShare.active = true;
    view.nodeShare.runAction(sequence(scaleTo(0.15, 1.3), scaleTo(0.15, 1)));
    view.nodeShareReward.active = isSharePaid(bVideo);
    view.labelButtonShare.string = bVideo ? '录屏分享' : '分享';
    // With a video the plain close button gives way to another one, handed to `showRefusalLater`.
    view.buttonClose.node.active = !bVideo;
    if (bVideo) showRefusalLater(view, view.buttonVideoShareClose);
    return true;
  }
}
