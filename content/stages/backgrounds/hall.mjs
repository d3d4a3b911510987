// Stage 5, the school hall without power: pocket lamps light the curtain
import {
  at,
  clip,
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
  radial,
  random,
  rays,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// Layers are added from back to front. The crowd breaks the simple pattern: its markup is
// collected in a separate string, because building it also yields the lamp positions from which
// the beams are made, and the beams must be painted first.
page('hall', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#3A1436', ['#6A2148', 1, 0.4], '#8C2F52']));
  // back curtain in folds
  const k = 16;
  // At a width of 768 the sixteen folds are 48 wide. They tile the width exactly, so k can change
  // without leaving a gap.
  const w = WIDTH / k;
  // A gradient stop lists colour, opacity and position. Both ends of a fold use the same colour
  // and opacity, so neighbouring folds join without a visible step.
  drawing += many(k, (i) =>
    rect(
      i * w,
      0,
      w,
      850,
      0,
      linear(
        [
          ['#4A1238', 0.75],
          ['#C4476A', 0.62, 0.38],
          ['#E0687E', 0.5, 0.5],
          ['#9A2E56', 0.4, 0.72],
          ['#4A1238', 0.75],
        ],
        'right',
      ),
    ),
  );
  // A dark veil over the folds: strong at the top, almost clear from 0.42 to 0.8, then darker
  // again towards the boards.
  drawing += rect(
    0,
    0,
    WIDTH,
    850,
    0,
    linear([
      ['#2A0E30', 0.72],
      ['#2A0E30', 0.05, 0.42],
      ['#2A0E30', 0, 0.8],
      ['#2A0E30', 0.3],
    ]),
  );
  // light of the pocket lamps
  const spot = (x, y, r, a, ry) =>
    oval(
      x,
      y,
      r,
      ry || r,
      radial([
        ['#FFF0AE', a],
        ['#FFCF7C', a * 0.95, 0.66],
        ['#FF9E5E', a * 0.75, 0.92],
        ['#FF8E52', 0],
      ]),
    );
  // The wide warm glow goes down first and the pale core last, so the centre stays brightest.
  // Within a spot the opacity falls in steps: a = 0.8 gives 0.8, 0.76, 0.6 and then 0 at the rim.
  // Without ry a spot is a circle.
  drawing +=
    glow(MIDDLE, 500, 430, '#FF8E5A', 0.75, 470) +
    spot(MIDDLE, 440, 250, 0.8) +
    spot(216, 222, 92, 0.82) +
    spot(540, 232, 96, 0.82) +
    spot(250, 640, 120, 0.4) +
    spot(528, 650, 112, 0.4) +
    spot(150, 470, 78, 0.4) +
    spot(630, 486, 84, 0.4) +
    glow(MIDDLE, 470, 210, '#FFF6D6', 0.75, 300);
  // shadow rabbit and shadow bird
  const sh = ['#9A2E4C', 'fill-opacity=".72"'];
  // The clips are circles of radius 86 and 88, slightly smaller than the spots of 92 and 96 behind
  // them. Both shadows run down past the circle, and the clip cuts them off inside the light. It
  // sits on the outer group and uses page coordinates, so moving a spot means moving its shadow
  // and its clip too.
  drawing +=
    group(
      at(
        path(
          'M-30 40C-34 14 -20 -2 -4 -4C-12 -26 -16 -50 -6 -56C4 -58 6 -30 8 -8C12 -28 20 -50 30 -46C38 -40 26 -14 22 0C36 6 40 20 30 28C22 34 14 32 8 34L16 110H-44Z',
          ...sh,
        ) + oval(20, 12, 3.2, 3.2, '#FFE7A8'),
        212,
        222,
        0.95,
      ),
      clip('M128 222A86 86 0 0 1 300 222A86 86 0 0 1 128 222Z'),
    ) +
    group(
      at(
        path(
          'M24 110C18 70 14 44 16 20C2 22 -8 16 -12 10L-48 14C-52 8 -46 4 -16 -2L-44 -10C-48 -16 -40 -20 -10 -16C-4 -38 34 -44 44 -14C52 10 54 60 62 110Z',
          ...sh,
        ) + oval(8, -16, 3.4, 3.4, '#FFE7A8'),
        540,
        232,
        1,
      ),
      clip('M452 232A88 88 0 0 1 628 232A88 88 0 0 1 452 232Z'),
    );
  // stage curtains left and right, valance
  const side = (f) => {
    // Coordinates below are written for the left curtain; a negative f mirrors them. At a width of
    // 768, 186 becomes 582.
    const X = (t) => (f < 0 ? WIDTH - t : t);
    // Outline of a vertical strip: down along a, back up along b. Both edges shrink to half at y
    // 600 and widen to 0.8 at the hem, so d(186, -60) has its inner edge at 186, 93 and about 149.
    // Folds built with the same function therefore follow the gathered shape.
    const d = (a, b) =>
      `M${X(a)} 0C${X(a)} 330 ${X(a * 0.62)} 520 ${X(a * 0.5)} 600C${X(a * 0.66)} 690 ${X(a * 0.8)} 780 ${X(a * 0.8)} 872L${X(b * 0.8)} 872C${X(b * 0.8)} 780 ${X(b * 0.66)} 690 ${X(b * 0.5)} 600C${X(b * 0.62)} 520 ${X(b)} 330 ${X(b)} 0Z`;
    // The shadow is shifted by f * 12, which is towards the middle on both sides. Cloth, dark
    // folds and light folds follow, and the cord comes last to lie across the waist.
    return (
      path(d(186, -60), '#8A1738', `fill-opacity=".4" transform="translate(${f * 12} 6)"`) +
      path(d(186, -60), linear(['#B52F58', ['#D9486C', 1, 0.5], '#A02650'])) +
      [
        [14, 34],
        [58, 76],
        [102, 120],
        [146, 160],
      ]
        .map(([a, b]) => path(d(b, a), '#6A1440', 'fill-opacity=".42"'))
        .join('') +
      [
        [36, 46],
        [80, 90],
        [124, 132],
        [168, 178],
      ]
        .map(([a, b]) => path(d(b, a), '#FF9AA4', 'fill-opacity=".42"'))
        .join('') +
      line(`M${X(-8)} 586Q${X(46)} 622 ${X(98)} 594`, '#F0A83C', 15) +
      line(`M${X(-8)} 582Q${X(46)} 617 ${X(98)} 590`, '#FFE08A', 5) +
      path(`M${X(86)} 600L${X(76)} 664H${X(104)}L${X(98)} 600Z`, linear(['#FFE08A', '#E89A34']))
    );
  };
  drawing += side(1) + side(-1);
  const m = 8;
  const q = WIDTH / m;
  // The outline runs along the top and returns from right to left in eight scallops, ending at x
  // 0. Control points at y 152 pull each curve only to 117, halfway from 82. The fold lines use
  // the same curve 4 higher, 78 + 140t(1 - t), so they stop just inside the hem.
  drawing +=
    path(
      `M0 0H${WIDTH}V82` + many(m, (i) => `Q${WIDTH - (i + 0.5) * q} 152 ${WIDTH - (i + 1) * q} 82`) + 'Z',
      '#2A0E30',
      'fill-opacity=".35" transform="translate(0 12)"',
    ) +
    path(
      `M0 0H${WIDTH}V82` + many(m, (i) => `Q${WIDTH - (i + 0.5) * q} 152 ${WIDTH - (i + 1) * q} 82`) + 'Z',
      linear(['#8C1F4A', '#D9486C']),
    ) +
    many(m, (i) =>
      [0.25, 0.5, 0.75]
        .map((t) =>
          line(
            `M${round((i + 0.5) * q + (t - 0.5) * q * 0.5)} 30Q${round((i + t) * q)} 70 ${round((i + t) * q)} ${round(78 + 140 * t * (1 - t))}`,
            t === 0.5 ? '#FF9AA4' : '#6A1440',
            5,
            'stroke-opacity=".35"',
          ),
        )
        .join(''),
    ) +
    line('M0 82' + many(m, (i) => `Q${(i + 0.5) * q} 152 ${(i + 1) * q} 82`), '#F0A83C', 9) +
    line('M0 80' + many(m, (i) => `Q${(i + 0.5) * q} 150 ${(i + 1) * q} 80`), '#FFE9A8', 3.5);
  // boards
  drawing +=
    rect(0, 850, WIDTH, HEIGHT, 0, linear(['#B4603E', ['#8A3E48', 1, 0.45], '#4A1C42'])) +
    rays(850, MIDDLE, 560, 118, '#FFD9A0', 1.8, 'stroke-opacity=".22"') +
    rect(
      0,
      850,
      WIDTH,
      26,
      0,
      linear([
        ['#2A0E30', 0.5],
        ['#2A0E30', 0],
      ]),
    ) +
    spot(MIDDLE, GROUND + 6, 262, 0.85, 66) +
    glow(MIDDLE, GROUND + 4, 170, '#FFFFFF', 0.95, 40);
  // friends with lamps in front of the stage
  let crowd = '';
  // Filled as a side effect of the crowd callbacks, so it may be read only after the loop below
  // has run.
  const lamps = [];
  // Each row gives y, colour, head radius and number of figures. The lower, larger row comes
  // second and so overlaps the one behind.
  for (const [y, c, r, count] of [
    [1080, '#5A2148', 29, 12],
    [1128, '#34123A', 37, 10],
  ])
    crowd += many(count, (i) => {
      // Centres a figure in its equal share of the width, then shifts it by up to 8. With 12
      // figures on 768 the first share is 64 wide and its centre is 32.
      const x = ((i + 0.5) * WIDTH) / count + random(-8, 8);
      const yy = y + random(-9, 9);
      // Both counts are even, so the figures with an odd index hold a lamp. An odd count would
      // give the lamps to the even ones.
      const lamp = (i + count) % 2;
      const hx = x + r + 6;
      // The same point is the centre of the lamp's glow, so the beam starts in the light.
      if (lamp) lamps.push([hx, yy - 48]);
      return (
        (lamp
          ? line(`M${round(x + r * 0.7)} ${round(yy + 18)}L${round(hx)} ${round(yy - 18)}`, c, 13) +
            rect(hx - 6, yy - 44, 12, 26, 3, '#FFC46A') +
            glow(hx, yy - 48, 34, '#FFF3B8', 1) +
            oval(hx, yy - 46, 8, 4.5, '#FFFFFF')
          : '') +
        (i % 3 === 0
          ? oval(x - r * 0.75, yy - r * 0.55, r * 0.42, r * 0.42, c) +
            oval(x + r * 0.75, yy - r * 0.55, r * 0.42, r * 0.42, c)
          : i % 3 === 1
            ? path(
                `M${round(x)} ${round(yy - r * 0.7)}q${r * 1.5} -6 ${r * 1.3} ${r * 1.5}q-6 -20 -${r} -${r * 0.9}Z`,
                c,
              )
            : '') +
        oval(x, yy, r * 0.84, r, c) +
        path(
          `M${round(x - r * 1.3)} ${HEIGHT}Q${round(x - r * 1.2)} ${round(yy + r)} ${round(x)} ${round(yy + r * 0.9)}T${round(x + r * 1.3)} ${HEIGHT}Z`,
          c,
        )
      );
    });
  drawing +=
    lamps
      .map(([x, y], i) => {
        // Halves the lamp's distance from the middle so the beams lean inwards, then moves them 20
        // left or right in turn. With MIDDLE at 384, a first lamp at x 84 aims at 234 - 20 = 214.
        const to = MIDDLE + (x - MIDDLE) * 0.5 + (i % 2 ? 20 : -20);
        const top = 560;
        // A beam is 8 wide at the lamp and 128 wide at y 560. Its gradient fades to nothing at the
        // top, so no hard edge shows there.
        return path(
          `M${round(x - 4)} ${round(y)}L${round(to - 64)} ${top}H${round(to + 64)}L${round(x + 4)} ${round(y)}Z`,
          linear([
            ['#FFB27A', 0],
            ['#FFB27A', 0.2, 0.6],
            ['#FFE0A8', 0.5],
          ]),
        );
      })
      .join('') + crowd;
  return drawing + pigeon(546, 894, 1.1, 1, ['#FFF6DC', '#F3CFA8', '#C98A7A']);
});
