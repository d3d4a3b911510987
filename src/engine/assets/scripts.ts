import { assets } from './assets';
import { Downloads } from './download';

/** Outside of the game's state: it goes on when the game starts anew. */
const downloads = new Downloads(assets.events);

/** Where the build has put what `() => import('./models')` asks for; undefined: in the same file, or on the disk of tests. */
const addressIn = (get: () => unknown): string | undefined => {
  const [, place] = /\bimport\(["'`](.+?)["'`]/.exec(String(get)) ?? [];
  return place && new URL(place, import.meta.url).href;
};

/**
 * A part of the program, such as `() => import('./models')`. Its file comes as all others do, until it is here and whole; then
 * the browser runs it from its cache. What has failed there stays failed, but another fragment makes it another module.
 */
export const loadScript = <T>(get: () => Promise<T>): Promise<T> => {
  const address = addressIn(get);
  if (!address) return get();
  const tries: Promise<T>[] = [];
  const run = () => {
    tries.push(tries.length ? import(/* @vite-ignore */ `${address}#${tries.length}`) : get());
    // an earlier one may still come
    return Promise.any(tries);
  };
  return downloads.read(address, run, Number.POSITIVE_INFINITY);
};
