// Stage 10, the great arena: a whale of light over a sea of light
import {
  clip,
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
  star,
  WIDTH,
} from './brush.mjs';

// Painted from the back to the front, as later markup covers earlier. The colours in cs, made for
// the tiers, serve the crowd at the end as well.
page('arena', () => {
  let drawing =
    rect(
      0,
      0,
      WIDTH,
      HEIGHT,
      0,
      linear(['#0E1650', ['#20308E', 1, 0.26], ['#3E58D0', 1, 0.5], ['#7A7CF0', 1, 0.68], '#2A2A86']),
    ) + glow(MIDDLE, 470, 420, '#7FD9FF', 0.7, 400);
  // roof ring with lamps
  drawing +=
    line('M-40 116Q384 -70 808 116', '#5A6AD8', 26) +
    line('M-40 108Q384 -78 808 108', '#A9B8FF', 5) +
    many(13, (i) => {
      // The half step puts each lamp in the middle of its share, so none hangs at the very ends.
      const t = (i + 0.5) / 13;
      const x = -40 + 848 * t;
      // The curve of the ring's first line, whose control point is at y -70: 2 × (116 + 70) = 372.
      // The lamps leave the ring if only one of the two changes. Lamp 6 has t = 0.5 and so x 384
      // and y 23, before the shift of 8.
      const y = 116 - 372 * t * (1 - t);
      return glow(x, y + 8, 34, '#DDF4FF', 0.95) + oval(x, y + 8, 8, 6, '#fff');
    });
  // x and y are the lamp, to is the middle of the foot at y 860, and w is half the foot's width.
  // The light fades from o to 0.4 of it at 55 % of the way, then to nothing.
  const beam = (x, y, to, w, color, o) =>
    path(
      `M${x - 5} ${y}L${to - w} 860H${to + w}L${x + 5} ${y}Z`,
      linear([
        [color, o],
        [color, o * 0.4, 0.55],
        [color, 0],
      ]),
    );
  drawing +=
    beam(92, 82, 250, 70, '#5FE6FF', 0.4) +
    beam(676, 82, 518, 70, '#FF86DC', 0.4) +
    beam(222, 44, 60, 60, '#A58CFF', 0.36) +
    beam(546, 44, 708, 60, '#5FE6FF', 0.36);
  // tiers full of lights
  const cs = ['#8FF0FF', '#FF9FDC', '#FFE48A', '#C4B0FF', '#FFFFFF'];
  // A faint halo of 8 around a core of 3.4, one stamp for each colour, so a light in the tiers
  // needs just place and scale.
  const dots = cs.map((color) =>
    once(oval(0, 0, 8, 8, color, 'fill-opacity=".28"') + oval(0, 0, 3.4, 3.4, color)),
  );
  // Tiers nearer to the viewer are flatter, with fewer and larger lights: from the first to the
  // last, dip falls from 96 to 6, k from 30 to 20, and q rises from 0.55 to 1.17. Each band
  // reaches down to y + 60, and the next one, 34 lower, paints over its lower part.
  for (let r = 0; r < 11; r++) {
    const y = 452 + r * 34;
    const dip = 96 - r * 9;
    const q = 0.55 + r * 0.062;
    const k = 30 - r;
    drawing +=
      path(
        `M-20 ${y - dip}Q${MIDDLE} ${y + dip * 0.62} ${WIDTH + 20} ${y - dip}V${y + 60}H-20Z`,
        r % 2 ? '#2C3AA0' : '#3646B4',
        'fill-opacity=".62"',
      ) +
      line(
        `M-20 ${y - dip}Q${MIDDLE} ${y + dip * 0.62} ${WIDTH + 20} ${y - dip}`,
        '#8FA0FF',
        2,
        'stroke-opacity=".4"',
      );
    drawing += many(k, (i) => {
      // The shift of up to a quarter keeps each light within its own share, so the lights do not
      // change order.
      const t = (i + 0.5 + random(-0.25, 0.25)) / k;
      const x = -20 + 808 * t;
      // The same curve as the tier's edge, then 5 to 22 lower. Keep 0.62 and dip equal in both. In
      // the first tier the middle of the edge lies at about 434.
      const yy =
        (y - dip) * (1 - t) ** 2 + 2 * (y + dip * 0.62) * t * (1 - t) + (y - dip) * t * t + random(5, 22);
      // Leaves 84 free on both sides of the middle. Colours come in patches 96 wide that shift
      // with the tier, and every fifth light jumps two further: x = 200, r = 1, i = 5 gives 2 + 2
      // = 4, white. In the first tier, light 0 can lie left of 0, where the floor gives -1; the +
      // 2 keeps its index valid.
      return Math.abs(x - MIDDLE) < 84
        ? ''
        : dots[(Math.floor(x / 96 + r * 0.7) + (i % 5 ? 0 : 2)) % 5](x, yy, q * random(0.85, 1.2));
    });
  }
  drawing += glow(MIDDLE, 560, 210, '#D9F2FF', 0.75, 330);
  // the whale leaps over the stage
  const body =
    'M150 356C120 300 150 214 244 176C350 134 478 140 556 196C580 176 586 140 572 104C606 112 624 134 628 160C648 142 676 138 706 150C694 184 664 208 622 214C640 256 626 300 604 322C590 268 540 244 476 250C398 258 330 300 286 356C250 398 178 404 150 356Z';
  // The whale is collected in w, apart from the drawing, so that one group can move and shrink it
  // as a whole at the end.
  let w =
    glow(400, 260, 330, '#7FE0FF', 0.55, 190) +
    path(
      body,
      linear(
        [
          ['#6FE6FF', 0.85],
          ['#7FA8FF', 0.8, 0.45],
          ['#E08CF4', 0.85],
        ],
        'right',
      ),
    );
  // The belly, the shine and the folds are cut off at the body's outline, so they may be drawn
  // roughly beyond it.
  w += group(
    path(
      'M120 330C190 380 250 346 300 300C350 252 410 226 476 232C400 240 330 300 286 356C250 398 178 404 150 356Z',
      '#FFFFFF',
      'fill-opacity=".62"',
    ) +
      path('M150 300C170 210 250 166 350 158C300 180 220 220 196 268Z', '#FFFFFF', 'fill-opacity=".3"') +
      many(4, (i) =>
        line(
          `M${150 + i * 26} ${372 + i * 5}Q${226 + i * 22} ${360 - i * 6} ${286 + i * 22} ${296 - i * 8}`,
          '#7FB4F8',
          3,
          'stroke-opacity=".7"',
        ),
      ),
    clip(body),
  );
  // Follows the clipped parts, so that the outline stays whole. The wide faint line under the thin
  // bright one makes it glow.
  w +=
    line(body, '#7FE9FF', 15, 'stroke-opacity=".3"') +
    line(body, '#F4FDFF', 5) +
    oval(206, 286, 10, 12, '#22308E') +
    oval(209, 282, 4, 4.6, '#FFFFFF') +
    line('M160 322Q186 340 214 324', '#F4FDFF', 5) +
    oval(228, 312, 12, 7, '#FFA9E0', 'fill-opacity=".8"');
  w +=
    path(
      'M322 300C300 336 304 380 340 404C352 368 366 330 392 286Z',
      linear([
        ['#A9F0FF', 0.9],
        ['#A9A0FF', 0.85],
      ]),
    ) + line('M322 300C300 336 304 380 340 404C352 368 366 330 392 286', '#F4FDFF', 4.5);
  w +=
    line('M262 160C262 128 236 108 208 118M262 160C264 122 292 104 318 116M262 160V106', '#F4FDFF', 5.5) +
    [
      [204, 130],
      [222, 102],
      [262, 90],
      [304, 98],
      [322, 128],
    ]
      .map(([x, y]) => star(x, y, 11, '#fff'))
      .join('');
  // The sparks follow an arc and scatter around it: i = 13 gives x 400 and y 182 before the random
  // shift.
  w += many(26, (i) => {
    const t = i / 26;
    const x = 250 + 300 * t + random(-10, 10);
    const y = 232 - 200 * t * (1 - t) + random(-14, 26);
    return star(x, y, random(4, 9), '#fff', 0.95);
  });
  // Coordinates of the whale are those before this step: its glow at 400, 260 ends up at 406, 252.
  drawing += group(w, 'transform="translate(46 18) scale(.9)"');
  // floor like a tide of light
  drawing +=
    path(
      `M0 836Q${MIDDLE} 788 ${WIDTH} 836V${HEIGHT}H0Z`,
      linear(['#6A6CF0', ['#4A4ECB', 1, 0.4], '#3A3CA8']),
    ) +
    line(`M0 836Q${MIDDLE} 788 ${WIDTH} 836`, '#BDF4FF', 5) +
    glow(MIDDLE, 920, 360, '#8FE6FF', 0.7, 110);
  // From the inner ring to the outer, the width falls from 5 to 2.2 and the opacity from 0.85 to
  // 0.21. The list has one colour for each ring, so more rings need more colours.
  drawing += many(5, (i) =>
    oval(
      MIDDLE,
      GROUND + 14 + i * 9,
      250 + i * 46,
      62 + i * 15,
      'none',
      `stroke="${['#BDF4FF', '#FFB4E6', '#BDF4FF', '#C4B0FF', '#BDF4FF'][i]}" stroke-width="${5 - i * 0.7}" stroke-opacity="${round(0.85 - i * 0.16)}"`,
    ),
  );
  // The wall is 26 high, and its lower edge has the radii of the top, 224 and 57. The top is
  // painted after it and covers the wall's upper edge. Change the radii together, also for the
  // lamps below.
  drawing +=
    path(
      `M${MIDDLE - 224} ${GROUND}V${GROUND + 26}A224 57 0 0 0 ${MIDDLE + 224} ${GROUND + 26}V${GROUND}Z`,
      linear(['#7A6CF4', ['#BDE9FF', 1, 0.45], '#E07CE0'], 'right'),
    ) +
    oval(MIDDLE, GROUND, 224, 57, linear(['#E6F8FF', '#D9D4FF'])) +
    oval(MIDDLE, GROUND, 206, 50, 'none', 'stroke="#8FD9FF" stroke-width="5"') +
    oval(MIDDLE, GROUND, 192, 46, linear(['#FFFFFF', '#E9E6FF'])) +
    many(10, (i) => {
      // The quarter turn back puts the first star at the far side of the stage. Ten is even, so
      // large and small stars still alternate where the circle closes.
      const a = (i * Math.PI) / 5 - Math.PI / 2;
      return star(
        MIDDLE + 164 * Math.cos(a),
        GROUND + 38 * Math.sin(a),
        i % 2 ? 6 : 11,
        i % 2 ? '#FF9FDC' : '#7FB8FF',
      );
    }) +
    glow(MIDDLE, GROUND, 150, '#FFFFFF', 1, 36);
  drawing += many(21, (i) => {
    // Half a turn covers just the front of the rim, from left to right. Lamp 10 has a = 90° and
    // sits at MIDDLE, 70 below GROUND; the 13 in y is half the wall's height.
    const a = (Math.PI * (i + 0.5)) / 21;
    const x = MIDDLE - 224 * Math.cos(a);
    const y = GROUND + 13 + 57 * Math.sin(a);
    return glow(x, y, 15, '#FFF3B8', 0.9) + oval(x, y, 5, 5, '#FFFDF0');
  });
  // first row, seen from behind: friends, light sticks and a plate of pancakes
  for (const [y, c, r, count] of [
    [1086, '#23267E', 27, 15],
    [1130, '#11144C', 35, 12],
  ])
    drawing += many(count, (i) => {
      // Spread evenly, then shifted by up to 8. The row at 1130 comes second and covers the one
      // behind it.
      const x = ((i + 0.5) * WIDTH) / count + random(-8, 8);
      const yy = y + random(-8, 8);
      const t = random(-16, 16);
      // The 4 leaves out white, the last colour in cs.
      const q = cs[(i * 3 + count) % 4];
      // Every second one holds a light stick. The arm leans by 0.3 of t at the hand and the stick
      // by 0.7 at its tip, so they tilt the same way. Head and shoulders come last and cover the
      // start of the arm.
      return (
        ((i + count) % 2
          ? glow(x + r + t * 0.6, yy - 52, 27, q, 0.85) +
            line(
              `M${round(x + r * 0.8)} ${round(yy + 8)}L${round(x + r + t * 0.3)} ${round(yy - 26)}`,
              c,
              11,
            ) +
            line(
              `M${round(x + r + t * 0.3)} ${round(yy - 30)}L${round(x + r + t * 0.7)} ${round(yy - 66)}`,
              q,
              8,
            ) +
            line(
              `M${round(x + r + t * 0.3)} ${round(yy - 32)}L${round(x + r + t * 0.7)} ${round(yy - 64)}`,
              '#fff',
              3,
              'stroke-opacity=".8"',
            )
          : '') +
        oval(x, yy, r * 0.82, r, c) +
        path(
          `M${round(x - r * 1.3)} ${HEIGHT}Q${round(x - r * 1.2)} ${round(yy + r)} ${round(x)} ${round(yy + r * 0.9)}T${round(x + r * 1.3)} ${HEIGHT}Z`,
          c,
        )
      );
    });
  return drawing + pigeon(242, 904, 1.12, 0, ['#FFFFFF', '#D9DCFA', '#9C9FE0']);
});
