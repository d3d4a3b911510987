// Stage 20, the last seconds of the year, under a clock that is one second late
import {
  at,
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
  random,
  rays,
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// Composes a fireworks sky, city towers, a large clock and two lions as one string of SVG markup,
// which the callback given to page returns. Pieces are appended from back to front, and as SVG
// paints in document order, moving a block changes what covers what. The helpers fire, tower and
// lion only return markup; the caller appends it. Stars and gold paper take their places from
// random, while the other shapes here are placed by fixed numbers and index arithmetic.
page('newyear', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#5A0F2E', ['#9A1F3E', 1, 0.3], ['#D9434C', 1, 0.6], '#F9A45E']),
  );
  // fireworks
  const fire = (x, y, r, color, k = 14) =>
    glow(x, y, r * 1.3, color, 0.5) +
    many(k, (i) => {
      // Spokes are evenly spaced, and the 0.1 radian turn keeps them all off the exact horizontal.
      // Both counts in use, 14 and 12, are even; an odd k would put two short spokes side by side
      // where the circle closes.
      const a = (i * 2 * Math.PI) / k + 0.1;
      // Odd spokes use the full radius, even ones 0.78 of it. For r = 104 an odd line runs from
      // 31.2 to 87.4 with its bead at 104; an even one ends at 68.1 with its bead at 81.1.
      const q = i % 2 ? 1 : 0.78;
      return (
        line(
          `M${round(x + r * 0.3 * Math.cos(a))} ${round(y + r * 0.3 * Math.sin(a))}L${round(x + r * q * 0.84 * Math.cos(a))} ${round(y + r * q * 0.84 * Math.sin(a))}`,
          i % 2 ? color : '#FFF6D2',
          4.5,
          'stroke-opacity=".9"',
        ) + oval(x + r * q * Math.cos(a), y + r * q * Math.sin(a), 5, 5, i % 2 ? '#FFF6D2' : color)
      );
    });
  // The low bursts at x 52 and 722 just fit beside the clock: their glows reach x 127.4 and 641.4,
  // and its rim spans 130 to 638. A larger radius would slip behind the rim.
  drawing +=
    fire(112, 128, 104, '#FFD35E') +
    fire(660, 112, 96, '#FF9EB4') +
    fire(250, 66, 54, '#9BE8E0', 12) +
    fire(520, 62, 50, '#FFD35E', 12) +
    fire(52, 330, 58, '#FF9EB4', 12) +
    fire(722, 320, 62, '#9BE8E0', 12) +
    many(40, () => star(random(WIDTH), random(420), random(3, 7), '#FFE9A8', round(random(0.4, 0.9))));
  // towers of the city
  const tower = (x, w, y, color) =>
    rect(x, y, w, 820 - y, 5, color) +
    many(Math.floor((800 - y) / 34), (r) =>
      many(Math.floor(w / 22), (i) =>
        (r * 3 + i * 5 + x) % 4
          ? rect(
              x + 7 + i * 22,
              y + 14 + r * 34,
              11,
              17,
              2,
              '#FFD98A',
              `fill-opacity="${(r + i) % 3 ? 0.85 : 0.4}"`,
            )
          : '',
      ),
    );
  // Walls run down to 820, so the square painted later from 812 hides their rounded feet. The
  // first tower has floor(280 / 34) = 8 rows of floor(78 / 22) = 3 windows. A window is left out
  // where r * 3 + i * 5 + x divides by four, as in row 0, column 2 here: 0 + 10 - 10 = 0. Shifting
  // a tower sideways can therefore change which windows are lit.
  drawing +=
    tower(-10, 78, 520, '#8A1C40') +
    tower(74, 62, 600, '#A62A48') +
    tower(706, 74, 500, '#8A1C40') +
    tower(638, 62, 590, '#A62A48');
  // the great clock
  const cy = 420;
  // Rims, ticks and bulbs are offsets from r, but the hands further down have lengths of their
  // own, 156 and 196. Those must stay under r - 26 = 202 to keep clear of the long ticks.
  const r = 228;
  drawing +=
    path('M262 640H506L538 830H230Z', linear(['#F9C95E', '#D98A3A'])) +
    path('M290 650H478L500 830H268Z', linear(['#FFE9B0', '#F9CE84'])) +
    glow(MIDDLE, cy, 330, '#FFE08A', 0.8) +
    oval(MIDDLE, cy, r + 26, r + 26, linear(['#FFE9A8', '#E09A34'])) +
    oval(MIDDLE, cy, r + 10, r + 10, '#B5602E') +
    oval(MIDDLE, cy, r + 4, r + 4, linear(['#FFFDF4', ['#FFF6DC', 1, 0.6], '#FFE6BC'])) +
    many(60, (i) => {
      // Sine for x and minus cosine for y start the count at twelve and run it clockwise, so i =
      // 15 gives a quarter turn and lands at three.
      const a = (i * Math.PI) / 30;
      const big = i % 5 === 0;
      return line(
        `M${round(MIDDLE + (r - 6) * Math.sin(a))} ${round(cy - (r - 6) * Math.cos(a))}L${round(MIDDLE + (r - (big ? 26 : 14)) * Math.sin(a))} ${round(cy - (r - (big ? 26 : 14)) * Math.cos(a))}`,
        big ? '#D9434C' : '#E9B97A',
        big ? 9 : 3.4,
      );
    }) +
    many(24, (i) => {
      // Bulbs sit at radius 246, in the middle of the band between the rings at 238 and 254. With
      // a radius of 6.5 they leave 1.5 free on either side.
      const a = (i * Math.PI) / 12;
      return oval(
        MIDDLE + (r + 18) * Math.sin(a),
        cy - (r + 18) * Math.cos(a),
        6.5,
        6.5,
        i % 2 ? '#FFFFFF' : '#FFF3A0',
      );
    });
  // Both hands start at the centre, so the two small discs come after them to cover the joint. The
  // thin hand leans 17 over 196, about five degrees left of twelve, where one tick is six degrees.
  drawing +=
    glow(MIDDLE, cy + 20, 190, '#FFFFFF', 1) +
    line(`M${MIDDLE} ${cy}V${cy - 156}`, '#C93E4A', 13) +
    line(`M${MIDDLE} ${cy}L${MIDDLE - 17} ${cy - 196}`, '#F2A63C', 6) +
    oval(MIDDLE, cy, 15, 15, '#C93E4A') +
    oval(MIDDLE, cy, 6, 6, '#FFE08A');
  // red square with steps
  drawing +=
    rect(0, 812, WIDTH, HEIGHT, 0, linear(['#E9605E', ['#B42F48', 1, 0.4], '#6A1436'])) +
    rect(0, 806, WIDTH, 12, 0, '#FFD98A') +
    rays(818, MIDDLE, 560, 118, '#FFD98A', 2, 'stroke-opacity=".45"') +
    line('M0 858H768M0 1010H768', '#FFD98A', 2, 'stroke-opacity=".35"');
  drawing += disc(
    ['#D98A2E', ['#FFE9A8', 1, 0.4], '#C9772E'],
    ['#FFFDF4', '#FFEDC4'],
    '#E9605E',
    ['#F2A63C', '#E9605E'],
    { shade: '#3E0A24', opacity: 0.4 },
  );
  // paper lions with bow ties, left and right
  const lion = (x, y, k, f) =>
    at(
      oval(0, 4, 84, 12, '#3E0A24', 'fill-opacity=".4"') +
        [-40, 20]
          .map(
            (a) =>
              path(`M${a - 8} -64H${a + 28}L${a + 24} -4H${a - 4}Z`, '#F9A83C') +
              line(`M${a - 4} -44h28M${a - 3} -26h26`, '#FFF3A0', 5) +
              rect(a - 14, -12, 46, 16, 7, '#fff'),
          )
          .join('') +
        [-1, 1]
          .map(
            (q) =>
              path(
                `M${q * 34} -158Q${q * 78} -190 ${q * 84} -140Q${q * 70} -120 ${q * 48} -132Z`,
                '#D9303E',
              ) +
              path(`M${q * 44} -154Q${q * 70} -172 ${q * 74} -142Q${q * 64} -132 ${q * 52} -138Z`, '#FFB4A8'),
          )
          .join('') +
        path(
          'M-72 -96Q-76 -166 0 -170Q76 -166 72 -96Q72 -66 50 -60H-50Q-72 -66 -72 -96Z',
          linear(['#F9605E', '#D9303E']),
        ) +
        line('M-66 -122Q-52 -156 -22 -160M66 -122Q52 -156 22 -160', '#FFD35E', 6) +
        [-1, 1]
          .map(
            (q) =>
              oval(q * 31, -118, 23, 20, '#FFFFFF') +
              oval(q * 28, -116, 12, 13, '#3E1030') +
              oval(q * 28 + 4, -121, 4, 4, '#fff') +
              path(`M${q * 6} -134Q${q * 30} -156 ${q * 62} -132Q${q * 32} -142 ${q * 6} -134Z`, '#FFFFFF') +
              oval(q * 56, -88, 10, 6, '#FF9E9A'),
          )
          .join('') +
        oval(0, -150, 13, 13, '#FFD35E') +
        oval(0, -150, 8, 8, '#DDF6FF') +
        path('M-20 -96Q-18 -110 0 -110Q18 -110 20 -96Q10 -88 0 -90Q-10 -88 -20 -96Z', '#FFD35E') +
        path('M-52 -80Q0 -66 52 -80Q50 -40 0 -38Q-50 -40 -52 -80Z', '#7A1230') +
        path('M-24 -52Q0 -64 24 -52Q14 -41 0 -41Q-14 -41 -24 -52Z', '#FF9E9A') +
        path('M-54 -84Q0 -68 54 -84L52 -74Q0 -58 -52 -74Z', '#FFFFFF') +
        many(9, (i) => oval(-48 + i * 12, -44 + 10 * Math.sin((i * Math.PI) / 8), 9, 10, '#FFFFFF')),
      x,
      y,
      k,
      0,
      f,
    );
  // Each lion is drawn around an origin between its feet, so 950 is its ground line. The positions
  // mirror each other about 384, and the last argument is passed only for the right one.
  drawing += lion(92, 950, 1.06) + lion(676, 950, 1.06, 1);
  // gold paper in the air
  drawing += many(60, (i) => {
    const x = random(WIDTH);
    const y = random(200, 1130);
    // Paper is dropped in a column 150 to either side of the middle above y 990, so fewer than 60
    // pieces may remain. A piece at 300, 500 is 84 from the middle and vanishes; at 300, 1000 it
    // stays.
    return Math.abs(x - MIDDLE) < 150 && y < 990
      ? ''
      : rect(
          x,
          y,
          12,
          7,
          2,
          ['#FFD35E', '#FFF6D2', '#FF9EB4', '#9BE8E0'][i % 4],
          `transform="rotate(${Math.round(random(180))} ${round(x)} ${round(y)})"`,
        );
  });
  return drawing + pigeon(96, 776, 1.05);
});
