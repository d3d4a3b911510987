import {
  mgrVideoRecorder,
  PRE_RECORD,
  RECORD_FINISH,
  RECORDING,
} from '../../../../../manager/ad/mgrVideoRecorder';
import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../../manager/core/mgrSdk';
import { mgrTip } from '../../../../../manager/core/mgrTip';
import { isVideoShareMode } from '../../../ad/shareGame';
import type { Door } from '../Door';

/** Seconds after which a look at the button ends the recording. */
const LONG_ENOUGH = 10;

const isOffered = (): boolean =>
  isVideoShareMode() &&
  mgrSdk.isOpenVideoRecord() &&
  mgrVideoRecorder.getRecordStatus() !== PRE_RECORD &&
  !mgrChannel._hasVideoShared;

/** Two icons for two states. */
const showState = (): void => {
  const bRecording = mgrVideoRecorder.getRecordStatus() === RECORDING;
  for (const node of mgrDirector.getRunningSceneCanvas().descendants()) {
    if (node.name === 'CC_spriteRecording') node.active = bRecording;
    else if (node.name === 'CC_spriteRecorded') node.active = !bRecording;
  }
};

export default {
  open(): void {
    const { minRecordTime, recordStatus } = mgrVideoRecorder;
    if (recordStatus === RECORD_FINISH)
      mgrSdk.shareGameVideo('', '主界面', '', JSON.stringify({ bFromHud: true }));
    else if (recordStatus !== RECORDING) return;
    else if (mgrVideoRecorder.getLastRecordVideoTime() < minRecordTime)
      mgrTip.showMsgTip(`录制时间不足${minRecordTime}秒，不能够分享`);
    else mgrVideoRecorder.stopRecordGameVideo();
  },
  isShown(): boolean {
    if (!isOffered()) return false;
    showState();
    if (mgrVideoRecorder.getLastRecordVideoTime() >= LONG_ENOUGH) mgrVideoRecorder.stopRecordGameVideo();
    return true;
  },
} satisfies Door;
