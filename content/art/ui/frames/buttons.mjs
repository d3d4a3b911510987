// Buttons: soft candy on a lip, white sticker edge; pressed = sunk onto the lip.
import { buttons, circle, colors, frame, linear, mix, path, rect, shade } from './frame.mjs';

const button = (c, big, down) => (w, h) => {
  const lip = big ? 8 : 6;
  const r = big ? 30 : 24;
  const e = 3.5;
  const top = down ? lip - 1 : 0;
  const y = e + top;
  const H = h - 5 - 2 * e - top;
  const b = H - (down ? 1 : lip); // H: body and lip, b: body
  let s = shade(1, down ? top + 3 : 6, w - 2, h - (down ? top + 3 : 6), r + e, down ? 0.14 : 0.2);
  s += rect(0, top, w, h - 5 - top, r + e, '#fff');
  s += rect(e, y, w - 2 * e, H, r, linear([c[3], mix(c[3], c[4], 0.55)]));
  s += rect(
    e,
    y,
    w - 2 * e,
    b,
    r,
    down
      ? linear([mix(c[3], c[4], 0.25), [mix(c[2], c[3], 0.55), 1, 0.3], mix(c[2], c[3], 0.3)])
      : linear([
          mix(c[1], '#ffffff', 0.45),
          [mix(c[1], c[2], 0.25), 1, 0.1],
          [c[2], 1, 0.62],
          mix(c[2], c[3], 0.42),
        ]),
  );
  if (down) return s;
  const m = e + 4;
  const g = r - 4; // upper half a little lighter, edge curved
  s += path(
    `M${m} ${y + b * 0.5}V${y + 4 + g * 0.8}Q${m} ${y + 4} ${m + g} ${y + 4}H${w - m - g}Q${w - m} ${y + 4} ${w - m} ${y + 4 + g * 0.8}V${y + b * 0.5}Q${w - m - 2} ${y + b * 0.42} ${w - m - g} ${y + b * 0.42}H${m + g}Q${m + 2} ${y + b * 0.42} ${m} ${y + b * 0.5}Z`,
    '#fff',
    'fill-opacity=".17"',
  );
  const k = big ? 1 : 0.8;
  const hx = e + 9 * k;
  const hy = y + 20 * k;
  s +=
    `<path d="M${hx} ${hy}Q${hx + 1.5 * k} ${y + 9.5 * k} ${hx + 12 * k} ${y + 8 * k}" fill="none" stroke="#fff" stroke-width="${4.6 * k}" stroke-linecap="round"/>` +
    circle(hx + 21 * k, y + 7.8 * k, 2.4 * k, '#fff');
  return s;
};
for (const [name, tone] of Object.entries(buttons))
  for (const [s, w, h, i] of [
    ['l', 120, 94, 44],
    ['m', 100, 72, 36],
  ]) {
    frame(`button-${name}-${s}`, w, h, [0, i, 0, i], button(colors[tone], s === 'l'));
    if (name !== 'off')
      frame(`button-${name}-${s}-down`, w, h, [0, i, 0, i], button(colors[tone], s === 'l', true));
  }
