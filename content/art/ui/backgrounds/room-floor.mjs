// The floor of the idol's stage room.
import {
  glow,
  HEIGHT,
  line,
  linear,
  many,
  oval,
  path,
  radial,
  rect,
  round,
  star,
  WIDTH,
} from '../../brush.mjs';
import { page } from './page.mjs';

// Nothing here is random, so the seed has no effect. `y0` is where the floor meets the wall, and
// `vx`, `vy` the point towards which the boards run.
page('room-floor', () => {
  const y0 = 840;
  const vx = 384;
  const vy = 560;
  let drawing = rect(
    0,
    y0,
    WIDTH,
    HEIGHT - y0,
    0,
    linear(['#FBD3D3', ['#F4BFCF', 1, 0.3], ['#DDA3D3', 1, 1]]),
  );
  // where the edge of a floorboard is at height y
  const at = (x, y) => vx + ((x - vx) * (y - vy)) / (HEIGHT - vy);
  let odd = 0;
  // A board 118 wide at the bottom is only about 56 wide at `y0`. The upper corners of the picture
  // therefore belong to edges that reach the bottom near -428 and 1196, and the loop has to go
  // beyond both.
  for (let x = -900; x < 1700; x += 118) {
    odd ^= 1;
    drawing +=
      path(
        `M${round(at(x, y0))} ${y0}L${round(at(x + 118, y0))} ${y0}L${x + 118} ${HEIGHT}L${x} ${HEIGHT}Z`,
        odd ? '#fff' : '#C77FB8',
        `fill-opacity="${odd ? 0.1 : 0.07}"`,
      ) + line(`M${round(at(x, y0))} ${y0}L${x} ${HEIGHT}`, '#fff', 1.6, 'stroke-opacity=".35"');
    // Neighbouring boards have their joints at different heights, and the gaps grow towards the
    // viewer, as the boards do. `at` is asked anew for each height so that a joint ends on the
    // slanting edges.
    for (const y of odd ? [872, 930, 1030] : [898, 976, 1096])
      drawing += line(
        `M${round(at(x, y))} ${y}L${round(at(x + 118, y))} ${y}`,
        '#B56AA8',
        1.6,
        'stroke-opacity=".22"',
      );
  }
  drawing += rect(
    0,
    y0,
    WIDTH,
    26,
    0,
    linear([
      ['#A45C9C', 0.3],
      ['#A45C9C', 0],
    ]),
  );
  // light from the window
  drawing += path(
    `M250 ${y0}H518L640 ${HEIGHT}H128Z`,
    linear([
      ['#FFF6E6', 0.55],
      ['#FFF6E6', 0, 0.85],
    ]),
  );
  // round stage with lamps
  const cx = 384;
  const cy = 936;
  // `y` is the middle of the top and `h` the thickness. The side is drawn first, with the front
  // half of the ellipse as its lower edge, and the top then covers its straight upper edge.
  const disc = (rx, ry, y, h, top, side) =>
    path(`M${cx - rx} ${y}V${y + h}A${rx} ${ry} 0 0 0 ${cx + rx} ${y + h}V${y}Z`, side) +
    oval(cx, y, rx, ry, top);
  drawing += oval(
    cx,
    cy + 52,
    292,
    84,
    radial([
      ['#7A3B86', 0.42],
      ['#7A3B86', 0.28, 0.7],
      ['#7A3B86', 0],
    ]),
  );
  drawing += disc(
    262,
    70,
    cy + 16,
    24,
    linear(['#FFFFFF', '#F9DDEC']),
    linear(['#E6B4E2', ['#F7D3EC', 1, 0.5], '#D79BDC'], 'right'),
  );
  // Its side ends at `cy` - 6 + 22, which is `cy` + 16, the height of the lower disc's top. Move
  // one and the other must follow, or the step floats or sinks.
  drawing += disc(
    226,
    59,
    cy - 6,
    22,
    linear(['#FFF9FB', '#FFE0EC']),
    linear(['#FF8DB8', ['#FFB7D2', 1, 0.5], '#E77BB6'], 'right'),
  );
  // Angles from 0 to half a turn keep the lamps on the front of the rim. The half step leaves both
  // ends free and puts lamp 8 right in the middle, at 384, 1002.
  drawing += many(17, (i) => {
    const a = (Math.PI * (i + 0.5)) / 17;
    const x = cx - 226 * Math.cos(a);
    const y = cy + 7 + 59 * Math.sin(a);
    return (
      glow(x, y, 17, '#FFF0A8', 0.85) + oval(x, y, 6.4, 6.4, '#FFFDF0') + oval(x, y, 4.4, 4.4, '#FFE68A')
    );
  });
  drawing +=
    oval(cx, cy - 6, 204, 51, 'none', 'stroke="#FFB4D0" stroke-width="4"') +
    oval(cx, cy - 6, 190, 47, linear(['#FFE9F2', '#FFFFFF']));
  // A star every 30 degrees, large and small in turn, on an ellipse between the inner edge of the
  // pink ring and the oval in the middle.
  drawing += many(12, (i) => {
    const a = (i * Math.PI) / 6;
    return star(cx + 162 * Math.cos(a), cy - 6 + 39 * Math.sin(a), i % 2 ? 5 : 8, '#FFBBD5');
  });
  drawing +=
    oval(cx, cy - 6, 128, 30, linear(['#FFD6E6', '#FFEAF2'])) + glow(cx, cy - 10, 120, '#FFFFFF', 0.9, 28);
  return drawing;
});
