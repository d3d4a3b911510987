/*
 * Passes clipboard requests on to the event bus, where a channel module may take them, and holds
 * no clipboard text itself. If dispatch reports that nobody took the request, the callback is
 * called here with the answer for failure, so the caller is not left waiting. A callback that is
 * no function ends the request with a warning.
 */
import { onReset } from '#engine/boot/reset';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuConsts } from './ZuConsts';

let instance: ZuClipboardManager | null = null;
// A reset drops the instance; the next getInstance makes a new one.
onReset(() => {
  instance = null;
});

/** The host's clipboard, as far as the channel module has one. */
export class ZuClipboardManager {
  static getInstance(): ZuClipboardManager {
    instance ??= new ZuClipboardManager();
    return instance;
  }

  /** null when there is none. */
  getClipboardData(finishCallback: (text: string | null) => void): void {
    if (typeof finishCallback !== 'function') {
      console.warn('ZuClipboardManager.getClipboardData finishCallback not a function');
      return;
    }
    const bus = ZuEventDispatcher.getInstance();
    // When the event was taken, calling back is up to the listener, perhaps later; calling here as
    // well would answer twice.
    if (!bus.dispatch(ZuConsts.CMD_SDK_GET_CLIPBOARD_DATA, { finishCallback })) finishCallback(null);
  }

  setClipboardData(text: string, finishCallback: (bSuccessful: boolean) => void): void {
    if (typeof finishCallback !== 'function') {
      console.warn('ZuClipboardManager.setClipboardData finishCallback not a function');
      return;
    }
    const bus = ZuEventDispatcher.getInstance();
    const data = { data: text, finishCallback };
    if (!bus.dispatch(ZuConsts.CMD_SDK_SET_CLIPBOARD_DATA, data)) finishCallback(false);
  }

  isSupport(): boolean {
    // The double negation makes a missing answer count as false.
    return !!ZuEventDispatcher.getInstance().dispatchWithReturn(ZuConsts.CMD_SDK_IS_SUPPORT_CLIPBOARD, {});
  }
}
