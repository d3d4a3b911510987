// Stage 22, the station on the ice: the northern lights do the lighting
import {
  at,
  disc,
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
  WIDTH,
  whale,
} from './brush.mjs';

// Paints a polar night as one SVG string, from the starry sky through the lights, mountains, sea
// and ice to the buildings and animals. The veil helper turns six points into a translucent band,
// and three such bands with a group of thin rays make up the lights. Many shapes run on beneath
// the next layer, which covers their lower edges, so the order of the blocks matters. Only the
// stars are placed by random; the rays vary by index and come out alike each time.
page('polar', () => {
  // Stars reach down to y 460 and come before the lights, whose bands are see-through and let them
  // shine faintly.
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#0B2148', ['#12456E', 1, 0.3], ['#1F7A8E', 1, 0.52], '#BFEFE4'])) +
    many(60, () =>
      oval(
        random(WIDTH),
        random(4, 460),
        random(1, 2.6),
        null,
        '#fff',
        `fill-opacity="${round(random(0.35, 1))}"`,
      ),
    );
  // curtains of light; they swim like a whale's tail
  const veil = (pts, h, color, a) => {
    // Exactly six points are needed: a start, two control points and an end for the first curve,
    // then one control point and an end for the second.
    const d = pts.map(([x, y]) => `${x} ${y}`);
    // The upper edge is walked backwards so that the outline closes without crossing over. The
    // spread makes a copy because reverse works in place and would turn the caller's own array
    // round. Reversed, the edge passes through the third point instead of the fourth, so the band
    // varies in height.
    const up = [...pts].reverse().map(([x, y]) => `${x + 16} ${y - h}`);
    // S takes its first control point by reflecting the previous one through the joint, which
    // keeps the bend smooth. In the first veil, 260, 280 reflected through 420, 180 gives 580, 80.
    const low = `M${d[0]}C${d[1]} ${d[2]} ${d[3]}S${d[4]} ${d[5]}`;
    // The band is clear at the top and strongest near its foot. With a = 0.8 the opacities are 0,
    // 0.24, 0.6 and 0.4, and the bright line along the lower edge also gets 0.4.
    return (
      path(
        `${low}L${up[0]}C${up[1]} ${up[2]} ${up[3]}S${up[4]} ${up[5]}Z`,
        linear([
          [color, 0],
          [color, a * 0.3, 0.4],
          [color, a * 0.75, 0.8],
          [color, a * 0.5],
        ]),
      ) + line(low, '#F2FFF8', 3, `stroke-opacity="${a * 0.5}"`)
    );
  };
  // The bands go from tallest to shortest, 420, 230 and 130, each one lower and painted over the
  // last. They start at x -60 and end at 840, outside the page, so their cut ends never show.
  drawing +=
    veil(
      [
        [-60, 250],
        [140, 130],
        [260, 280],
        [420, 180],
        [620, 90],
        [840, 210],
      ],
      420,
      '#A894FF',
      0.8,
    ) +
    veil(
      [
        [-60, 372],
        [120, 240],
        [220, 420],
        [380, 300],
        [600, 190],
        [840, 330],
      ],
      230,
      '#6CFFC4',
      0.85,
    ) +
    veil(
      [
        [-60, 470],
        [160, 370],
        [280, 500],
        [430, 390],
        [640, 340],
        [840, 440],
      ],
      130,
      '#5FE9F4',
      0.7,
    ) +
    group(
      many(26, (i) => {
        const x = 10 + i * 30;
        // The feet of the rays swing in a sine wave between y 240 and 360.
        const y = 300 + 60 * Math.sin(i * 0.62 + 1);
        // The same length goes up and comes down again, so both feet stand level; the two
        // expressions must stay equal. For i = 3 it is 150 + 141 % 110 = 181.
        return path(
          `M${x} ${round(y)}l10 -${150 + ((i * 47) % 110)}h7l-3 ${150 + ((i * 47) % 110)}Z`,
          linear([
            ['#E9FFF4', 0],
            ['#E9FFF4', 0.5, 0.7],
            ['#E9FFF4', 0],
          ]),
        );
      }),
      'opacity=".55"',
    );
  // The glow comes before the mountains to stay behind their peaks. After them, the sea starts at
  // 636 and covers the feet of the ice at 640. A strip in sea colour from 682 then hides the lower
  // part of the whale, and the ice field, whose edge is never below 726, covers the end of the sea
  // at 736.
  drawing += glow(MIDDLE, 600, 330, '#E9FFF8', 0.85, 280);
  // mountains of ice, sea
  drawing +=
    path('M0 640L90 520L150 590L236 490L330 640Z', '#8FD4E0') +
    path('M90 520L150 590L120 640H40ZM236 490L262 560L230 640H180Z', '#FFFFFF', 'fill-opacity=".55"') +
    path('M440 640L540 500L610 590L690 470L778 620V660H440Z', '#8FD4E0') +
    path('M540 500L560 580L530 640H480ZM690 470L708 560L680 640H630Z', '#FFFFFF', 'fill-opacity=".55"') +
    rect(0, 636, WIDTH, 100, 0, linear(['#3F9FB4', '#7FD4D4'])) +
    line('M40 668h70M190 686h54M540 664h80M640 690h60', '#E9FFF8', 4, 'stroke-opacity=".6"') +
    whale(484, 668, 0.62, 0, ['#2A6E96', '#CDEEF4', '#123A58']) +
    path('M396 682h170v26h-170Z', '#63BCC6') +
    line('M410 684q18 -8 36 0t36 0t36 0t36 0', '#E9FFF8', 4);
  // ice field
  drawing +=
    path(
      'M0 724L120 706L300 726L470 706L640 726L768 708V1152H0Z',
      linear(['#FFFFFF', ['#DDF6F4', 1, 0.25], '#8CC9DC']),
    ) +
    line('M0 724L120 706L300 726L470 706L640 726L768 708', '#fff', 6) +
    path(
      'M60 1152L150 1010L120 940L210 880M700 1152L640 1040L680 960',
      'none',
      'stroke="#A9DCE6" stroke-width="5" stroke-linejoin="round"',
    );
  // igloo, left; the red house of the station with its dish, right
  drawing +=
    oval(106, 872, 140, 15, '#2A6E8E', 'fill-opacity=".25"') +
    path('M-30 868A136 150 0 0 1 242 868Z', linear(['#FFFFFF', '#B9E4EE'])) +
    [810, 762]
      .map((y, i) => line(`M${i ? -8 : -24} ${y}Q106 ${y - 26} ${i ? 220 : 236} ${y}`, '#9CD3E2', 4))
      .join('') +
    line('M30 868V806M180 868V806M64 796V748M148 796V748M106 742V722', '#9CD3E2', 4) +
    path('M62 870V838A44 48 0 0 1 150 838V870Z', '#7FC0D6') +
    path('M74 870V840A32 36 0 0 1 138 840V870Z', linear(['#FFD98A', '#FF9E5E'])) +
    glow(106, 846, 66, '#FFD98A', 0.8);
  // The legs are painted first and the wall ends at 844, so only their last 26 show. The roof
  // reaches down to 716 and hides the top of the wall at 712 and of the plank lines at 714; window
  // and door then cover the planks behind them.
  drawing +=
    oval(664, 872, 136, 14, '#2A6E8E', 'fill-opacity=".25"') +
    rect(566, 766, 14, 104, 3, '#9A3A4E') +
    rect(746, 766, 14, 104, 3, '#9A3A4E') +
    rect(556, 712, 222, 132, 10, linear(['#FF7E6E', '#DC4450'])) +
    many(5, (i) => line(`M${560 + i * 46} 714V842`, '#B42F48', 3, 'stroke-opacity=".45"')) +
    path('M544 716L580 674H790V716Z', '#FFFFFF') +
    rect(586, 742, 54, 48, 8, '#FFFFFF') +
    rect(592, 748, 42, 36, 5, linear(['#FFF3A0', '#FFC46A'])) +
    rect(672, 742, 54, 100, 8, '#FFFFFF') +
    rect(679, 749, 40, 93, 5, '#3F9FB4') +
    oval(710, 800, 4, 4, '#FFE08A');
  // The dish is drawn upright around its own origin and tilted by -32 as a whole. The two signal
  // arcs are outside that call, in page coordinates, and do not follow if the dish is moved or
  // turned.
  drawing +=
    line('M690 674V628', '#8FA6BE', 8) +
    at(
      path('M-46 -20A52 52 0 0 0 46 -20Q0 -2 -46 -20Z', linear(['#FFFFFF', '#A9C4DC'])) +
        line('M0 -8L12 -44', '#8FA6BE', 4) +
        oval(13, -47, 6, 6, '#F4627A'),
      688,
      616,
      1,
      -32,
    ) +
    line('M714 560q22 4 26 26M722 536q40 6 48 46', '#FFF3A0', 5, 'stroke-opacity=".9"');
  // The disc goes on top of the ice and below the animals, which may then overlap its edge.
  drawing += disc(
    ['#4FB4CC', ['#D9FFF6', 1, 0.4], '#4596BC'],
    ['#FFFFFF', '#E2FAF6'],
    '#7FDCCB',
    ['#9A8CFF', '#4FC9B4'],
    { shade: '#1F5A7E' },
  );
  // polar bear with earmuffs, its cub on its back; a seal
  drawing += at(
    oval(4, 4, 92, 11, '#1F5A7E', 'fill-opacity=".28"') +
      rect(-62, -44, 34, 46, 14, '#E2EEF6') +
      rect(26, -44, 34, 46, 14, '#E2EEF6') +
      path(
        'M-86 -62Q-84 -116 -20 -116Q60 -118 72 -66Q72 -24 0 -22Q-84 -22 -86 -62Z',
        linear(['#FFFFFF', '#DDEBF5']),
      ) +
      rect(-40, -40, 32, 42, 14, '#FFFFFF') +
      rect(48, -42, 32, 44, 14, '#FFFFFF') +
      oval(54, -142, 11, 11, '#fff') +
      oval(100, -140, 11, 11, '#fff') +
      oval(78, -110, 41, 36, linear(['#FFFFFF', '#E9F2F9'])) +
      oval(88, -98, 20, 15, '#F4F8FC') +
      oval(94, -105, 8, 6, '#2F4A66') +
      oval(64, -116, 4.4, 5, '#2F4A66') +
      oval(98, -120, 4.4, 5, '#2F4A66') +
      line('M82 -90Q90 -84 98 -90', '#2F4A66', 3) +
      oval(60, -98, 7, 4, '#FF9EB4', 'fill-opacity=".8"') +
      line('M38 -112Q50 -160 84 -152Q112 -148 118 -116', '#F4627A', 7) +
      oval(38, -108, 13, 16, '#F4627A') +
      oval(-34, -136, 9, 9, '#fff') +
      oval(-4, -138, 9, 9, '#fff') +
      oval(-20, -122, 26, 23, linear(['#FFFFFF', '#E2EEF6'])) +
      oval(-12, -115, 5, 4, '#2F4A66') +
      oval(-28, -124, 3, 3.6, '#2F4A66') +
      oval(-10, -126, 3, 3.6, '#2F4A66'),
    86,
    992,
    0.98,
  );
  // The seal's origin lies on the ground, so scaling never lifts it off the ice. Its highest drawn
  // point, -14, -92, comes out near 654.7, 912.6.
  drawing += at(
    oval(0, 4, 66, 9, '#1F5A7E', 'fill-opacity=".28"') +
      path(
        'M-34 2Q-56 -70 -14 -92Q24 -104 34 -66Q38 -30 74 -12L88 -26L92 4Q60 12 20 4Z',
        linear(['#9AB4CC', '#6F8CAC']),
      ) +
      oval(-8, -56, 5, 6, '#1F3A56') +
      oval(16, -60, 5, 6, '#1F3A56') +
      oval(3, -46, 7, 5, '#1F3A56') +
      line('M-8 -40l-16 2M-8 -36l-14 7M14 -42l16 0M14 -38l14 5', '#E2EEF6', 2.4),
    668,
    1000,
    0.95,
  );
  // The yellow strokes are placed for this pigeon at this size and come after it to lie on top;
  // they have to be moved along with it.
  return drawing + pigeon(562, 898, 1.1, 1) + line('M541 870q-12 6 -16 0M540 870v18', '#FFD24F', 7);
});
