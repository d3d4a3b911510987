import { host } from '#engine/host/host';
import { storage } from '#engine/storage/storage';
import { Tools } from '#zuframework/utils/Tools';

const PAGE_NOTICE = '----浏览器【无法真保存】数据,请使用模拟器';

/** Warns that a browser can't save the file itself. Logged twice, so that nobody overlooks it. */
export const tellOfPageCopy = (): void => {
  if (Tools.isPlatformH5()) for (const notice of [PAGE_NOTICE, PAGE_NOTICE]) console.log(notice);
};

const read = (path: string): string | null => {
  if (Tools.isPlatformH5()) return storage.get(path);
  const file = Tools.getNativeFullpathByFileName(path);
  const text = host.native!.readFile(file);
  if (text === null && host.native!.fileExists(file)) throw Error('it can’t be read');
  return text;
};

const write = (path: string, text: string): void => {
  const done = Tools.isPlatformH5()
    ? storage.set(path, text)
    : host.native!.writeFile(Tools.getNativeFullpathByFileName(path), text);
  if (!done) throw Error('it can’t be written');
};

const parse = <T>(text: string | null): Record<string, T> => {
  const layout = JSON.parse(text || 'null') ?? {};
  if (typeof layout !== 'object' || Array.isArray(layout)) throw Error('it is no layout');
  return layout;
};

/**
 * Changes a layout file of the project; in a browser only a copy in the storage. Returns the new layout, or null if it could
 * not be saved.
 */
export const changeProjectFile = <T>(
  path: string,
  change: (layout: Record<string, T>) => void,
): Record<string, T> | null => {
  try {
    const layout = parse<T>(read(path));
    change(layout);
    write(path, JSON.stringify(layout));
    return layout;
  } catch (error) {
    console.warn(`${path} stays as it was`, error);
    return null;
  }
};
