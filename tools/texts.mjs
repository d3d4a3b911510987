// Lists every text that players read, with file and line: node tools/texts.mjs [what it contains]
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { parseSync } from 'vite';
import { filesBelow } from './content/lib/files.mjs';

const root = path.resolve(import.meta.dirname, '..');
const [wanted = ''] = process.argv.slice(2);
const isChinese = (text) => /\p{Script=Han}/u.test(text);
/**
 * Keeps each text on one line of the list, whatever breaks it contains.
 */
const oneLine = (text) => text.replaceAll('\n', '\\n');

/**
 * Walks the whole syntax tree and gives each string value with its offset. Pieces of templates
 * keep theirs one level deeper, in `cooked`.
 */
function* inCode(tree) {
  if (Array.isArray(tree)) for (const item of tree) yield* inCode(item);
  // Ends the walk at null, which also has the type 'object', and at plain objects that are no
  // nodes.
  if (!tree?.type) return;
  const text = tree.type === 'TemplateElement' ? tree.value.cooked : tree.value;
  if (typeof text === 'string') yield [tree.start, text];
  for (const part of Object.values(tree)) if (typeof part === 'object') yield* inCode(part);
}

/** The texts of a file, each with its line. */
function* textsOf(file) {
  const source = readFileSync(path.join(root, file), 'utf8');
  if (file.endsWith('.ts')) {
    // The line is one more than the breaks before the offset: after two breaks it is 3.
    for (const [start, text] of inCode(parseSync(file, source).program.body))
      yield [source.slice(0, start).split('\n').length, text];
    return;
  }
  // Cells between tabs, or quoted strings in JSON, where an escaped quote does not end the text.
  const pieces = file.endsWith('.tsv') ? /[^\t]+/g : /"(?:[^"\\]|\\.)*"/g;
  for (const [i, line] of source.split('\n').entries())
    for (const [text] of line.matchAll(pieces)) yield [i + 1, text];
}

/**
 * Leaves out tests, samples and whole folders of that name: 'src/dev/a.ts' is skipped,
 * 'src/device/a.ts' is read.
 */
const isRead = (file) =>
  /\.(ts|tsv|json)$/.test(file) && !/\.(test|sample)\.ts$|\/(devtools|dev)\//.test(file);
for (const folder of ['content', 'src'])
  for (const name of filesBelow(path.join(root, folder)).sort()) {
    const file = path.join(folder, name);
    if (!isRead(file)) continue;
    for (const [line, text] of textsOf(file))
      if (isChinese(text) && text.includes(wanted)) console.log(`${file}:${line}\t${oneLine(text)}`);
  }
