// Firefox and WebKit by the WebDriver standard, each on a screen that nobody sees.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { install, onPath } from './browser.mjs';

/** Debian's packages, by their programs. */
const PACKAGES = { 'firefox-esr': 'firefox-esr', WebKitWebDriver: 'webkit2gtk-driver', Xvfb: 'xvfb' };

/** Milliseconds; software rendering on a busy machine is slow. */
const PATIENCE = 90_000;

/** Asks again and again until there is something. */
async function until(what, look) {
  for (const end = Date.now() + PATIENCE; Date.now() < end; await sleep(100)) {
    const found = await look();
    if (found) return found;
  }
  throw Error(`${what} does not come.`);
}

/** Programs that end together, each with all that it has started. */
class Programs {
  #running = [];
  #env = process.env;

  async openScreen() {
    const args = ['-displayfd', '3', '-screen', '0', '800x1100x24', '-nolisten', 'tcp'];
    const [number] = await once(this.start('Xvfb', args).stdio[3], 'data');
    this.#env = { ...process.env, DISPLAY: `:${String(number).trim()}` };
  }

  start(program, args) {
    const stdio = ['ignore', 'ignore', 'ignore', 'pipe'];
    const child = spawn(program, args, { stdio, env: this.#env, detached: true });
    this.#running.unshift({ child, ended: once(child, 'exit') });
    return child;
  }

  async stop() {
    for (const { child, ended } of this.#running) {
      if (child.exitCode === null) process.kill(-child.pid, 'SIGKILL');
      await ended;
    }
  }
}

/** Each message stands behind its length: "15:[1,1,null,null]". */
async function* messages(socket) {
  let text = Buffer.alloc(0);
  for await (const data of socket) {
    text = Buffer.concat([text, data]);
    const begin = text.indexOf(':') + 1;
    const end = begin + Number(text.subarray(0, begin - 1));
    // one at a time is asked for
    if (!begin || text.length < end) continue;
    yield JSON.parse(text.subarray(begin, end));
    text = text.subarray(end);
  }
}

const browsers = {
  /** Firefox hears the commands itself, on a line of its own kind. */
  Firefox: {
    needs: ['firefox-esr', 'Xvfb'],
    async start(programs, folder, pageLoadStrategy) {
      await writeFile(path.join(folder, 'user.js'), 'user_pref("marionette.port", 0);');
      const size = ['--width', '576', '--height', '1024'];
      const args = ['--marionette', '--no-remote', '--profile', folder, ...size];
      programs.start('firefox-esr', args);
      const note = path.join(folder, 'MarionetteActivePort');
      const port = await until('Firefox', () => existsSync(note) && Number(readFileSync(note, 'utf8')));
      const socket = connect(port, '127.0.0.1');
      const answers = messages(socket);
      // it greets first
      await answers.next();
      const send = async ([command], values) => {
        const text = JSON.stringify([0, 0, `WebDriver:${command}`, values ?? {}]);
        socket.write(`${Buffer.byteLength(text)}:${text}`);
        const [, , error, answer] = (await answers.next()).value;
        if (error) throw Error(error.message);
        return answer?.value;
      };
      await send(['NewSession'], { pageLoadStrategy });
      return send;
    },
  },
  /** WebKit has a program beside it that hears them. */
  WebKit: {
    needs: ['WebKitWebDriver', 'Xvfb'],
    async start(programs, _folder, pageLoadStrategy) {
      const server = createServer().listen(0);
      await once(server, 'listening');
      const { port } = server.address();
      await new Promise((done) => server.close(done));
      programs.start('WebKitWebDriver', [`--port=${port}`]);
      const ask = async (place, values) => {
        const request = values && { method: 'POST', body: JSON.stringify(values) };
        const answer = await fetch(`http://127.0.0.1:${port}/session${place}`, request);
        const { value } = await answer.json();
        if (!answer.ok) throw Error(value.message);
        return value;
      };
      const capabilities = { alwaysMatch: { pageLoadStrategy } };
      const open = () => ask('', { capabilities }).catch(() => null);
      const { sessionId } = await until('WebKit', open);
      return ([, command], values) => ask(`/${sessionId}/${command}`, values);
    },
  },
};

/** The programs that this machine lacks for it. */
export const missingFor = (name) => browsers[name].needs.filter((program) => !onPath(program));

/** `name` is "Firefox" or "WebKit". With `bWait` false `goTo` and `reload` don't wait until the page has loaded. */
export async function openBrowser(name, bWait = true) {
  const programs = new Programs();
  const folder = await mkdtemp(path.join(tmpdir(), 'browser-'));
  const close = async () => {
    await programs.stop();
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  };
  let send;
  try {
    await programs.openScreen();
    send = await browsers[name].start(programs, folder, bWait ? 'normal' : 'none');
  } catch (error) {
    await close();
    throw error;
  }
  /** Runs a function in the page. */
  const run = (fn, ...args) =>
    send(['ExecuteScript', 'execute/sync'], { script: `return (${fn})(...arguments)`, args });
  return {
    run,
    goTo: (url) => send(['Navigate', 'url'], { url }),
    reload: () => send(['Refresh', 'refresh'], {}),
    until: (fn, ...args) => until(`${name}: ${fn} ${args}`, () => run(fn, ...args)),
    touch({ x, y }) {
      const move = { type: 'pointerMove', duration: 0, x: Math.round(x), y: Math.round(y) };
      const actions = [move, { type: 'pointerDown', button: 0 }, { type: 'pointerUp', button: 0 }];
      const finger = { type: 'pointer', id: 'finger', parameters: { pointerType: 'touch' }, actions };
      return send(['PerformActions', 'actions'], { actions: [finger] });
    },
    /** A PNG. */
    shoot: async () => Buffer.from(await send(['TakeScreenshot', 'screenshot']), 'base64'),
    turn: (width, height) => send(['SetWindowRect', 'window/rect'], { width, height }),
    close,
  };
}

if (import.meta.url === pathToFileURL(process.argv[1]).href && onPath('apt-get')) {
  const missing = Object.keys(PACKAGES).filter((program) => !onPath(program));
  if (missing.length) install(...missing.map((program) => PACKAGES[program]));
}
