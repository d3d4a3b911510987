// Stage 6, the beach festival; a gull is leaving with the song
import {
  at,
  clip,
  cloud,
  GROUND,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  MIDDLE,
  many,
  once,
  oval,
  page,
  path,
  pigeon,
  random,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// Stacks a beach from the horizon to the front: sky, clouds, sea, sand, palms, beach things, deck,
// gull and pigeon, all appended to one string in which later shapes lie on top. Things that stand
// on the sand get their shadow first and themselves second. Shapes needed more than once, such as
// the parasol, are built around an origin and placed by the caller. Glitter, wave positions and
// sand grains use random numbers within fixed limits. The planks of the deck are clipped to the
// same 214 by 53 ellipse as its top, so both need changing together.
page('beach', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#3FC3DE', ['#8FE3EA', 1, 0.24], ['#D8F7F0', 1, 0.42], '#FFF8DC'])) +
    glow(MIDDLE, 470, 330, '#FFFFFF', 0.95, 260) +
    oval(MIDDLE, 420, 92, 92, '#FFFFFF', 'fill-opacity=".6"');
  drawing +=
    cloud(600, 330, 1.2, '#fff', 0.9) +
    cloud(470, 372, 0.7, '#fff', 0.8) +
    cloud(140, 372, 1.1, '#fff', 0.85) +
    cloud(272, 400, 0.6, '#fff', 0.75);
  // sea
  drawing +=
    rect(0, 540, WIDTH, 260, 0, linear(['#5FD3DC', ['#36BFD0', 1, 0.3], ['#6EDDD6', 1, 0.7], '#C4F5E6'])) +
    rect(0, 538, WIDTH, 4, 0, '#fff', 'fill-opacity=".7"') +
    glow(MIDDLE, 600, 190, '#FFFFFF', 0.75, 110) +
    many(30, (i) => {
      // Rows run from y = 550 down to 735.6, which keeps the glitter on the water.
      const y = 550 + i * 6.4;
      // The spread grows with each row, from 26 to 124.6 either side of the middle, so the glitter
      // widens towards the viewer.
      const q = 26 + i * 3.4;
      const x = MIDDLE + random(-q, q);
      const w = random(14, 44) + i;
      // Subtracting half of w centres the strip on x. The corner radius of 1.7 is half the height,
      // which gives round ends.
      return rect(x - w / 2, y, w, 3.4, 1.7, '#fff', `fill-opacity="${round(random(0.45, 0.9))}"`);
    });
  drawing += many(26, (i) => {
    // Multiples of 37 modulo 170 do not repeat within 26 steps, so each wave gets a height of its
    // own between 556 and 725. Only x is random.
    const y = 556 + ((i * 37) % 170);
    const x = random(WIDTH);
    // Waves get longer as they come nearer: 25.12 wide at y = 556 and 72.48 at y = 704.
    const w = 20 + (y - 540) * 0.32;
    return line(`M${round(x)} ${y}q${round(w / 2)} -5 ${round(w)} 0`, '#fff', 3, 'stroke-opacity=".6"');
  });
  drawing +=
    path('M-10 540Q40 500 96 516T196 540Z', linear(['#8FDCB0', '#5FC4A6'])) +
    path('M620 540Q690 504 800 520V540Z', linear(['#8FDCB0', '#5FC4A6']));
  // a whale says hello
  drawing +=
    path('M510 566C512 532 552 526 574 540C588 548 594 560 596 566Z', linear(['#5A8FD8', '#4474C0'])) +
    line('M548 524q-3 -22 -18 -24M548 524q3 -22 18 -24', '#fff', 5, 'stroke-opacity=".95"') +
    oval(532, 553, 3, 3, '#2E3F78') +
    line('M498 568q10 -6 20 0t20 0t20 0t20 0t24 0', '#fff', 4) +
    path(
      'M640 564C640 548 634 538 622 532C634 530 642 534 646 542C650 534 658 530 670 532C658 538 652 548 652 564Z',
      linear(['#5A8FD8', '#4474C0']),
    ) +
    line('M628 566q10 -5 18 0t18 0', '#fff', 3.5);
  // wet edge and sand
  drawing +=
    path('M0 748Q120 716 260 744T520 738T768 742V1152H0Z', '#fff', 'fill-opacity=".85"') +
    path('M0 768Q130 736 270 764T530 758T768 764V1152H0Z', '#EBC993') +
    path(
      'M0 784Q130 754 270 780T530 774T768 782V1152H0Z',
      linear(['#FFE9B8', ['#FFDFA6', 1, 0.4], '#F3BC8C']),
    );
  // Grains start at 810, which is below the whole wavy upper edge of the sand, so none lands in
  // the water.
  drawing += many(60, (i) =>
    oval(random(WIDTH), 810 + random(330), random(1.4, 3), random(1, 2), '#D99E66', 'fill-opacity=".45"'),
  );
  // palms
  const frond = once(
    path(
      'M0 0C40 -46 116 -52 176 4C150 -6 140 -8 132 -8L138 12L116 -8L116 14L96 -10L92 12L74 -10L66 10L52 -8L40 10L32 -4L16 8Z',
      linear(['#7FD69A', '#3FA886'], 'right'),
    ) + line('M4 -2Q80 -44 164 -4', '#C9F5B4', 3, 'stroke-opacity=".8"'),
  );
  // x and y mark the crown, while the trunk ends at a fixed 900. f is 1 or -1 and mirrors the
  // sideways offsets, so the foot is on the left for 1 and on the right for -1; the fronds are
  // mirrored by using 180 - r instead of r. k sizes the fronds only, not the trunk or the nuts.
  // Fronds and nuts come after the trunk to hide its blunt top.
  const palm = (x, y, f, k) =>
    path(
      `M${x - 60 * f} 900C${x - 46 * f} 640 ${x - 50 * f} 420 ${x - 6 * f} ${y}L${x + 14 * f} ${y + 6}C${x - 18 * f} 440 ${x - 12 * f} 650 ${x - 26 * f} 900Z`,
      linear(['#D9A878', '#B97F62']),
    ) +
    many(9, (i) => {
      const t = i / 9;
      const yy = y + 50 + t * 440;
      // The squared term makes the rings follow the bend of the trunk: the offset from x is 16 at
      // the top ring and about 49.6 at the last. For the palm at (66, 206) the first ring starts
      // at (50, 256) and the last near (16.4, 647).
      return line(
        `M${round(x - (50 - 34 * (1 - t) * (1 - t)) * f)} ${round(yy)}q${14 * f} 8 ${26 * f} 0`,
        '#8F5E52',
        3,
        'stroke-opacity=".45"',
      );
    }) +
    [
      [-168, 0.82],
      [-128, 0.95],
      [-84, 0.9],
      [-40, 1],
      [4, 1.05],
      [42, 0.95],
      [150, 0.95],
      [200, 1],
      [232, 0.85],
    ]
      .map(([r, q]) => frond(x, y, k * q, f > 0 ? r : 180 - r, '', 0))
      .join('') +
    oval(x - 9, y + 16, 13, 13, '#C98A5E') +
    oval(x + 13, y + 18, 12, 12, '#A96E52');
  // The second palm mirrors the first, with its foot on the right. Both are added before the
  // parasols, which may therefore cover their trunks.
  drawing += palm(66, 206, 1, 0.92) + palm(706, 168, -1, 0.96);
  // parasols, boards, speakers
  const sun = (x, y, cs, r) =>
    at(
      line('M0 0V220', '#fff', 7) +
        path(
          'M-110 6C-104 -60 -50 -92 0 -92C50 -92 104 -60 110 6Q82 -12 55 6Q28 -12 0 6Q-28 -12 -55 6Q-82 -12 -110 6Z',
          cs[0],
        ) +
        path('M-55 6C-52 -50 -24 -88 0 -92C24 -88 52 -50 55 6Q28 -12 0 6Q-28 -12 -55 6Z', cs[1]) +
        path(
          'M-110 6C-104 -60 -50 -92 0 -92C-40 -84 -84 -50 -92 -4Q-102 -4 -110 6Z',
          '#fff',
          'fill-opacity=".3"',
        ) +
        oval(0, -94, 6, 6, cs[0]),
      x,
      y,
      1,
      r,
    );
  // A parasol's origin is the middle of its lower edge, with a pole of 220 below. Placed at 690 it
  // ends at about 910, next to its shadow at 906, so changing one height means changing the other.
  drawing +=
    oval(110, 906, 120, 12, '#B97A5A', 'fill-opacity=".28"') +
    sun(104, 690, ['#F9788A', '#FFF6EA'], -9) +
    oval(660, 906, 120, 12, '#B97A5A', 'fill-opacity=".28"') +
    sun(672, 690, ['#FFC74A', '#FFF6EA'], 9);
  // The origin is nearer the tail than the tip: the board reaches 150 up and 60 down. Tilting
  // therefore swings the tip much further than the tail.
  const board = (x, y, a, b, r) =>
    at(
      path('M0 -150C30 -110 34 -20 24 60H-24C-34 -20 -30 -110 0 -150Z', linear([a, b])) +
        line('M0 -140V58', '#fff', 5, 'stroke-opacity=".85"') +
        path('M-30 -40Q0 -18 30 -40L29 -16Q0 6 -29 -16Z', '#fff', 'fill-opacity=".85"'),
      x,
      y,
      1,
      r,
    );
  // The tail ends near 846 + 60 = 906. The heap of sand peaks around 898 and must come after the
  // board to bury that end.
  drawing += board(206, 846, '#7FE0D2', '#34B4BE', -7) + path('M156 916Q172 896 206 898T258 916Z', '#FFE6B4');
  // The cones share x = 590, the middle of a box that starts at 548 and is 84 wide. The box ends
  // at 786 + 120 = 906, the centre of its shadow.
  drawing +=
    oval(590, 906, 56, 9, '#B97A5A', 'fill-opacity=".3"') +
    rect(548, 786, 84, 120, 10, linear(['#FFB97A', '#F28C5E'])) +
    rect(548, 786, 84, 8, 4, '#FFE3C0') +
    oval(590, 826, 16, 16, '#FFF1DC') +
    oval(590, 826, 9, 9, '#C9606A') +
    oval(590, 870, 26, 26, '#FFF1DC') +
    oval(590, 870, 16, 16, '#C9606A') +
    oval(590, 870, 6, 6, '#FFF1DC');
  // deck
  drawing +=
    oval(MIDDLE, GROUND + 32, 226, 54, '#A9654E', 'fill-opacity=".28"') +
    path(
      `M${MIDDLE - 214} ${GROUND + 4}V${GROUND + 22}A214 53 0 0 0 ${MIDDLE + 214} ${GROUND + 22}V${GROUND + 4}Z`,
      linear(['#D99A66', ['#F0BC86', 1, 0.4], '#C98458'], 'right'),
    ) +
    oval(MIDDLE, GROUND + 4, 214, 53, linear(['#FFF0D2', '#FBD7A6'])) +
    group(
      many(9, (i) =>
        line(
          `M${MIDDLE - 214 + i * 47.5} 870L${MIDDLE - 214 + i * 47.5 + (i - 4.5) * 10} 992`,
          '#D99E6A',
          2.6,
          'stroke-opacity=".6"',
        ),
      ),
      clip(
        `M${MIDDLE - 214} ${GROUND + 4}A214 53 0 0 1 ${MIDDLE + 214} ${GROUND + 4}A214 53 0 0 1 ${MIDDLE - 214} ${GROUND + 4}Z`,
      ),
    ) +
    glow(MIDDLE, GROUND + 4, 140, '#FFFFFF', 0.95, 32);
  const shell = (x, y, k, color) =>
    at(
      path('M0 12C-22 8 -22 -14 0 -16C22 -14 22 8 0 12Z', color) +
        line('M0 10V-12M-2 10L-11 -8M2 10L11 -8', '#fff', 2.2, 'stroke-opacity=".8"'),
      x,
      y,
      k,
    );
  // A stroke in the fill colour with round joins softens the points and adds 2.5 all round before
  // scaling, so the shape is a little larger than its path.
  const fish = (x, y, k, color, r) =>
    at(
      path(
        'M0 -18L5 -6L18 -5L8 4L11 17L0 9L-11 17L-8 4L-18 -5L-5 -6Z',
        color,
        `stroke="${color}" stroke-width="5" stroke-linejoin="round"`,
      ) +
        oval(0, 0, 2, 2, '#fff') +
        oval(0, -9, 1.6, 1.6, '#fff') +
        oval(8, -2, 1.6, 1.6, '#fff') +
        oval(-8, -2, 1.6, 1.6, '#fff'),
      x,
      y,
      k,
      r,
    );
  // Colours and sizes are set by hand. fish takes a tilt as its last argument, but shell has none.
  drawing +=
    shell(130, 1010, 1, '#FFA9B4') +
    shell(654, 1040, 1.2, '#FF9E8A') +
    fish(92, 1070, 1.1, '#FF8E7A', 12) +
    fish(606, 992, 0.8, '#FFB04E', -14) +
    shell(222, 1084, 0.8, '#C9B4F6') +
    fish(520, 1102, 1, '#F9788A', 30);
  // the gull that steals the song
  drawing += at(
    path('M-6 0C-40 -34 -74 -36 -96 -18C-66 -22 -44 -8 -26 10Z', linear(['#FFFFFF', '#D4E3F0'])) +
      path('M-96 -18C-82 -28 -70 -30 -60 -29L-64 -20C-76 -22 -86 -20 -96 -18Z', '#5A6C94') +
      path('M4 -2C24 -44 58 -58 84 -48C58 -42 40 -20 24 8Z', linear(['#FFFFFF', '#D4E3F0'])) +
      path('M84 -48C68 -55 56 -54 46 -50L52 -40C62 -46 72 -48 84 -48Z', '#5A6C94') +
      path('M-38 16C-24 -4 10 -10 30 -2C40 -10 54 -4 54 6C54 14 44 18 34 16C14 26 -14 26 -54 26Z', '#fff') +
      oval(42, 3, 2.4, 2.4, '#3E4468') +
      path('M53 4L72 9L53 12Z', '#FFB03A') +
      group(
        path('M0 0H40L46 50H6Z', '#FFFDF2') +
          line('M7 12H34M8 21H36M10 30H30', '#8FA6D0', 2.6) +
          oval(30, 40, 4, 3, '#F4627A') +
          line('M33 39V29', '#F4627A', 2),
        'transform="translate(62 8) rotate(12)"',
      ),
    474,
    194,
    0.92,
    -6,
  );
  // The pigeon is joined last and so lies over the deck and everything else near it.
  return drawing + pigeon(256, 898, 1.1);
});
