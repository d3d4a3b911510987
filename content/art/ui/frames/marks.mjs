// Round buttons, tabs, and the small frames around values and words.
import { circle, colors, frame, linear, mix, path, rect, shade } from './frame.mjs';

// ---- round buttons
const round = (tones, mark) => (w, h) => {
  // The radius comes from the width, and the extra height is room for the shadow: at 68 by 74 its
  // centre is at 39 with radius 33, so it ends at 72.
  const r = w / 2;
  return (
    circle(r, r + 5, r - 1, colors.shade, 'fill-opacity=".2"') +
    circle(r, r, r, '#fff') +
    circle(r, r, r - 3.5, linear([tones[3], mix(tones[3], tones[4], 0.5)])) +
    circle(
      r,
      r - 2.5,
      r - 6,
      linear([mix(tones[1], '#ffffff', 0.4), [tones[2], 1, 0.55], mix(tones[2], tones[3], 0.5)]),
    ) +
    `<path d="M${r * 0.42} ${r * 0.72}Q${r * 0.55} ${r * 0.38} ${r * 0.86} ${r * 0.32}" fill="none" stroke="#fff" stroke-width="${r * 0.1}" stroke-linecap="round"/>` +
    (mark || '')
  );
};
frame('round', 68, 74, null, round(colors.lilac));
frame('round-rose', 68, 74, null, round(colors.rose));
frame(
  'round-white',
  68,
  74,
  null,
  (w, h) =>
    circle(34, 39, 33, colors.shade, 'fill-opacity=".2"') +
    circle(34, 34, 34, '#fff') +
    circle(34, 34, 31, linear(['#FFF8FB', colors.rose[0]])) +
    circle(34, 32.5, 28.5, linear(['#FFFFFF', '#FFF1F6'])),
);
frame('ring', 56, 56, null, () => {
  // A stroke lies half on each side of r: 23.5 with width 9 covers 19 to 28, just up to the edge
  // of the 56 box. The second band covers 20.5 to 26.5, which leaves 1.5 of white on both sides.
  const band = (r, width, stroke) => circle(28, 28, r, 'none', `stroke="${stroke}" stroke-width="${width}"`);
  return band(23.5, 9, '#fff') + band(23.5, 6, linear(['#FFE08A', '#FFC02E', '#F29A12']));
});
const cross = (cx, cy, a) =>
  `M${cx - a} ${cy - a}L${cx + a} ${cy + a}M${cx + a} ${cy - a}L${cx - a} ${cy + a}`;
// A slightly wider dark copy 1.5 lower gives the cross its shadow. The 30 is half the width of 60,
// so a new size needs new numbers here.
frame(
  'close',
  60,
  66,
  null,
  (w, h) =>
    round(colors.rose)(w, h) +
    `<path d="${cross(30, 30, 9)}" stroke="${colors.rose[4]}" stroke-opacity=".55" stroke-width="9" stroke-linecap="round"/><path d="${cross(30, 28.5, 9)}" stroke="#fff" stroke-width="8" stroke-linecap="round"/>`,
);
frame(
  'back',
  68,
  74,
  null,
  (w, h) =>
    round(colors.rose)(w, h) +
    `<path d="M39 20.500L25 33L39 45.500" fill="none" stroke="${colors.rose[4]}" stroke-opacity=".5" stroke-width="9" stroke-linecap="round" stroke-linejoin="round" transform="translate(0 1.500)"/><path d="M39 19.500L25 32L39 44.500" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>`,
);

// ---- tabs: stand on the upper edge of a panel
const tab = (fill, edge, on) => (w, h) =>
  path(`M0 ${h}V26Q0 0 26 0H${w - 26}Q${w} 0 ${w} 26V${h}Z`, '#fff') +
  path(`M4 ${h}V27Q4 4 27 4H${w - 27}Q${w - 4} 4 ${w - 4} 27V${h}Z`, linear(edge)) +
  (on
    ? path(`M8 ${h}V28Q8 8 28 8H${w - 28}Q${w - 8} 8 ${w - 8} 28V${h}Z`, linear(fill))
    : path(
        `M9 ${h * 0.5}V28Q9 9 28 9H${w - 28}Q${w - 9} 9 ${w - 9} 28V${h * 0.5}Z`,
        '#fff',
        'fill-opacity=".2"',
      ));
