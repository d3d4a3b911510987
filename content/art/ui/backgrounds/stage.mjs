// The night stage.
import { glow, HEIGHT, line, linear, many, oval, path, random, rect, round, WIDTH } from '../../brush.mjs';
import { page } from './page.mjs';

page('stage', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#2A1B66', ['#4A2A93', 1, 0.3], ['#8A3FA8', 1, 0.58], ['#C65AA6', 1, 0.76], '#5A2C86']),
  );
  drawing +=
    many(70, (i) =>
      oval(
        random(WIDTH),
        random(470),
        random(0.8, 2.2),
        null,
        '#fff',
        `fill-opacity="${round(random(0.3, 0.9))}"`,
      ),
    ) + glow(384, 470, 430, '#FF9AD0', 0.62, 400);
  // light arch of the stage
  const arc = (r, color, w, opacity = 1) =>
    line(
      `M${384 - r} 800V${430}A${r} ${r} 0 0 1 ${384 + r} 430V800`,
      color,
      w,
      `stroke-opacity="${opacity}"`,
    );
  // Strokes of shrinking width share one radius, so each wider one remains visible as a border on
  // both sides of the next. The order from wide to narrow matters.
  drawing +=
    arc(300, '#3B2180', 64, 0.7) +
    arc(300, '#7E4FD0', 44) +
    arc(300, '#FF8CC6', 30, 0.9) +
    arc(300, '#FFD9EE', 5);
  // Lamps are spread evenly by distance along the arch: up the left leg, round the half circle,
  // down the right leg. The length is 740 + 942.5, so they stand about 58 units apart.
  drawing += many(30, (i) => {
    const t = i / 29;
    const len = 370 * 2 + Math.PI * 300;
    const d = t * len;
    let x;
    let y;
    // The legs are 370 long, from 800 up to 430, and 84 and 684 are 384 minus and plus the radius
    // 300. These numbers must agree with arc, or the lamps leave the arch.
    if (d < 370) {
      x = 84;
      y = 800 - d;
    } else if (d > len - 370) {
      x = 684;
      y = 800 - (len - d);
    } else {
      // Distance on the curve divided by the radius gives the angle. It starts at pi, which is the
      // point 84, 430 where the left leg ends, and falls to 0 at the right leg.
      const a = Math.PI - (d - 370) / 300;
      x = 384 + 300 * Math.cos(a);
      y = 430 - 300 * Math.sin(a);
    }
    return glow(x, y, 19, '#FFF0B4', 0.9) + oval(x, y, 6.5, 6.5, '#FFFDF0');
  });
  const big =
    'M384 640C250 560 214 470 246 404C276 344 352 344 384 406C416 344 492 344 522 404C554 470 518 560 384 640Z';
  drawing +=
    glow(384, 480, 260, '#FFB6E2', 0.75) +
    path(big, linear(['#FF9FD2', '#E45FB4']), 'fill-opacity=".55"') +
    line(big, '#FFE3F4', 7) +
    line(big, '#FF74BE', 18, 'stroke-opacity=".35"');
  // beams
  const beam = (x, to, w, color, opacity) =>
    path(
      `M${x - 13} 104L${to - w} 880H${to + w}L${x + 13} 104Z`,
      linear([
        [color, opacity],
        [color, opacity * 0.45, 0.5],
        [color, 0],
      ]),
    );
  // Each beam starts at the x of one of the five lamps on the truss (90, 230, 384, 538, 678) and
  // spreads to twice its w at the floor. Moving a lamp means moving its beam as well.
  drawing +=
    beam(90, 330, 96, '#8FE3FF', 0.62) +
    beam(678, 438, 96, '#C3A4FF', 0.62) +
    beam(230, 120, 84, '#FF9FE0', 0.5) +
    beam(538, 648, 84, '#FFC879', 0.45) +
    beam(384, 384, 128, '#FFFFFF', 0.6);
  // The truss and lamp housings follow the beams so that they cover the narrow upper ends.
  drawing +=
    rect(-10, 30, WIDTH + 20, 13, 5, '#6D55B8') +
    rect(-10, 66, WIDTH + 20, 13, 5, '#5A42A6') +
    line('M-10 72' + many(20, (i) => `L${i * 42 + 11} ${i % 2 ? 72 : 37}`), '#6D55B8', 6) +
    [90, 230, 384, 538, 678]
      .map(
        (x) => rect(x - 20, 70, 40, 32, 10, linear(['#4B3594', '#2B1B66'])) + oval(x, 103, 17, 7, '#FFF9E0'),
      )
      .join('');
  // floor and steps
  drawing +=
    path(`M0 846Q384 792 768 846V${HEIGHT}H0Z`, linear(['#A24BB4', ['#6E35A2', 1, 0.4], '#3A1F78'])) +
    path('M0 846Q384 792 768 846', 'none', 'stroke="#FFC0E6" stroke-width="5"') +
    glow(384, 900, 320, '#FFC4EC', 0.8, 90);
  // The round platform is stacked from below: shadow, side wall, then the top. The wall's lower
  // curve repeats the radii 236 and 62 of the top ellipse, 22 units deeper.
  drawing +=
    oval(384, 944, 236, 62, '#2B1560', 'fill-opacity=".5" transform="translate(0 26)"') +
    path(
      'M148 930V952A236 62 0 0 0 620 952V930Z',
      linear(['#FF7FC4', ['#FFB9E0', 1, 0.5], '#B875F0'], 'right'),
    ) +
    oval(384, 930, 236, 62, linear(['#FFE7F6', '#FFC4E6'])) +
    oval(384, 930, 212, 54, linear(['#E9A6F0', '#FFD9F2'])) +
    glow(384, 930, 190, '#FFFFFF', 0.95, 46);
  // The lamps follow only the front half of the rim, about halfway down the wall. The half step
  // keeps them off the two outer corners and puts the tenth one exactly in front, at 384, 1004.
  drawing += many(19, (i) => {
    const a = (Math.PI * (i + 0.5)) / 19;
    const x = 384 - 236 * Math.cos(a);
    const y = 942 + 62 * Math.sin(a);
    return glow(x, y, 15, '#FFF0B4', 0.9) + oval(x, y, 5, 5, '#FFFDF0');
  });
  // crowd with light sticks
  for (const [y, c, r, k] of [
    [1058, '#4A2585', 26, 17],
    [1106, '#2E1660', 33, 14],
  ])
    drawing += many(k, (i) => {
      const x = ((i + 0.5) * WIDTH) / k + random(-9, 9);
      const yy = y + random(-9, 9);
      // One lean per person: the hand shifts by 0.3 of it and the tip of the stick by 0.7, so the
      // stick tilts with the arm still joined to it.
      const t = random(-16, 16);
      // Only odd i hold a stick, so each row alternates between two colours: with k = 17 the index
      // is 0 or 2, with k = 14 it is 1 or 3. The rows therefore share none.
      const q = ['#FF8FCB', '#8FE3FF', '#FFE08A', '#B9A0FF'][(i * 7 + k) % 4];
      // Arm and stick come before head and shoulders, which hide the arm's lower end.
      return (
        (i % 2
          ? glow(x + r + t * 0.6, yy - 54, 26, q, 0.8) +
            line(
              `M${round(x + r * 0.8)} ${round(yy + 8)}L${round(x + r + t * 0.3)} ${round(yy - 26)}`,
              c,
              10,
            ) +
            line(
              `M${round(x + r + t * 0.3)} ${round(yy - 30)}L${round(x + r + t * 0.7)} ${round(yy - 66)}`,
              q,
              8,
            )
          : '') +
        oval(x, yy, r * 0.82, r, c) +
        path(
          `M${round(x - r * 1.3)} ${HEIGHT}Q${round(x - r * 1.2)} ${round(yy + r)} ${round(x)} ${round(yy + r * 0.9)}T${round(x + r * 1.3)} ${HEIGHT}Z`,
          c,
        )
      );
    });
  return drawing;
});
