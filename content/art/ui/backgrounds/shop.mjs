// The shop: awning above, calm wall for the goods.
import { glow, HEIGHT, linear, many, path, rect, WIDTH } from '../../brush.mjs';
import { page } from './page.mjs';

page('shop', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#D9F3EC', ['#E6F4F4', 1, 0.4], ['#FDEDF1', 1, 0.8], '#FBDDE9']),
  );
  // Diamonds sit on every second square of a 40-unit grid, like the fields of a chessboard. The
  // others return an empty string, so the joined markup stays valid.
  drawing += many(20, (i) =>
    many(30, (j) =>
      (i + j) % 2
        ? ''
        : path(`M${i * 40 + 20} ${j * 40 + 2}l18 18l-18 18l-18 -18Z`, '#fff', 'fill-opacity=".3"'),
    ),
  );
  drawing += glow(384, 560, 460, '#FFFFFF', 0.75, 560);
  const k = 12;
  const w = WIDTH / k;
  const cs = [
    ['#FF9DC2', '#F77BAC'],
    ['#FFFFFF', '#FBE3EC'],
  ];
  // The arc runs from right to left with sweep flag 1, which makes it bulge downwards: each strip
  // hangs to 196 at its sides and to 226 in its middle. The fill below repeats this outline, so
  // both must change together.
  drawing += many(k, (i) =>
    path(
      `M${i * w} 0H${(i + 1) * w}V196A${w / 2} 30 0 0 1 ${i * w} 196Z`,
      '#5F3A78',
      'fill-opacity=".13" transform="translate(0 12)"',
    ),
  );
  drawing += many(
    k,
    (i) =>
      path(`M${i * w} 0H${(i + 1) * w}V196A${w / 2} 30 0 0 1 ${i * w} 196Z`, linear(cs[i % 2])) +
      path(
        `M${i * w} 176H${(i + 1) * w}V196A${w / 2} 30 0 0 1 ${i * w} 196Z`,
        i % 2 ? '#F6CFDD' : '#EE6A9F',
        'fill-opacity=".55"',
      ),
  );
  drawing +=
    rect(
      0,
      0,
      WIDTH,
      60,
      0,
      linear([
        ['#A6437F', 0.25],
        ['#A6437F', 0],
      ]),
    ) + rect(0, 172, WIDTH, 5, 0, '#fff', 'fill-opacity=".5"');
  // The lighter board comes second because it overlaps the top of the counter front by 6 units and
  // hides its edge.
  drawing +=
    rect(0, 1060, WIDTH, 92, 0, linear(['#FFE9C9', '#F3C08C'])) +
    rect(0, 1052, WIDTH, 14, 5, linear(['#FFF6E4', '#F8D3A6']));
  return drawing;
});
