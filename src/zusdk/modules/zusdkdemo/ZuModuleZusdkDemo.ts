import { storage } from '../../../engine/storage/storage';
import type { ZuModuleBase } from '../../core/ZuModuleBase';
import { ZuChannelModuleBase } from '../common/ZuChannelModuleBase';
import { ZuResLogTracer } from './ZuResLogTracer';

/** The development channel: answers like a host, and every answer is yes unless told otherwise. */
export class ZuModuleZusdkDemo extends ZuChannelModuleBase {
  userRecord: Record<string, string> = {};
  clipboardData = '';
  debugMode = 3;

  override loadSubModules(): ZuModuleBase[] {
    return [new ZuResLogTracer()];
  }

  override _hook_getStorage(key: string): string | null {
    return storage.available ? storage.get(key) : (this.userRecord[key] ?? null);
  }
  override _hook_setStorage(key: string, text: string): void {
    if (storage.available) storage.set(key, text);
    else this.userRecord[key] = text;
  }
  override _hook_getClipboardData(callback: (text: string | null) => void): void {
    callback(this.clipboardData);
  }
  override _hook_setClipboardData(text: string, callback: (bSuccessful: boolean) => void): void {
    this.clipboardData = text;
    callback(true);
  }
  override _hook_isSupportClipboard(): boolean {
    return true;
  }
}
