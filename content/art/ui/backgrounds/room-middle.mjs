// What stands at the sides of the idol's stage room.
import { clip, glow, group, line, linear, many, oval, path, rect, round, WIDTH } from '../../brush.mjs';
import { page } from './page.mjs';

/** A curtain, gathered by a tie, with its folds. */
const curtain = (outer, inner, top, tie, bottom, colors) => {
  // The width carries a sign: the left curtain gets 214 - (-70) = 284, the right one -284. What is
  // measured as a share of it mirrors by itself, with t running from 0 at the outer edge to 1 at
  // the inner edge.
  const width = inner - outer;
  const topAt = (t) => outer + width * t;
  // At the tie the cloth shrinks to about 35 percent of its width, so the left curtain's inner
  // edge comes to -70 + 284 * 0.3468, about 28.5. Further down bottomAt lets it spread again to 62
  // percent, about 106.
  const tieAt = (t) => outer + width * 0.34 * t * 1.02;
  const bottomAt = (t) => outer + width * 0.62 * t;
  const edge = (t) =>
    `M${round(topAt(t))} ${top}C${round(topAt(t))} ${round(top + (tie - top) * 0.55)} ${round(tieAt(t) + width * 0.1 * t)} ${round(tie - 60)} ${round(tieAt(t))} ${tie}C${round(tieAt(t) + width * 0.02)} ${round(tie + 50)} ${round(bottomAt(t))} ${round(tie + 90)} ${round(bottomAt(t))} ${bottom}`;
  // The same curve as edge, walked upwards: its control points come in reverse order and it has no
  // M, so it continues from the current point. Change both together, or the two sides of a band no
  // longer follow the same folds.
  const back = (t) =>
    `C${round(bottomAt(t))} ${round(tie + 90)} ${round(tieAt(t) + width * 0.02)} ${round(tie + 50)} ${round(tieAt(t))} ${tie}C${round(tieAt(t) + width * 0.1 * t)} ${round(tie - 60)} ${round(topAt(t))} ${round(top + (tie - top) * 0.55)} ${round(topAt(t))} ${top}Z`;
  // A strip of cloth between two fractions of the width: down along t0, across the bottom, up
  // along t1. Both sides come from one family of curves, so a strip narrows at the tie along with
  // the cloth.
  const band = (t0, t1, fill, more) =>
    path(edge(t0) + `L${round(bottomAt(t1))} ${bottom}` + back(t1), fill, more);
  let drawing = band(0, 1, linear([colors[1], colors[2], colors[3]]));
  for (const [t0, t1] of [
    [0.06, 0.16],
    [0.26, 0.36],
    [0.46, 0.56],
    [0.66, 0.76],
    [0.85, 0.93],
  ])
    drawing += band(t0, t1, colors[4], 'fill-opacity=".16"');
  // The light folds lie in the gaps of the dark ones, for instance 0.18 to 0.24 between 0.16 and
  // 0.26, so the two sets don't overlap.
  for (const [t0, t1] of [
    [0.18, 0.24],
    [0.38, 0.43],
    [0.58, 0.64],
    [0.79, 0.83],
  ])
    drawing += band(t0, t1, colors[0], 'fill-opacity=".5"');
  drawing += band(0.95, 1, '#fff', 'fill-opacity=".55"');
  const y = tie - 6;
  // The sign pushes the end of the tie 7 units past the gathered cloth, towards the middle of the
  // room on either side.
  const x1 = tieAt(1) + 7 * Math.sign(width);
  return (
    drawing +
    line(`M${round(outer)} ${y - 6}Q${round((outer + x1) / 2)} ${y + 16} ${round(x1)} ${y}`, '#F6B93B', 13) +
    line(
      `M${round(outer)} ${y - 8}Q${round((outer + x1) / 2)} ${y + 13} ${round(x1)} ${y - 2.5}`,
      '#FFE08A',
      5,
    )
  );
};

