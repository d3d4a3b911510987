// Stage 3, the running track on sports day
import {
  at,
  bunting,
  cloud,
  crown,
  GROUND,
  glow,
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
  star,
  WIDTH,
} from './brush.mjs';

// Everything is appended to one SVG string from far to near, and several joins rely on that: the
// meadow hides the tree trunks' ends, the track hides the meadow's lower edge, and the chequered
// strip lies over the lane lines. The pigeon comes last.
page('track', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#A9E4F2', ['#D6F4F0', 1, 0.3], '#F6FCEB'])) +
    glow(620, 80, 320, '#fff', 0.9) +
    cloud(150, 120, 1.2, '#fff', 0.9) +
    cloud(640, 196, 1, '#fff', 0.85) +
    cloud(30, 270, 0.8, '#fff', 0.7);
  // hills, trees, stand
  drawing +=
    path('M0 560Q110 470 260 540T520 530T768 540V800H0Z', linear(['#BFE8C4', '#A3DDB4'])) +
    path('M0 610Q160 550 330 600T768 590V800H0Z', linear(['#A5DFA9', '#86CF9C']));
  const green = ['#6FC48C', '#8FD99A', '#D2F3B4'];
  // x and y mark the top of the trunk and k scales its width and the leaves, but the trunk is 70
  // long at any k. That reaches at least 666, below the meadow's edge at 640, so no trunk ends in
  // the air.
  drawing += [
    [30, 600, 1],
    [124, 616, 0.8],
    [660, 606, 0.85],
    [744, 596, 1.05],
  ]
    .map(
      ([x, y, k]) =>
        rect(x - 5 * k, y, 10 * k, 70, 0, '#B98A6A') +
        crown(
          [
            [x - 26 * k, y - 8 * k, 34 * k],
            [x + 26 * k, y - 4 * k, 32 * k],
            [x, y - 38 * k, 38 * k],
          ],
          green,
        ),
    )
    .join('');
  // Mown stripes in perspective: each is 45 wide at the far edge, and its distance from MIDDLE
  // grows by 1.5 towards the viewer, so a corner 100 away at 640 is 150 away at 760.
  drawing +=
    path('M0 640H768V760H0Z', linear(['#9BDD9A', '#7CCB86'])) +
    many(9, (i) =>
      path(
        `M${i * 90 - 20} 640H${i * 90 + 25}L${(i * 90 + 25 - MIDDLE) * 1.5 + MIDDLE} 760H${(i * 90 - 20 - MIDDLE) * 1.5 + MIDDLE}Z`,
        '#fff',
        'fill-opacity=".14"',
      ),
    );
  // inflated finish arch
  const arch = (r, w, color, more = '') =>
    path(
      `M${MIDDLE - r} 742V376A${r} ${r * 0.9} 0 0 1 ${MIDDLE + r} 376V742`,
      'none',
      `stroke="${color}" stroke-width="${w}" ${more}`,
    );
  drawing +=
    oval(MIDDLE - 238, 752, 62, 11, '#3F8C5E', 'fill-opacity=".3"') +
    oval(MIDDLE + 238, 752, 62, 11, '#3F8C5E', 'fill-opacity=".3"');
  // The strokes share one centre line and must stay in this order. Width 70 over width 78 leaves
  // an outline of 4 on each side. A single dash value of 86 also sets the gap, which makes equal
  // cream and pink bands. The last two strokes, at radii 258 and 212, lie inside the tube's span
  // of 203 to 273.
  drawing +=
    arch(238, 78, '#F0607A') +
    arch(238, 70, linear(['#FF8FA0', '#F4627A'])) +
    arch(238, 70, '#FFF8EC', 'stroke-dasharray="86"') +
    arch(258, 10, '#FFFFFF', 'stroke-opacity=".55"') +
    arch(212, 12, '#B93A62', 'stroke-opacity=".14"');
  drawing += glow(MIDDLE, 520, 250, '#FFFFFF', 0.9, 300);
  // flags and balloons
  const cs = ['#FFD24F', '#5EBEF0', '#FFFFFF', '#F4627A', '#7ED0B4'];
  drawing += bunting(-20, 300, 160, 250, 30, 6, cs) + bunting(608, 250, 788, 300, 30, 6, cs);
  // k scales the balloon and the string's drop, while f turns only the string's sideways drift: at
  // x 246 it ends at 258, at x 522 with f = -1 it ends at 510. The knot covers the place where
  // string and balloon meet.
  const balloon = (x, y, color, d, k = 1, f = 1) =>
    line(`M${x} ${y + 30 * k}Q${x + 2 * f} ${y + 46 * k} ${x + 12 * f} ${y + 58 * k}`, '#fff', 2.4) +
    oval(x, y, 23 * k, 28 * k, linear([color, d])) +
    path(`M${x - 5} ${y + 32 * k}L${x} ${y + 26 * k}L${x + 5} ${y + 32 * k}Z`, d) +
    oval(x - 8 * k, y - 10 * k, 5 * k, 8 * k, '#fff', 'fill-opacity=".7"');
  drawing +=
    balloon(246, 106, '#FFE588', '#F9C04A') +
    balloon(290, 84, '#9BDCFA', '#54B4E8', 0.9) +
    balloon(522, 106, '#FFB3C4', '#F4627A', 1, -1) +
    balloon(478, 84, '#B4EFD8', '#5FC7A6', 0.9, -1);
  // track
  drawing +=
    rect(0, 756, WIDTH, HEIGHT, 0, linear(['#F59A7E', ['#EE8270', 1, 0.35], '#D9637A'])) +
    rect(0, 750, WIDTH, 8, 0, '#fff');
  // x0 and x1 are positions on the page's bottom edge. At the far end, 758, the distance from
  // MIDDLE shrinks to 0.38 of that, so an edge 284 away below is 107.92 away there.
  const lane = (x0, x1) =>
    path(
      `M${round(MIDDLE + (x0 - MIDDLE) * 0.38)} 758H${round(MIDDLE + (x1 - MIDDLE) * 0.38)}L${x1} ${HEIGHT}H${x0}Z`,
      '#fff',
      'fill-opacity=".1"',
    );
  // Every second lane is tinted, and the lane bounds must match entries of the line list. The
  // lines use the same 0.38 as lane and taper from 14 wide to 5.
  drawing +=
    lane(-460, -180) +
    lane(100, 668 - 284) +
    lane(668, 948) +
    [-740, -460, -180, 100, 384, 668, 948, 1228]
      .map((x) =>
        path(
          `M${round(MIDDLE + (x - MIDDLE) * 0.38 - 2.4)} 758h5L${x + 7} ${HEIGHT}H${x - 7}Z`,
          '#fff',
          'fill-opacity=".92"',
        ),
      )
      .join('');
  // Only the white squares are drawn, 18 wide at a step of 36; the second row starts 18 further
  // right, and the track shows through as the other colour.
  drawing += many(2, (r) =>
    many(22, (i) => rect(i * 36 - 12 + (r ? 18 : 0), 772 + r * 12, 18, 12, 0, '#fff', 'fill-opacity=".85"')),
  );
  // winner's ground
  drawing +=
    oval(MIDDLE, GROUND + 26, 214, 54, '#9A3A5E', 'fill-opacity=".28"') +
    path(
      `M${MIDDLE - 206} ${GROUND + 4}V${GROUND + 22}A206 52 0 0 0 ${MIDDLE + 206} ${GROUND + 22}V${GROUND + 4}Z`,
      linear(['#F9C04A', ['#FFE08A', 1, 0.4], '#F2A640'], 'right'),
    ) +
    oval(MIDDLE, GROUND + 4, 206, 52, linear(['#FFFFFF', '#FFF3D2'])) +
    oval(MIDDLE, GROUND + 4, 186, 45, 'none', 'stroke="#FFD24F" stroke-width="5"') +
    many(10, (i) => {
      const a = (i * Math.PI) / 5;
      return star(MIDDLE + 162 * Math.cos(a), GROUND + 4 + 37 * Math.sin(a), i % 2 ? 5 : 8, '#F9C04A');
    }) +
    glow(MIDDLE, GROUND + 4, 130, '#FFFFFF', 0.9, 30);
  // announcer's table with the short cord, left; a pair of loudspeakers, right
  drawing +=
    oval(110, 902, 128, 13, '#8A3450', 'fill-opacity=".25"') +
    rect(28, 800, 10, 98, 3, '#E9EDF6') +
    rect(186, 800, 10, 98, 3, '#CBD3E6') +
    path(
      'M4 780H220V846Q202 862 184 846T148 846T112 846T76 846T40 846T4 846Z',
      linear(['#7BCBF2', '#4FAEE0']),
    ) +
    rect(-2, 770, 228, 16, 7, linear(['#FFFFFF', '#DDEBF6'])) +
    rect(54, 726, 64, 44, 6, linear(['#8893B8', '#6A749C'])) +
    oval(73, 748, 11, 11, '#DDE4F4') +
    oval(99, 748, 11, 11, '#DDE4F4') +
    oval(73, 748, 4.5, 4.5, '#6A749C') +
    oval(99, 748, 4.5, 4.5, '#6A749C') +
    line('M162 770L172 722', '#6A749C', 5) +
    oval(174, 714, 12, 14, linear(['#FFB3C4', '#F4627A'])) +
    line('M164 768Q214 764 222 800Q226 850 236 884Q246 918 280 910', '#5A4A7E', 4.5) +
    at(
      path('M0 -5L34 -3.500V3.500L0 5Z', '#6A749C') + oval(41, 0, 11, 10, linear(['#FFB3C4', '#F4627A'])),
      276,
      910,
      1,
      -8,
    );
  // The anchors 694 and 706 are the two edges of the 12 wide post, so each horn starts at its own
  // side. f sets both the tilt and the last argument of at.
  drawing +=
    oval(700, 904, 40, 9, '#8A3450', 'fill-opacity=".3"') +
    line('M700 902V520', '#C6CEE2', 12) +
    line('M697 902V520', '#fff', 4) +
    [
      [694, 544, 1],
      [706, 604, 0],
    ]
      .map(([x, y, f]) =>
        at(
          path('M0 -8L42 -26V26L0 8Z', linear(['#FFFFFF', '#C9D3EA'])) +
            oval(42, 0, 9, 26, linear(['#8FA0CC', '#6A749C'])) +
            rect(-12, -9, 14, 18, 4, '#8FA0CC'),
          x,
          y,
          1,
          f ? 8 : -8,
          f,
        ),
      )
      .join('');
  // The pigeon's y of 768 goes with the table top at 770; change them together.
  return drawing + pigeon(196, 768, 0.95);
});
