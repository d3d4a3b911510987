// The tailor's workshop of the merge boards.
import {
  clip,
  cloud,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  many,
  oval,
  path,
  rect,
  round,
  star,
  WIDTH,
} from '../../brush.mjs';
import { page } from './page.mjs';
import { spool } from './props.mjs';

page('workshop', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#CDEBF5', ['#DDF1EE', 1, 0.35], '#FBEFE0']));
  // The pale stripes are 32 wide and repeat every 64, so stripe and gap are equal. They end at
  // 760, behind the table top that begins at 742.
  drawing +=
    many(14, (i) =>
      path(`M${i * 64 - 20} 0H${i * 64 + 12}V760H${i * 64 - 20}Z`, '#fff', 'fill-opacity=".22"'),
    ) + glow(384, 330, 360, '#FFFFFF', 0.95, 330);
  // round window
  drawing +=
    oval(384, 300, 214, 214, '#7FB4C6', 'fill-opacity=".22" transform="translate(0 9)"') +
    oval(384, 300, 214, 214, linear(['#FFFFFF', '#FDE9DB'])) +
    oval(384, 300, 196, 196, linear(['#F3D9C4', '#FFF3E6']));
  // An SVG arc that ends where it starts draws nothing, so the circle is made of two halves. Its
  // radius of 188 leaves 8 units of the inner frame visible around the view.
  const c = clip('M196 300A188 188 0 0 1 572 300A188 188 0 0 1 196 300Z');
  // Sky, hills and the streak of light are drawn larger than the window and rely on the clip to be
  // cut round.
  drawing += group(
    rect(190, 100, 390, 400, 0, linear(['#8FD3FF', ['#BDE6FF', 1, 0.45], ['#FFE9D6', 1, 0.85], '#FFE2EC'])) +
      glow(300, 210, 120, '#FFFBE0', 1) +
      oval(300, 210, 34, 34, '#FFF7D2') +
      cloud(470, 220, 1, '#fff', 0.9) +
      cloud(250, 330, 0.9, '#fff', 0.85) +
      cloud(520, 350, 0.8, '#fff', 0.8) +
      path('M180 430Q250 372 330 418T480 404T600 420V520H180Z', linear(['#A9E3B8', '#7FCFA6'])) +
      path('M180 462Q280 420 370 452T590 446V520H180Z', linear(['#C3EDB4', '#98DBA4'])) +
      many(12, (i) =>
        oval(204 + i * 32, 462 + (i % 3) * 12, 4.5, 4.5, ['#FF9FC2', '#FFFFFF', '#FFD36E'][i % 3]),
      ) +
      path('M180 500L400 90H460L250 500Z', '#fff', 'fill-opacity=".16"'),
    c,
  );
  // The bars lie outside the clipped group and end exactly on its circle, at 300 and 384 plus or
  // minus 188. The white line is 3 units narrower, which leaves a thin darker border.
  drawing += line('M384 112V488M196 300H572', '#E9CDB6', 11) + line('M384 112V488M196 300H572', '#FFFFFF', 8);
  // shelves with spools, left and right
  const shelf = (x, y, w) =>
    rect(x + 4, y + 10, w, 16, 4, '#6F9FB0', 'fill-opacity=".2"') +
    rect(x, y, w, 14, 5, linear(['#FFF0DC', '#F2C79C'])) +
    path(`M${x + 16} ${y + 14}h12l-12 22ZM${x + w - 16} ${y + 14}h-12l12 22Z`, '#EDBE90');
  const cs = [
    ['#FF9FC2', '#F0709F'],
    ['#BBA4FF', '#9479EC'],
    ['#FFD877', '#F5B140'],
    ['#86DDC6', '#4CBFA4'],
    ['#8CCBFA', '#57A5E8'],
    ['#FFB39A', '#F58470'],
  ];
  // A shelf sized for its k spools, 40 units each and 14 to spare. The offset o picks the first
  // colour: with k = 4 and o = 3 the spools take colours 3, 4, 5 and 0. The 6 is the length of cs
  // and must change with it.
  const lay = (x, y, k, o) =>
    shelf(x, y, k * 40 + 14) + many(k, (i) => spool(x + 27 + i * 40, y - 3, 1, ...cs[(i + o) % 6]));
  drawing += lay(-30, 214, 5, 0) + lay(-30, 330, 4, 3) + lay(592, 214, 5, 2) + lay(630, 330, 4, 5);
  // Maps t from 0 to 1 to a point on the cord, from 20 units left of the page to 20 right of it.
  // The absolute sine gives two sags that meet at t = 0.5 at height 92; the first hangs down to
  // 138, the second, at 0.9, to 133.4.
  const cord = (t) => [
    t * (WIDTH + 40) - 20,
    92 + 46 * Math.abs(Math.sin(t * 2 * Math.PI)) * (t < 0.5 ? 1 : 0.9),
  ];
  drawing +=
    line(
      'M' +
        Array.from({ length: 61 }, (_, i) =>
          cord(i / 60)
            .map(round)
            .join(' '),
        ).join('L'),
      '#D8A970',
      3,
    ) +
    many(16, (i) => {
      // The half step keeps the pennants away from t = 0.5, where the cord has a kink and the
      // slope would jump.
      const t = (i + 0.5) / 16;
      const [x, y] = cord(t);
      // A second point a little further on gives the direction of the cord, from which the
      // pennant's tilt in degrees is taken.
      const [x2, y2] = cord(t + 0.01);
      const a = (Math.atan2(y2 - y, x2 - x) * 180) / Math.PI;
      // The pennant is drawn around its own upper middle. SVG applies the rotation first and the
      // move second, so it turns about the point where it hangs.
      return group(
        path('M-16 0H16L0 30Z', cs[i % 6][0]) + line('M-16 1H16', '#fff', 3, 'stroke-opacity=".6"'),
        `transform="translate(${round(x)} ${round(y)}) rotate(${round(a)})"`,
      );
    });
  // dress form, left; sewing machine, right; work table
  drawing += group(
    line('M118 640V742', '#D79C66', 11) +
      path('M74 760Q118 726 162 760Z', '#D79C66') +
      path(
        'M92 432Q118 446 144 432Q150 452 162 460Q176 470 168 508Q160 540 156 556Q176 600 172 642Q118 664 64 642Q60 600 80 556Q76 540 68 508Q60 470 74 460Q86 452 92 432Z',
        linear(['#FFF4E6', '#F5D5BC']),
      ) +
      line('M118 440V648M80 556Q118 566 156 556', '#E3B492', 2.5, 'stroke-dasharray="7 6"') +
      oval(118, 428, 17, 8, '#E0A873') +
      path('M70 500Q118 540 166 500L172 524Q120 560 64 524Z', '#FF9FC2', 'fill-opacity=".9"') +
      oval(118, 536, 9, 9, '#FFD877'),
    'transform="translate(-58 0)"',
  );
  // The table comes after the dress form and hides the lower part of its foot, which reaches down
  // to 760.
  drawing +=
    rect(0, 742, WIDTH, 20, 0, linear(['#FFE6C6', '#EFB987'])) +
    rect(0, 762, WIDTH, 390, 0, linear(['#F5D0A9', ['#EFC3B0', 1, 0.4], '#E0A8C0'])) +
    many(
      6,
      (i) =>
        rect(14 + i * 126, 786, 112, 330, 14, '#fff', 'fill-opacity=".12"') +
        rect(
          14 + i * 126,
          786,
          112,
          330,
          14,
          'none',
          'stroke="#C98A78" stroke-opacity=".25" stroke-width="3"',
        ),
    );
  // The machine is drawn in its own coordinates with y = 0 at the table top, so negative heights
  // stand above the table. The move by 742 must match the table's upper edge.
  drawing += group(
    oval(90, 4, 110, 10, '#8A5A48', 'fill-opacity=".22"') +
      rect(0, -22, 184, 24, 8, linear(['#FF9DC0', '#EC6E9D'])) +
      path(
        'M124 -22V-78H36V-62H22V-96Q22 -116 44 -116H136Q172 -116 172 -82V-22Z',
        linear(['#FFC2D8', '#F887B0']),
      ) +
      line('M29 -62V-30', '#A9B4C9', 6) +
      rect(20, -40, 18, 8, 3, '#8C98B2') +
      oval(172, -78, 11, 21, '#FFD877') +
      oval(172, -78, 5, 12, '#F0A93C') +
      spool(74, -114, 0.72, '#8CCBFA', '#57A5E8') +
      star(146, -88, 11, '#fff', 0.9) +
      line('M44 -108H130', '#fff', 5, 'stroke-opacity=".6"') +
      path('M-34 2Q-10 -18 24 -22H60V2Z', '#B7A1FF') +
      line('M-26 -2Q-4 -14 24 -17', '#fff', 3, 'stroke-opacity=".6"'),
    'transform="translate(548 742)"',
  );
  drawing += spool(222, 742, 1.1, '#FFD877', '#F5B140') + spool(262, 742, 0.9, '#86DDC6', '#4CBFA4');
  return drawing;
});
