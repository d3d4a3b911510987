// Measures the page as built. Each module in bench/ is a row: it exports `name`, `bar` (a text) and `run(page)`, which
// measures the thing and its yardstick side by side and gives { value, yardstick, ok }.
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

/** A row may come with a script for the page, bench/page/<row>.ts; its exports stand in `__bench`. */
async function measure(browser, address, row) {
  const { module } = await runnerImport(path.join(root, `bench/${row}.ts`), { root, configFile: false });
  const page = await browser.newPage({ viewport: { width: 576, height: 1024 } });
  try {
    const errors = await openGame(page, `${address}?bench=${row}`);
    const result = await module.run(page);
    if (errors.length) throw Error(errors.join('\n'));
    return { name: module.name, bar: module.bar, ...result };
  } catch (error) {
    return { name: module.name ?? row, bar: module.bar, ok: false, error };
  } finally {
    await page.close();
  }
}

function print(rows) {
  const show = (value) => (typeof value === 'number' ? String(Number(value.toPrecision(3))) : (value ?? ''));
  const lines = [
    ['what', 'value', 'yardstick', 'bar', ''],
    ...rows.map((row) => [row.name, show(row.value), show(row.yardstick), row.bar, row.ok ? 'ok' : 'short']),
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

  const site = await openSite('bench/page/index.ts');
  const browser = await launch();
  const rows = [];
  try {
    for (const row of chosen) rows.push(await measure(browser, site.address, row));
  } finally {
    await browser.close();
    await site.close();
  }
  print(rows);
  if (options.check && !rows.every((row) => row.ok)) process.exitCode = 1;
}

main().catch((error) => {
  console.error(error.message);
  process.exitCode = 1;
});
