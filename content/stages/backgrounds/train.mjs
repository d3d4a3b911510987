// Stage 11, the station: nobody wants to leave a train whose stops are sung
import {
  at,
  clip,
  cloud,
  disc,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  MIDDLE,
  many,
  note,
  oval,
  page,
  path,
  pigeon,
  rays,
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// The scene is layered from the sky through roof, fields and carriage to the platform, the round
// ground and the luggage, all in one SVG string. Windows, door and wheels have literal positions
// on the carriage, so changing its height or place means moving them by hand.
page('train', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#BFE6F2', ['#E6F6EE', 1, 0.3], '#FFF4D6'])) +
    glow(MIDDLE, 250, 380, '#FFFFFF', 0.8) +
    cloud(120, 262, 0.8, '#fff', 0.9) +
    cloud(640, 250, 0.9, '#fff', 0.9);
  // glass roof on iron arches
  drawing +=
    path(`M0 0H${WIDTH}V150Q${MIDDLE} -10 0 150Z`, linear(['#8CCFC4', '#BDE8DC'])) +
    many(17, (i) =>
      line(
        `M${i * 48} 0V${round(150 - 158 * 2 * (i / 16) * (1 - i / 16) * 1)}`,
        '#E9FBF4',
        3,
        'stroke-opacity=".6"',
      ),
    ) +
    line(`M-10 154Q${MIDDLE} -10 ${WIDTH + 10} 154`, '#3F8F88', 15) +
    line(`M-10 149Q${MIDDLE} -15 ${WIDTH + 10} 149`, '#8FDACB', 4) +
    many(7, (i) => {
      const t = (i + 0.5) / 7;
      const x = WIDTH * t;
      // This is the height of the iron arch itself: a quadratic curve with ends at 154 and its
      // control point at -10 gives 154 - 2 * 164 * t * (1 - t). At the middle lamp t is 0.5 and y
      // is 72, and the 9 added below hangs the lamp under the beam. Changing the arch's numbers
      // means changing 154 and 328 here.
      const y = 154 - 328 * t * (1 - t);
      return oval(x, y + 9, 7, 5, '#FFF3B8') + glow(x, y + 12, 30, '#FFF3B8', 0.8);
    });
  // fields of rape behind the train
  drawing +=
    path('M0 366Q180 300 400 342T768 326V520H0Z', '#FFE47A') +
    path('M0 390Q220 340 460 376T768 366V520H0Z', '#F8D04E');
  // the carriage
  const top = 372;
  const foot = 806;
  // All the strips run from -10 to WIDTH + 10, so the carriage has no visible ends. The white
  // strip at 632 covers the joint where the red half begins at 640, and the yellow one at top + 34
  // covers the joint between roof and wall. Only the pieces tied to top and foot follow those two
  // values.
  drawing +=
    path(
      `M-10 ${top + 40}Q-10 ${top} 60 ${top}H${WIDTH - 60}Q${WIDTH + 10} ${top} ${WIDTH + 10} ${top + 40}Z`,
      linear(['#FFFFFF', '#F3D3C6']),
    ) +
    rect(-10, top + 36, WIDTH + 20, foot - top - 36, 0, linear(['#FFFBEE', ['#FFF3DA', 1, 0.5], '#FBE5C2'])) +
    rect(-10, 640, WIDTH + 20, foot - 640, 0, linear(['#F77E72', '#DC4B55'])) +
    rect(-10, 632, WIDTH + 20, 12, 0, '#FFFFFF') +
    rect(-10, 652, WIDTH + 20, 5, 0, '#F7C95A') +
    rect(-10, top + 34, WIDTH + 20, 9, 0, '#F7C95A') +
    rect(-10, foot - 14, WIDTH + 20, 20, 0, '#9A2F48');
  // Ears are a group of their own, added before the head so that the head hides where they begin.
  // A value of 1 gives pointed ears, 2 long ones, and any other value round ones. Both groups take
  // the same x, y and k and would drift apart if only one were changed.
  const face = (x, y, k, skin, hair, ears) =>
    at(
      ears === 1
        ? path('M-24 -16L-20 -40L-4 -26ZM24 -16L20 -40L4 -26Z', hair)
        : ears === 2
          ? path('M-14 -20Q-24 -62 -10 -62Q0 -60 -4 -22ZM14 -20Q24 -62 10 -62Q0 -60 4 -22Z', hair)
          : oval(-22, -20, 10, 10, hair) + oval(22, -20, 10, 10, hair),
      x,
      y,
      k,
    ) +
    at(
      oval(0, 0, 27, 24, hair) +
        oval(0, 5, 21, 17, skin) +
        oval(-8, 3, 2.6, 3.2, '#4B3A5E') +
        oval(8, 3, 2.6, 3.2, '#4B3A5E') +
        oval(-13, 10, 4, 2.4, '#FF9EB4', 'fill-opacity=".8"') +
        oval(13, 10, 4, 2.4, '#FF9EB4', 'fill-opacity=".8"') +
        line('M-4 10Q0 15 4 10', '#4B3A5E', 2),
      x,
      y,
      k,
    );
  // Each entry is spread into the last three parameters of face, so the order skin, hair, ears
  // matters. There is one entry for each window below; a fifth window without a guest would throw,
  // because undefined cannot be spread into a call.
  const guests = [
    ['#FFFFFF', '#F3C48C', 1],
    ['#FFFFFF', '#E6E0F4', 2],
    ['#FFF3E2', '#B98A6A', 0],
    ['#FFFFFF', '#8E93B8', 1],
  ];
  // The gap between 140 and 500 leaves room for the door. Faces sit 9 left or right of the
  // window's centre by turns, at x + 50 and x + 68. The sill is added after the face and hides it
  // from 584 down, and the curtains follow so that they hang in front. The clip repeats the glass
  // outline, 118 by 148 with corners of 20, and has to change with it.
  drawing += [10, 140, 500, 630]
    .map(
      (x, i) =>
        rect(x - 5, 444, 128, 158, 24, '#E9C998') +
        rect(x, 449, 118, 148, 20, linear(['#BFE9F6', '#FFF3CF'])) +
        group(
          face(x + 59 + (i % 2 ? 9 : -9), 566, 1.15, ...guests[i]) +
            rect(x, 584, 118, 20, 0, '#C98B6A') +
            path(
              `M${x} 449H${x + 26}Q${x + 24} 520 ${x} 540ZM${x + 118} 449H${x + 92}Q${x + 94} 520 ${x + 118} 540Z`,
              '#6CC7B4',
              'fill-opacity=".9"',
            ),
          clip(
            `M${x} 469a20 20 0 0 1 20 -20h78a20 20 0 0 1 20 20V577a20 20 0 0 1 -20 20h-78a20 20 0 0 1 -20 -20Z`,
          ),
        ) +
        line(`M${x + 34} 458L${x + 20} 500`, '#fff', 6, 'stroke-opacity=".7"'),
    )
    .join('');
  // open door: warm light, the seat of the singing announcer
  drawing +=
    rect(282, 424, 204, 376, 22, '#F7C95A') +
    rect(290, 432, 188, 368, 16, linear(['#FFF9E2', ['#FFFFFF', 1, 0.5], '#FFF1CC'])) +
    glow(MIDDLE, 600, 200, '#FFFFFF', 0.95, 230) +
    rect(330, 396, 108, 34, 12, linear(['#F4798A', '#E0607A'])) +
    note(372, 419, 0.5, '#fff') +
    note(396, 419, 0.5, '#fff', 0, 1) +
    rect(274, 792, 220, 18, 6, linear(['#FFFFFF', '#C7DED8'])) +
    oval(302, 640, 4, 26, '#E9C998') +
    oval(466, 640, 4, 26, '#E9C998');
  // wheels, rails, edge of the platform
  drawing +=
    rect(0, 806, WIDTH, 56, 0, '#4A5E78') +
    [60, 150, 618, 708]
      .map(
        (x) =>
          oval(x, 828, 30, 30, '#2F3F5E') + oval(x, 828, 17, 17, '#8FA6BE') + oval(x, 828, 6, 6, '#2F3F5E'),
      )
      .join('') +
    rect(0, 854, WIDTH, HEIGHT, 0, linear(['#F4E3CC', ['#EBCDB4', 1, 0.4], '#CFA69C'])) +
    rect(0, 850, WIDTH, 10, 0, '#FFFFFF') +
    rect(0, 868, WIDTH, 14, 0, '#FFD24F') +
    many(32, (i) => oval(i * 24 + 12, 875, 5, 3, '#F0AE33')) +
    rays(884, MIDDLE, 590, 128, '#fff', 2, 'stroke-opacity=".5"') +
    line('M0 928H768M0 990H768M0 1076H768', '#fff', 2, 'stroke-opacity=".4"');
  // clock and the loudspeaker that sings
  drawing +=
    line('M196 96V150M196 96', '#3F8F88', 6) +
    oval(196, 194, 46, 46, '#3F8F88') +
    oval(196, 193, 39, 39, linear(['#FFFFFF', '#FFF6DC'])) +
    many(12, (i) =>
      oval(
        196 + 31 * Math.sin((i * Math.PI) / 6),
        193 - 31 * Math.cos((i * Math.PI) / 6),
        i % 3 ? 1.8 : 3.2,
        null,
        '#5A7E8E',
      ),
    ) +
    line('M196 193V170M196 193L214 202', '#2F5F6E', 4.4) +
    oval(196, 193, 4, 4, '#F4627A');
  // The horn opens to the left, so the notes run leftwards from 474 to 294 and shrink from 1.1 to
  // 0.85 as they get further from it.
  drawing +=
    line('M574 84V166', '#3F8F88', 6) +
    at(
      path('M0 -11L-52 -32V32L0 11Z', linear(['#FFFFFF', '#BFDCD6'])) +
        oval(-52, 0, 11, 32, linear(['#6CC7B4', '#2F7F7C'])) +
        rect(-4, -13, 20, 26, 6, '#3F8F88'),
      578,
      186,
    ) +
    note(474, 190, 1.1, '#F4627A', -8) +
    note(420, 144, 1, '#F2A63C', 10, 1) +
    note(350, 184, 0.95, '#3FA99C', -6) +
    note(294, 150, 0.85, '#8F7BE8', 8);
  // Only colours are passed here, so the position of the disc is settled in brush.mjs. It comes
  // after the platform, whose paving would otherwise be painted over it.
  drawing += disc(
    ['#3FA093', ['#8FDACB', 1, 0.4], '#2F8A84'],
    ['#FFFFFF', '#E6F6EE'],
    '#6CC7B4',
    ['#F7C95A', '#6CC7B4'],
    { shade: '#7A4A4A' },
  );
  // luggage left, lunch trolley right
  const bag = (x, y, w, h, color, d, k = 0) =>
    line(`M${x + w * 0.36} ${y}v-13h${w * 0.28}v13`, d, 6) +
    rect(x, y, w, h, 11, linear([color, d])) +
    rect(x + 6, y + 6, w - 12, 6, 3, '#fff', 'fill-opacity=".45"') +
    rect(x + w * 0.2, y, 9, h, 0, '#fff', 'fill-opacity=".35"') +
    rect(x + w * 0.8 - 9, y, 9, h, 0, '#fff', 'fill-opacity=".35"') +
    (k
      ? star(x + w / 2, y + h / 2, 14, '#fff')
      : path(
          `M${x + w / 2} ${y + h / 2 + 13}q-22 -14 -12 -23q8 -5 12 5q4 -10 12 -5q10 9 -12 23Z`,
          '#fff',
          'fill-opacity=".9"',
        ));
  // The stack depends on order: the first bag's handle rises to 837, and the second bag, added
  // after it and ending at 848, hides it. The first and third bags both end at 934, just above the
  // centre of their shadow. The last argument chooses the emblem, a star for 1 and a heart when it
  // is left out.
  drawing +=
    oval(112, 936, 122, 13, '#7A4A4A', 'fill-opacity=".25"') +
    bag(20, 850, 128, 84, '#FFB08A', '#E9785E') +
    bag(40, 782, 94, 66, '#8FC6F4', '#5B95D8', 1) +
    bag(152, 862, 66, 72, '#FFD970', '#F0AE33', 1);
  // The boxes end at 806, exactly on the upper shelf, and the white rolls end at 873, just above
  // the lower one at 874. The colour list is indexed by i, so a fourth box needs a fourth colour.
  drawing +=
    oval(674, 944, 104, 12, '#7A4A4A', 'fill-opacity=".25"') +
    line('M594 926V812M754 926V812', '#B98A6A', 8) +
    rect(584, 806, 182, 14, 6, '#FFF3DD') +
    rect(588, 874, 174, 14, 6, '#FFF3DD') +
    many(
      3,
      (i) =>
        rect(598 + i * 54, 782, 46, 24, 6, ['#5B95D8', '#6CC7B4', '#F7C95A'][i]) +
        rect(598 + i * 54, 776, 46, 10, 5, '#fff'),
    ) +
    many(
      4,
      (i) => oval(612 + i * 40, 862, 16, 11, '#FFFFFF') + rect(606 + i * 40, 860, 12, 13, 2, '#3A4A66'),
    ) +
    oval(606, 932, 12, 12, '#4A5E78') +
    oval(742, 932, 12, 12, '#4A5E78');
  // The pigeon is set on the third bag, whose top is at 862 and whose centre is at x 185. Its cap
  // has separate coordinates, so moving the bag means moving all three.
  return (
    drawing +
    pigeon(186, 860, 1.15) +
    at(
      path('M-13 0Q-14 -11 0 -12Q14 -11 13 0Z', '#F4627A') +
        rect(-14, -3, 34, 5, 2.5, '#B93A62') +
        oval(0, -7, 3, 3, '#FFD24F'),
      212,
      812,
      1,
      4,
    )
  );
});
