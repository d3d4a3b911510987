// The choices of a seed.
import { seed } from './options.mjs';

let state = seed >>> 0;
/** mulberry32 */
export const random = () => {
  state = (state + 0x6d2b79f5) | 0;
  let t = Math.imul(state ^ (state >>> 15), 1 | state);
  t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
  return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
};
export const pick = (list) => list[Math.floor(random() * list.length)];
export const pickBy = (list, weight) => {
  let rest = random() * list.reduce((sum, item) => sum + weight(item), 0);
  return list.find((item) => (rest -= weight(item)) <= 0) ?? list.at(-1);
};
