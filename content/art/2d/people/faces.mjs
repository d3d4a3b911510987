// Eyes, mouths, brows, glasses and freckles of the people in the stories.
import { closed, fill, MOUTH, SKIN, shape, side, stroke, taper } from '../../../doll/draw.mjs';

export const both = (f) => [f(true), f(false)].flat();
export const ball = (x, y, r, c, s, more = {}) =>
  shape(`M${x - r} ${y}A${r} ${r} 0 1 1 ${x + r} ${y}A${r} ${r} 0 1 1 ${x - r} ${y}Z`, {
    color: c,
    shade: s,
    dx: -r * 0.12,
    dy: -r * 0.14,
    width: 2.2,
    ...more,
  });

const LASH = '#452432';
let count = 0;
/**
 * Both eyes. `w` and `h` are factors of their size, `tilt` lifts the outer corners, `lid` lowers the upper lids, and
 * `iris` holds four tones from top to bottom.
 */
export function eyes({ w = 1, h = 1, tilt = 0, lid = 0, iris, lash = 1, brown = LASH, flick = 1 }) {
  const at = (x, y) => {
    const a = (-tilt * Math.PI) / 180;
    const X = x * w;
    const Y = y * h;
    return `${(332 + X * Math.cos(a) - Y * Math.sin(a)).toFixed(1)},${(151 + X * Math.sin(a) + Y * Math.cos(a)).toFixed(1)}`;
  };
  const hang = -18 + lid * 30;
  const id = `e${++count}`;
  const ball = closed(
    [at(-18, 6), at(-13, -11), at(-2, -18), at(11, -16), at(19, -3), at(15, 10), at(1, 17), at(-13, 13)].join(
      ' ',
    ),
  );
  const top = lid
    ? [at(-19, 5), at(-14, hang + 5), at(-2, hang), at(11, hang + 1), at(20, -4)]
    : [at(-19, 8), at(-14, -9), at(-2, -18.5), at(11, -16.5), at(20, -4)];
  const defs = `<linearGradient id="${id}i" gradientUnits="userSpaceOnUse" x1="0" y1="${151 - 19 * h}" x2="0" y2="${151 + 18 * h}">${iris.map((c, i) => `<stop offset="${[0, 0.42, 0.78, 1][i]}" stop-color="${c}"/>`).join('')}</linearGradient>`;
  const art = both((m) => {
    const q = (p) => (m ? mirrorPath(p) : p);
    const cx = m ? 268.5 : 331.5;
    const k = id + (m ? 'l' : 'r');
    return (
      `<clipPath id="${k}"><path d="${q(ball)}"/></clipPath><path d="${q(ball)}" fill="#fffdfc"/><g clip-path="url(#${k})">` +
      `<ellipse cx="${cx}" cy="${151 + h}" rx="${13.6 * Math.min(1.08, w)}" ry="${18.6 * h}" fill="url(#${id}i)" stroke="${iris[0]}" stroke-width="1.7"/>` +
      `<ellipse cx="${cx}" cy="${151 + 9 * h}" rx="${9.5 * w}" ry="${7 * h}" fill="#fff" opacity=".28"/><ellipse cx="${cx}" cy="${150}" rx="5.4" ry="${7.8 * h}" fill="${iris[0]}"/>` +
      `<path d="M${cx - 26} 110H${cx + 26}V${151 + (hang + 7) * h}Q${cx} ${151 + (hang + 1) * h} ${cx - 26} ${151 + (hang + 7) * h}Z" fill="#6a4a8a" opacity=".3"/>` +
      (lid
        ? fill(q(closed(`${at(-30, -40)}! ${top.join(' ').replace(/ /g, ' ')}! ${at(34, -40)}!`)), SKIN.b) +
          fill(q(closed(`${at(-24, -24)}! ${top.join(' ')}! ${at(28, -24)}!`)), SKIN.s, 'opacity=".55"')
        : '') +
      '</g>' +
      fill(q(taper(top.join(' '), [1.2, 3.6 * lash, 5.2 * lash, 5.6 * lash, 1.6 * lash])), brown) +
      (flick
        ? fill(
            q(
              taper(
                [at(13, hang + 4), at(20, hang + 2 - 2 * flick), at(25, hang - 5 * flick)].join(' '),
                [3.4, 2.6, 0],
              ) + taper([at(17, -5), at(23, -8 - flick), at(28, -14 * flick)].join(' '), [3.4, 2.4, 0]),
            ),
            brown,
          )
        : '') +
      fill(q(taper([at(17, 8), at(9, 16), at(-3, 18.5)].join(' '), [0.4, 1.9, 0])), '#84484c') +
      `<ellipse cx="${cx - 5}" cy="${151 - 6.5 * h + lid * 9}" rx="${4.9 * Math.min(1, w)}" ry="${6 * h * (1 - lid * 0.5)}" fill="#fff" transform="rotate(-14 ${cx - 5} ${145})"/><circle cx="${cx + 5.4}" cy="${151 + 7.5 * h}" r="2.6" fill="#fff"/>`
    );
  }).join('');
  return { defs, art };
}
const mirrorPath = (d) =>
  d.replace(/(-?[\d.]+)([ ,])(-?[\d.]+)/g, (_, x, s, y) => `${+(600 - x).toFixed(1)}${s}${y}`);
