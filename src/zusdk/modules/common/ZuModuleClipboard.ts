/*
 * Answers the game's clipboard requests by way of `ZuClipboardManager`. Each request event is
 * stopped, its work handed to the manager, and the answer sent from the manager's callback with
 * code 1 or 0. Apart from that, `/c/setVersion` is used as the moment to refresh the clipboard
 * flag in `channelInfo`.
 */
import { ZuClipboardManager } from '#zusdk/core/ZuClipboardManager';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';

const PRIORITY = 1;

/** The clipboard for the game, on hosts whose channel module leaves it to this one. */
export class ZuModuleClipboard extends ZuModuleBase {
  override init(): void {
    super.init();
    const on = (type: string, handler: (event: ZuEvent) => void) =>
      ZuEventDispatcher.getInstance().addListener(type, PRIORITY, handler);
    on(ZuConsts.CMD_SET_CLIPBOARD_DATA, (event) => this.onCmdSetClipboardData(event));
    on(ZuConsts.CMD_GET_CLIPBOARD_DATA, (event) => this.onCmdGetClipboardData(event));
    on(ZuConsts.CMD_SET_VERSION, (event) => this.onCmdSetVersion(event));
  }

  onCmdSetClipboardData(event: ZuEvent): void {
    event.stopImmediatePropagation();
    // `userData` is not read here; it goes back unchanged with the answer.
    const { clipboardData, userData } = event.data;
    ZuClipboardManager.getInstance().setClipboardData(clipboardData, (bSuccessful) => {
      const result = bSuccessful ? { code: 1, msg: '保存成功' } : { code: 0, msg: '保存失败' };
      // The text is returned on failure too, so the game sees which one was not saved.
      const data = { ...result, clipboardData, userData };
      ZuSdkManager.getInstance().response(ZuConsts.CMD_SET_CLIPBOARD_DATA_RESULT, data);
    });
  }

  onCmdGetClipboardData(event: ZuEvent): void {
    event.stopImmediatePropagation();
    const { userData } = event.data;
    ZuClipboardManager.getInstance().getClipboardData((text) => {
      // An empty text counts as a failure just like null, and the game then gets null.
      const result = text
        ? { code: 1, msg: '获取成功', clipboardData: text }
        : { code: 0, msg: '获取失败', clipboardData: null };
      ZuSdkManager.getInstance().response(ZuConsts.CMD_GET_CLIPBOARD_DATA_RESULT, { ...result, userData });
    });
  }

  /** The game is about to get the channel information, which must say whether there is a clipboard. */
  onCmdSetVersion(_event: ZuEvent): void {
    // Asked anew at each command, so an older value of the flag is overwritten. The event is not
    // stopped, because other listeners still have to see it.
    const bSupport = ZuClipboardManager.getInstance().isSupport();
    ZuSdkManager.getInstance().channelInfo.isSupportClipboardData = bSupport;
    console.debug(`ZuModuleClipboard.onCmdSetVersion mark isSupportClipboardData = ${bSupport}`);
  }
}
