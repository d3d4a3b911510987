import { scaleTo, sequence } from '../../../../../engine/action';
import { Const } from '../../../../Const';
import { mgrVideoRecorder, RECORD_FINISH } from '../../../../manager/ad/mgrVideoRecorder';
import { mgrPlayer } from '../../../../manager/core/mgrPlayer';
import { mgrSdk } from '../../../../manager/core/mgrSdk';
import { mgrStatics } from '../../../../manager/core/mgrStatics';
import { canSharePicture, canShareVideo } from '../../dress/result/ShareOffer';
import type { vPkMirrorResultDialog } from '../vPkMirrorResultDialog';

const PLACE = '娃娃制作完成界面';
const SHARED = 47014;

export const isDuelRecorded = (): boolean =>
  canShareVideo() && mgrVideoRecorder.getRecordStatus() === RECORD_FINISH;

/** After a duel the game may be shared, as its video or with a picture. */
export class DuelShare {
  #bShared = false;
  #bRewardShown = false;

  constructor(
    private readonly view: vPkMirrorResultDialog,
    private readonly onEnd: () => void,
  ) {}

  /** false: there is nothing to share. */
  show(): boolean {
    const { view } = this;
    const bVideo = isDuelRecorded();
    if (!bVideo && !canSharePicture()) return false;
    const countItemId = bVideo ? Const.ITEM_ID_VIDEO_SHARE_COUNT : Const.ITEM_ID_SHARE_COUNT;
    view.nodeShare.active = true;
    view.nodeShare.runAction(sequence(scaleTo(0.15, 1.3), scaleTo(0.15, 1)));
    view.nodeShareReward.active = mgrPlayer.getItemAmount(countItemId) > 0;
    view.labelButtonShare.string = bVideo ? '录屏分享' : '分享';
    view.buttonClose.node.active = !bVideo;
    if (bVideo)
      view.later(mgrSdk.getCopNumberValueByKey('video_share_delay_time'), () => {
        view.buttonVideoShareClose.node.active = true;
      });
    return true;
  }

  share(): void {
    const { view } = this;
    const bVideo = canShareVideo();
    if (!bVideo && !canSharePicture()) {
      this.onEnd();
      return;
    }
    this.#bShared = true;
    this.#bRewardShown = view.nodeShareReward.active;
    view.nodeShareReward.active = false;
    view.buttonShare.node.active = false;
    mgrStatics.statisCommonEvent(SHARED, [4]);
    if (bVideo) mgrSdk.shareGameVideo('', PLACE);
    else if (mgrPlayer.canShare()) mgrPlayer.tryShowShare(PLACE);
    else mgrPlayer.tryNoRewardShare(PLACE);
  }

  /** Also of shares that others have asked for. */
  onAnswer(bSuccessful: boolean): void {
    const { view } = this;
    if (!this.#bShared || !view.isValid) return;
    if (bSuccessful) view.nodeShare.active = false;
    else {
      view.nodeShareReward.active = this.#bRewardShown;
      view.buttonShare.node.active = true;
      view.buttonShare.node.stopAllActions();
      view.buttonShare.node.scale = 1;
    }
    this.onEnd();
  }
}
