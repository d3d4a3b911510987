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
import { fileURLToPath } from 'node:url';
import { bundle } from './lib/bundle.mjs';
import { Cache } from './lib/cache.mjs';
import { firstAssets } from './lib/first.mjs';
import { inputsOf, noteBuilt } from './lib/inputs.mjs';
import { Output } from './lib/output.mjs';
import { startList } from './lib/start.mjs';
import { runSteps } from './lib/steps.mjs';
import { processesHere, Workers } from './lib/workers.mjs';
import { writePrefabTypes } from './prefabTypes.mjs';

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
  const output = new Output(out);
  const made = new Cache({ content, cache, output, workers });
  await runSteps(steps, (step) => ({
    content,
    out,
    list,
    write: (name, data) => output.write(name, data),
    cached: (...job) => made.cached(step, ...job),
    later: (...job) => made.later(step, ...job),
    log: (text) => log(`${step.name}: ${text}`),
  }));
  const lastList = writeLists(list, output, { content, out });

  const finished = made.finish();
  listed?.((address) => made.hurry(address));
  await finished;
  output.sweep(lastList);
  made.sweep();
  return list;
}

/** The list of everything, and that of the first screens. Gives the text of the last one of everything. */
function writeLists(list, output, { content, out }) {
  const write = (name, data) => output.write(name, data);
  for (const address of bundle(list.files, out, write, firstAssets(content))) output.drop(address);
  const sorted = (record) => Object.fromEntries(Object.entries(record).sort(([a], [b]) => (a < b ? -1 : 1)));
  const whole = {
    frames: sorted(withoutWholeSheets(list)),
    atlases: sorted(list.atlases),
    files: sorted(list.files),
  };
  const lastList = output.replace('assets.json', whole);
  const first = startList(whole, out);
  if (first) output.replace('start.json', first);
  return lastList;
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
