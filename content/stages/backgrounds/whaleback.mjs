// Stage 30, the sea of stars: the whale carries the stage, the moon is a pancake
import {
  at,
  clip,
  disc,
  GROUND,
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
  radial,
  random,
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// One string grows from back to front: sky, moon, sea, boats, whale, stage, birds. The whale and
// the lights of the stage are placed relative to GROUND and move with it, while sky, moon, sea and
// boats have fixed heights.
page('whaleback', () => {
  let drawing =
    rect(
      0,
      0,
      WIDTH,
      HEIGHT,
      0,
      linear(['#1C0F52', ['#45208E', 1, 0.25], ['#8A3FB4', 1, 0.48], ['#E477B4', 1, 0.66], '#FFC08E']),
    ) +
    many(110, () =>
      oval(
        random(WIDTH),
        random(4, 700),
        random(0.9, 2.8),
        null,
        '#fff',
        `fill-opacity="${round(random(0.4, 1))}"`,
      ),
    );
  // river of stars
  drawing +=
    group(
      oval(
        0,
        0,
        620,
        120,
        radial([
          ['#FFD9F6', 0.55],
          ['#BFA8FF', 0.3, 0.5],
          ['#BFA8FF', 0],
        ]),
      ) +
        oval(
          60,
          10,
          400,
          50,
          radial([
            ['#FFFFFF', 0.5],
            ['#FFFFFF', 0],
          ]),
        ),
      'transform="translate(384 250) rotate(-36)"',
    ) +
    many(70, (i) => {
      const t = random();
      const x = -20 + 808 * t;
      // Follows the tilted band from the lower left to the upper right. The sine bends the line
      // and the random part spreads the stars by up to 70 to either side. At t 0.5 a star has x
      // 384 and y about 322, before the spread.
      const y = 560 - 560 * t + 70 * Math.sin(t * 5) + random(-70, 70);
      return star(
        x,
        y,
        random(3, 8),
        ['#FFFFFF', '#FFE9A8', '#BFE6FF', '#FFC9F0'][i % 4],
        round(random(0.6, 1)),
      );
    });
  // the pancake moon, one bite gone
  const edge = 'M580 240Q556 266 570 290Q540 296 550 324Q532 340 550 360Q556 388 600 392';
  // The area that stays: a frame around the whole moon, without the strip to the right of `edge`
  // between y 240 and 392. It has to be wider than the moon, or the clip would cut the rim
  // elsewhere, too.
  const bite = `${edge}H700V700H80V100H700V240Z`;
  const my = 388;
  const r = 204;
  // The whole pancake, still without a bite: a rim 10 wider than the face, a paler middle, brown
  // spots, sprinkles and a glow. Each sprinkle turns by 40 degrees more than the one before,
  // around its own corner.
  let m =
    oval(MIDDLE, my, r + 10, r + 10, '#D9883E') +
    oval(MIDDLE, my, r, r, linear(['#FFE9A8', ['#FFD98A', 1, 0.5], '#F6B65C'])) +
    oval(MIDDLE - 8, my - 10, r - 26, r - 26, '#FFF0BE', 'fill-opacity=".75"') +
    [
      [280, 300, 20, 13],
      [320, 480, 24, 15],
      [470, 500, 20, 13],
      [262, 420, 15, 10],
      [430, 250, 15, 10],
      [500, 420, 13, 9],
    ]
      .map(([x, y, a, b]) => oval(x, y, a, b, '#E9A24E', 'fill-opacity=".5"'))
      .join('') +
    [
      [300, 258, '#6DC27E'],
      [464, 304, '#6DC27E'],
      [290, 516, '#F4627A'],
      [500, 470, '#6DC27E'],
      [236, 350, '#F4627A'],
      [430, 540, '#F4627A'],
    ]
      .map(([x, y, color], i) => rect(x, y, 17, 7, 3.5, color, `transform="rotate(${i * 40} ${x} ${y})"`))
      .join('') +
    glow(MIDDLE, my + 40, 190, '#FFFFFF', 0.95, 230);
  // The bite cuts all layers at once. Its edge is then drawn with a clip of its own, the circle of
  // the rim, because `edge` starts outside the moon and would stick out into the sky. The six
  // crumbs are not clipped: they fly off to the upper right and shrink from 5 to 2.5.
  m =
    group(m, clip(bite)) +
    group(
      line(edge, '#D9883E', 8) + line(edge, '#FFF0BE', 3),
      clip(
        `M${MIDDLE - r - 10} ${my}a${r + 10} ${r + 10} 0 1 0 ${2 * r + 20} 0a${r + 10} ${r + 10} 0 1 0 ${-2 * r - 20} 0Z`,
      ),
    ) +
    many(6, (i) => oval(584 + i * 13, 268 - i * 12 + (i % 2) * 16, 5 - i * 0.5, 4 - i * 0.4, '#FFD98A'));
  // Everything in `m` uses coordinates from before this scaling. The centre at 384, 388 lands at
  // about 385, 300, where the first glow sits, and the rim grows from 214 to about 257.
  drawing +=
    glow(MIDDLE, 300, 430, '#FFE08A', 0.8) +
    group(m, 'transform="translate(-76 -166) scale(1.2)"') +
    glow(MIDDLE, 430, 210, '#FFFFFF', 0.7, 240);
  // sea of light
  drawing +=
    path(
      'M0 700Q190 670 384 696T768 692V1152H0Z',
      linear(['#FF9EB4', ['#9A5FD4', 1, 0.25], ['#4A3FB0', 1, 0.6], '#1F1F70']),
    ) +
    glow(MIDDLE, 730, 300, '#FFE9C4', 0.85, 80) +
    many(46, (i) => {
      const y = 716 + random(420);
      const x = random(WIDTH);
      const w = random(20, 64);
      // Two of three glints are warm, every third is blue.
      return line(
        `M${round(x)} ${round(y)}h${round(w)}`,
        i % 3 ? '#FFD9A8' : '#BFE6FF',
        3,
        `stroke-opacity="${round(random(0.3, 0.75))}"`,
      );
    });
  // boats with the friends and their lights
  const boat = (x, y, k, f, color, who) =>
    at(
      oval(0, 17, 70, 8, '#FFD9A8', 'fill-opacity=".5"') +
        who +
        path('M-62 -8H62Q52 20 30 20H-30Q-52 20 -62 -8Z', linear([color, '#7A3F9E'])) +
        line('M-60 -8H60', '#fff', 4),
      x,
      y,
      k,
      0,
      f,
    );
  // Draws one passenger in the boat's own coordinates, with a raised light to the right. An `h` of
  // 1 adds two round tufts and 2 adds long hair; without it the head stays plain. The body ends at
  // y -6, below the boat's edge at -8, so the hull, which is painted later, covers its lower end.
  const head = (x, color, s2, h) =>
    oval(x, -30, 16, 17, color) +
    path(`M${x - 17} -6Q${x - 15} -18 ${x} -18Q${x + 15} -18 ${x + 17} -6Z`, s2) +
    (h === 1
      ? oval(x - 13, -46, 8, 8, color) + oval(x + 13, -46, 8, 8, color)
      : h === 2
        ? path(`M${x - 17} -34Q${x - 24} -12 ${x - 15} -8H${x + 15}Q${x + 24} -12 ${x + 17} -34Z`, color)
        : '') +
    line(`M${x + 16} -14L${x + 24} -40`, s2, 6) +
    glow(x + 25, -52, 20, '#FFF3A0', 1) +
    line(`M${x + 24} -42L${x + 26} -60`, '#FFF9D2', 6);
  drawing +=
    boat(
      104,
      752,
      0.95,
      0,
      '#F4718E',
      head(-26, '#E98A3E', '#F4525A', 1) + head(22, '#B9C8F4', '#5A7FD0', 2),
    ) +
    boat(662, 748, 0.95, 1, '#7ED8C4', head(-26, '#E0456E', '#8C74E4', 2) + head(22, '#7A4A3E', '#5BB09A'));
  // the whale under her feet
  const wy = GROUND + 22;
  // The outline starts at the head on the left, follows the back to the tail and returns along the
  // belly. At x 384 the back lies at wy - 30, which is 8 above GROUND. Its first two curves are
  // written out again for the bright line on the back, so a change here has to be made there, too.
  const wb = `M26 ${wy + 70}C20 ${wy - 10} 150 ${wy - 42} 384 ${wy - 30}C560 ${wy - 24} 640 ${wy - 4} 684 ${wy + 22}C712 ${wy + 10} 716 ${wy - 26} 700 ${wy - 58}C740 ${wy - 52} 752 ${wy - 26} 744 ${wy + 4}C764 ${wy - 8} 790 ${wy - 2} 800 ${wy + 12}C780 ${wy + 54} 736 ${wy + 70} 690 ${wy + 70}C640 ${wy + 140} 520 ${wy + 186} 330 ${wy + 180}C140 ${wy + 174} 34 ${wy + 140} 26 ${wy + 70}Z`;
  // The outline serves as shadow, body and clip. The belly and some of the stars reach beyond it,
  // and the clip cuts them off. The stars use remainders instead of random numbers, so their
  // places are fixed: star 10 has x 60 + 830 % 640 = 250 and y wy - 20 + 470 % 110 = wy + 10.
  drawing +=
    group(path(wb, '#1F1F70', 'fill-opacity=".35"'), 'transform="translate(0 16)"') +
    path(wb, linear(['#8FD4FF', ['#5F8FF4', 1, 0.4], '#4A54C8'])) +
    group(
      path(
        `M20 ${wy + 96}Q200 ${wy + 130} 420 ${wy + 108}Q340 ${wy + 200} 160 ${wy + 200}Q40 ${wy + 180} 20 ${wy + 96}Z`,
        '#F2FAFF',
      ) +
        many(6, (i) =>
          line(
            `M${70 + i * 44} ${wy + 112 + i * 2}Q${90 + i * 42} ${wy + 150} ${130 + i * 38} ${wy + 178}`,
            '#A9C8F0',
            4,
          ),
        ) +
        many(40, (i) =>
          star(60 + ((i * 83) % 640), wy - 20 + ((i * 47) % 110), 3 + (i % 4) * 1.5, '#FFFFFF', 0.9),
        ),
      clip(wb),
    ) +
    line(
      `M26 ${wy + 70}C20 ${wy - 10} 150 ${wy - 42} 384 ${wy - 30}C560 ${wy - 24} 640 ${wy - 4} 684 ${wy + 22}`,
      '#E9FBFF',
      5,
    );
  // Painted outside the clipped group, so the fin may hang out below the belly: it reaches wy +
  // 192.
  drawing +=
    oval(112, wy + 66, 13, 15, '#22226E') +
    oval(116, wy + 61, 5, 5.5, '#fff') +
    line(`M44 ${wy + 100}Q74 ${wy + 118} 108 ${wy + 106}`, '#22226E', 5, 'stroke-opacity=".75"') +
    oval(142, wy + 88, 17, 9, '#FF9EC4', 'fill-opacity=".85"') +
    path(`M330 ${wy + 120}Q340 ${wy + 180} 420 ${wy + 192}Q440 ${wy + 150} 400 ${wy + 108}Z`, '#4A6FE0');
  drawing +=
    disc(
      ['#E9A94A', ['#FFF0B4', 1, 0.4], '#DA9440'],
      ['#FFFFFF', '#FFF3DC'],
      '#F4718E',
      ['#FFC24E', '#B79CF0', '#F4718E', '#7EC4F4'],
      { rx: 206, ry: 50, height: 16, shade: '#22226E', opacity: 0.35 },
    ) +
    many(19, (i) => {
      // Angles between 0 and half a turn give the front half of the rim only, from left to right.
      // Light 9 has a quarter turn and sits at MIDDLE, GROUND + 64. The radii 206 and 50 repeat
      // `rx` and `ry` of the disc and have to change with them.
      const a = (Math.PI * (i + 0.5)) / 19;
      return (
        glow(MIDDLE - 206 * Math.cos(a), GROUND + 14 + 50 * Math.sin(a), 15, '#FFF3B8', 1) +
        oval(MIDDLE - 206 * Math.cos(a), GROUND + 14 + 50 * Math.sin(a), 4.6, 4.6, '#FFFDF0')
      );
    });
  // spray of notes; all twelve pigeons have come
  drawing +=
    line('M176 888q-4 -60 -44 -62M176 888q2 -66 44 -66M176 888v-74', '#E9FBFF', 8, 'stroke-opacity=".9"') +
    note(118, 804, 0.8, '#FFF3A0', -10) +
    note(172, 786, 0.9, '#FFFFFF', 4, 1) +
    note(236, 796, 0.8, '#FFC9F0', 10);
  // Drawn around the origin with the beak to the right. The grey wing comes before the white one,
  // which overlaps it.
  const bird = (x, y, k, f, r) =>
    at(
      path('M-30 4Q-8 -10 10 -6Q16 -16 26 -12Q30 -6 24 0Q10 14 -14 10Z', '#FFFFFF') +
        path('M-6 -4Q-20 -40 -46 -44Q-40 -14 -18 0Z', '#DDE3F4') +
        path('M4 -5Q4 -38 -16 -54Q-24 -22 -10 -2Z', '#FFFFFF') +
        path('M26 -9L34 -6L26 -4Z', '#F7A24C') +
        oval(22, -8, 1.8, 1.8, '#4B3A5E') +
        path('M14 0L6 -5V6ZM14 0L22 -3V6Z', '#F4627A'),
      x,
      y,
      k,
      r,
      f,
    );
  // Each row holds the arguments of `bird` in order: x, y, scale, `f` and angle. Birds left of the
  // middle have 0 for `f`, those right of it 1. These are eleven; the twelfth is the pigeon added
  // at the end.
  drawing += [
    [90, 250, 0.9, 0, -10],
    [150, 180, 0.8, 0, -6],
    [60, 360, 0.8, 0, 0],
    [222, 116, 0.7, 0, -12],
    [330, 70, 0.7, 0, -4],
    [690, 230, 0.9, 1, 10],
    [626, 158, 0.8, 1, 6],
    [716, 350, 0.8, 1, 0],
    [548, 100, 0.7, 1, 10],
    [450, 60, 0.65, 1, 4],
    [164, 300, 0.6, 0, 4],
  ]
    .map((a) => bird(...a))
    .join('');
  // Comes last, so it stands in front of everything else.
  return drawing + pigeon(620, 938, 1.15, 1);
});
