import { mgrVideoRecorder, PRE_RECORD } from '#game/manager/ad/mgrVideoRecorder';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { Timer } from '#zuframework/utils/Timer';
import type { DialogBase } from '#zuframework/view/DialogBase';

/** In two seconds a recorder has stopped, or never will. */
const MOST_CHECKS = 120;

/** Before a screen is left: what was recorded there can be shared. Who shares stays, everybody else goes on. */
export const offerRecording = (view: DialogBase, goOn: () => void, content?: string): Timer | null => {
  const offer = () => {
    let bShared = false;
    mgrDirector.warpDialogWithSmallEffect('vVideoShareDialog', {
      content,
      onCallbackShare: () => {
        bShared = true;
        mgrSdk.shareGameVideo();
      },
      // also when it could not come: she would stay here for as long
      fOnDialogClose: () => {
        if (bShared || view.bClosing) return;
        // the next screen would offer the same again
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
