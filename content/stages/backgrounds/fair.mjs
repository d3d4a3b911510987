// Stage 1, the school fair under ginkgo trees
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

// School, trees, ground, stalls, painted ring, loose leaves and pigeon are appended in that order,
// each covering the last. Leaf positions use random, while the buildings and stalls stay on fixed
// coordinates centred on x 384.
page('fair', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#7FC4F8', ['#B5E0FC', 1, 0.28], ['#E9F5F6', 1, 0.52], '#FFF1D2']),
  );
  drawing +=
    glow(130, 70, 330, '#FFFFFF', 0.8) +
    cloud(560, 108, 1.05, '#fff', 0.85) +
    cloud(214, 150, 0.8, '#fff', 0.75) +
    cloud(700, 214, 0.8, '#fff', 0.7);
  // school with its clock tower
  const wall = linear(['#FFFDF6', '#FFEFD9']);
  // Both the long school roof and the tower's pointed roof use this gradient.
  const roof = linear(['#F9A58F', '#EE8478']);
  const win = linear(['#BFE1F8', '#E4F3FB']);
  // x and y mark the pane; the frame reaches 3 units beyond it on all sides, so leave that much
  // room between windows. Inside this callback the name hides the browser's global window.
  const window = (x, y, w, h) =>
    rect(x - 3, y - 3, w + 6, h + 6, 5, '#F3D9BE') +
    rect(x, y, w, h, 3, win) +
    line(`M${x + w / 2} ${y}V${y + h}M${x} ${y + h * 0.42}H${x + w}`, '#fff', 2.6);
  drawing +=
    rect(120, 404, 528, 420, 0, wall) +
    path('M96 410L126 352H642L672 410Z', roof) +
    rect(92, 404, 584, 12, 6, '#FFFFFF') +
    rect(120, 416, 528, 10, 0, '#E9B99A', 'fill-opacity=".3"');
  // Columns 3 and 4 would fall between x 330 and 432, entirely behind the clock tower (316 to
  // 452), so they return an empty string. The tower gets its own windows further down.
  drawing += many(3, (r) =>
    many(8, (i) => (i === 3 || i === 4 ? '' : window(144 + i * 62, 446 + r * 112, 40, 62))),
  );
  // The tower is centred on 384 and painted over the school front. Its shaded strip, 440 to 452,
  // ends flush with the right wall.
  drawing +=
    rect(316, 176, 136, 640, 0, linear(['#FFFFFF', '#FFF3E2'])) +
    rect(440, 176, 12, 640, 0, '#EBC7A8', 'fill-opacity=".4"') +
    path('M298 182L384 84L470 182Z', roof) +
    path('M384 84L298 182H330L384 100Z', '#fff', 'fill-opacity=".28"') +
    rect(294, 176, 180, 13, 6, '#fff') +
    oval(384, 80, 7, 7, '#FFD970') +
    line('M384 76V50', '#F0B548', 3) +
    path('M385 50H412L405 58L412 66H385Z', '#F4627A');
  // Sine for x and minus cosine for y start the marks at twelve and run them clockwise: i = 3
  // lands at (407, 225), three o'clock. Every third mark is larger.
  drawing +=
    oval(384, 226, 38, 38, '#F0B548') +
    oval(384, 225, 35, 35, linear(['#FFF0B8', '#FFD970'])) +
    oval(384, 225, 29, 29, '#FFFFFF') +
    many(12, (i) =>
      oval(
        384 + 23 * Math.sin((i * Math.PI) / 6),
        225 - 23 * Math.cos((i * Math.PI) / 6),
        i % 3 ? 1.5 : 2.6,
        null,
        '#C98B7A',
      ),
    ) +
    line('M384 225V208M384 225L397 231', '#8A5A6E', 3.6) +
    oval(384, 225, 3.4, 3.4, '#F4627A');
  // The two arches share their centre, and radii of 44 and 37 leave an even frame of 7 units. The
  // lowest window ends at 558, clear of the arch top at 596.
  drawing +=
    path('M340 820V640A44 44 0 0 1 428 640V820Z', '#F3D9BE') +
    path('M347 820V641A37 37 0 0 1 421 641V820Z', linear(['#FFE1C4', '#FFF3E0'])) +
    many(3, (r) => window(366, 318 + r * 92, 36, 56));
  // This light softens the school, so it has to come before the trees or it would bleach their
  // leaves as well.
  drawing += glow(384, 640, 270, '#FFFBEF', 0.6, 300);
  // ginkgo trees
  const leaf = once(
    path('M-1.5 12L-1 1Q-13 -2 -14 -13Q-7 -18 0 -12Q7 -18 14 -13Q13 -2 1 1L1.5 12Z', '#FFD152') +
      line('M0 2V-10M-2 1L-9 -10M2 1L9 -10', '#F0AE33', 1.2),
  );
  // Same outline as the leaf above but paler and without veins. Both are functions called with a
  // place, a size and a turn.
  const pale = once(
    path('M-1.5 12L-1 1Q-13 -2 -14 -13Q-7 -18 0 -12Q7 -18 14 -13Q13 -2 1 1L1.5 12Z', '#FFF0A6'),
  );
  // f is 1 or -1 and mirrors the branches. For x 88 and f 1 the long branch ends at (154, 470);
  // for x 690 and f -1 it ends at (624, 470).
  const trunk = (x, f) =>
    path(
      `M${x - 15} 850Q${x - 9} 640 ${x - 14 * f} 470L${x + 10} 470Q${x + 13} 640 ${x + 20} 850Z`,
      linear(['#C98F6C', '#A86F62']),
    ) +
    line(
      `M${x} 600Q${x + 22 * f} 520 ${x + 66 * f} 470M${x} 560Q${x - 18 * f} 500 ${x - 50 * f} 450`,
      '#B97E64',
      11,
    );
  const gold = ['#F8C05A', '#FFD670', '#FFF0AE'];
  // Trunks come before the crowns, so the foliage covers the bare branch ends.
  drawing += trunk(88, 1) + trunk(690, -1);
  // One pass for each tree: x is the picture edge it grows from, and f the direction in which its
  // crown spreads inward.
  for (const [x, f] of [
    [0, 1],
    [WIDTH, -1],
  ]) {
    // Entries are distance from the edge, height and radius. The right tree is mirrored, then
    // nudged 6 right and 12 up so the two are not exact copies: [78, 214, 66] becomes (78, 214) on
    // the left and (WIDTH - 72, 202) on the right.
    const c = [
      [8, 292, 84],
      [78, 214, 66],
      [146, 236, 72],
      [216, 306, 62],
      [36, 390, 84],
      [118, 340, 84],
      [196, 392, 66],
      [240, 366, 36],
      [76, 466, 60],
      [146, 462, 62],
      [206, 452, 36],
    ].map(([a, b, r]) => [x + a * f + (f < 0 ? 6 : 0), b - (f < 0 ? 12 : 0), r]);
    // The crown is laid first and single leaves go on top. The first circle, which lies partly
    // beyond the picture edge, gets none; the other ten get five leaves and one pale one.
    drawing +=
      crown(c, gold) +
      c
        .slice(1)
        .map(
          ([a, b, r]) =>
            many(5, (i) => {
              // The angle runs from 0.3 to at most 2.8, short of pi, so the leaves stay on the
              // lower side of their circle.
              const t = 0.3 + i * 0.55 + random(0.3);
              // Multiplying by 57 turns radians into degrees, near enough. Less 90, a leaf at the
              // bottom (t about 1.57) stays upright, and at other angles its stem points away from
              // the circle's centre.
              return leaf(
                a + r * 0.74 * Math.cos(t),
                b + r * 0.74 * Math.sin(t),
                random(0.8, 1.1),
                t * 57 - 90 + random(-25, 25),
                'opacity=".8"',
              );
            }) +
            pale(
              a - r * 0.2 + random(-14, 14),
              b - r * 0.3 + random(-14, 14),
              random(0.8, 1.1),
              random(-60, 60),
              'opacity=".9"',
            ),
        )
        .join('');
  }
  const cs = ['#F4627A', '#FFFFFF', '#6BB8F0', '#FFD24F', '#7ED0B4'];
  // The two strings mirror each other around x 384 and meet the tower at its eaves, at x 298 and
  // 470 on y 184. The outer ends lie beyond the picture.
  drawing += bunting(-20, 226, 298, 184, 34, 11, cs) + bunting(470, 184, 788, 226, 34, 11, cs);
  // ground
  drawing +=
    rect(0, 812, WIDTH, HEIGHT, 0, linear(['#FBE3C3', ['#F8D3B4', 1, 0.35], '#E9AFA6'])) +
    rect(0, 806, WIDTH, 10, 0, '#fff', 'fill-opacity=".8"') +
    rays(816, MIDDLE, 560, 104, '#fff', 2, 'stroke-opacity=".45"') +
    line('M0 852H768M0 902H768M0 968H768M0 1054H768', '#fff', 2, 'stroke-opacity=".38"');
  // two stalls: pancakes, left; hoopla with a whale, right
  const stall = (x, w, a, b, goods) => {
    // Counter and awning both divide their width by this number. The goods are painted after the
    // back wall but before the counter, which hides anything reaching below y 742.
    const k = 6;
    const top = 560;
    // Top and eave are fixed for both stalls, so their awnings line up; stall takes no y argument.
    const eave = 640;
    return (
      oval(x + w / 2, 884, w * 0.56, 15, '#9A5E56', 'fill-opacity=".2"') +
      rect(x + 12, 620, 9, 250, 3, '#E2B98D') +
      rect(x + w - 21, 620, 9, 250, 3, '#D5A57B') +
      rect(x + 20, 636, w - 40, 120, 0, '#FFF7E8') +
      goods +
      rect(x + 2, 752, w - 4, 126, 8, linear([b, a])) +
      many(k, (i) =>
        i % 2 ? '' : rect(x + 2 + (i * (w - 4)) / k, 766, (w - 4) / k, 112, 0, '#fff', 'fill-opacity=".45"'),
      ) +
      rect(x - 6, 742, w + 12, 18, 7, linear(['#FFF3DD', '#EFC393'])) +
      path(`M${x + 16} ${top}H${x + w - 16}L${x + w + 10} ${eave}H${x - 10}Z`, '#fff') +
      many(k, (i) => {
        // Neighbouring panels share a border, since one panel's t1 is the next one's t0, so no gap
        // can open between them.
        const t0 = i / k;
        const t1 = (i + 1) / k;
        // X maps 0 to 1 onto the narrow top edge and Y, below, onto the wider eave. For the stall
        // at 4 with width 226, t = 0 gives 20 and -6, and t = 1 gives 214 and 240.
        const X = (t) => x + 16 + t * (w - 32);
        const Y = (t) => x - 10 + t * (w + 20);
        const c = i % 2 ? ['#FFFFFF', '#F3E3E6'] : [b, a];
        // The outline goes down the right side and comes back along the scallop. Drawn from right
        // to left, sweep flag 1 makes the arc hang down, to y 661.
        return path(
          `M${round(X(t0))} ${top}H${round(X(t1))}L${round(Y(t1))} ${eave}V${eave + 4}A${round((w + 20) / k / 2)} 17 0 0 1 ${round(Y(t0))} ${eave + 4}V${eave}Z`,
          linear(c),
        );
      }) +
      rect(x - 10, eave - 3, w + 20, 4, 2, '#fff', 'fill-opacity=".7"') +
      rect(x + 12, top - 6, w - 24, 10, 5, '#fff')
    );
  };
  const cake = (x, y, k) =>
    many(
      k,
      (i) =>
        oval(x, y - i * 7, 26, 8, '#D98A4E') + oval(x, y - i * 7 - 2, 26, 8, linear(['#FFD99A', '#F3B263'])),
    );
  // Cake stacks its rounds from the bottom up, 7 units each, so five starting at 738 put the top
  // one at 710, just under the butter. This whole display is shifted right by 18.
  drawing += stall(
    4,
    226,
    '#F0788C',
    '#FFA9AE',
    at(
      oval(150, 738, 40, 9, '#7E7496') +
        oval(150, 735, 40, 9, '#A49CBC') +
        oval(150, 733, 30, 6, '#FFD99A') +
        cake(62, 738, 5) +
        path('M58 700q6 -9 14 -2l-2 7h-12Z', '#FFF3B8') +
        line('M138 712q-8 -12 0 -22t0 -22M160 712q-8 -12 0 -22t0 -22', '#fff', 5, 'stroke-opacity=".9"'),
      18,
      0,
    ),
  );
  const whale =
    path(
      'M-34 4C-36 -18 -12 -24 6 -20C22 -17 30 -6 32 -2C40 -2 44 -12 42 -18C50 -18 54 -10 50 -4C54 0 52 8 46 8C42 8 40 6 38 5C28 20 6 24 -12 20C-26 18 -33 12 -34 4Z',
      '#6BB8F0',
    ) +
    path('M-33 8Q-10 18 20 12Q4 24 -12 20Q-28 17 -33 8Z', '#E9F7FF') +
    oval(-18, -2, 2.8, 2.8, '#3E4E86') +
    line('M-6 -26q-2 -12 -12 -12M-6 -26q2 -12 12 -12', '#8FD3FF', 4);
  // Unlike the pancakes, whale and pegs are given directly in page coordinates, so they do not
  // follow when the stall's x changes. The ring goes round the middle peg, whose centre is 692 + 7
  // = 699.
  drawing += stall(
    538,
    226,
    '#6DB9E8',
    '#A6DAF9',
    at(whale, 604, 708, 0.95) +
      many(
        3,
        (i) =>
          path(`M${672 + i * 20} 742l4 -34h6l4 34Z`, ['#FFD24F', '#F4627A', '#7ED0B4'][i]) +
          (i === 1 ? oval(699, 728, 14, 4, 'none', 'stroke="#FFF" stroke-width="3.5"') : ''),
      ),
  );
  // painted ring on the ground
  drawing +=
    oval(MIDDLE, GROUND + 10, 236, 58, '#FFF6E2', 'fill-opacity=".7"') +
    oval(MIDDLE, GROUND + 10, 222, 53, 'none', 'stroke="#F9A58F" stroke-width="7"') +
    oval(MIDDLE, GROUND + 10, 206, 48, linear(['#FFE7B4', '#FFF8E6'])) +
    many(14, (i) => {
      // Fourteen steps close the circle, and the even count keeps large coral and small blue stars
      // alternating across the seam.
      const a = (i * Math.PI) / 7;
      return star(
        MIDDLE + 176 * Math.cos(a),
        GROUND + 10 + 39 * Math.sin(a),
        i % 2 ? 5 : 8,
        i % 2 ? '#7FC4F8' : '#F9A58F',
      );
    }) +
    glow(MIDDLE, GROUND + 8, 150, '#FFFFFF', 0.95, 34);
  drawing += many(34, (i) => {
    const y = 850 + random(276);
    const x = random(WIDTH);
    // Leaves that would land on the painted ring are dropped, so fewer than 34 may appear. Size
    // grows with y to suggest nearness: about 0.57 at y 850 and 1.23 at y 1126.
    return Math.abs(x - MIDDLE) < 190 && Math.abs(y - GROUND) < 90
      ? ''
      : leaf(x, y, 0.5 + (y - 820) / 420, random(180));
  });
  // These nine leaves are caught in mid-air. The lists of x and y are matched by index, so both
  // need one entry per leaf; the last is at (214, 540).
  drawing += many(9, (i) =>
    leaf(
      [236, 286, 470, 532, 252, 508, 300, 560, 214][i],
      [470, 560, 500, 560, 650, 690, 780, 760, 540][i],
      random(0.6, 0.9),
      random(180),
      'opacity=".9"',
    ),
  );
  return drawing + pigeon(236, 884, 1.05);
});
