/*
 * Reads and writes text records by key through two commands of the event dispatcher, with one
 * shared instance that a reset drops together with its map. Both directions also fill the map, so
 * a read answered with null still gives the text last read or written since that reset.
 */
import { onReset } from '#engine/boot/reset';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuTools } from '../utils/ZuTools';
import { ZuConsts } from './ZuConsts';

const MOST_SHOWN = 200;

/** Records may be very long. */
const shorten = (text: string | null): string | null =>
  text && text.length > MOST_SHOWN ? `${text.slice(0, MOST_SHOWN)}...` : text;

let instance: ZuStorageManager | null = null;
onReset(() => {
  instance = null;
});

/** Keeps the SDK's records where the channel module keeps them; in memory when there is none. */
export class ZuStorageManager {
  cacheStorage = new Map<string, string>();

  static getInstance(): ZuStorageManager {
    instance ??= new ZuStorageManager();
    return instance;
  }

  getStorage(key: string): string | null {
    const text = ZuEventDispatcher.getInstance().dispatchWithReturn(ZuConsts.CMD_SDK_GET_STORAGE, { key });
    if (ZuConsts.B_INNER_DEBUG)
      console.debug(ZuTools.format('ZuStorageManager.getStorage(%s) => [%s]', key, shorten(text)));
    if (text === null) return this.cacheStorage.get(key) ?? null;
    this.cacheStorage.set(key, text);
    return text;
  }

  setStorage(key: string, text: string): void {
    // Goes first, so that the text can be read back even when the dispatch below fails.
    this.cacheStorage.set(key, text);
    const data = { key, data: text };
    if (!ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_SET_STORAGE, data))
      console.warn('ZuStorageManager.setStorage 未找到实现！');
  }
}
