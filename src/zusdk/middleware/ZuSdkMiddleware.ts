/*
 * Passes text between a caller and the ZuSdkManager singleton. Requests go down through request,
 * and answers come back through onResponse to one registered callback. That callback is static
 * state, so a reset has to clear it.
 */
import { onReset } from '#engine/boot/reset';
import type { ZuModuleClass } from '../core/ZuModuleBase';
import { ZuSdkManager } from '../core/ZuSdkManager';

type ResponseCallback = (text: string) => void;

/** The gate between the controller of the game's side and the core of the SDK. */
export class ZuSdkMiddleware {
  static fOnResponseCallback: ResponseCallback | null = null;

  /**
   * A throw is logged and turned into false, so the caller need not catch.
   */
  static initZusdk(modules: readonly ZuModuleClass[]): boolean {
    try {
      return ZuSdkManager.getInstance().initZusdk(modules);
    } catch (error) {
      console.error('ZuSdkMiddleware.initZusdk', error);
      return false;
    }
  }

  static request(text: string): boolean {
    try {
      ZuSdkManager.getInstance().onRequest(text);
      return true;
    } catch (error) {
      console.error('ZuSdkMiddleware.request', error);
      return false;
    }
  }

  static isAllowStartGame(): boolean {
    return ZuSdkManager.getInstance().isAllowStartGame();
  }

  static registerOnResponseCallback(callback: ResponseCallback): void {
    ZuSdkMiddleware.fOnResponseCallback = callback;
  }

  /**
   * Text that comes before a callback is registered is dropped, not queued.
   */
  static onResponse(text: string): void {
    ZuSdkMiddleware.fOnResponseCallback?.(text);
  }
}

onReset(() => {
  ZuSdkMiddleware.fOnResponseCallback = null;
});
