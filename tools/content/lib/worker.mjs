// A process of workers.mjs: runs the steps only to learn how each thing is made, and makes those it is asked for.
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { faultText, makeFolder } from './makeFolder.mjs';

const MUCH = 60e6;
const [content, steps] = process.argv.slice(2);

/** Promises by name, which may be asked for before they are kept. */
class Promises {
  #all = new Map();

  #get(name) {
    if (!this.#all.has(name)) {
      const one = {};
      one.promise = new Promise((keep) => {
        one.keep = keep;
      });
      this.#all.set(name, one);
    }
    return this.#all.get(name);
  }
  wait(name) {
    return this.#get(name).promise;
  }
  keep(name, value) {
    this.#get(name).keep(value);
  }
}
const ways = new Promises();
const results = new Promises();
const running = new Map();

async function run(step) {
  const { default: work } = await import(pathToFileURL(path.join(steps, `${step}.mjs`)).href);
  await work({
    content,
    list: { frames: {}, atlases: {}, files: {} },
    write: (name) => name,
    log: (text) => process.send({ text: `${step}: ${text}` }),
    cached(key, _inputs, make) {
      ways.keep(`${step}/${key}`, make);
      return results.wait(`${step}/${key}`);
    },
    later(key, _inputs, names, make) {
      ways.keep(`${step}/${key}`, make);
      return Object.fromEntries(names.map((name) => [name, name]));
    },
  });
}

process.on('message', async ({ job, name, result }) => {
  if (!job) return results.keep(name, result);
  const { step, key } = job;
  try {
    if (!running.has(step)) running.set(step, run(step));
    const asked = ways.wait(`${step}/${key}`);
    const ended = running.get(step).then(() => null);
    const make = (await Promise.race([asked, ended])) ?? (await Promise.race([asked, null]));
    if (!make) throw Error(`the step does not ask for "${key}" each time`);
    process.send({ made: await makeFolder(job, make) });
    // pictures lie outside the heap, where they don't count as a reason to clean up
    if (process.memoryUsage().external > MUCH) globalThis.gc();
  } catch (error) {
    process.send({ error: faultText(error) });
  }
});
process.on('disconnect', () => process.exit());
