import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';

export const page = 'game';
export const name = 'download for the first start, kB compressed';
export const bar = 'under 950, code under 350 without three.js';

/** Web servers send these as they are. */
const PACKED = /\.(webp|png|woff2|flac)$/;

/** A stage in 3D comes later and is known by what it brings. */
const isThree = (code: string): boolean => code.includes('THREE.WebGLRenderer');

export const run = async (page: Page) => {
  const files = await page.evaluate(() =>
    (window.__bench as typeof import('./page/game').gamePage).fetched(),
  );
  let all = 0;
  let code = 0;
  for (const file of files) {
    const body = Buffer.from(await (await fetch(file)).arrayBuffer());
    const size = (PACKED.test(file) ? body : gzipSync(body)).length / 1000;
    all += size;
    if (file.endsWith('.js') && !isThree(String(body))) code += size;
  }
  return {
    value: all,
    yardstick: `code ${code.toFixed()}, ${files.length} files`,
    ok: all < 950 && code < 350,
  };
};
