// Stage 17, the haunted house: the ghosts are more afraid than the guests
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
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// The scene is stacked from the sky forwards, and the stacking does real work: walls are drawn
// longer than needed and the ground, added later, covers their lower ends.
page('haunted', () => {
  // Stars are scattered before the moon is added, so its solid disc hides those that land behind
  // it.
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#2E1A5E', ['#5A2F96', 1, 0.3], ['#9A58C4', 1, 0.55], '#E58FB8'])) +
    many(34, () =>
      oval(
        random(WIDTH),
        random(360),
        random(1, 2.4),
        null,
        '#fff',
        `fill-opacity="${round(random(0.4, 0.9))}"`,
      ),
    );
  // a green moon behind the crooked house
  drawing +=
    glow(MIDDLE, 330, 330, '#D9F58A', 0.75) +
    oval(MIDDLE, 330, 192, 192, linear(['#F6FFC4', '#CDEB7E'])) +
    oval(310, 250, 24, 20, '#B9DA6C', 'fill-opacity=".6"') +
    oval(460, 236, 15, 13, '#B9DA6C', 'fill-opacity=".6"') +
    oval(486, 400, 26, 21, '#B9DA6C', 'fill-opacity=".5"');
  // The hill is closed at y 860, well below the ground's upper edge, so its straight base stays
  // hidden.
  drawing += path('M0 640Q150 560 330 620T768 610V860H0Z', '#5A2F8A');
  // A window centred on (x, y). The arch has radius w / 2 and starts at -0.1h, so the real height
  // depends on both sizes: 44 by 68 reaches from 34 below the centre to about 29 above it. The
  // bars stop just inside that arch. r tilts the window to suit a leaning wall.
  const win = (x, y, w, h, r = 0) =>
    at(
      path(
        `M${-w / 2} ${h / 2}V${-h * 0.1}A${w / 2} ${w / 2} 0 0 1 ${w / 2} ${-h * 0.1}V${h / 2}Z`,
        linear(['#FFE98A', '#F99A3C']),
      ) + line(`M0 ${-h * 0.4}V${h / 2}M${-w / 2} ${h * 0.08}H${w / 2}`, '#3A1A5E', 4),
      x,
      y,
      1,
      r,
    );
  // The towers share this wall gradient; the roof gradient below serves the towers and the middle
  // building alike, so a colour change here affects them together.
  const wall = linear(['#4A2580', '#7A3F9E']);
  const roof = linear(['#2A1458', '#43207A']);
  // two towers lean towards the middle
  drawing +=
    path('M16 820L58 404H176L184 820Z', wall) +
    path('M30 412L128 222L210 398Z', roof) +
    line('M128 226V192', '#2A1458', 5) +
    path('M130 192H160L150 202L160 212H130Z', '#F99A3C') +
    win(118, 470, 44, 68, 3) +
    win(70, 600, 38, 60, 4) +
    win(140, 600, 38, 60, 2) +
    win(106, 724, 42, 62, 2);
  // The right tower leans the other way, so its windows take negative tilts where the left tower
  // has positive ones. Wall, roof and windows must keep this order to stay visible.
  drawing +=
    path('M752 820L712 372H590L584 820Z', wall) +
    path('M738 380L640 176L560 366Z', roof) +
    line('M640 180V142', '#2A1458', 5) +
    path('M640 138q-16 -2 -22 12q10 -3 14 2q4 -6 8 -6q4 0 8 6q4 -5 14 -2q-6 -14 -22 -12Z', '#2A1458') +
    win(650, 444, 46, 72, -3) +
    win(620, 584, 38, 60, -3) +
    win(692, 584, 38, 60, -4) +
    win(656, 716, 42, 62, -2);
  // Added after the towers so that it covers their inner edges: it starts at x 170 while the left
  // wall reaches 184. The door is two nested arches, the inner one 10 narrower on each side, which
  // leaves a dark frame. Their horizontal radii, 84 and 74, are half the door widths and must
  // follow any change of width.
  drawing +=
    path('M176 820L170 636Q384 560 598 636L592 820Z', linear(['#6A3896', '#9A5AB0'])) +
    path('M160 646Q384 556 608 646L596 620Q384 534 172 620Z', roof) +
    path('M300 820V710A84 92 0 0 1 468 710V820Z', '#2A1458') +
    path('M310 820V712A74 82 0 0 1 458 712V820Z', linear(['#FFF0A8', '#F9B45E'])) +
    glow(MIDDLE, 640, 220, '#FFE9F6', 0.8, 260);
  // bats in bow ties
  const bat = (x, y, k, r) =>
    at(
      path(
        'M0 -9Q-10 -18 -14 -8Q-34 -26 -54 -4Q-42 -6 -36 4Q-26 -4 -20 6Q-12 0 0 12Q12 0 20 6Q26 -4 36 4Q42 -6 54 -4Q34 -26 14 -8Q10 -18 0 -9Z',
        '#2A1458',
      ) +
        oval(-5, -3, 3, 3.4, '#fff') +
        oval(5, -3, 3, 3.4, '#fff') +
        oval(-4, -2, 1.3, 1.6, '#2A1458') +
        oval(5, -2, 1.3, 1.6, '#2A1458') +
        path('M0 6L-8 1V11ZM0 6L8 1V11Z', '#F99A3C'),
      x,
      y,
      k,
      r,
    );
  // The third value is the scale and the last the tilt. The wings span 108 units, so the first bat
  // is about 119 wide.
  drawing += bat(250, 120, 1.1, -8) + bat(520, 92, 0.9, 10) + bat(226, 226, 0.7, 12) + bat(404, 52, 0.7, 0);
  // ground, crooked path
  drawing +=
    path('M0 812Q384 770 768 812V1152H0Z', linear(['#8A58B4', ['#6A3A9A', 1, 0.4], '#3E1E6E'])) +
    path('M300 800H468Q430 880 620 1152H148Q338 880 300 800Z', linear(['#F0B4D0', '#A66AB8'])) +
    [
      [250, 1070, 46],
      [350, 1116, 50],
      [470, 1072, 44],
      [520, 1130, 40],
    ]
      .map(([x, y, r]) => oval(x, y, r, r * 0.3, '#FFD9EC', 'fill-opacity=".5"'))
      .join('');
  // The shade is given its own opacity of 0.4 here, which the disc calls in the grotto and kitchen
  // scenes leave out.
  drawing += disc(
    ['#E97A2E', ['#FFC46A', 1, 0.4], '#D9622A'],
    ['#FFF3DC', '#FFE0B4'],
    '#F99A3C',
    ['#7A3F9E', '#F99A3C'],
    { shade: '#1E0E3E', opacity: 0.4 },
  );
  // pumpkins
  const pumpkin = (x, y, k, f, mood = 0) =>
    at(
      oval(0, 4, 62, 10, '#1E0E3E', 'fill-opacity=".35"') +
        oval(-32, -34, 30, 37, '#E9702A') +
        oval(32, -34, 30, 37, '#D95F2A') +
        oval(-16, -36, 30, 40, '#F98A3A') +
        oval(16, -36, 30, 40, '#EE7C32') +
        oval(0, -37, 24, 41, '#FF9E4A') +
        path('M-5 -74Q-8 -92 8 -96L14 -90Q4 -86 6 -74Z', '#6DB55A') +
        (mood
          ? oval(-17, -42, 7, 8, '#FFF3A0') + oval(17, -42, 7, 8, '#FFF3A0') + oval(0, -20, 8, 10, '#FFF3A0')
          : path('M-26 -36L-16 -52L-6 -36ZM26 -36L16 -52L6 -36Z', '#FFF3A0') +
            path('M-28 -26Q0 -16 28 -26Q18 0 0 0Q-18 0 -28 -26Z', '#FFF3A0') +
            path('M-6 -21H6V-12H-6Z', '#F98A3A')),
      x,
      y,
      k,
      0,
      f,
    );
  // Arguments are x, y, scale, f and mood. Mood 1 gives round eyes and an open mouth, 0 the
  // triangle eyes and the grin, whose tooth is a patch of pumpkin colour laid over the mouth. The
  // second call passes 0 for f just to reach mood.
  drawing +=
    pumpkin(54, 952, 1.1) +
    pumpkin(150, 976, 0.78, 0, 1) +
    pumpkin(716, 956, 1.1, 1) +
    pumpkin(628, 990, 0.7, 1, 1);
  // two ghosts hold each other tight, a third looks out from behind the tower
  const ghost = (x, y, k, f, more = '') =>
    at(
      path(
        'M-36 40Q-42 -48 0 -56Q42 -48 36 40Q28 28 20 40Q10 52 0 40Q-10 28 -20 40Q-28 52 -36 40Z',
        linear([
          ['#FFFFFF', 1],
          ['#E9DDFB', 0.96],
        ]),
      ) +
        oval(-12, -18, 6, 8, '#4A2580') +
        oval(12, -18, 6, 8, '#4A2580') +
        oval(-10, -21, 2, 2.4, '#fff') +
        oval(14, -21, 2, 2.4, '#fff') +
        line('M-20 -32L-9 -35M20 -32L9 -35', '#4A2580', 3) +
        line('M-8 2q4 -5 8 0t8 0', '#4A2580', 3) +
        oval(-22, -6, 6, 3.6, '#FF9EC4', 'fill-opacity=".8"') +
        oval(22, -6, 6, 3.6, '#FF9EC4', 'fill-opacity=".8"') +
        more,
      x,
      y,
      k,
      0,
      f,
    );
  // Drawn in the ghost's own coordinates and handed over as more, so it is placed, scaled and
  // turned together with its ghost.
  const arm = path('M22 4Q44 -4 56 8Q48 18 26 18Z', '#F4ECFD');
  // The first two stand 54 apart and opposite f values turn them towards each other; the second is
  // painted over the first. The small yellow strokes above them use page coordinates and do not
  // follow if a ghost is moved.
  drawing +=
    ghost(214, 800, 1.08, 0, arm) +
    ghost(268, 810, 0.96, 1, arm) +
    line('M174 726q-10 -6 -8 -16M300 738q10 -6 8 -16M236 716v-14', '#FFF3A0', 4.5) +
    ghost(556, 548, 0.82, 1);
  // The hat is a separate piece added after the pigeon so that it lies on top. It is placed 28 to
  // the left of and 50 above the pigeon's point, and both must be moved together.
  return (
    drawing +
    pigeon(568, 902, 1.12, 1) +
    at(
      path('M-14 0L2 -34L16 0Z', '#2A1458') +
        oval(1, 0, 22, 5, '#2A1458') +
        rect(-10, -9, 22, 5, 0, '#F99A3C'),
      540,
      852,
      0.9,
      -8,
    )
  );
});
