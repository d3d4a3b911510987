// The movements of the doll, written as poses. `node moves.mjs` works out the keys of all bones and writes them into
// rig.json.
import fs from 'node:fs';
import { fileURLToPath } from 'node:url';
import { HOME, movement, shut } from './motion.mjs';

// ---- the movements: all begin and end in the pose HOME ----
const both = (hand) => ({ l: hand, r: hand });
/** Where the feet go, the left one first: to the side, and up. */
const steps = (...feet) => feet;
/** The keys of a single track, for what poses can't say. */
const keys = (...list) => list;

/** Turns her eyes at each of these times, best behind a blink. */
const looks = (...list) =>
  list.flatMap(([time, to], i) => (i ? keys([time, list[i - 1][1]], [time + 0.07, to]) : keys([time, to])));
/** A pose that she holds and breathes in, after a short dip. */
const held = (from, to, { at: [x, y, r], head, ...pose }) => [
  [from - 0.3, { at: [x * 0.3, -12, 0], chest: 0, head: 0, nod: 0, breath: 1, flap: 0 }],
  [from, { ...pose, at: [x, y, r], head, ease: 'back' }],
  [(from + to) / 2, { at: [x, y - 1.6, r], head: head * 0.75, breath: 1.018, flap: 3 }],
  [to - 0.3, { at: [x, y, r], head, breath: 1, flap: 0 }],
];

