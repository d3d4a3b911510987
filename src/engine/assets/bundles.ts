import type { Bytes, Download } from './download';

/** A bundle is one JSON list of files, so a whole one has both brackets. */
const checkBundle = (bytes: Bytes): Bytes => {
  if (bytes[0] !== 0x5b || bytes.at(-1) !== 0x5d) throw new Error('this is no bundle, or only a part of one');
  return bytes;
};

/**
 * Many small files share one download, a bundle; "file#start,length" is the address of one of them. Bundles stay in memory:
 * all of them together are smaller than one picture, and nobody has to wait for their other files.
 */
export const withBundles = (download: Download): Download => {
  const bundles = new Map<string, Promise<Bytes>>();

  const getBundle = (file: string): Promise<Bytes> => {
    let bundle = bundles.get(file);
    if (!bundle) {
      bundle = download(file, checkBundle);
      bundles.set(file, bundle);
      // the next one who asks tries again
      bundle.catch(() => bundles.delete(file));
    }
    return bundle;
  };

  return async (address, parse) => {
    const [file, place] = address.split('#') as [string, string?];
    if (!place) return download(file, parse);
    const [start, length] = place.split(',').map(Number) as [number, number];
    const bytes = (await getBundle(file)).subarray(start, start + length);
    try {
      return await parse(bytes);
    } catch (error) {
      bundles.delete(file);
      throw error;
    }
  };
};
