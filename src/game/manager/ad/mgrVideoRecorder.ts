import { Const } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrTip } from '../core/mgrTip';

/** There is no recording that could be shared. */
export const PRE_RECORD = 1;
export const RECORDING = 2;
export const RECORD_FINISH = 3;

const SHARE_DIAMONDS = 12;
const REASON = '录屏分享';

/** Records the screen on hosts that can. Views start and stop it; its state only changes with the host's answers. */
export class mgrVideoRecorder extends Manager {
  static override place = 37;
  static readonly PRE_RECORD = PRE_RECORD;
  static readonly RECORDING = RECORDING;
  static readonly RECORD_FINISH = RECORD_FINISH;

  /** A recording must last longer than this to be shared, in seconds. */
  static readonly minRecordTime = 5;
  /** It stops by itself after so many seconds. */
  static readonly maxRecordTime = 60;

  static recordStatus = PRE_RECORD;
  static lastRecordVideoTime = 0;
  /** Whether it records right now; false while paused. */
  static bRecordVideo = false;
  /** The recording is being stopped in order to start a new one. */
  static bRestartFlag = false;

  static override onLoad(): void {
    super.onLoad();
    this.recordStatus = PRE_RECORD;
    this.lastRecordVideoTime = 0;
    this.bRecordVideo = false;
    this.bRestartFlag = false;
    Timer.callLoop(1, () => this.onTimerLoop(), true);
    this.registerListeners({
      MSG_SDK_RECORD_GAME_VIDEO_RESULT: this.onMsgSdkRecordGameVideoResult,
      MSG_SDK_SHARE_VIDEO_RESULT: this.onMsgSdkShareVideoResult,
    });
  }

  static onTimerLoop(): void {
    if (!this.bRecordVideo) return;
    this.lastRecordVideoTime++;
    if (this.lastRecordVideoTime >= this.maxRecordTime) this.stopRecordGameVideo();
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

  static isRecording(): boolean {
    return this.bRecordVideo && this.recordStatus === RECORDING;
  }
  /** Whether the running recording is long enough to be stopped and shared. */
  static isCanShareVideo(): boolean {
    return this.#isLong() && mgrSdk.isOpenVideoRecord() && this.isRecording();
  }
  static isVideoFinish(): boolean {
    return this.#isLong() && this.canShare();
  }
  static canShare(): boolean {
    return this.recordStatus === RECORD_FINISH;
  }
  static #isLong(): boolean {
    return this.lastRecordVideoTime > this.minRecordTime;
  }

  // ---- requests ----

  static tryStartRecordGameVideo(): void {
    if (this.recordStatus !== RECORDING) this.startRecordGameVideo();
    else console.debug('it records already');
  }
  /** A running recording is replaced. */
  static startRecordGameVideo(): void {
    if (!mgrSdk.isOpenVideoRecord()) {
      console.debug('recording is switched off');
      return;
    }
    this.bRestartFlag = this.recordStatus === RECORDING;
    mgrSdk.recordGameVideo(this.bRestartFlag ? 'stop' : 'start');
  }
  /** Also ends one that is no longer allowed. */
  static stopRecordGameVideo(): void {
    if (this.recordStatus === RECORDING) mgrSdk.recordGameVideo('stop');
    else console.debug('there is no recording to stop', this.recordStatus);
  }
  static pauseRecordGameVideo(): void {
    if (mgrSdk.isOpenVideoRecord()) mgrSdk.recordGameVideo('pause');
  }
  static resumeRecordGameVideo(): void {
    if (mgrSdk.isOpenVideoRecord()) mgrSdk.recordGameVideo('resume');
  }

  // ---- answers ----

  static onMsgSdkRecordGameVideoResult({
    bSuccessful,
    action,
  }: Messages['MSG_SDK_RECORD_GAME_VIDEO_RESULT']): void {
    if (!bSuccessful) this.#fail(action);
    else if (action === 'start') {
      this.recordStatus = RECORDING;
      this.lastRecordVideoTime = 0;
      this.bRecordVideo = true;
      // she may have switched it off while the host asked her for the microphone
      if (!mgrSdk.isOpenVideoRecord()) this.stopRecordGameVideo();
    } else if (action === 'pause') this.bRecordVideo = false;
    else if (action === 'resume') this.bRecordVideo = true;
    else if (action === 'stop') this.#stopped();
    else console.warn('mgrVideoRecorder: unknown action', action);
  }

  static #fail(action?: string): void {
    // it had been stopped already, so there is a video
    if (action === 'stop' && this.recordStatus === RECORD_FINISH) return;
    this.recordStatus = PRE_RECORD;
    this.bRecordVideo = false;
    this.bRestartFlag = false;
  }

  static #stopped(): void {
    this.bRecordVideo = false;
    if (this.bRestartFlag) {
      this.bRestartFlag = false;
      this.recordStatus = PRE_RECORD;
      this.startRecordGameVideo();
    } else {
      this.recordStatus = this.lastRecordVideoTime < this.minRecordTime ? PRE_RECORD : RECORD_FINISH;
    }
  }

  // ---- sharing ----

  static isShareHasReward(): boolean {
    return mgrPlayer.getItemAmount(Const.ITEM_ID_VIDEO_SHARE_COUNT) > 0;
  }
  static getShareRewards(): [itemId: ItemId, amount: number][] {
    return this.isShareHasReward() ? [[Const.ITEM_ID_RMB, SHARE_DIAMONDS]] : [];
  }

  /** `mgrPlayer` hears the message first: by now it has paid its own reward, and used up one of the rewarded shares. */
  static onMsgSdkShareVideoResult({ bSuccessful }: { bSuccessful: boolean }): void {
    mgrTip.showMsgTip(bSuccessful ? '录屏分享成功' : '录屏分享失败');
    if (!bSuccessful) return;
    const rewards = this.getShareRewards();
    for (const [itemId, amount] of rewards) mgrPlayer.addItemAmount(itemId, amount, REASON);
    if (rewards.length) mgrPlayer.addItemAmount(Const.ITEM_ID_VIDEO_SHARE_COUNT, -1, REASON);
    this.recordStatus = PRE_RECORD;
  }
}
