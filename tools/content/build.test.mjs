/*
 * Runs the whole content build on small made-up content in a temporary folder and looks at what
 * lies there afterwards. Steps are written as source text into `steps`, since the build loads them
 * from there, and they report through `log`. Comparing the logs and output of runs that follow one
 * another shows what was made again, kept or removed. Content, cache and output share one root per
 * test, so a second `run` in a test builds on what the first left.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { beforeEach, expect, it, onTestFinished } from 'vitest';
import { build } from './build.mjs';
import { readAsset } from './lib/bundle.mjs';
import { filesBelow } from './lib/files.mjs';
import { inputsOf, isBuilt, noteBuilt } from './lib/inputs.mjs';

let root;
/**
 * Makes missing parent folders and overwrites what is there, so the same call adds an input and
 * changes it.
 */
const put = (name, text) => {
  const file = path.join(root, name);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, text);
};
/**
 * `options` are spread last and may replace any folder or the log. Messages arrive with the step's
 * name in front, such as "letters: drew a".
 */
const run = async (options) => {
  const log = [];
  const list = await build({
    content: path.join(root, 'content'),
    out: path.join(root, 'out'),
    cache: path.join(root, 'cache'),
    steps: path.join(root, 'steps'),
    log: (text) => log.push(text),
    ...options,
  });
  return { list, log };
};

/**
 * The import may stand last because imports are hoisted. `.notes` is written beside the real
 * result to show that a hidden file stays in the cache folder: the counts of output files below
 * leave no room for it.
 */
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
  // The clean-up needs a constant of its own: `root` is assigned anew for each test, and a closure
  // over it would remove whichever folder it names by then.
  const folder = root;
  onTestFinished(() => fs.rmSync(folder, { recursive: true, force: true }));
  put('content/letters/a', 'aaa');
  put('content/letters/b', 'bbb');
  put('steps/letters.mjs', LETTERS);
});

it('makes again only what has changed, and removes a build later what nobody refers to', async () => {
  expect((await run()).log).toEqual(['letters: drew a', 'letters: drew b']);
  const first = filesBelow(path.join(root, 'out'));
  // The asset list and one file for each of the two letters.
  expect(first).toHaveLength(3);
  expect((await run()).log).toEqual([]);

  put('content/letters/b', 'new');
  const { log } = await run();
  expect(log).toEqual(['letters: drew b']);
  // Files of the build before stay for one more build, so whoever still holds the old list can
  // load them. The next run removes the old b.
  for (const name of first) expect(fs.existsSync(path.join(root, 'out', name)), name).toBe(true);
  const { list } = await run();
  expect(fs.readFileSync(path.join(root, 'out', list.files['json:b']), 'utf8')).toBe('NEW');
  const second = filesBelow(path.join(root, 'out'));
  expect(second).toHaveLength(3);
  // The unchanged letter keeps its address, so a single new name appears.
  expect(second.filter((name) => !first.includes(name))).toEqual([list.files['json:b']]);

  fs.rmSync(path.join(root, 'content/letters/a'));
  // Two runs again: the first drops a from the list, the second removes its file.
  await run();
  expect(Object.keys((await run()).list.files)).toEqual(['json:b']);
  expect(filesBelow(path.join(root, 'out'))).toEqual(['assets.json', list.files['json:b']].sort());
  // The key `letter/a` is a folder `letter~a` in the cache, as slashes in keys become tildes.
  expect(filesBelow(path.join(root, 'cache')).some((name) => name.includes('letter~a'))).toBe(false);
});

// The keys here are `fruit` and `fruit/red`. Were they used as paths, one cache folder would lie
// in the other, and making `fruit` again could take `fruit/red` with it.
it('keeps apart what is made for a folder and for one within it', async () => {
  put('content/fruit/plum', 'plum');
  put('content/fruit/red/cherry', 'cherry');
  put(
    'steps/letters.mjs',
    `import fs from 'node:fs';
    export default ({ list, cached, log }) => Promise.all(['fruit/plum', 'fruit/red/cherry'].map(async (file) => {
      const { files } = await cached(file.replace(/\\/\\w+$/, ''), [file], (to) => {
        log('drew ' + file);
        fs.writeFileSync(to + '/atlas', file);
      });
      list.files['json:' + file] = files.atlas;
    }));`,
  );
  expect((await run()).log).toHaveLength(2);
  put('content/fruit/plum', 'ripe');
  expect((await run()).log).toEqual(['letters: drew fruit/plum']);
  // Nothing is drawn this time, which shows that making `fruit` left the result of `fruit/red`
  // whole.
  const { list, log } = await run();
  expect(log).toEqual([]);
  // Each atlas holds its own input path, not the input's text, so a mix-up of the two would show
  // here.
  for (const file of ['fruit/plum', 'fruit/red/cherry'])
    expect(fs.readFileSync(path.join(root, 'out', list.files[`json:${file}`]), 'utf8')).toBe(file);
});

it('lists what comes later before it is there', async () => {
  put(
    'steps/song.mjs',
    `import fs from 'node:fs';
    export default ({ list, later }) => {
      const files = later('song', ['letters/a'], ['la.txt'], (to) => fs.writeFileSync(to + '/la.txt', 'la'));
      list.files['audio:song'] = files['la.txt'];
    };`,
  );
  const out = path.join(root, 'out');
  // Reads the list from the disk, as a player would get it, and tells whether the letter and the
  // song it names exist.
  const there = () => {
    const { files } = JSON.parse(fs.readFileSync(path.join(out, 'assets.json'), 'utf8'));
    return [files['json:a'], files['audio:song']].map((file) => fs.existsSync(path.join(out, file)));
  };
  let early;
  await run({
    // Called when the list is written but the work put off by `later` is not done, hence true for
    // the letter and false for the song.
    listed: () => {
      early = there();
    },
  });
  expect(early).toEqual([true, false]);
  expect(there()).toEqual([true, true]);
  // On a second run the song is already in the cache and must neither vanish from the output nor
  // from the list.
  await run();
  expect(there()).toEqual([true, true]);
});