frame('tab-on', 100, 70, [36, 36, 8, 36], tab(['#FFFFFF', colors.paper], ['#FFB3D0', '#FFB3D0'], 1));
// Without on, fill isn't read, so null is enough. The sheen ends at half the height, 31 here; that
// must stay greater than 28, where its sides begin to curve, or the outline would fold over
// itself.
frame('tab-off', 100, 62, [36, 36, 8, 36], tab(null, [colors.lilac[1], colors.lilac[2]]));
// The radius shrinks by the same 3.5 as the inset, from 28 to 24.5, which keeps the white border
// even round the corners. The body ends at h - 4, and just the shadow reaches h.
frame(
  'chip-on',
  100,
  60,
  [0, 32, 0, 32],
  (w, h) =>
    shade(1, 5, w - 2, h - 5, 28, 0.18) +
    rect(0, 0, w, h - 4, 28, '#fff') +
    rect(3.5, 3.5, w - 7, h - 11, 24.5, linear([colors.rose[1], colors.rose[2], colors.rose[3]])) +
    rect(10, 7, w - 20, 13, 6.5, '#fff', 'fill-opacity=".22"'),
);
frame(
  'chip-off',
  100,
  60,
  [0, 32, 0, 32],
  (w, h) =>
    rect(1, 3, w - 2, h - 9, 26, '#fff', 'fill-opacity=".72"') +
    rect(1, 3, w - 2, h - 9, 26, 'none', `stroke="${colors.rose[0]}" stroke-width="2"`),
);

// ---- bars, pills, marks
frame(
  'bar',
  64,
  30,
  [0, 15, 0, 15],
  (w, h) =>
    rect(0, 0, w, h, 15, '#fff') +
    rect(3, 3, w - 6, h - 6, 12, linear(['#B98BB8', ['#D9B6D6', 1, 0.5], '#E6CBE3'])),
  { pad: [5, 5, 5, 5] },
);
/**
 * The parameter hides the imported colors: in here it is one list of tones. The height of 20 is
 * what the bar's 30 leaves after its pad of 5 above and below.
 */
const fill = (colors) => (w, h) =>
  rect(0, 0, w, h, 10, linear([colors[1], colors[2], colors[3]])) +
  rect(5, 3.5, w - 10, 5, 2.5, '#fff', 'fill-opacity=".6"');
