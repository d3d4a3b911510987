// Panels, list rows and ribbons.
import { circle, colors, frame, linear, mix, path, rect, shade } from './frame.mjs';

// ---- panels: white sticker edge, satin band, white piping, paper
const satin = [['#FFA9CB'], ['#FF86B4', 1, 0.45], ['#D9A2F2', 1, 1]];
/**
 * Painted from the largest disc to the smallest, so the order matters: shadow, white rim, two
 * toned discs, then two holes at 1.9 to each side.
 */
const stud = (x, y) =>
  circle(x, y + 1.5, 10.5, colors.shade, 'fill-opacity=".18"') +
  circle(x, y, 10, '#fff') +
  circle(x, y, 7.8, linear([colors.sun[1], colors.sun[3]])) +
  circle(x, y, 5.2, linear([colors.sun[2], colors.sun[1]])) +
  circle(x - 1.9, y, 1.1, colors.sun[4]) +
  circle(x + 1.9, y, 1.1, colors.sun[4]);
// The body ends 6 above the foot of the box, so the lower studs sit at h - 28 to be 22 from its
// edge like the others. From the sides they reach 32.5 inwards, well inside the slices of 64, so
// stretching leaves them round. The bottom pad of 30 is the 24 of the other sides plus the same 6.
frame(
  'panel',
  200,
  200,
  [64, 64, 68, 64],
  (w, h) =>
    shade(3, 9, w - 6, h - 9, 42, 0.2) +
    rect(0, 0, w, h - 6, 42, '#fff') +
    rect(5, 5, w - 10, h - 16, 37, linear(satin)) +
    rect(7, 7, w - 14, h - 20, 35, 'none', 'stroke="#fff" stroke-opacity=".45" stroke-width="2"') +
    rect(16, 16, w - 32, h - 38, 27, '#fff') +
    rect(19, 19, w - 38, h - 44, 24, linear([colors.paper, colors.paperLow])) +
    [
      [22, 22],
      [w - 22, 22],
      [22, h - 28],
      [w - 22, h - 28],
    ]
      .map((p) => stud(...p))
      .join(''),
  { pad: [24, 24, 30, 24] },
);
frame(
  'panel-plain',
  140,
  140,
  [44, 44, 48, 44],
  (w, h) =>
    shade(3, 8, w - 6, h - 8, 36, 0.18) +
    rect(0, 0, w, h - 5, 36, '#fff') +
    rect(5, 5, w - 10, h - 15, 31, linear(['#FFB3D0', colors.lilac[1]])) +
    rect(8, 8, w - 16, h - 21, 28, linear([colors.paper, colors.paperLow])),
  { pad: [14, 14, 19, 14] },
);
frame(
  'card',
  100,
  100,
  [32, 32, 36, 32],
  (w, h) =>
    shade(2, 5, w - 4, h - 5, 24, 0.13) +
    rect(0, 0, w, h - 4, 24, linear([colors.rose[0], '#EBC6E4'])) +
    rect(2.5, 2.5, w - 5, h - 9, 21.5, linear(['#FFFFFF', [colors.paper, 1, 0.5], '#FFF0F5'])),
  { pad: [10, 10, 14, 10] },
);
// Size, slice and pad equal those of card, so one can take the other's place without moving what
// is inside. The border grows from 2.5 to 4.5.
frame(
  'card-on',
  100,
  100,
  [32, 32, 36, 32],
  (w, h) =>
    shade(2, 5, w - 4, h - 5, 24, 0.16) +
    rect(0, 0, w, h - 4, 24, linear([colors.rose[2], colors.rose[3]])) +
    rect(4.5, 4.5, w - 9, h - 13, 19.5, linear(['#FFFFFF', colors.rose[0]])),
  { pad: [10, 10, 14, 10] },
);
frame(
  'well',
  80,
  80,
  [26, 26, 26, 26],
  (w, h) =>
    rect(0, 0, w, h, 22, '#fff') +
    rect(0, 0, w, h - 2, 22, linear(['#EBC3D8', [colors.line, 1, 0.3]])) +
    rect(2, 3, w - 4, h - 5, 20, linear(['#F6DCE9', [colors.well, 1, 0.2], '#FBEDF3'])),
  { pad: [8, 8, 8, 8] },
);
frame(
  'well-dark',
  80,
  80,
  [26, 26, 26, 26],
  (w, h) =>
    rect(0, 0, w, h, 22, colors.shade, 'fill-opacity=".38"') +
    rect(
      0,
      0,
      w,
      h,
      22,
      linear([
        [colors.shade, 0.25],
        [colors.shade, 0, 0.3],
      ]),
    ),
  { pad: [8, 8, 8, 8] },
);