it('makes first what a player waits for', async () => {
  put(
    'steps/letters.mjs',
    `import fs from 'node:fs';
    export default ({ list, later, log }) => {
      for (const name of ['do', 're', 'mi']) {
        const make = (to) => { log(name); fs.writeFileSync(to + '/a.txt', name); };
        list.files['audio:' + name] = later(name, [], ['a.txt'], make)['a.txt'];
      }
    };`,
  );
  const { log } = await run({
    // The address has a hash in it, so it is looked up in the list, which is already on the disk
    // at this point.
    listed: (hurry) => {
      const { files } = JSON.parse(fs.readFileSync(path.join(root, 'out/assets.json'), 'utf8'));
      hurry(files['audio:mi']);
    },
  });
  // Listed as do, re, mi; the hurried one moves to the front and the others keep their order.
  expect(log).toEqual(['letters: mi', 'letters: do', 'letters: re']);
});

/**
 * Asks for five results at once and for a sixth after them, so processes must still take work when
 * the first batch is done. Each result ends in the id of the process that made it; `work` is code
 * run just before.
 */
const MANY = (work) => `
import fs from 'node:fs';
export default async ({ list, cached }) => {
  const make = (name) => cached(name, [], (to) => { ${work}; fs.writeFileSync(to + '/pid', name + process.pid); });
  const made = await Promise.all(['a', 'b', 'c', 'd', 'e'].map(make));
  made.push(await make('last' + made.length));
  made.forEach(({ files }, i) => { list.files['json:' + i] = files.pid; });
};`;

it('shares the work out to other processes', async () => {
  put('steps/many.mjs', MANY(''));
  const { list } = await run({ processes: 2 });
  const made = [0, 1, 2, 3, 4, 5].map((i) =>
    fs.readFileSync(path.join(root, 'out', list.files[`json:${i}`]), 'utf8'),
  );
  // The sixth key is `last5`, and its 5 runs into the process id, so cutting the digits at the end
  // leaves `last`.
  expect(made.map((text) => text.replace(/\d+$/, ''))).toEqual(['a', 'b', 'c', 'd', 'e', 'last']);
  // None may carry the id of this process: all the work was done elsewhere.
  expect(made.filter((text) => text.endsWith(process.pid))).toEqual([]);
});

it('says so when a process is killed', async () => {
  // SIGKILL can't be caught, so the process has no chance to report and its end must be noticed
  // from outside. Without other processes this would kill the test run itself.
  put('steps/many.mjs', MANY("process.kill(process.pid, 'SIGKILL')"));
  await expect(run({ processes: 2 })).rejects.toThrow(/killed.*out of memory/);
});

it('holds until something that it was made from has changed', () => {
  const list = 'build/content/assets.json';
  put(list, '{}');
  // Notes the present state of the inputs, against which `isBuilt` then compares.
  noteBuilt(root, inputsOf(root));
  put('content/letters/a.test.mjs', 'nothing is made from tests');
  expect(isBuilt(root)).toBe(true);
  // Order matters: the second change removes what the first added. The last one touches no input
  // but takes away the result.
  const changes = [
    () => put('content/letters/c', 'ccc'),
    () => fs.rmSync(path.join(root, 'content/letters/c')),
    () => put('src/signs.ts', '国'),
    () => fs.rmSync(path.join(root, list)),
  ];
  for (const change of changes) {
    change();
    expect(isBuilt(root), String(change)).toBe(false);
    // Noted anew, so that each change is judged alone and not by the one before.
    noteBuilt(root, inputsOf(root));
  }
});

it('puts a lost file back without making it again', async () => {
  const { list } = await run();
  fs.rmSync(path.join(root, 'out'), { recursive: true });
  // The output is gone but the cache is not, so the files are copied from there and no step draws.
  expect((await run()).log).toEqual([]);
  expect(fs.readFileSync(path.join(root, 'out', list.files['json:a']), 'utf8')).toBe('AAA');
});

// `count` comes before `letters` by name, so without `after` it could count too early. Its own
// entry is not in the 2, as the value is worked out before it is assigned.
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

// 国 takes three bytes in UTF-8, so the large file has over 60000 bytes, beyond the 32768 up to
// which files are joined. It also makes places counted in characters instead of bytes miss the
// second prefab.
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
  // Cuts the hash, as in `data.1a2b3c4d.json`; `assets.json` has none and stays whole.
  expect(files.map((name) => name.replace(/\.\w+\.json$/, ''))).toEqual([
    'assets.json',
    'data',
    'effects',
    'json-cfg-large',
    'prefabs',
  ]);
  // A bundle is a JSON array of its parts and must parse as a whole too.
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
  // A changed letter gives the failing run something new to make, which must not push out the
  // files of the last good build.
  put('content/letters/a', 'changed');
  put('steps/broken.mjs', step);
  await expect(run()).rejects.toThrow(message);
  for (const name of before) expect(fs.existsSync(path.join(root, 'out', name))).toBe(true);
  fs.rmSync(path.join(root, 'steps/broken.mjs'));
  // A failed run must leave nothing behind that stops the next one.
  await run();
});
