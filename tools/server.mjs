// The server through which the tools see the game: that of `npm start` while it runs for this folder, else one of their own.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { createServer } from 'vite';

const root = path.resolve(import.meta.dirname, '..');

async function running() {
  try {
    const { address } = JSON.parse(readFileSync(path.join(root, 'build/server.json'), 'utf8'));
    const name = path.join(root, 'package.json');
    const answer = await fetch(`${address}@fs/${name.replace(/^\//, '')}`, {
      signal: AbortSignal.timeout(5000),
    });
    if ((await answer.text()) === readFileSync(name, 'utf8')) return address;
  } catch {
    // The note is missing, or older than the end of its server.
  }
}

export async function openServer(address) {
  const there = address ? new URL(address).href : await running();
  if (there) return { address: there, close: async () => {} };
  // not for others: it ends with this tool
  const server = await createServer({ root, logLevel: 'warn', mode: 'tool' });
  await server.watcher.close();
  await server.listen();
  return { address: server.resolvedUrls.local[0], close: () => server.close() };
}
