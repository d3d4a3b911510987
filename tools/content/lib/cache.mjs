// What takes time is made into a folder of build/cache/, and again only when something that it is made from has changed.
import fs from 'node:fs';
import path from 'node:path';
import { filesBelow } from './files.mjs';
import { hash, marked } from './makeFolder.mjs';
import { sweep } from './output.mjs';

export class Cache {
  #content;
  #folder;
  #output;
  #workers;
  #kept = new Set(['lock']);
  /** By the address of each file that comes later. */
  #jobs = new Map();
  #rest = [];

  constructor({ content, cache, output, workers }) {
    this.#content = content;
    this.#folder = cache;
    this.#output = output;
    this.#workers = workers;
  }

  /** `step` has a name and a source, which counts as an input. */
  async cached(step, key, inputs, make) {
    const job = this.#job(step, key, inputs);
    const { data, files } = await this.#made(job, make);
    this.#putAll(files, job);
    const result = { data, files, folder: job.folder };
    this.#workers.tell(`${step.name}/${key}`, result);
    return result;
  }

  later(step, key, inputs, names, make) {
    const job = this.#job(step, key, inputs);
    const files = Object.fromEntries(names.map((name) => [name, marked(`${key}/${name}`, job.state)]));
    for (const address of Object.values(files)) {
      this.#output.keep(address);
      this.#jobs.set(address, job);
    }
    this.#rest.push(async () => {
      await this.#made(job, make, true);
      this.#putAll(files, job);
    });
    return files;
  }

  /** Makes what the steps have listed for later. */
  async finish() {
    await Promise.all(this.#rest.map((make) => make()));
  }

  /** Somebody waits for this file. */
  hurry(address) {
    this.#workers.hurry(this.#jobs.get(address));
  }

  /** Removes what no step has asked for. */
  sweep() {
    sweep(this.#folder, (name) => [...this.#kept].some((key) => name === key || name.startsWith(`${key}/`)));
  }

  #job(step, key, inputs) {
    // folders of the cache never lie in one another, as those of the content may
    const own = `${step.name}/${key.replaceAll('/', '~')}`;
    if (this.#kept.has(own)) throw Error(`the cache key "${key}" is used twice`);
    this.#kept.add(own);
    const state = hash(step.source, ...inputs.flatMap((input) => this.#read(input)));
    return { step: step.name, key, folder: path.join(this.#folder, own), state };
  }

  #read(input) {
    if (typeof input !== 'string') return [JSON.stringify(input) ?? 'undefined'];
    const file = path.resolve(this.#content, input);
    if (!fs.existsSync(file)) throw Error(`there is no ${input}`);
    if (!fs.statSync(file).isDirectory()) return [input, fs.readFileSync(file)];
    return filesBelow(file).flatMap((name) => [`${input}/${name}`, fs.readFileSync(path.join(file, name))]);
  }

  async #made(job, make, bLater) {
    const note = path.join(job.folder, '.made.json');
    const last = fs.existsSync(note) ? JSON.parse(fs.readFileSync(note, 'utf8')) : {};
    return last.state === job.state ? last : this.#workers.make(job, make, bLater);
  }

  #putAll(files, { folder }) {
    for (const [name, address] of Object.entries(files))
      this.#output.put(address, (file) => fs.copyFileSync(path.join(folder, name), file));
  }
}
