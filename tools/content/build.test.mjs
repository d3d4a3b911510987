import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { beforeEach, expect, it, onTestFinished } from 'vitest';
import { build } from './build.mjs';
import { readAsset } from './lib/bundle.mjs';
import { filesBelow } from './lib/files.mjs';

let root;
const put = (name, text) => {
  const file = path.join(root, name);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, text);
};
const run = async () => {
  const log = [];
  const list = await build({
    content: path.join(root, 'content'),
    out: path.join(root, 'out'),
    cache: path.join(root, 'cache'),
    steps: path.join(root, 'steps'),
    log: (text) => log.push(text),
  });
  return { list, log };
};

const LETTERS = `
export default async function ({ content, list, cached, log }) {
  for (const name of fs.readdirSync(content + '/letters')) {
    const { data, files } = await cached('letter/' + name, ['letters/' + name], (to) => {
      log('drew ' + name);
      fs.writeFileSync(to + '/large.txt', fs.readFileSync(content + '/letters/' + name, 'utf8').toUpperCase());
      fs.writeFileSync(to + '/.notes', 'for the step only');
      return { name };
    });
    list.files['json:' + data.name] = files['large.txt'];
  }
}
import fs from 'node:fs';`;

beforeEach(() => {
  root = fs.mkdtempSync(path.join(os.tmpdir(), 'content-'));
  const folder = root;
  onTestFinished(() => fs.rmSync(folder, { recursive: true, force: true }));
  put('content/letters/a', 'aaa');
  put('content/letters/b', 'bbb');
  put('steps/letters.mjs', LETTERS);
});

it('makes again only what has changed, and removes a build later what nobody refers to', async () => {
  expect((await run()).log).toEqual(['letters: drew a', 'letters: drew b']);
  const first = filesBelow(path.join(root, 'out'));
  expect(first).toHaveLength(3);
  expect((await run()).log).toEqual([]);

  put('content/letters/b', 'new');
  const { log } = await run();
  expect(log).toEqual(['letters: drew b']);
  for (const name of first) expect(fs.existsSync(path.join(root, 'out', name)), name).toBe(true);
  const { list } = await run();
  expect(fs.readFileSync(path.join(root, 'out', list.files['json:b']), 'utf8')).toBe('NEW');
  const second = filesBelow(path.join(root, 'out'));
  expect(second).toHaveLength(3);
  expect(second.filter((name) => !first.includes(name))).toEqual([list.files['json:b']]);

  fs.rmSync(path.join(root, 'content/letters/a'));
  await run();
  expect(Object.keys((await run()).list.files)).toEqual(['json:b']);
  expect(filesBelow(path.join(root, 'out'))).toEqual(['assets.json', list.files['json:b']].sort());
  expect(filesBelow(path.join(root, 'cache')).some((name) => name.includes('letter/a'))).toBe(false);
});

it('puts a lost file back without making it again', async () => {
  const { list } = await run();
  fs.rmSync(path.join(root, 'out'), { recursive: true });
  expect((await run()).log).toEqual([]);
  expect(fs.readFileSync(path.join(root, 'out', list.files['json:a']), 'utf8')).toBe('AAA');
});

it('runs a step after those it waits for', async () => {
  put(
    'steps/count.mjs',
    `export const after = ['letters'];
    export default async ({ list, write }) => { list.files['json:count'] = write('count.json', { n: Object.keys(list.files).length }); };`,
  );
  const { list } = await run();
  expect(JSON.parse(fs.readFileSync(path.join(root, 'out', list.files['json:count']), 'utf8'))).toEqual({
    n: 2,
  });
});

it('joins small data files; each is found in its place', async () => {
  const names = ['prefab:view/a', 'prefab:view/b', 'clip:jump', 'json:cfg/small', 'json:cfg/large'];
  put(
    'steps/data.mjs',
    `export default ({ list, write }) => {
      for (const key of ${JSON.stringify(names)})
        list.files[key] = write(key.replace(/\\W/g, '-') + '.json', { key, text: '国'.repeat(key.endsWith('large') ? 20000 : 2) });
    };`,
  );
  await run();
  const { list } = await run();
  const out = path.join(root, 'out');
  for (const key of names) expect(JSON.parse(readAsset(out, list.files[key])).key).toBe(key);
  const files = filesBelow(out).filter((name) => name.endsWith('.json'));
  expect(files.map((name) => name.replace(/\.\w+\.json$/, ''))).toEqual([
    'assets.json',
    'data',
    'effects',
    'json-cfg-large',
    'prefabs',
  ]);
  for (const name of files) JSON.parse(fs.readFileSync(path.join(out, name), 'utf8'));
});

it.each([
  ['throws', `export default async () => { throw Error('no ink'); };`, /"broken" failed.*no ink/s],
  [
    'waits for nobody',
    `export const after = ['nobody']; export default async () => {};`,
    /"broken" waits for "nobody"/,
  ],
  [
    'waits for itself',
    `export const after = ['broken']; export default async () => {};`,
    /wait for one another: broken > broken/,
  ],
  [
    'misses an input',
    `export default ({ cached }) => cached('x', ['gone.svg'], () => {});`,
    /"broken" failed.*no gone.svg/s,
  ],
])('fails clearly when a step %s, and leaves the last build alone', async (_, step, message) => {
  await run();
  const before = filesBelow(path.join(root, 'out'));
  put('content/letters/a', 'changed');
  put('steps/broken.mjs', step);
  await expect(run()).rejects.toThrow(message);
  for (const name of before) expect(fs.existsSync(path.join(root, 'out', name))).toBe(true);
  fs.rmSync(path.join(root, 'steps/broken.mjs'));
  await run();
});
