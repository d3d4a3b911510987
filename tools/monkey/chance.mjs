// The choices of the monkey's seed.
import { choicesOf } from './choices.mjs';
import { seed } from './options.mjs';

export const { random, pick, pickBy } = choicesOf(seed);