frame('bar-fill', 48, 20, [0, 11, 0, 11], fill(colors.rose));
frame('bar-fill-gold', 48, 20, [0, 11, 0, 11], fill(colors.sun));
frame('bar-fill-mint', 48, 20, [0, 11, 0, 11], fill(colors.mint));
frame(
  'pill',
  80,
  48,
  [0, 24, 0, 24],
  (w, h) =>
    shade(1, 4, w - 2, h - 4, 22, 0.18) +
    rect(0, 0, w, h - 4, 22, '#fff') +
    rect(3, 3, w - 6, h - 10, 19, linear(['#F3DCEA', ['#FBEFF5', 1, 0.4], '#FFF9FB'])),
  { pad: [0, 16, 4, 40] },
);
frame(
  'pill-dark',
  64,
  40,
  [0, 20, 0, 20],
  (w, h) => rect(0, 0, w, h, 20, colors.shade, 'fill-opacity=".55"'),
  {
    pad: [0, 14, 0, 14],
  },
);
frame(
  'countdown',
  72,
  36,
  [0, 18, 0, 18],
  (w, h) =>
    rect(0, 0, w, h, 18, '#fff') +
    rect(2.5, 2.5, w - 5, h - 5, 15.5, linear([colors.lilac[3], colors.lilac[4]])),
  { pad: [0, 12, 0, 12] },
);
frame(
  'dot',
  30,
  32,
  null,
  () =>
    circle(15, 17, 14, colors.shade, 'fill-opacity=".22"') +
    circle(15, 15, 15, '#fff') +
    circle(15, 15, 11.8, linear(['#FF7A7A', '#F0324E'])) +
    `<ellipse cx="11" cy="10.500" rx="4" ry="2.400" fill="#fff" fill-opacity=".85" transform="rotate(-32 11 10.500)"/>`,
);
// At its own size the body is 36 by 36 with radius 18, a circle. The side slices of 17 leave 2 in
// the middle to stretch, so it grows into a pill.
frame(
  'badge',
  36,
  38,
  [0, 17, 0, 17],
  (w, h) =>
    shade(1, 3, w - 2, h - 3, 18, 0.2) +
    rect(0, 0, w, h - 2, 18, '#fff') +
    rect(3, 3, w - 6, h - 8, 15, linear(['#FF7A7A', '#F0324E'])),
  { pad: [2, 10, 4, 10] },
);
frame(
  'toast',
  100,
  68,
  [30, 34, 30, 34],
  (w, h) =>
    rect(0, 0, w, h, 34, '#fff', 'fill-opacity=".9"') +
    rect(3, 3, w - 6, h - 6, 31, linear(['#7B4589', '#532463'])) +
    rect(16, 7, w - 32, 8, 4, '#fff', 'fill-opacity=".16"'),
  { pad: [10, 30, 10, 30] },
);
const bubble = (m) => (w, h) => {
  // The body takes all but the lowest 24, which the tail needs: 80 of 104.
  const b = h - 24;
  // One layer of body and tail together, drawn in by o. The tail starts 14 above the body's lower
  // edge, so the two overlap without a seam.
  const skin = (o, f) =>
    rect(o, o, w - 2 * o, b - 2 * o, 28 - o, f) +
    path(
      `M${34 + o * 0.8} ${b - 14}C${35 + o} ${b + 2} ${32 + o * 0.8} ${b + 10 - o * 0.5} ${26 + o * 1.6} ${h - 5 - o * 1.5}Q${25 + o * 1.5} ${h - o * 1.5} ${31 + o} ${h - 1 - o * 1.6}C${46 + o * 0.2} ${h - 5 - o} ${60 - o * 0.6} ${b + 8 - o} ${66 - o * 1.2} ${b - 14}Z`,
      f,
    );
  const g =
    `<g fill-opacity=".16" transform="translate(0 4)">${skin(1, colors.shade)}</g>` +
    skin(0, '#fff') +
    skin(3.5, '#F0A9D6') +
    skin(6.5, '#FFFAFC');
  // The mirror maps x to w - x: the tail's root at 34 to 66 comes to 86 to 54 at width 120. This
  // is why bubble-right swaps the side slices of 32 and 68, which keeps the tail in a corner that
  // isn't stretched.
  return m ? `<g transform="matrix(-1 0 0 1 ${w} 0)">${g}</g>` : g;
};
frame('bubble-left', 120, 104, [32, 32, 56, 68], bubble(0), { pad: [14, 18, 36, 18] });
frame('bubble-right', 120, 104, [32, 68, 56, 32], bubble(1), { pad: [14, 18, 36, 18] });
frame(
  'field',
  80,
  64,
  [24, 26, 24, 26],
  (w, h) =>
    rect(0, 0, w, h, 22, '#fff') +
    rect(2, 2, w - 4, h - 4, 20, linear([colors.lilac[2], colors.lilac[1]])) +
    rect(5, 5, w - 10, h - 10, 17, linear(['#EFE7FB', ['#FFFFFF', 1, 0.25]])),
  { pad: [6, 18, 6, 18] },
);
/**
 * The knob's middle is 24 from the right end when on and from the left when off, so 68 or 24 at
 * width 92. The inner track asks for radius 24, which rect caps at 21.
 */
const toggle = (tones, on) => (w, h) =>
  rect(0, 0, w, h, h / 2, '#fff') +
  rect(3, 3, w - 6, h - 6, h / 2, linear([tones[3], [tones[2], 1, 0.4]])) +
  circle(on ? w - 24 : 24, 26, 18, colors.shade, 'fill-opacity=".2"') +
  circle(on ? w - 24 : 24, 24, 18, '#fff') +
  circle(on ? w - 24 : 24, 24, 14, linear(['#FFFFFF', tones[0]]));
frame('toggle-on', 92, 48, null, toggle(colors.mint, 1));
frame('toggle-off', 92, 48, null, toggle(colors.grey, 0));
