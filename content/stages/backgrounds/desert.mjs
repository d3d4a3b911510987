// Stage 21, the desert: the camel has eaten the list of songs
import {
  at,
  GROUND,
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
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// No position in this scene's own code is random; all of them come from fixed numbers. Order
// supplies the depth: ruins between far and near dunes, then oasis, sand, carpet, camel, and last
// the pigeon with its hat.
page('desert', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#3FB4C4', ['#8EDCD6', 1, 0.25], ['#FFE9C0', 1, 0.5], '#FFD79A'])) +
    glow(MIDDLE, 300, 330, '#FFFBE6', 1) +
    oval(MIDDLE, 300, 92, 92, '#FFFFFF', 'fill-opacity=".8"');
  // pillars of a lost town, dunes
  const ruin = (x, y, w, h, color, d) =>
    rect(x, y, w, h, 4, linear([color, d])) +
    rect(x - 9, y - 12, w + 18, 16, 4, color) +
    line(
      `M${x + w * 0.32} ${y + 12}V${y + h}M${x + w * 0.66} ${y + 12}V${y + h}`,
      d,
      4,
      'stroke-opacity=".6"',
    );
  // The far dune has to precede the ruins so that they stand out against it. Each T mirrors the
  // previous control point, so moving the first one bends the whole ridge.
  drawing += path('M0 560Q130 486 260 548T520 536T768 520V720H0Z', '#F9C98A', 'fill-opacity=".8"');
  // Columns are given by their top left corner, with a capital 9 units wider on both sides. The
  // two on the left end at y 622 and 630, where the next dune has already risen past them, so
  // their feet look buried.
  drawing +=
    ruin(62, 372, 46, 250, '#FFE3B4', '#E9B07A') +
    ruin(140, 430, 40, 200, '#FFDDA8', '#E0A46E') +
    path('M44 372H198V348L122 312L44 342Z', '#FFE9C4') +
    path('M44 360H198V372H44Z', '#E0A46E', 'fill-opacity=".5"') +
    ruin(676, 404, 44, 220, '#FFE3B4', '#E9B07A') +
    path('M604 640V520A40 46 0 0 1 684 520V640Z', '#F3C28A') +
    path('M618 640V524A26 32 0 0 1 670 524V640Z', '#C98A5E', 'fill-opacity=".6"');
  // Each dune is a body followed by a paler, half-clear face that starts along the same crest
  // curve. A change to a crest has to be made in both paths, or the light slips off the ridge.
  drawing +=
    path('M-10 640Q190 520 420 640T778 590V860H-10Z', linear(['#FFD48C', '#F2A85E'])) +
    path('M-10 640Q190 520 420 640Q250 640 150 760L-10 780Z', '#FFE6B0', 'fill-opacity=".75"') +
    path('M-10 740Q240 640 500 742T778 716V900H-10Z', linear(['#FBC274', '#E9954E'])) +
    path('M500 742Q640 780 778 716V800Q640 820 500 742Z', '#FFDFA0', 'fill-opacity=".7"');
  // This haze lies over ruins and dunes but under the oasis, which therefore keeps its full
  // contrast.
  drawing += glow(MIDDLE, 560, 250, '#FFFDF0', 0.85, 280);
  // oasis
  drawing +=
    oval(640, 772, 130, 24, '#3FA8B4') +
    oval(640, 769, 126, 21, linear(['#A9F0E6', '#4FC0C4'])) +
    line('M580 766h44M640 774h60M606 780h30', '#fff', 3, 'stroke-opacity=".8"');
  // The origin is the foot of the trunk. Every frond leaves the crown at (-17, -178), bends to its
  // tip and returns 8 units lower, which makes a blade. For [-100, -160] the tip is (-100, -124),
  // with control points (-50, -180) going out and (-40, -134) coming back. The join keeps commas
  // out of the markup.
  const palm = (x, y, k, f) =>
    at(
      path('M-9 0Q-2 -90 -24 -176L-10 -180Q14 -90 12 0Z', linear(['#C98A5A', '#9A5E4A'])) +
        [
          [-100, -160, -20],
          [-80, -230, 10],
          [-20, -262, 0],
          [50, -240, -10],
          [88, -176, 20],
        ]
          .map(([a, b], i) =>
            path(
              `M-17 -178Q${a * 0.5} ${b - 20} ${a} ${b + 36}Q${a * 0.4} ${b + 26} -17 -170Z`,
              i % 2 ? '#4FB47E' : '#3A9C74',
            ),
          )
          .join('') +
        oval(-22, -168, 9, 9, '#A9603E') +
        oval(-8, -166, 9, 9, '#8E4E38'),
      x,
      y,
      k,
      0,
      f,
    );
  // Both trunks end at 790 and 772, above the sand that is painted next from y 826, so the sand
  // does not cut them off.
  drawing += palm(742, 790, 1.1, 0) + palm(560, 772, 0.62, 1);
  // ground of sand with ripples
  drawing +=
    rect(0, 826, WIDTH, HEIGHT, 0, linear(['#FFD898', ['#F6B970', 1, 0.4], '#DC8A56'])) +
    path('M0 826Q384 800 768 826V846H0Z', '#FFE6B4') +
    many(9, (i) =>
      line(
        `M${-20 + (i % 3) * 60} ${870 + i * 34}q80 -16 160 0t160 0t160 0t160 0t160 0`,
        '#FFFFFF',
        3,
        'stroke-opacity=".3"',
      ),
    );
  // a carpet as ground
  drawing +=
    oval(MIDDLE, GROUND + 22, 244, 60, '#9A4A2E', 'fill-opacity=".25"') +
    oval(MIDDLE, GROUND + 8, 234, 58, linear(['#2F9AA8', '#1F7A90'])) +
    oval(MIDDLE, GROUND + 7, 216, 52, 'none', 'stroke="#FFE08A" stroke-width="5"') +
    oval(MIDDLE, GROUND + 7, 200, 47, linear(['#F9796A', '#E0524E'])) +
    many(22, (i) => {
      // Twenty-two steps of pi / 11 make a full turn, and the even count lets yellow and white
      // alternate without a clash where the ring closes.
      const a = (i * Math.PI) / 11;
      // The diamond is drawn around zero and moved by a transform, so it keeps its shape all round
      // the oval. Radii 182 and 41 lie midway between the red field (200, 47) and the cream centre
      // (160, 35).
      return path(
        `M-9 0L0 -7L9 0L0 7Z`,
        i % 2 ? '#FFE08A' : '#FFFFFF',
        `transform="translate(${round(MIDDLE + 182 * Math.cos(a))} ${round(GROUND + 7 + 41 * Math.sin(a))})"`,
      );
    }) +
    oval(MIDDLE, GROUND + 7, 160, 35, linear(['#FFF6DC', '#FFEBC0'])) +
    glow(MIDDLE, GROUND + 6, 130, '#fff', 1, 30) +
    many(14, (i) => {
      // Half a turn is enough, because the fringe shows along the front edge. The added 0.5 keeps
      // threads off the two end points.
      const a = (Math.PI * (i + 0.5)) / 14;
      // Threads lean outward at the sides and hang longer in front: the first runs about 12 left
      // and 11 down, while those next to the middle run 1 sideways and 18 down.
      return line(
        `M${round(MIDDLE - 232 * Math.cos(a))} ${round(GROUND + 10 + 56 * Math.sin(a))}l${round(-12 * Math.cos(a))} ${round(10 + 8 * Math.sin(a))}`,
        '#FFE08A',
        4,
      );
    });
  // the camel, still chewing
  drawing += at(
    oval(0, 4, 122, 13, '#9A4A2E', 'fill-opacity=".3"') +
      [-66, -42, 34, 58]
        .map(
          (x, i) =>
            path(`M${x} -92L${x + 4} -4H${x + 20}L${x + 24} -92Z`, i % 2 ? '#D99A5E' : '#C4834E') +
            rect(x + 1, -10, 22, 13, 5, '#8E5540'),
        )
        .join('') +
      path(
        'M-92 -104Q-96 -150 -66 -152Q-56 -206 -34 -154Q-14 -150 -4 -154Q16 -208 36 -150Q70 -150 84 -176Q96 -220 92 -246Q98 -272 128 -270Q164 -262 162 -246Q156 -230 126 -232Q128 -180 108 -138Q96 -88 60 -78Q-10 -66 -70 -80Q-90 -86 -92 -104Z',
        linear(['#F3C084', '#DC9E62']),
      ) +
      path('M-70 -150Q-14 -170 44 -148L52 -94Q-14 -78 -74 -98Z', '#E0524E') +
      line('M-72 -104Q-14 -86 51 -101M-70 -142Q-14 -162 45 -140', '#FFE08A', 5) +
      many(6, (i) => line(`M${-66 + i * 22} ${-92 + (i % 5 ? 4 : 0)}v13`, '#2F9AA8', 5)) +
      path('M98 -262L92 -284L108 -270Z', '#DC9E62') +
      line('M112 -256Q118 -250 126 -255', '#5A3448', 4) +
      line('M108 -262l12 -5', '#8E5540', 4) +
      oval(154, -252, 2.6, 3.4, '#8E5540') +
      line('M130 -238Q146 -232 160 -240', '#8E5540', 3) +
      path('M150 -240L196 -252L204 -212L160 -204Z', '#FFFDF4') +
      line('M166 -234L192 -240M168 -224L186 -228', '#B9A8C9', 3) +
      path('M150 -240q8 8 2 14q10 4 6 12q8 2 2 10l-6 -8Z', '#F3C084') +
      line('M-90 -116Q-108 -96 -102 -70', '#C4834E', 7) +
      oval(-102, -66, 7, 10, '#8E5540') +
      path('M76 -168L120 -150L114 -136L70 -154Z', '#2F9AA8') +
      star(95, -152, 9, '#FFE08A'),
    92,
    944,
    1,
  );
  // Each entry is x, y and scale, with the origin at the foot of the cactus. Without the join,
  // adding the array to the string would put commas between the drawings.
  drawing += [
    [646, 1010, 1],
    [92, 1050, 0.9],
    [540, 1086, 0.8],
  ]
    .map(([x, y, k]) =>
      at(
        path('M-30 0Q-30 -34 0 -34Q30 -34 30 0Z', linear(['#7CCB8E', '#4FA878'])) +
          line('M-18 -6v-18M0 -6v-22M18 -6v-18', '#E9FFE0', 3, 'stroke-opacity=".8"') +
          oval(0, -36, 8, 6, '#F4798A') +
          oval(0, 0, 32, 5, '#9A4A2E', 'fill-opacity=".3"'),
        x,
        y,
        k,
      ),
    )
    .join('');
  // The hat follows the pigeon so that it sits on top of it. Its place is set by hand, 26 left of
  // and 47 above the pigeon's coordinates, so the two must be moved together.
  return (
    drawing +
    pigeon(566, 902, 1.12, 1) +
    at(
      path('M-16 2Q-14 -18 4 -18Q18 -16 16 2Z', '#FFF6DC') +
        rect(-25, 0, 50, 6, 3, '#E9C48A') +
        rect(-16, -5, 32, 5, 0, '#E0524E'),
      540,
      855,
      0.95,
      -6,
    )
  );
});
