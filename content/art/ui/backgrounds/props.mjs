// Small things for rooms.
import { group, HEIGHT, line, linear, many, oval, path, rect, round } from '../../brush.mjs';

export const spool = (x, y, s, a, b) =>
  group(
    rect(-13, -32, 26, 32, 3, linear([a, b])) +
      many(5, (i) => line(`M-13 ${-27 + i * 6}L13 ${-29 + i * 6}`, '#fff', 1.6, 'stroke-opacity=".45"')) +
      rect(-17, -39, 34, 8, 3, '#FFE3B8') +
      rect(-17, -5, 34, 8, 3, '#F5C98F'),
    `transform="translate(${x} ${y}) scale(${s})"`,
  );
export const box = (x, y, w, h, a, b, c = '#fff') =>
  rect(x, y, w, h, 5, linear([a, b])) +
  rect(x - 3, y - 2, w + 6, h * 0.26, 5, a) +
  rect(x + w / 2 - 4, y, 8, h, 0, c, 'fill-opacity=".75"') +
  path(`M${x + w / 2} ${y - 2}q-16 -16 -18 -4q0 8 18 4q16 -16 18 -4q0 8 -18 4Z`, c);
export const bag = (x, y, w, h, a, b) =>
  line(
    `M${x + w * 0.24} ${y + 6}Q${x + w * 0.26} ${y - h * 0.62} ${x + w / 2} ${y - h * 0.62}T${x + w * 0.76} ${y + 6}`,
    b,
    5,
  ) +
  path(
    `M${x + 4} ${y}H${x + w - 4}L${x + w} ${y + h - 6}Q${x + w} ${y + h} ${x + w - 7} ${y + h}H${x + 7}Q${x} ${y + h} ${x} ${y + h - 6}Z`,
    linear([a, b]),
  ) +
  path(
    `M${x + 4} ${y}H${x + w - 4}L${x + w - 6} ${y + h * 0.42}Q${x + w / 2} ${y + h * 0.62} ${x + 6} ${y + h * 0.42}Z`,
    '#fff',
    'fill-opacity=".3"',
  ) +
  oval(x + w / 2, y + h * 0.5, 4, 4, '#FFDf8A');
export const shoe = (x, y, s, c, d) =>
  group(
    path('M0 0C6 2 12 12 26 14C34 15 38 18 38 22H14L6 12L4 22H0Z', linear([c, d])) +
      path('M26 14C34 15 38 18 38 22H30Q31 17 26 14Z', '#fff', 'fill-opacity=".35"'),
    `transform="translate(${x} ${y - 22 * s}) scale(${s})"`,
  );
export const hat = (x, y, s, c, d) =>
  group(
    oval(0, 0, 34, 8, d) +
      path('M-20 -2C-20 -26 20 -26 20 -2Z', linear([c, d])) +
      rect(-20, -8, 40, 7, 2, '#fff', 'fill-opacity=".7"'),
    `transform="translate(${x} ${y - 6 * s}) scale(${s})"`,
  );
export const folded = (x, y, w, cs) =>
  cs
    .map(
      (c, i) =>
        rect(x + (i % 2) * 2, y - (i + 1) * 11, w - (i % 2) * 4, 11, 4.5, c) +
        line(`M${x + 5} ${y - i * 11 - 3}H${x + w - 8}`, '#fff', 1.8, 'stroke-opacity=".5"'),
    )
    .join('');
export const gown = (x, y, c, len, fl, w = 15) =>
  line(`M${x} ${y}v11M${x - w - 2} ${y + 24}L${x} ${y + 11}L${x + w + 2} ${y + 24}`, '#E7C58F', 3.4) +
  path(
    `M${x - w} ${y + 21}Q${x} ${y + 38} ${x + w} ${y + 21}L${x + w - 3} ${y + 70}L${x + w + fl} ${y + len}Q${x} ${y + len + 12} ${x - w - fl} ${y + len}L${x - w + 3} ${y + 70}Z`,
    linear(c),
  ) +
  line(`M${x - w + 3} ${y + 70}Q${x} ${y + 76} ${x + w - 3} ${y + 70}`, '#fff', 3.6, 'stroke-opacity=".75"') +
  line(
    `M${x - 4} ${y + 80}L${x - 8} ${y + len}M${x + 4} ${y + 80}L${x + 8} ${y + len}`,
    '#fff',
    2.6,
    'stroke-opacity=".35"',
  );
export const planks = (y0, vx, vy, step, c) => {
  let s = '';
  for (let x = -900; x < 1700; x += step) {
    const t = (y0 - vy) / (HEIGHT - vy);
    const a = vx + (x - vx) * t;
    const b = vx + (x + step - vx) * t;
    s +=
      path(
        `M${round(a)} ${y0}H${round(b)}L${x + step} ${HEIGHT}H${x}Z`,
        c,
        `fill-opacity="${(x / step) & 1 ? 0.09 : 0.02}"`,
      ) + line(`M${round(a)} ${y0}L${x} ${HEIGHT}`, '#fff', 1.6, 'stroke-opacity=".4"');
  }
  return s;
};
