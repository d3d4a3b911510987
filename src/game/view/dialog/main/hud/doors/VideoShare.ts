import { copyNode } from '#engine/scene/copy';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { mgrVideoRecorder, PRE_RECORD, RECORD_FINISH, RECORDING } from '#game/manager/ad/mgrVideoRecorder';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { isVideoShareMode } from '#game/view/dialog/ad/shareGame';
import type { Door } from '../Door';

/** Seconds after which a look at the button ends the recording. */
const LONG_ENOUGH = 10;

const isOffered = (): boolean =>
  isVideoShareMode() &&
  mgrSdk.isOpenVideoRecord() &&
  mgrVideoRecorder.getRecordStatus() !== PRE_RECORD &&
  !mgrChannel._hasVideoShared;

const showState = (button: Node): void => {
  const bRecording = mgrVideoRecorder.getRecordStatus() === RECORDING;
  button.getChildByName('CC_spriteRecording')!.active = bRecording;
  button.getChildByName('CC_spriteRecorded')!.active = !bRecording;
};

export default {
  icon: '2d/sticker/recording',
  text: '录屏',
  place: 'box',
  order: 9,
  /** Two icons for two states. */
  bind(hud, button): void {
    const recording = button.getComponentInChildren(Sprite)!.node;
    const recorded = copyNode(recording);
    recording.name = 'CC_spriteRecording';
    recorded.name = 'CC_spriteRecorded';
    recorded.getComponent(Sprite)!.loadSpriteFrame('2d/sticker/video');
    button.addChild(recorded);
    hud.registerListeners({ MSG_SDK_SHARE_VIDEO_RESULT: hud.layoutSoon });
  },
  open(): void {
    const { minRecordTime, recordStatus } = mgrVideoRecorder;
    if (recordStatus === RECORD_FINISH)
      mgrSdk.shareGameVideo('', '主界面', '', JSON.stringify({ bFromHud: true }));
    else if (recordStatus !== RECORDING) return;
    else if (mgrVideoRecorder.getLastRecordVideoTime() < minRecordTime)
      mgrTip.showMsgTip(`录制时间不足${minRecordTime}秒，不能够分享`);
    else mgrVideoRecorder.stopRecordGameVideo();
  },
  isShown(button): boolean {
    if (!isOffered()) return false;
    showState(button);
    if (mgrVideoRecorder.getLastRecordVideoTime() >= LONG_ENOUGH) mgrVideoRecorder.stopRecordGameVideo();
    return true;
  },
} satisfies Door;
