/*
 * Describes the box door for sharing a recorded game video, whose tap depends on the state of the
 * recorder. `bind` builds two named icons and `refresh` finds them by these names, so `bind` has
 * to run first. A finished recording is shared, a running one is stopped once it is long enough,
 * and in other states a tap does nothing.
 */
import { copyNode } from '#engine/scene/copy';
import { Sprite } from '#engine/ui/Sprite';
import { mgrVideoRecorder, PRE_RECORD, RECORD_FINISH, RECORDING } from '#game/manager/ad/mgrVideoRecorder';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { isVideoShareMode } from '#game/view/dialog/ad/shareGame';
import type { Door } from '../Door';

/** A recording of so many seconds ends with the next `refresh`. */
const LONG_ENOUGH = 10;

export default {
  icon: '2d/sticker/recording',
  text: '录屏',
  place: 'box',
  order: 9,
  /** One icon for a running recording and one for a finished one; `refresh` shows one of them. */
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
    // With a minimum of 3, a tap after 2 seconds only shows the tip and the recording goes on;
    // from 3 on it is stopped.
    if (recordStatus === RECORD_FINISH)
      mgrSdk.shareGameVideo('', '主界面', '', JSON.stringify({ bFromHud: true }));
    else if (recordStatus !== RECORDING) return;
    else if (mgrVideoRecorder.getLastRecordVideoTime() < minRecordTime)
      mgrTip.showMsgTip(`录制时间不足${minRecordTime}秒，不能够分享`);
    else mgrVideoRecorder.stopRecordGameVideo();
  },
  isShown: () =>
    isVideoShareMode() &&
    mgrSdk.isOpenVideoRecord() &&
    mgrVideoRecorder.getRecordStatus() !== PRE_RECORD &&
    !mgrChannel._hasVideoShared,
  refresh(button): void {
    // Every state other than RECORDING gives the finished icon, so exactly one of the two is
    // active.
    const bRecording = mgrVideoRecorder.getRecordStatus() === RECORDING;
    button.getChildByName('CC_spriteRecording')!.active = bRecording;
    button.getChildByName('CC_spriteRecorded')!.active = !bRecording;
    if (mgrVideoRecorder.getLastRecordVideoTime() >= LONG_ENOUGH) mgrVideoRecorder.stopRecordGameVideo();
  },
} satisfies Door;
