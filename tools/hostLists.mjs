// Writes what the makers of an app have to know of the tables: pay ids with their prices, and the remote parameters.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { readTable } from './content/lib/tables.mjs';

/**
 * Both paths are relative to the root and serve as keys of what hostLists returns.
 */
const README = 'src/zusdk/README.md';
const PARAMETERS = 'src/zusdk/PARAMETERS.md';
/** The list of goods stands in the README between these. */
const [BEGIN, END] = ['<!-- from shop_template_db, by tools/hostLists.mjs -->', '<!-- until here -->'];
const VIDEO = '4';

/**
 * Markdown needs the row of dashes to see a table. Cells go in as they are, so a | inside one has
 * to be escaped before, as parameters does with remarks.
 */
const table = (heads, rows) =>
  [heads, heads.map(() => '---'), ...rows].map((cells) => `| ${cells.join(' | ')} |\n`).join('');
/**
 * Empty text stays empty, as two backticks with nothing between them would show as such.
 */
const code = (text) => (text === '' ? '' : `\`${text}\``);

/**
 * Makes an object of each row, by field name. The callback throws, so a reported fault ends the
 * run with file and line instead of giving a shorter list.
 */
function rowsOf(root, name) {
  const file = `content/cfg/${name}.tsv`;
  const { fields, values } = readTable(path.join(root, file), (line, fault) => {
    throw Error(`${file}:${line}: ${fault}`);
  });
  return values.map((row) => Object.fromEntries(fields.map((field, i) => [field, row[i]])));
}

/** Goods for money of the game have a `priceUnit`. */
function goods(root) {
  const sold = rowsOf(root, 'shop_template_db').filter(({ payId, priceUnit }) => payId && !priceUnit);
  return table(
    ['`payId`', 'Price in yuan', ''],
    sold.map(({ payId, price, name }) => [code(payId), price, name]),
  );
}

/**
 * Splits cop_db in two: each video takes its three parameters out of `defaults`, and what is left
 * becomes the first table. So `others` must be made after `offers`. The id video_x looks for
 * ad_video_x_ratio, daily_count_video_x and cd_group_video_x; a name without a row leaves its cell
 * empty.
 */
function parameters(root) {
  const defaults = new Map(rowsOf(root, 'cop_db').map(({ key, ...row }) => [key, row]));
  const videos = rowsOf(root, 'ad_event_db').filter(({ advId }) => advId === VIDEO);
  const offers = videos.map(({ id, statisticsSdkEvent: place }) => {
    const names = [`ad_${id}_ratio`, `daily_count_${id}`, `cd_group_${id}`];
    const values = names.map((name) => defaults.get(name)?.defaultValue ?? '');
    for (const name of names) defaults.delete(name);
    return [code(id), place.replace(/^视频-/, ''), ...values];
  });
  const others = [...defaults].map(([key, { defaultValue, remark }]) => [
    code(key),
    code(defaultValue),
    remark.replaceAll('|', '\\|'),
  ]);
  return `# Parameters for operators

Made from \`cop_db\` by \`tools/hostLists.mjs\`. [How to set them](README.md#parameters)

${table(['Name', 'As delivered', ''], others)}
## Videos
Each has three: \`ad_…_ratio\`, the chance in percent that it is offered, 0 for never; \`daily_count_…\`, how often a day; \`cd_group_…\`, the seconds between two.

${table(['…', '', 'Chance', 'A day', 'Seconds'], offers)}`;
}

/** The texts of both files as they should be, by path. */
export function hostLists(root) {
  const readme = fs.readFileSync(path.join(root, README), 'utf8');
  const [from, to] = [readme.indexOf(BEGIN) + BEGIN.length, readme.indexOf(END)];
  // indexOf gives -1 for a missing mark, which puts `from` below BEGIN.length or `to` below
  // `from`. Both marks stay in the new text, so the next run finds them again.
  if (from < BEGIN.length || to < from) throw Error(`${README} has lost the marks around the list of goods`);
  return {
    [README]: `${readme.slice(0, from)}\n\n${goods(root)}\n${readme.slice(to)}`,
    [PARAMETERS]: parameters(root),
  };
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const root = path.resolve(import.meta.dirname, '..');
  // Both texts are complete before the first is written, so a fault in a table leaves both files
  // as they were.
  for (const [file, text] of Object.entries(hostLists(root))) fs.writeFileSync(path.join(root, file), text);
}
