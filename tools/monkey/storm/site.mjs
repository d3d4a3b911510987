// The built game on a server that spoils what it sends. Each run has a folder of its own there.
import { existsSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { buildSite } from '../../site.mjs';
import { prepare } from './page.mjs';

/** What may become of an answer; a number is the status of all that come within five seconds. */
export const SPOILED = ['refused', 'late', 'stalled', 'half', 'cut', 'damaged', 404, 503];
const BAD_SPELL = 5000;
/** The other scripts are in builds for tests only. */
const SCRIPT = /^assets\/(?:older\/)?(?:index|library|boot|rolldown-runtime|allViews|models)-/;
const TYPES = { '.html': 'text/html', '.js': 'text/javascript', '.svg': 'image/svg+xml' };

/** How one run is served. `spoiled`: [what becomes of it, seconds] by the number of the answer. */
export class Visit {
  offline = false;
  /** What the device refuses while the page starts: 'storage', 'database' or 'decoder'. */
  refused = '';
  #asked = 0;
  #status = 0;

  constructor(save, ahead, spoiled, say) {
    Object.assign(this, { save, ahead, spoiled, say });
  }

  /** From now on nothing is spoiled. */
  calm() {
    this.spoiled.clear();
    Object.assign(this, { offline: false, refused: '' });
  }

  async fateOf(name) {
    if (this.offline) return 'refused';
    if (!name || (name.endsWith('.js') && !SCRIPT.test(name))) return;
    const [how, seconds] = this.spoiled.get(this.#asked++) ?? [];
    if (how) this.say(`${how} (${seconds.toFixed(1)} s): ${name}`);
    if (how === 'late') await sleep(seconds * 1000);
    if (how > 0) {
      this.#status = how;
      setTimeout(() => (this.#status = 0), BAD_SPELL);
    }
    return this.#status || how;
  }

  page(html) {
    const { save, ahead, refused } = this;
    const state = JSON.stringify({ save, ahead, refused }).replaceAll('<', '\\u003c');
    return html.toString().replace('<head>', `$&<script>(${prepare})(${state})</script>`);
  }
}

export async function openStormSite() {
  const { folder, remove } = await buildSite();
  /** By their folders. */
  const visits = new Map();
  const server = createServer(async (request, answer) => {
    const [, place, name] = /^\/(\d+)\/([^?]*)/.exec(decodeURI(request.url)) ?? [];
    const visit = visits.get(place);
    const file = path.join(folder, name || 'index.html');
    const fate = await visit?.fateOf(name);
    if (fate === 'refused') return request.socket.destroy();
    if (fate === 'stalled') return;
    if (fate > 0 || !visit || !existsSync(file)) return answer.writeHead(fate || 404).end('<html>');
    const body = name ? readFileSync(file) : Buffer.from(visit.page(readFileSync(file)));
    const half = body.subarray(0, body.length >> 1);
    answer.writeHead(200, {
      'Content-Type': TYPES[path.extname(file)] ?? 'application/octet-stream',
      'Content-Length': body.length,
      'Cache-Control': `max-age=${name ? 3600 : 0}`,
    });
    if (fate === 'half') return answer.write(half);
    if (fate === 'cut') return answer.write(half, () => setTimeout(() => request.socket.destroy(), 100));
    answer.end(
      fate === 'damaged' ? Buffer.concat([half, Buffer.alloc(body.length - half.length, '<')]) : body,
    );
  });
  await new Promise((done) => server.listen(0, '127.0.0.1', done));
  return {
    /** Gives the address of the game for it. */
    welcome(place, visit) {
      visits.set(String(place), visit);
      return `http://127.0.0.1:${server.address().port}/${place}/?guide=off`;
    },
    close: async () => {
      server.closeAllConnections();
      server.close();
      await remove();
    },
  };
}
