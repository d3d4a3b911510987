// Stage 25, the opera: the ghost in the box is only a pigeon
import {
  at,
  cloud,
  disc,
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
  rays,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// Draws an opera house seen from the stage side of the curtain line outward: dome, rows of boxes,
// chandelier, curtains, boards, disc, footlights and props, all joined into one SVG string. The
// order is the depth order, so each later layer may hide the loose ends of an earlier one. Curved
// rows are drawn as quadratic curves, and small items are set on them by evaluating the same curve
// at a fraction t of the width. A change to a curve therefore needs the same change in the formula
// that goes with it.
page('opera', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#0F5A52', ['#1F7F70', 1, 0.4], '#2E9A84']));
  // dome with clouds, chandelier
  drawing +=
    path('M0 0H768V170Q384 20 0 170Z', linear(['#FFE6B0', '#F9F1DC'])) +
    path('M90 0H678Q640 84 384 84Q128 84 90 0Z', linear(['#8FD4E4', '#E6F8F6'])) +
    cloud(300, 40, 0.7, '#fff', 0.9) +
    cloud(480, 30, 0.6, '#fff', 0.85) +
    line('M90 0Q128 84 384 84Q640 84 678 0', '#D9A441', 7) +
    line('M0 170Q384 20 768 170', '#C98F32', 16) +
    line('M0 164Q384 14 768 164', '#FFE9A8', 5);
  // three tiers of boxes, lit, bending away from her
  for (let r = 0; r < 4; r++) {
    // The loop makes four rows, 158 apart, at y 206, 364, 522 and 680.
    const y = 206 + r * 158;
    // The bend flattens on the way down: 66, 46, 26 and 6. A fifth row would give -14 and bend the
    // other way.
    const dip = 66 - r * 20;
    const k = 9;
    // Height of the row's curve at fraction t, matching the quadratic below with ends at y + dip
    // and control point at y - dip. For the first row it gives 272 at the edges and 206 in the
    // middle.
    const at2 = (t) => y + 4 * dip * t * (1 - t) * -1 + dip;
    // The wall reaches 172 below the row's edge height although rows are only 158 apart, so the
    // next row always overlaps it and no gap opens. The last wall ends at 858, behind the boards
    // that begin at 850.
    drawing += path(
      `M-10 ${y + dip}Q384 ${y - dip} 778 ${y + dip}V${y + dip + 172}H-10Z`,
      linear(['#F6E6C4', '#E2C08A']),
    );
    drawing += many(k, (i) => {
      const t = (i + 0.5) / k;
      const x = WIDTH * t;
      const yy = at2(t) + 14;
      // With nine boxes the fifth sits exactly at the middle and its neighbours are 85 away, so 40
      // removes just that one. The lowest row keeps all nine.
      if (Math.abs(x - MIDDLE) < 40 && r < 3) return '';
      // The arc radius of 33 is half the opening's width, which makes the top a half ellipse.
      // Widen the opening and the radius must follow, both here and in the drape below.
      return (
        path(
          `M${round(x - 33)} ${round(yy + 104)}V${round(yy + 36)}A33 34 0 0 1 ${round(x + 33)} ${round(yy + 36)}V${round(yy + 104)}Z`,
          linear(['#0E4A48', ['#1F7268', 1, 0.6], '#E9B45E']),
        ) +
        path(
          `M${round(x - 33)} ${round(yy + 36)}A33 34 0 0 1 ${round(x + 33)} ${round(yy + 36)}Q${round(x + 14)} ${round(yy + 40)} ${round(x)} ${round(yy + 22)}Q${round(x - 14)} ${round(yy + 40)} ${round(x - 33)} ${round(yy + 36)}Z`,
          '#3FAE94',
        )
      );
    });
    drawing += many(k, (i) => {
      const t = (i + 0.5) / k;
      const x = WIDTH * t;
      const yy = at2(t) + 14;
      // The wider limit of 110 also catches the neighbours 85 away, so three boxes in each upper
      // row have no heads.
      if (Math.abs(x - MIDDLE) < 110 && r < 3) return '';
      // Every second box is occupied, and i + r shifts the pattern by one from row to row. In row
      // 0, box 1 takes the second colour of both lists.
      return (i + r) % 2
        ? oval(x - 9, yy + 86, 9, 10, ['#5A3448', '#7A4A2E', '#2F3A5E'][(i + r) % 3]) +
            oval(x + 11, yy + 90, 9, 10, ['#C98F5E', '#3E2A4E', '#8E5540'][(i + r) % 3])
        : '';
    });
    // The balcony front follows the row's curve 112 to 156 lower. It starts 6 above the bottom of
    // the openings, so it has to come after them to cover their lower edge.
    drawing +=
      path(
        `M-10 ${y + dip + 112}Q384 ${y - dip + 112} 778 ${y + dip + 112}V${y + dip + 156}Q384 ${y - dip + 156} -10 ${y + dip + 156}Z`,
        linear(['#FFFBEE', '#F3D9A4']),
      ) +
      line(`M-10 ${y + dip + 112}Q384 ${y - dip + 112} 778 ${y + dip + 112}`, '#D9A441', 8) +
      line(`M-10 ${y + dip + 152}Q384 ${y - dip + 152} 778 ${y + dip + 152}`, '#E9BE6A', 5) +
      many(k + 1, (i) => {
        // Nine boxes have ten borders, hence k + 1 lamps and no half step in t. The first and last
        // stand on the page edges and show only in half.
        const t = i / k;
        const x = WIDTH * t;
        const yy = at2(t) + 148;
        return (
          glow(x, yy - 20, 32, '#FFF3B8', 0.95) +
          oval(x, yy - 22, 7, 8, '#FFFDF0') +
          path(`M${round(x - 11)} ${round(yy - 10)}q11 12 22 0l-4 -4h-14Z`, '#D9A441')
        );
      });
  }
  // These glows lie over the boxes, so they must come after the loop, and before the chandelier,
  // which would otherwise be washed out.
  drawing += glow(MIDDLE, 500, 250, '#FFFDF2', 1, 380) + glow(MIDDLE, 500, 200, '#FFFDF2', 0.8, 330);
  drawing +=
    line('M384 0V70', '#D9A441', 6) +
    glow(MIDDLE, 140, 190, '#FFF6C8', 1, 130) +
    [
      [150, 150, 12],
      [112, 120, 10],
      [66, 94, 7],
    ]
      .map(
        ([rx, y, k]) =>
          line(`M${MIDDLE - rx} ${y}Q${MIDDLE} ${y + 44} ${MIDDLE + rx} ${y}`, '#E0A93F', 6) +
          many(k, (i) => {
            const t = (i + 0.5) / k;
            const x = MIDDLE - rx + 2 * rx * t;
            // Candles sit on their ring: a control point 44 lower gives a sag of 88 * t * (1 - t),
            // which is 22 at the middle. The ring at 150 thus dips to 172.
            const yy = y + 88 * t * (1 - t);
            return (
              rect(x - 3, yy - 19, 6, 17, 2, '#fff') +
              path(`M${round(x)} ${round(yy - 32)}q6 9 0 14q-6 -5 0 -14Z`, '#FFC24E') +
              path(`M${round(x)} ${round(yy + 6)}l6 10l-6 13l-6 -13Z`, '#E6FBFF')
            );
          }),
      )
      .join('') +
    path('M384 178l13 20l-13 28l-13 -28Z', '#DDF8FF') +
    line('M384 178v48', '#fff', 3);
  // curtain of green velvet
  const side = (f) => {
    // All curtain points are written for the left side, and X mirrors them when f is negative.
    // Horizontal values that bypass X would stay on the left.
    const X = (t) => (f < 0 ? WIDTH - t : t);
    // Outline of a strip between a and b, both drawn in to 0.42 at the tie and let out to 0.8 at
    // the hem. An edge at 154 passes 64.7 at y 640 and 123.2 at y 880. The folds use the same
    // function, so they gather with the cloth.
    const d = (a, b) =>
      `M${X(a)} 0C${X(a)} 360 ${X(a * 0.7)} 560 ${X(a * 0.42)} 640C${X(a * 0.6)} 720 ${X(a * 0.78)} 800 ${X(a * 0.8)} 880H${X(b * 0.8)}C${X(b * 0.78)} 800 ${X(b * 0.6)} 720 ${X(b * 0.42)} 640C${X(b * 0.7)} 560 ${X(b)} 360 ${X(b)} 0Z`;
    return (
      path(d(154, -60), '#06332E', `fill-opacity=".3" transform="translate(${f * 12} 6)"`) +
      path(d(154, -60), linear(['#0F6E5E', ['#2AA386', 1, 0.5], '#0E5F54'])) +
      [
        [18, 36],
        [58, 76],
        [98, 114],
        [132, 146],
      ]
        .map(([a, b]) => path(d(b, a), '#053A34', 'fill-opacity=".42"'))
        .join('') +
      [
        [38, 48],
        [78, 88],
        [116, 124],
      ]
        .map(([a, b]) => path(d(b, a), '#8FE6C4', 'fill-opacity=".36"'))
        .join('') +
      line(`M${X(-8)} 626Q${X(34)} 660 ${X(72)} 634`, '#D9A441', 15) +
      line(`M${X(-8)} 622Q${X(34)} 656 ${X(72)} 630`, '#FFE9A8', 5) +
      path(`M${X(62)} 640L${X(52)} 704H${X(80)}L${X(74)} 640Z`, linear(['#FFE9A8', '#D99A3A']))
    );
  };
  // The hems end at 880 and the boards begin at 852, so the curtains have to be painted first for
  // the floor to hide their lower ends.
  drawing += side(1) + side(-1);
  // boards with footlights, the prompter's shell
  drawing +=
    rect(0, 852, WIDTH, HEIGHT, 0, linear(['#D99A62', ['#B4704A', 1, 0.4], '#7A4438'])) +
    rays(852, MIDDLE, 570, 112, '#FFE3B4', 2, 'stroke-opacity=".35"') +
    rect(
      0,
      850,
      WIDTH,
      22,
      0,
      linear([
        ['#3E1E20', 0.4],
        ['#3E1E20', 0],
      ]),
    );
  drawing += disc(
    ['#C9923A', ['#FFE9A8', 1, 0.4], '#B47F30'],
    ['#FFFFFF', '#FBF3DF'],
    '#2AA386',
    ['#D9A441', '#2AA386'],
    { shade: '#3E1E20', opacity: 0.35 },
  );
  drawing +=
    path('M0 1100Q384 1056 768 1100V1152H0Z', '#5A2F30') +
    line('M0 1100Q384 1056 768 1100', '#E9BE6A', 9) +
    many(13, (i) => {
      const t = (i + 0.5) / 13;
      const x = WIDTH * t;
      // Same rule as for the candles: the edge of the shell rises from 1100 at the sides to 1078
      // in the middle, and the lights follow it.
      const y = 1100 - 88 * t * (1 - t);
      return (
        glow(x, y - 16, 46, '#FFF0B0', 0.9) +
        path(
          `M${round(x - 21)} ${round(y + 8)}A21 25 0 0 1 ${round(x + 21)} ${round(y + 8)}Z`,
          linear(['#FFF6D8', '#E0A93F']),
        ) +
        line(
          `M${round(x)} ${round(y + 6)}v-20M${round(x - 7)} ${round(y + 6)}l-5 -15M${round(x + 7)} ${round(y + 6)}l5 -15`,
          '#C98F32',
          2.6,
        )
      );
    });
  // harp, left; roses thrown before the first note, right
  drawing +=
    oval(104, 944, 78, 11, '#3E1E20', 'fill-opacity=".35"') +
    line('M58 932L58 700Q64 640 108 660Q150 680 168 640', '#D9A441', 17) +
    line('M56 930L56 702Q62 644 108 663', '#FFE9A8', 5) +
    line('M168 640Q170 800 74 932', '#C98F32', 21) +
    line('M166 646Q166 800 74 926', '#F6CE74', 7) +
    many(7, (i) =>
      line(
        `M${70 + i * 13} ${690 - (i > 3 ? (i - 3) * 5 : i * 8)}L${74 + i * 12} ${916 - i * 30}`,
        '#FFFDF0',
        2.4,
      ),
    ) +
    rect(40, 922, 72, 18, 7, linear(['#F6CE74', '#B47F30']));
  // The origin is where stem and bloom meet, so r turns the rose around that point and lays it
  // down without moving it away from x, y.
  const rose = (x, y, k, r) =>
    at(
      line('M0 0L0 46', '#2A8A5E', 5) +
        path('M0 26q18 -4 22 -18q-18 0 -22 18Z', '#3FAE74') +
        oval(0, -8, 18, 17, '#E23A5C') +
        path('M-14 -12Q0 -30 14 -12Q6 -2 0 -10Q-6 -2 -14 -12Z', '#FF8096') +
        oval(0, -10, 5, 5, '#B9284A'),
      x,
      y,
      k,
      r,
    );
  // The patch and the eye hole are given in page coordinates, not relative to the pigeon. They
  // must come after it and be moved by hand whenever it moves or changes size.
  return (
    drawing +
    rose(640, 980, 1, 70) +
    rose(690, 1010, 0.9, 110) +
    rose(606, 1026, 0.8, 40) +
    pigeon(598, 884, 1.15, 1, ['#FFFFFF', '#E3EEEA', '#A4C4BC']) +
    path('M556 842Q558 826 572 827L580 838Q570 848 558 846Z', '#E0A93F') +
    oval(569, 837, 2.6, 2.8, '#0E4A48')
  );
});
