// How she feels. A story repeats what goes with a line for as long as the line is read.
import { lids, mouths } from '../face.mjs';
import { HOME, movement, shut } from '../motion.mjs';
import { both, fingerHeart, keys, looks, steps } from './words.mjs';

/**
 * Eyes and poses are timed separately, so moving one means moving the other. In mov_12 and mov_13
 * each sideways look starts 0.07 after a blink's time: the blink at 0.26 goes with the look at
 * 0.33, which arrives at 0.40. In mov_8, mov_11 and mov_15 the slice drops the first keys of shut,
 * because keys written by hand take their place; the joined list must still rise in time. In mov_7
 * the hand becomes a heart at 1.06, the small one pops up at 1.21, and both are gone at 1.84,
 * before the arm drops towards 2.06.
 */
export const moods = () => ({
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
          feet: steps([-2, 0, 6, -14], [2, 0, -6, -14]),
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
        ...mouths([
          [0.5, 'pout'],
          [2.55, 'mouth'],
        ]),
      },
    },
  ),

  // she waves with her whole arm, and sends a finger heart after it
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
          feet: steps([-4, 0], [58, 114, 4, 2]),
          flap: 8,
          ease: 'back',
        },
      ],
      [
        0.7,
        { at: [-9, -2, 3], chest: -4, head: 5, r: 'bye', feet: steps([-4, 0], [52, 106, 4, 0]), flap: 2 },
      ],
      [0.92, { at: [-11, 2, 4], chest: -6, head: 8, r: 'greet', feet: steps([-4, 0], [12, 0]), flap: 5 }],
      [1.2, { at: [-15, 0, -6], chest: 10, head: -11, r: 'love', flap: 7, ease: 'back' }],
      [1.78, { at: [-14, -3, -5.6], chest: 9, head: -8, flap: 2 }],
      [2.06, { at: [-12, -8, -4], chest: 6, head: -3, nod: -4, r: [16, 24], feet: HOME.feet, flap: 0 }],
    ],
    {
      more: {
        eyes: { sy: shut([0.24], [2]) },
        eyeR: { sy: shut([1.24, 0.5]) },
        ...fingerHeart('R', 1.06, 1.84),
        ...mouths([
          [0.4, 'sing', 0.8],
          [0.9, 'sing', 0.6],
          [1.1, 'mouth', 1.3],
          [1.9, 'mouth'],
        ]),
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
          feet: steps([-10, 16], [70, 116, 8, 14]),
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
        ...mouths([
          [0.1, 'o'],
          [0.3, 'sing'],
          [1.05, 'mouth', 1.2],
          [1.2, 'mouth'],
        ]),
      },
    },
  ),

  // surprised: she starts, and her hands fly up
  mov_11: movement(
    3.6,
    [
      [0.14, { at: [-4, -14, -1], chest: 2, head: 0, nod: -3, squash: 0.97, ...both('side'), flap: -3 }],
      [
        0.34,
        {
          at: [-2, 3, 2],
          chest: -5,
          head: 4,
          nod: 2,
          up: 12,
          squash: 1.015,
          breath: 1.025,
          ...both('face'),
          feet: steps([-4, 4], [6, 4]),
          flap: 9,
          ease: 'back',
        },
      ],
      [0.5, { at: [-2, -5, 2], up: 0, squash: 0.985, feet: steps([-4, 0], [6, 0]), flap: 3 }],
      [0.7, { at: [-2, -2, 2], squash: 1, flap: 2 }],
      [1.5, { at: [-4, -3, 1], chest: -4, head: 7, breath: 1.01 }],
      [2.4, { at: [-1, -2, 2.4], chest: -5, head: 2, breath: 1.025, flap: 4 }],
      [2.9, { at: [-6, -6, -1], chest: 2, head: 1, nod: 0, breath: 1, l: 'heart', r: 'heart', flap: 0 }],
    ],
    {
      more: {
        eyes: { sy: [...keys([0, 1], [0.24, 1], [0.34, 1.1, 'out']), ...shut([1.3], [2.8]).slice(1)] },
        ...mouths([
          [0.2, 'o', 1.15],
          [1.5, 'o', 0.85],
          [2.75, 'mouth'],
        ]),
      },
    },
  ),

  // sulky: she turns away, taps her foot and looks whether anybody is sorry
  mov_12: movement(
    4.4,
    [
      [0.2, { at: [-4, -8, -1], chest: 2, head: 2, nod: -2 }],
      [
        0.5,
        {
          at: [13, -2, 5],
          chest: -9,
          head: -9,
          nod: 1,
          ...both('hip'),
          feet: steps([-12, 3], [-2, 0]),
          ease: 'back',
        },
      ],
      [1.1, { at: [13, -3.6, 5], head: -11, breath: 1.02, feet: steps([-12, 8], [-2, 0]), flap: 3 }],
      [1.3, { feet: steps([-12, 1], [-2, 0]) }],
      [1.5, { feet: steps([-12, 8], [-2, 0]) }],
      [1.7, { feet: steps([-12, 1], [-2, 0]), flap: 0 }],
      [2.2, { at: [12, -3, 4.6], head: 1, breath: 1 }],
      [2.9, { at: [12, -3, 4.6], head: 2 }],
      [3.2, { at: [14, -1, 5.4], chest: -10, head: -12, nod: 2, breath: 1.025, ease: 'back' }],
      [3.8, { at: [12, -4, 4], chest: -8, head: -9, nod: 0, breath: 1 }],
    ],
    {
      more: {
        eyes: { sy: shut([0.26], [2.02], [3]), x: looks([0, 0], [0.33, 3], [2.09, -2.6], [3.07, 3], [4, 0]) },
        ...mouths([
          [0.34, 'pout'],
          [4, 'mouth'],
        ]),
      },
    },
  ),

  // thoughtful, or not sure: a hand at her cheek, her eyes at the ceiling
  mov_13: movement(
    4.8,
    [
      [
        0.5,
        { at: [-8, -5, -2], chest: 4, head: -9, nod: 1, l: 'fold', r: 'cheek', feet: steps([-4, 4], [2, 0]) },
      ],
      [1.6, { at: [-10, -3.4, -3], chest: 6, head: -14, nod: -1, breath: 1.018, flap: 3 }],
      [2.6, { at: [-7, -5, -2], chest: 4, head: -11, breath: 1, flap: 0 }],
      [3, { at: [-4, -4, 0], chest: 1, head: -4, nod: 0 }],
      [3.9, { at: [-3, -3, 0], head: -7, breath: 1.018, flap: 3 }],
    ],
    {
      more: {
        eyes: {
          sy: shut([0.3], [2.7], [4.3]),
          x: looks([0, 0], [0.37, 2.4], [2.77, -2.4], [4.37, 0]),
          y: looks([0, 0], [0.37, 2.6], [4.37, 0]),
        },
        ...mouths([
          [0.4, 'pout', 0.8],
          [4.3, 'mouth'],
        ]),
      },
    },
  ),

  // embarrassed: her eyes on the floor, her hands folded, and a small smile
  mov_14: movement(
    4.8,
    [
      [0.5, { at: [-4, -8, 1], chest: -4, head: 7, nod: -7, ...both('fold'), feet: steps([8, 0], [-6, 0]) }],
      [1.2, { at: [-8, -7, -1], chest: -2, head: 10, nod: -8, breath: 1.018, flap: -4 }],
      [2, { at: [2, -7, 2.4], chest: -6, head: 5, breath: 1 }],
      [2.8, { at: [-6, -7, 0], chest: -3, head: 9, breath: 1.018 }],
      [3.6, { at: [-2, -6, 1], chest: -4, head: 3, nod: -3, breath: 1, flap: -2 }],
      [4.2, { at: [-6, -5, -2], chest: 2, head: 0, nod: -1, flap: 0 }],
    ],
    {
      more: {
        ...lids([
          [0.3, 'half'],
          [1.3, 'shut'],
          [2.6, 'half'],
          [3.5, 'open'],
        ]),
        eyes: { y: looks([0, 0], [0.3, -2], [3.4, 0]), x: looks([0, 0], [0.3, -1.6], [1.4, 1.6], [3.5, 0]) },
        ...mouths([
          [0.3, 'mouth', 0.7],
          [4.2, 'mouth'],
        ]),
      },
    },
  ),

  // determined: she gathers her strength, and up goes her hand
  mov_15: movement(
    3.8,
    [
      [0.3, { at: [0, -16, 0], chest: 0, head: 2, nod: -5, squash: 0.975, ...both('heart'), flap: -4 }],
      [0.5, { at: [0, -18, 0], head: 3, nod: -6 }],
      [
        0.74,
        {
          at: [-8, 3, 2],
          chest: -5,
          head: 4,
          nod: 2,
          up: 10,
          squash: 1.02,
          breath: 1.02,
          l: 'hip',
          r: 'high',
          feet: steps([-8, 2], [10, 4]),
          flap: 10,
          ease: 'back',
        },
      ],
      [0.92, { at: [-8, -6, 2], up: 0, squash: 0.98, feet: steps([-8, 0], [10, 0]), flap: 3 }],
      [1.1, { at: [-8, -2, 2], squash: 1, flap: 4 }],
      [1.8, { at: [-9, -4, 2.4], head: 6, breath: 1 }],
      [2.5, { at: [-8, -2, 2], head: 3, breath: 1.02, flap: 6 }],
      [2.9, { at: [-8, -9, 1], chest: -2, head: 3, nod: -4, r: 'cheek', flap: 0 }],
      [3.2, { at: [-9, -3, -1], chest: 2, head: 0, nod: 1, breath: 1, r: [14, 22], feet: HOME.feet }],
    ],
    {
      more: {
        eyes: {
          sy: [
            ...keys([0, 1], [0.2, 1]),
            ...shut([0.3, 0.15]).slice(2),
            ...keys([0.74, 1.08]),
            ...shut([2]).slice(1),
          ],
        },
        ...mouths([
          [0.2, 'pout', 0.8],
          [0.62, 'sing'],
          [1.5, 'mouth', 1.15],
          [2.85, 'mouth'],
        ]),
      },
    },
  ),
});
