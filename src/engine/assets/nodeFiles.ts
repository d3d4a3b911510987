import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { FetchFile } from './download';

/** Headless only: `setFetch(filesIn('build/content'))` with an empty base. */
export const filesIn =
  (folder: string): FetchFile =>
  async (url) =>
    new Uint8Array(readFileSync(join(folder, url)));
