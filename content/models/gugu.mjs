// 咕咕, the pigeon with the red bow tie, 150 units high. It stands on the ground and looks at the player.
import { both } from './runner/shapes.mjs';

/**
 * Also the colour of the feather tufts and of the lights in the eyes, so another tone here changes
 * those too.
 */
const WHITE = '#ffffff';
const WING = '#b3bddf';
const LEG = '#f08a6a';
/**
 * For the two loops of the tie only; the knot has a darker red of its own.
 */
const RED = '#f4627a';

/**
 * Places count from the part's bone, not from the ground. Legs and feet hang on the root, so they
 * stay still while the body breathes and sways in idle, yet leave the ground with it in a hop. The
 * ball of the body reaches down to about 62 - 53 = 9, low enough to cover the tops of the legs.
 */
const body = [
  { bone: 'body', solid: { kind: 'ball', radius: 54 }, scale: [1, 0.98, 0.96], color: WHITE },
  {
    bone: 'tail',
    solid: { kind: 'ball', radius: 26 },
    at: [0, 4, -16],
    turn: [24, 0, 0],
    scale: [0.8, 0.3, 1],
    color: WING,
  },
  ...both((side) => ({
    bone: side < 0 ? 'wingL' : 'wingR',
    solid: { kind: 'ball', radius: 32 },
    at: [side * 5, -18, -3],
    turn: [14, 0, side * 16],
    scale: [0.32, 0.95, 0.8],
    color: WING,
  })),
  ...both((side) => [
    { bone: 'root', solid: { kind: 'capsule', radius: 3.4, length: 12 }, at: [side * 17, 10, 2], color: LEG },
    {
      bone: 'root',
      solid: { kind: 'ball', radius: 11 },
      at: [side * 17, 3.5, 8],
      scale: [0.95, 0.34, 1.2],
      color: LEG,
    },
  ]),
];

/**
 * Eyeballs and their lights share the bone "eyes", so a blink flattens them together and leaves
 * beak and cheeks alone. The lights are shifted the same way on both sides, not mirrored: the
 * larger ones sit at x -22.2 and 17.8, as if lit from one direction. They also lie further forward
 * than the middle of the eye, or the dark ball would hide them.
 */
const head = [
  { bone: 'head', solid: { kind: 'ball', radius: 42 }, scale: [1.04, 0.94, 0.98], color: WHITE },
  {
    bone: 'head',
    solid: { kind: 'ball', radius: 7 },
    at: [3.5, 41, 0],
    turn: [0, 0, -30],
    scale: [0.6, 1.5, 0.6],
    color: WHITE,
  },
  {
    bone: 'head',
    solid: { kind: 'ball', radius: 6 },
    at: [-3.5, 40, 0],
    turn: [0, 0, 26],
    scale: [0.6, 1.3, 0.6],
    color: WHITE,
  },
  {
    bone: 'head',
    solid: { kind: 'ball', radius: 8.5 },
    at: [0, -9, 40],
    turn: [12, 0, 0],
    scale: [1, 0.72, 1.1],
    color: '#f9a850',
  },
  ...both((side) => [
    {
      bone: 'eyes',
      solid: { kind: 'ball', radius: 7.4 },
      at: [side * 20, 0, 0],
      turn: [0, side * 24, 0],
      scale: [0.9, 1.15, 0.5],
      color: '#4b3a5e',
      gloss: 0.7,
    },
    {
      bone: 'eyes',
      solid: { kind: 'ball', radius: 2.7 },
      at: [side * 20 - 2.2, 3.4, 3.2],
      scale: [1, 1, 0.5],
      color: WHITE,
      glow: true,
    },
    {
      bone: 'eyes',
      solid: { kind: 'ball', radius: 1.3 },
      at: [side * 20 + 2, -3.2, 3.8],
      scale: [1, 1, 0.5],
      color: WHITE,
      glow: true,
    },
    {
      bone: 'head',
      solid: { kind: 'ball', radius: 8 },
      at: [side * 30, -13.5, 25],
      turn: [0, side * 48, 0],
      scale: [1, 0.68, 0.3],
      color: '#ffb9cb',
    },
  ]),
];

/** One loop of the bow tie: narrow at the knot, wide outside. */
const loop = (side) =>
  Array.from({ length: 28 }, (_, i) => {
    // Dividing by 28 stops one step short of the full turn, so the first point is not repeated at
    // the end.
    const t = (i / 28) * 2 * Math.PI;
    // Runs from 1 beside the knot to 25 at the outer end.
    const x = 13 + 12 * Math.cos(t);
    // The height grows with x: at x 7 it is about 6.3, at x 19 about 10.5. Taking side into both
    // coordinates gives the left loop a half turn instead of a mirror image, so its points run
    // round in the same direction as those of the right one; as the loop is alike above and below,
    // it still looks mirrored.
    return [side * x, side * Math.sin(t) * (4.5 + x * 0.4)];
  }).flat();

