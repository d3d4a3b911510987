// Builds everything in content/ into build/content/: node tools/content/build.mjs
//
// Each module in steps/ is one step: `export default async function (ctx)`. Steps run side by side; one that reads what
// others have put on the list says so: `export const after = ['art']`. A step gets:
//
//   ctx.content                     the folder content/
//   ctx.out                         the folder build/content/; write there through ctx only
//   ctx.list                        the AssetList (src/engine/assets/types.ts) that all steps fill; it becomes assets.json
//   ctx.write(name, data)           writes text, bytes or (as JSON) an object; gives the address for the list, which is the
//                                   name with a hash in it: ctx.list.files['json:cfg'] = ctx.write('cfg.json', tables)
//   ctx.cached(key, inputs, make)   for whatever takes time: calls make(folder) only when an input has changed, else takes
//                                   the results of last time. Gives { data, files, folder }: what make returned (plain
//                                   data), and the address of every file that it left in the folder, by name. Files whose
//                                   name begins with a dot stay in the cache and get no address.
//                                   inputs is an array: texts are files or folders (absolute, or relative to content/),
//                                   everything else counts by value. The step's own source with its imports always counts.
//                                   make may run in another process: what it needs must not be on the list only.
//   ctx.later(key, inputs, names, make)   the same for files that the list can name before they are there, as a sound or a
//                                   picture of known size: gives their addresses at once. They are made last, when the game
//                                   can be played already.
//   ctx.log(text)                   a line on the screen
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { bundle } from './lib/bundle.mjs';
import { filesBelow } from './lib/files.mjs';
import { firstAssets } from './lib/first.mjs';
import { inputsOf, noteBuilt } from './lib/inputs.mjs';
import { faultText, hash, hashedName, marked } from './lib/makeFolder.mjs';
import { startList } from './lib/start.mjs';
import { processesHere, Workers } from './lib/workers.mjs';
import { writePrefabTypes } from './prefabTypes.mjs';

