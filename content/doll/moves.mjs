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

const movements = () => ({
  // she breathes, looks to one side and puts her weight on the other foot
  mov_1: movement(
    4,
    [
      [0.95, { at: [-4.5, -2, -2.8], chest: 3.8, head: -5, breath: 1.018, l: [1, -4], r: [8, 17], flap: 3 }],
      [1.9, { at: [9, -1.5, 2.6], chest: -3.4, head: 3.6, breath: 1, l: [-3, -8], r: [3, 10], flap: -1 }],
      [2.85, { at: [10.5, -2.5, 3], chest: -4, head: 5.4, breath: 1.018, l: [-6, -10], r: [5, 12], flap: 3 }],
    ],
    {
      loop: true,
      more: {
        eyes: {
          sy: shut([1.42], [3.02]),
          x: keys([0, 0], [1.48, 0], [1.56, 2.2], [3.08, 2.2], [3.16, 0]),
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
      [1.66, { at: [-4, -6, -1], chest: 2, head: -2, l: [-6, 2], r: [14, 22], feet: HOME.feet, flap: 0 }],
    ],
    { more: { eyes: { sy: shut([0.36, 0.3], [1.5]) } } },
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
    { more: { eyes: { sy: shut([0.98], [1.44, 0.32]) } } },
  ),

  // a pirouette and a curtsy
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
      [2.2, { at: [0, -22, 0], chest: -2, head: 8, nod: -5, ...both('low'), flap: -2 }],
      [2.42, { at: [0, -21, 0], head: 7 }],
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
      [
        1.58,
        { at: [-2, 1, -1], chest: 2, head: -3, squash: 1, l: [-10, -8], r: [18, 24], flap: 2, ease: 'out' },
      ],
    ],
    { more: { eyes: { sy: shut([1.04, 0.3]) } } },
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
          sy: shut([0.5, 0.04], [0.96, 0.98], [2.3, 0.04]),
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
      [0.2, { at: [5, -13, -1], chest: 3, head: -3, r: 'side', l: [4, 2], flap: -2 }],
      [
        0.48,
        {
          at: [-11, 3, 4],
          chest: -6,
          head: 8,
          r: 'greet',
          l: 'hip',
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
      [
        1.94,
        { at: [-3, -9, -1], chest: 1, head: 1, nod: -4, r: [20, 26], l: [0, 4], feet: HOME.feet, flap: 0 },
      ],
    ],
    {
      more: {
        eyes: { sy: shut([0.62, 0.4], [1.86]) },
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
      [1.16, { at: [-2, 0, -2], chest: 3, head: -4, squash: 1, l: [-8, -6], r: [16, 24], ease: 'out' }],
    ],
    {
      more: {
        eyes: { sy: shut([0.22, 0.62]) },
        mouth: {
          sy: keys([0, 1], [0.15, 1], [0.35, 1.35], [0.95, 1.3], [1.25, 1]),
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
