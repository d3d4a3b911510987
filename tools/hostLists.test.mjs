/*
 * Compares the pages for makers of apps with the tables and the game's commands as they are now.
 * Nothing is written: an outdated page fails with the command that renews it.
 */
import fs from 'node:fs';
import path from 'node:path';
import { expect, test } from 'vitest';
import { hostLists } from './hostLists.mjs';

const root = path.resolve(import.meta.dirname, '..');
const read = (file) => fs.readFileSync(path.join(root, file), 'utf8');

test('the makers of apps read of the goods and parameters that the tables have now', () => {
  const outdated = Object.entries(hostLists(root)).filter(([file, text]) => read(file) !== text);
  expect(
    outdated.map(([file]) => file),
    'node tools/hostLists.mjs writes them anew',
  ).toEqual([]);
});

test('they read of every command that the game sends', () => {
  // The s flag lets the dot cross lines; the lazy match ends at the first brace that begins a
  // line.
  const [, types] = /interface Requests \{(.*?)\n\}/s.exec(read('src/zusdk/core/commands.ts'));
  const commands = types.match(/'\/c\/\w+'/g).map((path) => path.slice(1, -1));
  // the game has words for these, but no place that says them
  const unused = ['/c/addGameToMyFavorite', '/c/mpsdkAdHandler'];
  const page = read('src/zusdk/README.md');
  // This holds both ways: describing one of the unused commands fails, too, until it leaves the
  // list.
  expect(commands.filter((command) => !page.includes(`\`${command}\``))).toEqual(unused);
});
