import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { defineConfig, type Plugin } from 'vite';
import { general } from './src/zusdk/assets/settings/general.ts';
import { serveContent } from './tools/content/server.ts';
import { contentOfSite } from './tools/content/site.ts';
import { hasPage, OLDEST, older } from './tools/older.mjs';
import { writeViewTypes } from './tools/viewTypes.mjs';

const root = import.meta.dirname;

/** A new view is known by its name as soon as its file is there. */
const viewTypes: Plugin = {
  name: 'view-types',
  configureServer({ watcher }) {
    const tell = (file: string) => {
      if (/^src[\\/]game[\\/]view[\\/]/.test(path.relative(root, file))) writeViewTypes(root);
    };
    watcher.on('add', tell).on('unlink', tell);
  },
};

/** Notes where `npm start` serves, for the tools that look at the game. */
const serverNote: Plugin = {
  name: 'server-note',
  configureServer({ config, httpServer }) {
    if (config.mode !== 'development' || !httpServer) return;
    const note = path.join(root, 'build/server.json');
    httpServer.on('listening', () => {
      const { port } = httpServer.address() as AddressInfo;
      mkdirSync(path.dirname(note), { recursive: true });
      writeFileSync(note, JSON.stringify({ address: `http://localhost:${port}/` }));
      process.on('exit', () => rmSync(note, { force: true }));
      process.once('SIGINT', () => process.exit(130));
    });
  },
};

/** Another script may start the page. */
const entry = process.env.ENTRY || 'src/boot.ts';

/** Puts the game's name into the page, and its first script. */
const page: Plugin = {
  name: 'page',
  transformIndexHtml: {
    order: 'pre',
    handler: (html) => html.replaceAll('%GAME_NAME%', general.s_game_name).replace('src/boot.ts', entry),
  },
};

/** Views find their prefab by the name of their class, the SDK its modules. */
const keepNames = { class: true, function: false };

/** Of two classes with one name the bundler renames one, which then finds nothing. */
const RENAMED = /\bclass ((?:v[A-Z]|Zu)\w*)\$\d|\b((?:v[A-Z]|Zu)\w*)\$\d+ ?= ?class(?: extends\b| ?\{)/;

const classNames: Plugin = {
  name: 'class-names',
  generateBundle(_options, bundle) {
    for (const chunk of Object.values(bundle)) {
      const found = chunk.type === 'chunk' && RENAMED.exec(chunk.code);
      if (found)
        this.error(
          `There are two ${found[1] ?? found[2]}: a class that is found by its name needs one of its own.`,
        );
    }
  },
};

const $initial = ['$initial' as const];

/**
 * What runs at the start comes in two scripts, side by side. As soon as one is there, the page asks for the next files, which
 * begin to come when the other is there, too: the line never stands idle.
 */
const codeSplitting = {
  includeDependenciesRecursively: false,
  groups: [
    { name: 'library', tags: $initial, test: /[\\/](node_modules|src[\\/]engine)[\\/]/ },
    { name: 'game', tags: $initial },
  ],
};

const twoScripts: Plugin = {
  name: 'two-scripts',
  apply: hasPage,
  config: () => ({
    build: { rolldownOptions: { preserveEntrySignatures: false, output: { codeSplitting } } },
  }),
};

export default defineConfig({
  // Relative addresses: the site runs from any folder.
  base: './',
  appType: 'mpa',
  // stands beside the page as it is; an operator may change it there
  publicDir: 'content/public',
  plugins: [
    serveContent,
    contentOfSite,
    viewTypes,
    serverNote,
    page,
    classNames,
    twoScripts,
    older(entry, [classNames]),
  ],
  server: { watch: { ignored: ['**/build/!(types)/**', '**/dist/**'] } },
  optimizeDeps: { include: ['pixi.js', 'three', 'fflate'] },
  build: {
    target: 'es2022',
    cssTarget: OLDEST,
    chunkSizeWarningLimit: 1000,
    // What `import()` wants is asked for at once anyway. WebKit never asks again for a script that could not be preloaded.
    modulePreload: {
      resolveDependencies: (_file, needed, { hostType }) => (hostType === 'html' ? needed : []),
    },
    rolldownOptions: {
      output: { minify: { compress: { keepNames }, mangle: { keepNames }, codegen: true } },
      checks: { pluginTimings: false },
    },
  },
});
