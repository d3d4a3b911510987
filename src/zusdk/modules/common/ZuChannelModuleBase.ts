import { ZuModuleBase } from '../../core/ZuModuleBase';

/** The base of modules that speak for a host. */
export abstract class ZuChannelModuleBase extends ZuModuleBase {
  sdkUserId = '';
  isNewUser = false;

  abstract _hook_getStorage(key: string): string | null;
  abstract _hook_setStorage(key: string, text: string): void;
  abstract _hook_getClipboardData(callback: (text: string | null) => void): void;
  abstract _hook_setClipboardData(text: string, callback: (bSuccessful: boolean) => void): void;
  abstract _hook_isSupportClipboard(): boolean;
}
