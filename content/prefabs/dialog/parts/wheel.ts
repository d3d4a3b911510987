/*
 * Builds a wheel screen from polar coordinates: `at` turns a radius and an angle into a point, and
 * both the lights in the rim and the nine named spots for the fields use it. The wheel picture and
 * the two groups of lights share one node with a clip player, so the names `even` and `odd` belong
 * with that clip. The fields lie in a separate box above the wheel, and the caller's items come
 * last.
 */
import {
  box,
  frame,
  type Item,
  type Items,
  icon,
  layer,
  picture,
  row,
  screen,
  spot,
  text,
  title,
} from '../../../kit';
import { gugu } from '../../../kit/quests';

/**
 * Middle of the wheel, together with `Y`; every point on it is derived from these two.
 */
const X = 288;
const Y = 468;
/**
 * Distance of the lights from the middle.
 */
const RIM = 254;
/**
 * Distance of the middles of the fields from the middle of the wheel.
 */
const FIELDS = 172;

/**
 * Degrees count clockwise from the top: `at(172, 0)` is (288, 296), the first field, and `at(254,
 * 90)` is (542, 468), the right end of the rim. The result is a pair, so it can be spread into the
 * arguments of `spot`.
 */
const at = (radius: number, degrees: number): [x: number, y: number] => {
  const angle = (degrees * Math.PI) / 180;
  // Sine goes with x and cosine with y so that 0 degrees points up; the cosine is subtracted
  // because y grows downwards.
  return [X + radius * Math.sin(angle), Y - radius * Math.cos(angle)];
};

/** Half of the lights in the rim, every second one: the halves blink in turn. */
const lights = (name: string, first: number): Item =>
  spot(
    X,
    Y,
    { name },
    Array.from({ length: 9 }, (_, n) => {
      // Nine steps of 40 degrees make a full turn. Starting at 10 and at 30, the two halves
      // interleave to one light every 20 degrees.
      const [x, y] = at(RIM, first + n * 40);
      // A picture is placed by its top left corner, so half of its size is taken off to centre it
      // on the point.
      return picture('2d/lottery/bulb', x - 20, y - 20, 40, 40);
    }),
  );

/** What a draw takes, in activity points. */
export const drawPrice = (y: number): Item =>
  spot(
    X,
    y,
    { name: 'CC_nodePrice' },
    frame('pill-dark', X - 100, y - 22, 200, 44),
    row(
      X - 100,
      y - 22,
      200,
      44,
      { gap: 6 },
      text('转一次', 0, y, 'body', { size: 22, fill: '#FFFFFF' }),
      icon('activity-point', 0, y - 1, 32),
      text('30', 0, y, 'number', { name: 'CC_labelPrice', fill: '#FFE68A' }),
    ),
  );

/** A lottery wheel with nine fields, the first at the top, and 咕咕 in the middle. */
export const wheel = (
  look: { title: string; ribbon: 'ribbon' | 'ribbon-lilac'; wheel: 'wheel' | 'wheel-night' },
  ...below: Items[]
): Item =>
  screen(
    layer(
      { name: 'CC_nodeUIRoot' },
      layer(
        { name: 'CC_nodeLayoutContent' },
        spot(
          X,
          Y,
          { name: 'CC_nodeAvatar' },
          spot(
            X,
            Y,
            { on: [{ type: 'ClipPlayer', clips: ['clip:clip/wheel-lights'], playOnLoad: true }] },
            picture(`2d/lottery/${look.wheel}`, X - 280, Y - 280, 560, 568),
            lights('even', 10),
            lights('odd', 30),
          ),
          spot(X, Y, { name: 'CC_nodeCenter' }, gugu(X, Y + 76, 0.86, 'normal', 'talk')),
        ),
        box(
          X - 280,
          Y - 280,
          560,
          560,
          { name: 'CC_nodeItems' },
          Array.from({ length: 9 }, (_, n) => spot(...at(FIELDS, n * 40), { name: `CC_nodeItem${n + 1}` })),
        ),
        title(look.title, 76, 400, { frame: look.ribbon, label: null }),
        below,
      ),
    ),
  );
