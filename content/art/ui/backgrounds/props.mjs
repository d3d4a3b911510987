// Small things for rooms.
import { group, HEIGHT, line, linear, many, oval, path, rect, round } from '../../brush.mjs';

/**
 * Drawn around its own origin and then moved, so `x` is the middle and the foot ends 3 * `size`
 * below `y`. The rims come last and cover the ends of the thread.
 */
export const spool = (x, y, size, light, dark) =>
  group(
    rect(-13, -32, 26, 32, 3, linear([light, dark])) +
      many(5, (i) => line(`M-13 ${-27 + i * 6}L13 ${-29 + i * 6}`, '#fff', 1.6, 'stroke-opacity=".45"')) +
      rect(-17, -39, 34, 8, 3, '#FFE3B8') +
      rect(-17, -5, 34, 8, 3, '#F5C98F'),
    `transform="translate(${x} ${y}) scale(${size})"`,
  );
/**
 * `x` and `y` are the top left corner of the body; the lid juts out by 3 on both sides and 2
 * above. The bow does not grow with the box: it stays 36 wide, so on a box narrower than that it
 * hangs over the sides.
 */
export const box = (x, y, w, h, light, dark, color = '#fff') =>
  rect(x, y, w, h, 5, linear([light, dark])) +
  rect(x - 3, y - 2, w + 6, h * 0.26, 5, light) +
  rect(x + w / 2 - 4, y, 8, h, 0, color, 'fill-opacity=".75"') +
  path(`M${x + w / 2} ${y - 2}q-16 -16 -18 -4q0 8 18 4q16 -16 18 -4q0 8 -18 4Z`, color);
/**
 * `y` is the top of the body, and the handle rises 0.62 * `h` above it: 31 for a height of 50. The
 * handle is drawn first so that the body hides its ends. The flap's curve sinks to 0.52 * `h` in
 * the middle, just beneath the centre of the clasp at 0.5 * `h`.
 */
export const bag = (x, y, w, h, light, dark) =>
  line(
    `M${x + w * 0.24} ${y + 6}Q${x + w * 0.26} ${y - h * 0.62} ${x + w / 2} ${y - h * 0.62}T${x + w * 0.76} ${y + 6}`,
    dark,
    5,
  ) +
  path(
    `M${x + 4} ${y}H${x + w - 4}L${x + w} ${y + h - 6}Q${x + w} ${y + h} ${x + w - 7} ${y + h}H${x + 7}Q${x} ${y + h} ${x} ${y + h - 6}Z`,
    linear([light, dark]),
  ) +
  path(
    `M${x + 4} ${y}H${x + w - 4}L${x + w - 6} ${y + h * 0.42}Q${x + w / 2} ${y + h * 0.62} ${x + 6} ${y + h * 0.42}Z`,
    '#fff',
    'fill-opacity=".3"',
  ) +
  oval(x + w / 2, y + h * 0.5, 4, 4, '#FFDf8A');
/**
 * `y` is the ground. The shoe is 22 high before scaling, so it is lifted by 22 * `size`: at size 2
 * it moves up by 44 and its sole still rests on `y`. `x` is the back of the heel, and the toe
 * points right.
 */
export const shoe = (x, y, size, color, dark) =>
  group(
    path('M0 0C6 2 12 12 26 14C34 15 38 18 38 22H14L6 12L4 22H0Z', linear([color, dark])) +
      path('M26 14C34 15 38 18 38 22H30Q31 17 26 14Z', '#fff', 'fill-opacity=".35"'),
    `transform="translate(${x} ${y - 22 * size}) scale(${size})"`,
  );
/**
 * The brim goes first, so that the crown stands in front of its far half, and the band covers the
 * seam. The brim's centre is 6 * `size` above `y` and its lower edge 2 * `size` below.
 */
export const hat = (x, y, size, color, dark) =>
  group(
    oval(0, 0, 34, 8, dark) +
      path('M-20 -2C-20 -26 20 -26 20 -2Z', linear([color, dark])) +
      rect(-20, -8, 40, 7, 2, '#fff', 'fill-opacity=".7"'),
    `transform="translate(${x} ${y - 6 * size}) scale(${size})"`,
  );
/**
 * The first colour lies at the bottom and each further one is 11 higher: three colours at `y` 100
 * fill 67 to 100. Odd layers start 2 further in and are 4 narrower, which keeps the pile centred.
 */
export const folded = (x, y, w, colors) =>
  colors
    .map(
      (color, i) =>
        rect(x + (i % 2) * 2, y - (i + 1) * 11, w - (i % 2) * 4, 11, 4.5, color) +
        line(`M${x + 5} ${y - i * 11 - 3}H${x + w - 8}`, '#fff', 1.8, 'stroke-opacity=".5"'),
    )
    .join('');
/**
 * `y` is the top of the hanger's hook. `w` is half the width at the shoulders, and `flare` is
 * added on both sides at the hem: 15 and 20 make a hem 70 wide. The waist is fixed at `y` + 70 and
 * the folds start at `y` + 80, so `length` has to be well over 80.
 */
export const gown = (x, y, colors, length, flare, w = 15) =>
  line(`M${x} ${y}v11M${x - w - 2} ${y + 24}L${x} ${y + 11}L${x + w + 2} ${y + 24}`, '#E7C58F', 3.4) +
  path(
    `M${x - w} ${y + 21}Q${x} ${y + 38} ${x + w} ${y + 21}L${x + w - 3} ${y + 70}L${x + w + flare} ${y + length}Q${x} ${y + length + 12} ${x - w - flare} ${y + length}L${x - w + 3} ${y + 70}Z`,
    linear(colors),
  ) +
  line(`M${x - w + 3} ${y + 70}Q${x} ${y + 76} ${x + w - 3} ${y + 70}`, '#fff', 3.6, 'stroke-opacity=".75"') +
  line(
    `M${x - 4} ${y + 80}L${x - 8} ${y + length}M${x + 4} ${y + 80}L${x + 8} ${y + length}`,
    '#fff',
    2.6,
    'stroke-opacity=".35"',
  );
/**
 * Floorboards that run towards the vanishing point `vx`, `vy`. `x` and `step` are measured at the
 * bottom edge of the picture, and `y0`, where the floor begins, must lie below `vy`.
 */
export const planks = (y0, vx, vy, step, color) => {
  let drawing = '';
  // The boards start and end far outside the picture because they draw together towards the top;
  // with boards only from 0 to the width, the upper corners would stay bare.
  for (let x = -900; x < 1700; x += step) {
    // The share of its width that a board keeps at `y0`. With `y0` 840 and `vy` 560 it is 280 /
    // 592, about 0.473, so for `vx` 384 an edge at 0 below stands at 202.4 above.
    const t = (y0 - vy) / (HEIGHT - vy);
    const a = vx + (x - vx) * t;
    const b = vx + (x + step - vx) * t;
    drawing +=
      path(
        `M${round(a)} ${y0}H${round(b)}L${x + step} ${HEIGHT}H${x}Z`,
        color,
        `fill-opacity="${(x / step) & 1 ? 0.09 : 0.02}"`,
      ) + line(`M${round(a)} ${y0}L${x} ${HEIGHT}`, '#fff', 1.6, 'stroke-opacity=".4"');
  }
  return drawing;
};
