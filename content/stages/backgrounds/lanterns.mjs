// Stage 9, the lantern fair on the river
import {
  at,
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
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// The far bank, river and bridge come first, then the houses, the cords with their lanterns, the
// landing stage and the floating lamps. Bridge posts and lanterns are set on curves by
// calculation, so the formulas must agree with the path data they follow.
page('lanterns', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#16285E', ['#2A4A8C', 1, 0.28], ['#5A6FB4', 1, 0.48], ['#E79A8C', 1, 0.66], '#FFC98A']),
  );
  // Stars first, then the glows and the solid moon, which hides any star behind it. The two small
  // ovals are marks on the moon and have to move with it.
  drawing +=
    many(46, () =>
      oval(
        random(WIDTH),
        random(330),
        random(1, 2.4),
        null,
        '#fff',
        `fill-opacity="${round(random(0.4, 0.95))}"`,
      ),
    ) +
    glow(MIDDLE, 560, 360, '#FFC98A', 0.8, 300) +
    glow(486, 150, 130, '#FFF3D0', 0.7) +
    oval(486, 150, 46, 46, linear(['#FFFFFF', '#FFEFC4'])) +
    oval(474, 140, 7, 6, '#F3DDB0', 'fill-opacity=".7"') +
    oval(500, 164, 9, 7, '#F3DDB0', 'fill-opacity=".6"');
  // The hills are closed at y 760, but the river painted next begins at 690 and covers that
  // straight lower edge.
  drawing +=
    path('M0 600Q110 500 220 566T420 540T600 566T768 520V760H0Z', '#5A5FA0', 'fill-opacity=".6"') +
    path(
      'M330 560v-60h-12l26 -16l26 16h-12v60M336 484v-26h-10l18 -14l18 14h-10v26M340 444v-18l4 -10l4 10v18Z',
      '#4A4F94',
      'fill-opacity=".75"',
    );
  // river with reflections
  drawing +=
    rect(0, 690, WIDTH, 462, 0, linear(['#F2A48A', ['#9A7AB0', 1, 0.22], ['#4A5CA4', 1, 0.55], '#24397E'])) +
    glow(MIDDLE, 770, 190, '#FFD9A0', 0.8, 150);
  // arched bridge
  const arch = 'M120 742Q384 560 648 742L648 790H560Q540 690 384 686Q228 690 208 790H120Z';
  // The same outline is used twice, first as a dark copy 10 lower and then as the bridge itself.
  // The handrail comes after the posts and repeats the upper curve 26 higher.
  drawing +=
    path(arch, '#3A2A66', 'fill-opacity=".3" transform="translate(0 10)"') +
    path(arch, linear(['#FFE3C4', ['#F3B79A', 1, 0.5], '#C97F8C'])) +
    line('M120 742Q384 560 648 742', '#FFF6E4', 7) +
    line('M208 790Q228 690 384 686Q540 690 560 790', '#A9607C', 4, 'stroke-opacity=".6"') +
    many(17, (i) => {
      const t = (i + 0.5) / 17;
      const x = 120 + 528 * t;
      // This is the height of the bridge's upper curve at t: ends at 742 and a control point at
      // 560, 182 higher, give 742 - 2 * 182 * t(1 - t). The middle post, index 8, has t = 0.5 and
      // stands at x 384, y 651. If the arch changes, these numbers must too.
      const y = 742 - 364 * t * (1 - t);
      return rect(x - 4, y - 36, 8, 36, 2, '#FFEBD2') + oval(x, y - 38, 6, 5, '#fff');
    }) +
    line('M120 716Q384 534 648 716', '#FFEBD2', 5);
  drawing += many(30, (i) => {
    const y = 800 + random(320);
    const x = random(WIDTH);
    const w = random(24, 70);
    // Every third ripple is blue and the others are gold, with random place, length and opacity.
    return line(
      `M${round(x)} ${round(y)}h${round(w)}`,
      i % 3 ? '#FFD9A0' : '#8FA4E8',
      3,
      `stroke-opacity="${round(random(0.25, 0.6))}"`,
    );
  });
  // old houses on both banks
  const house = (f) => {
    // Coordinates are written for the left bank and mirrored when f is negative. In path data each
    // x can be mirrored alone.
    const X = (x) => (f > 0 ? x : WIDTH - x);
    // y is the height of the eaves and y - h that of the ridge. The outer tip curls up to y - 22,
    // 20 beyond x + w: the lower roof, with y 572 and w 170, has its tip at (190, 550).
    const roof = (x, y, w, h) =>
      path(
        `M${X(-20)} ${y - h}H${X(x + w - 46)}Q${X(x + w - 22)} ${y - 12} ${X(x + w + 20)} ${y - 22}Q${X(x + w + 4)} ${y + 8} ${X(x + w - 30)} ${y + 10}H${X(-20)}Z`,
        linear(['#5B5A9C', '#33356E']),
      ) +
      line(
        `M${X(-20)} ${y + 8}H${X(x + w - 32)}Q${X(x + w + 2)} ${y + 6} ${X(x + w + 18)} ${y - 20}`,
        '#FFC98A',
        4,
      ) +
      many(9, (i) =>
        line(
          `M${X(i * 24 - 8)} ${y - h + 4}L${X(i * 25 - 4)} ${y + 2}`,
          '#7A7CC0',
          3,
          'stroke-opacity=".55"',
        ),
      );
    // A rect is placed by its left edge, so mirroring has to subtract the width as well. A window
    // at x 12 with width 52 starts at 704 on the right bank when the width is 768; X alone would
    // give 756 and push it outwards.
    const win = (x, y, w, h) =>
      rect(f > 0 ? x : WIDTH - x - w, y, w, h, 4, '#7A3F52') +
      rect((f > 0 ? x : WIDTH - x - w) + 4, y + 4, w - 8, h - 8, 2, linear(['#FFF0B0', '#FFC268'])) +
      line(
        `M${X(x + w / 3)} ${y + 4}V${y + h - 4}M${X(x + (w * 2) / 3)} ${y + 4}V${y + h - 4}M${X(x + 4)} ${y + h / 2}H${X(x + w - 4)}`,
        '#B9605A',
        2.6,
      );
    // The roofs follow the wall and the railing so that they cover the wall's upper edge. The wall
    // and the ledge are rects, so their mirrored starts are worked out by hand: WIDTH - 152 with a
    // width of 162 again ends 10 beyond the picture.
    return (
      rect(f > 0 ? -10 : WIDTH - 152, 380, 162, 470, 0, linear(['#C9807C', ['#B56A78', 1, 0.5], '#7A4A7C'])) +
      win(12, 410, 52, 84) +
      win(80, 410, 52, 84) +
      rect(f > 0 ? -10 : WIDTH - 164, 500, 174, 12, 4, '#7A3F52') +
      win(10, 596, 56, 120) +
      win(82, 596, 56, 120) +
      line(
        `M${X(0)} 540H${X(150)}M${X(20)} 516V540M${X(50)} 516V540M${X(80)} 516V540M${X(110)} 516V540M${X(140)} 516V540`,
        '#7A3F52',
        5,
      ) +
      roof(0, 572, 170, 30) +
      roof(0, 390, 166, 70) +
      path(`M${X(-10)} 838H${X(180)}L${X(70)} ${HEIGHT}H${X(-10)}Z`, linear(['#9C82AC', '#54508E'])) +
      path(`M${X(180)} 838L${X(70)} ${HEIGHT}H${X(94)}L${X(186)} 838Z`, '#2E3474') +
      many(6, (i) => {
        // The stone rows get further apart towards the viewer: the first four lie at 866, 907, 958
        // and 1019.
        const y = 866 + i * (36 + i * 5);
        // Share of the way down the bank, 0 at y 838 and 1 at 1152. The bank's edge moves from 180
        // to 70 over that distance, so 176 - 110t ends each joint 4 short of it; at y 907 that is
        // about 152. The i % 2 term shifts every other row by 44, as in a brick wall.
        const t = (y - 838) / 314;
        return (
          line(`M${X(0)} ${y}H${X(round(176 - 110 * t))}`, '#3F3E80', 3, 'stroke-opacity=".45"') +
          line(
            `M${X(round(130 - 100 * t - (i % 2) * 44))} ${y}L${X(round(124 - 106 * t - (i % 2) * 44))} ${y + 36 + i * 5}`,
            '#3F3E80',
            3,
            'stroke-opacity=".35"',
          )
        );
      }) +
      path(`M${X(-10)} 830H${X(186)}Q${X(196)} 836 ${X(186)} 844H${X(-10)}Z`, '#E9C4C8')
    );
  };
  drawing += house(1) + house(-1);
  // lanterns on cords
  const lamp = once(
    glow(0, 20, 46, '#FFB45A', 0.75) +
      line('M0 -14V-2M0 42V58', '#FFD98A', 3) +
      oval(0, 20, 22, 20, linear(['#FF7A62', ['#F9503F', 1, 0.5], '#D9343F'])) +
      oval(0, 20, 12, 20, '#FFB070', 'fill-opacity=".55"') +
      oval(-7, 12, 5, 8, '#FFE3B4', 'fill-opacity=".7"') +
      rect(-10, -3, 20, 6, 2, '#FFD35E') +
      rect(-10, 37, 20, 6, 2, '#FFD35E') +
      line('M-4 58V70M0 58V74M4 58V70', '#FFB04E', 2.4),
  );
  // Like lamp, this is drawn around its own origin with its thread starting at y -14. cord relies
  // on that number to hang either kind, and calls both with x, y and scale.
  const gold = once(
    glow(0, 20, 46, '#FFE08A', 0.75) +
      line('M0 -14V-2M0 42V52', '#FFD98A', 3) +
      path('M-15 0H15L20 20L15 40H-15L-20 20Z', linear(['#FFF3BC', '#FFC24E'])) +
      line('M-5 2L-7 20L-5 38M5 2L7 20L5 38', '#F0963A', 2) +
      rect(-11, -4, 22, 6, 2, '#F4627A') +
      rect(-11, 38, 22, 6, 2, '#F4627A'),
  );
  // Draws a cord and hangs k lanterns on it at scale q. The control point lies 2 * sag below the
  // midpoint because a quadratic curve only goes halfway to it, so sag is the true drop in the
  // middle. A negative sag bends the cord upwards, as over the bridge, where -34 lifts the middle
  // from 420 to 386.
  const cord = (x0, y0, x1, y1, sag, k, q, free = 0) =>
    line(
      `M${x0} ${y0}Q${(x0 + x1) / 2} ${(y0 + y1) / 2 + sag * 2} ${x1} ${y1}`,
      '#FFD98A',
      2.4,
      'stroke-opacity=".8"',
    ) +
    many(k, (i) => {
      const t = (i + 0.5) / k;
      // Leaves out lanterns closer than free to the middle. On the last cord, with free at 100,
      // those at x 292, 384 and 476 are dropped and six of nine remain. The default 0 drops none,
      // as a distance is never below 0.
      return Math.abs(x0 + (x1 - x0) * t - MIDDLE) < free
        ? ''
        : (i % 2 ? gold : lamp)(x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + sag * 4 * t * (1 - t) + 14 * q, q);
    });
  drawing +=
    cord(150, 420, 618, 420, -34, 8, 0.55) +
    cord(-20, 96, 788, 60, 60, 8, 1.02) +
    cord(-30, 196, 798, 196, 62, 9, 0.82, 100);
  // landing stage
  drawing +=
    oval(MIDDLE, GROUND + 40, 236, 54, '#16204E', 'fill-opacity=".45"') +
    path(
      `M${MIDDLE - 222} ${GROUND + 6}V${GROUND + 30}A222 55 0 0 0 ${MIDDLE + 222} ${GROUND + 30}V${GROUND + 6}Z`,
      linear(['#B55A66', ['#E98A7E', 1, 0.4], '#94487A'], 'right'),
    ) +
    oval(MIDDLE, GROUND + 6, 222, 55, linear(['#FFE9C8', '#FFD2A4'])) +
    oval(MIDDLE, GROUND + 6, 204, 49, 'none', 'stroke="#E9785E" stroke-width="4"') +
    oval(MIDDLE, GROUND + 6, 192, 45, 'none', 'stroke="#E9785E" stroke-width="2"') +
    many(16, (i) => {
      // Sixteen steps of an eighth of pi go once round. The radii 172 and 38 keep the centres of
      // the flowers inside the inner ring of 192 by 45.
      const a = (i * Math.PI) / 8;
      const x = MIDDLE + 172 * Math.cos(a);
      const y = GROUND + 6 + 38 * Math.sin(a);
      // The outline is 28 wide and starts at its left end, so starting 14 to the left centres it
      // on x.
      return path(
        `M${round(x - 14)} ${round(y + 4)}q0 -8 7 -8q2 -6 8 -4q8 0 8 6q6 0 5 6Z`,
        '#F2A07A',
        'fill-opacity=".8"',
      );
    }) +
    glow(MIDDLE, GROUND + 5, 140, '#FFFFFF', 0.95, 32);
  // lotus lamps on the water
  const lotus = (x, y, k) =>
    at(
      oval(0, 12, 60, 13, '#FFD08A', 'fill-opacity=".35"') +
        glow(0, -8, 60, '#FFE08A', 0.85) +
        path(
          'M-34 4Q-30 -16 -12 -8Q-10 -26 0 -32Q10 -26 12 -8Q30 -16 34 4Q20 16 0 16Q-20 16 -34 4Z',
          linear(['#FFC4D8', '#F77BA6']),
        ) +
        path('M-20 6Q-18 -10 0 -20Q18 -10 20 6Q10 14 0 14Q-10 14 -20 6Z', linear(['#FFF0F4', '#FFA9C6'])) +
        path('M0 -22Q8 -10 0 -4Q-8 -10 0 -22Z', '#FFE46A'),
      x,
      y,
      k,
    );
  // Painted after the landing stage, so a lamp that reaches it lies on top. The scale mostly grows
  // with y to suggest distance, from 0.62 at y 846 to 1.15 at y 1090.
  drawing +=
    lotus(232, 846, 0.62) +
    lotus(560, 858, 0.66) +
    lotus(196, 1056, 1) +
    lotus(600, 1044, 0.95) +
    lotus(424, 1090, 1.15) +
    lotus(318, 1034, 0.6);
  // Added last so that nothing covers it. The three colours replace none of the other arguments:
  // the 0 before them must stay to keep the list in fifth place.
  return drawing + pigeon(250, 908, 1.1, 0, ['#FFFFFF', '#F3DCD6', '#C9A4B4']);
});
