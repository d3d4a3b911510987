import { spawn } from 'node:child_process';
import { createReadStream } from 'node:fs';
import { cp } from 'node:fs/promises';
import path from 'node:path';
import { defineConfig, type Plugin, type ViteDevServer } from 'vite';
import { general } from './src/zusdk/assets/settings/general.ts';

const root = import.meta.dirname;
const built = path.join(root, 'build/content');

function buildContent(): Promise<void> {
  return new Promise((done, fail) => {
    spawn(process.execPath, ['tools/content/build.mjs'], { cwd: root, stdio: 'inherit' })
      .on('error', fail)
      .on('exit', (code) => (code === 0 ? done() : fail(Error('The content build failed, see above.'))));
  });
}

/** Puts build/content under "content/": served while developing and built again after each change, copied into the site. */
function content(): Plugin {
  let out: string;

  async function rebuild(server: ViteDevServer): Promise<void> {
    try {
      await buildContent();
      server.ws.send({ type: 'full-reload' });
    } catch (error) {
      const { message } = error as Error;
      server.ws.send({ type: 'error', err: { message, stack: '' } });
    }
  }

  return {
    name: 'content',
    configResolved(config) {
      out = path.resolve(root, config.build.outDir);
    },
    async configureServer(server) {
      await buildContent().catch((error: Error) => server.config.logger.error(error.message));
      let waiting: NodeJS.Timeout;
      server.watcher.on('all', (_event, file) => {
        if (!/^(tools[\\/])?content[\\/]/.test(path.relative(root, file))) return;
        clearTimeout(waiting);
        waiting = setTimeout(rebuild, 100, server);
      });
      server.middlewares.use('/content', (request, answer, next) => {
        const file = path.join(built, decodeURIComponent(request.url!.replace(/\?.*/, '')));
        if (!file.startsWith(built + path.sep)) return next();
        createReadStream(file)
          .on('error', () => next())
          .pipe(answer);
      });
    },
    async writeBundle() {
      await buildContent();
      await cp(built, path.join(out, 'content'), { recursive: true });
    },
  };
}

/** Puts the game's name into the page, and lets another script start it: ENTRY names that. */
const page: Plugin = {
  name: 'page',
  transformIndexHtml: {
    order: 'pre',
    handler: (html) =>
      html
        .replaceAll('%GAME_NAME%', general.s_game_name)
        .replace('src/boot.ts', process.env.ENTRY || 'src/boot.ts'),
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

export default defineConfig({
  // Relative addresses: the site runs from any folder.
  base: './',
  appType: 'mpa',
  // stands beside the page as it is; an operator may change it there
  publicDir: 'content/public',
  plugins: [content(), page, classNames],
  server: { watch: { ignored: ['**/build/**', '**/dist/**'] } },
  optimizeDeps: { include: ['pixi.js', 'three', 'fflate'] },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      output: { minify: { compress: { keepNames }, mangle: { keepNames }, codegen: true } },
      checks: { pluginTimings: false },
    },
  },
});
