// What stands at the sides of the idol's stage room.
import { clip, glow, group, line, linear, many, oval, path, rect, round, WIDTH } from '../../brush.mjs';
import { page } from './page.mjs';

/** A curtain, gathered by a tie, with its folds. */
const curtain = (xo, xi, top, tie, bottom, c) => {
  const w = xi - xo;
  const f = (t) => xo + w * t;
  const g = (t) => xo + w * 0.34 * t * 1.02;
  const b = (t) => xo + w * 0.62 * t;
  const edge = (t) =>
    `M${round(f(t))} ${top}C${round(f(t))} ${round(top + (tie - top) * 0.55)} ${round(g(t) + w * 0.1 * t)} ${round(tie - 60)} ${round(g(t))} ${tie}C${round(g(t) + w * 0.02)} ${round(tie + 50)} ${round(b(t))} ${round(tie + 90)} ${round(b(t))} ${bottom}`;
  const back = (t) =>
    `C${round(b(t))} ${round(tie + 90)} ${round(g(t) + w * 0.02)} ${round(tie + 50)} ${round(g(t))} ${tie}C${round(g(t) + w * 0.1 * t)} ${round(tie - 60)} ${round(f(t))} ${round(top + (tie - top) * 0.55)} ${round(f(t))} ${top}Z`;
  const band = (t0, t1, fill, more) => path(edge(t0) + `L${round(b(t1))} ${bottom}` + back(t1), fill, more);
  let s = band(0, 1, linear([c[1], c[2], c[3]]));
  for (const [t0, t1] of [
    [0.06, 0.16],
    [0.26, 0.36],
    [0.46, 0.56],
    [0.66, 0.76],
    [0.85, 0.93],
  ])
    s += band(t0, t1, c[4], 'fill-opacity=".16"');
  for (const [t0, t1] of [
    [0.18, 0.24],
    [0.38, 0.43],
    [0.58, 0.64],
    [0.79, 0.83],
  ])
    s += band(t0, t1, c[0], 'fill-opacity=".5"');
  s += band(0.95, 1, '#fff', 'fill-opacity=".55"');
  const y = tie - 6;
  const x1 = g(1) + 7 * Math.sign(w);
  return (
    s +
    line(`M${round(xo)} ${y - 6}Q${round((xo + x1) / 2)} ${y + 16} ${round(x1)} ${y}`, '#F6B93B', 13) +
    line(`M${round(xo)} ${y - 8}Q${round((xo + x1) / 2)} ${y + 13} ${round(x1)} ${y - 2.5}`, '#FFE08A', 5)
  );
};

