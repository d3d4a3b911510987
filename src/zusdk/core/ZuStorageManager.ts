import { onReset } from '../../engine/boot/reset';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuTools } from '../utils/ZuTools';
import { ZuConsts } from './ZuConsts';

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
      console.debug(ZuTools.format('ZuStorageManager.getStorage(%s) => [%s]', key, text));
    if (text === null) return this.cacheStorage.get(key) ?? null;
    this.cacheStorage.set(key, text);
    return text;
  }

  setStorage(key: string, text: string): void {
    this.cacheStorage.set(key, text);
    const data = { key, data: text };
    if (!ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_SET_STORAGE, data))
      console.warn('ZuStorageManager.setStorage 未找到实现！');
  }
}
