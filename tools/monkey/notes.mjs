// What a run has met.
import { height, minutes, options, scale, seed, width } from './options.mjs';
import { plain } from './page.mjs';

/** Touches told with each error. */
const TRAIL = 10;

/** Since the game stands for the first time. */
let begin = Date.now();
export const beginNow = () => {
  begin = Date.now();
};
export const now = () => Math.round((Date.now() - begin) / 100) / 10;
export const result = {
  options: {
    minutes,
    seed,
    width,
    height,
    scale,
    slow: options.slow,
    slowHost: options['slow-host'],
    guide: options.guide,
  },
  seconds: 0,
  touches: 0,
  /** By class name: { first, visits, touches, picture, ways out: by what it was left }. */
  views: {},
  /** "view > node": { touches, leadsTo }. */
  buttons: {},
  errors: [],
  deadEnds: [],
  noWayBack: [],
  restarts: [],
  videos: 0,
  memory: [],
};
export const trail = [];
export const note = (what) => {
  trail.push(`${now()} s ${what}`);
  if (trail.length > TRAIL) trail.shift();
};

export const exact = (target) => `${target.view} > ${target.name}`;
/** Cells of a list are one kind of button: "nodePart12036" and "nodePart12037". */
export const kindOf = (key) => key.replace(/\d+/g, '#');
/** Touches by kind. */
export const kinds = new Map();
export const isNew = (key) => !result.buttons[key].touches && !kinds.has(kindOf(key));
export const buttonOf = (target) =>
  (result.buttons[exact(target)] ??= { kind: target.kind, touches: 0, leadsTo: [] });

/** What the eyes have seen last; null after the page was loaded again. */
export const here = { last: null };

export function count() {
  result.touches++;
  const view = result.views[here.last?.view];
  if (view) view.touches++;
}

/** Errors since the last time belong to the touches just before. */
export function collect(errors) {
  const fresh = errors.splice(0).map(plain);
  const found = [];
  for (const error of fresh) {
    const key = error.split('\n')[0].replace(/\d+/g, '#').slice(0, 200);
    const known = result.errors.find((e) => e.key === key);
    if (known) known.count++;
    else {
      const entry = {
        key,
        at: now(),
        view: here.last?.view ?? '',
        count: 1,
        text: error.slice(0, 1500),
        touches: [...trail],
      };
      result.errors.push(entry);
      found.push(entry);
    }
  }
  return found;
}
