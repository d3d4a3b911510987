/*
 * Takes the player from a contestant's screen to the list of contestants, by way of the share
 * dialog when there is a recording to offer. Where a recording must first be stopped, the recorder
 * is polled and the running timer goes back to the caller; otherwise the next dialog is already
 * under way and the result is null.
 */
import { Timer } from '../../../../../zuframework/utils/Timer';
import { mgrVideoRecorder } from '../../../../manager/ad/mgrVideoRecorder';
import { mgrDirector } from '../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../manager/core/mgrSdk';
import type { vPvpPkDialog } from '../vPvpPkDialog';

/** For the recorder to stop. */
const MOST_POLLS = 120;

const goToList = () => mgrDirector.warpDialogWithEffect('vPvpListDialog');

const offerVideo = () =>
  void mgrDirector.openDialog('vVideoShareDialog', {
    content: '主播很有趣，把欢乐分享给更多人吧',
    onCallbackShare: () => mgrSdk.shareGameVideo(),
    onCallbackClose: goToList,
  });

/** To the other contestants; a recording is offered first. Gives what waits for it to end. */
export const leave = (view: vPvpPkDialog): Timer | null => {
  if (!mgrVideoRecorder.isCanShareVideo()) {
    if (mgrVideoRecorder.isVideoFinish()) offerVideo();
    else goToList();
    return null;
  }
  mgrVideoRecorder.stopRecordGameVideo();
  return Timer.callLoop(
    1 / 60,
    (timer) => {
      const bStopped = !mgrVideoRecorder.isRecording();
      // 120 polls at 1/60 second make about two seconds. After that the player goes on to the list
      // without an offer, even if the recorder still runs.
      if (!bStopped && timer.count < MOST_POLLS) return;
      timer.stop();
      if (bStopped && mgrVideoRecorder.canShare()) offerVideo();
      else goToList();
    },
    view,
  );
};
