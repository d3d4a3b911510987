// Cells, tags, cards and the wheel.
import { circle, colors, frame, heart, linear, mix, path, rarity, rect, shade, spark } from './frame.mjs';

// The number in the name comes from the position in rarity, so reordering that list changes which
// colours each slot has. In the inner function colors means the tones of one rarity, not the
// imported table.
rarity
  .map((k) => colors[k])
  .forEach((colors, i) =>
    frame(
      'slot-' + (i + 1),
      112,
      112,
      [36, 36, 40, 36],
      (w, h) =>
        shade(2, 5, w - 4, h - 5, 24, 0.16) +
        rect(0, 0, w, h - 4, 24, '#fff') +
        rect(3, 3, w - 6, h - 10, 21, linear([colors[1], colors[i ? 2 : 1], colors[i ? 3 : 2]])) +
        rect(
          7,
          7,
          w - 14,
          h - 18,
          17,
          linear(['#FFFFFF', mix(colors[0], '#ffffff', 0.25), mix(colors[0], colors[1], 0.55)]),
        ) +
        path(`M7 ${h * 0.62}V24Q7 7 24 7H${w * 0.72}Z`, '#fff', 'fill-opacity=".5"') +
        (i > 3 ? path(spark(w - 20, 21, 8), '#fff') + path(spark(21, h - 27, 6), '#fff') : ''),
      { pad: [10, 10, 14, 10] },
    ),
  );
// The white shape is 2.5 units taller than the tinted one, which leaves a light rim along the
// bottom. The pale inner field then makes the cell look sunken.
frame(
  'cell',
  96,
  96,
  [32, 32, 32, 32],
  (w, h) =>
    rect(0, 0, w, h, 24, '#fff') +
    rect(0, 0, w, h - 2.5, 24, linear(['#D9B7E6', '#E9D2EF'])) +
    rect(3, 4.5, w - 6, h - 9, 21, linear(['#EBDAF5', ['#F7EDFB', 1, 0.25], '#FDF8FE'])),
  { pad: [6, 6, 6, 6] },
);
// Size, insets and padding equal those of the plain cell, so one can take the place of the other
// without a shift.
frame(
  'cell-on',
  96,
  96,
  [32, 32, 32, 32],
  (w, h) =>
    rect(0, 0, w, h, 24, '#fff') +
    rect(2, 2, w - 4, h - 4, 22, linear([colors.sun[1], colors.sun[3]])) +
    rect(6, 6, w - 12, h - 12, 18, linear(['#FFF6CC', '#FFFDF2'])),
  { pad: [6, 6, 6, 6] },
);
// The same outline and corner radius as a cell, so it covers one fully. Both stops are slightly
// transparent, and what lies beneath still shows faintly.
frame(
  'veil',
  96,
  96,
  [32, 32, 32, 32],
  (w, h) =>
    rect(
      0,
      0,
      w,
      h,
      24,
      linear([
        ['#A57BDB', 0.8],
        ['#7D54BE', 0.86],
      ]),
    ),
  { pad: [6, 6, 6, 6] },
);
/**
 * Three copies of one outline: shadow, white edge, coloured field. The right side is notched; at
 * 76 by 40 the white shape's notch reaches in to 66, 18, which is inside the right inset of 26
 * given below.
 */
const tag = (tones) => (w, h) =>
  path(`M2 5H${w - 2}L${w - 11} ${h / 2 + 2}L${w - 2} ${h - 1}H2Z`, colors.shade, 'fill-opacity=".2"') +
  path(`M0 4Q0 0 4 0H${w}L${w - 10} ${h / 2 - 2}L${w} ${h - 4}H4Q0 ${h - 4} 0 ${h - 8}Z`, '#fff') +
  path(
    `M3 5Q3 3 5 3H${w - 6}L${w - 13.5} ${h / 2 - 2}L${w - 6} ${h - 7}H5Q3 ${h - 7} 3 ${h - 9}Z`,
    linear(tones),
  );
frame('tag-new', 76, 40, [0, 26, 0, 16], tag(['#FF8A6B', '#F8385F']), { pad: [0, 18, 4, 8] });
frame('tag-video', 76, 40, [0, 26, 0, 16], tag([colors.mint[1], colors.mint[3]]), { pad: [0, 18, 4, 8] });
// The point is on the left here, with the hole at x 17. Both lie within the left inset of 30,
// while the right inset of 22 holds the rounded corners.
frame(
  'tag-price',
  84,
  44,
  [0, 22, 0, 30],
  (w, h) =>
    path(
      `M18 5H${w - 10}Q${w - 1} 5 ${w - 1} 14V${h - 10}Q${w - 1} ${h - 1} ${w - 10} ${h - 1}H18L1 ${h / 2 + 2}Z`,
      colors.shade,
      'fill-opacity=".18"',
    ) +
    path(
      `M19 0H${w - 10}Q${w} 0 ${w} 10V${h - 14}Q${w} ${h - 4} ${w - 10} ${h - 4}H19L0 ${h / 2 - 2}Z`,
      '#fff',
    ) +
    path(
      `M20 3H${w - 10}Q${w - 3} 3 ${w - 3} 10V${h - 14}Q${w - 3} ${h - 7} ${w - 10} ${h - 7}H20L4 ${h / 2 - 2}Z`,
      linear(['#FFF3C4', colors.sun[1]]),
    ) +
    circle(17, h / 2 - 2, 4, colors.sun[4]) +
    circle(17, h / 2 - 1.2, 3, '#fff'),
  { pad: [0, 12, 4, 28] },
);

