// Stage 12, the bamboo wood: who sings here must not wake the pandas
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

// Layers a misty wood from far to near: sky, hills, faint stalks, strong stalks, leaves, ground,
// stage, pandas and pigeon. Each step appends to `drawing`, and whatever is appended later covers
// what came before. The ground depends on this, as it hides the feet of the stalks. Two leaf
// stamps are made once and reused for the canopy, the loose leaves and the ring on the stage,
// while one head and one row of Zs serve the pandas in different places.
page('bamboo', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#CDEBA6', ['#E9F7C6', 1, 0.3], ['#FBFCE3', 1, 0.6], '#E3F2BC'])) +
    glow(MIDDLE, 380, 420, '#FFFFF0', 1) +
    oval(MIDDLE, 396, 216, 216, '#FFFFFF', 'fill-opacity=".5"') +
    oval(MIDDLE, 396, 184, 184, '#FFFDE6', 'fill-opacity=".9"');
  // hills in the mist, a hut
  drawing +=
    path('M0 640Q120 470 250 560T470 520T768 600V840H0Z', '#BFE0A8', 'fill-opacity=".65"') +
    path('M0 700Q160 570 330 656T768 640V840H0Z', '#A3D196', 'fill-opacity=".7"') +
    glow(MIDDLE, 640, 300, '#FFFFF2', 0.95, 180);
  // Grows a stalk upwards from y = 860 in segments of height seg. The count is rounded up, so the
  // stalk climbs at least 1000 and leaves the page at the top: seg 140 gives 8 segments, seg 144
  // gives 7. The colour d shades both sides and `color` lights the stalk left of its middle.
  const stalk = (x, w, color, d, seg, lean = 0, o = 1) =>
    group(
      many(Math.ceil(1000 / seg), (i) => {
        const y = 860 - i * seg;
        // Each segment starts where the one below ended: its top edge is shifted by lean, which is
        // the next x0. The top also stops 3 short of the next joint, where the pale ring is laid,
        // and the sides bend in by 2 for a waist.
        const x0 = x + lean * i;
        return (
          path(
            `M${round(x0 - w / 2)} ${y}Q${round(x0 - w / 2 + 2 + lean / 2)} ${round(y - seg / 2)} ${round(x0 - w / 2 + lean)} ${round(y - seg + 3)}H${round(x0 + w / 2 + lean)}Q${round(x0 + w / 2 - 2 + lean / 2)} ${round(y - seg / 2)} ${round(x0 + w / 2)} ${y}Z`,
            linear([d, [color, 1, 0.35], d], 'right'),
          ) + rect(x0 - w / 2 - 2, y - 4, w + 4, 6, 3, '#FFFFFF', 'fill-opacity=".55"')
        );
      }),
      `opacity="${o}"`,
    );
  // Thin and mostly transparent, these must come before the stronger stalks to stay behind them.
  // Each row holds x, width, lean and opacity.
  drawing += [
    [230, 15, -1, 0.4],
    [282, 11, 1, 0.28],
    [500, 12, -1, 0.3],
    [556, 16, 1, 0.42],
  ]
    .map(([x, w, l, o]) => stalk(x, w, '#A9DB7E', '#7CBF6A', 108, l, o))
    .join('');
  // Leans mirror each other on the two sides. The segment heights all differ, so above the foot
  // the first joints of neighbouring stalks do not line up.
  drawing +=
    stalk(182, 24, '#A6DC6C', '#6DB55A', 122, -1.5, 0.85) +
    stalk(600, 24, '#A6DC6C', '#6DB55A', 126, 1.5, 0.85) +
    stalk(34, 40, '#8ED05E', '#4E9E50', 140, 2) +
    stalk(116, 32, '#B4E070', '#62AE54', 128, -2) +
    stalk(734, 40, '#8ED05E', '#4E9E50', 144, -2) +
    stalk(660, 32, '#B4E070', '#62AE54', 132, 2);
  const leaf = (color, d) =>
    once(
      path('M0 0Q10 -13 52 -4Q20 10 0 0Z', color) +
        path('M0 0Q-2 -18 34 -38Q20 -8 0 0Z', d) +
        path('M0 0Q16 8 36 34Q4 24 0 0Z', d) +
        path('M0 0Q-14 -6 -30 -26Q-4 -20 0 0Z', color),
    );
  const l1 = leaf('#7CC860', '#5BB058');
  const l2 = leaf('#A9DC6E', '#8ACB62');
  // Each row places two tufts, one on the left and one at WIDTH - x, 12 lower. The parity of i
  // swaps the two colours between the sides: row 0 puts l1 on the left and l2 on the right.
  drawing += [
    [20, 90, 1.9, 10],
    [130, 54, 1.7, 30],
    [70, 190, 1.7, -10],
    [196, 130, 1.4, 20],
    [160, 250, 1.3, 10],
    [40, 320, 1.5, 0],
    [206, 40, 1.5, 40],
    [270, 70, 1.1, 30],
    [120, 420, 1.1, -20],
  ]
    .map(
      ([x, y, k, r], i) => (i % 2 ? l2 : l1)(x, y, k, r) + (i % 2 ? l1 : l2)(WIDTH - x, y + 12, k, r, '', 1),
    )
    .join('');
  // Rows are spread into l2, so their order must follow its arguments. Passing l2 straight to map
  // would hand it the row as x and the index as y.
  drawing += [
    [262, 250, 0.5, 70],
    [496, 300, 0.5, 120],
    [300, 560, 0.42, 40],
    [470, 520, 0.4, 160],
    [232, 700, 0.5, 20],
    [548, 690, 0.5, 100],
  ]
    .map((a) => l2(...a))
    .join('');
  // ground
  drawing +=
    path('M0 800Q200 772 384 790T768 800V1152H0Z', linear(['#B9DE84', ['#93C76E', 1, 0.4], '#5E9E62'])) +
    path('M300 792H468Q440 860 600 1152H168Q330 860 300 792Z', linear(['#FFF6D6', '#E4D7A4'])) +
    [
      [250, 1060, 44],
      [330, 1110, 50],
      [460, 1090, 46],
      [540, 1130, 40],
      [384, 1044, 38],
    ]
      .map(([x, y, r]) => oval(x, y, r, r * 0.34, '#FFFDF0', 'fill-opacity=".75"'))
      .join('') +
    many(26, (i) => {
      const x = random(WIDTH);
      const y = random(830, 1140);
      // Tufts within 250 of the middle are dropped, which keeps the path and the stage clear. They
      // are not replaced, so 26 is an upper limit.
      return Math.abs(x - MIDDLE) < 250
        ? ''
        : line(
            `M${round(x)} ${round(y)}q-3 -12 -8 -16M${round(x)} ${round(y)}q0 -14 2 -20M${round(x)} ${round(y)}q4 -10 10 -13`,
            '#DDF2A4',
            3,
            'stroke-opacity=".8"',
          );
    });
  drawing +=
    disc(['#C99A5E', ['#F0D08E', 1, 0.4], '#B5804E'], ['#FFF9E2', '#F9E9B8'], '#7CBF6A', [], {
      shade: '#3A6A3E',
    }) +
    many(26, (i) => {
      // Steps of a 26th of a turn close the circle. Both ends of a spoke use the same angle on two
      // flattened rings, 150 by 36 and 194 by 47, so the spokes follow the perspective of the
      // disc.
      const a = (i * Math.PI) / 13;
      return line(
        `M${round(MIDDLE + 150 * Math.cos(a))} ${round(GROUND + 4 + 36 * Math.sin(a))}L${round(MIDDLE + 194 * Math.cos(a))} ${round(GROUND + 4 + 47 * Math.sin(a))}`,
        '#E0BE78',
        3,
      );
    }) +
    many(6, (i) => {
      // Six leaves a sixth of a turn apart, started half a radian round. The angle i * 60 turns
      // each leaf by the same step as its place on the ring.
      const a = (i * Math.PI) / 3 + 0.5;
      return l1(MIDDLE + 120 * Math.cos(a), GROUND + 4 + 26 * Math.sin(a), 0.34, i * 60);
    });
  // pandas, all asleep
  const dark = '#47466A';
  // Drawn around the centre of the face. The ears come first so that the face covers their lower
  // part, and the white arcs of the closed eyes come after the dark patches, on which they would
  // otherwise vanish.
  const head = (x, y, k, r = 0, f) =>
    at(
      oval(-29, -24, 14, 14, dark) +
        oval(29, -24, 14, 14, dark) +
        oval(0, 0, 42, 36, linear(['#FFFFFF', '#EDEBF6'])) +
        oval(-17, 2, 12, 10, dark, 'transform="rotate(-28 -17 2)"') +
        oval(17, 2, 12, 10, dark, 'transform="rotate(28 17 2)"') +
        line('M-22 3Q-17 8 -12 4M12 4Q17 8 22 3', '#fff', 2.6) +
        oval(0, 12, 5, 3.6, dark) +
        line('M0 15Q-4 21 -8 18M0 15Q4 21 8 18', dark, 2) +
        oval(-28, 15, 7, 4, '#FF9EB4', 'fill-opacity=".75"') +
        oval(28, 15, 7, 4, '#FF9EB4', 'fill-opacity=".75"'),
      x,
      y,
      k,
      r,
      f,
    );
  // Each row is an offset and a size k, used for both width and height of the Z. For (198, 826)
  // the letters start at (198, 826), (216, 796) and (238, 758), growing from 13 to 24 as they
  // rise.
  const zz = (x, y, color) =>
    [
      [0, 0, 13],
      [18, -30, 18],
      [40, -68, 24],
    ]
      .map(([a, b, k]) => line(`M${x + a} ${y + b}h${k}l${-k} ${k}h${k}`, color, 5))
      .join('');
  // one on its back, one round the stalk, a small one in a hammock
  drawing +=
    oval(104, 944, 124, 14, '#3A6A3E', 'fill-opacity=".28"') +
    oval(92, 892, 96, 50, linear(['#FFFFFF', '#DFDDEC'])) +
    path('M10 880Q40 836 92 846L98 940Q40 944 10 912Z', dark) +
    oval(24, 934, 28, 17, dark) +
    oval(72, 940, 28, 16, dark) +
    head(160, 886, 1.12, 14) +
    oval(130, 930, 26, 15, dark) +
    zz(198, 826, '#6DB55A');
  // The cloth follows the head to tuck in its lower part, and the paws follow the cloth to lie
  // over its edge. The two middle stripes start 8 lower because the cloth sags there.
  drawing +=
    line('M586 316Q668 416 752 330', '#F2B35A', 6) +
    head(672, 330, 0.86, -12) +
    path('M588 322Q666 350 752 334Q734 412 668 412Q604 408 588 322Z', linear(['#FFB0A0', '#F0788C'])) +
    many(4, (i) =>
      line(
        `M${606 + i * 34} ${340 + (i % 3 ? 8 : 0)}q4 28 ${18 - i * 8} 58`,
        '#fff',
        5,
        'stroke-opacity=".5"',
      ),
    ) +
    oval(646, 344, 12, 9, dark) +
    oval(702, 350, 12, 9, dark) +
    zz(604, 262, '#6DB55A');
  // The dark band and the arm are added after the head, so they lie over the chin and join it to
  // the body.
  drawing +=
    oval(690, 936, 92, 12, '#3A6A3E', 'fill-opacity=".28"') +
    oval(706, 874, 60, 62, linear(['#FFFFFF', '#DFDDEC'])) +
    oval(664, 924, 28, 17, dark) +
    oval(736, 926, 30, 17, dark) +
    head(690, 806, 1.06, -8) +
    path('M640 838Q690 858 748 834L752 862Q690 890 634 862Z', dark) +
    oval(640, 850, 17, 15, dark);
  return drawing + pigeon(242, 902, 1.05);
});
