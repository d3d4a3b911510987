// What `npm run monkey` was asked for.
import path from 'node:path';
import { parseArgs } from 'node:util';
import { root } from './page.mjs';

const text = (value) => ({ type: 'string', default: value });
export const { values: options } = parseArgs({
  options: {
    minutes: text('10'),
    seed: text('1'),
    width: text('576'),
    height: text('1024'),
    scale: text('1'),
    slow: { type: 'boolean', default: false },
    'slow-host': { type: 'boolean', default: false },
    guide: { type: 'boolean', default: false },
    address: { type: 'string' },
    out: text('build/monkey'),
  },
});
export const [minutes, seed, width, height, scale] = ['minutes', 'seed', 'width', 'height', 'scale'].map(
  (name) => {
    const value = Number(options[name]);
    // A seed may be 0 or negative as long as it is finite; the other four must be greater than 0.
    // Text that is no number becomes NaN and passes neither test, so `--width abc` throws here.
    if (value > 0 || (name === 'seed' && Number.isFinite(value))) return value;
    throw Error(`--${name} wants a number, not "${options[name]}"`);
  },
);

/**
 * A relative folder counts from the root, wherever the command was started; an absolute one is
 * kept.
 */
export const out = path.resolve(root, options.out);
