// The same seed makes the same choices.
import path from 'node:path';
import { runnerImport } from 'vite';
import { root } from './page.mjs';

const { module } = await runnerImport(path.join(root, 'src/engine/time/scripted.ts'), {
  root,
  configFile: false,
});

export function choicesOf(seed) {
  const random = module.seededChance(seed);
  const pick = (list) => list[Math.floor(random() * list.length)];
  const pickBy = (list, weight) => {
    let rest = random() * list.reduce((sum, item) => sum + weight(item), 0);
    // With weights 1 and 3 and a draw of 0.5, `rest` goes from 2 to 1 to -1 or below, so the
    // second item wins; rounding leftovers fall to the last.
    return list.find((item) => (rest -= weight(item)) <= 0) ?? list.at(-1);
  };
  return { random, pick, pickBy };
}
