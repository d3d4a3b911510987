// Stage 28, the moon: rehearsal without weight, the shoes have left already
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

// Paints the scene back to front into one string: starry sky, Earth, rocket, cheese-coloured
// ground with craters and footprints, disc, then rabbits, shoes and pigeon. The figures are drawn
// around their own origin by rabbit and shoe and set in place through at, while shadows and motion
// streaks are given in page coordinates beside them. Moving a figure therefore means moving its
// extras by hand. Only the small stars are random.
page('moon', () => {
  // The small stars keep to the top 640, and the ground laid later starts below that, so none is
  // wasted behind it.
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#10123E', ['#262A70', 1, 0.35], ['#5A5AB0', 1, 0.62], '#9A90D0'])) +
    many(90, () =>
      oval(
        random(WIDTH),
        random(640),
        random(0.9, 2.6),
        null,
        '#fff',
        `fill-opacity="${round(random(0.35, 1))}"`,
      ),
    ) +
    [
      [96, 110, 15],
      [640, 420, 13],
      [250, 44, 10],
      [710, 60, 12],
      [60, 420, 10],
    ]
      .map(([x, y, r]) => star(x, y, r, '#FFF6C8'))
      .join('');
  // the Earth, with one small light on it
  const earth = clip('M556 190m-104 0a104 104 0 1 0 208 0a104 104 0 1 0 -208 0');
  // Land, clouds and shade run past the rim and are cut by the clip, a circle with the same centre
  // 556, 190 and radius 104 as the blue disc; change these together. The small light comes after
  // the group, so the shade ovals do not dim it.
  drawing +=
    glow(556, 190, 190, '#8FD4FF', 0.7) +
    oval(556, 190, 104, 104, linear(['#7FD0FF', '#3F84E4'])) +
    group(
      path('M470 130Q500 96 548 104Q580 120 556 150Q520 160 516 190Q486 200 470 130Z', '#8FDC9A') +
        path('M580 170Q640 150 664 196Q650 250 610 262Q586 230 592 210Q570 200 580 170Z', '#8FDC9A') +
        path('M490 236Q520 220 540 250Q530 284 510 290Q480 270 490 236Z', '#8FDC9A') +
        line('M440 170q50 -16 90 2t80 -10M460 226q60 16 120 0t100 8', '#fff', 9, 'stroke-opacity=".75"') +
        oval(600, 230, 110, 120, '#1F3A94', 'fill-opacity=".22"') +
        oval(520, 150, 60, 54, '#fff', 'fill-opacity=".16"'),
      earth,
    ) +
    glow(540, 132, 20, '#FFF3A0', 1) +
    oval(540, 132, 3.6, 3.6, '#fff');
  // rocket, left
  drawing += at(
    path('M-30 60Q-64 84 -60 128L-28 108ZM30 60Q64 84 60 128L28 108Z', linear(['#FF7E8E', '#D9435E'])) +
      path(
        'M0 -120Q52 -50 36 100H-36Q-52 -50 0 -120Z',
        linear(['#FFFFFF', ['#FFFFFF', 1, 0.45], '#CFD0EE'], 'right'),
      ) +
      path('M0 -120Q30 -80 38 -40H-38Q-30 -80 0 -120Z', linear(['#FF9EAA', '#E0506A'])) +
      oval(0, 2, 23, 23, '#C9CBEA') +
      oval(0, 1, 17, 17, linear(['#8FE0F4', '#4F9EE0'])) +
      oval(-5, -5, 5, 5, '#fff', 'fill-opacity=".8"') +
      line('M-36 66Q0 78 36 66', '#FFC24E', 7) +
      rect(-26, 100, 52, 14, 5, '#7A7AB8') +
      line('M-42 114L-62 152M42 114L62 152', '#C9CBEA', 8) +
      rect(-78, 148, 32, 9, 4, '#C9CBEA') +
      rect(46, 148, 32, 9, 4, '#C9CBEA'),
    108,
    646,
    1.28,
    -4,
  );
  // ground like a cake of cheese
  drawing +=
    path('M0 812Q160 742 384 782T768 782V1152H0Z', linear(['#FFF3C8', ['#FBE3A4', 1, 0.3], '#D9A886'])) +
    path('M0 812Q160 742 384 782T768 782', 'none', 'stroke="#FFFFFF" stroke-width="6" stroke-opacity=".9"') +
    glow(MIDDLE, 560, 270, '#E6E0FF', 0.6, 320);
  // The darker hollow is shifted down by 0.3 of b and is 0.7 of b high, so it meets the outer rim
  // at the bottom: with b 15 it lies 4.5 lower, reaches 10.5 and ends at y + 15. The sweep flag 0
  // takes the arc through the lower half, which lights the near rim.
  drawing += [
    [84, 880, 66, 15],
    [690, 868, 74, 16],
    [590, 812, 40, 8],
    [120, 1070, 96, 24],
    [640, 1084, 110, 27],
    [384, 1110, 70, 16],
    [250, 822, 34, 7],
  ]
    .map(
      ([x, y, a, b]) =>
        oval(x, y, a, b, '#E0B27E', 'fill-opacity=".7"') +
        oval(x, y + b * 0.3, a * 0.88, b * 0.7, '#C9946E', 'fill-opacity=".45"') +
        path(
          `M${x - a} ${y}A${a} ${b} 0 0 0 ${x + a} ${y}`,
          'none',
          'stroke="#FFF9E2" stroke-width="5" stroke-opacity=".9"',
        ),
    )
    .join('');
  // Footprints climb to the right from 470, 1010 to 710, 874, odd ones set 12 lower as the other
  // foot. They shrink with distance; the height 5 - i * 0.3 would turn negative from index 17.
  drawing += many(9, (i) =>
    oval(
      470 + i * 30,
      1010 - i * 17 + (i % 2 ? 12 : 0),
      9 - i * 0.5,
      5 - i * 0.3,
      '#C9946E',
      'fill-opacity=".6"',
    ),
  );
  drawing += disc(
    ['#8E86D8', ['#D9D4FF', 1, 0.4], '#7A72C4'],
    ['#FFFFFF', '#EEEBFF'],
    '#B4A8F0',
    ['#FFC24E', '#8E86D8', '#FF9EB4'],
    { shade: '#8A5A5E' },
  );
  // rabbits in helmets: one pounds pancakes, one takes off
  const rabbit = (x, y, k, f, r = 0, more = '') =>
    at(
      oval(-12, 0, 15, 8, '#E3E0F4') +
        oval(12, 0, 15, 8, '#E3E0F4') +
        path('M-25 -2Q-30 -46 0 -48Q30 -46 25 -2Z', linear(['#FFFFFF', '#E3E0F4'])) +
        rect(-18, -34, 36, 22, 6, '#8FC4FF') +
        oval(-8, -23, 4, 4, '#F4627A') +
        oval(5, -23, 4, 4, '#FFD24F') +
        more +
        path('M-16 -84Q-30 -140 -14 -142Q0 -138 -4 -88ZM16 -84Q30 -140 14 -142Q0 -138 4 -88Z', '#FFFFFF') +
        path('M-14 -94Q-20 -130 -13 -132Q-6 -128 -8 -94ZM14 -94Q20 -130 13 -132Q6 -128 8 -94Z', '#FFB4C8') +
        oval(0, -70, 30, 26, '#FFFFFF') +
        oval(-11, -72, 4, 5.4, '#3A3560') +
        oval(11, -72, 4, 5.4, '#3A3560') +
        oval(-10, -74, 1.4, 1.6, '#fff') +
        oval(12, -74, 1.4, 1.6, '#fff') +
        oval(0, -64, 3.4, 2.4, '#F4798A') +
        oval(-19, -62, 5, 3, '#FF9EB4', 'fill-opacity=".8"') +
        oval(19, -62, 5, 3, '#FF9EB4', 'fill-opacity=".8"') +
        oval(0, -84, 47, 66, '#BFE6FF', 'fill-opacity=".3"') +
        oval(0, -84, 47, 66, 'none', 'stroke="#FFFFFF" stroke-width="4"') +
        line('M-32 -112Q-24 -134 -6 -142', '#fff', 6, 'stroke-opacity=".9"'),
      x,
      y,
      k,
      r,
      f,
    );
  // rabbit takes f before r but hands them to at the other way round, so 1 is the flag and 0 the
  // turn. The arm passed as more goes in between body and head and ends up under the helmet.
  // Mallet and mortar are separate pieces, since the mallet has a tilt of its own.
  drawing +=
    oval(690, 976, 52, 9, '#8A5A5E', 'fill-opacity=".3"') +
    rabbit(700, 974, 1.02, 1, 0, line('M22 -30Q44 -40 56 -62', '#fff', 13)) +
    at(
      line('M0 -74V-6', '#B9744E', 10) + rect(-27, -96, 54, 28, 9, linear(['#E9B47E', '#C4824E'])),
      636,
      926,
      0.9,
      -20,
    ) +
    oval(612, 980, 44, 9, '#8A5A5E', 'fill-opacity=".3"') +
    path('M572 930H652L640 984H584Z', linear(['#C98F5E', '#9A5E42'])) +
    oval(612, 930, 40, 10, '#E9B47E') +
    oval(612, 928, 31, 7, '#FFE9B0');
  // No ground shadow here, which makes this rabbit float. The streaks below it are not part of the
  // figure and do not turn with its -16.
  drawing +=
    rabbit(238, 480, 0.8, 0, -16) +
    line('M206 540q-8 24 2 44M232 552q-4 20 4 36', '#fff', 4, 'stroke-opacity=".6"');
  // shoes on their way home; the pigeon in a jar
  const shoe = (x, y, k, r, color, d) =>
    at(
      path('M-30 6V-22H-8Q0 -6 26 -4Q36 0 34 12H-30Z', color) +
        rect(-32, 10, 68, 8, 4, '#fff') +
        line('M-6 -14l10 -6M4 -8l9 -7', '#fff', 3.4) +
        oval(-20, -12, 5, 5, d),
      x,
      y,
      k,
      r,
    );
  // The first two shoes share their colours and make a pair, with the streaks hanging below them;
  // the third is a single one in green.
  drawing +=
    shoe(304, 216, 0.85, -24, '#F4718E', '#FFE08A') +
    shoe(200, 262, 0.85, 30, '#F4718E', '#FFE08A') +
    line('M268 258q-10 14 -4 30M176 306q-4 14 4 26', '#fff', 3.6, 'stroke-opacity=".6"') +
    shoe(566, 560, 0.7, -10, '#7ED0B4', '#FFFFFF');
  // The jar is a see-through oval laid over the pigeon. Put before it, the glass would lie behind
  // the bird.
  return (
    drawing +
    pigeon(132, 960, 1.1) +
    oval(158, 920, 26, 25, '#BFE6FF', 'fill-opacity=".35"') +
    oval(158, 920, 26, 25, 'none', 'stroke="#FFFFFF" stroke-width="3.500"') +
    line('M142 910q5 -9 14 -11', '#fff', 4)
  );
});
