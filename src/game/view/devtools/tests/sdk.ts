/*
 * Each entry but the last asks the platform for one thing and shows its answer as a tip. The gift
 * code goes straight to the manager without a tip here.
 */
import { systemEvents } from '#engine/events';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TestGroup } from '../vTestDialog';

const VIDEO_AD = 4;

type Answered = `MSG_SDK_${'OPEN_ADV' | 'PAY' | 'SHARE' | 'SHARE_VIDEO' | 'INSTALL_SHORTCUT'}_RESULT`;

/** Asks the host and says what it answers. */
const ask = (call: () => void, message: Answered) => () => {
  // Listening starts before the call, so an answer sent during the call is caught too.
  systemEvents.once(message, (answer: { bSuccessful?: boolean; code?: number | string; msg?: string }) => {
    // An explicit flag wins. Otherwise 1 or '1' means success, and a missing code becomes NaN,
    // which fails.
    const bSuccessful = answer.bSuccessful ?? Number(answer.code) === 1;
    mgrTip.showMsgTip(`${bSuccessful ? '成功' : '失败'}：${answer.msg ?? ''}`);
  });
  call();
};

export default {
  title: '平台',
  tests: {
    看一个视频: ask(() => mgrSdk.openAdv(VIDEO_AD), 'MSG_SDK_OPEN_ADV_RESULT'),
    支付一笔: ask(() => mgrSdk.openPay(1), 'MSG_SDK_PAY_RESULT'),
    分享: ask(() => mgrSdk.openShare(), 'MSG_SDK_SHARE_RESULT'),
    分享录屏: ask(() => mgrSdk.shareGameVideo(), 'MSG_SDK_SHARE_VIDEO_RESULT'),
    添加到桌面: ask(() => mgrSdk.installShortcut(), 'MSG_SDK_INSTALL_SHORTCUT_RESULT'),
    兑换一个礼包码: () => mgrSdk.useCdk('XIAOXI'),
  },
} satisfies TestGroup;
