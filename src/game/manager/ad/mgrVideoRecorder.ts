import { Manager } from '../../../zuframework/manager/Manager';
import { Timer } from '../../../zuframework/utils/Timer';
import { mgrSdk } from '../core/mgrSdk';

/** Nothing recorded that could be shared. */
export const PRE_RECORD = 1;
export const RECORDING = 2;
export const RECORD_FINISH = 3;

/** Records the screen where the host can. Its state follows the host's answers. */
export class mgrVideoRecorder extends Manager {
  static readonly minRecordTime = 5;

  static recordStatus = PRE_RECORD;
  static lastRecordVideoTime = 0;

  static override onLoad(): void {
    super.onLoad();
    this.recordStatus = PRE_RECORD;
    this.lastRecordVideoTime = 0;
    Timer.callLoop(1, () => this.recordStatus === RECORDING && this.lastRecordVideoTime++, true);
    this.registerListeners({ MSG_SDK_RECORD_GAME_VIDEO_RESULT: this.onMsgSdkRecordGameVideoResult });
  }

  static setRecordStatus(status: number): void {
    this.recordStatus = status;
  }
  static getRecordStatus(): number {
    return this.recordStatus;
  }
  static getLastRecordVideoTime(): number {
    return this.lastRecordVideoTime;
  }

  static startRecordGameVideo(): void {
    mgrSdk.recordGameVideo('start');
  }
  static tryStartRecordGameVideo(): void {
    if (mgrSdk.isOpenVideoRecord() && this.recordStatus !== RECORDING) this.startRecordGameVideo();
  }
  static stopRecordGameVideo(): void {
    if (mgrSdk.isOpenVideoRecord() && this.recordStatus === RECORDING) mgrSdk.recordGameVideo('stop');
  }

  static onMsgSdkRecordGameVideoResult({
    bSuccessful,
    action,
  }: {
    bSuccessful: boolean;
    action: string;
  }): void {
    if (!bSuccessful) {
      this.recordStatus = PRE_RECORD;
    } else if (action === 'start') {
      this.recordStatus = RECORDING;
      this.lastRecordVideoTime = 0;
    } else if (action === 'stop') {
      this.recordStatus = this.lastRecordVideoTime < this.minRecordTime ? PRE_RECORD : RECORD_FINISH;
    }
  }
}
