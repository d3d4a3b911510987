// Stage 26, the lighthouse: somebody out there answers, half a beat late
import {
  at,
  clip,
  cloud,
  disc,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  MIDDLE,
  many,
  note,
  oval,
  page,
  path,
  pigeon,
  random,
  rect,
  round,
  WIDTH,
  whale,
} from './brush.mjs';

// Paints the scene back to front into one string: sky, beam, sea, tower, cliff and house, meadow,
// disc, and the things in front. Depth comes from the order of the += steps alone, so moving a
// step changes what hides what. The sea is laid in two halves with the whale between them, and the
// beam is drawn before the tower that it seems to come from. Only the meadow uses random
// positions.
page('lighthouse', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#27365E', ['#4A6A9A', 1, 0.25], ['#8FA9C4', 1, 0.5], '#F3D9B4'])) +
    glow(MIDDLE, 560, 340, '#FFF3D2', 0.9, 220);
  drawing += [
    [60, 90, 1.7],
    [300, 60, 1.2],
    [640, 110, 1.6],
    [500, 210, 1],
    [720, 270, 1.2],
  ]
    .map(([x, y, k]) => cloud(x, y, k, '#5E7CA8', 0.6) + cloud(x - 10, y - 10, k * 0.92, '#7F9CC0', 0.55))
    .join('');
  // beam over the sea
  drawing +=
    path(
      'M150 262L790 40V330Z',
      linear(
        [
          ['#FFF6B8', 0.95],
          ['#FFF6B8', 0.5, 0.5],
          ['#FFF6B8', 0.1],
        ],
        'right',
      ),
    ) + path('M130 262L-20 210V320Z', '#FFF6B8', 'fill-opacity=".6"');
  // sea in bands of waves; the whale comes up and sings
  const wave = (y, a, color, k = 6, o = 0) => {
    // One crest and one trough take w, and k of them span the page plus 120. The offset o slides
    // the band sideways; up to 60 either way it still reaches both edges.
    const w = (WIDTH + 120) / k;
    let d = `M${-60 + o} ${y}`;
    // The q curve rises to half of a, so an a of 15 gives crests 7.5 above y, and t mirrors it
    // into the trough.
    for (let i = 0; i < k; i++) d += `q${round(w * 0.25)} ${-a} ${round(w * 0.5)} 0t${round(w * 0.5)} 0`;
    // The fill and the foam share d, so the white line stays on the edge of the water.
    return path(`${d}V${y + 260}H-60Z`, color) + line(d, '#FFFFFF', 3.4, 'stroke-opacity=".55"');
  };
  drawing +=
    wave(580, 8, linear(['#5F9FB8', '#3F7FA4']), 9) + wave(626, 12, linear(['#4A8FB0', '#2F6A94']), 7, -30);
  // Sits between the second and third band, so the waves at 650 and 728 hide what hangs below
  // their crests.
  drawing +=
    whale(574, 584, 1.62, 0, ['#2F5F9E', '#DDEFF8', '#122E5A'], 12) +
    line('M560 506q-6 -34 -30 -34M560 506q4 -38 30 -32M560 506v-36', '#FFFFFF', 6) +
    note(474, 540, 0.95, '#FFF3A0', -10) +
    note(500, 462, 0.85, '#FFFFFF', 8, 1) +
    note(640, 470, 0.8, '#FFF3A0', 10);
  drawing +=
    wave(650, 15, linear(['#3F84A8', '#1F5580']), 6) + wave(728, 16, linear(['#2F6F98', '#1A466E']), 5, -40);
  drawing += glow(MIDDLE, 690, 200, '#E9FBFF', 0.55, 170);
  // the tower
  const tw = 'M84 806L104 312H190L214 806Z';
  // The stripes run from 0 to 300, wider than the tower, and the clip cut from the same outline
  // trims them to its taper. The windows come after the group and fall in the white gaps: the
  // first stripe sags to 406, the next starts at 458, and the window between them spans 424 to
  // 451.
  drawing +=
    path(tw, linear(['#FFFFFF', ['#FFFFFF', 1, 0.4], '#C9D3E4'], 'right')) +
    group(
      [330, 448, 566, 684]
        .map((y, i) =>
          path(
            `M0 ${y + 10}Q150 ${y + 30} 300 ${y + 10}V${y + 66}Q150 ${y + 86} 0 ${y + 66}Z`,
            linear(['#F4665E', '#C93E4A'], 'right'),
          ),
        )
        .join('') + path('M184 300H220V820H204Z', '#2F3F66', 'fill-opacity=".16"'),
      clip(tw),
    ) +
    [
      [146, 424],
      [148, 544],
      [150, 664],
    ]
      .map(([x, y]) => rect(x - 9, y, 18, 27, 8, '#27365E') + rect(x - 6, y + 3, 12, 21, 6, '#FFE08A'))
      .join('');
  // The glow at 147, 262 marks the lamp. Both beams drawn earlier start at that height beside it,
  // so lamp and beams must move together.
  drawing +=
    rect(86, 300, 122, 15, 5, linear(['#FFFFFF', '#A9B6CC'])) +
    line('M90 300V272M112 300V272M182 300V272M204 300V272M88 272H206', '#27365E', 4.5) +
    rect(112, 228, 70, 72, 6, '#FFF9D2') +
    glow(147, 262, 120, '#FFF6B8', 1) +
    line('M124 228V300M147 228V300M170 228V300', '#C93E4A', 4) +
    path('M100 232Q147 160 194 232Z', linear(['#F4665E', '#C93E4A'])) +
    oval(147, 190, 7, 7, '#FFD24F');
  // keeper's house, right; cliff
  drawing +=
    path(
      'M0 812Q70 776 210 794T420 806T620 796T768 786V1152H0Z',
      linear(['#9FCB8E', ['#6FA884', 1, 0.3], '#3F6E78']),
    ) + path('M0 812Q70 776 210 794T420 806T620 796T768 786', 'none', 'stroke="#DDF2B4" stroke-width="6"');
  drawing +=
    oval(690, 866, 110, 12, '#1F3F56', 'fill-opacity=".3"') +
    rect(606, 738, 180, 126, 6, linear(['#FFFFFF', '#D6DEEA'])) +
    path('M590 748L626 676H800V748Z', linear(['#F4665E', '#C93E4A'])) +
    rect(740, 640, 28, 54, 4, '#D6DEEA') +
    line('M754 630q-12 -14 0 -26t0 -26', '#fff', 7, 'stroke-opacity=".6"') +
    rect(630, 776, 46, 42, 6, '#27365E') +
    rect(635, 781, 36, 32, 4, linear(['#FFF3A0', '#FFC46A'])) +
    path('M704 864V806A22 24 0 0 1 748 806V864Z', '#4A8FB0');
  drawing += many(34, (i) => {
    const x = random(WIDTH);
    const y = random(850, 1140);
    // A spot near the middle and above 1010 yields an empty string and is not tried again, so
    // fewer than 34 plants may grow. Among the others, an index divisible by 3 makes a flower; i /
    // 3 is whole there and walks the colours: 0, 3, 6 give white, yellow, pink, and 9 white again.
    return Math.abs(x - MIDDLE) < 250 && y < 1010
      ? ''
      : i % 3
        ? line(
            `M${round(x)} ${round(y)}q-4 -16 -10 -20M${round(x)} ${round(y)}q0 -18 3 -26M${round(x)} ${round(y)}q6 -12 12 -16`,
            '#CDE9A4',
            3.4,
            'stroke-opacity=".7"',
          )
        : oval(x, y, 6, 5, ['#FFFFFF', '#FFD24F', '#FF9EB4'][(i / 3) % 3]) + oval(x, y, 2.4, 2, '#F2A63C');
  });
  drawing += disc(
    ['#8FA0B4', ['#E6ECF2', 1, 0.4], '#7A8CA4'],
    ['#FFFFFF', '#EDF1F5'],
    '#F4665E',
    ['#4A8FB0', '#FFD24F'],
    { shade: '#1F3F56' },
  );
  // a horn for singing far, a lifebelt, a letter that still drips
  drawing +=
    oval(640, 972, 60, 9, '#1F3F56', 'fill-opacity=".3"') +
    line('M640 966V860M640 966L606 974M640 966L674 974', '#7A4A3E', 8) +
    at(
      path('M-66 -40Q-44 -14 8 -9L44 -6V10L8 12Q-44 18 -66 44Z', linear(['#FFE9A8', '#D9963A'])) +
        oval(-66, 2, 14, 42, linear(['#C9823A', '#8E5230'])) +
        rect(40, -8, 14, 20, 5, '#8E5230'),
      640,
      850,
      1,
      10,
    );
  drawing +=
    oval(106, 964, 62, 9, '#1F3F56', 'fill-opacity=".3"') +
    oval(106, 916, 44, 44, 'none', 'stroke="#FFFFFF" stroke-width="24"') +
    many(4, (i) => {
      // Quarter turns from about 45 degrees. The red strokes run from radius 33 to 55, just inside
      // the white ring, which is 24 thick around 44 and so spans 32 to 56.
      const a = (i * Math.PI) / 2 + 0.78;
      return path(
        `M${round(106 + 33 * Math.cos(a))} ${round(916 + 33 * Math.sin(a))}L${round(106 + 55 * Math.cos(a))} ${round(916 + 55 * Math.sin(a))}`,
        'none',
        'stroke="#F4665E" stroke-width="20"',
      );
    });
  // The letter follows the pigeon in the string, so it lies over the bird where the two meet.
  return (
    drawing +
    pigeon(98, 864, 1.15) +
    at(
      rect(-19, -13, 38, 26, 3, '#FFFDF4') +
        line('M-18 -12L0 3L18 -12', '#B9C8DC', 2.6) +
        oval(0, 3, 5, 5, '#4A8FB0') +
        path('M-10 16q4 7 0 9q-4 -2 0 -9ZM8 17q4 7 0 9q-4 -2 0 -9Z', '#8FD4F0'),
      154,
      838,
      0.9,
      10,
    )
  );
});