page('room-middle', () => {
  // Tones from light to dark. The curtain takes the first for lit folds, the next three for the
  // cloth and the last for shaded folds, so it needs five.
  const rose = ['#FFE9F2', '#FFC4DA', '#F9A5C8', '#D99AE0', '#A94F9E'];
  let drawing = '';
  drawing += curtain(-70, 214, 40, 560, 868, rose) + curtain(WIDTH + 70, WIDTH - 214, 40, 560, 868, rose);
  // valance
  const waves = 6;
  const w = WIDTH / waves;
  // The outline reaches the hem at the right edge, so the scallops run from right to left. A
  // quadratic curve rises or falls halfway to its control point: from 84 towards 168 gives a
  // lowest point of 126. This shifted copy is the shadow and has to come before the cloth.
  drawing += path(
    `M0 0H${WIDTH}V84` + many(waves, (i) => `Q${WIDTH - (i + 0.5) * w} 168 ${WIDTH - (i + 1) * w} 84`) + 'Z',
    '#7A3B86',
    'fill-opacity=".14" transform="translate(0 9)"',
  );
  drawing += path(
    `M0 0H${WIDTH}V84` + many(waves, (i) => `Q${WIDTH - (i + 0.5) * w} 168 ${WIDTH - (i + 1) * w} 84`) + 'Z',
    linear(['#F58DB8', ['#FFB2D0', 1, 0.6], '#FF9CC3']),
  );
  // The term 84 + 42 * 4 * t * (1 - t) is the height of the hem at t, and taking off 5 ends the
  // fold just above it, at 105.88 for t = 0.2. The upper ends stand half as far apart, so the
  // folds fan out downwards.
  drawing += many(waves, (i) =>
    [0.2, 0.4, 0.6, 0.8]
      .map((t) =>
        line(
          `M${round((i + 0.5) * w + (t - 0.5) * w * 0.5)} 44Q${round((i + t) * w)} 78 ${round((i + t) * w)} ${round(84 + 42 * 4 * t * (1 - t) - 5)}`,
          t < 0.5 ? '#FFD9E8' : '#DB6EA6',
          5,
          'stroke-opacity=".42"',
        ),
      )
      .join(''),
  );
  drawing +=
    line(
      `M0 84` + many(waves, (i) => `Q${round((i + 0.5) * w)} 168 ${round((i + 1) * w)} 84`),
      '#E79A2B',
      9,
    ) +
    line(`M0 82` + many(waves, (i) => `Q${round((i + 0.5) * w)} 166 ${round((i + 1) * w)} 82`), '#FFDE85', 4);
  // One tassel more than there are scallops, because both ends of the row get one. The first and
  // the last are centred on the page edges and show only half.
  drawing += many(
    waves + 1,
    (i) =>
      oval(i * w, 88, 15, 15, '#E79A2B') +
      oval(i * w, 86, 13, 13, linear(['#FFE9A8', '#FFC94F'])) +
      path(
        `M${i * w - 7} 100L${i * w - 11} 132H${i * w + 11}L${i * w + 7} 100Z`,
        linear(['#FFC94F', '#F0A22E']),
      ),
  );
  // dressing table with a lamp mirror, left
  const tableX = 92;
  // The table top, the drawers and the things standing on it follow this value. The mirror, the
  // legs and the floor shadow have fixed heights, so moving the table up or down means changing
  // those too.
  const tableY = 742;
  drawing += oval(tableX + 14, 884, 132, 14, '#7A3B86', 'fill-opacity=".2"');
  drawing +=
    oval(tableX, 648, 82, 88, '#B471B9', 'fill-opacity=".25" transform="translate(4 8)"') +
    oval(tableX, 648, 82, 88, linear(['#FFFFFF', '#F7D4E6'])) +
    oval(tableX, 648, 66, 72, linear(['#BFD8FF', ['#E9D5FF', 1, 0.55], '#FFE3EC'], 'corner')) +
    group(
      path(
        `M${tableX - 80} 690L${tableX + 10} 560H${tableX + 34}L${tableX - 50} 730Z`,
        '#fff',
        'fill-opacity=".5"',
      ),
      clip(`M${tableX - 66} 648A66 72 0 0 1 ${tableX + 66} 648A66 72 0 0 1 ${tableX - 66} 648Z`),
    );
  // Twelve lamps, 30 degrees apart. The start of 0.26, about half a step, keeps them off the exact
  // top and sides. The radii 74 and 80 are the middle between the glass (66 and 72) and the outer
  // frame (82 and 88).
  drawing += many(12, (i) => {
    const a = (i * Math.PI) / 6 + 0.26;
    const x = tableX + 74 * Math.cos(a);
    const y = 648 + 80 * Math.sin(a);
    return glow(x, y, 20, '#FFF2B0', 0.9) + oval(x, y, 6, 6, '#FFFBEA');
  });
  drawing += path(
    `M${tableX - 96} 768L${tableX - 84} 884H${tableX - 72}L${tableX - 74} 768ZM${tableX + 112} 768L${tableX + 100} 884H${tableX + 88}L${tableX + 90} 768Z`,
    linear(['#F3C3DC', '#D99CCB']),
  );
  // Drawn after the legs, whose upper ends start at 768 and vanish behind this front, which
  // reaches down to 798.
  drawing +=
    rect(tableX - 108, tableY + 8, 232, 48, 12, linear(['#FFF3F8', '#F3C9DF'])) +
    rect(tableX - 114, tableY, 244, 16, 8, linear(['#FFFFFF', '#FBDDEA'])) +
    many(
      3,
      (i) =>
        rect(tableX - 98 + i * 72, tableY + 23, 64, 26, 6, 'none', 'stroke="#E3A9CB" stroke-width="2.5"') +
        oval(tableX - 66 + i * 72, tableY + 36, 4, 4, '#F2B63E'),
    );
  drawing +=
    rect(tableX + 50, tableY - 34, 22, 34, 6, linear(['#C6A6FF', '#A37FEF'])) +
    rect(tableX + 55, tableY - 44, 12, 12, 3, '#FFD66E') +
    rect(tableX + 80, tableY - 26, 26, 26, 8, linear(['#FFB0CC', '#FF7FAE'])) +
    oval(tableX + 93, tableY - 28, 9, 6, '#FFE08A') +
    rect(tableX - 98, tableY - 20, 34, 20, 5, linear(['#9FE6D0', '#62CBB0'])) +
    rect(tableX - 100, tableY - 25, 38, 8, 4, '#D4F6EA');
  // clothes rail, right
  const railX = 578;
  const railY = 600;
  const railWidth = 168;
  drawing += oval(railX + railWidth / 2 + 8, 888, 108, 13, '#7A3B86', 'fill-opacity=".2"');
  // The length counts from the rail, not from the shoulders, and flare is added to the hem on each
  // side. A length of 186 with a flare of 6 puts the hem at y 786, 23 units to either side of x,
  // while the waist stays 12 to either side.
  const dress = (x, colors, length, flare) =>
    line(`M${x} ${railY + 2}V${railY + 14}`, '#D9A24A', 3) +
    line(`M${x - 17} ${railY + 27}L${x} ${railY + 14}L${x + 17} ${railY + 27}`, '#F3D9B0', 4) +
    path(
      `M${x - 15} ${railY + 24}Q${x} ${railY + 42} ${x + 15} ${railY + 24}L${x + 12} ${railY + 78}L${x + 17 + flare} ${railY + length}Q${x} ${railY + length + 14} ${x - 17 - flare} ${railY + length}L${x - 12} ${railY + 78}Z`,
      linear([colors[0], colors[1]]),
    ) +
    line(
      `M${x - 12} ${railY + 78}Q${x} ${railY + 84} ${x + 12} ${railY + 78}`,
      '#fff',
      4,
      'stroke-opacity=".8"',
    ) +
    line(
      `M${x - 4} ${railY + 86}L${x - 8} ${railY + length}M${x + 5} ${railY + 86}L${x + 9} ${railY + length}`,
      '#fff',
      3,
      'stroke-opacity=".35"',
    ) +
    line(
      `M${x - 16 - flare} ${railY + length - 3}Q${x} ${railY + length + 10} ${x + 16 + flare} ${railY + length - 3}`,
      '#fff',
      4,
      'stroke-opacity=".7"',
    );
  drawing +=
    line(`M${railX} ${railY}V880M${railX + railWidth} ${railY}V880`, '#E0A843', 8) +
    line(`M${railX - 1.5} ${railY}V880M${railX + railWidth - 1.5} ${railY}V880`, '#FFE3A0', 3) +
    line(
      `M${railX - 20} 884H${railX + 20}M${railX + railWidth - 20} 884H${railX + railWidth + 20}`,
      '#E0A843',
      8,
    ) +
    line(`M${railX} ${railY}H${railX + railWidth}`, '#E0A843', 9) +
    line(`M${railX} ${railY - 2}H${railX + railWidth}`, '#FFE9B4', 3.5);
  // The hems are wider than the spacing, so each dress laps over the one before it and the order
  // here decides which lies in front.
  drawing +=
    dress(railX + 26, ['#FFC2A8', '#FF9A9E'], 186, 6) +
    dress(railX + 62, ['#C4B0FF', '#9C83F2'], 214, 9) +
    dress(railX + 100, ['#A7E9DA', '#6CCFC0'], 172, 10) +
    dress(railX + 138, ['#FFB0D0', '#F57BAE'], 206, 8);
  drawing += oval(railX, railY, 8, 8, '#FFD877') + oval(railX + railWidth, railY, 8, 8, '#FFD877');
  return drawing;
});