const movements = () => ({
  // she breathes, settles on her foot and looks aside
  mov_1: movement(
    4,
    [
      [1, { at: [-14, -4.5, -6.4], chest: 10.6, head: -10, breath: 1.018, r: [-6, 31], flap: 3 }],
      [2, { at: [-11, -3, -5.2], chest: 8.4, head: -2, breath: 1, r: [-10, 22], flap: -1 }],
      [3, { at: [-11.5, -4.5, -5.4], chest: 9, head: 0, breath: 1.018, r: [-9, 26], flap: 3 }],
    ],
    {
      loop: true,
      more: {
        eyes: {
          sy: shut([1.42], [3.22]),
          x: looks([0, 0], [1.48, 2.2], [3.28, 0]),
        },
      },
    },
  ),

  // two steps, a hand that shows the way, the other one on her hip
  mov_2: movement(
    2,
    [
      [0.16, { at: [-9, -11, 1], chest: -2, head: 3, l: 'hip', r: 'side' }],
      [
        0.42,
        {
          at: [15, 1, -4.5],
          chest: 6,
          head: -9,
          r: 'wave',
          feet: steps([-2, 10], [14, 0]),
          flap: 7,
          ease: 'back',
        },
      ],
      [0.68, { at: [13, -6, -3.5], chest: 4, head: -6, r: 'up', feet: steps([-2, 0], [14, 0]), flap: 1 }],
      [0.86, { at: [3, -11, 0], chest: 0, head: 0, l: 'side', r: 'side' }],
      [
        1.12,
        {
          at: [-17, 1, 4.5],
          chest: -6,
          head: 9,
          l: 'wave',
          r: 'hip',
          feet: steps([-10, 0], [10, 10]),
          flap: 7,
          ease: 'back',
        },
      ],
      [1.38, { at: [-15, -6, 3.5], chest: -4, head: 6, l: 'up', feet: steps([-10, 0], [10, 0]), flap: 1 }],
      [1.66, { at: [-4, -6, -1], chest: 2, head: -2, l: 'hip', r: [10, 20], feet: HOME.feet, flap: 0 }],
    ],
    {
      more: {
        eyes: { sy: shut([0.36, 0.3], [1.74]) },
        eyeL: { sy: shut([1.06, 0.4]) },
        mouth: { sy: keys([0, 1], [0.2, 1], [0.4, 1.4], [1.5, 1.3], [1.8, 1]) },
      },
    },
  ),

  // up to the stars, then arms open for everyone
  mov_3: movement(
    2.4,
    [
      [0.24, { at: [6, -15, -2], chest: 4, head: -4, l: 'side', r: 'clasp', flap: -3 }],
      [
        0.56,
        {
          at: [-14, 3, 5],
          chest: -7,
          head: 9,
          l: 'hip',
          r: 'high',
          feet: steps([-4, 0], [16, 6]),
          flap: 10,
          ease: 'back',
        },
      ],
      [0.84, { at: [-13, -5, 4], chest: -5, head: 6, feet: steps([-4, 0], [16, 0]), flap: 2 }],
      [1.08, { at: [-13, 0, 5], chest: -7, head: 8, flap: 5 }],
      [1.3, { at: [0, -16, 0], chest: 0, head: 2, ...both('clasp'), feet: HOME.feet, flap: -3 }],
      [1.58, { at: [8, 2, -3], chest: 5, head: -8, ...both('wide'), flap: 10, ease: 'back' }],
      [1.9, { at: [7, -4, -2], chest: 4, head: -5, ...both('out'), flap: 2 }],
    ],
    {
      more: {
        eyes: { sy: shut([0.98], [1.44, 0.32]) },
        mouth: { sy: keys([0, 1], [0.3, 1], [0.6, 1.35], [2, 1.35], [2.3, 1]) },
      },
    },
  ),

  // a pirouette and a bow
  mov_4: movement(
    3,
    [
      [0.36, { at: [-8, -15, 3], chest: -6, head: -4, l: 'out', r: 'clasp', flap: -2 }],
      [
        0.62,
        {
          at: [0, 4, 0],
          chest: 0,
          head: 0,
          ...both('clasp'),
          up: 8,
          whirl: 6,
          feet: steps([4, 0], [0, 0]),
          flap: 4,
          ease: 'out',
        },
      ],
      [1, { ...both('up'), whirl: 9, flap: 8 }],
      [1.36, { whirl: 7, up: 8 }],
      [
        1.6,
        {
          at: [4, -14, -2],
          chest: 3,
          head: -2,
          ...both('wide'),
          up: 0,
          whirl: 0,
          feet: HOME.feet,
          flap: 2,
          ease: 'out',
        },
      ],
      [1.84, { at: [5, 0, -3], chest: 4, head: -6, ...both('out'), flap: 6, ease: 'back' }],
      [
        2.2,
        {
          at: [6, -22, 3],
          chest: -6,
          head: 9,
          nod: -5,
          l: 'heart',
          r: 'out',
          feet: steps([14, 0], [-16, 0]),
          flap: -2,
        },
      ],
      [2.42, { at: [6, -21, 3], head: 7 }],
    ],
    {
      more: {
        eyes: { sy: shut([2.06, 0.34]) },
        // skips the moment when she is seen from the side, as a flat doll would vanish
        root: {
          sx: keys(
            [0, 1],
            [0.5, 1],
            [0.7, 0.38, 'in'],
            [0.7, -0.38],
            [0.84, -1, 'out'],
            [0.98, -0.38, 'in'],
            [0.98, 0.38],
            [1.1, 1, 'out'],
            [1.22, 0.38, 'in'],
            [1.22, -0.38],
            [1.36, -1, 'out'],
            [1.5, -0.38, 'in'],
            [1.5, 0.38],
            [1.68, 1, 'out'],
          ),
        },
      },
    },
  ),

  // three hops, a hand higher each time
  mov_5: movement(
    1.8,
    [
      [
        0.18,
        { at: [0, -17, 0], chest: 1, head: -2, ...both('side'), squash: 0.97, feet: steps([2, 0], [-2, 0]) },
      ],
      [
        0.38,
        {
          at: [5, 3, -4],
          chest: 5,
          head: -8,
          up: 20,
          squash: 1.015,
          l: 'hip',
          r: 'up',
          feet: steps([-14, 16], [0, 0]),
          flap: 8,
        },
      ],
      [
        0.58,
        {
          at: [0, -15, 0],
          chest: 0,
          head: 0,
          up: 0,
          squash: 0.97,
          l: 'side',
          r: 'side',
          feet: steps([2, 0], [-2, 0]),
          flap: 0,
        },
      ],
      [
        0.78,
        {
          at: [-5, 3, 4],
          chest: -5,
          head: 8,
          up: 20,
          squash: 1.015,
          l: 'up',
          r: 'hip',
          feet: steps([0, 0], [14, 16]),
          flap: 8,
        },
      ],
      [
        0.98,
        {
          at: [0, -20, 0],
          chest: 0,
          head: 1,
          up: 0,
          squash: 0.955,
          ...both('side'),
          feet: steps([2, 0], [-2, 0]),
          flap: -3,
        },
      ],
      [
        1.2,
        {
          at: [0, 4, 0],
          head: 3,
          up: 40,
          squash: 1.02,
          ...both('high'),
          feet: steps([-8, 10], [8, 10]),
          flap: 12,
        },
      ],
      [1.42, { at: [0, -17, 0], head: 1, up: 0, squash: 0.965, ...both('wide'), feet: HOME.feet, flap: 0 }],
      [1.58, { at: [-2, 1, -1], chest: 2, head: -3, squash: 1, l: 'hip', r: [14, 22], flap: 2, ease: 'out' }],
    ],
    {
      more: {
        eyes: { sy: shut([1.04, 0.3]) },
        mouth: { sy: keys([0, 1], [0.2, 1], [0.4, 1.4], [1.4, 1.4], [1.7, 1]) },
      },
    },
  ),

  // she draws breath, sinks, sobs twice and pulls herself together
  mov_6: movement(
    3.2,
    [
      [0.3, { at: [-2, 1, -1], chest: 2, head: -1, nod: 2, breath: 1.025, l: [-4, 2], r: [6, 6], flap: 2 }],
      [
        0.82,
        {
          at: [-5, -25, 3.5],
          chest: -7,
          head: 8,
          nod: -16,
          breath: 0.955,
          l: [10, 40],
          r: [-8, -42],
          feet: steps([4, 0], [-4, 0]),
          flap: -12,
        },
      ],
      [1.08, { at: [-5, -20, 3.5], nod: -11, breath: 1, l: [4, 44], r: [-2, -46], ease: 'out' }],
      [1.3, { at: [-5, -25, 3.5], head: 4, nod: -16, breath: 0.955, l: [10, 40], r: [-8, -42] }],
      [1.52, { at: [-5, -20, 3.5], nod: -11, breath: 1, l: [4, 44], r: [-2, -46], ease: 'out' }],
      [1.78, { at: [-5, -25, 3], head: 9, nod: -16, breath: 0.955, l: [10, 40], r: [-8, -42] }],
      [2.2, { at: [-4, -22, 2], chest: -5, head: 8, nod: -14, breath: 0.965, flap: -10 }],
      [2.5, { at: [-2, -3, 0], chest: 0, head: 2, nod: -2, breath: 1.015, flap: -3 }],
      [
        2.75,
        {
          at: [-2, -4, -1],
          chest: 1,
          head: 0,
          nod: -1,
          breath: 0.995,
          l: [4, 18],
          r: [0, -8],
          feet: HOME.feet,
        },
      ],
    ],
    {
      more: {
        eyes: {
          sy: shut([0.5, 0.04], [1.16, 0.12], [1.64, 0.12], [2.3, 0.04]),
          y: keys([0, 0], [0.5, 0], [0.85, -3.5], [2.3, -3.5], [2.6, 0]),
        },
        mouth: {
          sx: keys([0, 1], [0.45, 1], [0.7, 0.8], [2.5, 0.8], [2.75, 1]),
          sy: keys([0, 1], [0.45, 1], [0.7, -0.75, 'lin'], [2.5, -0.7], [2.7, 1, 'lin']),
        },
      },
    },
  ),

  // she waves with her whole arm
  mov_7: movement(
    2.4,
    [
      [0.2, { at: [5, -13, -1], chest: 3, head: -3, r: 'side', flap: -2 }],
      [
        0.48,
        {
          at: [-11, 3, 4],
          chest: -6,
          head: 8,
          r: 'greet',
          feet: steps([-4, 0], [12, 6]),
          flap: 8,
          ease: 'back',
        },
      ],
      [0.7, { at: [-9, -2, 3], chest: -4, head: 5, r: 'bye', feet: steps([-4, 0], [12, 0]), flap: 2 }],
      [0.92, { at: [-11, 2, 4], chest: -6, head: 8, r: 'greet', flap: 5 }],
      [1.14, { at: [-9, -2, 3], chest: -4, head: 5, r: 'bye', flap: 1 }],
      [1.36, { at: [-11, 2, 4], chest: -6, head: 8, r: 'greet', flap: 5 }],
      [1.58, { at: [-9, -2, 3], chest: -4, head: 6, r: 'bye', flap: 1 }],
      [1.94, { at: [-3, -9, -1], chest: 1, head: 1, nod: -4, r: [16, 24], feet: HOME.feet, flap: 0 }],
    ],
    {
      more: {
        eyes: { sy: shut([0.24], [1.86]) },
        eyeR: { sy: shut([0.72, 0.6]) },
        mouth: {
          sy: keys([0, 1], [0.3, 1], [0.5, 1.25], [1.6, 1.25], [2, 1]),
        },
      },
    },
  ),

  // a jump for joy
  mov_8: movement(
    1.4,
    [
      [
        0.17,
        {
          at: [0, -24, 0],
          chest: 0,
          head: -1,
          nod: -2,
          squash: 0.95,
          ...both('cheek'),
          feet: steps([2, 0], [-2, 0]),
          flap: -5,
        },
      ],
      [
        0.42,
        {
          at: [0, 5, 0],
          head: 5,
          nod: 1,
          up: 56,
          squash: 1.03,
          ...both('up'),
          feet: steps([-12, 14], [12, 14]),
          flap: 13,
        },
      ],
      [
        0.66,
        {
          at: [0, -22, 0],
          head: 1,
          up: 0,
          squash: 0.945,
          ...both('wave'),
          feet: steps([2, 0], [-2, 0]),
          flap: -2,
        },
      ],
      [
        0.84,
        {
          at: [0, 3, 0],
          head: -5,
          up: 14,
          squash: 1.015,
          ...both('up'),
          feet: steps([-2, 4], [2, 4]),
          flap: 8,
        },
      ],
      [
        1,
        {
          at: [-1, -12, -1],
          chest: 1,
          head: -2,
          nod: 0,
          up: 0,
          squash: 0.975,
          ...both('out'),
          feet: HOME.feet,
          flap: 0,
        },
      ],
      [1.16, { at: [-2, 0, -2], chest: 3, head: -4, squash: 1, l: 'hip', r: [12, 22], ease: 'out' }],
    ],
    {
      more: {
        eyes: { sy: [...keys([0, 1], [0.1, 1.1]), ...shut([0.24, 0.6]).slice(1)] },
        mouth: {
          sx: keys([0, 1], [0.1, 0.6], [0.22, 0.6], [0.34, 1.05], [1, 1.05], [1.25, 1]),
          sy: keys([0, 1], [0.1, 1.4], [0.95, 1.5], [1.25, 1]),
        },
      },
    },
  ),

  // like a star before the cameras: a wink, a proud look over her shoulder, a laugh, a bow
  mov_9: movement(
    12,
    [
      ...held(0.5, 3.2, {
        at: [-15, -2, -6],
        chest: 10,
        head: -11,
        l: 'hip',
        r: 'face',
        feet: steps([0, 0], [20, 3]),
      }),
      ...held(3.6, 6.2, {
        at: [15, -2, 6],
        chest: -10,
        head: 9,
        l: 'show',
        r: 'hip',
        feet: steps([-20, 3], [0, 0]),
      }),
      ...held(6.6, 9, {
        at: [-10, 0, -5],
        chest: 8,
        head: -10,
        l: 'up',
        r: 'wave',
        feet: steps([4, 0], [24, 14]),
      }),
      ...held(9.4, 11.6, {
        at: [6, -22, 3],
        chest: -6,
        head: 9,
        l: 'heart',
        r: 'out',
        feet: steps([14, 0], [-16, 0]),
      }),
    ],
    {
      loop: true,
      more: {
        eyeR: { sy: shut([0.9, 1.1]) },
        eyes: {
          sy: shut([2.6], [5.2], [6.7, 1.4], [9.3, 0.7]),
          x: looks([0, 0], [3.6, -2.4], [6.2, 0]),
        },
        mouth: {
          sy: keys(
            [0, 1],
            [0.5, 1],
            [0.7, 1.3],
            [2.8, 1.3],
            [3.3, 1],
            [6.5, 1],
            [6.7, 1.5],
            [8.3, 1.4],
            [8.9, 1],
          ),
        },
      },
    },
  ),

  // what she does while she waits: looks at her clothes from both sides, dreams with a hand beside her face, folds her hands
  mov_10: movement(
    16,
    [
      [0.5, { at: [-10, -6, -4], chest: 6, head: 8, nod: -3, l: 'hem', r: 'hip' }],
      [1.4, { at: [-12, -4, -4], chest: 7, head: 9, breath: 1.018 }],
      [1.8, { at: [-4, -7, -1], chest: 2, head: 0, feet: steps([-18, 8], [18, 0]) }],
      [2.05, { at: [3, -7, 1], chest: -2, head: -5, l: 'hip', r: 'hem', feet: steps([-18, 0], [6, 8]) }],
      [2.4, { at: [8, -5, 3], chest: -5, head: -8, breath: 1, feet: steps([-18, 2], [-2, 0]) }],
      [3.4, { at: [10, -4, 4], chest: -7, head: -9, breath: 1.018 }],
      [4.6, { at: [12, -3, 5], chest: -8, head: 8, nod: 0, breath: 1, l: 'rest', r: 'face' }],
      [5.9, { at: [12, -4.5, 5.2], head: 10, breath: 1.018, flap: 3 }],
      [7.2, { at: [12, -3, 5], head: 7, breath: 1, flap: 0 }],
      [7.8, { at: [6, -7, 2], chest: -3, head: 0, feet: steps([-4, 8], [-2, 0]) }],
      [8.5, { at: [-2, -5, -1], chest: 2, head: -6, ...both('fold'), feet: steps([8, 0], [-4, 0]) }],
      [10, { at: [-4, -6, -1.6], chest: 3, head: -8, breath: 1.018, flap: 3 }],
      [11.4, { at: [-2, -4, -1], chest: 2, head: -4, breath: 1, flap: 0 }],
      [11.9, { at: [-7, -6, -3], chest: 5, head: -5, feet: steps([2, 0], [2, 9]) }],
      [12.5, HOME],
      [14.2, { at: [-14, -4.5, -6.4], chest: 10.6, head: -10, breath: 1.018, flap: 3 }],
    ],
    {
      loop: true,
      more: {
        eyes: {
          sy: shut([0.3], [1.94], [4.2], [7], [8.4], [10.4, 0.5], [13.4]),
          x: looks([0, 0], [0.36, -1.6], [2, 1.6], [4.26, 2.4], [7.06, 0]),
          y: looks([0, 0], [0.36, -2.4], [4.26, 2], [7.06, 0]),
        },
      },
    },
  ),
});

const lines = (moves) =>
  Object.entries(moves)
    .map(
      ([name, { time, loop, keys }]) =>
        ` "${name}": {"time": ${time}, "loop": ${loop}, "keys": {\n${Object.entries(keys)
          .map(([bone, tracks]) => `  "${bone}": ${JSON.stringify(tracks)}`)
          .join(',\n')}}}`,
    )
    .join(',\n');

const file = new URL('rig.json', import.meta.url);
/** The text of rig.json with these movements. */
export const written = () =>
  `${fs.readFileSync(file, 'utf8').split('"moves": {')[0]}"moves": {\n${lines(movements())}\n}\n}\n`;

if (process.argv[1] === fileURLToPath(import.meta.url)) fs.writeFileSync(file, written());
