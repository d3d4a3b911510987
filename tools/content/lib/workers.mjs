// Shares the slow work of the content build out to processes, as many as the machine has room for.
import { fork } from 'node:child_process';
import os from 'node:os';
import path from 'node:path';
import { ended } from '../../ended.mjs';
import { makeFolder } from './makeFolder.mjs';

/** What one process takes at most, measured with the largest pictures. */
const MEMORY = 220e6;
const MOST_MEMORY = 1.6e9;
/** Else the memory of finished pictures would stay with each thread that has drawn one. */
const GIVE_BACK = { MALLOC_ARENA_MAX: '1', MALLOC_MMAP_THRESHOLD_: String(2 ** 20) };
/** Starting a process takes longer than a few pictures. */
const FEW = 3;
const PROGRESS = 5000;

/** One that has just been killed can't be told anything; its end is heard by itself. */
const send = (worker, message) => worker.send(message, () => {});

export function processesHere() {
  const room = Math.min(os.freemem() / 2, MOST_MEMORY);
  return Math.max(1, Math.min(os.availableParallelism(), Math.floor(room / MEMORY)));
}

export class Workers {
  #options;
  #jobs = [];
  #idle = [];
  #all = new Set();
  #told = [];
  #wanted = new Set();
  #asked = 0;
  #done = 0;
  #bStarting = false;
  #bHere = false;
  #bClosed = false;
  #timer;

  constructor(options) {
    this.#options = options;
  }

  /** What makeFolder gives. Files for later wait until nothing else does. */
  make(job, make, bLater = false) {
    this.#asked++;
    // a step that has waited for other work waits for this, too
    const bNext = this.#done > 0;
    const made = new Promise((done, fail) => this.#jobs.push({ job, make, bLater, bNext, done, fail }));
    // all steps ask for their first work before this
    if (!this.#bStarting) setImmediate(() => this.#start());
    this.#bStarting = true;
    return made;
  }

  /** A step may need one result for the next piece of work, so each process gets to know them all. */
  tell(name, result) {
    if (!this.#options.processes) return;
    const message = { name, result };
    this.#told.push(message);
    for (const worker of this.#all) send(worker, message);
  }

  close() {
    this.#bClosed = true;
    clearInterval(this.#timer);
    for (const worker of this.#all) worker.kill();
  }

  #start() {
    this.#bStarting = false;
    const { processes, log } = this.#options;
    if (!this.#all.size && this.#jobs.length <= (processes ? FEW : Infinity)) {
      void this.#workHere();
      return;
    }
    this.#timer ??= setInterval(() => log(`  ${this.#done} of ${this.#asked} made`), PROGRESS);
    while (this.#all.size < Math.min(processes, this.#jobs.length)) this.#open();
    for (const worker of this.#idle.splice(0)) this.#give(worker);
  }

  /** One after the other: many large pictures at a time would fill the memory. */
  async #workHere() {
    if (this.#bHere) return;
    this.#bHere = true;
    for (let next = this.#next(); next; next = this.#next())
      await makeFolder(next.job, next.make).then(next.done, next.fail);
    this.#bHere = false;
  }

  /** Somebody waits for it. */
  hurry(job) {
    this.#wanted.add(job);
    for (const worker of this.#idle.splice(0)) this.#give(worker);
  }

  /** Steps with little to make have the large pieces, which must not come last. */
  #next() {
    const count = {};
    for (const { job } of this.#jobs) count[job.step] = (count[job.step] ?? 0) + 1;
    const weight = ({ job, bLater, bNext }) => {
      if (this.#wanted.has(job)) return 0;
      return bLater ? Infinity : bNext ? 1 : count[job.step];
    };
    const { mostLater = Infinity } = this.#options;
    const working = [...this.#all].filter(({ work }) => work).length;
    const isDue = ({ job, bLater }) => !bLater || working < mostLater || this.#wanted.has(job);
    const due = this.#jobs.filter(isDue);
    const best = due.reduce((first, next) => (weight(next) < weight(first) ? next : first), due[0]);
    if (best) this.#jobs.splice(this.#jobs.indexOf(best), 1);
    return best;
  }

  #open() {
    const { content, steps, log } = this.#options;
    const worker = fork(path.join(import.meta.dirname, 'worker.mjs'), [content, steps], {
      execArgv: ['--expose-gc'],
      env: { ...process.env, ...GIVE_BACK, UV_THREADPOOL_SIZE: '2' },
    });
    this.#all.add(worker);
    this.#idle.push(worker);
    for (const message of this.#told) send(worker, message);
    worker.on('message', ({ text, made, error }) => {
      if (text) return log(text);
      const { done, fail } = worker.work;
      worker.work = null;
      this.#done++;
      if (error) fail(Error(error));
      else done(made);
      this.#give(worker);
    });
    worker.on('exit', (code, signal) => {
      this.#all.delete(worker);
      this.#idle = this.#idle.filter((other) => other !== worker);
      if (this.#bClosed) return;
      const error = Error(`a process ${ended(code, signal)}`);
      for (const { fail } of [worker.work, ...this.#jobs.splice(0)].filter(Boolean)) fail(error);
    });
  }

  #give(worker) {
    worker.work = this.#next();
    if (worker.work) send(worker, { job: worker.work.job });
    else this.#idle.push(worker);
  }
}
