// Measures what a player loses when her browser is killed in play: Chromium is ended without a warning, started again with
// the same profile, and asked what has come over. Several play side by side.
// node tools/kills.mjs [kills, 100 when left out]
import { execFileSync, spawn } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { chromium } from 'playwright-core';
import { openGame } from './browser.mjs';
import { openSite } from './site.mjs';

const LANES = 3;
/** Seconds of play before a kill. Every tenth lasts longer than browsers wait with their slow writes. */
const secondsOf = (kill) => (kill % 10 === 9 ? 65 : 1 + Math.random() * 9);
const MOST_LOST = 1;

const kills = Number(process.argv[2] ?? 100);
const program = execFileSync(process.execPath, [path.join(import.meta.dirname, 'browser.mjs')], {
  encoding: 'utf8',
}).trim();

/** The profiles of the browsers that run, by process: they are on their own, so nobody else ends them. */
const running = new Map();
process.on('exit', () => {
  for (const [pid, profile] of running) {
    process.kill(-pid, 'SIGKILL');
    rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
  }
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1));

/** A browser of our own with a profile that lasts, so that there is a process to kill. */
async function start(profile) {
  const portFile = path.join(profile, 'DevToolsActivePort');
  await rm(portFile, { force: true });
  const flags = ['--headless=new', '--no-sandbox', '--no-first-run', '--mute-audio', '--window-size=288,624'];
  const drawing = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'];
  const child = spawn(
    program,
    [...flags, ...drawing, '--remote-debugging-port=0', `--user-data-dir=${profile}`, 'about:blank'],
    { stdio: 'ignore', detached: true },
  );
  running.set(child.pid, profile);
  const ended = new Promise((done) => child.on('exit', done)).then(() => running.delete(child.pid));
  const kill = async () => {
    // with all that belongs to it
    process.kill(-child.pid, 'SIGKILL');
    await ended;
  };
  try {
    for (let tries = 0; !existsSync(portFile) || !readFileSync(portFile, 'utf8').includes('\n'); tries++) {
      if (tries > 600) throw Error('Chromium does not start.');
      await sleep(100);
    }
    const [port] = readFileSync(portFile, 'utf8').split('\n');
    const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
    return { browser, kill };
  } catch (error) {
    await kill();
    throw error;
  }
}

/** Seconds lost by each kill. */
async function lane(address, take) {
  const profile = await mkdtemp(path.join(tmpdir(), 'kills-'));
  const lost = [];
  let earned = 0;
  try {
    for (let kill = take(); ; kill = take()) {
      const { browser, kill: end } = await start(profile);
      try {
        const page = await browser.contexts()[0].newPage();
        const before = earned;
        await page.exposeFunction('earned', (time) => {
          earned = time;
        });
        const errors = await openGame(page, `${address}?bench=kills`);
        const found = await page.evaluate(() => window.__bench.play());
        if (errors.length) throw Error(errors.join('\n'));
        // with nothing found all is lost
        if (before) lost.push(Math.max(0, before - found) / 1000);
        if (kill === null) return lost;
        await sleep(secondsOf(kill) * 1000);
        if (!(earned > before)) throw Error('Nothing was earned.');
      } finally {
        await end();
      }
    }
  } finally {
    await rm(profile, { recursive: true, force: true, maxRetries: 5 });
  }
}

const site = await openSite('bench/page/index.ts');
try {
  let next = 0;
  const take = () => (next < kills ? next++ : null);
  const lanes = Array.from({ length: Math.min(LANES, kills) }, () => lane(site.address, take));
  const lost = (await Promise.all(lanes)).flat().sort((a, b) => a - b);
  const worst = lost.at(-1);
  const middle = lost[lost.length >> 1];
  console.log(
    `${lost.length} kills in play, seconds lost: middle ${middle}, worst ${worst}, at most ${MOST_LOST}`,
  );
  if (!(worst <= MOST_LOST)) process.exitCode = 1;
} finally {
  await site.close();
}
