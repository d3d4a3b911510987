import { mgrVideoRecorder, PRE_RECORD } from '#game/manager/ad/mgrVideoRecorder';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { Timer } from '#zuframework/utils/Timer';
import type { DialogBase } from '#zuframework/view/DialogBase';

/** One check a frame: a recorder that has not stopped after two seconds never will. */
const MOST_CHECKS = 120;

/**
 * Offers to share what was recorded on a screen before the player leaves it. Sharing keeps her there; otherwise `goOn`
 * runs.
 */
export const offerRecording = (view: DialogBase, goOn: () => void, content?: string): Timer | null => {
  const offer = () => {
    let bShared = false;
    mgrDirector.warpDialogWithSmallEffect('vVideoShareDialog', {
      content,
      onCallbackShare: () => {
        bShared = true;
        mgrSdk.shareGameVideo();
      },
      // also runs when the dialog could not be loaded, and the player must get away then, too
      fOnDialogClose: () => {
        if (bShared || view.bClosing) return;
        // otherwise the next screen would offer the same recording again
        mgrVideoRecorder.setRecordStatus(PRE_RECORD);
        goOn();
      },
    });
  };
  if (!mgrVideoRecorder.isCanShareVideo()) {
    if (mgrVideoRecorder.isVideoFinish()) offer();
    else goOn();
    return null;
  }
  mgrVideoRecorder.stopRecordGameVideo();
  const check = (timer: Timer) => {
    const bLast = timer.count >= MOST_CHECKS;
    if (mgrVideoRecorder.isRecording() && !bLast) return;
    timer.stop();
    if (!bLast && mgrVideoRecorder.canShare()) offer();
    else goOn();
  };
  return Timer.callLoop(1 / 60, check, view);
};