// ---- list rows
const row = (edge, body, top) => (w, h) =>
  shade(2, 4, w - 4, h - 4, 19, 0.13) +
  rect(0, 0, w, h - 3, 19, '#fff') +
  rect(2.5, 2.5, w - 5, h - 8, 16.5, linear(edge)) +
  rect(5, 5, w - 10, h - 13, 14, linear(body)) +
  (top ? rect(9, 7, w - 18, 7, 3.5, '#fff', 'fill-opacity=".5"') : '');
/**
 * The key becomes the frame's name and the list the arguments of row: edge tones, body tones, and
 * a 1 for the sheen along the top, which the plain row goes without.
 */
const rows = {
  row: [
    [colors.rose[0], '#EBC6E4'],
    ['#FFFFFF', '#FFF4F8'],
  ],
  'row-own': [[colors.sun[1], colors.sun[3]], ['#FFFBE3', colors.sun[0]], 1],
  'row-1': [[colors.sun[2], colors.sun[4]], [colors.sun[0], colors.sun[1], colors.sun[2]], 1],
  'row-2': [['#A9BEE8', '#7A8CC4'], ['#F4F8FF', '#DCE6FB', '#C2D0F0'], 1],
  'row-3': [['#F2A27C', '#C76B4A'], ['#FFEFE4', '#FFD3B8', '#F8B491'], 1],
};
for (const [n, a] of Object.entries(rows))
  frame(n, 100, 64, [24, 26, 27, 26], row(...a), { pad: [5, 14, 8, 14] });

// ---- title ribbon: satin band in front, tails folded behind
const ribbon = (tones) => (w, h) => {
  // At height 96 the band is 76 high. The tails hang from 14 to 90, and their shadow, 5 lower,
  // ends at 95, still inside the box.
  const band = h - 20;
  // how far the tails jut out, are folded in, and hang lower
  const [reach, fold, drop] = [34, 22, 14];
  // A tail runs 56 in from its end while the band starts at 34, so the 22 between lie behind the
  // band. The last path is the dark triangle that shows below the band where the ribbon turns
  // back.
  const tail = (isRight) => {
    // Counts from the outer end of either tail, so one set of numbers draws both: at width 220,
    // X(17) is 17 on the left and 203 on the right.
    const X = (v) => (isRight ? w - v : v);
    return (
      path(
        `M${X(0)} ${drop}H${X(reach + fold)}V${drop + band}H${X(0)}L${X(17)} ${drop + band / 2}Z`,
        linear([tones[3], tones[4]]),
      ) +
      path(
        `M${X(0)} ${drop}H${X(reach + fold)}V${drop + 5}H${X(3.5)}ZM${X(3)} ${drop + band - 5}H${X(reach + fold)}V${drop + band}H${X(0)}Z`,
        '#fff',
        'fill-opacity=".28"',
      ) +
      path(`M${X(reach)} ${band}H${X(reach + fold)}V${drop + band}Z`, mix(tones[4], colors.shade, 0.35))
    );
  };
  // The tails must come before the band, which hides their inner ends.
  return (
    `<g transform="translate(0 5)" fill-opacity=".2">${path(`M2 ${drop}H${w - 2}L${w - 17} ${drop + band / 2}L${w - 2} ${drop + band}H2L17 ${drop + band / 2}Z`, colors.shade)}</g>` +
    tail(false) +
    tail(true) +
    path(
      `M${reach} 8Q${reach} 0 ${reach + 8} 0H${w - reach - 8}Q${w - reach} 0 ${w - reach} 8V${band}H${reach}Z`,
      linear([mix(tones[1], tones[2], 0.3), [tones[2], 1, 0.45], tones[3]]),
    ) +
    rect(reach, 4.5, w - 2 * reach, 2.5, 0, '#fff', 'fill-opacity=".6"') +
    rect(reach, band - 7, w - 2 * reach, 2.5, 0, '#fff', 'fill-opacity=".4"') +
    rect(reach, 9, w - 2 * reach, band * 0.36, 0, '#fff', 'fill-opacity=".13"')
  );
};
// The side slices of 88 hold the tails and folds, which end at 56, so the middle 44 is what
// stretches. The pad of 62 keeps the content clear of the folds.
frame('ribbon', 220, 96, [0, 88, 0, 88], ribbon(colors.rose), { pad: [0, 62, 20, 62] });
frame('ribbon-gold', 220, 96, [0, 88, 0, 88], ribbon(colors.sun), { pad: [0, 62, 20, 62] });
frame('ribbon-lilac', 220, 96, [0, 88, 0, 88], ribbon(colors.lilac), { pad: [0, 62, 20, 62] });
