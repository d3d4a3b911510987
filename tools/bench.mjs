// Measures the page as built. Each module in bench/ is a row: it exports `name`, `bar` (a text) and `run(page, open)`, which
// measures the thing and its yardstick side by side and gives { value, yardstick, ok }. `prepare(page)`, when there is one,
// comes before each page is opened. A row is measured several times, each in a fresh page; the middle one counts.
// npm run bench -- [rows] [--check]
import { readdirSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { runnerImport } from 'vite';
import { launch, openGame } from './browser.mjs';
import { openSite } from './site.mjs';

const root = path.resolve(import.meta.dirname, '..');
const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { check: { type: 'boolean' } },
});

const RUNS = 3;
const MOST_RUNS = 7;

/**
 * Opens a page that knows nothing yet. Its script is bench/page/<part>.ts, whose exports stand in `__bench`; a row names it
 * by `page` when it is not its own. "game" is the game as it ships: one script, not one of many.
 * @typedef {(part: string) => Promise<import('playwright-core').Page>} Open
 */

async function once(browser, addressOf, row, module) {
  const contexts = [];
  const errors = [];
  /** @type {Open} */
  const open = async (part) => {
    const context = await browser.newContext({ viewport: { width: 576, height: 1024 } });
    contexts.push(context);
    const page = await context.newPage();
    await module.prepare?.(page);
    errors.push(await openGame(page, await addressOf(part)));
    return page;
  };
  try {
    const result = await module.run(await open(module.page ?? row), open);
    if (errors.flat().length) throw Error(errors.flat().join('\n'));
    return result;
  } finally {
    for (const context of contexts) await context.close();
  }
}

/** How near to its bar, as far as a row tells; only to find the middle. */
const share = ({ value, yardstick }) => (typeof yardstick === 'number' ? value / yardstick : value);

async function measure(browser, addressOf, row) {
  const { module } = await runnerImport(path.join(root, `bench/${row}.ts`), { root, configFile: false });
  const runs = [];
  const agree = () => runs.every(({ ok }) => ok === runs[0].ok);
  try {
    // one that is now good, now short is close to its bar, or the machine is busy: more runs tell
    while (runs.length < RUNS || (!agree() && runs.length < MOST_RUNS))
      runs.push(await once(browser, addressOf, row, module));
    const good = runs.filter(({ ok }) => ok).length;
    const middle = runs.sort((a, b) => share(a) - share(b))[runs.length >> 1];
    const verdict = `${good * 2 > runs.length ? 'ok' : 'short'}${agree() ? '' : ` (${good} of ${runs.length} ok)`}`;
    return { name: module.name, bar: module.bar, ...middle, ok: good * 2 > runs.length, verdict };
  } catch (error) {
    return { name: module.name ?? row, bar: module.bar, ok: false, verdict: 'failed', error };
  }
}

function print(rows) {
  const show = (value) => (typeof value === 'number' ? String(Number(value.toPrecision(3))) : (value ?? ''));
  const lines = [
    ['what', 'value', 'yardstick', 'bar', ''],
    ...rows.map((row) => [row.name, show(row.value), show(row.yardstick), row.bar, row.verdict]),
  ];
  const widths = lines[0].map((_, i) => Math.max(...lines.map((line) => line[i].length)));
  for (const line of lines)
    console.log(
      line
        .map((cell, i) => cell.padEnd(widths[i]))
        .join('  ')
        .trimEnd(),
    );
  for (const { name, error } of rows) if (error) console.error(`\n${name}: ${error.stack}`);
}

async function main() {
  const all = readdirSync(path.join(root, 'bench'))
    .filter((name) => name.endsWith('.ts'))
    .map((name) => name.slice(0, -3));
  const chosen = positionals.length ? positionals : all;
  const unknown = chosen.filter((name) => !all.includes(name));
  if (unknown.length || !all.length)
    throw Error(`There is no such row: ${unknown.join(', ') || 'bench/ is empty'}`);

  const sites = new Map();
  const siteOf = (entry) => {
    if (!sites.has(entry)) sites.set(entry, openSite(`bench/page/${entry}.ts`));
    return sites.get(entry);
  };
  const addressOf = async (part) =>
    part === 'game' ? (await siteOf('game')).address : `${(await siteOf('index')).address}?bench=${part}`;
  const rows = [];
  try {
    for (const row of chosen) {
      // one that has drawn other rows is slower
      const browser = await launch();
      const measured = await measure(browser, addressOf, row).finally(() => browser.close());
      console.log(`${measured.name}: ${measured.verdict}`);
      rows.push(measured);
    }
  } finally {
    for (const site of sites.values()) await (await site).close();
  }
  print(rows);
  if (options.check && !rows.every((row) => row.ok)) process.exitCode = 1;
}

main().catch((error) => {
  console.error(error.message);
  process.exitCode = 1;
});
