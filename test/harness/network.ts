import { onTestFinished, vi } from 'vitest';
import { setFetch } from '#engine/assets/download';
import { filesIn } from '#engine/assets/nodeFiles';
import { pause } from '#engine/time/clock';
import { laterViews } from '#game/laterViews';
import type { ViewName } from '#game/registry';

const files = filesIn('build/content');

/**
 * From here on pictures are fetched, too, as in a page. `secondsFor` says how long a file takes, byte after byte; Infinity:
 * nothing ever comes; null: the network fails.
 */
export const useNetwork = (secondsFor: (url: string) => number | null): void => {
  vi.stubGlobal('createImageBitmap', async () => ({}));
  const Image = class {
    src = '';
    async decode(): Promise<void> {}
  };
  vi.stubGlobal('Image', Image);
  onTestFinished(() => void vi.unstubAllGlobals());
  setFetch(async (url, watch) => {
    const seconds = secondsFor(url);
    if (seconds === null) throw new Error('offline');
    if (seconds === Infinity) return new Promise(() => {});
    for (let left = seconds; left > 0; left--) {
      await pause(Math.min(left, 1) * 1000);
      watch?.onBytes();
    }
    return files(url);
  });
};

/** From here on the network brings everything but this screen. */
export const keepAway = (screen: ViewName): void => {
  vi.spyOn(laterViews, 'isAwaited').mockImplementation((name) => name === screen);
};
