/*
 * Drives the demo platform from inside the game. The commands go through mgrSdk as messages, while
 * the checker panel is opened directly on the SDK's manager.
 */
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { TestGroup } from '../vTestDialog';

/**
 * send('showChannelMask', {}) gives a function that sends the command /c/showChannelMask at the
 * tap.
 */
const send = (name: string, data: object) => () => mgrSdk.sendMsgToSdk({ cmd: `/c/${name}`, data });

const openChecker = (): void => {
  const { moduleCheckerManager } = ZuSdkManager.getInstance();
  moduleCheckerManager.showPanel(moduleCheckerManager.collectionConfig());
};

export default {
  title: '模拟平台',
  tests: {
    打开调试面板: openChecker,
    总是成功: send('setZusdkdemoDebugMode', { debugMode: 3 }),
    看运气: send('setZusdkdemoDebugMode', { debugMode: 2 }),
    每次都问我: send('setZusdkdemoDebugMode', { debugMode: 1 }),
    显示平台遮挡: send('showChannelMask', {}),
    隐藏平台遮挡: send('closeChannelMask', {}),
    打开推荐按钮: () => mgrSdk.openCrossRecommend(40, 300),
    关闭推荐按钮: () => mgrSdk.closeCrossRecommend(),
  },
} satisfies TestGroup;
