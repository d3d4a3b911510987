// Builds the site as it ships, with the door for tests, and serves it from a folder of a plain web server.
import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { preview } from 'vite';

/** Web servers send these compressed. */
const PACKED = { html: 'text/html', js: 'text/javascript', json: 'application/json', svg: 'image/svg+xml' };

const packed = (folder, base) => ({
  name: 'packed',
  // Added straight in the hook, this stands before Vite's own handlers: it answers for the types
  // in PACKED and hands on the rest, such as pictures and missing files.
  configurePreviewServer({ middlewares }) {
    middlewares.use((request, answer, next) => {
      // With the base '/some/folder/', 13 characters long, '/some/folder/assets/a.js?x' becomes
      // 'assets/a.js', and the bare base becomes 'index.html'.
      const name = new URL(request.url, 'http://site').pathname.slice(base.length) || 'index.html';
      const type = PACKED[path.extname(name).slice(1)];
      const file = path.join(folder, name);
      if (!type || !existsSync(file)) return next();
      const body = gzipSync(readFileSync(file));
      answer.writeHead(200, {
        'Content-Type': type,
        'Content-Encoding': 'gzip',
        'Content-Length': body.length,
        'Cache-Control': 'no-cache',
      });
      answer.end(body);
    });
  },
});

const root = path.resolve(import.meta.dirname, '..');
const BASE = '/some/folder/';
const vite = path.join(root, 'node_modules/vite/bin/vite.js');

/** `entry` is the page's first script when it is not the game itself. */
export async function buildSite(entry = '') {
  // A new folder for each call, so builds side by side don't overwrite one another.
  const folder = await mkdtemp(path.join(tmpdir(), 'site-'));
  const remove = () => rm(folder, { recursive: true, force: true });
  const options = ['--mode', 'test', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn'];
  try {
    // The build has its own process, so NODE_ENV and ENTRY don't touch this one. A build killed by
    // a signal has the code null and fails too.
    await new Promise((done, fail) => {
      spawn(process.execPath, [vite, 'build', '--bypass-lock', ...options], {
        cwd: root,
        stdio: ['ignore', 'inherit', 'inherit'],
        env: { ...process.env, NODE_ENV: 'production', ENTRY: entry },
      })
        .on('error', fail)
        .on('exit', (code) => (code === 0 ? done() : fail(Error('The site does not build, see above.'))));
    });
    return { folder, remove };
  } catch (error) {
    // The caller gets `remove` only from a build that succeeded, so after a failure the folder has
    // to go here.
    await remove();
    throw error;
  }
}

export async function openSite(entry) {
  const { folder, remove } = await buildSite(entry);
  try {
    // The project's config is not read, so base and folder are given again. With 'mpa' a missing
    // page is a 404 and not index.html.
    const server = await preview({
      configFile: false,
      appType: 'mpa',
      base: BASE,
      plugins: [packed(folder, BASE)],
      build: { outDir: folder },
      logLevel: 'warn',
    });
    return {
      address: server.resolvedUrls.local[0],
      // The server goes first, as it reads from the folder.
      close: async () => {
        await server.close();
        await remove();
      },
    };
  } catch (error) {
    await remove();
    throw error;
  }
}
