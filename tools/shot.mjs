// Opens screens by name in the running page and writes a picture of each:
// npm run shot -- vShopDialog [more names] [--width 576] [--height 1024] [--scale 1] [--wait 2.5] [--out FILE.png]
// [--context '{"category": 4}'], in place of what its sample says
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { openStill, withBrowser } from './pictures.mjs';

const root = path.resolve(import.meta.dirname, '..');
const text = (value) => ({ type: 'string', default: value });
const { values: options, positionals: views } = parseArgs({
  allowPositionals: true,
  options: {
    width: text('576'),
    height: text('1024'),
    scale: text('1'),
    /** By then the parts of a screen have come to their places. */
    wait: text('2.5'),
    context: text('{}'),
    out: { type: 'string' },
  },
});

function number(name) {
  const value = Number(options[name]);
  if (Number.isFinite(value) && (value > 0 || name === 'wait')) return value;
  throw Error(`--${name} wants a number, not "${options[name]}"`);
}

/** In which texts are drawn again after their fonts have come. */
const ONE_FRAME = 1 / 60;

/** Seconds as the game counts them: on a busy machine they take longer. What is on its way then still comes. */
async function play(page, seconds) {
  await page.evaluate(async (end) => {
    // the very modules of the game: after a change their addresses have a mark
    const scripts = performance.getEntriesByType('resource').map(({ name }) => name);
    const load = (file) => import(scripts.find((name) => name.includes(`/src/engine/${file}.ts`)));
    const { onPhase } = await load('loop');
    const { assets } = await load('assets/assets');
    let time = 0;
    await new Promise((done) => {
      onPhase('draw', (dt) => {
        time += dt;
        if (time >= end && !assets.isDownloading()) done();
      });
    });
  }, seconds);
}

async function shoot(browser, address, view) {
  const [width, height] = [number('width'), number('height')];
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: number('scale'),
  });
  const page = await context.newPage();
  await page.addInitScript(() => performance.setResourceTimingBufferSize(20_000));
  const errors = await openStill(page, address);
  const opened = page.waitForFunction(
    ([name, context]) => window.__game.open(name, context).then(() => true),
    [view, JSON.parse(options.context)],
  );
  await opened.catch((error) => errors.push(error.message));
  await page.evaluate(() => window.__game.fonts);
  await play(page, number('wait') || ONE_FRAME);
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
  await withBrowser(async (browser, address) => {
    for (const view of views) {
      try {
        await shoot(browser, address, view);
      } catch (error) {
        console.error(`${view}: ${error.message}`);
        process.exitCode = 1;
      }
    }
  });
}

main().catch((error) => {
  console.error(error.message);
  process.exitCode = 1;
});
