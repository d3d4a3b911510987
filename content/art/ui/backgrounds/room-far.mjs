// The idol's stage room: its far wall, behind room-floor and room-middle.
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
  random,
  rect,
  round,
  star,
  WIDTH,
} from '../../brush.mjs';
import { page } from './page.mjs';

// Runs on import and writes the picture at once. The parts are painted from back to front, so
// their order matters. The seed comes from the length of the name, here 7 + 8 * 31 = 255; a name
// of another length would move the random lights in the town.
page('room-far', () => {
  // A half circle on straight sides. `y` is the top of the curve and the sides begin at `y` + `w`
  // / 2, so `bottom` must be lower than that. For the window this is 150 + 188 = 338, the height
  // to which the bars below are fitted.
  const arch = (x, w, y, bottom) =>
    `M${x} ${bottom}V${y + w / 2}A${w / 2} ${w / 2} 0 0 1 ${x + w} ${y + w / 2}V${bottom}Z`;
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#E9D3F6', ['#F9DCEB', 1, 0.4], ['#FFE7E2', 1, 0.72], '#FFE7E2']),
  );
  // Sixteen steps of 48 fill the width of 768 exactly, half stripe and half gap.
  drawing += many(16, (i) => rect(i * 48, 0, 24, 830, 0, '#fff', 'fill-opacity=".16"'));
  // Eight stars to a row, with odd rows moved by half a gap: star 13 is column 5 of row 1, at 552,
  // 242. Sixty stars leave the last row half empty, but at height 794 it is hidden by the
  // wainscot.
  drawing += many(60, (i) => {
    const c = i % 8;
    const r = i >> 3;
    return star(24 + c * 96 + (r % 2) * 48, 150 + r * 92, 6, '#fff', 0.5);
  });
  drawing += glow(384, 420, 420, '#FFF6EC', 0.85, 470);
  // window with an evening sky
  const windowX = 196;
  const windowWidth = 376;
  const windowY = 150;
  const windowBottom = 742;
  // This outline is both the filled sky and the edge at which the view and the sheen are cut off.
  const sky = arch(windowX, windowWidth, windowY, windowBottom);
  // The frames widen by the same amount to the left, right and top, which keeps their curves
  // around one centre, 384, 338: radius 218 outside, 202 inside and 188 for the sky.
  drawing +=
    path(
      arch(windowX - 30, windowWidth + 60, windowY - 30, windowBottom + 6),
      '#C79BCB',
      'fill-opacity=".25" transform="translate(0 10)"',
    ) +
    path(
      arch(windowX - 30, windowWidth + 60, windowY - 30, windowBottom + 6),
      linear(['#FFFFFF', '#FFF3F4', '#FBE0EA']),
    ) +
    path(arch(windowX - 14, windowWidth + 28, windowY - 14, windowBottom), linear(['#E9C7E4', '#FFE6EE']));
  let view = path(
    sky,
    linear([
      '#8FA4F8',
      ['#B3A8FB', 1, 0.25],
      ['#E5B6F3', 1, 0.5],
      ['#FFC7D6', 1, 0.72],
      ['#FFE3C4', 1, 0.92],
      '#FFEFD6',
    ]),
  );
  view +=
    glow(384, 640, 300, '#FFF4D0', 0.95, 230) +
    oval(468, 268, 34, 34, '#FFF9E6') +
    glow(468, 268, 90, '#FFF6D8', 0.7) +
    oval(456, 260, 30, 30, '#A9A7FA', 'fill-opacity=".0"');
  view += [
    [250, 300, 5],
    [300, 236, 7],
    [352, 196, 4],
    [404, 246, 5],
    [520, 352, 5],
    [330, 330, 4],
    [236, 380, 6],
    [440, 350, 4],
    [540, 300, 3],
  ]
    .map(([x, y, r]) => star(x, y, r, '#fff', 0.95))
    .join('');
  view +=
    cloud(270, 452, 0.9, '#fff', 0.5) +
    cloud(520, 420, 0.75, '#fff', 0.55) +
    cloud(410, 520, 1.15, '#fff', 0.42) +
    cloud(214, 560, 0.8, '#fff', 0.5) +
    cloud(560, 560, 0.9, '#fff', 0.5);
  // A skyline in one path. A house is [width, wall height, kind]: 1 has a gable, 2 a rounded top,
  // and without a kind the roof is flat. Each house comes back down to `y`, where the next one
  // begins. [26, 74, 1] rises 74, and its gable 15.6 more.
  const town = (y, color, houses) =>
    path(
      `M${windowX} ${windowBottom}V${y}` +
        houses
          .map(([w, h, k]) =>
            k === 1
              ? `v${-h}l${w / 2} ${-w * 0.6}l${w / 2} ${w * 0.6}v${h}`
              : k === 2
                ? `v${-h}q${w / 2} ${-w * 0.7} ${w} 0v${h}`
                : `v${-h}h${w}v${h}`,
          )
          .join('') +
        `V${windowBottom}Z`,
      color,
    );
  // The widths must add up to at least the window's 376, or sky shows at the right. These make 380
  // and the nearer row 396; the clip cuts off the rest.
  view += town(650, linear(['#DDB2EE', '#F6C2DA']), [
    [40, 30],
    [26, 74, 1],
    [34, 40],
    [30, 92],
    [22, 52, 2],
    [40, 26],
    [36, 20],
    [34, 36],
    [26, 84, 1],
    [30, 50],
    [26, 30, 2],
    [36, 66],
  ]);
  // The wheel stands between the two rows of houses, so that the nearer row hides its feet. Eight
  // cabins share four colours, so opposite ones match.
  view +=
    line('M226 690L248 628L270 690', '#C99BE4', 4) +
    oval(248, 628, 42, 42, 'none', 'stroke="#D5A6EA" stroke-width="5"') +
    many(8, (i) => {
      const a = (i * Math.PI) / 4;
      return (
        line(`M248 628L${round(248 + 42 * Math.cos(a))} ${round(628 + 42 * Math.sin(a))}`, '#D5A6EA', 2.5) +
        oval(
          248 + 42 * Math.cos(a),
          628 + 42 * Math.sin(a),
          6.5,
          6.5,
          ['#FF9FC2', '#FFD36E', '#9FD8FF', '#C4A6FF'][i % 4],
        )
      );
    });
  view += town(690, linear(['#C99DE6', '#EFB3D6']), [
    [34, 34],
    [30, 56],
    [24, 30, 2],
    [36, 16],
    [50, 10],
    [60, 8],
    [36, 22],
    [28, 60, 1],
    [34, 36],
    [24, 70],
    [40, 28],
  ]);
  // The only random part of this picture. Each light takes its numbers in the order across, down,
  // opacity, so another call to `random` before or among them would change those that follow.
  view += many(46, (i) =>
    rect(
      200 + random(368),
      664 + random(60),
      5,
      7,
      1.5,
      '#FFF2B8',
      `fill-opacity="${round(random(0.4, 1))}"`,
    ),
  );
  view += path(
    `M${windowX} ${windowBottom}V724Q260 700 330 718T470 714T572 722V${windowBottom}Z`,
    '#B58CDD',
    'fill-opacity=".75"',
  );
  // Clouds, glows and houses reach past the opening. They are gathered in `view` and clipped
  // together, while the frame beneath stays whole.
  drawing += group(view, clip(sky));
  // The streaks of shine begin above the window and end below it, so that the clip gives them
  // their ends.
  drawing += group(
    path(`M150 820L330 120H420L240 820ZM280 820L460 120H486L306 820Z`, '#fff', 'fill-opacity=".13"'),
    clip(sky),
  );
  // pale bars in the window, none of them behind her legs
  const bar = (d) => line(d, '#DDB4DA', 9, 'stroke-opacity=".7"') + line(d, '#F6E0F1', 6);
  // The bars are not clipped and must end on the opening themselves. The uprights stand 62 to
  // either side of the middle. The arc spans 376 - 2 * 94 = 188, exactly twice its radius of 94;
  // another window width needs another radius.
  drawing +=
    [322, 446].map((x) => bar(`M${x} 338V${windowBottom}`)).join('') +
    bar(`M${windowX} 338H${windowX + windowWidth}`) +
    bar(`M${windowX} 560H${windowX + windowWidth}`) +
    bar(`M${windowX + 94} 338A94 94 0 0 1 ${windowX + windowWidth - 94} 338`);
  // The sill comes after the bars and the frame because it covers their lower ends.
  drawing +=
    rect(
      windowX - 48,
      windowBottom - 4,
      windowWidth + 96,
      26,
      8,
      '#B98BC4',
      'fill-opacity=".3" transform="translate(0 8)"',
    ) + rect(windowX - 48, windowBottom - 4, windowWidth + 96, 26, 8, linear(['#FFFFFF', '#F6DCEA']));
  // wainscot
  drawing +=
    rect(0, 772, WIDTH, 90, 0, linear(['#FFF8F8', '#F6DBE9'])) +
    rect(0, 766, WIDTH, 12, 0, linear(['#FFFFFF', '#EFC9DE']));
  // Each panel takes 96, with 10 free on both sides, so eight fill the width. The white outline,
  // moved by 2, makes the edge look raised.
  drawing += many(
    8,
    (i) =>
      rect(10 + i * 96, 788, 76, 52, 8, 'none', 'stroke="#EBC3DA" stroke-width="3"') +
      rect(12 + i * 96, 790, 76, 52, 8, 'none', 'stroke="#fff" stroke-width="2"'),
  );
  // a light and calm ground for the doll, from her hair to her shoes
  drawing += glow(384, 590, 205, '#FFF4FB', 0.82, 370);
  // A plain ground for the part that room-floor covers: its floor starts at 840, slightly higher
  // than this band, so the band's upper edge is hidden.
  return drawing + rect(0, 846, WIDTH, 306, 0, '#F0C6DC');
});
