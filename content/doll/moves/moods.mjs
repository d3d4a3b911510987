// How she feels.
import { HOME, movement, shut } from '../motion.mjs';
import { both, keys, steps } from './words.mjs';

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
});
