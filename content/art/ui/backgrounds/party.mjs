// The festive night behind whatever has been won: its light stands where the card lies.
import {
  glow,
  HEIGHT,
  line,
  linear,
  many,
  oval,
  path,
  radial,
  random,
  rect,
  round,
  star,
  WIDTH,
} from '../../brush.mjs';
import { page } from './page.mjs';

const CARD = { x: 384, y: 430 };
const BULBS = ['#FFE9A8', '#FFB3D6', '#FFF4D2', '#BFE9FF'];
const PAPER = ['#FF8FC4', '#FFD56E', '#8FE3FF', '#C9A8FF', '#9FF0CF'];

/** A light out of focus: a pale disc with a bright rim. */
const blur = (x, y, r, color, opacity) =>
  oval(
    x,
    y,
    r,
    r,
    radial([
      [color, 0.5],
      [color, 0.62, 0.78],
      [color, 1, 0.94],
      [color, 0],
    ]),
    `opacity="${round(opacity * 10) / 10 || 0.1}"`,
  );

/** Several beams on top of one another, which makes its edges soft. */
const beam = (x, to, wide, color, opacity) =>
  [1, 0.84, 0.68, 0.5]
    .map((share) => [10 * share, wide * share])
    .map(([top, foot]) =>
      path(
        `M${round(x - top)} -60L${round(to - foot)} 980H${round(to + foot)}L${round(x + top)} -60Z`,
        linear([
          // the uppermost row goes on above, straight up
          [color, 0, 0.06],
          [color, opacity, 0.2],
          [color, opacity * 0.5, 0.5],
          [color, 0],
        ]),
      ),
    )
    .join('');

/** Bulbs on a string between two hooks, with a cord up to the ceiling. */
const swag = (from, to, y, sag) => {
  const mid = (from + to) / 2;
  const at = (t) => [
    (1 - t) ** 2 * from + 2 * t * (1 - t) * mid + t ** 2 * to,
    (1 - t) ** 2 * y + 2 * t * (1 - t) * (y + 2 * sag) + t ** 2 * y,
  ];
  return (
    line(`M${from} ${y}Q${mid} ${y + 2 * sag} ${to} ${y}`, '#D9A9E8', 2.4, 'stroke-opacity=".7"') +
    many(8, (i) => {
      const [x, top] = at((i + 0.5) / 8);
      const color = BULBS[i % BULBS.length];
      return (
        glow(x, top + 11, 30, color, 0.6) +
        rect(x - 3, top - 1, 6, 6, 1.5, '#B98AD6') +
        oval(x, top + 11, 6, 7.5, '#FFFDF2')
      );
    })
  );
};

page('party', () => {
  let drawing =
    rect(
      0,
      0,
      WIDTH,
      HEIGHT,
      0,
      linear(['#2C1560', ['#54268E', 1, 0.2], ['#8A3A9E', 1, 0.4], ['#5E2889', 1, 0.62], '#2B1352']),
    ) +
    glow(CARD.x, CARD.y, 470, '#FF8FCB', 0.62) +
    glow(CARD.x, CARD.y, 300, '#FFD9A0', 0.6);
  drawing +=
    beam(40, 560, 130, '#9FD8FF', 0.12) +
    beam(728, 208, 130, '#FFA9E0', 0.12) +
    beam(210, 330, 110, '#FFE6B0', 0.09) +
    beam(558, 438, 110, '#D3B8FF', 0.11);
  drawing += many(60, () =>
    oval(
      random(WIDTH),
      random(620),
      random(0.8, 2),
      null,
      '#fff',
      `fill-opacity="${round(random(0.3, 0.8))}"`,
    ),
  );
  // lights out of focus, more and larger ones towards the edges
  drawing += many(34, (i) => {
    const side = i % 2 ? 1 : -1;
    const x = CARD.x + side * random(150, 350);
    const y = random(230, 1080);
    return blur(x, y, random(9, 34), BULBS[i % BULBS.length], random(0.1, 0.34));
  });
  drawing += many(16, (i) =>
    blur(
      (i + 0.5) * 48 + random(-14, 14),
      random(1000, 1096),
      random(20, 42),
      PAPER[i % 5],
      random(0.16, 0.4),
    ),
  );
  drawing += many(26, (i) => {
    const x = CARD.x + (i % 2 ? 1 : -1) * random(170, 350);
    const y = random(190, 900);
    const turn = round(random(-60, 60));
    return rect(
      -5,
      -3,
      random(8, 13),
      random(5, 7),
      1.5,
      PAPER[i % 5],
      `fill-opacity=".75" transform="translate(${round(x)} ${round(y)}) rotate(${turn})"`,
    );
  });
  drawing += many(9, (i) =>
    star(CARD.x + (i % 2 ? 1 : -1) * random(180, 330), random(200, 800), random(6, 13), '#FFF3CF', 0.85),
  );
  // the strings hang from cords, which go on above on longer phones
  const hooks = [-48, 168, 384, 600, 816];
  drawing += hooks.map((x) => line(`M${x} -4V86`, '#D9A9E8', 2.4, 'stroke-opacity=".7"')).join('');
  drawing += hooks
    .slice(1)
    .map((x, i) => swag(hooks[i], x, 86, 34))
    .join('');
  drawing += hooks.map((x) => glow(x, 86, 26, '#FFE08A', 0.6) + star(x, 86, 13, '#FFEFB8')).join('');
  return drawing;
});
