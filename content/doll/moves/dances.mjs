// Her dances. She sings to them.
import { mouths } from '../face.mjs';
import { HOME, movement, shut } from '../motion.mjs';
import { both, keys, steps } from './words.mjs';

/**
 * Each pose is a time in seconds and what she does by then, in rising order and ending before the
 * length given first, which leaves time to return to HOME. Names must be mov_ and a number not
 * used by the other sets, since they are merged by name and sorted by number. Where mouths are
 * given, the last is the plain one, so that she ends with her resting face. In mov_4 the width of
 * root has two keys at 0.7, 0.38 and -0.38, so it jumps past zero; four such flips bring her back
 * to 1 at 1.68.
 */
export const dances = () => ({
  // a wide step to each side, the other heel kicked up behind her, and a hand that shows the way
  mov_2: movement(
    2,
    [
      [0.18, { at: [-12, -14, 2], chest: -2, head: 3, l: 'hip', r: 'side', feet: steps([0, 0], [34, 16]) }],
      [
        0.4,
        {
          at: [20, -22, -3],
          chest: 4,
          head: -6,
          r: 'out',
          feet: steps([0, 0], [52, 0]),
          flap: 3,
          ease: 'out',
        },
      ],
      [
        0.66,
        {
          at: [44, 1, -5],
          chest: 8,
          head: -11,
          r: 'wave',
          feet: steps([-44, 126, 24, 2], [52, 0]),
          flap: 8,
          ease: 'back',
        },
      ],
      [
        0.96,
        { at: [6, -26, 0], chest: 0, head: 0, ...both('side'), feet: steps([-40, 0], [52, 0]), flap: 0 },
      ],
      [
        1.22,
        {
          at: [-36, 1, 5],
          chest: -8,
          head: 11,
          l: 'wave',
          r: 'hip',
          feet: steps([-40, 0], [52, 126, -20, 2]),
          flap: 8,
          ease: 'back',
        },
      ],
      [1.5, { at: [-26, -14, 2], chest: -2, head: 4, l: 'side', feet: steps([-40, 0], [6, 0]), flap: 1 }],
      [
        1.74,
        { at: [-6, -10, -1], chest: 3, head: -2, l: 'hip', r: [10, 20], feet: steps([-18, 14], [8, 0]) },
      ],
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

  // a low kick to each side with a hand up to the stars, then arms open for everyone
  mov_3: movement(
    2.4,
    [
      [
        0.24,
        {
          at: [6, -20, -2],
          chest: 4,
          head: -4,
          l: 'side',
          r: 'clasp',
          feet: steps([0, 0], [-4, 0]),
          flap: -3,
        },
      ],
      [
        0.52,
        {
          at: [-14, 4, 5],
          chest: -7,
          head: 9,
          l: 'hip',
          r: 'high',
          feet: steps([0, 0], [78, 60]),
          flap: 10,
          ease: 'back',
        },
      ],
      [0.84, { at: [0, -20, 0], chest: 0, head: 0, ...both('clasp'), feet: steps([0, 0], [8, 0]), flap: -2 }],
      [
        1.1,
        {
          at: [22, 4, -5],
          chest: 7,
          head: -9,
          l: 'high',
          r: 'hip',
          feet: steps([-72, 60], [8, 0]),
          flap: 10,
          ease: 'back',
        },
      ],
      [
        1.42,
        { at: [-14, -30, 0], chest: 0, head: 2, ...both('clasp'), feet: steps([-46, 0], [8, 0]), flap: -3 },
      ],
      [1.66, { at: [-18, -8, -2], chest: 4, head: -7, ...both('wide'), flap: 10, ease: 'back' }],
      [1.96, { at: [-20, -14, -1], chest: 3, head: -4, ...both('out'), flap: 2 }],
      [
        2.18,
        { at: [-8, -8, -3], chest: 6, head: -5, l: [-30, 70], r: [4, 10], feet: steps([-20, 12], [8, 0]) },
      ],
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

  // a pirouette on one leg, and a curtsey
  mov_4: movement(
    3,
    [
      [
        0.36,
        {
          at: [-2, -28, 2],
          chest: -4,
          head: -4,
          l: 'out',
          r: 'clasp',
          feet: steps([-8, 0], [44, 0]),
          flap: -2,
        },
      ],
      [
        0.62,
        {
          at: [-16, 6, 0],
          chest: 0,
          head: 0,
          ...both('clasp'),
          whirl: 6,
          feet: steps([-8, 6], [-22, 168, 34, 76]),
          flap: 4,
          ease: 'out',
        },
      ],
      [1, { ...both('up'), whirl: 9, flap: 8 }],
      [1.36, { whirl: 7 }],
      [
        1.64,
        {
          at: [10, -26, -1],
          chest: 3,
          head: -2,
          ...both('wide'),
          whirl: 0,
          feet: steps([-8, 0], [44, 0]),
          flap: 2,
          ease: 'out',
        },
      ],
      [1.9, { at: [4, -2, -2], chest: 3, head: -6, ...both('out'), feet: steps([-2, 0], [10, 24]), flap: 6 }],
      [
        2.24,
        {
          at: [4, -42, 2],
          chest: -5,
          head: 9,
          nod: -5,
          ...both('hem'),
          feet: steps([20, 0, -10, -16], [-58, 8, 16, -22]),
          flap: -2,
        },
      ],
      [2.5, { at: [4, -41, 2], head: 7 }],
      [
        2.76,
        { at: [-4, -10, -2], chest: 4, head: -2, nod: 0, l: 'hip', r: [4, 14], feet: steps([4, 4], [0, 0]) },
      ],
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

  // a skip on each foot with a knee up, then a jump with both heels behind her
  mov_5: movement(
    1.8,
    [
      [
        0.18,
        { at: [0, -22, 0], chest: 1, head: -2, ...both('side'), squash: 0.97, feet: steps([2, 0], [-2, 0]) },
      ],
      [
        0.38,
        {
          at: [5, 3, -4],
          chest: 5,
          head: -8,
          up: 22,
          squash: 1.015,
          l: 'hip',
          r: 'up',
          feet: steps([8, 132, -34, 62], [0, 0]),
          flap: 8,
        },
      ],
      [
        0.58,
        {
          at: [0, -20, 0],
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
          up: 22,
          squash: 1.015,
          l: 'up',
          r: 'hip',
          feet: steps([0, 0], [-8, 132, 34, 62]),
          flap: 8,
        },
      ],
      [
        0.98,
        {
          at: [0, -30, 0],
          chest: 0,
          head: 1,
          up: 0,
          squash: 0.955,
          ...both('side'),
          feet: steps([-14, 0], [14, 0]),
          flap: -3,
        },
      ],
      [
        1.2,
        {
          at: [0, 4, 0],
          head: 3,
          up: 44,
          squash: 1.02,
          ...both('high'),
          feet: steps([-64, 120, -4, 10], [64, 120, 4, 10]),
          flap: 12,
        },
      ],
      [
        1.42,
        {
          at: [0, -24, 0],
          head: 1,
          up: 0,
          squash: 0.965,
          ...both('wide'),
          feet: steps([-10, 0], [14, 0]),
          flap: 0,
        },
      ],
      [
        1.58,
        {
          at: [-2, 1, -1],
          chest: 2,
          head: -3,
          squash: 1,
          l: 'hip',
          r: [14, 22],
          feet: HOME.feet,
          flap: 2,
          ease: 'out',
        },
      ],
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
