// The choices of a seed.
import path from 'node:path';
import { runnerImport } from 'vite';
import { seed } from './options.mjs';
import { root } from './page.mjs';

const { module } = await runnerImport(path.join(root, 'src/engine/time/scripted.ts'), {
  root,
  configFile: false,
});

export const random = module.seededChance(seed);
export const pick = (list) => list[Math.floor(random() * list.length)];
export const pickBy = (list, weight) => {
  let rest = random() * list.reduce((sum, item) => sum + weight(item), 0);
  return list.find((item) => (rest -= weight(item)) <= 0) ?? list.at(-1);
};