/** Eyes closed in a smile. */
export const merry = (c) =>
  both(
    (m) =>
      fill(taper(side(m, '314,156 321,146 332,142 343,146 351,156'), [1.4, 4, 4.6, 4, 1.4]), c) +
      fill(taper(side(m, '349,151 354,149 359,144'), [2.6, 2, 0]), c),
  ).join('');
export const grin = (w, h, teeth, more = '') => {
  const d = closed(
    `${300 - w},180.5! ${300 - w * 0.5},${184.6 + h * 0.1} 300,${185.4 + h * 0.12} ${300 + w * 0.5},${184.6 + h * 0.1} ${300 + w},180.5! ${300 + w * 0.72},${183 + h * 0.72} 300,${183 + h} ${300 - w * 0.72},${183 + h * 0.72}`,
  );
  const k = `m${++count}`;
  return (
    `<clipPath id="${k}"><path d="${d}"/></clipPath><path d="${d}" fill="${MOUTH.inside}"/><g clip-path="url(#${k})"><ellipse cx="300" cy="${183 + h}" rx="${w * 0.62}" ry="${h * 0.42}" fill="${MOUTH.tongue}"/>${teeth ? fill(`M${300 - w} 178H${300 + w}V${184 + h * 0.26}Q300 ${187 + h * 0.36} ${300 - w} ${184 + h * 0.26}Z`, '#fff') : ''}${more}</g>` +
    stroke(d, MOUTH.line, 1.9)
  );
};
export const brows = (points, width, color) =>
  both((m) => fill(taper(side(m, points), width), color)).join('');
export const freckles = [
  [254, 173],
  [262, 177.5],
  [270, 173],
  [330, 173],
  [338, 177.5],
  [346, 173],
]
  .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="1.6" fill="#d98a6c"/>`)
  .join('');
export const glasses = (c, r = 24, y = 153, rx = r * 0.84) =>
  both((m) => {
    const x = m ? 268 : 332;
    return (
      `<rect x="${x - r}" y="${y - r * 0.86}" width="${2 * r}" height="${r * 1.72}" rx="${rx}" fill="#eaf6ff" fill-opacity=".2" stroke="${c}" stroke-width="3.2"/>` +
      stroke(`M${x - r * 0.56} ${y + 7}L${x + 1} ${y - r * 0.6}`, '#fff', 3, 'stroke-opacity=".75"')
    );
  }).join('') +
  stroke(
    `M${292} ${y - 3}Q300 ${y - 9} 308 ${y - 3}M${268 - r} ${y - 5}L234 ${y - 9}M${332 + r} ${y - 5}L366 ${y - 9}`,
    c,
    3,
  );
