// Stage 23, above the clouds: a hot-air balloon has no brakes
import {
  at,
  clip,
  cloud,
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
  whale,
} from './brush.mjs';

// Builds the scene as one string of shapes, painted back to front: sky and glow, balloons, a
// whale, mountains, cloud banks, then the basket rim, its ropes and the pigeon. Later shapes cover
// earlier ones, so the order in which pieces join `drawing` sets the depth. The helpers only
// return shapes, and each caller decides where in that order they land. The side of the basket and
// the clip around its weave spell out the same outline; change both together, or the weave spills
// over or stops short.
page('balloons', () => {
  let drawing =
    rect(
      0,
      0,
      WIDTH,
      HEIGHT,
      0,
      linear(['#8FA8F0', ['#C9B8F4', 1, 0.25], ['#FFC9D4', 1, 0.48], ['#FFE6C4', 1, 0.66], '#FFF6E2']),
    ) +
    glow(MIDDLE, 560, 400, '#FFFDF0', 1, 330) +
    oval(MIDDLE, 600, 110, 110, '#FFFFFF', 'fill-opacity=".75"');
  // a balloon: envelope in gores, ropes, basket
  const envelope = (cs, r) => {
    // Six edges, as fractions of r, bound five gores. Gore i runs from xs[i] to xs[i + 1], so
    // neighbours share an edge and leave no gap; the slice drops the last edge because nothing
    // follows it. Colours repeat by i % cs.length: two colours give A B A B A, so the outer gores
    // match.
    const xs = [-1, -0.66, -0.24, 0.24, 0.66, 1];
    return (
      xs
        .slice(0, 5)
        .map((a, i) =>
          path(
            `M${round(a * r * 0.2)} ${round(r * 1.12)}C${round(a * r * 0.62)} ${round(r * 0.8)} ${round(a * r * 1.04)} ${round(r * 0.42)} ${round(a * r)} ${round(-r * 0.1)}C${round(a * r)} ${round(-r * 0.7)} ${round(a * r * 0.5)} ${round(-r)} 0 ${-r}C${round(xs[i + 1] * r * 0.5)} ${-r} ${round(xs[i + 1] * r)} ${round(-r * 0.7)} ${round(xs[i + 1] * r)} ${round(-r * 0.1)}C${round(xs[i + 1] * r * 1.04)} ${round(r * 0.42)} ${round(xs[i + 1] * r * 0.62)} ${round(r * 0.8)} ${round(xs[i + 1] * r * 0.2)} ${round(r * 1.12)}Z`,
            cs[i % cs.length],
          ),
        )
        .join('') +
      path(
        `M${-r * 0.98} ${-r * 0.1}C${-r} ${-r * 0.7} ${-r * 0.5} ${-r} 0 ${-r}C${-r * 0.5} ${-r * 0.8} ${-r * 0.7} ${-r * 0.4} ${-r * 0.6} ${r * 0.3}Q${-r * 0.94} ${r * 0.2} ${-r * 0.98} ${-r * 0.1}Z`,
        '#fff',
        'fill-opacity=".3"',
      )
    );
  };
  // The origin is the balloon's centre line and y is the top of the basket. The ropes start 38
  // above it and lean in from 0.5w to 0.42w on each side.
  const basket = (y, w) =>
    line(`M${-w * 0.5} ${y - 38}L${-w * 0.42} ${y}M${w * 0.5} ${y - 38}L${w * 0.42} ${y}`, '#A9745A', 3) +
    rect(-w * 0.5, y, w, w * 0.62, 5, linear(['#E9B47E', '#C4824E'])) +
    rect(-w * 0.56, y - 4, w * 1.12, 8, 4, '#FFE3B4');
  // The envelope's mouth lies at 1.12r and the basket 34 below it. As the ropes reach up 38, they
  // overlap the mouth by 4 and no gap shows. For r = 112 the mouth is at 125.44, the basket at
  // 159.44 and its width is 47.04.
  const balloon = (x, y, r, cs, k = 0) => at(envelope(cs, r) + basket(r * 1.12 + 34, r * 0.42), x, y, 1, k);
  drawing +=
    balloon(228, 150, 46, ['#FFD66B', '#FFFFFF']) +
    balloon(560, 108, 38, ['#8FD8C4', '#FFFFFF']) +
    balloon(330, 64, 26, ['#FF9EB4', '#FFF3DC'], 4) +
    balloon(476, 214, 28, ['#B79CF0', '#FFFFFF'], -4);
  // Five colours give one to each gore, in an order that reads the same from both sides. With x =
  // 92 and r = 112 the envelope runs past the left edge of the page, to about -20.
  drawing += balloon(92, 300, 112, ['#F4718E', '#FFFFFF', '#FFB45E', '#FFFFFF', '#F4718E'], -3);
  // one of them is a whale
  drawing += at(
    whale(0, 0, 1.95, 1, ['#6BA8F4', '#F4FBFF', '#34488E']) +
      line('M-36 74L-18 152M44 74L26 152', '#8A6A8E', 3) +
      rect(-26, 152, 60, 40, 7, linear(['#E9B47E', '#C4824E'])) +
      rect(-31, 146, 70, 10, 5, '#FFE3B4') +
      oval(4, 144, 14, 13, '#FFE9D0') +
      oval(-6, 134, 7, 7, '#B9744E') +
      oval(14, 134, 7, 7, '#B9744E') +
      oval(0, 144, 2, 2.4, '#4B3A5E') +
      oval(9, 144, 2, 2.4, '#4B3A5E'),
    650,
    320,
    1,
    4,
  );
  // sea of clouds with mountain tops
  drawing +=
    path('M60 720L140 590L190 650L240 600L330 730Z', '#B9A8E4') +
    path('M140 590L168 624L148 650L120 640ZM240 600L262 634L236 646L222 622Z', '#FFFFFF') +
    path('M470 730L560 610L610 662L660 620L740 730Z', '#B9A8E4') +
    path('M560 610L586 642L560 660L540 640Z', '#FFFFFF');
  // Puffs sit in the middle of k equal columns, so a bank spans the page whatever k is. The y
  // offset cycles through 0, 15, 5, 20, 10.
  const bank = (y, k, color, r0, r1) =>
    many(k, (i) => {
      // Scatters the radii by index, so a bank has the same shape each time. The fraction runs 0,
      // 0.7, 0.4, 0.1, 0.8 and so on and stays below 1, so r1 is not reached. In the first bank,
      // 44 to 64, puff 1 gets 44 + 0.7 * 20 = 58.
      const r = r0 + (((i * 37) % 10) / 10) * (r1 - r0);
      return oval(((i + 0.5) * WIDTH) / k, y + ((i * 53) % 5) * 5, r * 1.25, r, color);
    });
  // The first bank hides the flat feet of the mountains at 730. The rect then fills everything
  // from 770 down, and the white bank at 826 has to follow it to stay visible.
  drawing +=
    bank(730, 9, '#F3D9EE', 44, 64) +
    bank(770, 8, '#FBE6EE', 56, 74) +
    rect(0, 770, WIDTH, HEIGHT, 0, linear(['#FBE6EE', ['#FFFFFF', 1, 0.3], '#D9CCF4'])) +
    bank(826, 7, '#FFFFFF', 60, 84) +
    glow(MIDDLE, 700, 230, '#FFFFFF', 0.9, 190);
  // her stage: the rim of a huge basket
  drawing +=
    oval(MIDDLE, GROUND + 100, 300, 70, '#B79CD9', 'fill-opacity=".4"') +
    path(
      `M${MIDDLE - 232} ${GROUND + 4}L${MIDDLE - 196} ${GROUND + 118}Q${MIDDLE} ${GROUND + 176} ${MIDDLE + 196} ${GROUND + 118}L${MIDDLE + 232} ${GROUND + 4}Z`,
      linear(['#D99A5E', ['#F9CE94', 1, 0.4], '#C27E4A'], 'right'),
    ) +
    group(
      many(12, (i) =>
        line(
          `M${MIDDLE - 214 + i * 39} ${GROUND + 20}L${MIDDLE - 184 + i * 33.5} ${GROUND + 160}`,
          '#A9653A',
          4,
        ),
      ) +
        many(4, (i) =>
          line(
            `M${MIDDLE - 230 + i * 8} ${GROUND + 40 + i * 26}Q${MIDDLE} ${GROUND + 108 + i * 24} ${MIDDLE + 230 - i * 8} ${GROUND + 40 + i * 26}`,
            '#FFE9C0',
            7,
          ),
        ),
      `opacity=".55" ${clip(`M${MIDDLE - 232} ${GROUND + 4}L${MIDDLE - 196} ${GROUND + 118}Q${MIDDLE} ${GROUND + 176} ${MIDDLE + 196} ${GROUND + 118}L${MIDDLE + 232} ${GROUND + 4}Z`)}`,
    );
  // Comes after the basket so that it covers the open top edge: rx 236 is slightly more than the
  // basket's half width of 232.
  drawing += disc(
    ['#E9A86A', ['#FFE3B4', 1, 0.4], '#D08E54'],
    ['#FFFDF6', '#FFEFD8'],
    '#F4718E',
    ['#B79CF0', '#F4718E', '#FFC46A'],
    { rx: 236, ry: 58, height: 16, shade: '#8A5AA8', opacity: 0.2 },
  );
  // four ropes with flags and sand bags
  drawing += [
    [158, -60, 1],
    [610, -60, -1],
  ]
    .map(
      ([x, , f]) =>
        line(`M${x} ${GROUND - 6}L${x - f * 62} -10`, '#C98E6A', 6) +
        many(5, (i) =>
          at(
            path(
              'M0 0L30 8L2 20Z',
              ['#F4718E', '#FFD66B', '#8FD8C4', '#B79CF0', '#7EC4F4'][i],
              f < 0 ? 'transform="scale(-1 1)"' : '',
            ),
            x - f * (62 * (0.34 + i * 0.1)),
            (GROUND - 6) * (1 - 0.34 - i * 0.1),
          ),
        ) +
        oval(x - f * 30, GROUND + 62, 20, 26, linear(['#FFE9C8', '#E0B07E'])) +
        line(`M${x - f * 30} ${GROUND + 38}L${x - f * 6} ${GROUND + 8}`, '#C98E6A', 4) +
        line(`M${x - f * 40} ${GROUND + 44}h20`, '#F4718E', 5),
    )
    .join('');
  // This bank is added after the basket and ropes, so it passes in front of whatever reaches down
  // that far.
  drawing +=
    bank(1128, 7, '#FFFFFF', 46, 70) +
    [
      [120, 1050, 0.8],
      [664, 1066, 0.9],
    ]
      .map(([x, y, k]) => cloud(x, y, k, '#fff', 0.95))
      .join('');
  // The brown line and the two blue ovals are placed in page coordinates, not relative to the
  // pigeon. If the pigeon moves, they must be moved by hand, and they must stay after it.
  return (
    drawing +
    pigeon(222, 908, 1.12) +
    line('M232 868h26M236 862q12 -8 22 0', '#8A5A3E', 5) +
    oval(239, 866, 6, 6, '#8FD8F4') +
    oval(252, 866, 6, 6, '#8FD8F4')
  );
});
