/*
 * Fills the channel hooks for a web page with the engine's storage and its copy function; the
 * clipboard can be written but not read.
 */
import { host } from '#engine/host/host';
import { storage } from '#engine/storage/storage';
import { ZuChannelModuleBase } from './ZuChannelModuleBase';

/** The base of modules for a plain page. */
export class ZuChannelModuleWebmobileBase extends ZuChannelModuleBase {
  override _hook_getStorage(key: string): string | null {
    // Without storage a read gives null and a write is dropped silently.
    return storage.available ? storage.get(key) : null;
  }
  override _hook_setStorage(key: string, text: string): void {
    if (storage.available) storage.set(key, text);
  }
  override _hook_getClipboardData(callback: (text: string | null) => void): void {
    // Answers at once, so that a caller is not left waiting.
    callback(null);
  }
  override _hook_setClipboardData(text: string, callback: (bSuccessful: boolean) => void): void {
    callback(host.copy(text));
  }
  override _hook_isSupportClipboard(): boolean {
    return false;
  }
}
