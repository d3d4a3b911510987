// Stage 13, the aquarium: penguins queue for an autograph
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
  once,
  oval,
  page,
  path,
  pigeon,
  rays,
  rect,
  star,
  WIDTH,
  whale,
} from './brush.mjs';

// The callback returns one string of SVG. What is added later covers what came before, so the
// steps run from the back to the front: water, light, plants, fish, tunnel, floor, stage,
// penguins. Moving a step changes what hides what.
page('aquarium', () => {
  // A stop is a plain colour, or a list of colour, opacity and offset.
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#0C4F8E', ['#1483B4', 1, 0.26], ['#35B9C8', 1, 0.5], ['#A6EBE2', 1, 0.72], '#D9F7EF']),
  );
  drawing +=
    group(
      many(9, (i) => {
        const x = 60 + i * 84;
        // The foot moves away from MIDDLE by 0.9 of the shaft's distance to it, so the shafts fan
        // out to both sides. Each widens from 34 at the top to 112 at y 820.
        return path(
          `M${x - 14} -10L${x + (x - MIDDLE) * 0.9 - 62} 820H${x + (x - MIDDLE) * 0.9 + 50}L${x + 20} -10Z`,
          linear([
            ['#FFFFFF', 0.34],
            ['#FFFFFF', 0.12, 0.5],
            ['#FFFFFF', 0],
          ]),
        );
      }),
      'opacity=".8"',
    ) + glow(MIDDLE, 470, 330, '#E6FFF8', 0.85, 380);
  // behind the glass: corals, weed, fish, the whale
  const weed = (x, h, color, f = 1) =>
    path(
      `M${x - 8} 800Q${x - 26 * f} ${800 - h * 0.3} ${x} ${800 - h * 0.55}T${x + 4 * f} ${800 - h}Q${x + 26 * f} ${800 - h * 0.7} ${x + 12} ${800 - h * 0.45}T${x + 12} 800Z`,
      color,
    );
  // Entries are x, height and colour. The index decides the bend, so neighbours sway opposite
  // ways: the second, with f = 1, has its tip at 62 + 4 = 66 and 800 - 330 = 470.
  drawing += [
    [24, 250, '#1E9C94'],
    [62, 330, '#2BB39C'],
    [110, 210, '#57CFA8'],
    [150, 150, '#2BB39C'],
    [744, 260, '#1E9C94'],
    [704, 340, '#2BB39C'],
    [656, 220, '#57CFA8'],
    [616, 150, '#2BB39C'],
  ]
    .map(([x, h, color], i) => weed(x, h, color, i % 2 ? 1 : -1))
    .join('');
  // The root is at 0, 0 and the branches grow towards negative y, so x and y say where the coral
  // stands.
  const coral = (x, y, k, color, f) =>
    at(
      line(
        'M0 0V-44M0 -18Q-26 -24 -28 -54M0 -30Q24 -34 26 -66M-24 -40Q-40 -46 -42 -62M22 -48Q38 -54 40 -72M0 -44Q-8 -62 -4 -78',
        color,
        13,
      ),
      x,
      y,
      k,
      0,
      f,
    );
  // The roots at 806 end under the white edge from 800 to 812 that is drawn later with the floor,
  // which hides them.
  drawing +=
    coral(70, 806, 1.15, '#FF8FA8') +
    coral(196, 806, 0.72, '#FFC46A', 1) +
    coral(700, 806, 1.1, '#FF9E7E', 1) +
    coral(582, 806, 0.7, '#E58CE0');
  // The shape is drawn around its own middle. What once returns is called with x, y, scale and
  // rotation, then attributes and the last switch.
  const fish = once(
    path('M-22 0Q-6 -17 16 -9Q24 -5 26 0Q24 5 16 9Q-6 17 -22 0Z', '#FFD65E') +
      path('M-18 0L-36 -13Q-30 0 -36 13Z', '#F9A83C') +
      path('M2 -12Q8 0 2 12L-5 12Q1 0 -5 -12Z', '#fff', 'fill-opacity=".9"') +
      oval(16, -3, 2.6, 2.6, '#3A3560'),
  );
  const pink = once(
    path('M-18 0Q-4 -20 14 -10Q22 -4 22 0Q22 4 14 10Q-4 20 -18 0Z', '#FF94B4') +
      path('M-14 0L-30 -12Q-24 0 -30 12Z', '#F0688E') +
      oval(13, -3, 2.6, 2.6, '#3A3560'),
  );
  // The bubbles climb 13 at a time, from y 100 to 22. They drift 9 to the right at each step, and
  // the sine sways them by up to 14 either way.
  drawing +=
    whale(520, 158, 1.7, 0, ['#2E78CC', '#CDEEFA', '#123A78']) +
    many(7, (i) =>
      oval(
        400 + i * 9 + 14 * Math.sin(i),
        100 - i * 13,
        4 + ((i * 5) % 5),
        null,
        'none',
        'stroke="#fff" stroke-width="2.500" stroke-opacity=".8"',
      ),
    );
  // The first list spreads straight into fish, so its entries must keep the order of the
  // arguments. The pink ones pass an empty string for the attributes just to reach the argument
  // after it. The last school is smaller and paler, so it looks further away.
  drawing +=
    [
      [120, 330, 1, 6],
      [172, 372, 0.8, 6],
      [98, 396, 0.7, 6],
      [206, 320, 0.6, 6],
    ]
      .map((a) => fish(...a))
      .join('') +
    [
      [640, 430, 1, -4],
      [690, 466, 0.8, -4],
      [604, 476, 0.7, -4],
    ]
      .map(([x, y, k, r]) => pink(x, y, k, r, '', 1))
      .join('') +
    [
      [240, 210, 0.55],
      [268, 232, 0.5],
      [222, 240, 0.5],
      [250, 258, 0.45],
      [286, 206, 0.42],
    ]
      .map(([x, y, k]) => fish(x, y, k, -8, 'opacity=".75"'))
      .join('');
  // The tentacles come first, so that the bell covers their upper ends.
  const jelly = (x, y, k, color) =>
    at(
      line(
        'M-16 4q-8 18 0 34t-2 30M-5 6q6 18 0 36t2 30M7 6q-6 18 1 34t-2 34M17 4q8 16 0 32t4 28',
        color,
        3,
        'stroke-opacity=".75"',
      ) +
        path(
          'M-28 6Q-28 -28 0 -30Q28 -28 28 6Q21 12 14 6Q7 12 0 6Q-7 12 -14 6Q-21 12 -28 6Z',
          linear([
            ['#FFFFFF', 0.95],
            [color, 0.9],
          ]),
        ),
      x,
      y,
      k,
    );
  drawing += jelly(84, 180, 1, '#E5B4FF') + jelly(150, 96, 0.7, '#FFB4D6') + jelly(700, 310, 0.85, '#BDE0FF');
  // ribs of the glass tunnel
  drawing += [
    [352, 16],
    [300, 9],
  ]
    .map(([r, w], i) =>
      line(
        `M${MIDDLE - r - 30} 812V${330 - i * 30}A${r + 30} ${r - 70} 0 0 1 ${MIDDLE + r + 30} ${330 - i * 30}V812`,
        i ? '#FFFFFF' : '#0D4A80',
        w,
        `stroke-opacity="${i ? 0.32 : 0.5}"`,
      ),
    )
    .join('');
  // floor, blocks of ice
  drawing +=
    rect(0, 806, WIDTH, HEIGHT, 0, linear(['#DDF7F6', ['#A9DDEA', 1, 0.4], '#5DA6CC'])) +
    rect(0, 800, WIDTH, 12, 0, '#FFFFFF') +
    rays(812, MIDDLE, 560, 130, '#fff', 2, 'stroke-opacity=".6"') +
    path(
      'M250 812H518L640 1152H128Z',
      linear([
        ['#FFFFFF', 0.65],
        ['#FFFFFF', 0],
      ]),
    );
  // x and y are the top left, and the block ends at y + h. Body and lid share the corners made
  // with 14, 16 and 10, so change these in both paths or the lid no longer fits. The shadow comes
  // first to stay below the block.
  const ice = (x, y, w, h) =>
    oval(x + w / 2, y + h, w * 0.6, 12, '#2A6C9E', 'fill-opacity=".25"') +
    path(
      `M${x} ${y + 14}L${x + 16} ${y}H${x + w - 10}L${x + w} ${y + 14}V${y + h}H${x}Z`,
      linear(['#E9FAFF', '#9CD3EE']),
    ) +
    path(`M${x} ${y + 14}L${x + 16} ${y}H${x + w - 10}L${x + w} ${y + 14}Z`, '#FFFFFF') +
    line(`M${x + 14} ${y + 30}V${y + h * 0.6}`, '#fff', 5, 'stroke-opacity=".8"');
  // The low blocks come after the tall one on their side and cover it where they overlap, on the
  // left from 74 to 84.
  drawing +=
    ice(-20, 770, 104, 170) + ice(74, 842, 92, 100) + ice(690, 770, 104, 170) + ice(606, 842, 94, 100);
  drawing += disc(
    ['#3E9FCB', ['#BDF1F4', 1, 0.4], '#3A86C0'],
    ['#FFFFFF', '#DDF7FB'],
    '#5CC4DC',
    ['#FFC46A', '#5CC4DC', '#FF94B4'],
    { shade: '#1C5486' },
  );
  // The feet are at 0, 0, so x and y say where it stands, and it is about 93 tall at scale 1. With
  // a board, the wing is drawn after it and seems to hold it; without one, the wing hangs down as
  // on the other side.
  const penguin = (x, y, k, f, tie, board) =>
    at(
      oval(-10, 0, 12, 5, '#F9A83C') +
        oval(10, 0, 12, 5, '#F9A83C') +
        path(
          'M-27 -8Q-34 -60 -20 -82Q0 -104 20 -82Q34 -60 27 -8Q14 2 0 2Q-14 2 -27 -8Z',
          linear(['#35417E', '#27306A']),
        ) +
        path('M-18 -8Q-24 -44 -14 -58Q0 -66 14 -58Q24 -44 18 -8Q8 -1 0 -1Q-8 -1 -18 -8Z', '#FFFFFF') +
        oval(-8, -70, 9, 10, '#fff') +
        oval(8, -70, 9, 10, '#fff') +
        oval(-6, -70, 2.7, 3.3, '#2A2A55') +
        oval(7, -70, 2.7, 3.3, '#2A2A55') +
        path('M-5 -64H7L1 -56Z', '#F9A83C') +
        oval(-14, -61, 4, 2.6, '#FF9EB4', 'fill-opacity=".8"') +
        oval(15, -61, 4, 2.6, '#FF9EB4', 'fill-opacity=".8"') +
        path('M0 -48L-11 -54V-42ZM0 -48L11 -54V-42Z', tie) +
        path('M-26 -52Q-42 -34 -36 -20Q-26 -26 -23 -38Z', '#27306A') +
        (board
          ? rect(18, -50, 32, 38, 4, '#FFFDF2') +
            star(34, -31, 11, '#F7B93C') +
            path('M25 -50Q40 -36 38 -24Q28 -26 22 -38Z', '#27306A')
          : path('M26 -52Q42 -34 36 -20Q26 -26 23 -38Z', '#27306A')),
      x,
      y,
      k,
      0,
      f,
    );
  // The first four stand on the ice: their y of 772 and 844 is 2 below the tops of the blocks at
  // 770 and 842. Move block and penguin together. The last two stand lower, on the floor, and the
  // one at 204 has no board.
  drawing +=
    penguin(30, 772, 1.06, 0, '#F4627A', 1) +
    penguin(118, 844, 1, 0, '#FFC46A', 1) +
    penguin(734, 772, 1.06, 1, '#8F7BE8', 1) +
    penguin(652, 844, 1, 1, '#5CC4DC', 1) +
    penguin(204, 976, 0.86, 0, '#8F7BE8') +
    penguin(572, 980, 0.86, 1, '#F4627A', 1);
  // Comes last, so nothing covers the pigeon.
  return drawing + pigeon(238, 888, 1.1, 0, ['#F4F1FF', '#B9BEE6', '#7F8CC8']);
});
