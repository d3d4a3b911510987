// Stage 7, the merry-go-round that would not let the parade go
import {
  at,
  clip,
  cloud,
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
  random,
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// The scene is one string of SVG markup, built from back to front. Markup has no depth, so
// whatever is appended later covers what came before: sky, castle, wheel, floor, horses, canopy,
// float, pigeon. Moving a block changes what hides what.
page('carousel', () => {
  let drawing =
    rect(
      0,
      0,
      WIDTH,
      HEIGHT,
      0,
      linear(['#B59AF2', ['#DDB0F4', 1, 0.3], ['#FFC4E2', 1, 0.52], ['#FFDDE0', 1, 0.7], '#FFE9DA']),
    ) + glow(MIDDLE, 450, 380, '#FFFFFF', 0.85, 400);
  drawing +=
    many(26, () => star(random(WIDTH), 250 + random(260), random(3, 7), '#fff', round(random(0.5, 0.95)))) +
    cloud(90, 420, 1, '#fff', 0.6) +
    cloud(690, 392, 1.1, '#fff', 0.6);
  // castle and big wheel, far away
  const tower = (x, y, w, h, color) =>
    rect(x, y, w, h, 0, linear(['#F3B8E2', '#FFDCE6'])) +
    path(`M${x - 7} ${y}L${x + w / 2} ${y - w * 1.5}L${x + w + 7} ${y}Z`, color) +
    rect(x + w / 2 - 4, y + 16, 8, 15, 4, '#FFF6C8') +
    line(`M${x + w / 2} ${y - w * 1.5}v-12`, '#fff', 2.4) +
    path(`M${x + w / 2 + 1} ${y - w * 1.5 - 13}l15 5l-15 5Z`, '#FF8FBD');
  // Opacity is set on the group, so towers and wall fade as one picture and do not show through
  // each other. The battlements start at 182 and step by 31, so the last spans 585 to 602, just
  // inside the wall's right edge at 612.
  drawing += group(
    tower(180, 610, 34, 200, '#B79AF4') +
      tower(224, 560, 40, 250, '#FF9CC6') +
      tower(528, 580, 40, 230, '#FF9CC6') +
      tower(580, 620, 32, 190, '#B79AF4') +
      rect(180, 690, 432, 130, 0, linear(['#F9C6E4', '#FFE2E6'])) +
      many(14, (i) => rect(182 + i * 31, 678, 17, 16, 2, '#F9C6E4')),
    'opacity=".75"',
  );
  // Rim, spokes and cabins all take this radius and the hub height below it, so changing either
  // keeps them joined. The legs are fixed at y 800, close to the floor's crest at 797.
  const wr = 196;
  const wy = 436;
  drawing +=
    group(
      line(`M${MIDDLE - 96} 800L${MIDDLE} ${wy}L${MIDDLE + 96} 800`, '#E9B4E6', 11) +
        oval(MIDDLE, wy, wr, wr, 'none', 'stroke="#E9A9E2" stroke-width="10"') +
        oval(MIDDLE, wy, wr, wr, 'none', 'stroke="#FFFFFF" stroke-width="4"') +
        oval(MIDDLE, wy, wr - 26, wr - 26, 'none', 'stroke="#F3C4EC" stroke-width="4"') +
        many(16, (i) => {
          // Sixteen steps of 22.5 degrees close the circle. SVG's y axis points down, so i = 4
          // gives the spoke straight below the hub, ending at y 436 + 196 = 632.
          const a = (i * Math.PI) / 8;
          return line(
            `M${MIDDLE} ${wy}L${round(MIDDLE + wr * Math.cos(a))} ${round(wy + wr * Math.sin(a))}`,
            '#F6D2F0',
            3,
          );
        }),
      'opacity=".85"',
    ) +
    many(16, (i) => {
      // The extra 0.2 radians is about half a spoke step (0.196), which hangs each cabin roughly
      // midway between two spokes.
      const a = (i * Math.PI) / 8 + 0.2;
      const x = MIDDLE + wr * Math.cos(a);
      const y = wy + wr * Math.sin(a);
      // Each pair holds the cap colour first and the tub colour second. The four pairs repeat
      // around the wheel, so cabins i and i + 8, which face each other, match.
      const c = [
        ['#FF9CC6', '#F06FA6'],
        ['#FFDF8A', '#F9B94A'],
        ['#9FE4D6', '#5FC4B4'],
        ['#A9C8FF', '#7A9CF0'],
      ][i % 4];
      // Cabins are placed by offset from the rim point and never turned, so they hang upright all
      // the way round. The cap is drawn last and covers the top edge of the tub at y + 12.
      return (
        line(`M${round(x)} ${round(y)}v10`, '#fff', 3) +
        path(`M${round(x - 15)} ${round(y + 12)}h30q2 24 -15 24t-15 -24Z`, c[1]) +
        path(`M${round(x - 18)} ${round(y + 12)}q18 -18 36 0Z`, c[0])
      );
    });
  // floor of the merry-go-round
  drawing +=
    path(
      `M0 824Q${MIDDLE} 770 ${WIDTH} 824V${HEIGHT}H0Z`,
      linear(['#FFD3E4', ['#F7B4D6', 1, 0.4], '#C98AD6']),
    ) +
    path(`M0 824Q${MIDDLE} 770 ${WIDTH} 824`, 'none', 'stroke="#fff" stroke-width="7"') +
    group(
      many(19, (i) => {
        // Subtracting 9 centres the 19 rays: angles run from -1.44 to 1.44 radians, with 0
        // pointing straight down because x uses sine and y uses cosine.
        const a = (i - 9) * 0.16;
        // Each wedge is 0.08 radians wide in a 0.16 step, so ray and gap are equal. The wedges
        // start at y 560, above the floor, and reach 1500 units out, so the clip is what confines
        // them. It copies the floor's outline 4 units lower; reshape both together.
        return path(
          `M${MIDDLE} 560L${round(MIDDLE + 1500 * Math.sin(a - 0.04))} ${round(560 + 1500 * Math.cos(a - 0.04))}L${round(MIDDLE + 1500 * Math.sin(a + 0.04))} ${round(560 + 1500 * Math.cos(a + 0.04))}Z`,
          '#fff',
          'fill-opacity=".2"',
        );
      }),
      clip(`M0 828Q${MIDDLE} 774 ${WIDTH} 828V${HEIGHT}H0Z`),
    );
  // horses on golden poles
  const pole = (x, b) =>
    rect(x - 8, 150, 16, b - 150, 4, linear(['#F2AE3E', ['#FFF0B4', 1, 0.35], '#E89A34'], 'right')) +
    many(Math.floor((b - 190) / 34), (i) =>
      line(`M${x - 7} ${196 + i * 34}l14 -12`, '#D98A2E', 3, 'stroke-opacity=".7"'),
    );
  // The horse is drawn around its own origin, facing right, and then placed by the closing
  // arguments. Far legs and tail come before the body, near legs and harness after it. In colors,
  // the first two entries shade the body and the third paints the far legs; hair and cloth run
  // from light to dark.
  const horse = (x, y, k, flip, colors, hair, cloth) =>
    at(
      line('M-40 8L-66 30L-58 66M30 10L50 38L34 62', colors[2], 15) +
        line('M-58 62l-2 9M34 58l-6 8', '#A9688E', 14) +
        path(
          'M-56 -10C-92 -22 -104 6 -94 34C-90 52 -100 62 -110 64C-88 74 -72 58 -74 38C-76 20 -66 8 -52 6Z',
          hair[1],
        ) +
        line('M-62 -4C-84 -4 -86 22 -82 40', hair[0], 5) +
        path(
          'M-58 -12C-50 -34 -8 -28 18 -32C28 -48 34 -70 46 -84C54 -94 70 -94 78 -86L110 -58C116 -50 112 -40 102 -40C92 -40 84 -50 74 -50C70 -32 68 -14 62 0C56 18 40 26 18 26C-6 26 -22 20 -36 24C-56 28 -66 6 -58 -12Z',
          linear([colors[0], colors[1]]),
        ) +
        line('M-28 12L-40 44L-70 62M46 8L76 20L72 50', colors[1], 16) +
        line('M-68 60l-11 3M72 46l-1 11', '#C98AA8', 15) +
        path('M62 -90L66 -110L78 -88Z', colors[1]) +
        path(
          'M80 -92C64 -106 40 -98 34 -78C20 -72 14 -52 18 -44C6 -40 0 -26 4 -16C16 -18 30 -26 32 -38C42 -44 48 -56 46 -66C56 -70 60 -78 60 -84C68 -82 76 -84 80 -92Z',
          linear([hair[0], hair[1]]),
        ) +
        line('M40 -82C34 -70 34 -58 24 -50M24 -46C22 -34 16 -26 8 -22', '#fff', 3, 'stroke-opacity=".5"') +
        oval(82, -66, 4, 5.5, '#5A3A6E') +
        oval(83, -68, 1.5, 1.8, '#fff') +
        oval(90, -54, 6, 4, '#FF9CC0', 'fill-opacity=".6"') +
        line('M104 -47q-5 3 -9 0', '#B9789C', 2.4) +
        line('M72 -88L90 -42M88 -44L62 -14', cloth[1], 4.5) +
        path(
          'M-34 -32C-20 -38 6 -36 16 -32C20 -14 18 2 14 8Q-10 14 -32 6C-36 -8 -38 -20 -34 -32Z',
          linear(cloth),
        ) +
        path('M-34 4q6 12 12 2q6 12 12 2q6 12 12 2q6 10 12 -2', '#FFF3C4') +
        path('M-30 -34C-26 -46 -16 -38 -8 -38C2 -38 12 -48 16 -34C8 -28 -22 -28 -30 -34Z', '#FFD970') +
        star(-8, -10, 11, '#fff', 0.95),
      x,
      y,
      k,
      -4,
      flip,
    );
  // A pole reaches from y 150 down to its second argument, with a stripe every 34 units: for 884
  // that is floor(694 / 34) = 20 stripes, the last starting at 842. The tops at 150 end up behind
  // the canopy's scallops, which are painted later and reach below them.
  drawing +=
    oval(132, 880, 120, 13, '#8A4A9A', 'fill-opacity=".22"') +
    oval(640, 880, 120, 13, '#8A4A9A', 'fill-opacity=".22"') +
    pole(118, 884) +
    pole(650, 884);
  // Horses follow the poles so that their bodies cover the metal. Each x stays within 2 units of
  // its pole's, so a pole and its horse have to move together.
  drawing +=
    horse(
      116,
      690,
      1.12,
      0,
      ['#FFFFFF', '#F6E0F2', '#DDBBE0'],
      ['#FFB4D6', '#F27AB2'],
      ['#9C86F2', '#7A62DC'],
    ) +
    horse(
      652,
      636,
      1.12,
      1,
      ['#FFFFFF', '#E6E6FB', '#BFC2EC'],
      ['#C4B0FF', '#8F78EC'],
      ['#FF9CC6', '#EE6AA2'],
    );
  // canopy
  const k = 9;
  // Roof panels, scallops and gold edging all use this width, so their seams line up. With an odd
  // panel count, the first and last panels get the same colour and the canopy looks symmetrical.
  const w = WIDTH / k;
  const cs = [
    ['#FF8FBD', '#FFB4D2'],
    ['#FFFFFF', '#FFEAF2'],
  ];
  // Along y 124 the panels have full width, but their top edge is squeezed to 30 percent of its
  // distance from MIDDLE, so the seams fan out like a tent seen from below. The plain purple strip
  // comes first because the fan leaves both upper corners open.
  drawing +=
    rect(0, 0, WIDTH, 130, 0, '#9A7AE0') +
    rect(
      0,
      130,
      WIDTH,
      120,
      0,
      linear([
        ['#7A3B86', 0.34],
        ['#7A3B86', 0],
      ]),
    ) +
    many(k, (i) =>
      path(
        `M${round(MIDDLE + (i * w - MIDDLE) * 0.3)} 0H${round(MIDDLE + ((i + 1) * w - MIDDLE) * 0.3)}L${round((i + 1) * w)} 124H${round(i * w)}Z`,
        linear(cs[i % 2]),
      ),
    ) +
    rect(
      0,
      0,
      WIDTH,
      124,
      0,
      linear([
        ['#B0468E', 0.35],
        ['#B0468E', 0],
      ]),
    );
  // Scallop and gold edging trace the same curve in opposite directions, so their arc sweep flags
  // differ (1 and 0); with equal flags one of them would bulge upward. Both sag 34 units, to y
  // 192. The gold bar from 112 to 130 hides the joint between roof (124) and scallops (122). It
  // carries 27 bulbs, three to a panel.
  drawing +=
    many(
      k,
      (i) =>
        path(
          `M${round(i * w)} 122H${round((i + 1) * w)}V158A${round(w / 2)} 34 0 0 1 ${round(i * w)} 158Z`,
          linear(i % 2 ? ['#FFF3F8', '#F9CFE2'] : ['#A48CF4', '#8A70E6']),
        ) + star((i + 0.5) * w, 154, 12, i % 2 ? '#FF8FBD' : '#FFE9A8'),
    ) +
    line('M0 158' + many(k, (i) => `A${round(w / 2)} 34 0 0 0 ${round((i + 1) * w)} 158`), '#FFD970', 5) +
    rect(0, 112, WIDTH, 18, 0, linear(['#FFF0B8', '#F2AE3E'])) +
    many(
      27,
      (i) =>
        glow(((i + 0.5) * WIDTH) / 27, 121, 13, '#FFF6C8', 0.9) +
        oval(((i + 0.5) * WIDTH) / 27, 121, 4.6, 4.6, '#fff'),
    );
  // the float: a cake on wheels that got stuck
  drawing +=
    oval(MIDDLE, GROUND + 44, 240, 52, '#7A3B86', 'fill-opacity=".28"') +
    path(
      `M${MIDDLE - 224} ${GROUND + 6}V${GROUND + 34}A224 56 0 0 0 ${MIDDLE + 224} ${GROUND + 34}V${GROUND + 6}Z`,
      linear(['#F585B6', ['#FFB9D8', 1, 0.4], '#DE6CA8'], 'right'),
    ) +
    many(15, (i) => {
      // Angles stay between 0 and pi, so the sine is positive and the bulbs follow just the front
      // of the cake. The middle one, i = 7, sits at x MIDDLE and y GROUND + 78.
      const a = (Math.PI * (i + 0.5)) / 15;
      const x = MIDDLE - 224 * Math.cos(a);
      const y = GROUND + 22 + 56 * Math.sin(a);
      return glow(x, y, 15, '#FFF3B8', 0.9) + oval(x, y, 5.6, 5.6, '#FFFDF0');
    });
  // The icing has the same 224 radius as the side wall and is painted after it, so it covers the
  // wall's straight upper edge.
  drawing +=
    oval(MIDDLE, GROUND + 6, 224, 56, '#fff') +
    many(32, (i) => {
      // Dollops lie about 44 units apart at the front but are 28 wide, which gives a scalloped rim
      // there; towards the left and right ends they overlap.
      const a = (i * Math.PI) / 16;
      return oval(MIDDLE + 222 * Math.cos(a), GROUND + 7 + 55 * Math.sin(a), 14, 8.5, '#fff');
    }) +
    oval(MIDDLE, GROUND + 4, 198, 47, linear(['#FFE0EC', '#FFF7FA'])) +
    many(12, (i) => {
      // Even steps give hearts and odd steps give dots. The odd values 1 to 11 taken modulo 3 hit
      // each of the three colours twice. A heart's path starts at its lower tip, hence GROUND + 10
      // where the dots use GROUND + 4.
      const a = (i * Math.PI) / 6;
      return i % 2
        ? oval(
            MIDDLE + 174 * Math.cos(a),
            GROUND + 4 + 39 * Math.sin(a),
            6,
            4,
            ['#9FE4D6', '#FFDF8A', '#A9C8FF'][i % 3],
          )
        : path(
            `M${round(MIDDLE + 174 * Math.cos(a))} ${round(GROUND + 10 + 39 * Math.sin(a))}q-13 -8 -7 -13q4 -3 7 2q3 -5 7 -2q6 5 -7 13Z`,
            '#FF8FBD',
          );
    }) +
    glow(MIDDLE, GROUND + 4, 130, '#FFFFFF', 0.9, 30);
  return drawing + pigeon(238, 918, 1.08);
});
