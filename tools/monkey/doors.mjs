// Opens every screen that has a prefab, in three sizes, takes its picture and looks for faults of its layout:
// npm run doors -- [view ...] [--sizes 576x1024,768x1024,390x844@3]
//   [--out build/doors] [--beside FOLDER]
import { existsSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { launch, openGame } from '../browser.mjs';
import { openSite } from '../site.mjs';
import { plain, root, sheet, sleep, within } from './page.mjs';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    sizes: { type: 'string', default: '576x1024,768x1024,390x844@3' },
    out: { type: 'string', default: 'build/doors' },
    beside: { type: 'string' },
  },
});

const sizes = options.sizes.split(',').map((size) => {
  const [, width, height, scale = 1] = /^(\d+)x(\d+)(?:@([\d.]+))?$/.exec(size) ?? [];
  if (!width) throw Error(`--sizes wants sizes such as 390x844@3, not "${size}"`);
  return { name: size.replace('@', '-at-'), width: +width, height: +height, scale: +scale };
});

/** Seconds for a view to open, and for its entrance to come to rest. */
const OPENING = 40;
const ENTRANCE = 20;
/** Seconds for the main screen to come back. */
const HOMEWARD = 20;
/** Seconds of the game without a change are rest: a busy machine may draw no frame between many looks. */
const STILL = 1;
/** Some screens never rest: so many seconds of the game after they could be touched are enough. */
const RESTLESS = 5;
/** Nothing shows more than so many, one after another. */
const REWARDS = 5;
/** These start the game or the main screen anew, or leave signs for testers: nothing may come after them in the same page. */
const ALONE = ['vLoadingDialog', 'vHudDialog', 'vDebugInfoDialog'];
const HOME = 'vHudDialog';
/** A strip at the foot of other screens, out of sight until the host has an ad for it. */
const NO_SCREEN = 'vNativeBanner';

const views = positionals.length
  ? positionals
  : readdirSync(path.join(root, 'content/prefabs/dialog'), { recursive: true })
      .map((file) => /(?:^|[\\/])(v[A-Z]\w*)\.(?:ts|json)$/.exec(file)?.[1])
      .filter((name) => name && name !== NO_SCREEN)
      .sort();

/** Designed pictures by the names of the views; they stand beside ours on the sheets. */
const designs = new Map(
  (options.beside ? readdirSync(options.beside, { recursive: true }) : [])
    .filter((file) => file.endsWith('.png'))
    .map((file) => [path.basename(file, '.png'), path.join(options.beside, file)]),
);

/** What the page complains of before any view is opened. */
const START = 'The start';

const out = path.resolve(root, options.out);
const result = { views: views.length, findings: [], sheets: [] };

/** A new player comes, but the browser has the files already. */
async function openPage(context, address) {
  const page = await context.newPage();
  page.on('dialog', (dialog) => dialog.accept().catch(() => {}));
  const devTools = await context.newCDPSession(page);
  const { origin } = new URL(address);
  await devTools.send('Storage.clearDataForOrigin', { origin, storageTypes: 'local_storage,indexeddb' });
  const errors = await openGame(page, address);
  await page.evaluate(() => {
    window.__eyes.offerVideos();
    return window.__game.fonts;
  });
  const tab = { page, errors, id: 0 };
  if (!(await isHome(tab))) throw Error('The main screen does not stand.');
  return tab;
}

const look = ({ page }) =>
  within(
    20,
    page.evaluate(() => window.__eyes.look()),
    'looking',
  );

/** Closes what the view has opened upon itself; false when it is gone. */
const uncover = (page, view) =>
  within(
    20,
    page.evaluate((name) => window.__eyes.uncover(name), view),
    'closing',
  );

/** Once the main screen can be touched, and is not the one that was there before. */
async function isHome(tab) {
  for (const end = Date.now() + HOMEWARD * 1000; Date.now() < end; await sleep(150)) {
    const { id, open, targets } = await look(tab);
    // rewards may wait for her there
    if (open.at(-1) !== HOME) await uncover(tab.page, HOME);
    if (!targets.some(({ kind }) => kind === 'button') || open.join() !== HOME || id === tab.id) continue;
    tab.id = id;
    return true;
  }
  return false;
}

/** The next view gets the same page only when the main screen is there as before, or anew after a whole screen. */
async function clear(tab) {
  const closed = await tab.page.evaluate((id) => window.__eyes.closeAbove(id), tab.id);
  // what waited for it opens now
  await sleep(200);
  if (closed && (await look(tab)).open.join() === HOME) return true;
  await tab.page.evaluate(() => window.__eyes.goHome());
  return isHome(tab);
}

/**
 * Until nothing moves to its place any more. Some screens play a show and then open a dialog upon themselves: `meanwhile`
 * is called every two seconds, and the answer is false when the view is no longer on top.
 */
async function rest(page, view, meanwhile) {
  const end = Date.now() + ENTRANCE * 1000;
  let next = Date.now() + 2000;
  let before = '';
  let ready = null;
  for (let since = null; Date.now() < end; ) {
    await sleep(150);
    const layout = await within(
      20,
      page.evaluate(() => ({ ...window.__eyes.layout(), time: window.__eyes.played() })),
      'looking',
    );
    if (view && layout.view !== view) return false;
    since = layout.ready && layout.places === before ? (since ?? layout.time) : null;
    before = layout.places;
    if (layout.ready) ready ??= layout.time;
    if (since !== null && layout.time - since >= STILL) break;
    if (ready !== null && layout.time - ready >= RESTLESS) break;
    if (!meanwhile || since !== null || Date.now() < next) continue;
    await meanwhile();
    next = Date.now() + 2000;
  }
  return true;
}

