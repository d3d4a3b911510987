// Hair and hoods that only heads wear.
import { closed, fill, open, shape, shine, strands, stroke, taper } from '../../../doll/draw.mjs';

// short hair that the doll doesn't have, in colour sets as in draw.mjs: a part behind the head and one before it
const cut = (d, c, lines, light, shade) =>
  shape(closed(d), {
    color: c.b,
    shade: c.s,
    dx: -5,
    dy: -2,
    width: 2.4,
    inside: [
      shade && fill(closed(shade), c.s, 'opacity=".6"'),
      light && fill(shine(light, 9), c.h, 'opacity=".85"'),
      strands(lines, c.l),
    ],
  });
/**
 * A cut turns a colour set into two drawings in the doll's head coordinates; the face has to be
 * painted between back and front.
 */
export const cuts = {
  // The back takes the shade tone as its base, so it looks darker than the front. The second half
  // of the front's outline runs back from right to left and forms the tips of the fringe.
  tousled: (c) => ({
    back: cut(
      '250,120! 240,160 247,186! 270,178 300,182 330,178 353,186! 360,160 350,120!',
      { ...c, b: c.s },
      [],
    ),
    front: cut(
      '238,168! 229,142 230,112 238,92 229,87 224,78! 235,79 245,74 253,60 254,50 259,41! 266,49 278,47 294,40 308,28 323,27! 319,35 325,44 342,52 357,67 369,70 377,67! 375,79 367,89 371,112 371,142 362,168! 361,152 356,136! 351,148 343,155! 341,138 335,122! 329,134 315,143! 316,128 309,112! 300,130 281,142! 285,127 281,114! 272,134 254,148! 255,138 252,130! 246,148 243,158!',
      c,
      [
        '281,114 278,86 296,56',
        '309,112 306,82 318,52',
        '335,122 340,92 336,66',
        '252,130 250,104 266,74',
        '356,136 360,108 356,84',
        '296,112 292,86 306,60',
        '238,92 248,80 256,60',
        '366,88 350,84 336,60',
      ],
      '246,110 260,80 294,66 324,70',
    ),
  }),
  parted: (c) => ({
    back: cut(
      '248,120! 240,156 249,180! 272,172 300,176 328,172 351,180! 360,156 352,120!',
      { ...c, b: c.s },
      [],
    ),
    front: cut(
      '238,168! 228,130 234,84 261,50 300,37 339,47 366,80 372,128 362,168! 358,148 357,126! 350,108 338,92 326,78! 322,100 296,122 254,128! 249,142 244,158!',
      c,
      [
        '326,78 300,64 268,72 246,104',
        '324,88 298,86 268,96 250,120',
        '326,78 344,82 356,100 362,128',
        '318,104 296,112 276,116 258,122',
        '328,72 314,52 290,46',
      ],
      '246,106 262,76 290,62 312,62',
    ),
  }),
  // round curls, as bumps around an ellipse
  curls: (c) => {
    // Puts k bumps on an ellipse between the angles a0 and a1, in degrees; y grows downwards, so
    // 270 is the top. That takes 2k + 1 points, every second one moved out by r: k 9 from 158 to
    // 382 gives 19 points, 12.4 degrees apart.
    const ring = (cx, cy, rx, ry, k, a0, a1, r) =>
      Array.from({ length: k * 2 + 1 }, (_, i) => {
        const a = ((a0 + ((a1 - a0) * i) / (k * 2)) * Math.PI) / 180;
        const q = i % 2 ? r : 0;
        // The ! goes on the even points, the dips between the bumps.
        return `${(cx + (rx + q) * Math.cos(a)).toFixed(1)},${(cy + (ry + q) * Math.sin(a)).toFixed(1)}${i % 2 ? '' : '!'}`;
      }).join(' ');
    // Kept as one text because the front strokes it twice, once dark and once light and shifted.
    const curl = [
      [236, 92],
      [254, 62],
      [286, 40],
      [322, 42],
      [352, 66],
      [366, 98],
      [226, 132],
      [374, 136],
      [270, 84],
      [304, 70],
      [336, 88],
    ]
      .map(([x, y], i) =>
        open(`${x - 9},${y + 2} ${x - 3},${y - 8} ${x + 8},${y - 4} ${x + 6},${y + 6} ${x - 1},${y + 4}`),
      )
      .join('');
    // The front is a band: the first ring goes over the top from left to right, and the second
    // comes back below it, from 372 to 168 degrees, so that the outline closes without crossing.
    // Its r of -9 points the bumps inwards, and at the top it passes y 100, which leaves the face
    // open underneath.
    return {
      back: shape(closed(ring(300, 120, 88, 84, 13, 90, 450, 12)), { color: c.s, width: 2.4 }),
      front: shape(
        closed(ring(300, 112, 76, 74, 9, 158, 382, 12) + ' ' + ring(300, 126, 60, 26, 6, 372, 168, -9)),
        {
          color: c.b,
          shade: c.s,
          dx: -5,
          dy: -3,
          width: 2.4,
          inside: [
            stroke(curl, c.l, 2.2),
            stroke(curl, c.h, 2, 'transform="translate(-3 -4)" opacity=".55"'),
          ],
        },
      ),
    };
  },
};
/**
 * In a colour set b is the base tone, s the shade, l the strands and h the shine.
 */
export const brown = { b: '#a8705a', s: '#84503f', l: '#623629', h: '#f0c9a8' };
export const black = { b: '#4c4668', s: '#38324f', l: '#2a253f', h: '#a7a3d6' };
export const cocoa = { b: '#5d3a35', s: '#472a29', l: '#331d1f', h: '#b98370' };
/** A hood with bear's ears. */
export const hood = (b, s, d) =>
  [236, 364].map((x) => round(x, 50, 24, b, s) + round(x, 51, 12, d)).join('') +
  shape(closed('214,262! 212,190 214,112 242,56 300,34 358,56 386,112 388,190 386,262!'), {
    color: b,
    shade: s,
    dx: -8,
    dy: -3,
    width: 2.4,
    inside: [fill(taper('236,104 254,68 288,50', [0, 7, 0]), '#fff', 'opacity=".8"')],
  });
/**
 * Two half arcs, because an SVG arc that ends where it starts isn't drawn.
 */
const round = (x, y, r, color, s) =>
  shape(`M${x - r} ${y}A${r} ${r} 0 1 1 ${x + r} ${y}A${r} ${r} 0 1 1 ${x - r} ${y}Z`, {
    color,
    shade: s,
    dx: -3,
    dy: -3,
    width: 2.4,
  });
