// Open sky: loading, transition covers, quiet dialogs.
import {
  cloud,
  glow,
  group,
  HEIGHT,
  linear,
  many,
  oval,
  path,
  random,
  rect,
  round,
  star,
  WIDTH,
} from '../../brush.mjs';
import { page } from './page.mjs';

page('sky', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#8EA9FA', ['#B7A8FB', 1, 0.28], ['#F0B9E9', 1, 0.55], ['#FFCFD6', 1, 0.76], '#FFEBCF']),
  );
  // the rays fade out at the upper edge, whose last row goes on above on long phones
  const ray = linear(
    [['#fff', 0], '#fff'],
    'gradientUnits="userSpaceOnUse" x1="0" y1="-520" x2="0" y2="-360"',
  );
  // The gradient of the rays is measured inside this moved group, so its y of -520 is the top of
  // the page and -360 is page height 160.
  drawing +=
    group(
      many(18, (i) => {
        // Rays stand 20 degrees apart, and each is 0.2 radians wide, about 11.5 degrees, which
        // leaves gaps of about 8.5.
        const a = (i * Math.PI) / 9;
        const b = 0.1;
        return path(
          `M0 0L${round(1100 * Math.cos(a - b))} ${round(1100 * Math.sin(a - b))}L${round(1100 * Math.cos(a + b))} ${round(1100 * Math.sin(a + b))}Z`,
          ray,
        );
      }),
      'transform="translate(384 520)" opacity=".13"',
    ) + glow(384, 520, 430, '#FFF7E6', 0.9, 470);
  // The radii shrink by 19 while the strokes are 20 wide, so neighbouring bands overlap by one
  // unit and no sky shows between them. These are full circles; the cloud banks drawn later cover
  // their lower part.
  drawing += [
    ['#FF9EC4', 0],
    ['#FFC79A', 1],
    ['#FFE79C', 2],
    ['#AEEBD2', 3],
    ['#A6D2FF', 4],
    ['#C9B2FF', 5],
  ]
    .map(([color, i]) =>
      oval(
        384,
        900,
        520 - i * 19,
        520 - i * 19,
        'none',
        `stroke="${color}" stroke-width="20" stroke-opacity=".42"`,
      ),
    )
    .join('');
  drawing += many(40, () =>
    star(random(WIDTH), random(560), random(3, 9), '#fff', round(random(0.45, 0.95))),
  );
  drawing +=
    cloud(120, 250, 1.1, '#fff', 0.55) +
    cloud(640, 190, 1.3, '#fff', 0.5) +
    cloud(700, 430, 1, '#fff', 0.5) +
    cloud(60, 520, 1.2, '#fff', 0.5);
  for (const [y, c, a, k] of [
    [880, '#FFD9EA', 0.9, 9],
    [950, '#FFE9F1', 0.95, 8],
    [1040, '#FFFFFF', 1, 7],
  ]) {
    // The opacity belongs to the whole bank, not to its puffs, so overlapping puffs don't show as
    // darker patches. One puff more than k puts one near each page edge, and the rectangle fills
    // everything below.
    drawing += group(
      many(k + 1, (i) =>
        oval((i * WIDTH) / k + random(-20, 20), y + random(-16, 22), random(62, 96), null, c),
      ) + rect(0, y + 20, WIDTH, HEIGHT, 0, c),
      `opacity="${a}"`,
    );
  }
  return (
    drawing +
    rect(
      0,
      1010,
      WIDTH,
      142,
      0,
      linear([
        ['#FFD3E4', 0],
        ['#FFC3DC', 0.75],
      ]),
    )
  );
});