frame(
  'page-on',
  28,
  20,
  null,
  (w, h) =>
    rect(0, 0, w, h, 10, '#fff') + rect(3, 3, w - 6, h - 6, 7, linear([colors.rose[2], colors.rose[3]])),
);
frame(
  'page-off',
  20,
  20,
  null,
  (w, h) => rect(0, 0, w, h, 10, '#fff') + rect(3, 3, w - 6, h - 6, 7, colors.rose[0]),
);
// The card face is 5 units shorter than the frame, to leave room for the shadow. That is why the
// heart and its disc sit 2.5 above the middle, and why the lower sparks use h - 43: the face ends
// at h - 5, and 38 is the distance at the top.
frame(
  'card-back',
  150,
  200,
  null,
  (w, h) =>
    shade(3, 7, w - 6, h - 7, 24, 0.2) +
    rect(0, 0, w, h - 5, 24, '#fff') +
    rect(6, 6, w - 12, h - 17, 18, linear([colors.rose[1], colors.lilac[2]])) +
    rect(14, 14, w - 28, h - 33, 12, 'none', 'stroke="#fff" stroke-opacity=".7" stroke-width="2.5"') +
    [
      [36, 38],
      [w - 36, 38],
      [36, h - 43],
      [w - 36, h - 43],
    ]
      .map((p) => path(spark(...p, 10), '#fff', 'fill-opacity=".8"'))
      .join('') +
    circle(w / 2, h / 2 - 2.5, 36, '#fff', 'fill-opacity=".3"') +
    path(heart(w / 2, h / 2 - 3, 25), '#fff') +
    path(heart(w / 2, h / 2 - 3, 18), linear([colors.rose[1], colors.rose[3]])),
);
// wheel of nine fields, the first at the top; it turns under the pointer
frame(
  'wheel',
  440,
  440,
  null,
  (w) => {
    const c = w / 2;
    const R = 190;
    // A point at angle a and distance r, as text for a path. Sine for x and negative cosine for y
    // make 0 point straight up and let the angle grow clockwise.
    const P = (a, r) => `${(c + r * Math.sin(a)).toFixed(1)} ${(c - r * Math.cos(a)).toFixed(1)}`;
    // One field is 40 degrees. Each reaches half a field to either side of i * k, so the first is
    // centred at the top: its left corner lies at 155.0, 41.5 for a width of 440.
    const k = (2 * Math.PI) / 9;
    // Three pairs for nine fields: as 9 is a multiple of 3, the last field and the first also
    // differ in colour.
    const col = [
      [colors.rose[0], colors.rose[1]],
      ['#FFFFFF', '#FFF0F6'],
      [colors.lilac[0], colors.lilac[1]],
    ];
    // From the outside in, the radii are 214 for the white edge, 209 for the coloured rim and 190
    // for the fields. The bulbs at 200 therefore sit on the rim, and the hub comes last to cover
    // the point where the fields meet.
    return (
      circle(c, c + 6, c - 8, colors.shade, 'fill-opacity=".2"') +
      circle(c, c, c - 6, '#fff') +
      circle(c, c, c - 11, linear([colors.rose[2], colors.rose[3], colors.lilac[3]])) +
      Array.from(
        { length: 9 },
        (_, i) =>
          path(`M${c} ${c}L${P((i - 0.5) * k, R)}A${R} ${R} 0 0 1 ${P((i + 0.5) * k, R)}Z`, col[i % 3][0]) +
          path(
            `M${c} ${c}L${P((i - 0.5) * k, R)}A${R} ${R} 0 0 1 ${P((i + 0.5) * k, R)}Z`,
            'none',
            'stroke="#fff" stroke-width="4"',
          ),
      ).join('') +
      circle(c, c, R, 'none', 'stroke="#fff" stroke-width="5"') +
      Array.from({ length: 18 }, (_, i) => {
        // Bulbs stand every half field, 20 degrees apart. Even ones are yellow and mark the middle
        // of a field, odd ones are white and mark a border.
        const [x, y] = P((i * k) / 2, 200).split(' ');
        return circle(x, y, 5.5, i % 2 ? '#fff' : colors.sun[1]);
      }).join('') +
      circle(c, c + 4, 52, colors.shade, 'fill-opacity=".16"') +
      circle(c, c, 52, '#fff')
    );
  },
  { turn: true },
);
// The outline has fixed coordinates for 64 by 84 and ignores the size passed in, so another frame
// size needs new paths. The tip is at 32, 84, in the middle of the lower edge.
frame(
  'wheel-pointer',
  64,
  84,
  null,
  () =>
    path('M32 84C24 66 4 56 4 32A28 28 0 0 1 60 32C60 56 40 66 32 84Z', '#fff') +
    path(
      'M32 75C25 60 9 52 9 32A23 23 0 0 1 55 32C55 52 39 60 32 75Z',
      linear([colors.sun[1], colors.sun[3]]),
    ) +
    circle(32, 31, 11, '#fff'),
);
