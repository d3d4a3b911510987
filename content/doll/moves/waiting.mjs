// What she does while she waits.
import { mouths } from '../face.mjs';
import { HOME, movement, shut } from '../motion.mjs';
import { both, fingerHeart, held, looks, steps } from './words.mjs';

/**
 * All three loop, so each end must meet its own start. In mov_9 each held() gives four poses: from
 * 0.5 to 3.2 they fall at 0.2, 0.5, 1.85 and 2.9, with the head easing from -11 to -8.25 in the
 * middle. The next hold begins its dip at 3.3, so a hold's start must stay later than the previous
 * hold's end, or the poses run out of order. The finger heart outlasts its hold slightly, from 0.4
 * to 3.4. In mov_10 she passes through HOME at 12.5, and each look follows its blink by 0.06.
 */
export const waiting = () => ({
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

  // like a star before the cameras: a finger heart with a wink, a proud look over her shoulder, a laugh, a bow
  mov_9: movement(
    12,
    [
      ...held(0.5, 3.2, {
        at: [-15, -2, -6],
        chest: 10,
        head: -11,
        l: 'hip',
        r: 'love',
        feet: steps([0, 0], [36, 4, 10, 2]),
      }),
      ...held(3.6, 6.2, {
        at: [15, -2, 6],
        chest: -10,
        head: 9,
        l: 'show',
        r: 'hip',
        feet: steps([-36, 4, -10, 2], [0, 0]),
      }),
      ...held(6.6, 9, {
        at: [-10, 0, -5],
        chest: 8,
        head: -10,
        l: 'up',
        r: 'wave',
        feet: steps([4, 0], [58, 114, 6, 2]),
      }),
      ...held(9.4, 11.6, {
        at: [6, -36, 3],
        chest: -6,
        head: 9,
        l: 'heart',
        r: 'out',
        feet: steps([20, 0, -8, -16], [-54, 8, 16, -20]),
      }),
    ],
    {
      loop: true,
      more: {
        ...fingerHeart('R', 0.4, 3.4),
        eyeR: { sy: shut([0.9, 1.1]) },
        eyes: {
          sy: shut([2.6], [5.2], [6.7, 1.4], [9.3, 0.7]),
          x: looks([0, 0], [3.6, -2.4], [6.2, 0]),
        },
        ...mouths([
          [0.5, 'mouth', 1.3],
          [2.8, 'mouth'],
          [6.6, 'sing', 0.9],
          [8.2, 'mouth', 1.2],
          [8.8, 'mouth'],
        ]),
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
      [
        4.6,
        {
          at: [12, -3, 5],
          chest: -8,
          head: 8,
          nod: 0,
          breath: 1,
          l: 'rest',
          r: 'face',
          feet: steps([80, 14, 30, 0], [-2, 0]),
        },
      ],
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
