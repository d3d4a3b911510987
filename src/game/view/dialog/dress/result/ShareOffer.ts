import { actionFloat, call, scaleTo, sequence } from '../../../../../engine/action';
import { Timer } from '../../../../../zuframework/utils/Timer';
import { Const } from '../../../../Const';
import { mgrVideoRecorder, RECORD_FINISH } from '../../../../manager/ad/mgrVideoRecorder';
import { mgrPlayer } from '../../../../manager/core/mgrPlayer';
import { mgrSdk } from '../../../../manager/core/mgrSdk';
import { mgrStatics } from '../../../../manager/core/mgrStatics';
import type { ResultView } from './ResultView';

const PLACE = '关卡结算界面';
const SHARED = 47014;
/** Values of "video_share_mode". */
const PICTURE = 0;
const VIDEO = 1;

const mode = (): number => mgrSdk.getCopNumberValueByKey('video_share_mode');
const isLongEnough = (): boolean =>
  mgrSdk.isOpenVideoRecord() && mgrVideoRecorder.getLastRecordVideoTime() > mgrVideoRecorder.minRecordTime;
export const canShareVideo = (): boolean => mode() === VIDEO && isLongEnough();
export const canSharePicture = (): boolean =>
  mode() === PICTURE && mgrSdk.getCopNumberValueByKey('b_share') === 1;

/** After a pass she may be shown around, as a picture or as the recorded video. */
export class ShareOffer {
  #bShared = false;
  #bRewardShown = false;

  constructor(
    private readonly view: ResultView,
    private readonly onEnd: () => void,
  ) {}

  /** false: there is nothing to share. */
  show(): boolean {
    const { view } = this;
    const bVideo = canShareVideo() && mgrVideoRecorder.getRecordStatus() === RECORD_FINISH;
    const bPicture = canSharePicture();
    const bShown = view.bStagePassed && (bVideo || bPicture);
    view.nodeShare.active = bShown;
    if (!bShown) return false;

    view.buttonBack.node.active = mode() === PICTURE;
    if (mode() === VIDEO) {
      const wait = mgrSdk.getCopNumberValueByKey('video_share_delay_time');
      const refuse = view.buttonVideoShareClose.node;
      Timer.callLater(wait, () => (refuse.active = true), view);
    }
    const countItemId = bVideo ? Const.ITEM_ID_VIDEO_SHARE_COUNT : Const.ITEM_ID_SHARE_COUNT;
    const { width, height } = view.nodeShare;
    const offer = () => {
      view.nodeRewardDesc.active = mgrPlayer.getItemAmount(countItemId) > 0;
      const { node } = view.buttonShare;
      node.active = true;
      node.runAction(sequence(scaleTo(0.15, 1.3), scaleTo(0.15, 1)));
    };
    view.nodeShare.runAction(
      sequence(
        actionFloat(0.5, 0, width, (now) => view.nodeShare.setContentSize(now, height)),
        call(offer),
      ),
    );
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
    this.#bRewardShown = view.nodeRewardDesc.active;
    view.nodeRewardDesc.active = false;
    view.buttonShare.node.active = false;
    mgrStatics.statisCommonEvent(SHARED, [2]);
    if (bVideo) mgrSdk.shareGameVideo('', PLACE);
    else if (mgrPlayer.canShare()) mgrPlayer.tryShowShare(PLACE);
    else mgrPlayer.tryNoRewardShare(PLACE);
  }

  onAnswer(bSuccessful: boolean): void {
    const { view } = this;
    if (!this.#bShared || !view.isValid) return;
    if (bSuccessful) view.nodeShare.active = false;
    else {
      view.nodeRewardDesc.active = this.#bRewardShown;
      view.buttonShare.node.active = true;
      view.buttonShare.node.scale = 1;
    }
    this.onEnd();
  }
}
