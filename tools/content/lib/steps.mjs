// The modules in steps/, run side by side.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { faultText } from './makeFolder.mjs';

/** Runs each step after those it waits for. `contextOf({ name, source })` gives what it works with. */
export async function runSteps(folder, contextOf) {
  const steps = await loadSteps(folder);
  for (const name of steps.keys()) checkWaits(steps, name);
  const running = new Map();
  const start = (name) => {
    const step = steps.get(name);
    if (!running.has(name))
      running.set(
        name,
        Promise.all(step.after.map(start)).then(() => step.run(contextOf(step))),
      );
    return running.get(name);
  };
  for (const name of steps.keys()) start(name);
  await allDone(running);
}

async function loadSteps(folder) {
  const names = fs.readdirSync(folder).flatMap((file) => /^([^.]+)\.mjs$/.exec(file)?.[1] ?? []);
  const load = async (name) => {
    const file = path.join(folder, `${name}.mjs`);
    try {
      const { default: run, after = [] } = await import(pathToFileURL(file).href);
      return [name, { name, run, after, source: [...sources(file).values()].join('\0') }];
    } catch (error) {
      throw Error(`content step "${name}" does not load: ${faultText(error)}`);
    }
  };
  return new Map(await Promise.all(names.sort().map(load)));
}

/** The text of a module and of all modules of ours that it imports. */
function sources(file, seen = new Map()) {
  if (seen.has(file) || !fs.existsSync(file)) return seen;
  const text = fs.readFileSync(file, 'utf8');
  seen.set(file, text);
  for (const [, name] of text.matchAll(/(?:from|import)\s*\(?\s*'(\.[^']+)'/g))
    sources(path.resolve(path.dirname(file), name), seen);
  return seen;
}

function checkWaits(steps, name, way = []) {
  if (way.includes(name)) throw Error(`content steps wait for one another: ${[...way, name].join(' > ')}`);
  if (!steps.has(name)) throw Error(`content step "${way.at(-1)}" waits for "${name}", which does not exist`);
  for (const other of steps.get(name).after) checkWaits(steps, other, [...way, name]);
}

/** All faults are reported together. */
async function allDone(running) {
  const results = await Promise.allSettled(running.values());
  // a step that waited for another one fails as that did, and stands behind it
  const faults = new Map();
  [...running.keys()].forEach((name, i) => {
    const { status, reason } = results[i];
    if (status === 'rejected' && !faults.has(reason))
      faults.set(reason, `content step "${name}" failed: ${faultText(reason)}`);
  });
  if (faults.size) throw Error([...faults.values()].join('\n'));
}