/** The text of a module and of all modules of ours that it imports. */
function sources(file, seen = new Map()) {
  if (seen.has(file) || !fs.existsSync(file)) return seen;
  const text = fs.readFileSync(file, 'utf8');
  seen.set(file, text);
  for (const [, name] of text.matchAll(/(?:from|import)\s*\(?\s*'(\.[^']+)'/g))
    sources(path.resolve(path.dirname(file), name), seen);
  return seen;
}

/** One build at a time: two at once would tear the cache. Whoever copies what was built keeps others away, too. */
export async function lock(cache) {
  const file = path.join(cache, 'lock');
  fs.mkdirSync(path.dirname(file), { recursive: true });
  for (;;) {
    try {
      fs.writeFileSync(file, String(process.pid), { flag: 'wx' });
      return () => fs.rmSync(file, { force: true });
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
    }
    if (!alive(file)) fs.rmSync(file, { force: true });
    else await new Promise((done) => setTimeout(done, 100));
  }
}
function alive(file) {
  try {
    const pid = Number(fs.readFileSync(file, 'utf8'));
    if (!pid) return Date.now() - fs.statSync(file).mtimeMs < 1000;
    process.kill(pid, 0);
    return true;
  } catch (error) {
    return error.code === 'EPERM';
  }
}

/**
 * `processes`: how many may draw at a time beside this one. `mostLater` of them draw files for later. `listed` is called
 * when only those are missing, with a function by which one of them can be asked for: it comes next.
 */
export async function build(options) {
  const { content, out, cache, steps, log = console.log, processes = 0, mostLater, listed } = options;
  const unlock = await lock(cache);
  const workers = new Workers({ content, steps, processes, mostLater, log });
  try {
    return await run({ content, out, cache, steps, log, workers, listed });
  } finally {
    workers.close();
    unlock();
  }
}

async function run({ content, out, cache, steps, log, workers, listed }) {
  const list = { frames: {}, atlases: {}, files: {} };
  const written = new Set(['assets.json']);
  const kept = new Set(['lock']);

  const put = (address, place) => {
    const file = path.join(out, address);
    if (!written.has(address) && !fs.existsSync(file)) {
      fs.mkdirSync(path.dirname(file), { recursive: true });
      place(`${file}.new`);
      fs.renameSync(`${file}.new`, file);
    }
    written.add(address);
    return address;
  };
  const write = (name, data) => {
    const bytes = typeof data === 'string' || ArrayBuffer.isView(data) ? data : JSON.stringify(data);
    return put(hashedName(name, bytes), (file) => fs.writeFileSync(file, bytes));
  };

  const stateOf = (source, inputs) => {
    const parts = inputs.flatMap((input) => {
      if (typeof input !== 'string') return [JSON.stringify(input) ?? 'undefined'];
      const file = path.resolve(content, input);
      if (!fs.existsSync(file)) throw Error(`there is no ${input}`);
      if (!fs.statSync(file).isDirectory()) return [input, fs.readFileSync(file)];
      return filesBelow(file).flatMap((name) => [`${input}/${name}`, fs.readFileSync(path.join(file, name))]);
    });
    return hash(source, ...parts);
  };

  /** Folders of the cache never lie in one another, as those of the content may. */
  const folderOf = (step, key) => {
    const own = `${step}/${key.replaceAll('/', '~')}`;
    if (kept.has(own)) throw Error(`the cache key "${key}" is used twice`);
    kept.add(own);
    return path.join(cache, own);
  };

  async function made(job, make, bLater) {
    const note = path.join(job.folder, '.made.json');
    const last = fs.existsSync(note) ? JSON.parse(fs.readFileSync(note, 'utf8')) : {};
    return last.state === job.state ? last : workers.make(job, make, bLater);
  }

  async function cached(step, source, key, inputs, make) {
    const folder = folderOf(step, key);
    const { data, files } = await made({ step, key, folder, state: stateOf(source, inputs) }, make);
    for (const [name, address] of Object.entries(files))
      put(address, (file) => fs.copyFileSync(path.join(folder, name), file));
    workers.tell(`${step}/${key}`, { data, files, folder });
    return { data, files, folder };
  }

  const rest = [];
  const jobs = new Map();
  function later(step, source, key, inputs, names, make) {
    const folder = folderOf(step, key);
    const state = stateOf(source, inputs);
    const files = Object.fromEntries(names.map((name) => [name, marked(`${key}/${name}`, state)]));
    const job = { step, key, folder, state };
    for (const address of Object.values(files)) {
      written.add(address);
      jobs.set(address, job);
    }
    rest.push(async () => {
      await made(job, make, true);
      for (const [name, address] of Object.entries(files)) {
        written.delete(address);
        put(address, (file) => fs.copyFileSync(path.join(folder, name), file));
      }
    });
    return files;
  }

  const names = fs
    .readdirSync(steps)
    .filter((name) => /^[^.]+\.mjs$/.test(name))
    .map((name) => name.slice(0, -4))
    .sort();
  const modules = new Map(
    await Promise.all(
      names.map(async (name) => {
        try {
          return [name, await import(pathToFileURL(path.join(steps, `${name}.mjs`)).href)];
        } catch (error) {
          throw Error(`content step "${name}" does not load: ${faultText(error)}`);
        }
      }),
    ),
  );
  const running = new Map();
  const start = (name, way = []) => {
    if (way.includes(name)) throw Error(`content steps wait for one another: ${[...way, name].join(' > ')}`);
    if (!modules.has(name))
      throw Error(`content step "${way.at(-1)}" waits for "${name}", which does not exist`);
    if (!running.has(name)) {
      const { default: step, after = [] } = modules.get(name);
      const before = after.map((other) => start(other, [...way, name]));
      running.set(
        name,
        Promise.all(before).then(async () => {
          const source = [...sources(path.join(steps, `${name}.mjs`)).values()].join('\0');
          await step({
            content,
            out,
            list,
            write,
            cached: (...job) => cached(name, source, ...job),
            later: (...job) => later(name, source, ...job),
            log: (text) => log(`${name}: ${text}`),
          });
        }),
      );
    }
    return running.get(name);
  };
  for (const name of names) start(name);
  const results = await Promise.allSettled(running.values());
  // a step that waited for another one fails as that did, and stands behind it
  const faults = new Map();
  [...running.keys()].forEach((name, i) => {
    const { status, reason } = results[i];
    if (status === 'rejected' && !faults.has(reason))
      faults.set(reason, `content step "${name}" failed: ${faultText(reason)}`);
  });
  if (faults.size) throw Error([...faults.values()].join('\n'));

  for (const address of bundle(list.files, out, write, firstAssets(content))) written.delete(address);
  const sorted = (record) => Object.fromEntries(Object.entries(record).sort(([a], [b]) => (a < b ? -1 : 1)));
  const whole = {
    frames: sorted(withoutWholeSheets(list)),
    atlases: sorted(list.atlases),
    files: sorted(list.files),
  };
  const replace = (name, data) => {
    const target = path.join(out, name);
    const text = JSON.stringify(data);
    const before = fs.existsSync(target) ? fs.readFileSync(target, 'utf8') : '';
    if (before === text) return before;
    fs.mkdirSync(out, { recursive: true });
    fs.writeFileSync(`${target}.new`, text);
    fs.renameSync(`${target}.new`, target);
    return before;
  };
  const before = replace('assets.json', whole);
  const first = startList(whole, out);
  if (first) {
    replace('start.json', first);
    written.add('start.json');
  }
  const finished = Promise.all(rest.map((finish) => finish()));
  listed?.((address) => workers.hurry(jobs.get(address)));
  await finished;
  // a page or a test that has read the last list may still ask for what stands there
  sweep(out, (name) => written.has(name) || before.includes(`"${name}`));
  sweep(cache, (name) => [...kept].some((key) => name === key || name.startsWith(`${key}/`)));
  return list;
}

/** The only frame of a sheet, when it is all of it and has its name, follows from the sheet: the game adds it. */
function withoutWholeSheets({ frames, atlases }) {
  const cuts = {};
  for (const { atlas } of Object.values(frames)) cuts[atlas] = (cuts[atlas] ?? 0) + 1;
  const isWhole = ([name, { atlas, rect, size, trim, slice }]) => {
    if (name !== atlas || trim || slice || cuts[atlas] > 1) return false;
    const { width, height, scale } = atlases[atlas];
    return `${rect},${size}` === `${[0, 0, width, height]},${[width / scale, height / scale]}`;
  };
  return Object.fromEntries(Object.entries(frames).filter((entry) => !isWhole(entry)));
}

/** Removes the files nobody refers to any more, and the folders that are empty then. */
function sweep(folder, wanted) {
  for (const name of filesBelow(folder)) if (!wanted(name)) fs.rmSync(path.join(folder, name));
  const folders = fs
    .readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((f) => f.isDirectory());
  for (const f of folders
    .map((f) => path.join(f.parentPath, f.name))
    .sort()
    .reverse())
    if (!fs.readdirSync(f).length) fs.rmdirSync(f);
}

const here = path.dirname(fileURLToPath(import.meta.url));
if (process.argv[1] && path.resolve(process.argv[1]) === fileURLToPath(import.meta.url)) {
  const root = path.resolve(here, '../..');
  const begin = performance.now();
  const seconds = () => ((performance.now() - begin) / 1000).toFixed(1);
  const bFirst = !fs.existsSync(path.join(root, 'build/cache'));
  // whoever waits for it has ended
  process.once('disconnect', () => process.exit());
  if (bFirst) console.log('Building the content, which takes a while at first ...');
  const inputs = inputsOf(root);
  const processes = processesHere();
  noteBuilt(root, null);
  try {
    await build({
      content: path.join(root, 'content'),
      out: path.join(root, 'build/content'),
      cache: path.join(root, 'build/cache'),
      steps: path.join(here, 'steps'),
      processes,
      // the game is played meanwhile, and has the other half of the machine
      mostLater: process.argv.includes('--served') ? Math.max(1, processes >> 1) : Infinity,
      listed(hurry) {
        if (bFirst)
          console.log(`the game can be played after ${seconds()} s, more pictures and sounds follow`);
        // npm start begins to serve then, and names what a page waits for
        process.on('message', hurry);
        process.send?.('listed');
      },
    });
    await writePrefabTypes(root);
    noteBuilt(root, inputs);
    console.log(`content built in ${seconds()} s`);
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
  if (process.connected) process.disconnect();
}
