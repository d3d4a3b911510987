// How she answers her clothes as they land on her, one every 0.6 seconds: the gesture stands after 0.2, and soon she looks
// for the next one, which cuts the rest short.
import { movement, reach, shut } from '../motion.mjs';
import { both, keys, looks } from './words.mjs';

/** Where the next one comes from: the tray at her feet. */
const TRAY = -3;
/** The left arm over her chest. */
const heart = reach([-10, 594]).map((turn) => -turn);

/** `eyes`: where she looks, to the side and up; a third number is the other side, to which she turns after that. */
const answer = (gesture, { eyes: [x, y, after = x], sway }) =>
  movement(
    1.1,
    [
      [0.2, { flap: 3, ...gesture, ease: 'out' }],
      [0.4, { breath: 1.018, ...sway }],
      [0.62, { nod: -4, breath: 1, flap: 0 }],
      [0.76, {}],
    ],
    {
      more: {
        eyes: {
          x: looks([0, 0], [0.04, x], [0.24, after], [0.42, 0]),
          y: looks([0, 0], [0.04, y], [0.42, TRAY], [0.9, 0]),
        },
      },
    },
  );

export const answers = () => ({
  // on her head: a touch to the hat
  mov_16: answer(
    { at: [-10, -1, -5], chest: 7, head: -13, nod: 1, l: 'hip', r: reach([92, 778]) },
    { eyes: [1.6, 2.8], sway: { head: -9, r: reach([95, 784]) } },
  ),

  // at her neck: a hand to her heart. The right one may hold a stick, which would hide her face
  mov_17: answer(
    { at: [3, -6, 2], chest: -3, head: 9, nod: -7, l: heart, r: 'side' },
    { eyes: [0, -3], sway: { at: [-5, -3, -2], chest: 3, head: -4 } },
  ),

  // around her waist: she spreads the skirt and swings it
  mov_18: answer(
    { at: [17, -9, 8], chest: -10, head: 9, nod: -6, ...both('hem') },
    { eyes: [1.4, -3], sway: { at: [-16, -8, -8], chest: 10, head: -8 } },
  ),

  // on her feet: she bends to see them
  mov_19: answer(
    { at: [-12, -17, -7], chest: -4, head: 15, nod: -12, l: 'hem', r: 'out' },
    { eyes: [-1, -3.5], sway: { at: [-9, -12, -5], head: 11, nod: -9 } },
  ),

  // in a hand, or on both: she holds them up
  mov_20: answer(
    { at: [-11, 0, -5], chest: 8, head: -12, ...both('show') },
    { eyes: [2.6, 1, -2.6], sway: { at: [9, -2, 4], chest: -7, head: 9 } },
  ),

  // on her back: she opens her arms and looks over her shoulder
  mov_21: answer(
    { at: [8, 1, 4], chest: -9, head: 9, flap: 14, ...both('out') },
    { eyes: [-2.6, 0.6], sway: { at: [5, -3, 2], chest: -5, flap: -3 } },
  ),

  // she sees them come
  mov_22: movement(
    1.8,
    [
      [0.3, { at: [-9, -6, -4], chest: 6, head: 5, nod: -6, l: 'hip', r: 'cheek', ease: 'out' }],
      [0.9, { at: [-6, -4, -3], chest: 4, head: 2, breath: 1.018, flap: 3 }],
      [1.4, { at: [-8, -5, -4], head: 4, breath: 1, flap: 0 }],
    ],
    { more: { eyes: { sy: shut([0.02]), y: looks([0, 0], [0.08, TRAY], [1.5, 0]) } } },
  ),

  // she waits for her score with folded hands, and glances at it
  mov_23: movement(
    4.4,
    [
      [0.4, { at: [-2, -5, -1], chest: 2, head: 5, ...both('fold') }],
      [1.3, { at: [-4, -6, -1.6], chest: 3, head: 8, nod: 1, breath: 1.018, flap: 3 }],
      [2.2, { at: [1, -4, 0.6], chest: -1, head: 4, nod: 0, breath: 1, flap: 0 }],
      [3.1, { at: [-3, -6, -1.4], chest: 2, head: 7, nod: 1, breath: 1.018, flap: 3 }],
      [3.9, { at: [-2, -4, -1], head: 3, nod: 0, breath: 1, flap: 0 }],
    ],
    {
      loop: true,
      more: {
        eyes: {
          sy: [...shut([0.2], [2.1]), ...keys([4.4, 1])],
          x: looks([0, 0], [0.28, -2.4], [4, 0]),
          y: looks([0, 0], [0.28, 1.6], [4, 0]),
        },
      },
    },
  ),
});