/** What the page has complained of since the last time. */
function complaints({ errors }) {
  return errors.splice(0).map((error) => {
    const text = plain(error);
    const missing = /^asset (frame:\S+):/.exec(text);
    return missing
      ? { kind: 'picture missing', note: missing[1] }
      : { kind: 'error', note: text.split('\n').slice(0, 3).join(' ').slice(0, 400) };
  });
}

async function visit(tab, view, size) {
  const { page } = tab;
  const found = [];
  try {
    const opened = page.evaluate((name) => window.__game.open(name).then(() => true), view);
    await within(OPENING, opened, 'opening');
  } catch (error) {
    found.push({ kind: 'does not open', note: plain(error.message).split('\n')[0] });
  }
  const file = path.join(out, size.name, `${view}.png`);
  const shoot = async () => {
    await within(
      60,
      page.evaluate(() => window.__eyes.draw()),
      'drawing',
    );
    const picture = await within(60, page.screenshot({ timeout: 60_000 }), 'taking a picture');
    // another dialog may have opened upon it meanwhile
    if (!existsSync(file) || (await look(tab)).view === view) writeFileSync(file, picture);
  };
  // all is loaded already, so this one leads on at once
  if (view === 'vLoadingDialog') await shoot();
  let rests = await rest(page, view, shoot);
  // a show goes on when the rewards that it has opened upon itself are closed
  for (let i = 0; !rests && i < REWARDS && (await uncover(page, view)); i++)
    rests = await rest(page, view, shoot);
  if (rests || !existsSync(file)) await shoot();
  const faults = await within(
    20,
    page.evaluate((name) => window.__eyes.inspect(name), view),
    'looking',
  );
  // the loading page leads on by itself
  found.push(...faults.filter(({ kind }) => kind !== 'closed' || view !== 'vLoadingDialog'));
  return { file, found: [...found, ...complaints(tab)] };
}

function note(view, size, found) {
  for (const { kind, node = '', note } of found) {
    result.findings.push({ view, size: size.name, kind, node, note });
    console.log(`${size.name} ${view}: ${kind}: ${node} ${note}`);
  }
}

async function run(browser, address, size) {
  mkdirSync(path.join(out, size.name), { recursive: true });
  const { width, height, scale } = size;
  const context = await browser.newContext({ viewport: { width, height }, deviceScaleFactor: scale });
  const cells = [];
  let tab = null;
  const leave = async () => {
    await within(20, tab?.page.close() ?? Promise.resolve(), 'closing').catch(() => {});
    tab = null;
  };
  for (const view of views) {
    let seen = null;
    const since = Date.now();
    try {
      if (!tab) {
        tab = await openPage(context, address);
        note(START, size, complaints(tab));
      }
      seen = await visit(tab, view, size);
      cells.push({ file: seen.file, text: `${view} ${seen.found.length || ''}`, bad: seen.found.length > 0 });
      if (designs.has(view)) cells.push({ file: designs.get(view), text: 'as designed' });
      if (ALONE.includes(view) || !(await clear(tab))) await leave();
    } catch (error) {
      seen ??= { found: [] };
      seen.found.push({ kind: 'broken', node: '', note: plain(error.message).split('\n')[0] });
      await leave();
    }
    note(view, size, seen.found);
    console.log(
      `${size.name} ${view}: ${seen.found.length || 'well'}, ${Math.round((Date.now() - since) / 1000)} s`,
    );
  }
  await leave();
  const file = `sheet-${size.name}.png`;
  await sheet(path.join(out, file), cells);
  result.sheets.push(file);
}

/** One line for a fault that all sizes share. */
function summary() {
  const lines = [`# ${views.length} views in ${sizes.length} sizes`, ''];
  for (const view of [START, ...views]) {
    const own = new Map();
    for (const { size, kind, node, note } of result.findings.filter((f) => f.view === view)) {
      const key = `${kind} ${node} ${node ? '' : note}`;
      const entry = own.get(key) ?? { kind, node, note, sizes: [] };
      if (!entry.sizes.includes(size)) entry.sizes.push(size);
      own.set(key, entry);
    }
    if (!own.size) continue;
    lines.push(`## ${view}`, '');
    for (const { kind, node, note, sizes: at } of own.values())
      lines.push(
        `- ${kind}: ${node ? `\`${node}\` ` : ''}${note}${at.length < sizes.length ? ` (${at.join(', ')})` : ''}`,
      );
    lines.push('');
  }
  return lines.join('\n');
}

rmSync(out, { recursive: true, force: true });
mkdirSync(out, { recursive: true });
const site = await openSite('tools/monkey/doorsPage.mjs');
let browser;
try {
  for (const size of sizes) {
    browser = await launch();
    await run(browser, site.address, size);
    await browser.close();
  }
} catch (error) {
  console.error(plain(error.message));
  process.exitCode = 1;
} finally {
  await within(20, browser?.close() ?? Promise.resolve(), 'closing').catch(() => {});
  writeFileSync(path.join(out, 'result.json'), `${JSON.stringify(result, null, 1)}\n`);
  writeFileSync(path.join(out, 'summary.md'), summary());
  await site.close();
}
console.log(`${result.findings.length} findings: ${path.relative(root, path.join(out, 'summary.md'))}`);
process.exit();
