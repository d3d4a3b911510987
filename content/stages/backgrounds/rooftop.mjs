// Stage 2, the school roof at sunset, with eleven listeners
import {
  at,
  clip,
  GROUND,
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
  rays,
  rect,
  round,
  WIDTH,
} from './brush.mjs';

// Builds a school roof at sunset as one SVG string, from the sky, sun and town to the tank,
// railing, floor, stair house and microphone. Local helpers return markup for clouds, rows of
// houses and chalk rings, and the callback appends it in depth order. Things that stand on the
// roof come after the floor, while the tank's legs come before it and lose their ends beneath it.
// The singer's place is a chalk ring centred 8 below GROUND, which fill, rings and sparks share.
// Town lights and the wobble of the chalk come from random.
page('rooftop', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#F79C86', ['#FFB98C', 1, 0.2], ['#FFD79E', 1, 0.42], ['#FFF0C4', 1, 0.62], '#FFF4D4']),
  );
  // The wedges meet at 0, 0 and the group carries them to 384, 392, the centre of the sun, so
  // moving the sun means changing both places. A reach of 1100 passes even the farthest page
  // corner, some 851 away, and no wedge ends in view.
  drawing += group(
    many(14, (i) => {
      // Fourteen wedges lie about 25.7 degrees apart and are 0.2 radian, or 11.5 degrees, wide.
      // The added 0.1 lets the first one begin exactly at the horizontal.
      const a = (i * Math.PI) / 7 + 0.1;
      return path(
        `M0 0L${round(1100 * Math.cos(a - 0.1))} ${round(1100 * Math.sin(a - 0.1))}L${round(1100 * Math.cos(a + 0.1))} ${round(1100 * Math.sin(a + 0.1))}Z`,
        '#fff',
      );
    }),
    'transform="translate(384 392)" opacity=".12"',
  );
  drawing +=
    glow(MIDDLE, 392, 380, '#FFFBE0', 1) +
    oval(MIDDLE, 392, 204, 204, '#FFF6D2', 'fill-opacity=".55"') +
    oval(MIDDLE, 392, 172, 172, linear(['#FFFFFF', '#FFF3C4']));
  // x, y is the left tip and the right tip is at the same height, w further on. Three humps rise
  // above that line and the underside sags by a quarter of h, since a curve reaches only half way
  // to its control point. For h = 30 that is 7.5.
  const streak = (x, y, w, h, color, a) =>
    path(
      `M${x} ${y}Q${x + w * 0.18} ${y - h} ${x + w * 0.36} ${y - h * 0.5}Q${x + w * 0.52} ${y - h * 1.7} ${x + w * 0.7} ${y - h * 0.6}Q${x + w * 0.88} ${y - h * 0.9} ${x + w} ${y}Q${x + w / 2} ${y + h * 0.5} ${x} ${y}Z`,
      color,
      `fill-opacity="${a}"`,
    );
  // The pale streaks lie on top of larger pink ones, so each has to come after its partner.
  drawing +=
    streak(-70, 150, 330, 30, '#FF8F95', 0.5) +
    streak(-40, 136, 240, 22, '#FFE3C0', 0.8) +
    streak(520, 108, 320, 34, '#FF8F95', 0.48) +
    streak(560, 94, 230, 24, '#FFE3C0', 0.8) +
    streak(-60, 330, 250, 24, '#FFA49A', 0.42) +
    streak(560, 300, 280, 26, '#FFA49A', 0.42) +
    streak(590, 290, 190, 17, '#FFF0D2', 0.75) +
    streak(120, 470, 190, 15, '#FFB7A2', 0.45) +
    streak(470, 500, 210, 15, '#FFB7A2', 0.45);
  drawing += [
    [250, 214],
    [282, 196],
    [318, 220],
    [548, 196],
    [580, 214],
  ]
    .map(([x, y], i) =>
      line(
        `M${x - 11} ${y - 5}Q${x - 5} ${y - 9} ${x} ${y}Q${x + 6} ${y - 9} ${x + 12} ${y - 4}`,
        '#D9727E',
        3,
        'stroke-opacity=".7"',
      ),
    )
    .join('');
  // town
  const town = (y, color, hs) => {
    // x is the left wall of the next house. It starts off the page so that no outer wall shows.
    let x = -10;
    let d = `M-10 ${HEIGHT}V${y}`;
    // Each entry is width, height above y and an optional roof kind; without a kind the roof is
    // flat.
    for (const [w, h, k] of hs) {
      // Kind 1 is a gable: 50, 120 at x 164 with y 720 goes up to 600, peaks at 189, 575 and comes
      // back to 600 at 214. Kind 2 is a dome, rising 0.4 of its width because the control point is
      // at 0.8. Kind 3 is a flat roof with a mast 46 high and 0.08 of the width across.
      d +=
        k === 1
          ? `V${y - h}L${x + w / 2} ${y - h - w * 0.5}L${x + w} ${y - h}`
          : k === 2
            ? `V${y - h}Q${x + w / 2} ${y - h - w * 0.8} ${x + w} ${y - h}`
            : k === 3
              ? `V${y - h}H${x + w * 0.46}V${y - h - 46}H${x + w * 0.54}V${y - h}H${x + w}`
              : `V${y - h}H${x + w}`;
      // This step must stay last, as the roof above still needs the left wall.
      x += w;
    }
    return path(d + `V${HEIGHT}Z`, color);
  };
  // The widths add up to 870, so the row runs from -10 to 860 and past the right edge. Shorter
  // lists would leave a hole in the skyline.
  drawing += town(720, linear(['#FFC3A0', '#FFDDB8']), [
    [60, 90],
    [44, 150, 3],
    [70, 60],
    [50, 120, 1],
    [64, 84],
    [56, 40],
    [70, 64],
    [60, 30],
    [54, 70, 2],
    [60, 50],
    [46, 130, 3],
    [66, 76],
    [50, 150, 1],
    [60, 100],
    [60, 60],
  ]);
  // The nearer row starts 50 lower and overlaps the first. Its lowest houses, 24 and 16 high,
  // stand between x 310 and 450 and leave the middle open.
  drawing += town(770, linear(['#F9A190', '#FFC6A4']), [
    [80, 96],
    [54, 60, 1],
    [66, 124],
    [50, 40],
    [70, 66],
    [60, 24],
    [80, 16],
    [70, 36],
    [60, 76],
    [50, 50, 2],
    [64, 116],
    [54, 70],
    [60, 130, 3],
    [80, 60],
  ]);
  drawing +=
    many(40, (i) => {
      const x = random(WIDTH);
      // Lights within 110 of the middle are dropped, so their height and opacity are never drawn
      // from random.
      return Math.abs(x - MIDDLE) < 110
        ? ''
        : rect(x, 690 + random(90), 6, 8, 1.5, '#FFF3B8', `fill-opacity="${round(random(0.5, 1))}"`);
    }) + glow(MIDDLE, 640, 260, '#FFF6D8', 0.75, 240);
  // water tank
  drawing +=
    line('M604 640L592 858M736 640L748 858M670 640V858M604 720L736 800M736 720L604 800', '#C97A7C', 9) +
    path(
      'M588 470H752V640Q670 664 588 640Z',
      linear(['#8ED6CB', ['#C6F0E4', 1, 0.28], ['#7CC7BE', 1, 0.7], '#58A6A2'], 'right'),
    ) +
    path('M580 474Q670 396 760 474Q670 494 580 474Z', linear(['#D9F6EC', '#86CEC4'])) +
    line('M588 530Q670 552 752 530M588 594Q670 616 752 594', '#4F9F9B', 4, 'stroke-opacity=".5"') +
    at(
      path('M0 -15Q17 -32 23 -14Q26 4 0 22Q-26 4 -23 -14Q-17 -32 0 -15Z', '#fff', 'fill-opacity=".85"'),
      660,
      574,
      0.9,
    );
  // railing with wire and its guests
  const ry = 664;
  // The slanting wires run past the railing, and the clip cuts them to the band between ry and
  // 838. Opacity is set on the group, not on each wire, so the crossings do not turn brighter.
  drawing +=
    group(
      line(
        many(32, (i) => `M${i * 26 - 20} ${ry}L${i * 26 + 130} 838M${i * 26 + 20} ${ry}L${i * 26 - 130} 838`),
        '#fff',
        1.8,
      ),
      `opacity=".42" ${clip(`M0 ${ry}H${WIDTH}V838H0Z`)}`,
    ) +
    many(7, (i) => rect(i * 124 + 8, ry - 4, 8, 176, 3, linear(['#FFFFFF', '#F3BEB2']))) +
    rect(-4, ry - 6, 776, 11, 5, linear(['#FFFFFF', '#F7C9BC'])) +
    rect(-4, 806, 776, 34, 0, linear(['#FFEBDD', '#F3B5A6'])) +
    rect(-4, 800, 776, 9, 4, '#fff');
  const tones = [
    ['#F4EFFB', '#CFC6E4', '#A89CCB'],
    ['#FFF3EA', '#F1CDBD', '#D79A92'],
    ['#E6EEFB', '#B9C6E8', '#8C9AC8'],
  ];
  // Ten guests sit with their feet near the top of the rail at ry - 6, leaving a gap from 276 to
  // 490 for the view behind the singer. The condition holds for all but the first, third and
  // seventh. With the pigeon placed at the end there are eleven.
  drawing += [188, 232, 276, 490, 532, 578, 622, 664, 702, 744]
    .map((x, i) => pigeon(x, ry - 5, 0.84, i === 1 || (i > 2 && i !== 6), tones[i % 3], false))
    .join('');
  // floor with a stage in chalk
  drawing +=
    rect(0, 838, WIDTH, HEIGHT, 0, linear(['#F9CDB4', ['#F2B3A8', 1, 0.4], '#D68EA4'])) +
    rect(
      0,
      838,
      WIDTH,
      18,
      0,
      linear([
        ['#B9607A', 0.3],
        ['#B9607A', 0],
      ]),
    ) +
    rays(838, MIDDLE, 560, 190, '#fff', 2, 'stroke-opacity=".32"') +
    line('M0 896H768M0 1012H768', '#fff', 2, 'stroke-opacity=".3"') +
    path(
      'M270 838H498L660 1152H108Z',
      linear([
        ['#FFF6D2', 0.7],
        ['#FFF6D2', 0, 0.9],
      ]),
    );
  // Radii are separate for width and height because the ring lies flat on the floor; ry2 avoids
  // the name of the railing height ry.
  const chalk = (rx, ry2, w, a) =>
    line(
      'M' +
        Array.from({ length: 49 }, (_, i) => {
          const t = (i * Math.PI) / 24;
          // Points wobble by up to 2.5 across and 1 down, except the first and last. Both give i %
          // 48 = 0 and stay put, so the 49 points end where they began and the ring closes.
          return `${round(MIDDLE + (rx + (i % 48 ? random(-2.5, 2.5) : 0)) * Math.cos(t))} ${round(GROUND + 8 + (ry2 + (i % 48 ? random(-1, 1) : 0)) * Math.sin(t))}`;
        }).join('L'),
      '#fff',
      w,
      `stroke-opacity="${a}"`,
    );
  // The filled oval of 216 by 54 ends between the two chalk lines, so the wobble never bares its
  // edge much.
  drawing +=
    oval(MIDDLE, GROUND + 8, 216, 54, '#fff', 'fill-opacity=".28"') +
    chalk(226, 57, 5, 0.95) +
    chalk(208, 50, 2.5, 0.7) +
    many(12, (i) => {
      // Twelve sparks stand 30 degrees apart on an oval of 250 by 66, outside the outer ring. The
      // turn of 0.26, about 15 degrees, keeps them off the exact sides, top and bottom.
      const a = (i * Math.PI) / 6 + 0.26;
      const x = MIDDLE + 250 * Math.cos(a);
      const y = GROUND + 8 + 66 * Math.sin(a);
      // The crosses are 18 wide but only 10 high, flattened like the rings.
      return line(
        `M${round(x - 9)} ${round(y)}L${round(x + 9)} ${round(y)}M${round(x)} ${round(y - 5)}L${round(x)} ${round(y + 5)}`,
        ['#FFFFFF', '#FFE98A', '#FFFFFF', '#BDF0E2'][i % 4],
        3.4,
        'stroke-opacity=".9"',
      );
    }) +
    glow(MIDDLE, GROUND + 8, 150, '#FFFDF0', 0.9, 34);
  // stair house with a loudspeaker
  drawing +=
    oval(70, 888, 124, 12, '#A4506E', 'fill-opacity=".25"') +
    rect(-20, 470, 178, 416, 0, linear(['#FFE6D0', '#F7BFAE'])) +
    rect(146, 470, 12, 416, 0, '#D98A86', 'fill-opacity=".45"') +
    rect(-30, 456, 200, 20, 6, linear(['#FFFFFF', '#FBD5C2'])) +
    rect(38, 618, 84, 268, 6, '#E58E84') +
    rect(45, 625, 70, 261, 4, linear(['#6FC2B6', '#4FA29C'])) +
    rect(55, 642, 50, 62, 4, linear(['#D8F3EA', '#FFF3D4'])) +
    oval(104, 762, 5, 5, '#FFE08A') +
    path('M60 536L96 520V560L60 546Z', linear(['#FFFFFF', '#E9C9D2'])) +
    oval(96, 540, 7, 20, '#C98F9E') +
    rect(48, 534, 14, 14, 3, '#C98F9E');
  // a broom in a bucket makes the microphone
  drawing +=
    oval(566, 962, 50, 9, '#A4506E', 'fill-opacity=".25"') +
    line('M566 940L556 704', '#D99A62', 9) +
    line('M563 936L553 704', '#F6C78E', 3) +
    oval(555, 690, 19, 21, linear(['#FFFFFF', '#B9C3DE'], 'corner')) +
    line(
      'M540 684L570 680M539 694L571 690M548 672L552 710M560 672L563 709',
      '#8E9AC0',
      1.8,
      'stroke-opacity=".7"',
    ) +
    line('M545 712L568 708', '#F4627A', 6) +
    path('M534 902H598L590 962H542Z', linear(['#7FD0C4', '#4FA29C'])) +
    oval(566, 902, 32, 7, '#3F8C88') +
    line('M534 902Q566 866 598 902', '#fff', 3.4, 'stroke-opacity=".8"');
  // This pigeon stands on the floor in front of the stair house, so it is added after everything
  // else.
  return drawing + pigeon(222, 956, 1.12);
});
