// Stage 8, a snow film in August: the winter is painted, the heat above it is not
import {
  at,
  clip,
  cloud,
  crown,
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
  rays,
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// The callback returns one SVG string, built up in drawing, and SVG paints in document order, so a
// later piece covers an earlier one. The order runs from wall and windows to the hanging cloth,
// the foam, the round ground, lamp and fan, and last the pigeon. Moving a block changes what it
// hides.
page('snowset', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#FFE2B4', ['#FFF0D6', 1, 0.3], '#FFDFC4']));
  // high windows with the real weather
  drawing += many(4, (i) => {
    const x = i * 198 - 8;
    const c = clip(`M${x + 10} -10H${x + 180}V186H${x + 10}Z`);
    // Sky, sun, cloud and trees are drawn wider than the glass and cut by c, which leaves the
    // white frame showing. Rays step by about 30 degrees from radius 44 to 58, so the first runs
    // from x + 140 to x + 154, clear of the disc of radius 36. Odd windows have their trees 14
    // lower. The bars and the sheen stand outside the group and are not clipped.
    return (
      rect(x + 2, -10, 186, 204, 8, '#FFFFFF') +
      group(
        rect(x, -10, 190, 200, 0, linear(['#4FBEF2', '#C9F2EE'])) +
          (i === 1
            ? glow(x + 96, 92, 150, '#FFF7B0', 1) +
              many(12, (j) =>
                line(
                  `M${round(x + 96 + 44 * Math.cos(j * 0.5236))} ${round(92 + 44 * Math.sin(j * 0.5236))}L${round(x + 96 + 58 * Math.cos(j * 0.5236))} ${round(92 + 58 * Math.sin(j * 0.5236))}`,
                  '#FFC53D',
                  6,
                ),
              ) +
              oval(x + 96, 92, 36, 36, linear(['#FFF08A', '#FFC53D']))
            : '') +
          (i === 2 ? cloud(x + 110, 84, 0.7, '#fff', 0.95) : '') +
          crown(
            [
              [x + 20, 190, 40],
              [x + 74, 204, 44],
              [x + 130, 186, 42],
              [x + 176, 200, 36],
            ].map(([a, b, r]) => [a, b + (i % 2 ? 14 : 0), r]),
            ['#4DB57C', '#76D08E', '#CFF2A8'],
          ),
        c,
      ) +
      line(`M${x + 95} -10V190M${x} 96H${x + 190}`, '#fff', 6) +
      path(`M${x + 30} 190L${x + 110} -10H${x + 140}L${x + 60} 190Z`, '#fff', 'fill-opacity=".22"')
    );
  });
  // the painted winter hangs on its bar
  const x0 = 122;
  const x1 = 646;
  const y0 = 212;
  const y1 = 842;
  // The painted shapes run from 110 to 660 across and down to 850, past this outline of 122 to 646
  // and 842, so without the clip their ends would show on the wall.
  const c = clip(`M${x0} ${y0}H${x1}V${y1}H${x0}Z`);
  drawing += rect(x0 - 4, y0 + 12, x1 - x0 + 18, y1 - y0 - 10, 4, '#A9745E', 'fill-opacity=".26"');
  // b gathers the painted scene apart from drawing, so that one clip can cut all of it when it is
  // hung.
  let b = rect(
    x0,
    y0,
    530,
    640,
    0,
    linear(['#7FB4F2', ['#B4D6FB', 1, 0.34], ['#E2F0FE', 1, 0.64], '#F6FBFF']),
  );
  b +=
    path(
      'M110 380Q230 250 350 310T560 276T660 330V420Q560 330 450 372T230 396T110 470Z',
      linear([
        ['#A8F6E6', 0.8],
        ['#C9B8FF', 0.08],
      ]),
    ) +
    path(
      'M110 300Q240 222 370 272T660 262V310Q540 290 400 330T110 370Z',
      linear([
        ['#F0CFFF', 0.7],
        ['#9FE9FF', 0.08],
      ]),
    );
  // Each snow cap starts on a summit of the ridge, such as 300 420, and follows its slopes. Moving
  // a peak in the first path means moving it in the second.
  b +=
    path(
      'M110 600L196 470L236 520L300 420L372 530L438 450L512 540L574 452L660 570V850H110Z',
      linear(['#86B0EC', ['#B4D2F8', 1, 0.4], '#E6F1FD']),
    ) +
    path(
      'M300 420L372 530L346 520L326 502L306 528L284 494L262 508L244 506ZM196 470L236 520L214 514L198 526L182 504L166 516ZM574 452L626 522L600 512L578 532L560 504L536 514ZM438 450L492 518L464 508L446 526L428 500L402 504Z',
      '#fff',
    );
  const fir = once(
    path('M0 -104L26 -62H14L36 -26H20L44 14H-44L-20 -26H-36L-14 -62H-26Z', linear(['#8CC7DC', '#4F93C0'])) +
      rect(-6, 14, 12, 16, 0, '#8A7CA8') +
      path(
        'M0 -104L26 -62Q14 -56 8 -66Q0 -54 -8 -66Q-14 -56 -26 -62ZM-36 -26Q-22 -18 -12 -32Q0 -16 12 -32Q22 -18 36 -26L24 -45H-24ZM-44 14Q-30 22 -18 8Q0 26 18 8Q30 22 44 14L30 -9H-30Z',
        '#fff',
      ),
  );
  b +=
    path('M110 668Q220 592 330 636T540 626T660 640V850H110Z', linear(['#CFE2FA', '#F3F9FF'])) +
    [
      [286, 640, 0.62],
      [488, 634, 0.62],
      [540, 648, 0.9],
      [600, 672, 1.25],
      [164, 672, 1.2],
      [636, 628, 0.8],
      [132, 622, 0.7],
    ]
      .map(([x, y, k]) => fir(x, y, k))
      .join('');
  // The walls end 12 below the house's origin, at 704 + 12 * 0.86, about 714. The snowbank added
  // next passes x 234 at about 694, so it buries the lowest 20 units.
  b += at(
    rect(-46, -44, 92, 56, 4, linear(['#FFC29A', '#EE927C'])) +
      path(
        'M-62 -38L0 -92L62 -38Q52 -24 40 -36Q28 -22 14 -36Q0 -22 -14 -36Q-28 -22 -40 -36Q-52 -24 -62 -38Z',
        '#fff',
      ) +
      rect(-10, -26, 20, 38, 9, '#B5626A') +
      rect(18, -26, 18, 17, 3, '#FFF0A0') +
      rect(-36, -26, 18, 17, 3, '#FFF0A0') +
      rect(20, -96, 15, 32, 2, '#EE927C') +
      rect(17, -100, 21, 9, 4, '#fff') +
      oval(32, -114, 8, 7, '#fff', 'fill-opacity=".8"') +
      oval(42, -130, 11, 9, '#fff', 'fill-opacity=".7"'),
    234,
    704,
    0.86,
  );
  b +=
    path('M110 724Q240 672 384 706T660 706V850H110Z', linear(['#DCEAFB', ['#F6FAFF', 1, 0.5], '#FFFFFF'])) +
    line('M110 722Q240 670 384 704T660 704', '#fff', 5) +
    glow(MIDDLE, 540, 220, '#FFFFFF', 0.6, 260);
  // The bar spans 198 to 218 and the cloth starts at 212, so the bar must follow the picture to
  // hide its top edge. Cords and pegs have literal x values and do not follow x0 and x1.
  drawing +=
    group(b, c) +
    rect(x0 - 34, y0 - 14, x1 - x0 + 68, 20, 10, linear(['#FFFFFF', '#B9C4DE'])) +
    line(`M196 ${y0 - 12}V0M572 ${y0 - 12}V0`, '#D9B48E', 5) +
    [150, 262, 506, 618]
      .map((x) => rect(x - 8, y0 - 20, 16, 32, 4, '#F4627A') + rect(x - 5, y0 - 16, 5, 22, 2, '#FFB4C0'))
      .join('');
  const flake = once(
    line(
      'M0 -14V14M-12 -7L12 7M-12 7L12 -7M-4 -12L0 -8L4 -12M-4 12L0 8L4 12M-12 -2L-8 -4.500L-9 -9M12 2L8 4.500L9 9M-12 2L-8 4.500L-9 9M12 -2L8 -4.500L9 -9',
      '#fff',
      2.6,
    ),
  );
  drawing +=
    many(44, (i) => {
      const x = random(134, 634);
      const y = random(240, 800);
      const r = random(2.5, 5.5);
      // A dot within 110 of MIDDLE is dropped and not replaced, so the centre stays clear and
      // fewer than 44 may appear. The dots go into drawing, not b, so only the ranges above keep
      // them on the cloth.
      return Math.abs(x - MIDDLE) < 110
        ? ''
        : oval(x, y, r, r, '#fff', `fill-opacity="${round(random(0.7, 1))}"`);
    }) +
    flake(226, 282, 1.4, 10) +
    flake(546, 268, 1.6, 24) +
    flake(162, 376, 1, 0) +
    flake(606, 380, 1.1, 14) +
    flake(270, 352, 0.8, 20) +
    flake(500, 346, 0.9, 5);
  // studio floor under heaps of foam
  drawing +=
    rect(0, 842, WIDTH, HEIGHT, 0, linear(['#F3C79C', ['#EBB490', 1, 0.4], '#D39788'])) +
    rays(842, MIDDLE, 560, 120, '#fff', 2, 'stroke-opacity=".4"');
  // Centre x, centre y, half width, half height. The two widest mounds stand last and cover the
  // inner edges of the others; the one at 862 reaches up to 831, over the cloth's lower edge at
  // 842.
  const heap = [
    [40, 930, 92, 44],
    [130, 900, 104, 52],
    [240, 886, 110, 50],
    [384, 876, 130, 50],
    [528, 886, 110, 50],
    [638, 900, 104, 52],
    [728, 930, 92, 44],
    [100, 972, 100, 44],
    [226, 996, 120, 46],
    [384, 1006, 140, 48],
    [542, 996, 120, 46],
    [668, 972, 100, 44],
    [384, 930, 320, 80],
    [384, 862, 300, 34],
  ];
  // Three separate passes keep a shadow or blue rim from landing on a neighbour's white top. The
  // rim sits 5 lower and the top is 3 flatter, so 8 units of blue show below: 979 against 971 for
  // the first mound.
  drawing +=
    heap.map(([x, y, a, d]) => oval(x, y + 14, a, d, '#B98AA0', 'fill-opacity=".16"')).join('') +
    heap.map(([x, y, a, d]) => oval(x, y + 5, a, d, '#C9DCF6')).join('') +
    heap
      .map(([x, y, a, d]) => oval(x, y, a, d - 3, linear(['#FFFFFF', ['#FBFDFF', 1, 0.6], '#DFEBFB'])))
      .join('');
  drawing +=
    oval(MIDDLE, GROUND + 8, 212, 50, linear(['#C6DCF8', '#E6F1FE'])) +
    oval(MIDDLE, GROUND + 11, 206, 47, linear(['#E3EFFD', '#FFFFFF'])) +
    glow(MIDDLE, GROUND + 8, 140, '#FFFFFF', 1, 32) +
    many(12, (i) => {
      // Steps of 30 degrees; the added 0.2 radians keeps the stars off the ellipse's axes.
      const a = (i * Math.PI) / 6 + 0.2;
      return star(MIDDLE + 170 * Math.cos(a), GROUND + 10 + 36 * Math.sin(a), i % 2 ? 5 : 8, '#8FBBF0');
    });
  // lamp, left; electric fan with ribbons, right
  drawing +=
    oval(158, 958, 60, 9, '#7F9CC6', 'fill-opacity=".3"') +
    line('M158 590V934M158 904L118 956M158 904L198 956', '#A3ADCB', 7) +
    glow(206, 548, 120, '#FFF3B8', 0.85, 120) +
    at(
      path('M-50 -48L38 -66V66L-50 48Z', linear(['#F3F5FB', '#B9C2DC'])) +
        line('M-50 -48L38 -66M-50 48L38 66', '#8E99BC', 4) +
        path('M36 -72L56 -68V68L36 72Z', linear(['#FFFFFF', '#FFEFB4'])),
      150,
      552,
      0.8,
      8,
    );
  // Each blade is drawn from the origin, turned, then moved to the hub at 592 640. With rotate
  // before translate the blades would swing around the page corner instead. The hub oval follows
  // the spokes to hide where they meet.
  drawing +=
    oval(592, 960, 58, 9, '#7F9CC6', 'fill-opacity=".3"') +
    rect(552, 940, 80, 18, 9, linear(['#7FD6CC', '#4FB0AC'])) +
    rect(586, 690, 12, 254, 5, linear(['#FFFFFF', '#A9CCD0'], 'right')) +
    oval(592, 640, 68, 68, '#FFFFFF', 'fill-opacity=".6"') +
    many(4, (i) =>
      group(
        path('M0 0C10 -18 40 -34 52 -16C56 4 24 14 0 0Z', linear(['#8FE0D6', '#57BDB6'], 'right')),
        `transform="translate(592 640) rotate(${i * 90 + 20})"`,
      ),
    ) +
    oval(592, 640, 68, 68, 'none', 'stroke="#4FB5AE" stroke-width="7"') +
    line(
      many(
        12,
        (i) =>
          `M592 640L${round(592 + 66 * Math.cos((i * Math.PI) / 6))} ${round(640 + 66 * Math.sin((i * Math.PI) / 6))}`,
      ),
      '#fff',
      2.4,
    ) +
    oval(592, 640, 42, 42, 'none', 'stroke="#fff" stroke-width="2.4"') +
    oval(592, 640, 14, 14, '#F4627A') +
    line('M580 626q-34 -20 -58 -2t-50 -6M580 652q-30 16 -56 4t-42 8', '#F4627A', 5.5) +
    line('M578 640q-30 -8 -50 2t-36 -4', '#FFC53D', 5.5);
  // The cap is placed by hand at 270 880 and does not follow the pigeon, so move both together.
  return (
    drawing +
    pigeon(246, 926, 1.1, 0, ['#EEF1FC', '#C6CEEA', '#8F9CC8']) +
    at(
      path('M-12 -2C-10 -18 8 -20 16 -8L26 -12Q24 -2 14 2Z', '#F4627A') +
        rect(-15, -4, 32, 8, 4, '#fff') +
        oval(27, -11, 5.5, 5.5, '#fff'),
      270,
      880,
      0.95,
      8,
    )
  );
});
