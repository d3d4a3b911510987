/*
 * Saves the player's data to a server and loads it again, under the `uuid` from `channelInfo`.
 * Each command handler stops its event and starts a request; the reply is judged by `readAnswer`,
 * and the game hears of success, refusal or a failed request with its own message.
 */
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { ZuTools } from '#zusdk/utils/ZuTools';

/** What the service has under `data`; undefined when it refused or did not make sense. */
const readAnswer = (text: string): { data?: unknown } | undefined => {
  try {
    const answer = JSON.parse(text);
    // Compared as text, so both 0 and "0" pass. A JSON null has no code and is refused like any
    // other.
    return String(answer?.code) === '0' ? answer : undefined;
  } catch {
    return undefined;
  }
};

/** Keeps a copy of the player's data on a server. Switched off by its priority; a host that wants it uses another one. */
export class ZuModuleUserData extends ZuModuleBase {
  override init(): void {
    super.init();
    const bus = ZuEventDispatcher.getInstance();
    const { PRIORITY_DISABLE } = ZuConsts;
    bus.addListener(ZuConsts.CMD_SAVE_USER_DATA, PRIORITY_DISABLE, (event) => this.onCmdSaveUserData(event));
    bus.addListener(ZuConsts.CMD_GET_USER_DATA, PRIORITY_DISABLE, (event) => this.onCmdGetUserData(event));
  }

  onCmdSaveUserData(event: ZuEvent): void {
    event.stopImmediatePropagation();
    const { uuid } = ZuSdkManager.getInstance().channelInfo;
    // Without an ID the save ends in a warning and no request goes out.
    if (uuid) this.requestUploadUserData(uuid, event.data.userData);
    else console.warn('ZuModuleUserData.onCmdSaveUserData userId not found!');
  }

  onCmdGetUserData(event: ZuEvent): void {
    event.stopImmediatePropagation();
    this.requestDownloadUserData(ZuSdkManager.getInstance().channelInfo.uuid);
  }

  requestUploadUserData(userId: string, data: unknown): void {
    // Shared by the three outcomes, so that they differ only in code and message.
    const answer = (code: 0 | 1, msg: string) =>
      ZuSdkManager.getInstance().response(ZuConsts.CMD_SAVE_USER_DATA_RESULT, { code, msg });
    ZuTools.httpPost({
      url: ZuConfig.get('s_sdk_user_data_save_url'),
      postData: { userId, data },
      timeoutMillisecond: ZuConfig.get('i_net_timeout'),
      // Only whether the service accepted matters here; what it has under `data` is not used.
      success: (text) => (readAnswer(text) ? answer(1, '存档成功') : answer(0, '存档失败')),
      fail: () => answer(0, '存档超时'),
    });
  }

  requestDownloadUserData(userId: string): void {
    const answer = (code: 0 | 1, userData: unknown, msg: string) =>
      ZuSdkManager.getInstance().response(ZuConsts.CMD_GET_USER_DATA_RESULT, { code, userData, msg });
    ZuTools.httpGet({
      url: ZuConfig.get('s_sdk_user_data_get_url'),
      params: { userId },
      timeoutMillisecond: ZuConfig.get('i_net_timeout'),
      success: (text) => {
        // Must be tested as a whole rather than by its `data`, since an accepted answer may come
        // without any.
        const found = readAnswer(text);
        if (found) answer(1, found.data, '模拟成功');
        else answer(0, {}, '读取存档失败');
      },
      // Failures carry an empty object, so `userData` is still an object for the game.
      fail: () => answer(0, {}, '读取存档超时'),
    });
  }
}
