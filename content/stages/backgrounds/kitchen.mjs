// Stage 14, the kitchen of a cookery show: she took the wrong door in the studio
import {
  at,
  disc,
  GROUND,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  MIDDLE,
  many,
  oval,
  page,
  path,
  pigeon,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// The scene goes from the wall to the things standing in front of it. Many objects rest on others
// only through matching numbers, such as jars on shelves or the pan on the stove, so a change of
// height in one place usually needs the same change in its partner.
page('kitchen', () => {
  // The tile joints are 54 apart both ways, the upright ones from x 6 to 762. Opacity is set on
  // the whole group and not on the lines, because half-clear lines would show brighter dots where
  // they cross.
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#FFE49A', ['#FFF0BE', 1, 0.4], '#FFE3A0'])) +
    group(
      many(15, (i) => line(`M${i * 54 + 6} 0V800`, '#fff', 2.4)) +
        many(15, (i) => line(`M0 ${i * 54 + 30}H768`, '#fff', 2.4)),
      'opacity=".75"',
    ) +
    glow(MIDDLE, 460, 340, '#FFFFFF', 0.95, 400);
  // studio lamps on a bar
  drawing +=
    rect(-10, 34, WIDTH + 20, 12, 5, linear(['#8E93B8', '#5F668E'])) +
    [
      [76, 20],
      [208, 10],
      [566, -10],
      [692, -20],
    ]
      .map(([x, r]) =>
        group(
          glow(0, 96, 90, '#FFFFFF', 0.85, 120) +
            rect(-5, 0, 10, 26, 3, '#5F668E') +
            path('M-26 24H26L38 74H-38Z', linear(['#6E76A0', '#464D78'])) +
            oval(0, 74, 38, 11, '#FFFBE0'),
          `transform="translate(${x} 42) rotate(${r})"`,
        ),
      )
      .join('');
  // shelves with jars, left and right
  const jar = (x, y, w, h, color, lid) =>
    rect(x, y - h, w, h, 7, color) +
    rect(x + 4, y - h + 6, 6, h - 14, 3, '#fff', 'fill-opacity=".6"') +
    rect(x - 2, y - h - 9, w + 4, 12, 4, lid);
  // y is the upper edge of the board, and for jar it is the base, so the same number puts a jar on
  // a shelf. A jar of height 58 at y 300 has its top at 242, and its lid covers 233 to 245,
  // overlapping the glass by 3.
  const shelf = (x, y, w) =>
    rect(x, y, w, 13, 5, linear(['#F7C184', '#D9925A'])) +
    rect(x + 4, y + 13, w - 8, 7, 0, '#B9703E', 'fill-opacity=".18"');
  // The boards begin at -10 or end at 780, so their outer ends fall beyond the picture and they
  // seem to go on past it.
  drawing += shelf(-10, 300, 190) + shelf(-10, 430, 160) + shelf(590, 300, 190) + shelf(620, 430, 160);
  // Jars use y 300 or 430 to match the two shelf heights. The pepper has no base value of its own:
  // its path starts at y 430 and its stalk is a separate line.
  drawing +=
    jar(14, 300, 42, 58, '#FF9E8A', '#E9554E') +
    jar(68, 300, 34, 44, '#A9DE9A', '#5BB070') +
    jar(114, 300, 44, 64, '#FFFFFF', '#F0AE33') +
    jar(12, 430, 36, 50, '#FFD24F', '#E9554E') +
    jar(60, 430, 48, 62, '#BDE4F4', '#5EAEE8') +
    path('M122 430q-10 -26 4 -34q16 8 4 34Z', '#E9554E') +
    line('M126 396v-10', '#5BB070', 4);
  // The plates are stacked from the bottom up, each 9 higher than the last, so a higher plate
  // covers the back of the one below. Each is two ovals 2 apart, and the lower one shows as a rim.
  // The list of colours has one entry per plate, so a fourth plate needs a fourth colour in both
  // lists.
  drawing +=
    jar(612, 300, 44, 62, '#C9B4F4', '#8F7BE8') +
    jar(668, 300, 34, 46, '#FFB4C8', '#E9554E') +
    jar(714, 300, 42, 56, '#A9DE9A', '#F0AE33') +
    [0, 1, 2]
      .map(
        (i) =>
          oval(660, 424 - i * 9, 30, 8, ['#FFFFFF', '#E9F3FB', '#FFFFFF'][i]) +
          oval(660, 422 - i * 9, 30, 7, ['#BDE4F4', '#FFFFFF', '#BDE4F4'][i]),
      )
      .join('') +
    jar(708, 430, 40, 54, '#FF9E8A', '#5BB070');
  // window with a pan of sun
  drawing += at(
    oval(0, 0, 93, 93, '#E9554E') +
      oval(0, -2, 84, 84, linear(['#FFFDF2', '#FFF3D0'])) +
      path(
        'M-60 6C-66 -30 -36 -30 -28 -50C-16 -70 20 -58 30 -44C54 -48 70 -16 56 4C66 34 30 58 6 46C-22 64 -58 42 -60 6Z',
        '#FFFFFF',
      ) +
      oval(0, -4, 27, 26, linear(['#FFD24F', '#F9A83C'])) +
      oval(-9, -13, 8, 6, '#fff', 'fill-opacity=".8"') +
      oval(-9, 0, 2.8, 3.4, '#8A4A2E') +
      oval(9, 0, 2.8, 3.4, '#8A4A2E') +
      line('M-5 7Q0 12 5 7', '#8A4A2E', 2.6) +
      rect(88, -11, 74, 22, 11, linear(['#F4726A', '#C93E4A'])),
    378,
    158,
    0.96,
    -12,
  );
  // counter along the wall
  drawing +=
    rect(-10, 640, WIDTH + 20, 18, 6, linear(['#FFFFFF', '#F3DFC4'])) +
    rect(-10, 658, WIDTH + 20, 150, 0, linear(['#F4685E', '#D9434C'])) +
    many(
      7,
      (i) =>
        rect(12 + i * 108, 676, 96, 116, 9, 'none', 'stroke="#FFA08C" stroke-width="4"') +
        oval(60 + i * 108, 692, 13, 4, '#FFE3A0'),
    ) +
    rect(272, 656, 224, 152, 12, linear(['#FFF6E2', '#F7DDB4'])) +
    rect(290, 690, 188, 96, 12, linear(['#FFDF9E', '#FFF3CE'])) +
    [306, 340, 374, 408, 442].map((x) => oval(x + 10, 674, 7, 7, '#E9554E')).join('') +
    glow(MIDDLE, 700, 170, '#FFFFFF', 0.9, 150);
  // floor of red and white squares
  drawing += rect(0, 806, WIDTH, HEIGHT, 0, linear(['#FFFDF4', '#FFE9D6']));
  // Edges of the floor rows from back to front. Eight edges make seven rows, and the gaps grow
  // from 20 to 96 so that the floor seems to come closer. The first edge must stay equal to the
  // top of the floor at 806.
  const ys = [806, 826, 852, 886, 930, 986, 1056, 1152];
  // Gives the x of column edge c at height y. The edges all aim at one point at y 560, where the
  // distance from the middle becomes 0. Edge 8 is the straight centre line. A square is 118 wide
  // at y 1152 and about 49 at y 806, so sixteen columns still reach 392 to each side at the back,
  // enough for a width of 768.
  const X = (c, y) => round(MIDDLE + ((c - 8) * 118 * (y - 560)) / 592);
  // After slice(1), y is the lower edge of a row and ys[r] its upper edge: row 0 runs from 806 to
  // 826. Squares with an odd c + r return an empty string and let the pale floor show. The dark
  // strip is painted after the squares, so it shades them along the foot of the counter.
  drawing +=
    ys
      .slice(1)
      .map((y, r) =>
        many(16, (c) =>
          (c + r) % 2
            ? ''
            : path(
                `M${X(c, ys[r])} ${ys[r]}H${X(c + 1, ys[r])}L${X(c + 1, y)} ${y}H${X(c, y)}Z`,
                '#F4685E',
                'fill-opacity=".55"',
              ),
        ),
      )
      .join('') +
    rect(
      0,
      806,
      WIDTH,
      16,
      0,
      linear([
        ['#A02E3E', 0.3],
        ['#A02E3E', 0],
      ]),
    );
  // The pairs are offsets from MIDDLE and from a point 4 below GROUND, so the brown spots move
  // with those constants: [-140, 6] lands 140 left of the middle and 10 below GROUND. They are
  // added after the disc, which would otherwise cover them.
  drawing +=
    disc(['#D98A3E', ['#FFD27E', 1, 0.4], '#C9752E'], ['#FFF3CC', '#FFDD94'], '#F2B35A', [], {
      shade: '#8A2E3E',
    }) +
    path(
      `M${MIDDLE - 40} ${GROUND - 34}q30 -14 60 0q14 8 -4 14q-30 8 -56 0q-12 -6 0 -14Z`,
      '#FFF9D9',
      'fill-opacity="0"',
    ) +
    [
      [-140, 6],
      [-96, -22],
      [110, -20],
      [150, 12],
      [70, 34],
      [-60, 36],
    ]
      .map(([x, y]) => oval(MIDDLE + x, GROUND + 4 + y, 15, 5, '#E9A24E', 'fill-opacity=".5"'))
      .join('');
  // left: stove, the pan and the pancake that flew too high
  drawing +=
    oval(86, 930, 130, 14, '#8A2E3E', 'fill-opacity=".28"') +
    rect(-20, 744, 204, 184, 14, linear(['#FFFFFF', '#E6E2EE'])) +
    rect(-24, 734, 214, 18, 7, linear(['#8E93B8', '#5F668E'])) +
    rect(8, 790, 148, 112, 12, '#5F668E') +
    rect(18, 800, 128, 92, 8, linear(['#FFC46A', '#FFE9A8'])) +
    [24, 62, 100, 138].map((x) => oval(x, 770, 8, 8, '#F4685E')).join('') +
    many(3, (i) => oval(82, 876 - i * 14, 36, 10, '#D98A4E') + oval(82, 873 - i * 14, 36, 9, '#FFD592'));
  // The rim oval has a radius of 66, half the 132 that the pan measures at the top, so the two
  // edges meet. The smaller dark oval on it makes the pan look hollow. The handle starts at x 138,
  // inside the rim's end at 142, so no gap opens between them.
  drawing +=
    oval(76, 730, 62, 11, '#464D78') +
    path('M10 706H142L130 732H22Z', linear(['#6E76A0', '#3E446E'])) +
    oval(76, 706, 66, 12, '#7F88B4') +
    oval(76, 706, 56, 8, '#3E446E') +
    rect(138, 698, 88, 13, 6, linear(['#F7C184', '#C9783E']));
  // The dashes of 3 with gaps of 20 trace the flight from just above the pan up to the pancake.
  // Start and end are page coordinates, so moving the pan or the pancake means redrawing the
  // curve. The butter is painted after the pancake it lies on.
  drawing +=
    line('M92 684Q96 470 188 312', '#FFFFFF', 6, 'stroke-dasharray="3 20" stroke-opacity=".95"') +
    at(
      oval(0, 10, 62, 26, '#C9752E') +
        oval(0, 2, 62, 25, linear(['#FFDF9A', '#F2B35A'])) +
        oval(-8, -2, 42, 14, '#FFEDB8', 'fill-opacity=".7"') +
        path('M-14 -10L8 -16L20 -6L-2 2Z', '#FFF6B8') +
        path('M-14 -10L-2 2V9L-14 -2ZM-2 2L20 -6V1L-2 9Z', '#F9D45E') +
        line('M-74 26q-10 10 -6 22M-46 38q-6 10 0 20', '#fff', 5, 'stroke-opacity=".9"'),
      204,
      252,
      0.9,
      -16,
    );
  // right: bowl and eggs, the camera that keeps filming
  drawing +=
    oval(664, 936, 92, 12, '#8A2E3E', 'fill-opacity=".28"') +
    line('M664 800L608 932M664 800L720 932M664 800V926', '#464D78', 9) +
    rect(596, 690, 128, 92, 14, linear(['#7F88B4', '#464D78'])) +
    rect(604, 698, 112, 14, 6, '#fff', 'fill-opacity=".3"') +
    path('M598 708L556 690V782L598 764Z', linear(['#5F668E', '#343A62'])) +
    oval(556, 736, 12, 46, '#BDE4F4') +
    oval(554, 728, 5, 18, '#fff') +
    oval(634, 674, 28, 28, '#5F668E') +
    oval(690, 674, 28, 28, '#5F668E') +
    oval(634, 674, 12, 12, '#FFE49A') +
    oval(690, 674, 12, 12, '#FFE49A') +
    rect(640, 782, 48, 22, 5, '#343A62') +
    oval(704, 760, 8, 8, '#FF4E5E') +
    glow(704, 760, 24, '#FF4E5E', 0.8);
  // The cap is placed by hand, 28 right of and 48 above the pigeon's point. In the haunted scene,
  // where the pigeon is called with a 1 after its scale, the hat sits to the left instead, so a
  // change of that argument calls for a new cap position.
  return (
    drawing +
    pigeon(222, 884, 1.12) +
    at(
      path('M-15 0Q-26 -14 -12 -22Q-4 -34 8 -24Q24 -24 15 0Z', '#FFFFFF') +
        rect(-14, -4, 29, 9, 3, '#F3E6EE'),
      250,
      836,
      0.95,
      6,
    )
  );
});
