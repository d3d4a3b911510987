import { assets } from './assets';
import { Downloads } from './download';

/** Outside of the game's state: it goes on when the game starts anew. */
const downloads = new Downloads(assets.events);

/** The address that the build has written into `() => import('./models')`. */
const addressIn = (get: () => unknown): string => {
  const [, place] = /import\w*\(["'`](.+?)["'`]/.exec(String(get))!;
  return new URL(place!, import.meta.url).href;
};

/**
 * A part of the program, such as `() => import('./models')`. Its file comes as all others do, until it is here and whole; then
 * the browser runs it from its cache. What has failed there stays failed, but another fragment makes it another module.
 */
export const loadScript = <T>(get: () => Promise<T>): Promise<T> => {
  // headless the program lies on the disk
  if (typeof document === 'undefined') return get();
  const address = addressIn(get);
  const tries: Promise<T>[] = [];
  const run = () => {
    tries.push(tries.length ? import(/* @vite-ignore */ `${address}#${tries.length}`) : get());
    // an earlier one may still come
    return Promise.any(tries);
  };
  return downloads.read(address, run, Number.POSITIVE_INFINITY);
};
