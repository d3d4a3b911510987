/*
 * Connects the SDK's storage and clipboard commands to hooks that a subclass fills in for its
 * host. `init` registers the listeners, then finds or makes the player's ID and copies the outcome
 * to the shared `channelInfo`. Synchronous answers travel back as the event's return value,
 * clipboard answers through the callback in the event's data.
 */
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuStorageManager } from '#zusdk/core/ZuStorageManager';
import type { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { ZuTools } from '#zusdk/utils/ZuTools';

/** The base of modules that speak for a host. It recognises the player and keeps the SDK's records. */
export abstract class ZuChannelModuleBase extends ZuModuleBase {
  sdkUserId = '';
  isNewUser = false;

  /**
   * Gives the stored text, or null when there is none to give.
   */
  abstract _hook_getStorage(key: string): string | null;
  abstract _hook_setStorage(key: string, text: string): void;
  /**
   * The callback carries the answer, so a host may call it later than the command itself.
   */
  abstract _hook_getClipboardData(callback: (text: string | null) => void): void;
  abstract _hook_setClipboardData(text: string, callback: (bSuccessful: boolean) => void): void;
  abstract _hook_isSupportClipboard(): boolean;

  override init(): void {
    super.init();
    const on = (type: string, handler: (event: ZuEvent) => void) =>
      ZuEventDispatcher.getInstance().addListener(type, ZuConsts.PRIORITY_NONE, handler);
    on(ZuConsts.CMD_SDK_GET_STORAGE, (event) => this.onCmdSdkGetStorage(event));
    on(ZuConsts.CMD_SDK_SET_STORAGE, (event) => this.onCmdSdkSetStorage(event));
    on(ZuConsts.CMD_SDK_GET_CLIPBOARD_DATA, (event) => this.onCmdSdkGetClipboardData(event));
    on(ZuConsts.CMD_SDK_SET_CLIPBOARD_DATA, (event) => this.onCmdSdkSetClipboardData(event));
    on(ZuConsts.CMD_SDK_IS_SUPPORT_CLIPBOARD, (event) => this.onCmdSdkIsSupportClipboard(event));
    // Runs after the storage listeners are in place and before the copy below, which needs both
    // fields filled.
    this.genSdkUserId();
    const { channelInfo } = ZuSdkManager.getInstance();
    channelInfo._sdkUserId = this.sdkUserId;
    channelInfo.isNewUser = this.isNewUser;
    console.debug('ZuChannelModuleBase.init isNewUser', this.isNewUser);
  }

  /** Made at the first start and kept with the device. */
  genSdkUserId(): void {
    const config = ZuConfig.getConfig();
    const records = ZuStorageManager.getInstance();
    const key = ZuTools.format('mUserId_%s', config.s_sdk_statvault_game_id);
    // A missing record and an empty one both become '' and make the player a new one.
    this.sdkUserId = records.getStorage(key) ?? '';
    // Has to be decided before an ID is made, since afterwards `sdkUserId` is never empty.
    this.isNewUser = !this.sdkUserId;
    if (!this.isNewUser) return;
    const { s_sdk_cop_game_id: gameId, s_sdk_cop_channel_id: channelId } = config;
    // Game 12 and channel 7 give "12_<random part>_7".
    this.sdkUserId = ZuTools.format('%s_%s_%s', gameId, ZuTools.createRandomUserId(), channelId);
    records.setStorage(key, this.sdkUserId);
  }

  onCmdSdkGetStorage(event: ZuEvent): void {
    event.setReturnValue(this._hook_getStorage(event.data.key));
  }

  onCmdSdkSetStorage(event: ZuEvent): void {
    // A write has no return value; stopping the event keeps later listeners from storing the same
    // text again.
    this._hook_setStorage(event.data.key, event.data.data);
    event.stopImmediatePropagation();
  }

  onCmdSdkGetClipboardData(event: ZuEvent): void {
    this._hook_getClipboardData(event.data.finishCallback);
    event.stopImmediatePropagation();
  }

  onCmdSdkSetClipboardData(event: ZuEvent): void {
    this._hook_setClipboardData(event.data.data, event.data.finishCallback);
    event.stopImmediatePropagation();
  }

  onCmdSdkIsSupportClipboard(event: ZuEvent): void {
    event.setReturnValue(this._hook_isSupportClipboard());
  }
}
