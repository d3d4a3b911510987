// Builds the site as it ships, with the door for tests, and serves it from a folder of a plain web server.
import { spawn } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { preview } from 'vite';

const root = path.resolve(import.meta.dirname, '..');
const vite = path.join(root, 'node_modules/vite/bin/vite.js');

/** `entry` is the page's first script when it is not the game itself. */
export async function openSite(entry = '') {
  const folder = await mkdtemp(path.join(tmpdir(), 'site-'));
  const remove = () => rm(folder, { recursive: true, force: true });
  try {
    const options = ['--mode', 'test', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn'];
    await new Promise((done, fail) => {
      spawn(process.execPath, [vite, 'build', '--bypass-lock', ...options], {
        cwd: root,
        stdio: ['ignore', 'inherit', 'inherit'],
        env: { ...process.env, NODE_ENV: 'production', ENTRY: entry },
      })
        .on('error', fail)
        .on('exit', (code) => (code === 0 ? done() : fail(Error('The site does not build, see above.'))));
    });
    const server = await preview({
      configFile: false,
      appType: 'mpa',
      base: '/some/folder/',
      build: { outDir: folder },
      logLevel: 'warn',
    });
    return {
      address: server.resolvedUrls.local[0],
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
