/*
 * Decides whether the share area appears on the result screen and unrolls it if so. show() returns
 * at once with the answer, while the area still grows for half a second and the reward text is
 * settled only after that.
 */
import { actionFloat, call, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { ShareOfferBase } from '#game/view/dialog/ad/ShareOfferBase';
import {
  canOfferVideo,
  canSharePicture,
  isSharePaid,
  isVideoShareMode,
  showRefusalLater,
} from '#game/view/dialog/ad/shareGame';
import type { ResultView } from './ResultView';

/** After a pass the result may be shared. */
export class ShareOffer extends ShareOfferBase<ResultView> {
  protected readonly place = '关卡结算界面';
  protected readonly placeId = 2;

  protected get nodeReward(): Node {
    return this.view.nodeRewardDesc;
  }

  show(): boolean {
    const { view } = this;
    const bVideo = canOfferVideo();
    // A failed stage gets no offer; after a pass, either a video or a picture is enough.
    const bShown = view.bStagePassed && (bVideo || canSharePicture());
    view.nodeShare.active = bShown;
    if (!bShown) return false;

    view.buttonBack.node.active = !isVideoShareMode();
    if (isVideoShareMode()) showRefusalLater(view, view.buttonVideoShareClose);
    // at once, as "继续" stands beside it
    const { node } = view.buttonShare;
    node.active = true;
    node.runAction(sequence(scaleTo(0.15, 1.3), scaleTo(0.15, 1)));
    // The full size is read before the action starts the width at 0, since it is also where the
    // growth has to end.
    const { width, height } = view.nodeShare;
    view.nodeShare.runAction(
      sequence(
        actionFloat(0.5, 0, width, (now) => view.nodeShare.setContentSize(now, height)),
        // unless she shares already
        call(() => (view.nodeRewardDesc.active = node.active && isSharePaid(bVideo))),
      ),
    );
    return true;
  }
}
