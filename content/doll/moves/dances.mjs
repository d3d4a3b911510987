// Her dances. She sings to them.
import { mouths } from '../face.mjs';
import { HOME, movement, shut } from '../motion.mjs';
import { both, keys, steps } from './words.mjs';

export const dances = () => ({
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
        ...mouths([
          [0.3, 'sing', 0.8],
          [0.6, 'o'],
          [0.85, 'sing'],
          [1.2, 'sing', 0.7],
          [1.4, 'sing'],
          [1.65, 'mouth'],
        ]),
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
        ...mouths([
          [0.4, 'sing', 0.8],
          [0.7, 'sing'],
          [1.1, 'o'],
          [1.35, 'mouth'],
          [1.55, 'sing'],
          [2.1, 'mouth'],
        ]),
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
        ...mouths([
          [0.3, 'sing', 0.8],
          [0.55, 'o', 0.8],
          [0.7, 'sing', 0.9],
          [0.95, 'o', 0.8],
          [1.1, 'sing'],
          [1.5, 'mouth'],
        ]),
      },
    },
  ),
});
