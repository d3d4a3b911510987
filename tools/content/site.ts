// For players: copies build/content into the site, and tells the page which files to ask for first.
import { cp } from 'node:fs/promises';
import path from 'node:path';
import type { Plugin } from 'vite';
import { lock } from './build.mjs';
import { startFiles } from './lib/start.mjs';
import { buildContent, built, type ContentBuild, root } from './running.ts';

let out: string;
let build: ContentBuild;

export const contentOfSite: Plugin = {
  name: 'content-of-site',
  apply: 'build',
  configResolved(config) {
    out = path.resolve(root, config.build.outDir);
  },
  buildStart() {
    // Started here, so the content is made while the scripts are bundled; the later hooks wait on
    // this one build.
    build = buildContent();
  },
  async transformIndexHtml(html) {
    await build.listed;
    const files: Record<string, string[]> = startFiles(path.join(root, 'content'), built);
    // "%FILES:a%" becomes the paths of group a with spaces between. A group that startFiles does
    // not return makes join throw, which stops the build.
    return html.replace(/%FILES:(\w+)%/g, (_, group) => files[group]!.join(' '));
  },
  async writeBundle() {
    await build.whole;
    const unlock = await lock(path.join(root, 'build/cache'));
    try {
      await cp(built, path.join(out, 'content'), { recursive: true });
    } finally {
      // Released even when the copy fails.
      unlock();
    }
  },
};
