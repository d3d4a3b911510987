import { onReset } from '../../engine/boot/reset';

let instance: ZuClipboardManager | null = null;
onReset(() => {
  instance = null;
});

/** The host's clipboard, as far as the channel module has one. */
export class ZuClipboardManager {
  static getInstance(): ZuClipboardManager {
    instance ??= new ZuClipboardManager();
    return instance;
  }

  getClipboardData(finishCallback: (text: string | null) => void): void {
    finishCallback(null);
  }
  setClipboardData(_text: string, finishCallback: (bSuccessful: boolean) => void): void {
    finishCallback(false);
  }
  isSupport(): boolean {
    return false;
  }
}
