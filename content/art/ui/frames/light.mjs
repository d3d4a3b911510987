// Light and ground.
import { circle, colors, frame, linear, path, radial, rect, spark } from './frame.mjs';

// Four outlines lie on one another with their tops at 6, 12, 17 and 23, so the lower ones show as
// bands 6, 5 and 6 high along the top. All run down to h, which leaves the foot without an edge.
frame(
  'dock',
  200,
  130,
  [40, 60, 20, 60],
  (w, h) =>
    path(`M0 ${h}V44Q0 6 38 6H${w - 38}Q${w} 6 ${w} 44V${h}Z`, colors.shade, 'fill-opacity=".12"') +
    path(`M0 ${h}V50Q0 12 38 12H${w - 38}Q${w} 12 ${w} 50V${h}Z`, '#fff') +
    path(`M0 ${h}V55Q0 17 38 17H${w - 38}Q${w} 17 ${w} 55V${h}Z`, linear(['#FFC3DA', ['#E5B7F2', 1, 0.75]])) +
    path(
      `M0 ${h}V61Q0 23 38 23H${w - 38}Q${w} 23 ${w} 61V${h}Z`,
      linear(['#FFF4F9', ['#FFE3EF', 1, 0.5], '#F4DDFB']),
    ),
);
frame(
  'shadow',
  96,
  48,
  null,
  () =>
    `<ellipse cx="48" cy="24" rx="48" ry="24" fill="${radial([
      [colors.shade, 0.38],
      [colors.shade, 0.22, 0.5],
      [colors.shade, 0],
    ])}"/>`,
);
frame('glow', 128, 128, null, () =>
  circle(
    64,
    64,
    64,
    radial([
      ['#fff', 0.95],
      ['#fff', 0.55, 0.4],
      ['#fff', 0],
    ]),
  ),
);
frame('glow-gold', 128, 128, null, () =>
  circle(
    64,
    64,
    64,
    radial([
      ['#FFF6C9', 0.95],
      ['#FFD768', 0.5, 0.45],
      ['#FFC94A', 0],
    ]),
  ),
);
frame('glow-rose', 128, 128, null, () =>
  circle(
    64,
    64,
    64,
    radial([
      ['#FFE3EE', 1],
      ['#FFC4DA', 0.6, 0.45],
      ['#FFB3D0', 0],
    ]),
  ),
);
// each ray is several wedges on top of one another, which makes its edges soft
frame('rays', 512, 512, null, () =>
  [
    [1.3, 0.28],
    [1, 0.34],
    [0.66, 0.42],
  ]
    .map(([wide, a]) => {
      let d = '';
      // Even, so that broad and narrow rays still alternate where the circle closes.
      const n = 14;
      for (let i = 0; i < n; i++) {
        const at = (i / n) * 2 * Math.PI;
        // Half the angle of a wedge. Rays stand 25.7 degrees apart; in the widest layer an even
        // ray spans 10 degrees to each side of its middle and an odd one 7, so about 8.7 degrees
        // stay open between them.
        const b = (Math.PI / n) * (i % 2 ? 0.42 : 0.6) * wide;
        const P = (t) => `${(256 + 256 * Math.cos(t)).toFixed(1)} ${(256 + 256 * Math.sin(t)).toFixed(1)}`;
        // A wedge ends in a straight chord. Even at 10 degrees to each side it passes 252 from the
        // centre, beyond the 240 (0.96 of 250) where the gradient has run out, so the cut doesn't
        // show.
        d += `M256 256L${P(at - b)}L${P(at + b)}Z`;
      }
      return path(
        d,
        radial(
          [
            ['#FFF8EC', a * 1.1],
            ['#FFE9EC', a * 0.8, 0.4],
            ['#FFD9EC', 0, 0.96],
          ],
          'gradientUnits="userSpaceOnUse" cx="256" cy="256" r="250"',
        ),
      );
    })
    .join(''),
);
// The spark reaches 30 from the centre, which leaves 2 on each side of the box.
frame('spark', 64, 64, null, () => path(spark(32, 32, 30), '#fff'));
frame('scrim-top', 16, 160, [0, 4, 0, 4], (w, h) =>
  rect(
    0,
    0,
    w,
    h,
    0,
    linear([
      [colors.shade, 0.34],
      [colors.shade, 0],
    ]),
  ),
);
frame('scrim-bottom', 16, 200, [0, 4, 0, 4], (w, h) =>
  rect(
    0,
    0,
    w,
    h,
    0,
    linear([
      [colors.shade, 0],
      [colors.shade, 0.42],
    ]),
  ),
);
