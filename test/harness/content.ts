import { readFileSync } from 'node:fs';
import { assets } from '#engine/assets/assets';
import { setFetch } from '#engine/assets/download';
import { filesIn } from '#engine/assets/nodeFiles';

const CONTENT = 'build/content';

/** The game's real assets, for tests that start less than the game. */
export const serveContent = (): void => {
  setFetch(filesIn(CONTENT));
  assets.init(JSON.parse(readFileSync(`${CONTENT}/assets.json`, 'utf8')), '');
};
