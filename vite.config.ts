import { spawn } from 'node:child_process';
import { createReadStream, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { cp } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { defineConfig, type Plugin, type ViteDevServer } from 'vite';
import { general } from './src/zusdk/assets/settings/general.ts';
import { lock } from './tools/content/build.mjs';
import { startFiles } from './tools/content/lib/start.mjs';
import { EFFECT_LAYOUT, keepEffects } from './tools/effectLayout.mjs';
import { ended } from './tools/ended.mjs';
import { OLDEST, older } from './tools/older.mjs';
import { writeViewTypes } from './tools/viewTypes.mjs';

const root = import.meta.dirname;
const built = path.join(root, 'build/content');
const effectLayout = path.join(root, 'content', EFFECT_LAYOUT);

/** `listed` settles when the game can be played: the asset list is there, and files that are not yet will follow. */
function buildContent() {
  const args = ['tools/content/build.mjs'];
  const child = spawn(process.execPath, args, { cwd: root, stdio: ['ignore', 'inherit', 'inherit', 'ipc'] });
  const whole = new Promise<void>((done, fail) => {
    child.on('error', fail).on('exit', (code, signal) => {
      if (code === 0) done();
      else fail(Error(`The content build ${ended(code, signal)}.`));
    });
  });
  const listed = Promise.race([whole, new Promise<void>((done) => child.once('message', () => done()))]);
  // whoever waits for the whole hears of it there
  listed.catch(() => {});
  /** A file that somebody waits for is made next. */
  const hurry = (file: string) => child.connected && child.send(file, () => {});
  return { whole, listed, hurry, stop: () => child.kill() };
}

/** Puts build/content under "content/": served while developing and built again after each change, copied into the site. */
function content(): Plugin {
  let out: string;
  let bSite = false;
  let forSite: ReturnType<typeof buildContent>;
  let bClosed = false;
  const building = new Set<ReturnType<typeof buildContent>>();

  /** Waits until the game can be played; the page hears of it when the rest fails. */
  async function buildFor(server: ViteDevServer): Promise<void> {
    const build = buildContent();
    building.add(build);
    const end = () => building.delete(build);
    build.whole.then(end, end);
    await build.listed;
    build.whole.catch((error: Error) => complain(server, error));
  }

  function complain(server: ViteDevServer, { message }: Error): void {
    if (bClosed) return;
    server.config.logger.error(message);
    server.ws.send({ type: 'error', err: { message, stack: '' } });
  }

  /** What the part effect editor has written, which its page shows already: it is built in when a page starts next. */
  let placed = '';
  let bPlaced = false;
  let fresh: Promise<void> | null = null;
  const takeEffects = keepEffects(effectLayout, (text: string) => {
    placed = text;
    bPlaced = true;
  });

  function buildPlaced(server: ViteDevServer): Promise<void> | null {
    if (bPlaced) fresh = buildFor(server).catch((error: Error) => complain(server, error));
    bPlaced = false;
    return fresh;
  }

  const rebuild = (server: ViteDevServer) =>
    buildFor(server).then(
      () => server.ws.send({ type: 'full-reload' }),
      (error: Error) => complain(server, error),
    );

  return {
    name: 'content',
    configResolved(config) {
      bSite = config.command === 'build';
      out = path.resolve(root, config.build.outDir);
    },
    async configureServer(server) {
      await buildFor(server);
      server.httpServer?.on('close', () => {
        bClosed = true;
        for (const build of building) build.stop();
      });
      let waiting: NodeJS.Timeout;
      server.watcher.on('all', (event, file) => {
        if (!/^(tools[\\/])?content[\\/]/.test(path.relative(root, file))) return;
        if (event === 'change' && file === effectLayout && readFileSync(file, 'utf8') === placed) return;
        clearTimeout(waiting);
        waiting = setTimeout(rebuild, 100, server);
      });
      server.middlewares.use('/content', async (request, answer, next) => {
        if (request.method === 'POST' && request.url === `/${EFFECT_LAYOUT}`)
          return takeEffects(request, answer);
        const name = decodeURIComponent(request.url!.replace(/\?.*/, ''));
        const file = path.join(built, name);
        // the page itself shows a picture as it was drawn
        if (!file.startsWith(built + path.sep) || existsSync(path.join(root, 'content', name))) return next();
        if (file === path.join(built, 'start.json')) await buildPlaced(server);
        if (!existsSync(file))
          for (const build of building) build.hurry(path.relative(built, file).replaceAll('\\', '/'));
        while (building.size && !existsSync(file) && !request.destroyed) await sleep(50);
        createReadStream(file)
          .on('error', () => next())
          .pipe(answer);
      });
    },
    buildStart() {
      if (bSite) forSite = buildContent();
    },
    /** A page being developed has all its files at hand. */
    async transformIndexHtml(html) {
      if (bSite) await forSite.listed;
      const files: Record<string, string[]> = bSite ? startFiles(path.join(root, 'content'), built) : {};
      return html.replace(/%FILES:(\w+)%/g, (_, group) => files[group]?.join(' ') ?? '');
    },
    async writeBundle() {
      await forSite.whole;
      const unlock = await lock(path.join(root, 'build/cache'));
      try {
        await cp(built, path.join(out, 'content'), { recursive: true });
      } finally {
        unlock();
      }
    },
  };
}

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

export default defineConfig({
  // Relative addresses: the site runs from any folder.
  base: './',
  appType: 'mpa',
  // stands beside the page as it is; an operator may change it there
  publicDir: 'content/public',
  plugins: [content(), viewTypes, serverNote, page, classNames, older(entry, [classNames])],
  server: { watch: { ignored: ['**/build/!(types)/**', '**/dist/**'] } },
  optimizeDeps: { include: ['pixi.js', 'three', 'fflate'] },
  build: {
    target: 'es2022',
    cssTarget: OLDEST,
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      output: { minify: { compress: { keepNames }, mangle: { keepNames }, codegen: true } },
      checks: { pluginTimings: false },
    },
  },
});
