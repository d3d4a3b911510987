// Opens screens by name in the running page and writes a picture of each:
// npm run shot -- vShopDialog [more names] [--width 576] [--height 1024] [--scale 1] [--wait 0] [--out FILE.png]
import { mkdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { createServer } from 'vite';
import { launch, openGame } from './browser.mjs';

const root = path.resolve(import.meta.dirname, '..');
const text = (value) => ({ type: 'string', default: value });
const { values: options, positionals: views } = parseArgs({
  allowPositionals: true,
  options: {
    width: text('576'),
    height: text('1024'),
    scale: text('1'),
    wait: text('0'),
    out: { type: 'string' },
  },
});

function number(name) {
  const value = Number(options[name]);
  if (Number.isFinite(value) && (value > 0 || name === 'wait')) return value;
  throw Error(`--${name} wants a number, not "${options[name]}"`);
}

/** The server of `npm start`, when it runs for this folder. */
async function runningServer() {
  const address = 'http://localhost:5173/';
  const name = path.join(root, 'package.json');
  try {
    const answer = await fetch(`${address}@fs/${name.replace(/^\//, '')}`);
    if ((await answer.text()) === readFileSync(name, 'utf8')) return address;
  } catch {
    // Nobody listens there.
  }
}

async function shoot(browser, address, view) {
  const [width, height] = [number('width'), number('height')];
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: number('scale'),
  });
  const page = await context.newPage();
  // Files that change meanwhile must not load the page again.
  await page.routeWebSocket('**', () => {});
  const errors = await openGame(page, address);
  const opened = page.waitForFunction((name) => window.__game.open(name).then(() => true), view);
  await opened.catch((error) => errors.push(error.message));
  await page.waitForTimeout(number('wait') * 1000);
  const file = path.resolve(options.out ?? path.join(root, `build/shots/${view}-${width}.png`));
  mkdirSync(path.dirname(file), { recursive: true });
  await page.screenshot({ path: file });
  await context.close();
  console.log(path.relative(process.cwd(), file));
  if (errors.length) throw Error(errors.join('\n'));
}

async function main() {
  if (!views.length) throw Error('Which view? npm run shot -- vShopDialog');
  if (options.out && views.length > 1) throw Error('--out takes one view');
  const address = await runningServer();
  const server = address ? null : await createServer({ root, logLevel: 'warn' });
  await server?.watcher.close();
  await server?.listen();
  const browser = await launch();
  try {
    for (const view of views) {
      try {
        await shoot(browser, address ?? server.resolvedUrls.local[0], view);
      } catch (error) {
        console.error(`${view}: ${error.message}`);
        process.exitCode = 1;
      }
    }
  } finally {
    await browser.close();
    await server?.close();
  }
}

main().catch((error) => {
  console.error(error.message);
  process.exitCode = 1;
});
