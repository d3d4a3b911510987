// Stage 27, the painted caves: the pictures on the wall keep time
import {
  at,
  clip,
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
  rays,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// The callback builds one string of SVG markup and returns it. SVG paints in document order, so
// each piece added to drawing covers what was added before it: background, ceiling, walls, niche,
// floor, disc, deer, pigeon. Moving a block changes what hides what.
page('grotto', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#8E4A34', ['#B8694A', 1, 0.4], '#D99A6A']));
  // ceiling of squares with lotus flowers
  drawing +=
    path('M0 0H768L620 200H148Z', '#2F8F82') +
    path('M40 0H728L596 180H172Z', '#F3D9A4') +
    path('M80 0H688L574 162H194Z', '#2A7F8E');
  // Draws a flower around (x, y): eight petals that point up from the origin and are turned into
  // place, then a round centre on top to hide the point where they meet. With r = 66 a petal tip
  // lies 66 from the centre and its sides bulge about 22 each way.
  const lotus = (x, y, r, color, d) =>
    many(8, (i) => {
      // Steps of 45 degrees close the full circle with eight petals; index 3 is turned by 135.
      // Petals with an odd index take color, the even ones take d.
      const a = i * 45;
      return path(
        `M0 0Q${-r * 0.34} ${-r * 0.6} 0 ${-r}Q${r * 0.34} ${-r * 0.6} 0 0Z`,
        i % 2 ? color : d,
        `transform="translate(${x} ${y}) rotate(${a}) "`,
      );
    }) + oval(x, y, r * 0.3, r * 0.3, '#FFE9A8');
  // The clip outline repeats the innermost ceiling panel drawn above, so flowers and ribs stop at
  // its slanted edges. If the panel changes shape, this copy has to change with it.
  drawing += group(
    lotus(384, 76, 66, '#F4846A', '#FFFFFF') +
      lotus(240, 70, 34, '#FFC46A', '#F3D9A4') +
      lotus(528, 70, 34, '#FFC46A', '#F3D9A4') +
      line('M300 0L318 162M468 0L450 162', '#F3D9A4', 7),
    clip('M80 0H688L574 162H194Z'),
  );
  // painted wall: green and ochre clouds, two who fly, a deer of nine colours
  drawing +=
    path('M148 200H620V830H148Z', linear(['#F6E0B4', ['#FBEFD0', 1, 0.5], '#F3D6A2'])) +
    path('M0 0L148 200V830L0 900Z', linear(['#C97A52', '#E9B47E'], 'right')) +
    path('M768 0L620 200V830L768 900Z', linear(['#E9B47E', '#C97A52'], 'right')) +
    rect(148, 196, 472, 20, 0, '#2F8F82') +
    many(20, (i) => path(`M${148 + i * 24} 216h20l-10 18Z`, i % 2 ? '#D9533E' : '#2A7F8E'));
  // One cloud scroll drawn around its own origin; at places it with x, y and scale k. Note that f
  // comes after the colour here, while flyer takes it before its colours.
  const curl = (x, y, k, color, f) =>
    at(
      line(
        'M0 0Q26 -26 48 -8Q60 12 40 20Q24 18 30 6M48 -8Q80 -30 100 -6Q108 14 90 18M0 0Q-30 8 -52 -4',
        color,
        7,
      ),
      x,
      y,
      k,
      0,
      f,
    );
  // Each row is spread into the arguments of curl. The rows come in left and right pairs whose x
  // values add up to 768, such as 196 and 572, and the right-hand one carries the extra 1 for f.
  // Left-hand rows leave f undefined.
  drawing += [
    [196, 424, 0.6, '#5FB4A0'],
    [572, 424, 0.6, '#5FB4A0', 1],
    [204, 660, 0.6, '#E9A45E'],
    [564, 666, 0.6, '#E9A45E', 1],
    [190, 540, 0.5, '#D9796A'],
    [578, 544, 0.5, '#D9796A', 1],
  ]
    .map((a) => curl(...a))
    .join('');
  // Builds a floating figure from back to front: ribbons in color, skirt in d, then body, head and
  // hair, so later parts cover the joins of earlier ones. A truthy harp gives the stringed
  // instrument, 0 gives the thin pipe. The parts share one origin, so the figure moves and scales
  // as a whole.
  const flyer = (x, y, k, f, color, d, harp) =>
    at(
      line(
        'M-70 66Q-120 30 -96 -20Q-80 -66 -20 -58Q40 -54 66 -92Q84 -118 118 -104',
        color,
        10,
        'stroke-opacity=".95"',
      ) +
        line('M40 50Q96 84 150 40Q172 20 160 -10', color, 10) +
        path('M-6 -14Q40 -14 76 14Q120 48 164 52Q120 78 70 60Q24 46 -14 22Z', d) +
        line('M20 8Q70 30 128 56M10 18Q50 44 96 62', '#FFF3D6', 3.6, 'stroke-opacity=".8"') +
        path('M-22 -20Q0 -30 14 -12L4 26Q-18 26 -26 8Z', '#FFE0C4') +
        oval(-28, -38, 17, 18, '#FFE0C4') +
        path('M-46 -40Q-46 -64 -26 -64Q-8 -62 -10 -40Q-22 -52 -46 -40Z', '#4A3448') +
        oval(-24, -68, 10, 9, '#4A3448') +
        oval(-34, -66, 4, 4, '#FFD24F') +
        oval(-34, -36, 2, 2.6, '#4A3448') +
        oval(-24, -36, 2, 2.6, '#4A3448') +
        line('M-20 -8Q-46 0 -62 -14', '#FFE0C4', 8) +
        (harp
          ? path('M-92 -30Q-60 -52 -58 -14Q-66 8 -92 -6Z', '#B9603E') +
            line('M-60 -18L-32 -34', '#B9603E', 6) +
            line('M-86 -24L-40 -28M-86 -14L-42 -22', '#FFE9A8', 2)
          : line('M-60 -18L-92 -42', '#7A4A2E', 7) + oval(-74, -28, 2, 2, '#FFE9A8')),
      x,
      y,
      k,
      0,
      f,
    );
  drawing +=
    flyer(226, 300, 0.82, 0, '#2F9A8A', '#E0604A', 1) + flyer(542, 300, 0.82, 1, '#E0604A', '#2A8FA0', 0);
  // the niche, full of light
  drawing +=
    path('M252 830V510A132 140 0 0 1 516 510V830Z', '#2F8F82') +
    path('M266 830V512A118 124 0 0 1 502 512V830Z', '#F2C05E') +
    path('M280 830V514A104 108 0 0 1 488 514V830Z', linear(['#FFF3D2', ['#FFFDF4', 1, 0.5], '#FFE9BE'])) +
    glow(MIDDLE, 580, 180, '#FFFFFF', 1, 260) +
    many(9, (i) => {
      // The half step keeps the nine petals off both ends of the arch. Index 4 gives a quarter
      // turn: the petal stands upright at MIDDLE, y 360. Index 0 gives 10 degrees, which puts it
      // far left at about y 484, tilted by -80.
      const a = (Math.PI * (i + 0.5)) / 9;
      return path(
        'M0 0Q-13 -18 0 -34Q13 -18 0 0Z',
        i % 2 ? '#F4846A' : '#5FB4A0',
        `transform="translate(${round(MIDDLE - 140 * Math.cos(a))} ${round(510 - 150 * Math.sin(a))}) rotate(${round(-90 + (a * 180) / Math.PI)})"`,
      );
    });
  // side walls: rows of small niches with candles; the nine-coloured deer
  const little = (x, y, k, f) =>
    at(
      path('M-24 40V-4A24 28 0 0 1 24 -4V40Z', '#8E4A34') +
        glow(0, 14, 30, '#FFD98A', 1) +
        rect(-5, 14, 10, 24, 3, '#FFFDF0') +
        path('M0 -2q8 10 0 16q-8 -6 0 -16Z', '#FFC24E'),
      x,
      y,
      k,
      0,
      f,
    );
  // Each pair is a spot on the left wall, and the second call mirrors it to the right one by using
  // WIDTH - x. The x values stay below 148, the inner edge of the left wall.
  drawing += [
    [40, 330],
    [108, 370],
    [36, 470],
    [106, 498],
    [34, 610],
    [104, 626],
  ]
    .map(([x, y]) => little(x, y, 0.95) + little(WIDTH - x, y, 0.95))
    .join('');
  // sand floor
  drawing +=
    path('M0 900L148 826H620L768 900V1152H0Z', linear(['#F3D09A', ['#E0AE78', 1, 0.4], '#B5764E'])) +
    path('M148 826H620L640 836H128Z', '#8E4A34', 'fill-opacity=".35"') +
    rays(840, MIDDLE, 600, 128, '#fff', 2, 'stroke-opacity=".28"');
  drawing +=
    disc(['#2A8F86', ['#8FD6C0', 1, 0.4], '#257A7E'], ['#FFFBEC', '#F9EACB'], '#E0604A', [], {
      shade: '#5A2E2A',
    }) +
    many(14, (i) => {
      // Fourteen steps make the full circle, flattened to 168 by 37 so that it lies on the disc.
      // The even count matters: with an odd one, two petals of the same colour would meet where
      // the ring closes.
      const a = (i * 2 * Math.PI) / 14;
      return oval(
        MIDDLE + 168 * Math.cos(a),
        GROUND + 4 + 37 * Math.sin(a),
        15,
        6.5,
        i % 2 ? '#F4A07E' : '#7CC7B0',
      );
    });
  // The legs come before the body, which hides their upper ends. Spots fill a row of five and then
  // a row of four, 20 lower, and odd ones drop 5 more: index 0 sits at (-46, -88), index 5 at
  // (-46, -63).
  drawing += at(
    oval(0, 4, 80, 10, '#5A2E2A', 'fill-opacity=".3"') +
      [-44, -26, 26, 42].map((x, i) => line(`M${x} -60L${x + (i % 2 ? 4 : -3)} -2`, '#FFFDF4', 10)).join('') +
      path(
        'M-62 -74Q-56 -108 0 -100Q40 -98 52 -128Q58 -160 78 -160Q104 -158 104 -142Q96 -132 80 -134Q78 -92 56 -66Q20 -50 -50 -56Q-66 -60 -62 -74Z',
        linear(['#FFFFFF', '#F3E2CC']),
      ) +
      ['#E0604A', '#F2B548', '#5FB4A0', '#4A8FC4', '#B97AD0', '#F4846A', '#7CB86A', '#2F9A8A', '#F2C05E']
        .map((color, i) => oval(-46 + (i % 5) * 21, -88 + (i > 4 ? 20 : 0) + (i % 2) * 5, 7, 6, color))
        .join('') +
      line(
        'M76 -160Q66 -186 74 -204M70 -184L54 -196M84 -160Q92 -184 106 -196M92 -180L110 -176',
        '#2F9A8A',
        6,
      ) +
      path('M62 -152L44 -162L58 -142Z', '#FFFFFF') +
      oval(86, -148, 3, 3.6, '#4A3448') +
      oval(78, -140, 5, 3, '#FF9EB4', 'fill-opacity=".8"') +
      path('M62 -106L48 -114V-96ZM62 -106L76 -112V-96Z', '#E0604A'),
    96,
    940,
    1.04,
  );
  return drawing + pigeon(616, 900, 1.12, 1);
});
