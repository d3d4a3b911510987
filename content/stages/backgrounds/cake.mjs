// Stage 18, the party: she is to jump out of a cake of three floors
import {
  bunting,
  GROUND,
  glow,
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

// Paints a party scene in one string, back to front: striped wall, bunting and balloons, the cake
// with its door, the table, a macaron as the stage, presents and the pigeon. The cake is put
// together from three helpers, one each for the body of a floor, the icing that runs down it and
// the row of cream on its edge, and the order in which they are called hides the seams. The door
// is laid over the finished floors instead of being cut out of them. Rings of beads and stars are
// placed by sine and cosine on flattened circles.
page('cake', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#FFB9CF', ['#FFD6E2', 1, 0.35], '#FFF1EA'])) +
    many(9, (i) =>
      path(`M${i * 96 - 24} 0H${i * 96 + 24}V800H${i * 96 - 24}Z`, '#fff', 'fill-opacity=".22"'),
    ) +
    glow(MIDDLE, 430, 380, '#FFFFFF', 0.9, 420);
  // streamers, balloons
  const balloon = (x, y, color, d, k = 1) =>
    line(`M${x} ${y + 34 * k}q-8 40 4 80t-2 60`, '#fff', 2.6) +
    oval(x, y, 30 * k, 37 * k, linear([color, d])) +
    path(`M${x - 6} ${y + 42 * k}L${x} ${y + 34 * k}L${x + 6} ${y + 42 * k}Z`, d) +
    oval(x - 10 * k, y - 13 * k, 6 * k, 10 * k, '#fff', 'fill-opacity=".7"');
  // The two strings mirror each other: -20 and 788, like 300 and 468, add up to 768. Their outer
  // ends lie beyond the page, and the space between 300 and 468 stays free above the cake.
  drawing +=
    bunting(-20, 60, 300, 120, 30, 9, ['#F4627A', '#FFFFFF', '#8FD8C4', '#FFD66B', '#B79CF0']) +
    bunting(468, 120, 788, 60, 30, 9, ['#F4627A', '#FFFFFF', '#8FD8C4', '#FFD66B', '#B79CF0']);
  // The last argument scales the body, its shine and the height of the knot, but the string's
  // curve and the knot's width stay as they are.
  drawing +=
    balloon(58, 250, '#FFE588', '#F9C04A', 1.1) +
    balloon(122, 196, '#B4EFD8', '#62C8A8') +
    balloon(706, 250, '#D6C2FF', '#9C7EEA', 1.1) +
    balloon(646, 196, '#9BDCFA', '#54B4E8') +
    balloon(22, 340, '#FFB3C4', '#F4627A', 0.9) +
    balloon(746, 350, '#FFB3C4', '#F4627A', 0.9);
  // the cake: floors of cream, berry and sponge with a door of light
  const cream = (x0, x1, y, r, color = '#FFFFFF') => {
    // Chooses a whole number of puffs about 1.5r apart; w then stretches the spacing to fit the
    // span exactly. From 226 to 542 with r = 17 this gives 12.39, so 12 puffs 26.33 apart. The
    // span must be at least 0.75r, or k becomes 0 and w infinite.
    const k = Math.round((x1 - x0) / (r * 1.5));
    const w = (x1 - x0) / k;
    // A half width of 0.64w is more than half the spacing, so neighbours overlap and the row has
    // no holes. The end puffs stick out past x0 and x1 by 0.14w.
    return many(k, (i) => oval(x0 + (i + 0.5) * w, y, w * 0.64, r, linear([color, '#FBE3EC'])));
  };
  const drip = (x0, x1, y, color, h) => {
    const k = 11;
    const w = (x1 - x0) / k;
    // Draws the straight top from left to right and ends at the lower right corner, which is why
    // the loop below works back from right to left.
    let d = `M${round(x0)} ${y - 10}H${round(x1)}V${y}`;
    // Each pass draws one drop: q falls by h to the middle of the drop, and t mirrors the curve
    // back up to y. The net move is w to the left, so 11 passes return to x0. Depths cycle through
    // h by index; with five values, the first and the last drop share h[0].
    for (let i = k - 1; i >= 0; i--)
      d += `q0 ${round(h[i % h.length])} ${round(-w / 2)} ${round(h[i % h.length])}t${round(-w / 2)} ${round(-h[i % h.length])}`;
    return path(d + 'Z', color);
  };
  // y0 and y1 are the upper and lower edges, not a height. The shading is the same from both
  // sides, so the floor looks round.
  const floor = (x0, x1, y0, y1, a, b) =>
    rect(x0, y0, x1 - x0, y1 - y0, 18, linear([a, [b, 1, 0.35], [b, 1, 0.65], a], 'right'));
  // Goes from the top floor down. Each floor starts 8 above the end of the one before, and its
  // cream covers that overlap: the second floor starts at 462, the first ends at 470, and the
  // cream reaches from 444 to 484. Within a floor, cream follows the icing to hide its straight
  // top edge.
  drawing +=
    floor(232, 536, 300, 470, '#FFD3DF', '#FFF6F2') +
    drip(232, 536, 322, '#F4718E', [40, 22, 54, 30, 24]) +
    cream(226, 542, 302, 17) +
    floor(160, 608, 462, 640, '#F9C6A0', '#FFE9D0') +
    drip(160, 608, 484, '#FFFFFF', [30, 56, 24, 44]) +
    cream(154, 614, 464, 20) +
    floor(84, 684, 632, 826, '#FFB4C8', '#FFE3EC') +
    drip(84, 684, 654, '#F4718E', [48, 28, 60, 34, 40]) +
    cream(78, 690, 634, 22);
  // candles and berries
  const candle = (x, y, color) =>
    glow(x, y - 74, 46, '#FFE98A', 0.9) +
    rect(x - 8, y - 56, 16, 58, 5, '#FFFFFF') +
    line(`M${x - 7} ${y - 40}l14 -9M${x - 7} ${y - 22}l14 -9M${x - 7} ${y - 4}l14 -9`, color, 6) +
    path(
      `M${x} ${y - 92}Q${x + 13} ${y - 72} ${x} ${y - 62}Q${x - 13} ${y - 72} ${x} ${y - 92}Z`,
      '#F9A83C',
    ) +
    path(`M${x} ${y - 82}Q${x + 6} ${y - 71} ${x} ${y - 65}Q${x - 6} ${y - 71} ${x} ${y - 82}Z`, '#FFF6B8');
  const berry = once(
    path('M0 26Q-26 8 -20 -10Q-12 -22 0 -18Q12 -22 20 -10Q26 8 0 26Z', linear(['#FF6B82', '#E23A5C'])) +
      path('M0 -14Q-12 -10 -18 -18Q-8 -20 0 -28Q8 -20 18 -18Q12 -10 0 -14Z', '#6DC27E') +
      line('M-9 -4v3M8 -4v3M0 4v3M-8 9v3M9 9v3M0 -8v2', '#FFE0A8', 2.6) +
      oval(-10, -8, 3.6, 5, '#fff', 'fill-opacity=".6"'),
  );
  // Candles are spread from rows in the order x, y, colour. For the berries the index decides: the
  // last two rows get the smaller size, and the tilt alternates between -12 and 12.
  drawing +=
    [
      [262, 292, '#8FD8C4'],
      [506, 292, '#B79CF0'],
      [322, 286, '#F4627A'],
      [446, 286, '#FFC24E'],
    ]
      .map((a) => candle(...a))
      .join('') +
    [
      [186, 448],
      [584, 448],
      [112, 612],
      [656, 612],
      [216, 448],
      [552, 448],
    ]
      .map(([x, y], i) => berry(x, y, i > 3 ? 0.8 : 1.05, i % 2 ? 12 : -12))
      .join('');
  // Odd rows become stars and even rows hearts, so adding or removing a row swaps the shape of
  // those after it.
  drawing += [
    [124, 740],
    [148, 784],
    [644, 740],
    [620, 784],
    [196, 560],
    [572, 560],
    [186, 606],
    [584, 604],
  ]
    .map(([x, y], i) =>
      i % 2
        ? star(x, y, 12, '#fff')
        : path(
            `M${x} ${y + 14}q-24 -15 -13 -25q9 -5 13 5q4 -10 13 -5q11 10 -13 25Z`,
            '#FFFFFF',
            'fill-opacity=".9"',
          ),
    )
    .join('');
  // The frame and the lighter opening differ by 14 on each side, which leaves the pink border.
  // Both end at 826, level with the lowest floor, and must follow the floors to be seen.
  drawing +=
    path('M272 826V470A112 120 0 0 1 496 470V826Z', '#F4718E') +
    path('M286 826V472A98 106 0 0 1 482 472V826Z', linear(['#FFF6E9', ['#FFFFFF', 1, 0.5], '#FFEAF0'])) +
    glow(MIDDLE, 590, 170, '#FFFFFF', 1, 250) +
    many(13, (i) => {
      // Dividing by 12 for 13 beads puts one at each end of the arch and one at the top. The ring
      // of 108 by 116 lies between the opening and the outer edge, so the beads sit on the border;
      // the two straight columns carry on down the sides.
      const a = Math.PI * (i / 12);
      return oval(MIDDLE - 108 * Math.cos(a), 470 - 116 * Math.sin(a), 11, 11, '#FFFFFF');
    }) +
    many(8, (i) => oval(276, 502 + i * 42, 11, 11, '#fff') + oval(492, 502 + i * 42, 11, 11, '#fff'));
  // plate and table cloth
  drawing +=
    rect(0, 818, WIDTH, HEIGHT, 0, linear(['#FFF3E9', ['#FBD3D6', 1, 0.4], '#EFA6B8'])) +
    oval(MIDDLE, 830, 372, 34, '#D9788E', 'fill-opacity=".25"') +
    oval(MIDDLE, 824, 366, 30, linear(['#FFFFFF', '#F3DDE9'])) +
    rays(850, MIDDLE, 570, 128, '#fff', 2.4, 'stroke-opacity=".55"') +
    many(46, (i) => {
      const x = random(WIDTH);
      const y = random(880, 1140);
      // A piece is dropped only if it is both near the middle and above 1010, so confetti may
      // still lie in front of the macaron. Dropped pieces are not replaced. The rest turn around
      // their own corner (x, y).
      return Math.abs(x - MIDDLE) < 236 && y < 1010
        ? ''
        : rect(
            x,
            y,
            20,
            7,
            3.5,
            ['#F4627A', '#8FD8C4', '#FFD66B', '#B79CF0', '#7EC4F4'][i % 5],
            `transform="rotate(${Math.round(random(180))} ${round(x)} ${round(y)})"`,
          );
    });
  // a macaron under her feet
  drawing +=
    oval(MIDDLE, GROUND + 38, 232, 54, '#B4506E', 'fill-opacity=".28"') +
    path(
      `M${MIDDLE - 222} ${GROUND + 26}A222 54 0 0 0 ${MIDDLE + 222} ${GROUND + 26}V${GROUND + 14}H${MIDDLE - 222}Z`,
      linear(['#7FCFBB', ['#C2F2E2', 1, 0.4], '#6BBFAE'], 'right'),
    ) +
    many(27, (i) => {
      // Angles stay between 0 and half a turn, so the sine is positive and the beads follow the
      // front edge only. The half step keeps them off the ends; bead 13 of 0 to 26 sits in the
      // middle at GROUND + 63. The upper shell comes next and covers their tops.
      const a = (Math.PI * (i + 0.5)) / 27;
      return oval(MIDDLE - 216 * Math.cos(a), GROUND + 10 + 53 * Math.sin(a), 14, 9, '#FFFFFF');
    }) +
    oval(MIDDLE, GROUND + 3, 218, 54, linear(['#E9FFF6', '#BDEFDF'])) +
    oval(MIDDLE, GROUND + 3, 196, 46, 'none', 'stroke="#fff" stroke-width="4" stroke-opacity=".9"') +
    many(10, (i) => {
      // Ten steps make a full turn. The count must stay even for the large white and small pink
      // stars to alternate all the way round.
      const a = (i * Math.PI) / 5;
      return star(
        MIDDLE + 164 * Math.cos(a),
        GROUND + 3 + 35 * Math.sin(a),
        i % 2 ? 5 : 9,
        i % 2 ? '#F4718E' : '#FFFFFF',
      );
    }) +
    glow(MIDDLE, GROUND + 3, 140, '#FFFFFF', 1, 32);
  // presents; the pigeon has had the first slice
  const gift = (x, y, w, h, color, d, e) =>
    oval(x + w / 2, y + h, w * 0.6, 10, '#B4506E', 'fill-opacity=".25"') +
    rect(x, y, w, h, 7, linear([color, d])) +
    rect(x - 5, y - 4, w + 10, 20, 6, color) +
    rect(x + w / 2 - 8, y - 4, 16, h + 4, 0, e) +
    path(`M${x + w / 2} ${y - 4}q-34 -6 -28 -24q16 -10 28 24q12 -34 28 -24q6 18 -28 24Z`, e);
  // On each side the smaller present comes second because it overlaps the larger one and stands
  // lower, in front of it. The last colour is used for both band and bow.
  drawing +=
    gift(22, 862, 100, 86, '#B79CF0', '#8E70DE', '#FFE08A') +
    gift(106, 902, 76, 66, '#8FD8C4', '#58B8A0', '#FFFFFF') +
    gift(652, 862, 100, 86, '#7EC4F4', '#4F9EDE', '#FFFFFF') +
    gift(598, 912, 70, 58, '#FFD66B', '#F2B03C', '#F4627A');
  // The slice and its berry use page coordinates, so they have to be moved along with the pigeon,
  // and they follow it to lie on top.
  return (
    drawing +
    pigeon(212, 904, 1.12) +
    path('M254 878l34 -8l4 18l-34 8Z', '#FFE9D0') +
    path('M254 878l34 -8v6l-34 8Z', '#FFFFFF') +
    oval(262, 872, 5, 5, '#E23A5C')
  );
});