/**
 * The knot lies over the inner ends of the loops, which begin 1 unit from the middle, and so hides
 * the gap between them.
 */
const bow = [
  ...both((side) => ({
    bone: 'bow',
    solid: { kind: 'outline', points: loop(side), depth: 9, round: 4 },
    turn: [0, side * 20, side * 4],
    color: RED,
  })),
  {
    bone: 'bow',
    solid: { kind: 'ball', radius: 6.5 },
    at: [0, 0, 2.5],
    scale: [0.9, 1, 0.9],
    color: '#d43f62',
  },
];

/** In a hop it gets wider whenever it gets lower. */
const squash = [
  [0, 1],
  [0.18, 1.1, 'out'],
  [0.3, 0.94, 'out'],
  [0.6, 0.98],
  [0.72, 1.1, 'out'],
  [0.9, 1, 'back'],
];

/**
 * Bone places count from the parent: the head is at 62 + 51 = 113 above the ground. Parts and
 * clips find bones by name, so a renamed bone must change in all three. A key is a time, a value
 * and sometimes an easing. The idle channels end on the value they began with, or the loop would
 * jump. In the hop, the times of squash must match those of the root's sy: at 0.18 the height is
 * 0.82 and both widths 1.1, which keeps the volume near 1.
 */
export default {
  bones: [
    { name: 'root' },
    { name: 'body', parent: 'root', at: [0, 62, 0] },
    { name: 'tail', parent: 'body', at: [0, -20, -42] },
    { name: 'wingL', parent: 'body', at: [-46, 14, -2] },
    { name: 'wingR', parent: 'body', at: [46, 14, -2] },
    { name: 'bow', parent: 'body', at: [0, 19, 50.5] },
    { name: 'head', parent: 'body', at: [0, 51, 4] },
    { name: 'eyes', parent: 'head', at: [0, 0, 35] },
  ],
  parts: [...body, ...head, ...bow],
  clips: {
    idle: {
      time: 3.2,
      loop: true,
      keys: {
        body: {
          sy: [
            [0, 1],
            [0.8, 1.025],
            [1.6, 1],
            [2.4, 1.025],
            [3.2, 1],
          ],
          rz: [
            [0, -2],
            [1.6, 2],
            [3.2, -2],
          ],
        },
        head: {
          rz: [
            [0, 3],
            [1.2, 3],
            [1.5, -9, 'back'],
            [2.6, -9],
            [2.9, 3],
            [3.2, 3],
          ],
          ry: [
            [0, 0],
            [1.2, 0],
            [1.5, 14],
            [2.6, 14],
            [2.9, 0],
            [3.2, 0],
          ],
        },
        eyes: {
          sy: [
            [0, 1],
            [0.7, 1],
            [0.77, 0.08, 'in'],
            [0.87, 1, 'out'],
            [2.2, 1],
            [2.27, 0.08, 'in'],
            [2.37, 1, 'out'],
          ],
        },
        tail: {
          rx: [
            [0, 0],
            [1.5, 0],
            [1.62, 16],
            [1.74, 0],
            [1.86, 12],
            [2, 0],
          ],
        },
        wingL: {
          rz: [
            [0, 0],
            [0.8, -4],
            [1.6, 0],
            [2.4, -4],
            [3.2, 0],
          ],
        },
        wingR: {
          rz: [
            [0, 0],
            [0.8, 4],
            [1.6, 0],
            [2.4, 4],
            [3.2, 0],
          ],
        },
      },
    },
    hop: {
      time: 0.9,
      keys: {
        root: {
          y: [
            [0, 0],
            [0.18, 0],
            [0.42, 64, 'out'],
            [0.66, 0, 'in'],
            [0.9, 0],
          ],
          sy: [
            [0, 1],
            [0.18, 0.82, 'out'],
            [0.3, 1.1, 'out'],
            [0.6, 1.04],
            [0.72, 0.84, 'out'],
            [0.9, 1, 'back'],
          ],
          sx: squash,
          sz: squash,
        },
        wingL: {
          rz: [
            [0, 0],
            [0.18, 0],
            [0.28, -75, 'out'],
            [0.38, -20],
            [0.48, -75],
            [0.58, -20],
            [0.7, 0],
          ],
        },
        wingR: {
          rz: [
            [0, 0],
            [0.18, 0],
            [0.28, 75, 'out'],
            [0.38, 20],
            [0.48, 75],
            [0.58, 20],
            [0.7, 0],
          ],
        },
        head: {
          rx: [
            [0, 0],
            [0.18, 10],
            [0.4, -14],
            [0.66, 6],
            [0.9, 0],
          ],
        },
        eyes: {
          sy: [
            [0, 1],
            [0.2, 1],
            [0.28, 0.1],
            [0.6, 0.1],
            [0.7, 1],
          ],
        },
      },
    },
  },
};
