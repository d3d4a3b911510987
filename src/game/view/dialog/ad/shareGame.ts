import { Const } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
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
/** It is offered only once the host has finished it. */
export const canOfferVideo = (): boolean => canShareVideo() && mgrVideoRecorder.canShare();

/** Some shares of a day are paid. */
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

/** Who won't share a video has to wait a little. */
export const showRefusalLater = (view: ViewBase, { node }: { node: { active: boolean } }): void => {
  const wait = mgrSdk.getCopNumberValueByKey('video_share_delay_time');
  Timer.callLater(wait, () => (node.active = true), view);
};
