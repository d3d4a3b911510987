// Stage 19, the library: a concert without a sound
import {
  at,
  clip,
  disc,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  MIDDLE,
  note,
  oval,
  page,
  path,
  pigeon,
  random,
  rays,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// Builds the scene as one string of SVG pieces, back to front: wall, window, shelves, lamps,
// floor, tables, disc, owl, book and pigeon. What is appended later covers what came before, so
// the order of the += steps is the depth of the picture. The helpers return strings and leave the
// sum alone; the callback places them and returns it. Sizes and colours of the shelved books come
// from random, the rest sits at fixed coordinates.
page('library', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#8A5238', ['#B4714A', 1, 0.5], '#C98A5E']));
  // tall window with evening light
  drawing +=
    path('M214 800V300A170 190 0 0 1 554 300V800Z', '#6E3E30') +
    path('M228 800V302A156 176 0 0 1 540 302V800Z', linear(['#FFD08A', ['#FFE9B8', 1, 0.4], '#FFF8E2'])) +
    group(
      glow(MIDDLE, 420, 260, '#FFFFFF', 0.95, 300) +
        path('M200 640Q290 560 370 610T560 590V820H200Z', '#F2C98A', 'fill-opacity=".7"') +
        line(
          'M384 120V800M306 150V800M462 150V800M220 330H548M220 500H548M220 660H548',
          '#9A5E42',
          7,
          'stroke-opacity=".55"',
        ),
      clip('M228 800V302A156 176 0 0 1 540 302V800Z'),
    ) +
    glow(MIDDLE, 480, 240, '#FFFDF0', 0.9, 330);
  // shelves to the ceiling
  const cs = ['#E9605E', '#3F9F8C', '#F2B548', '#5B7FD0', '#F7E6C8', '#B97AD0', '#F08A5A', '#7CB86A'];
  const shelf = (f) => {
    // Mirrors a piece for the right-hand shelf. x counts from the outer wall, but a rect wants its
    // left edge, so the width comes off too: x 4 with w 20 stays 4 on the left and becomes WIDTH -
    // 24 on the right.
    const X = (x, w) => (f > 0 ? x : WIDTH - x - w);
    let t =
      rect(X(-10, 226), -10, 226, 830, 0, linear(['#7A4632', '#8E5540'])) +
      rect(X(206, 14), -10, 14, 830, 0, linear(['#C98A5E', '#9A5E42']));
    // Seven boards 116 apart, at y 100 to 796. The lowest is 12 thick and ends at 808, where the
    // floor laid later covers its foot.
    for (let r = 0; r < 7; r++) {
      const y = 100 + r * 116;
      t += rect(X(0, 204), y - 104, 204, 104, 0, '#5E3228', 'fill-opacity=".75"');
      let x = 4;
      // The row ends by width, not by count. From x 186 on no book is tried, and one that would
      // cross 200 breaks off the row: at x 180 a width of 24 gives 204 and stops it, so the books
      // stay inside the 204 wide recess.
      for (let i = 0; x < 186; i++) {
        const w = random(13, 24);
        const h = random(66, 94);
        // Index 8 is the ninth book, so a row of wide books is full before one can lean.
        const lean = i % 9 === 8;
        if (x + w > 200) break;
        // The 8 is the length of cs; a colour added there needs a larger number here to be picked.
        const c = cs[Math.floor(random(8))];
        t += group(
          rect(X(x, w), y - h, w, h, 2.5, c) +
            path(
              `M${round(X(x, w))} ${round(y - h + 12)}h${round(w)}v5h${round(-w)}ZM${round(X(x, w))} ${y - 20}h${round(w)}v4h${round(-w)}Z`,
              '#FFF3D2',
              'fill-opacity=".7"',
            ),
          lean ? `transform="rotate(${f * 7} ${X(x, w)} ${y})"` : '',
        );
        // A book 94 high tilted by 7 degrees swings its top about 11 sideways, towards the next
        // book on both shelves, hence the wide gap.
        x += w + (lean ? 11 : 1.5);
      }
      t += rect(X(-10, 222), y, 222, 12, 3, linear(['#D99A6A', '#A9664A']));
    }
    return t + rect(X(206, 8), 0, 8, 820, 0, '#3E1E20', 'fill-opacity=".18"');
  };
  drawing += shelf(1) + shelf(-1);
  // globes of light
  drawing += [
    [250, 86, 1],
    [518, 86, 1],
  ]
    .map(
      ([x, y]) =>
        line(`M${x} -10V${y - 26}`, '#E9B860', 4) +
        glow(x, y, 90, '#FFE9A8', 0.9) +
        oval(x, y, 27, 27, linear(['#FFFFFF', '#FFE9A8'])) +
        rect(x - 13, y - 32, 26, 9, 4, '#E9B860'),
    )
    .join('');
  // floor with a green carpet
  drawing +=
    rect(0, 806, WIDTH, HEIGHT, 0, linear(['#B4704E', ['#9A5844', 1, 0.4], '#6A3838'])) +
    rays(806, MIDDLE, 560, 96, '#E9A878', 2, 'stroke-opacity=".35"') +
    rect(0, 800, WIDTH, 12, 0, '#D99A6A') +
    path('M262 812H506L690 1152H78Z', linear(['#3F9A82', '#2A6E66'])) +
    path('M276 812H284L126 1152H104ZM484 812H492L664 1152H642Z', '#F2C860');
  // reading tables with green lamps
  const lamp = (x, y, k = 1) =>
    at(
      glow(0, -20, 92, '#FFF0A8', 0.85, 70) +
        oval(0, 0, 27, 7, '#C99238') +
        line('M0 0V-52', '#F2C860', 6) +
        path('M-46 -50Q-40 -84 0 -86Q40 -84 46 -50Z', linear(['#5FC79A', '#2A8A6E'])) +
        line('M-34 -58Q-28 -76 -6 -78', '#C9F2DC', 5, 'stroke-opacity=".8"') +
        oval(0, -50, 46, 6, '#FFF9D2') +
        line('M18 -48v18', '#F2C860', 2.4) +
        oval(18, -28, 3, 3, '#F2C860'),
      x,
      y,
      k,
    );
  // y is the top of a book 15 high, so a pile grows by taking off 15: 809, 794, 779, the first
  // resting on the table top at 824. The pages start 5 in, which leaves a coloured spine.
  const book = (x, y, w, color) => rect(x, y, w, 15, 4, color) + rect(x + 5, y + 3, w - 5, 9, 2, '#FFF8E2');
  drawing +=
    oval(92, 944, 148, 14, '#2E1420', 'fill-opacity=".35"') +
    rect(4, 846, 15, 96, 4, '#7A4632') +
    rect(182, 846, 15, 96, 4, '#8E5540') +
    rect(-20, 824, 232, 24, 8, linear(['#E9AE7C', '#B9744E'])) +
    lamp(62, 824, 1.05) +
    book(112, 809, 78, '#E9605E') +
    book(118, 794, 70, '#5B7FD0') +
    book(110, 779, 76, '#F2B548');
  // The left table mirrored about x 384 by hand: its leg at 4 to 19 returns here at 749 to 764.
  // Change both together. The near end stays free for the owl at 612.
  drawing +=
    oval(676, 944, 148, 14, '#2E1420', 'fill-opacity=".35"') +
    rect(571, 846, 15, 96, 4, '#7A4632') +
    rect(749, 846, 15, 96, 4, '#8E5540') +
    rect(556, 824, 232, 24, 8, linear(['#E9AE7C', '#B9744E'])) +
    lamp(712, 824, 1.05);
  drawing += disc(
    ['#2F7F70', ['#7CCBAE', 1, 0.4], '#27665E'],
    ['#FFFDF2', '#F6EDD2'],
    '#F2C860',
    ['#3F9A82', '#F2C860'],
    { shade: '#2E1420' },
  );
  // the owl on duty asks for silence
  drawing += at(
    path(
      'M-34 -8Q-44 -74 -30 -98L-34 -116L-14 -104Q0 -108 14 -104L34 -116L30 -98Q44 -74 34 -8Q18 4 0 4Q-18 4 -34 -8Z',
      linear(['#C98F6A', '#8E5A4A']),
    ) +
      path('M-22 -8Q-28 -44 0 -50Q28 -44 22 -8Q10 0 0 0Q-10 0 -22 -8Z', '#FFE9CC') +
      line('M-12 -32q6 6 12 0q6 6 12 0M-14 -18q7 6 14 0q7 6 14 0', '#D9A27C', 3) +
      oval(-14, -78, 17, 17, '#FFFDF2') +
      oval(14, -78, 17, 17, '#FFFDF2') +
      oval(-12, -77, 7.5, 8.5, '#4B3048') +
      oval(12, -77, 7.5, 8.5, '#4B3048') +
      oval(-10, -80, 2.6, 2.6, '#fff') +
      oval(14, -80, 2.6, 2.6, '#fff') +
      oval(-14, -78, 18, 18, 'none', 'stroke="#E9B860" stroke-width="3.500"') +
      oval(14, -78, 18, 18, 'none', 'stroke="#E9B860" stroke-width="3.500"') +
      path('M-6 -66H6L0 -54Z', '#F9A83C') +
      path('M-36 -56Q-54 -34 -44 -10Q-32 -18 -30 -40Z', '#8E5A4A') +
      path('M36 -50Q34 -34 6 -46L2 -58Q10 -62 16 -56Q30 -62 36 -50Z', '#8E5A4A'),
    612,
    824,
    0.98,
  );
  // an open book lets the notes out, in silence
  drawing +=
    at(
      path('M0 0Q-30 -16 -62 -6V-40Q-30 -50 0 -34Q30 -50 62 -40V-6Q30 -16 0 0Z', '#FFFDF2') +
        line(
          'M0 -34V0M-50 -30Q-30 -36 -10 -28M-50 -20Q-30 -26 -10 -18M50 -30Q30 -36 10 -28M50 -20Q30 -26 10 -18',
          '#E0C9A8',
          2.6,
        ),
      236,
      560,
      0.8,
      -8,
    ) +
    [
      [214, 470, 0.8, '#FFF9E2'],
      [262, 424, 1, '#FFE08A'],
      [226, 360, 0.9, '#FFF9E2'],
      [274, 316, 0.7, '#FFE08A'],
    ]
      .map(
        ([x, y, k, color], i) =>
          note(x, y, k, '#B4603E', i % 2 ? 10 : -10) + note(x - 2, y - 2, k, color, i % 2 ? 10 : -10),
      )
      .join('');
  // Goes in last, above the pile of books whose top edge is at 779; if the pile moves, the pigeon
  // has to follow.
  return drawing + pigeon(160, 780, 1.05);
});
