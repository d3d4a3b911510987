import { Const } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Timer } from '#zuframework/utils/Timer';
import type { ViewBase } from '#zuframework/view/ViewBase';

/** Values of "video_share_mode". */
const PICTURE = 0;
const VIDEO = 1;

const mode = (): number => mgrSdk.getCopNumberValueByKey('video_share_mode');
const isLongEnough = (): boolean =>
  mgrSdk.isOpenVideoRecord() && mgrVideoRecorder.getLastRecordVideoTime() > mgrVideoRecorder.minRecordTime;

export const isVideoShareMode = (): boolean => mode() === VIDEO;
export const canSharePicture = (): boolean => mode() === PICTURE && mgrPlayer.canNoRewardShare();
export const canShareVideo = (): boolean => isVideoShareMode() && isLongEnough();
/** Before the host has finished the recording, there is nothing to offer. */
export const canOfferVideo = (): boolean => canShareVideo() && mgrVideoRecorder.canShare();

/** Only the first shares of a day are rewarded. */
export const isSharePaid = (bVideo: boolean): boolean =>
  mgrPlayer.getItemAmount(bVideo ? Const.ITEM_ID_VIDEO_SHARE_COUNT : Const.ITEM_ID_SHARE_COUNT) > 0;

export const sharePicture = (place: string): void => {
  if (mgrPlayer.canShare()) mgrPlayer.tryShowShare(place);
  else mgrPlayer.tryNoRewardShare(place);
};

export const shareGame = (bVideo: boolean, place: string): void => {
  if (bVideo) mgrSdk.shareGameVideo('', place);
  else sharePicture(place);
};

/** The button that declines to share a video appears only after a while. */
export const showRefusalLater = (view: ViewBase, button: ScleableButton): void => {
  const wait = mgrSdk.getCopNumberValueByKey('video_share_delay_time');
  Timer.callLater(wait, () => (button.node.active = true), view);
};
