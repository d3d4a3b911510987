// While the game is being developed: serves build/content under "content/", and builds it again after each change.
import { createReadStream, existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { Connect, HttpServer, Plugin, ViteDevServer } from 'vite';
import { EFFECT_LAYOUT, keepEffects } from '../effectLayout.mjs';
import { buildContent, built, type ContentBuild, root } from './running.ts';

const content = path.join(root, 'content');
const effectLayout = path.join(content, EFFECT_LAYOUT);
/** Milliseconds. Editors write several files at a time. */
const CALM = 100;

class ContentServer {
  readonly #building = new Set<ContentBuild>();
  #bClosed = false;
  /** What the part effect editor has written, which its page shows already: it is built in when a page starts next. */
  #placed = '';
  #bPlaced = false;
  #fresh: Promise<void> | null = null;

  constructor(readonly server: ViteDevServer) {}

  /** Waits until the game can be played; the page hears of it when the rest fails. */
  async build(): Promise<void> {
    const build = buildContent('--served');
    this.#building.add(build);
    const end = () => this.#building.delete(build);
    build.whole.then(end, end);
    await build.listed;
    build.whole.catch(this.#complain);
  }

  close(): void {
    this.#bClosed = true;
    for (const build of this.#building) build.stop();
  }

  watch(): void {
    let waiting: NodeJS.Timeout;
    this.server.watcher.on('all', (event, file) => {
      if (!/^(tools[\\/])?content[\\/]/.test(path.relative(root, file))) return;
      if (event === 'change' && file === effectLayout && readFileSync(file, 'utf8') === this.#placed) return;
      clearTimeout(waiting);
      waiting = setTimeout(() => this.#rebuild(), CALM);
    });
  }

  readonly takeEffects = keepEffects(effectLayout, (text: string) => {
    this.#placed = text;
    this.#bPlaced = true;
  });

  /** Answers with a built file as soon as it is there. */
  readonly answer: Connect.NextHandleFunction = async (request, answer, next) => {
    if (request.method === 'POST' && request.url === `/${EFFECT_LAYOUT}`)
      return this.takeEffects(request, answer);
    const name = decodeURIComponent(request.url!.replace(/\?.*/, ''));
    const file = path.join(built, name);
    // the page itself shows a picture as it was drawn
    if (!file.startsWith(built + path.sep) || existsSync(path.join(content, name))) return next();
    if (file === path.join(built, 'start.json')) await this.#buildPlaced();
    if (!existsSync(file))
      for (const build of this.#building) build.hurry(path.relative(built, file).replaceAll('\\', '/'));
    while (this.#building.size && !existsSync(file) && !request.destroyed) await sleep(50);
    createReadStream(file)
      .on('error', () => next())
      .pipe(answer);
  };

  #rebuild(): void {
    this.build().then(() => this.server.ws.send({ type: 'full-reload' }), this.#complain);
  }

  #buildPlaced(): Promise<void> | null {
    if (this.#bPlaced) this.#fresh = this.build().catch(this.#complain);
    this.#bPlaced = false;
    return this.#fresh;
  }

  readonly #complain = ({ message }: Error): void => {
    if (this.#bClosed) return;
    this.server.config.logger.error(message);
    this.server.ws.send({ type: 'error', err: { message, stack: '' } });
  };
}

/** Nobody can call before the game can be played. Vite prepares the scripts meanwhile. */
function listenAfter(ready: Promise<void>, server: HttpServer): void {
  const listen = server.listen.bind(server) as (...where: unknown[]) => unknown;
  // a build may fail before vite wants to listen, and is heard of then
  ready.catch(() => {});
  const listenLater = (...where: unknown[]) => {
    ready.then(
      () => listen(...where),
      (error: Error) => server.emit('error', error),
    );
    return server;
  };
  Object.assign(server, { listen: listenLater });
}

export const serveContent: Plugin = {
  name: 'serve-content',
  apply: 'serve',
  // all that the first script imports
  config: () => ({ server: { warmup: { clientFiles: ['src/boot.ts'] } } }),
  async configureServer(server) {
    const content = new ContentServer(server);
    const ready = content.build();
    if (server.httpServer) listenAfter(ready, server.httpServer);
    else await ready;
    server.httpServer?.on('close', () => content.close());
    content.watch();
    server.middlewares.use('/content', content.answer);
  },
  /** A page being developed has all its files at hand. */
  transformIndexHtml: (html) => html.replace(/%FILES:\w+%/g, ''),
};
