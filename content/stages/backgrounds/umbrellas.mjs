// Stage 15, the open-air theatre in the rain: ten thousand umbrellas open at once
import {
  cloud,
  disc,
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
  WIDTH,
  whale,
} from './brush.mjs';

// The picture is one string that grows from back to front: what is appended later covers what came
// before. Moving a block therefore changes what hides what.
page('umbrellas', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#6F86C4', ['#95ABDC', 1, 0.25], ['#C6D3F0', 1, 0.5], '#E6E6F6'])) +
    glow(MIDDLE, 470, 360, '#FFFFFF', 0.9, 330);
  // clouds; the one that rains most is a whale
  drawing +=
    cloud(90, 130, 1.6, '#E3EAFA', 0.9) +
    cloud(706, 250, 1.3, '#E3EAFA', 0.85) +
    cloud(250, 60, 1, '#F4F7FF', 0.7) +
    whale(494, 132, 2.1, 0, ['#F4F7FF', '#FFFFFF', '#7F93CC']) +
    [
      [438, 70, 30],
      [490, 58, 38],
      [548, 70, 32],
      [580, 96, 26],
      [404, 104, 24],
    ]
      .map(([x, y, r]) => oval(x, y, r, r * 0.9, '#F4F7FF'))
      .join('') +
    oval(424, 128, 8, 9, '#5F74B4') +
    oval(426, 124, 3, 3, '#fff');
  drawing += line('M470 28q-4 -22 -22 -20M470 28q4 -24 24 -18', '#FFFFFF', 6, 'stroke-opacity=".9"');
  // the hill of umbrellas
  const cs = [
    ['#FF8FA4', '#E9607E'],
    ['#FFD970', '#F2B035'],
    ['#7ED8C4', '#43AFA0'],
    ['#8FC4FF', '#5B8FE0'],
    ['#C6A9FF', '#9678E4'],
    ['#FFB58A', '#EE8456'],
    ['#FFFFFF', '#D9E0F4'],
  ];
  // Each umbrella is drawn around the origin, with the rim at y 0 and the top of the canopy at
  // -44. A call's x and y therefore set the middle of the rim, and its scale grows the canopy
  // upwards from there.
  const um = cs.map(([a, b]) =>
    once(
      path('M-40 0Q-38 -40 0 -44Q38 -40 40 0Q30 -9 20 0Q10 -9 0 0Q-10 -9 -20 0Q-30 -9 -40 0Z', a) +
        path('M0 -44Q38 -40 40 0Q30 -9 20 0Q18 -30 0 -44Z', b) +
        path('M0 -44Q-38 -40 -40 0Q-30 -9 -20 0Q-18 -30 0 -44Z', '#fff', 'fill-opacity=".25"') +
        line('M0 -44v-6', b, 4),
    ),
  );
  drawing += path('M-10 520Q384 400 778 520V860H-10Z', linear(['#B4C2E6', '#8C9ACC']));
  // Rows run from the far one to the near one, so each covers the feet of the row behind. Row 0
  // has 15 umbrellas at scale 0.42 and y 470, row 8 has 8 at scale 1.1 and y 790.
  for (let r = 0; r < 9; r++) {
    const k = 0.42 + r * 0.085;
    const y = 470 + r * 40;
    const c = Math.round(15 - r * 0.9);
    drawing += many(c, (i) => {
      // Odd rows shift by half a gap to fill the spaces of the row behind. Dividing by c - 0.5
      // lets an odd row end at WIDTH, while an even one starts at 0, give or take the random 6.
      const x = ((i + (r % 2 ? 0.5 : 0)) * WIDTH) / (c - 0.5) + random(-6, 6);
      const q = (x - MIDDLE) / MIDDLE;
      // Bends the row into a hill: no drop at MIDDLE, 52 at x 0.
      const yy = y + q * q * 52;
      // The 7 is the number of colour pairs in `cs` and has to change with it. In row 1 the
      // umbrellas 0 to 3 take colours 2, 6, 3 and 0. Those near the middle are fainter.
      return um[(i * 3 + r * 2 + (i % 4)) % 7](
        x,
        yy,
        k * random(0.94, 1.08),
        random(-7, 7),
        Math.abs(x - MIDDLE) < 96 ? 'opacity=".55"' : '',
      );
    });
  }
  drawing += glow(MIDDLE, 610, 190, '#FFFFFF', 0.85, 300);
  // lamps on a cord
  drawing +=
    line('M-20 300Q384 420 788 300', '#FFFFFF', 3, 'stroke-opacity=".8"') +
    many(13, (i) => {
      const t = (i + 0.5) / 13;
      const x = -20 + 808 * t;
      // The same curve as the cord, whose control point lies halfway between its ends, so x grows
      // evenly with t. Lamp 6 has t 0.5 and hangs at x 384, y 360. Change both together.
      const y = 300 + 240 * t * (1 - t);
      return Math.abs(x - MIDDLE) < 60
        ? ''
        : glow(x, y + 12, 28, '#FFF0A8', 0.95) +
            oval(x, y + 11, 7, 9, '#FFF9D9') +
            rect(x - 4, y - 1, 8, 6, 2, '#6F86C4');
    });
  // wet boards, puddles that hold the colours
  drawing +=
    rect(0, 838, WIDTH, HEIGHT, 0, linear(['#A9B8E4', ['#8494CC', 1, 0.4], '#5C6AA8'])) +
    rect(0, 832, WIDTH, 11, 0, '#F4F7FF') +
    rays(843, MIDDLE, 570, 108, '#fff', 2, 'stroke-opacity=".32"');
  // Each puddle mirrors two umbrella colours. The last has i 4 and takes colours 4 and (4 + 2) % 6
  // = 0, so white, the seventh, stays out.
  drawing += [
    [110, 1000, 96, 20],
    [650, 1030, 110, 22],
    [330, 1100, 130, 22],
    [600, 914, 60, 10],
    [170, 904, 56, 9],
  ]
    .map(
      ([x, y, a, b], i) =>
        oval(x, y, a, b, linear(['#DDE6FB', '#B4C4F0']), 'fill-opacity=".85"') +
        oval(x - a * 0.3, y, a * 0.34, b * 0.4, cs[i][0], 'fill-opacity=".6"') +
        oval(x + a * 0.3, y + b * 0.2, a * 0.3, b * 0.36, cs[(i + 2) % 6][0], 'fill-opacity=".6"'),
    )
    .join('');
  drawing += disc(
    ['#5B74C4', ['#C6D8FF', 1, 0.4], '#5266B8'],
    ['#FFFFFF', '#E6ECFF'],
    '#8FA8EC',
    ['#FF8FA4', '#FFD970', '#7ED8C4', '#C6A9FF'],
    { shade: '#2E3A78' },
  );
  // rain
  drawing +=
    many(70, () => {
      const x = random(WIDTH);
      const y = random(180, 1120);
      const l = random(16, 34);
      // Drops that would cross the middle above y 900 are left out, so fewer than 70 may show. A
      // length of 25 gives a stroke that goes 4 to the left and 25 down.
      return Math.abs(x - MIDDLE) < 130 && y < 900
        ? ''
        : line(
            `M${round(x)} ${round(y)}l${round(-l * 0.16)} ${round(l)}`,
            '#FFFFFF',
            2.6,
            `stroke-opacity="${round(random(0.4, 0.85))}"`,
          );
    }) +
    many(14, (i) => {
      const x = random(WIDTH);
      const y = random(880, 1130);
      return Math.abs(x - MIDDLE) < 230 && y < 1000
        ? ''
        : oval(x, y, 13, 4, 'none', 'stroke="#fff" stroke-width="2" stroke-opacity=".8"');
    });
  // umbrellas of the first row, microphone stand under one of its own
  const big = (x, y, k, c, r) => um[c](x, y, k, r);
  // These come after the rain, so no drop crosses them. At scale 2.5 a canopy is 110 high.
  drawing +=
    big(60, 1146, 2.5, 0, -6) +
    big(226, 1172, 2.1, 1, 5) +
    big(404, 1182, 2, 2, -3) +
    big(566, 1170, 2.2, 4, 6) +
    big(726, 1148, 2.5, 3, -4);
  // The umbrella follows the pole to hide its upper end at y 700, and the foot follows to hide the
  // lower one.
  drawing +=
    oval(610, 948, 44, 8, '#2E3A78', 'fill-opacity=".3"') +
    line('M610 944V700', '#F4F7FF', 7) +
    big(610, 712, 1.5, 1, 6) +
    oval(610, 944, 34, 8, '#5266B8') +
    line('M610 800L580 786', '#F4F7FF', 6) +
    oval(574, 782, 13, 15, linear(['#FF9EB4', '#E9607E']));
  return drawing + line('M198 902V838', '#5266B8', 4) + big(198, 842, 0.95, 0, -8) + pigeon(190, 906, 1.05);
});