page('room-middle', () => {
  const rose = ['#FFE9F2', '#FFC4DA', '#F9A5C8', '#D99AE0', '#A94F9E'];
  let s = '';
  s += curtain(-70, 214, 40, 560, 868, rose) + curtain(WIDTH + 70, WIDTH - 214, 40, 560, 868, rose);
  // valance
  const k = 6;
  const w = WIDTH / k;
  s += path(
    `M0 0H${WIDTH}V84` + many(k, (i) => `Q${WIDTH - (i + 0.5) * w} 168 ${WIDTH - (i + 1) * w} 84`) + 'Z',
    '#7A3B86',
    'fill-opacity=".14" transform="translate(0 9)"',
  );
  s += path(
    `M0 0H${WIDTH}V84` + many(k, (i) => `Q${WIDTH - (i + 0.5) * w} 168 ${WIDTH - (i + 1) * w} 84`) + 'Z',
    linear(['#F58DB8', ['#FFB2D0', 1, 0.6], '#FF9CC3']),
  );
  s += many(k, (i) =>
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
  s +=
    line(`M0 84` + many(k, (i) => `Q${round((i + 0.5) * w)} 168 ${round((i + 1) * w)} 84`), '#E79A2B', 9) +
    line(`M0 82` + many(k, (i) => `Q${round((i + 0.5) * w)} 166 ${round((i + 1) * w)} 82`), '#FFDE85', 4);
  s += many(
    k + 1,
    (i) =>
      oval(i * w, 88, 15, 15, '#E79A2B') +
      oval(i * w, 86, 13, 13, linear(['#FFE9A8', '#FFC94F'])) +
      path(
        `M${i * w - 7} 100L${i * w - 11} 132H${i * w + 11}L${i * w + 7} 100Z`,
        linear(['#FFC94F', '#F0A22E']),
      ),
  );
  // dressing table with a lamp mirror, left
  const tx = 92;
  const ty = 742;
  s += oval(tx + 14, 884, 132, 14, '#7A3B86', 'fill-opacity=".2"');
  s +=
    oval(tx, 648, 82, 88, '#B471B9', 'fill-opacity=".25" transform="translate(4 8)"') +
    oval(tx, 648, 82, 88, linear(['#FFFFFF', '#F7D4E6'])) +
    oval(tx, 648, 66, 72, linear(['#BFD8FF', ['#E9D5FF', 1, 0.55], '#FFE3EC'], 'corner')) +
    group(
      path(`M${tx - 80} 690L${tx + 10} 560H${tx + 34}L${tx - 50} 730Z`, '#fff', 'fill-opacity=".5"'),
      clip(`M${tx - 66} 648A66 72 0 0 1 ${tx + 66} 648A66 72 0 0 1 ${tx - 66} 648Z`),
    );
  s += many(12, (i) => {
    const a = (i * Math.PI) / 6 + 0.26;
    const x = tx + 74 * Math.cos(a);
    const y = 648 + 80 * Math.sin(a);
    return glow(x, y, 20, '#FFF2B0', 0.9) + oval(x, y, 6, 6, '#FFFBEA');
  });
  s += path(
    `M${tx - 96} 768L${tx - 84} 884H${tx - 72}L${tx - 74} 768ZM${tx + 112} 768L${tx + 100} 884H${tx + 88}L${tx + 90} 768Z`,
    linear(['#F3C3DC', '#D99CCB']),
  );
  s +=
    rect(tx - 108, ty + 8, 232, 48, 12, linear(['#FFF3F8', '#F3C9DF'])) +
    rect(tx - 114, ty, 244, 16, 8, linear(['#FFFFFF', '#FBDDEA'])) +
    many(
      3,
      (i) =>
        rect(tx - 98 + i * 72, ty + 23, 64, 26, 6, 'none', 'stroke="#E3A9CB" stroke-width="2.5"') +
        oval(tx - 66 + i * 72, ty + 36, 4, 4, '#F2B63E'),
    );
  s +=
    rect(tx + 50, ty - 34, 22, 34, 6, linear(['#C6A6FF', '#A37FEF'])) +
    rect(tx + 55, ty - 44, 12, 12, 3, '#FFD66E') +
    rect(tx + 80, ty - 26, 26, 26, 8, linear(['#FFB0CC', '#FF7FAE'])) +
    oval(tx + 93, ty - 28, 9, 6, '#FFE08A') +
    rect(tx - 98, ty - 20, 34, 20, 5, linear(['#9FE6D0', '#62CBB0'])) +
    rect(tx - 100, ty - 25, 38, 8, 4, '#D4F6EA');
  // clothes rail, right
  const rx = 578;
  const ry = 600;
  const rw = 168;
  s += oval(rx + rw / 2 + 8, 888, 108, 13, '#7A3B86', 'fill-opacity=".2"');
  const dress = (x, c, len, fl) =>
    line(`M${x} ${ry + 2}V${ry + 14}`, '#D9A24A', 3) +
    line(`M${x - 17} ${ry + 27}L${x} ${ry + 14}L${x + 17} ${ry + 27}`, '#F3D9B0', 4) +
    path(
      `M${x - 15} ${ry + 24}Q${x} ${ry + 42} ${x + 15} ${ry + 24}L${x + 12} ${ry + 78}L${x + 17 + fl} ${ry + len}Q${x} ${ry + len + 14} ${x - 17 - fl} ${ry + len}L${x - 12} ${ry + 78}Z`,
      linear([c[0], c[1]]),
    ) +
    line(`M${x - 12} ${ry + 78}Q${x} ${ry + 84} ${x + 12} ${ry + 78}`, '#fff', 4, 'stroke-opacity=".8"') +
    line(
      `M${x - 4} ${ry + 86}L${x - 8} ${ry + len}M${x + 5} ${ry + 86}L${x + 9} ${ry + len}`,
      '#fff',
      3,
      'stroke-opacity=".35"',
    ) +
    line(
      `M${x - 16 - fl} ${ry + len - 3}Q${x} ${ry + len + 10} ${x + 16 + fl} ${ry + len - 3}`,
      '#fff',
      4,
      'stroke-opacity=".7"',
    );
  s +=
    line(`M${rx} ${ry}V880M${rx + rw} ${ry}V880`, '#E0A843', 8) +
    line(`M${rx - 1.5} ${ry}V880M${rx + rw - 1.5} ${ry}V880`, '#FFE3A0', 3) +
    line(`M${rx - 20} 884H${rx + 20}M${rx + rw - 20} 884H${rx + rw + 20}`, '#E0A843', 8) +
    line(`M${rx} ${ry}H${rx + rw}`, '#E0A843', 9) +
    line(`M${rx} ${ry - 2}H${rx + rw}`, '#FFE9B4', 3.5);
  s +=
    dress(rx + 26, ['#FFC2A8', '#FF9A9E'], 186, 6) +
    dress(rx + 62, ['#C4B0FF', '#9C83F2'], 214, 9) +
    dress(rx + 100, ['#A7E9DA', '#6CCFC0'], 172, 10) +
    dress(rx + 138, ['#FFB0D0', '#F57BAE'], 206, 8);
  s += oval(rx, ry, 8, 8, '#FFD877') + oval(rx + rw, ry, 8, 8, '#FFD877');
  return s;
});
